/*
 * Calculates the boxes of groups and of the parts that symbols show. For symbols, a Carriage with
 * the accumulated transform and pen scale travels down through nested groups and symbols, together
 * with the function that measures a single part. That function calls UnionOfInnerParts first,
 * which calls it back for the inner parts, so the recursion ends at plain objects. Those have
 * their defining points or curves transformed before the box is taken.
 */
#include "Tessagramdb/Object/MemberBoxes.h"

#include "QuorCommon/Turns.h"
#include "Tessagramdb/Dimensions/NumbersInSymbols.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Drawing/ObjectLabels.h"
#include "Tessagramdb/Drawing/TextsInSymbols.h"
#include "Tessagramdb/Geometry/CBezierConvert.h"
#include "Tessagramdb/Geometry/CurveBounds.h"
#include "Tessagramdb/Object/DimensionAngles.h"
#include "Tessagramdb/Object/PenScale.h"
#include "Tessagramdb/Object/TGSymbols.h"

using T = TGObjectType;

// Returns a null rectangle if no member is left to count.
TGRect UnionOfMembers(TGPtr<TGDB> db, const TGObjectList& members, TGObjectBox box)
{
    TGRect all;
    for (const TGObject& member : members)
        if (member.NotEmptyObject() && !member.Deleted())
            all |= (member.*box)(db);
    return all;
}

namespace {

TGRect UnionOfParts(const TGPtr<TGDB>& db, const TGObjectList& parts, const Carriage& carriage,
                    CarriedBox box)
{
    TGRect all;
    for (const TGObject& part : parts)
        if (part.NotEmptyObject() && !part.Deleted())
            all |= box(db, part, carriage);
    return all;
}

// Maps the points before boxing them, as mapping a finished box would make it too large. A line
// from (0,0) to (10,10) turned by 45 degrees has a box without width or without height, but its
// turned box would measure about 14 by 14.
TGRect Around(std::vector<TGPoint> points, const QTransform& carry)
{
    for (TGPoint& point : points)
        point = carry.map(QPointF(point));
    return PointBounds<double>(points);
}

void AppendCorners(std::vector<TGPoint>& points, const TGRect& rect, double angle)
{
    for (int i = 0; i < 4; ++i) {
        TGPoint corner = rect.GetPt(i);
        if (angle != 0)
            corner.Rotate(angle, rect.MidPt());
        points.push_back(corner);
    }
}

TGRect AroundRect(const TGRect& rect, double angle, const QTransform& carry)
{
    std::vector<TGPoint> corners;
    AppendCorners(corners, rect, angle);
    return Around(std::move(corners), carry);
}

TGPolygonRef Carried(const TGPolygonRef& polygon, const QTransform& carry)
{
    // The points are changed in a copy, so that measuring leaves the part's own polygon as it is.
    TGPolygonRef carried = polygon.Copy();
    for (TGPoint& point : carried.Points())
        point = carry.map(QPointF(point));
    carried.InvalBounds();
    return carried;
}

} // namespace

std::vector<TGPoint> DimLineCorners(const TGObject& dimension)
{
    const TGLine line = dimension.Line();
    std::vector<TGPoint> corners{line.p1, line.p2};
    AppendCorners(corners, dimension.TextRect(), GetDimTextAngle(dimension.DimFlags(), line));
    // With the arrows outside, a stub continues the line beyond both ends. For a line from (0,0)
    // to (10,0) and an OSLen of 4, the added points are (-4,0) and (14,0).
    if (!dimension.DimFlag(TGDimensionDataRef::arrowsInside)) {
        const TGPoint stub = line.Delta().Normalized() * gDimSettings.OSLen();
        corners.insert(corners.end(), {line.p1 - stub, line.p2 + stub});
    }
    return corners;
}

