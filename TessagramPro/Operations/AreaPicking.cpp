/*
 * Finds the shape that a click is meant for. PickFromWithin extends the normal hit test, so that
 * unfilled shapes also react to clicks inside them, and its test decides which shapes get this
 * treatment. PickArea starts from the object that was hit and looks for a suitable outline in
 * front of it, while PickShapeAround starts from the frontmost shape and narrows down to the
 * innermost one. Both compare bounds first and cut polygons only where bounds cannot decide.
 */
#include "TessagramPro/Operations/AreaPicking.h"

#include "TessagramPro/Geometry/ObjectEnds.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/Picking.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Geometry/ClipCombine.h"
#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"

using T = TGObjectType;

namespace {

/// Shapes that pass the test can be clicked anywhere inside, even if they have no fill.
class PickFromWithin : public PickInfoRec
{
public:
    using Test = std::function<bool(const TGObject&)>;
    PickFromWithin(TGPtr<TGDB> db, Test test) : PickInfoRec(db), mTest(std::move(test)) {}

    using PickInfoRec::PickOneObject;
    bool PickOneObject(TGPoint where, TGObjectSpec object) const override
    {
        return PickInfoRec::PickOneObject(where, object) || Surrounds(*object, where);
    }

private:
    bool Surrounds(const TGObject& object, TGPoint where) const
    {
        // The bounds are a cheap test that saves building an outline for most objects far from the
        // point.
        if (object.Deleted() || !object.Bounds().Contains(where))
            return false;
        if (const TGObject& shape = JoinablePath(object); shape.ObjectType() != T::grp)
            return mTest(shape) && ClosedOutlineOf(shape).Contains(where);
        // Members are searched only in plain and attached groups; other special groups do not
        // react to clicks inside them.
        const TGGroupType kind = object.SpecialGroupKind();
        return (kind == TGGroupType::plain || kind == TGGroupType::attach) &&
               std::ranges::any_of(object.GroupList(), [&](const TGObject& member) {
                   return member.VisibleObjectTest() && Surrounds(member, where);
               });
    }

    const Test mTest;
};

bool IsHitOnOutline(const PickInfoRec& pick, TGPoint where)
{
    // Works on a copy without fill, so that only the outline can be hit and the drawing stays
    // unchanged.
    TGObject bare = *pick.TheObjS();
    bare.SetFillPattern(kNonePat());
    return pick.PickOneObject(where, &bare);
}

/// If the shape is larger on all sides, it counts as a frame without an exact test, which would be too slow:
/// there may be hundreds of contours under the pointer.
bool Holds(const TGObject& shape, const TGObject& other)
{
    const TGRect bounds = shape.Bounds();
    TGRect frame = other.Bounds();
    if (!bounds.Contains(frame))
        return false;
    // A frame from 0 to 100 around an object from 10 to 90 is accepted here at once. If the bounds
    // touch, the exact test decides: nothing of the other object may stick out of the shape.
    frame.Outset(kOutlineTolerance);
    return bounds.Contains(frame) || CombineAreas(TPolyOp::Difference, other, shape).NumContours() == 0;
}

PickedArea AreaOf(const PickInfoRec& pick)
{
    return {pick.TheObjS(), pick.Outermost()};
}

} // namespace

PickedArea PickArea(TGPtr<TGDB> db, TGPoint where, AreaTest canFill)
{
    PickInfoRec hit(db);
    // Pictures count as well, so that a click on a picture does not go through to a shape behind
    // it.
    const auto isMeant = [canFill](const TGObject& object) { return canFill(object) || IsPicture(object); };
    if (!hit.PickAllObjDeep(where, isMeant) && !hit.PickAllObjDeep(where))
        return {};
    if (!canFill(*hit.TheObjS()) || IsHitOnOutline(hit, where))
        return AreaOf(hit);
    PickFromWithin front(db, [canFill, behind = *hit.TheObjS()](const TGObject& shape) {
        return canFill(shape) && IsClosed(shape) && !Holds(shape, behind);
    });
    // The result needs no check, because the object found above passes the normal hit test again.
    front.PickAllObjDeep(where, isMeant);
    return AreaOf(front);
}

PickedArea PickShapeAround(TGPtr<TGDB> db, TGPoint where, AreaTest canFill)
{
    PickFromWithin front(db, canFill);
    // The later searches must use the same function that succeeded here, so that they cover the
    // same objects.
    const bool isReached = front.PickObjDeep(where);
    if (!isReached && !front.PickAllObjDeep(where))
        return {};
    const PickedArea frontmost = AreaOf(front);
    const auto pickClosed = [&](const PickFromWithin::Test& isMeant) {
        PickFromWithin pick(
            db, [&](const TGObject& shape) { return canFill(shape) && IsClosed(shape) && isMeant(shape); });
        return (isReached ? pick.PickObjDeep(where) : pick.PickAllObjDeep(where)) ? AreaOf(pick) : frontmost;
    };
    // Shrinks from shape to shape: with a frame, a room in it and a closet in the room, it ends as
    // the bounds of the closet. Of two overlapping rooms, the one found first wins.
    TGRect least = frontmost.shape->Bounds();
    pickClosed([&](const TGObject& shape) {
        if (least.Contains(shape.Bounds()) && ClosedOutlineOf(shape).Contains(where))
            least = shape.Bounds();
        return false; // continues the search, to compare all of them
    });
    const PickedArea innermost = pickClosed([&](const TGObject& shape) { return shape.Bounds() == least; });
    // Bounds are not enough here: a shape in the notch of an L lies within the bounds of the L but
    // not in the L itself.
    const bool liesWithin =
        CombineAreas(TPolyOp::Difference, innermost.shape, frontmost.shape).NumContours() == 0;
    return liesWithin ? innermost : frontmost;
}

bool HoldsArea(const TGObject& object)
{
    return IsShape(object) && (object.Filled() || !object.WhatObjInSet(T::arc, T::rtArc));
}

bool IsClosed(const TGObject& shape)
{
    // A polygon or curve is also closed if it returns to its first point without being marked as
    // closed. It must have at least one point.
    return HasPointList(shape) ? shape.Closed() || shape.PolygonRef().front() == shape.PolygonRef().back()
                               : !shape.WhatObjInSet(T::arc, T::rtArc);
}

TGPolygonRef ClosedOutlineOf(const TGObject& shape, double tolerance)
{
    // A copy, because the point added below must not end up in the polygon of the object.
    TGPolygonRef outline = BuildObjectPoly(&shape, tolerance).Copy();
    std::vector<TGPoint>& points = outline.Points();
    if (!points.empty() && points.front() != points.back())
        points.push_back(points.front());
    return outline;
}
