/*
 * Builds marker objects around a point from the marker settings. GetMarkerObj chooses between a
 * cross, a star, a center mark and a framed shape. For the framed kinds, OutlineOf first turns the
 * settings into corners, radius and first angle, and the shape and the lines inside it are both
 * derived from that outline, which keeps them aligned. ObjToCrossObj turns a finished object into
 * a marker where the settings ask for it; a cross is created as one in any case.
 */
#include "TessagramPro/Tools/Marks/MarkerJob.h"

#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramPro/Operations/PolygonObjects.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

namespace {

TGObject ToolPolygon(const std::vector<TGPoint>& corners)
{
    TGObject polygon = ClosedPolygon(corners);
    ApplyToolAttributesToObject(polygon);
    return polygon;
}

TGObject NewMarker()
{
    TGObject marker;
    InitXTNLObj(XTNLObjectUUID::MarkerObjID, marker);
    return marker;
}

/// Returns the pattern that is visible on the shape's fill.
TGSharedResource<TGPattern> InsidePattern(const TGObject& shape)
{
    return shape.FillPattern() == kBlackPat() ? kWhitePat() : kBlackPat();
}

} // namespace

double MarkerJob::Outline::Reach(double angle) const
{
    if (corners == 0)
        return radius;
    // The distance to a side is the radius times the cosine of half a step, and it grows toward
    // the corners. For a square with side 10, the radius is about 7.07 and half a step is 45
    // degrees: at angle 0 the result is 5, and at the corner at 45 it is 7.07 again.
    const double halfStep = 180.0 / corners;
    // The angle is brought into the positive range first, because fmod keeps the sign of its first
    // argument.
    const double pastCorner = std::fmod(Zeroto360(angle - firstCorner), 2 * halfStep);
    return radius * std::cos(DegToRad(halfStep)) / std::cos(DegToRad(pastCorner - halfStep));
}

void MarkerJob::GetMarkerObj(TGPoint centre, TGObject& marker) const
{
    switch (mSet.PtMode) {
    case MarkerShape::cross:
        marker = GetCrossObj(centre);
        return;
    case MarkerShape::star:
        return GetStarObj(centre, mSet.StarDia, mSet.PlaceAsXTNL, marker);
    case MarkerShape::centreMark:
        return GetCtrMrkObj(centre, mSet.CtrMrkDia, mSet.PlaceAsXTNL, marker);
    default:
        marker = GetFramedObj(centre);
    }
}

TGObject MarkerJob::GetCrossObj(TGPoint centre) const
{
    // At least one leg is needed, since the step is a division by this number.
    const int legs = std::clamp<int>(mSet.NbrLegs, 1, aMkrToolSet::kMostLegs);
    const double step = 180.0 / legs;
    const TGObject cross = NewMarker();
    for (int leg = 0; leg < legs; ++leg) {
        // A leg is a full line through the centre, so the legs share 180 degrees, not 360. Three
        // legs stand at 90, 30 and -30 degrees; flipped, they turn by half a step to 60, 0 and
        // -60.
        const double angle = 90 - leg * step - (mSet.CrossFlip ? step / 2 : 0);
        SelectAppendObj(NewToolLine(RadialPt(centre, angle, mSet.CrossDia / 2),
                                    RadialPt(centre, angle + 180, mSet.CrossDia / 2)),
                        cross.GroupList());
    }
    return cross;
}

MarkerJob::Outline MarkerJob::OutlineOf() const
{
    switch (mSet.PtMode) {
    case MarkerShape::square:
        // SquareDia is the side of the square, and dividing it by the root of 2 gives the distance
        // from the centre to a corner. The other shapes use half their size as that distance.
        return {4, mSet.SquareDia / std::numbers::sqrt2, mSet.SquareFlip ? 0.0 : 45};
    case MarkerShape::triangle:
        // The setting counts quarter turns, so a value of 1 puts the first corner at 90 degrees.
        return {3, mSet.TriangDia / 2, 90.0 * int(mSet.TriangFlip)};
    case MarkerShape::hexagon:
        return {6, mSet.HexDia / 2, mSet.HexFlip ? 30.0 : 0};
    default:
        return {0, mSet.CircleDia / 2, 0};
    }
}

