#include "Tessagramdb/Drawing/DrawSelection.h"

#include "QuorCommon/TGLog.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

/// Calls the action for each selected object that the tools reach.
template <typename Action>
void ForSelected(TGStrokeworks* env, TGPtr<TGDB> db, Action action)
{
    if (!env) {
        TGLogError("NULL_PTR_CHECK ptr == nullptr");
        return;
    }
    TGObjectIterator selected(db, true, &TGObject::SelectedObjectTest, RequestedLayers);
    while (selected.Next())
        action(selected.Object());
}

} // namespace

void DrawSelection(TGStrokeworks* env, TGPtr<TGDB> db)
{
    ForSelected(env, db, [&](const TGObject* object) { DrawItem(env, object); });
}

void DrawOffsetSelection(TGStrokeworks* env, TGPtr<TGDB> db, TGPoint offset)
{
    ForSelected(env, db, [&](const TGObject* object) { DrawOffsetObj(env, object, offset); });
}

void DrawOffsetObj(TGStrokeworks* env, const TGObject* object, TGPoint offset)
{
    TGObject copy = object->Copy();
    copy.Offset(ActiveDrawingWindow(), offset);
    DrawItem(env, &copy);
}

void DrawMappedSelection(TGStrokeworks* env, TGPtr<TGDB> db, const TGRect& from, const TGRect& to)
{
    ForSelected(env, db, [&](const TGObject* object) {
        TGObject copy = object->Copy();
        copy.Map(ActiveDrawingWindow(), from, to);
        DrawItem(env, &copy);
    });
}
