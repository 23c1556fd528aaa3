/*
 * Changes the objects on the stretch list by a transformation that subclasses supply. PlaceStretch
 * hands each entry to StretchObject, which picks a rule by kind, and the rule tests the object
 * against the area. An object found inside goes to TransformWholeObj, while one that crosses the
 * edge usually has just its inside points moved by TransformPt, if need be after conversion to a
 * polygon. Groups can lead back into StretchObject for their parts. The stretch list must be up to
 * date before PlaceStretch runs.
 */
#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Operations/BezierShapes.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramPro/Operations/TransformSelection.h"
#include "TessagramPro/Tools/TransformPoints/StretchRec.h"
#include "Tessagramdb/Dimensions/CoordinateDimensions.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/OwnPoints.h"

using T = TGObjectType;

namespace {

// The remainder is the signed distance to the nearest multiple of 90, so a start angle of
// 89.9999999 gives about -1e-7 and passes. The sweep may run in either direction.
bool IsUprightQuarter(const TGObject& arc)
{
    constexpr double kSlack = 1e-6; // degrees
    return GetRotAngle(arc) == 0 && std::abs(std::remainder(GetStartAngle(arc), 90)) < kSlack &&
           std::abs(std::abs(GetArcAngle(arc)) - 90) < kSlack;
}

} // namespace

bool aStretchRec::PlaceStretch()
{
    // Keeps the order of mStretchList, because the callback uses its number as an index into that
    // list to find the scale.
    std::vector<TGObjectSpec> objects;
    for (const aStretchObject& entry : mStretchList)
        objects.push_back(entry.object);
    return ChangeObjects(mDrawing, objects, [this](TGObject& object, size_t number) {
        StretchObject(object, mStretchList[number].scale, true);
    });
}

// Kinds with a rule of their own return from the switch. The rest pass through a chain of tests
// whose order matters, since the first match wins and TransformAnyObj takes what no other test
// claims.
void aStretchRec::StretchObject(TGObject& object, double scale, bool final) const
{
    switch (object.ObjectType()) {
    case T::line:
    case T::dimLine:
        return StretchLineObj(object, scale);
    case T::rect:
    case T::rrect:
        return TransformRectObj(object);
    case T::rtRect:
        return TransformRtRectObj(object);
    case T::rtArc:
    case T::arc:
        return TransformArcObj(object);
    case T::poly:
    case T::smooth:
        return StretchThePoly(object);
    case T::bez:
        return StretchTheBez(object);
    case T::vector:
        return StretchTheHatch(object);
    case T::bits:
        return TransformBitmap(object, final);
    case T::point:
        // Both branches must have type void, hence void() for a point outside, which stays
        // unchanged.
        return PtInOurObj(object.DataPoint()) ? TransformPointObj(object) : void();
    default:
        break;
    }
    if (TGObject* const leading = LeadingPart(object))
        StretchByLeadingPart(object, *leading, scale, final);
    else if (const std::vector<TGPoint> own = OwnPoints(object); !own.empty())
        StretchByOwnPoints(object, own);
    else if (MeasuredShapes::Measure(object))
        StretchWithShapes(object, scale, final);
    else if (IsLooseGroup(object))
        StretchMembers(object, scale, final);
    else if (!IsLinearDimensionGroup(object))
        TransformAnyObj(object);
    else if (BoxInOurObj(object.Bounds(mDrawing)) && !IsHeld(object))
        StretchEntireDimensionGroup(object, scale, final);
    else
        StretchDimensionGroup(object, scale);
}

// The rules by kind

void aStretchRec::TransformDimLineObj(TGObject& dimension, bool& rebuild) const
{
    // The object is already changed here, so `rebuild` must become false. Otherwise StretchLineObj
    // would go on to rebuild or move a dimension that has been transformed once.
    TransformWholeObj(dimension);
    rebuild = false;
}

void aStretchRec::StretchEntireDimensionGroup(TGObject& group, double, bool) const
{
    TransformWholeObj(group);
}