/// For a square, this is half its side, not the distance to its corners.
double MarkerJob::HalfSize(const Outline& outline) const
{
    return outline.corners == 4 ? mSet.SquareDia / 2 : outline.radius;
}

TGObject MarkerJob::GetFramedObj(TGPoint centre) const
{
    const Outline outline = OutlineOf();
    TGObject shape = GetShape(centre, outline);
    // A dot gets a white ground in an unfilled shape of any kind, but lines get one just in
    // triangles and hexagons. Circles and squares with lines stay unfilled.
    const bool hidesGround =
        mSet.DotChoice == MarkerInside::dot || outline.corners == 3 || outline.corners == 6;
    if (mSet.DotChoice != MarkerInside::nothing && hidesGround && !shape.FillPattern())
        shape.SetFillPattern(kWhitePat());

    std::vector<TGObject> inside;
    // With two lines, the direction setting selects a pair: either diagonal gives both diagonals,
    // and the other directions give the level and the upright line.
    const bool isDiagonal = mSet.DotRot == MarkerLine::rising || mSet.DotRot == MarkerLine::falling;
    if (mSet.DotChoice == MarkerInside::dot)
        inside = {GetDot(centre, HalfSize(outline), shape)};
    else if (mSet.DotChoice == MarkerInside::oneLine)
        inside = {GetLine(centre, outline, mSet.DotRot, shape)};
    else if (mSet.DotChoice == MarkerInside::twoLines)
        inside = {GetLine(centre, outline, isDiagonal ? MarkerLine::rising : MarkerLine::level, shape),
                  GetLine(centre, outline, isDiagonal ? MarkerLine::falling : MarkerLine::upright, shape)};

    TGObject marker = shape;
    if (!inside.empty()) {
        marker = TGObject(T::grp);
        // The shape has to be the first part. The parts inside are appended after it, and changing
        // the pen color of a marker relies on this order.
        SelectAppendObj(shape, marker.GroupList());
        for (const TGObject& part : inside)
            SelectAppendObj(part, marker.GroupList());
    }
    return mSet.PlaceAsXTNL ? ObjToCrossObj(marker) : marker;
}

TGObject MarkerJob::GetShape(TGPoint centre, const Outline& outline) const
{
    // Circles and squares become ovals and rectangles instead of polygons. The square is created
    // upright and then rotated, which matches the first corner at 0 degrees in its outline.
    if (outline.corners == 0 || outline.corners == 4) {
        const double half = HalfSize(outline);
        TGObject shape = NewToolObject(outline.corners == 0 ? T::oval : T::rect);
        shape.SetDataRect(TGRect(centre, half, half));
        if (outline.corners == 4 && mSet.SquareFlip)
            RotateTheObj(nullptr, &shape, 45, centre);
        return shape;
    }
    std::vector<TGPoint> corners;
    // The corners are spread evenly from the first one: a triangle that starts at 90 degrees has
    // the others at 210 and 330.
    for (int corner = 0; corner < outline.corners; ++corner)
        corners.push_back(
            RadialPt(centre, outline.firstCorner + corner * 360.0 / outline.corners, outline.radius));
    return ToolPolygon(corners);
}

TGObject MarkerJob::GetDot(TGPoint centre, double halfSize, const TGObject& shape) const
{
    constexpr double kUsualRadius = 2;
    // The dot takes half of a small shape but stops growing at the usual radius: a half size of 3
    // gives 1.5, and a half size of 10 gives 2.
    const double dotRadius = std::min(halfSize / 2, kUsualRadius);
    TGObject dot = NewToolObject(T::oval);
    dot.SetPenPattern(InsidePattern(shape));
    FillWithPen(dot);
    dot.SetDataRect(TGRect(centre, dotRadius, dotRadius));
    return dot;
}

