/*
 * Turns a line into a band and a shape into a closed polygon between two parallels. ThickenObj
 * makes one parallel with spec and the other with its reverse. If only one side grows, the source
 * itself forms the second edge. The two outlines are then joined, the second one backward, and
 * SetThickLook adapts the attributes taken from the source.
 */
#include "TessagramPro/Tools/Offsets/ThickenJob.h"

#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"

using T = TGObjectType;

namespace {

void SetThickLook(TGObject& object, bool solidFill)
{
    // Comes before the fill, which takes the pattern of the pen. Without a pattern, the thick
    // shape would have nothing to show.
    if (!object.PenPattern())
        object.SetPenPattern(kBlackPat());
    RemoveArrows(object);
    RemoveLabels(object); // the source keeps them
    if (solidFill)
        FillWithPen(object);
}

TGObject NewThickObject(const TGObject& source, T kind, bool solidFill)
{
    TGObject object = NewObjectLike(source, kind);
    SetThickLook(object, solidFill);
    return object;
}

/// Returns the outline without the fill, which would add two radii to an arc.
std::vector<TGPoint> OutlineOf(TGObject side)
{
    if (side.EmptyObject())
        return {};
    side.SetFillPattern(kNonePat());
    return ObjectToPoly(side, kOutlineTolerance).PolygonRef().Points();
}

/// Sets the rectangle from two opposite corners, one at each end of the line.
void SetBand(const TGLine& line, TGPoint corner, TGPoint opposite, TGObject& band)
{
    if (band.ObjectType() == T::rtRect) {
        const double angle = GetAngle(line.p1, line.p2);
        // The corners are those of the turned band. Turning both back about their midpoint gives
        // the frame before rotation, with its center in place.
        const TGPoint middle = CDMidPt(corner, opposite);
        RotatePtAbout(corner, -angle, middle);
        RotatePtAbout(opposite, -angle, middle);
        SetRotAngle(-angle, band);
    }
    band.SetUnRtRect({corner, opposite});
}

} // namespace

void ThickenJob::ThickenObj(const TGObject& source, TGObject& result) const
{
    if (IsSplineID(&source) && !source.GroupList().empty())
        return ThickenObj(source.GroupList()[0], result);
    aParOffSpec otherSpec = spec;
    otherSpec.Reverse();

    if (source.ObjectType() == T::line) {
        const TGLine line = source.Line();
        const bool isTurned = !IsHorizontal(line.p1, line.p2) && !IsVertical(line.p1, line.p2);
        // otherSide starts as the line itself, so one-way growth keeps the line as an edge. With a
        // distance of 10, the band is 10 wide one way and 20 both ways.
        TGLine side, otherSide = line;
        spec.OffsetLinePts(line.p1, line.p2, side.p1, side.p2);
        if (!oneWay)
            otherSpec.OffsetLinePts(line.p1, line.p2, otherSide.p1, otherSide.p2);
        result = NewThickObject(source, isTurned ? T::rtRect : T::rect, solidFill);
        return SetBand(line, side.p1, otherSide.p2, result);
    }
    if (!IsShape(source))
        return;

    if (oneWay)
        otherSpec.distance = 0;
    TGObject side, otherSide;
    spec.SetParOffObj(source, true, true, side);
    otherSpec.SetParOffObj(source, true, true, otherSide);
    const bool isArc = source.WhatObjInSet(T::arc, T::rtArc), isPath = HasPointList(source);
    const bool hasOneSide = side.EmptyObject() != otherSide.EmptyObject();
    // A rectangle or oval whose inner parallel has collapsed becomes solid, and its outer parallel
    // is the whole result.
    if (hasOneSide && !isArc && !isPath) { // there is no room inside
        result = side.EmptyObject() ? otherSide : side;
        return SetThickLook(result, solidFill);
    }
    std::vector<TGPoint> outline = OutlineOf(side), back = OutlineOf(otherSide);
    const bool isSector = isArc && hasOneSide;
    // Points 1, 2, 3 and a, b, c join as 1, 2, 3, c, b, a, so the connections at the ends don't
    // cross.
    outline.insert(outline.end(), back.rbegin(), back.rend());
    if (outline.empty()) {
        result = TGObject();
        return;
    }
    // The inner arc has shrunk to nothing, so the outline runs from the end of the outer arc
    // through the center.
    if (isSector)
        outline.push_back(source.UnRtRect().MidPt());
    if (outline.front() != outline.back())
        outline.push_back(outline.front());
    result = NewThickObject(source, T::poly, solidFill);
    result.SetPolygonRef(TGPolygonRef(outline));
    result.SetClosed(true);
}