void aStretchRec::TransformRectAsPoly(TGObject& rect) const
{
    StretchAsPoly(rect);
}

void aStretchRec::TransformRectObj(TGObject& rect) const
{
    // A rectangle can't store a single moved corner, so one that crosses the edge loses its kind
    // and becomes a polygon.
    BoxInOurObj(rect.Bounds()) ? TransformWholeObj(rect) : TransformRectAsPoly(rect);
}

void aStretchRec::TransformRtRectObj(TGObject& rect) const
{
    // Tests the rotated shape itself, because its upright bounds can reach outside the area while
    // the rectangle is inside.
    RtRectInOurObj(rect) ? TransformWholeObj(rect) : TransformRectAsPoly(rect);
}

void aStretchRec::TransformAnyObj(TGObject& object) const
{
    if (BoxInOurObj(object.Bounds(mDrawing)))
        TransformWholeObj(object);
}

void aStretchRec::TransformArcObj(TGObject& arc) const
{
    // Only the two ends decide, even if the curve between them leaves the area. With one end
    // inside, that end is passed first as the moving one; with none, the arc stays as it is.
    TGPoint start, end;
    GetArcPtsR(arc, start, end);
    if (PtInOurObj(start) && PtInOurObj(end))
        TransformWholeObj(arc);
    else if (PtInOurObj(start))
        HandleArcStretch(arc, start, end);
    else if (PtInOurObj(end))
        HandleArcStretch(arc, end, start);
}

// Stretching

TGPoint aStretchRec::Transformed(TGPoint point) const
{
    TransformPt(point);
    return point;
}

void aStretchRec::Become(TGObject& object, TGObject other)
{
    // The assignment at the end replaces everything in the object, so whatever must survive is
    // first copied into `other`.
    other.SetFlags(object.Flags());
    other.SetNumbers(object.CreateNum(), object.DeleteNum());
    other.SetObjectData(object.ObjectData());
    other.SetChanged();
    object = std::move(other);
}

void aStretchRec::StretchLineObj(TGObject& line, double scale) const
{
    // These are copies, so they still hold the old ends after the object has been transformed.
    const auto [start, end] = line.Line();
    const auto isIn = [&](const TGPoint& point) {
        return line.ObjectType() == T::line ? PtInOurObj(point) : EndIsIn(point);
    };
    const bool isBaseline = IsBaselineDimension(line), endIsIn = isIn(end);
    // The start of a baseline dimension follows its witness, and that of a running dimension
    // follows its end, so both ends of the latter move or neither does.
    const bool startIsIn = isBaseline ? WitnessIsIn(line) : IsRunningDimension(line) ? endIsIn : isIn(start);
    const TGLine stretched(startIsIn ? Transformed(start) : start, endIsIn ? Transformed(end) : end);
    if (line.ObjectType() == T::line)
        return line.SetLine(stretched);

    // Stays true if only one end moves, because TransformDimLineObj is asked only when both are
    // inside.
    bool rebuild = true;
    if (startIsIn && endIsIn)
        TransformDimLineObj(line, rebuild);
    if (!rebuild)
        return;
    if (!isBaseline)
        return Become(line, RebuiltDimLine(line, stretched, scale));
    // A baseline dimension is moved by two separate offsets, one for the measured point and one
    // for the end. If the measured point goes from (10, 0) to (14, 0), its offset is (4, 0); if
    // the start isn't inside, it is zero.
    const TGPoint point = MeasuredPoint(line);
    MoveBaselineDimension(mDrawing, line, startIsIn ? Transformed(point) - point : TGPoint(),
                          stretched.p2 - end, scale);
}

void aStretchRec::StretchThePoly(TGObject& polygon) const
{
    TGPolygonRef points = polygon.PolygonRef();
    for (TGPoint& point : points.Points()) {
        if (PtInOurObj(point))
            TransformPt(point);
    }
    // The points were changed in place, so bounds computed from the old ones no longer apply.
    points.InvalBounds();
    polygon.SetChanged();
}