TGRect CarriedBounds(TGPtr<TGDB> db, const TGObject& part, const Carriage& carriage)
{
    // Groups and nested symbols end here. Passing this function as the box procedure makes the
    // recursion.
    if (TGRect all; UnionOfInnerParts(db, part, carriage, CarriedBounds, all))
        return all;
    const QTransform& carry = carriage.place;
    switch (part.ObjectType()) {
    case T::line:
    case T::guideLine:
        return Around({part.Line().p1, part.Line().p2}, carry);
    case T::dimLine:
        return Around(DimLineCorners(part), carry);
    case T::oval:
        return CarriedArcBounds(part.DataRect(), 0, 0, kFullTurn, false, carry);
    case T::rOval:
        return CarriedArcBounds(part.UnRtRect(), part.RotationAngle(), 0, kFullTurn, false, carry);
    case T::arc:
    case T::rtArc:
        // Only rtArc supplies a rotation; a plain arc passes 0.
        return CarriedArcBounds(part.UnRtRect(), part.ObjectType() == T::rtArc ? part.RotationAngle() : 0,
                                part.StartAngle(), part.ArcAngle(), part.FillPattern() != nullptr, carry);
    case T::dimArc: {
        const bool turned = part.DimFlag(TGDimensionDataRef::rotatedText);
        return CarriedArcBounds(part.UnRtRect(), 0, part.StartAngle(), part.ArcAngle(), true, carry) |
               AroundRect(part.TextRect(), turned ? FindDATextAngle(part) : 0, carry);
    }
    case T::poly:
        return Around(part.PolygonRef().Points(), carry);
    case T::smooth:
        // The polygon is carried first and the curve measured afterwards, so the box fits the
        // curve as it appears after the transform.
        return SmoothBounds(Carried(part.PolygonRef(), carry), part.Closed());
    case T::bez:
        return BezierBounds(Carried(part.PolygonRef(), carry));
    case T::kPath: {
        TGPolygonRef curve;
        bool closed;
        PathToTGBezier(part.Path(), curve, closed);
        return BezierBounds(Carried(curve, carry));
    }
    case T::vector:
        return Around(part.VectorData().Points(), carry);
    case T::rrect:
        return CarriedRoundRectBounds(part.UnRtRect(), part.OvalRad(), part.RotationAngle(), carry);
    case T::rtRect:
    case T::kAdvText:
        return AroundRect(part.UnRtRect(), part.RotationAngle(), carry);
    case T::bits:
    case T::pict:
    case T::pdf:
        return AroundRect(part.CropRect(), part.RotationAngle(), carry);
    default:
        // The remaining types have only their upright box to go by. Its four corners are carried,
        // so under a rotation the result can be larger than what the part really covers.
        return AroundRect(part.Bounds(db), 0, carry);
    }
}

namespace {

TGRect UnionOfDefinition(const TGPtr<TGDB>& db, const TGObject& instance, const Carriage& carriage,
                         CarriedBox box)
{
    // Has to stay alive until the union is complete, so that the parts are fetched and measured
    // while it is in effect.
    const StDrawnSymbol symbol(instance);
    // QTransform applies the left factor first, so a point goes from the definition through this
    // instance and then through the containing symbols. Pen scales multiply: 2 inside 3 gives 6.
    return UnionOfParts(db, PartsAsMeasured(instance),
                        {TGSymbolTransformer::LocalTransform(instance) * carriage.place,
                         PenScale(instance) * carriage.penScale},
                        box);
}

} // namespace

bool UnionOfInnerParts(TGPtr<TGDB> db, const TGObject& part, const Carriage& carriage, CarriedBox box,
                       TGRect& all)
{
    // Group members share the coordinates of their group, so the carriage is passed on unchanged;
    // only a symbol extends it.
    if (part.WhatObjInSet(T::grp, T::xtnlGrp))
        all = UnionOfParts(db, part.GroupList(), carriage, box);
    else if (part.ObjectType() == T::user)
        all = UnionOfDefinition(db, part, carriage, box);
    else
        return false;
    return true;
}

TGRect UnionOfSymbolParts(TGPtr<TGDB> db, const TGObject& instance, CarriedBox box)
{
    // Set up once for the outermost instance; nested symbols go straight to UnionOfDefinition. The
    // empty carriage there means no transform and a pen scale of 1.
    const StLabelScale layer(instance);
    return UnionOfDefinition(db, instance, {}, box);
}
