#pragma once

#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

inline const QString kHatchIsLast = QStringLiteral("The new hatch is the last one in Format ▸ Hatch");

/// Replaces the contents of one of the current attribute tables. The table itself stays, since others refer
/// to it. If the active drawing has its own tables, marks it as changed.
template <typename T>
void ReplaceEntries(SharedResourceTable<T>& table, SharedResourceTable<T> entries)
{
    if (std::ranges::equal(table, entries))
        return;
    table = std::move(entries);
    if (const TGPtr<TGDB> db = ActiveDrawingWindow(); db && !TGUserDefaults::UseGlobalSettings())
        db->NoteChange();
}
