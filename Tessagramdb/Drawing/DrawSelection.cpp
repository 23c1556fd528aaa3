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

TGObject MappedCopy(const TGPtr<TGDB>& db, const TGObject& object, const TGRect& from, const TGRect& to)
{
    TGObject copy = object.Copy();
    copy.Map(db, from, to);
    return copy;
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
    ForSelected(env, db, [&](const TGObject* object) { MappedCopy(db, *object, from, to).Draw(env); });
}

TGRect MappedSelectionPixelBounds(TGPtr<TGDB> db, const TGRect& from, const TGRect& to)
{
    TGRect bounds;
    for (TGObjectIterator selected(db, false, &TGObject::SelectedObjectTest, RequestedLayers);
         selected.Next();)
        bounds |= MappedCopy(db, *selected.Object(), from, to).PixelBounds(db->Zoom());
    return bounds;
}
