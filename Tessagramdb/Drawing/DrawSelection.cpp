/*
 * Draws moved or stretched copies of the selected objects and computes the area they can touch. A
 * shared loop hands each selected object to an action, which draws it directly or draws a changed
 * copy, so the originals stay as they are. The estimate of the stretched area is set up once per
 * call from the two rectangles. It serves both to skip copies outside the clip and to return
 * bounds, so the two agree.
 */
#include "Tessagramdb/Drawing/DrawSelection.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "QuorCommon/TGLog.h"
#include "QuorCommon/TGMatrix3x3.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

/// Calls the action for each selected object on the layers that tools work on.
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

/// Calculates the largest area that an object can cover after mapping, without creating the mapped copy.
class MappedReach
{
public:
    MappedReach(const TGRect& from, const TGRect& to)
    {
        // A side of length 0 keeps factor 1, which avoids a division by zero for flat selections.
        // A width of 50 stretched to 100 gives 2.
        const auto scale = [](double source, double target) { return source == 0 ? 1 : target / source; };
        mMapping.Translate(-from.TopLeft())
            .Scale(scale(from.Width(), to.Width()), scale(from.Height(), to.Height()))
            .Translate(to.TopLeft());
    }

    TGRect operator()(const TGObject& object, double zoom) const
    {
        const TGRect before = object.PixelBounds(zoom);
        TGRect mapped = before;
        mapped.Transform(mMapping);
        // Rotated objects become slightly larger.
        TGRect reach = mapped;
        // A mapped size of 100 by 40 gives an outset of 25 by 10.
        reach.Outset(mapped.Size() / 4);
        // Pens, arrows and texts keep their size, wherever they are in the object.
        return reach | (before + (mapped.TopLeft() - before.TopLeft())) |
               (before + (mapped.BottomRight() - before.BottomRight()));
    }

private:
    TGMatrix3x3 mMapping;
};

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
    // Offset() changes the object it is called on, so it must work on a copy.
    TGObject copy = object->Copy();
    copy.Offset(ActiveDrawingWindow(), offset);
    DrawItem(env, &copy);
}

void DrawMappedSelection(TGStrokeworks* env, TGPtr<TGDB> db, const TGRect& from, const TGRect& to)
{
    const MappedReach reach(from, to);
    // `seen` is calculated before ForSelected() can check `env`, hence the separate test for null
    // here.
    ForSelected(env, db,
                [&, seen = env ? TGRect(env->Context()->ClipBounds()) : TGRect()](const TGObject* object) {
                    // Tested before copying, so that objects outside the clip cost no copy.
                    if (!NaiveSectTRect(reach(*object, env->Zoom()), seen))
                        return;
                    TGObject copy = object->Copy();
                    copy.Map(db, from, to);
                    copy.Draw(env);
                });
}

TGRect MappedSelectionPixelBounds(TGPtr<TGDB> db, const TGRect& from, const TGRect& to)
{
    const MappedReach reach(from, to);
    TGRect bounds;
    for (TGObjectIterator selected(db, false, &TGObject::SelectedObjectTest, RequestedLayers);
         selected.Next();)
        bounds |= reach(*selected.Object(), db->Zoom());
    return bounds;
}
