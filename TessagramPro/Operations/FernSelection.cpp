/*
 * Finds out whether shapes lie inside a container, and handles clicks that select objects. The
 * containment tests all reduce to a list of points that AllIn checks against the container. The
 * click functions pick an object, pass over references, and keep the caller's count of selected
 * objects in step with the selection. A new selection is shown in a temporary buffer until the
 * mouse button is released.
 */
#include "TessagramPro/Operations/FernSelection.h"

#include "TessagramPro/Feedback/FernBuffer.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/ObjectMeasures.h"
#include "TessagramPro/Geometry/PlaneRects.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>

namespace {

bool AllIn(const TGObject& container, const std::vector<TGPoint>& points)
{
    // An empty list of points counts as inside.
    return std::ranges::all_of(points, [&](TGPoint point) { return PtInThisObj(container, point); });
}

void SelectAndHighlight(TGPtr<TGDB> db, const TGObjectSpec& object)
{
    object->Select();
    db->InvalObject(object);
    db->InvalSelectionInfo();
    // The buffer has to outlive the wait for the mouse button, so both are in the same scope.
    FernBuffer buffer(db);
    buffer.Show([&](TGStrokeworks* env) { Draw(db, env, {object}, kHiliteDraw, true); });
    DelayTillMouseUp();
}

} // namespace

void Draw(TGPtr<TGDB> db, TGStrokeworks* env, const std::vector<TGObjectSpec>& objects, aDrawFlavor flavor,
          bool withHandles)
{
    for (const TGObjectSpec& object : objects) {
        if (withHandles)
            PaintHandlesFW(env, object);
        DrawObj(db, env, object, flavor);
    }
}

// The rectangle is derived from the two points here, so code that assigns `start` or `end`
// directly leaves `rect` behind.
void FingerInfo::Set(TGPoint a, TGPoint b)
{
    start = a;
    end = b;
    rect = {a, b};
}

void FingerInfo::Draw(TGPtr<TGDB> db, TGStrokeworks* env, aDrawFlavor flavor, bool withHandles) const
{
    ::Draw(db, env, objects, flavor, withHandles);
}

bool RectInThisObj(const TGObject& container, TGRect rect)
{
    return AllIn(container,
                 {rect.TopLeft(), {rect.right, rect.top}, {rect.left, rect.bottom}, rect.BottomRight()});
}

bool PolyInThisObj(const TGObject& container, const TGObject& polygon)
{
    return AllIn(container, polygon.PolygonRef().Points());
}

bool RtRectThisObj(const TGObject& container, const TGObject& object)
{
    // Curves have no corners to test, so the points of the flattened outline stand for them.
    return PolyInThisObj(container, ObjectToPoly(object, kOutlineTolerance));
}

bool AnyObjIsIn(const TGObject& container, const TGObjectSpec& object)
{
    const TGRect bounds = object->Bounds();
    // The cheap comparison of the bounds spares distant objects the four point tests. A round
    // object may fail although it is inside, if a corner of its bounds sticks out.
    return NaiveSectCDRect(bounds, container.Bounds()) && RectInThisObj(container, bounds);
}

bool SelectAnObject(TGPtr<TGDB> db, TGPoint where, long& numberSelected)
{
    TGObjectSpec object;
    if (!PickOneObjS(db, where, object) || IsReferenceObjS(object))
        return false;
    SelectAndHighlight(db, object);
    ++numberSelected;
    return true;
}

bool SelectMoreObjects(TGPtr<TGDB> db, TGPoint where, long& numberSelected)
{
    TGObjectSpec object;
    if (!PickOneObjS(db, where, object))
        return false;
    // A reference counts as a hit, so the caller does not take the click for one on empty space,
    // but neither the selection nor the count changes.
    if (IsReferenceObjS(object))
        return true;
    if (object->Selected()) {
        // The object is known to be selected, so toggling can only deselect it, and the count goes
        // down by one.
        ToggleSelected(db, object);
        --numberSelected;
    } else {
        SelectAndHighlight(db, object);
        ++numberSelected;
    }
    return true;
}
