/*
 * Finds the circles and arcs that a radius or diameter is measured on, and moves the place it
 * points to onto the drawn part of an arc. RoundCornerAt turns a round rectangle into an arc at
 * one corner, so the later steps only deal with ovals and arcs. PlaceOnMeasuredArc collects the
 * visible circles at the ends of a dimension line, also from groups and symbols, and PlaceOnArc
 * corrects the place for them.
 */
#include "Tessagramdb/Dimensions/MeasuredCircle.h"

#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGSymbols.h"

using T = TGObjectType;

namespace {

bool LiesBefore(const TGObject& arc, TGPoint place)
{
    const TGRect box = arc.UnRtRect();
    CalcUnRotArcPt(place, box, arc.RotationAngle());
    return InArcBounds(box, arc.StartAngle(), arc.ArcAngle(), place);
}

// Half the box must equal the radius in both directions, which rules out ellipses, and PlaceOnArc
// returns `end` unchanged only if the arc reaches it. For the centre (0, 0) and the end (3, 4),
// the box must measure 10 by 10.
bool Touches(const TGObject& circle, const TGPoint& centre, const TGPoint& end)
{
    const TGRect box = circle.UnRtRect();
    return SamePoint(box.MidPt(), centre) &&
           SamePoint(box.Size() / 2, TGPoint(1, 1) * LineLength(centre, end)) &&
           SamePoint(PlaceOnArc(circle, end, false), end);
}

/// Returns the object itself or, for a round rectangle, its corner at the point.
TGObject CircleAt(const TGObject& object, const TGPoint& point)
{
    return object.ObjectType() == T::rrect ? RoundCornerAt(object, point) : object;
}

/// Appends the circles and arcs around the center that pass through `end`.
void AppendTouched(const TGPtr<TGDB>& db, const TGObject& object, const TGPoint& centre, const TGPoint& end,
                   std::vector<TGObject>& touched)
{
    if (object.ObjectType() == T::grp && !DimensionOrLeaderGrp(object)) {
        TGListIterator members(object.GroupList(), false, &TGObject::VisibleObjectTest);
        while (members.Next())
            AppendTouched(db, *members.Object(), centre, end, touched);
    } else if (object.ObjectType() == T::user) {
        const TGSymbolTransformer symbol(db, &object);
        TGListIterator parts(symbol.List(), false, &TGObject::VisibleObjectTest);
        while (parts.Next())
            AppendTouched(db, ShownPart(db, object, *parts.Object()), centre, end, touched);
    } else if (IsCircleThrough(object, centre, end)) {
        touched.push_back(CircleAt(object, end));
    }
}

} // namespace

bool IsCircleThrough(const TGObject& object, const TGPoint& centre, const TGPoint& point)
{
    const TGObject circle = CircleAt(object, point);
    return circle.WhatObjInSet(T::oval, T::rOval, T::arc, T::rtArc) && Touches(circle, centre, point);
}

double CornerDiameter(const TGObject& roundRect)
{
    const TGRect box = roundRect.UnRtRect();
    // OvalRad() is used as a diameter: 30 on a box of 100 by 20 gives 20, so the radius is 10.
    return std::min({roundRect.OvalRad(), box.Width(), box.Height()});
}

TGObject RoundCornerAt(const TGObject& object, TGPoint point)
{
    if (object.ObjectType() != T::rrect)
        return {};
    const TGRect box = object.UnRtRect();
    const TGPoint middle = box.MidPt();
    const double radius = CornerDiameter(object) / 2;
    CalcUnRotArcPt(point, box, object.RotationAngle());
    const bool isRight = point.h > middle.h, isBelow = point.v > middle.v;
    // The corner centres are this far from the middle. For a box of 100 by 40 and a radius of 10
    // this is (40, 10), so a point less than 40 across or less than 10 up or down is beside a
    // straight side.
    const TGPoint toCentre = box.Size() / 2 - TGPoint(radius, radius), away = point - middle;
    if (radius <= kCoincidence || std::abs(away.h) < toCentre.h || std::abs(away.v) < toCentre.v)
        return {};

    // Angles run clockwise from the top, so the upper right corner starts at 0.
    double start = isRight ? (isBelow ? 90 : 0) : (isBelow ? 180 : 270), sweep = 90;
    const bool hasRoundEnds = toCentre.v <= kCoincidence, hasRoundTop = toCentre.h <= kCoincidence;
    // Where this distance is zero, two corners join. A box of 100 by 20 with a radius of 10 has
    // (40, 0), so its right end starts at 0 and sweeps 180.
    if (hasRoundEnds || hasRoundTop) {
        start = hasRoundEnds ? (isRight ? 0 : 180) : (isBelow ? 90 : 270);
        sweep = hasRoundEnds && hasRoundTop ? 360 : 180;
    }
    TGPoint centre = middle + TGPoint(isRight ? toCentre.h : -toCentre.h, isBelow ? toCentre.v : -toCentre.v);
    centre.Rotate(object.RotationAngle(), middle);

    TGObject corner(T::arc);
    corner.SetAttributeRef(object.AttributeRef());
    corner.SetFillPattern(kNonePat());
    corner.SetUnRtRect(TGRect(centre, radius, radius));
    corner.SetStartAngle(DegToRad(start) + object.RotationAngle());
    corner.SetArcAngle(DegToRad(sweep));
    return corner;
}

TGPoint PlaceOnArc(const TGObject& circle, const TGPoint& place, bool isDiameter)
{
    if (!circle.WhatObjInSet(T::arc, T::rtArc) || LiesBefore(circle, place))
        return place;
    // The place is mirrored through the centre: around (10, 10), (14, 10) becomes (6, 10). A
    // diameter passes through both points, so it keeps its place if the arc is only here.
    const TGPoint opposite = circle.UnRtRect().MidPt() * 2 - place;
    if (LiesBefore(circle, opposite))
        return isDiameter ? place : opposite;
    TGPoint start, end;
    circle.GetArcPoints(start, end);
    return LineLength(start, place) <= LineLength(end, place) ? start : end;
}

TGPoint PlaceOnMeasuredArc(const TGPtr<TGDB>& db, const TGLine& line, const TGPoint& place, bool isDiameter)
{
    const TGPoint centre = isDiameter ? line.MidPt() : line.p1;
    std::vector<TGObject> touched;
    for (const TGPoint& end : {line.p2, isDiameter ? line.p1 : line.p2}) {
        TGObjectIterator objects(db, false, &TGObject::VisibleObjectTest, VisibleLayers);
        objects.Within(TGRect(end, kCoincidence, kCoincidence));
        while (objects.Next())
            AppendTouched(db, *objects.Object(), centre, end, touched);
    }
    // All pieces of a circle, and a circle that covers an arc, are measured together.
    TGPoint found = place;
    // The first circle that accepts the place ends the search. Otherwise the result for the last
    // one counts, and without a circle the place stays.
    for (const TGObject& circle : touched) {
        found = PlaceOnArc(circle, place, isDiameter);
        if (found == place)
            break;
    }
    return found;
}