TGObject MarkerJob::GetLine(TGPoint centre, const Outline& outline, MarkerLine line,
                            const TGObject& shape) const
{
    const double angle = DirectionOf(line);
    // The two ends are measured separately, because opposite directions can differ. In a triangle
    // with radius 10 and a corner at 90 degrees, the upright line reaches 10 up to the corner but
    // 5 down to the side.
    TGObject inside = NewToolLine(RadialPt(centre, angle, outline.Reach(angle)),
                                  RadialPt(centre, angle + 180, outline.Reach(angle + 180)));
    inside.SetPenPattern(InsidePattern(shape));
    return inside;
}

/// In a triangle, the diagonals are the lines from the corners to the midpoints of the sides.
double MarkerJob::DirectionOf(MarkerLine line) const
{
    const bool isTriangle = mSet.PtMode == MarkerShape::triangle;
    const bool stands = mSet.TriangFlip == TriangleApex::up || mSet.TriangFlip == TriangleApex::down;
    // With corners at 90, 210 and 330 degrees, the lines through the corners run at 30, 90 and
    // 150. With corners at 0, 120 and 240, they run at 0, 60 and 120. The falling line mirrors
    // this slope.
    const double slope = !isTriangle ? 45 : stands ? 30 : 60;
    switch (line) {
    case MarkerLine::rising:
        return slope;
    case MarkerLine::upright:
        return 90;
    case MarkerLine::falling:
        return 180 - slope;
    default:
        return 0;
    }
}

TGObject ObjToCrossObj(const TGObject& object)
{
    TGObject marker = NewMarker();
    // A single object is wrapped, while a copied group is given the marker type and identifier
    // directly, which avoids a group within a group.
    if (!object.WhatObjInSet(T::grp, T::xtnlGrp)) {
        SelectAppendObj(object.Copy(), marker.GroupList());
        return marker;
    }
    marker = object.Copy();
    marker.SetObjectType(T::xtnlGrp);
    marker.SetXTNLObjectUUID(XTNLObjectUUID::MarkerObjID);
    return marker;
}

void GetStarObj(TGPoint centre, double diameter, bool asMarker, TGObject& object)
{
    constexpr int kTips = 5;
    constexpr double kInnerShare = 0.381966011;
    const double radius = diameter / 2, step = 360.0 / kTips;
    std::vector<TGPoint> corners;
    // Tips and inner corners alternate, which gives ten corners. With a diameter of 20, the tips
    // are 10 from the centre, at 90, 162 degrees and so on, and the inner corners are about 3.82
    // from it, at 126, 198 and so on.
    for (int tip = 0; tip < kTips; ++tip) {
        const double angle = 90 + tip * step;
        corners.push_back(RadialPt(centre, angle, radius));
        corners.push_back(RadialPt(centre, angle + step / 2, radius * kInnerShare));
    }
    object = ToolPolygon(corners);
    if (asMarker)
        object = ObjToCrossObj(object);
}

void GetCtrMrkObj(TGPoint centre, double diameter, bool asMarker, TGObject& object)
{
    // With a diameter of 20, the circle has radius 10 and the arms of the cross reach 15, so they
    // stick out by 5.
    const double radius = diameter / 2, reach = radius * 1.5;
    const TGRect box(centre, radius, radius);
    // The group has to exist before the first call of add, which appends to the list of this
    // object.
    object = asMarker ? NewMarker() : TGObject(T::grp);
    const auto add = [&object](const TGObject& part) { SelectAppendObj(part, object.GroupList()); };

    TGObject circle = NewToolObject(T::oval);
    circle.SetDataRect(box);
    circle.SetFillPattern(kNonePat());
    add(circle);
    for (const double start : {0, 180}) {
        TGObject quarter = NewToolObject(T::arc);
        SetArcSangArcAngRectR(start, 90, box, quarter);
        FillWithPen(quarter);
        quarter.SetFillPattern(kBlackPat());
        add(quarter);
    }
    add(NewToolLine(centre - TGPoint(reach, 0), centre + TGPoint(reach, 0)));
    add(NewToolLine(centre - TGPoint(0, reach), centre + TGPoint(0, reach)));
}

void GetMarkerToolObj(TGPoint centre, TGObject& marker)
{
    MarkerJob(g2DMkrToolSet).GetMarkerObj(centre, marker);
}