void aStretchRec::StretchTheHatch(TGObject& hatch) const
{
    for (unsigned long index = 0; index < hatch.HatchPointsSize(); ++index) {
        if (const TGPoint point = hatch.GetHatchPt(index); PtInOurObj(point))
            hatch.SetHatchPt(index, Transformed(point));
    }
    hatch.SetChanged();
}

void aStretchRec::StretchTheBez(TGObject& path) const
{
    TGPolygonRef points = path.PolygonRef();
    for (int node = 0; node <= LastNodeIndex(points); ++node) {
        if (!PtInOurObj(BezNodePt(points, true, node)))
            continue;
        // Each node owns three consecutive points, so node 2 has the indexes 6 to 8. Only the
        // node's own position is tested: its control points move even from outside the area, and
        // stay if the node stays.
        for (int index = 3 * node; index < 3 * node + 3; ++index)
            points.SetPoint(index, Transformed(points.GetPoint(index)));
    }
    path.SetChanged();
}

void aStretchRec::StretchByOwnPoints(TGObject& object, std::vector<TGPoint> points) const
{
    // Expects at least one point, since all_of is also true for an empty list. StretchObject
    // checks this before the call.
    if (std::ranges::all_of(points, [this](TGPoint point) { return PtInOurObj(point); }))
        return TransformWholeObj(object);
    for (TGPoint& point : points) {
        if (PtInOurObj(point))
            TransformPt(point);
    }
    // `points` is a copy, so the object changes only here, with all its points at once.
    PlaceOwnPoints(mDrawing, object, points);
}

/// If that part is completely inside, transforms the whole object, so that scaling also scales its distances.
void aStretchRec::StretchByLeadingPart(TGObject& object, TGObject& leading, double scale, bool final) const
{
    if (BoxInOurObj(leading.Bounds(mDrawing)))
        return TransformWholeObj(object);
    // The leading part must be stretched first, because the rest of the object is then arranged to
    // follow it.
    StretchObject(leading, scale, final);
    FollowLeadingPart(object);
}

/// Stretches only the members that the area reaches. The others keep their kind, too.
void aStretchRec::StretchMembers(TGObject& group, double scale, bool final) const
{
    for (TGObject& member : group.GroupList()) {
        if (ObjectIsIn(member))
            StretchObject(member, scale, final);
        member.Select();
    }
    group.SetChanged();
}

void aStretchRec::StretchAsPoly(TGObject& object) const
{
    // StretchThePoly needs polygon points, so the change of kind has to come first.
    Become(object, ObjectToPoly(object, kOutlineTolerance));
    StretchThePoly(object);
}

void aStretchRec::StretchAsBez(TGObject& curve) const
{
    // If the conversion fails, the curve stays unchanged.
    if (TGObject path; CurveToBezier(curve, path, aRoundSegments::few)) {
        Become(curve, path);
        StretchTheBez(curve);
    }
}

void aStretchRec::HandleArcStretch(TGObject& arc, TGPoint moving, TGPoint fixed) const
{
    const TGPoint moved = Transformed(moving);
    if (moved == moving)
        return;
    if (IsUprightQuarter(arc)) {
        // Scales each axis on its own, so the arc remains a quarter between the two ends. With the
        // fixed end at (0, 0), a move from (10, 10) to (20, 15) gives the factors 2 and 1.5. If
        // the ends share a coordinate, the division isn't finite, and the general way below is
        // used.
        const TGPoint factors = (moved - fixed) / (moving - fixed);
        if (std::isfinite(factors.h) && std::isfinite(factors.v))
            return ScaleTheObj(arc, false, factors.h, factors.v, fixed);
    }
    // Turning and even scaling about the fixed end together bring the moving end to its new place.
    // If its distance grows from 10 to 15, the factor is 1.5 on both axes, which preserves the
    // arc's proportions.
    const double factor = LineLength(fixed, moved) / LineLength(fixed, moving);
    RotateTheObj(mDrawing, &arc, -GetDeltaAngle(GetAngle(fixed, moving), GetAngle(fixed, moved)), fixed);
    ScaleTheObj(arc, false, factor, factor, fixed);
}
