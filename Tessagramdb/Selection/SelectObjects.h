#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <cstdint>

class TGDB;
class TGObject;

// Selecting changes the flags of objects and nothing else: the caller has the handles drawn again and the
// selection counted.

/// Which objects a rectangle takes. Any other number takes none.
enum class SelectionType : std::int32_t {
    enclosed = 0, ///< those wholly inside
    touching = 1, ///< also those that it touches
};

extern SelectionType gCurSelMode;
void SetSelectMode(SelectionType mode);
SelectionType CurrentSelectMode();

void SelObject(TGObject* object);
void SelObject(long index, TGObjectList list);
void SelObject(const TGObjectSpec& object);
void DeSelObject(long index, TGObjectList list);
void DeSelObject(const TGObjectSpec& object);
void SetSelect(long index, TGObjectList list, bool selected);

/// Selects by the extents of the objects, on the layers that commands reach; with `toggle` what was selected
/// there is deselected. Gives the extents of all that changed.
TGRect SelectRect(TGPtr<TGDB> db, bool toggle, SelectionType type, const TGRect& rect);
