#include "TessagramPro/Operations/AreaPicking.h"

#include "TessagramPro/Geometry/ObjectEnds.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/Picking.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"

using T = TGObjectType;

namespace {

/// Bricks and tiles are no shapes of their own: they fill the one that holds them.
class PickPastBricks : public PickInfoRec
{
public:
    using PickInfoRec::PickInfoRec;

    using PickInfoRec::PickOneObject;
    bool PickOneObject(TGPoint where, TGObjectSpec object) const override
    {
        return !IsBrickwork(*object) && PickInfoRec::PickOneObject(where, object);
    }
};

/// Shapes that pass the test are hit all over, also when they have no fill.
class PickFromWithin : public PickPastBricks
{
public:
    using Test = std::function<bool(const TGObject&)>;
    PickFromWithin(TGPtr<TGDB> db, Test test) : PickPastBricks(db), mTest(std::move(test)) {}

    using PickPastBricks::PickOneObject;
    bool PickOneObject(TGPoint where, TGObjectSpec object) const override
    {
        return PickPastBricks::PickOneObject(where, object) || Surrounds(*object, where);
    }

private:
    bool Surrounds(const TGObject& object, TGPoint where) const
    {
        if (object.Deleted() || IsBrickwork(object) || !object.Bounds().Contains(where))
            return false;
        if (const TGObject& shape = JoinablePath(object); shape.ObjectType() != T::grp)
            return mTest(shape) && ClosedOutlineOf(shape).Contains(where);
        return object.SpecialGroupKind() == TGGroupType::plain &&
               std::ranges::any_of(object.GroupList(), [&](const TGObject& member) {
                   return member.VisibleObjectTest() && Surrounds(member, where);
               });
    }

    const Test mTest;
};

bool IsHitOnOutline(const PickInfoRec& pick, TGPoint where)
{
    TGObject bare = *pick.TheObjS();
    bare.SetFillPattern(kNonePat());
    return pick.PickOneObject(where, &bare);
}

PickedArea AreaOf(const PickInfoRec& pick)
{
    return {pick.TheObjS(), pick.GrpObjS() ? pick.GrpObjS() : pick.TheObjS()};
}

/// Of a point where nothing else is hit.
bool IsOnBricks(TGPtr<TGDB> db, TGPoint where)
{
    PickInfoRec pick(db);
    return pick.PickAllObjDeep(where) && !HasMembers(*pick.TheObjS());
}

/// The innermost closed shape round a point on bricks: no frame round the sheet.
PickedArea ShapeOfBricks(TGPtr<TGDB> db, TGPoint where, AreaTest canFill)
{
    PickedArea innermost;
    const auto isFartherIn = [&](const TGObject& shape) {
        const TGRect bounds = shape.Bounds();
        const TGRect around = innermost ? innermost.shape->Bounds() : TGRect();
        return canFill(shape) && IsClosed(shape) &&
               (!innermost || (around != bounds && around.Contains(bounds)));
    };
    for (;;) {
        PickFromWithin pick(db, isFartherIn);
        if (!pick.PickAllObjDeep(where, isFartherIn))
            return innermost;
        innermost = AreaOf(pick);
    }
}

} // namespace

PickedArea PickArea(TGPtr<TGDB> db, TGPoint where, AreaTest canFill)
{
    PickPastBricks hit(db);
    const auto isMeant = [canFill](const TGObject& object) { return canFill(object) || IsPicture(object); };
    if (!hit.PickAllObjDeep(where, isMeant)) {
        const bool isHit = hit.PickAllObjDeep(where);
        if ((!isHit || HasMembers(*hit.TheObjS())) && IsOnBricks(db, where))
            return ShapeOfBricks(db, where, canFill);
        if (!isHit)
            return {};
    }
    if (!canFill(*hit.TheObjS()) || IsHitOnOutline(hit, where))
        return AreaOf(hit);
    PickFromWithin front(db, [canFill, behind = hit.TheObjS()->Bounds()](const TGObject& shape) {
        return canFill(shape) && IsClosed(shape) && !shape.Bounds().Contains(behind);
    });
    front.PickAllObjDeep(where, isMeant);
    return AreaOf(front);
}

PickedArea PickShapeAround(TGPtr<TGDB> db, TGPoint where, AreaTest canFill)
{
    PickFromWithin pick(db, canFill);
    return pick.PickAllObjDeep(where) ? AreaOf(pick) : PickedArea();
}

bool IsClosed(const TGObject& shape)
{
    return HasPointList(shape) ? shape.Closed() || shape.PolygonRef().front() == shape.PolygonRef().back()
                               : !shape.WhatObjInSet(T::arc, T::rtArc);
}

TGPolygonRef ClosedOutlineOf(const TGObject& shape, double tolerance)
{
    TGPolygonRef outline = BuildObjectPoly(&shape, tolerance).Copy();
    std::vector<TGPoint>& points = outline.Points();
    if (!points.empty() && points.front() != points.back())
        points.push_back(points.front());
    return outline;
}
