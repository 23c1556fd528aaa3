/*
 * Moves one end of a line, arc, curve or polygon to a given crossing. Each function first rules
 * out a crossing where nothing would move and returns EndMove::none with the object untouched.
 * Otherwise it compares the crossing with the present extent to shorten or lengthen the object.
 * The pick decides which part of a shortened object remains, while for a polygon the caller names
 * the end.
 */
#include "TessagramProTools/Trim/MoveEnd.h"

#include "QuorCommon/TGAngles.h"
#include "QuorCommon/TGBezier.h"
#include "QuorCommon/Turns.h"
#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Operations/BezierShapes.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/PolygonObjects.h"
#include "TessagramPro/Tools/Dimensions/LinearDimensions.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Geometry/ArcSpan.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

constexpr double kSameAngle = DegToRad(0.002);
// Serves both to skip slivers of a segment and to recognize a crossing at an end of a curve.
constexpr double kSameParameter = 1e-6;

/// The part may be beyond the ends of the segment.
TGBezier StretchOf(const TGBezier& segment, double from, double to)
{
    // Splits the segment at t and returns the part before or after that point. With t outside 0 to
    // 1, the same construction extends the curve.
    const auto divided = [](const TGBezier& whole, double t, bool first) {
        TGPoint p0, p1, p2, p3, q0, q2, r0, r1, s;
        whole.Get(p0, p1, p2, p3);
        CalcFullBez(p0, p1, p2, p3, t, q0, q2, r0, r1, s);
        return first ? TGBezier(p0, q0, r0, s) : TGBezier(s, r1, q2, p3);
    };
    const TGBezier rest = from == 0 ? segment : divided(segment, from, false);
    // `rest` already begins at `from`, so `to` has to be rescaled to it: from 0.25 to 0.75 gives
    // 0.5 / 0.75, about 0.67. `from` must not be 1 here, as that would divide by zero.
    return to == 1 ? rest : divided(rest, (to - from) / (1 - from), true);
}

/// `from` and `to` are positions like Crossing::onCurve.
TGObject StretchOf(const TGObject& curve, double from, double to)
{
    const TGPolygonRef path = curve.PolygonRef();
    const long last = LastSegmentIndex(path);
    TGObject stretch;
    for (long segment = 0; segment <= last; ++segment) {
        // The start of the first segment and the end of the last aren't clamped, which lets the
        // curve grow. With three segments, -0.2 to 3 takes -0.2 to 1 of the first. With 1.4 to 3,
        // the first is skipped and the second contributes 0.4 to 1.
        const double start = segment == 0 ? from : std::max(from - segment, 0.0);
        const double end = segment == last ? to - segment : std::min(to - segment, 1.0);
        if (end - start < kSameParameter)
            continue;
        TGPoint p0, p1, p2, p3;
        StretchOf(GetBezSegment(path, segment), start, end).Get(p0, p1, p2, p3);
        if (stretch.EmptyObject())
            StartBez(stretch, p0, p0);
        BezSegment(stretch, p1, p2, p3);
    }
    FinishBez(stretch, false);
    SetAttrLike(curve, stretch);
    return stretch;
}

} // namespace

// Searches each segment between its ends, so the result is never beyond the curve. At equal
// distances, the earlier segment wins.
double PositionOn(const TGObject& curve, TGPoint pick)
{
    constexpr double kSearchStep = 1e-4;
    const TGPolygonRef path = curve.PolygonRef();
    double position = 0, nearest = INFINITY;
    for (long segment = 0; segment <= LastSegmentIndex(path); ++segment) {
        const TGBezier bezier = GetBezSegment(path, segment);
        const double t = bezier.FindTValue(pick, kSearchStep, 0, 1);
        if (const double distance = LineLength(bezier.TPt(t), pick); distance < nearest) {
            nearest = distance;
            position = double(segment) + t;
        }
    }
    return position;
}

EndMove MoveLineEnd(TGPtr<TGDB> db, TGPoint pick, TGPoint crossing, TGObject& line)
{
    TGPoint a, b;
    line.GetLinePts(a, b);
    // Takes over the line's own coordinate, so that rounding in the crossing can't tilt a
    // horizontal or vertical line.
    if (IsHorizontal(a, b))
        crossing.v = a.v;
    else if (IsVertical(a, b))
        crossing.h = a.h;
    if (AlmostEqualPt(crossing, a) || AlmostEqualPt(crossing, b))
        return EndMove::none;
    const bool isOnLine = PtinLine(a, b, crossing);
    if (isOnLine)
        ShortenLine(a, b, crossing, pick);
    else
        GrowLine(a, b, crossing);
    SetLineOrDimLinePts(db, a, b, line);
    return isOnLine ? EndMove::shortened : EndMove::lengthened;
}

EndMove MoveArcEnd(TGPtr<TGDB> db, TGPoint pick, TGPoint crossing, TGObject& arc)
{
    const ArcSpan span(arc);
    // The turn from the low end to the crossing. Just before that end it is almost a full turn, so
    // the test below checks both sides of zero.
    const double at = TurnBetween(span.low, ArcAngleOf(arc, crossing));
    const double picked = span.Position(ArcAngleOf(arc, pick));
    if (std::min(at, kFullTurn - at) <= kSameAngle || std::abs(at - span.length) <= kSameAngle)
        return EndMove::none;

    // Take an arc from 0° to 90°. A crossing at 60° leaves 0° to 60° if the pick is at 30°, and
    // 60° to 90° if it is at 80°. A crossing at 300° extends it to -60° if the pick is at 20°, and
    // from 90° on to 300° if it is at 80°.
    const bool isOnArc = at < span.length;
    double from = 0, to = span.length;
    if (isOnArc)
        (picked <= at ? to : from) = at;
    else if (2 * picked <= span.length)
        from = at - kFullTurn;
    else
        to = at;
    // Keeps the direction of the arc. For -60° to 90°, a negative arc then starts at 90° and turns
    // by -150°.
    if (arc.ArcAngle() < 0)
        std::swap(from, to);
    double start = span.low + from;
    MakeAnglePositive(start);
    arc.SetStartAngle(start);
    arc.SetArcAngle(to - from);
    if (arc.ObjectType() == TGObjectType::dimArc)
        DimArc(db, arc);
    return isOnArc ? EndMove::shortened : EndMove::lengthened;
}

EndMove MoveCurveEnd(TGPoint pick, double crossing, TGObject& curve)
{
    // The conversion goes to a separate object, so the caller's curve is unchanged on each early
    // return.
    TGObject path;
    if (!CurveToBezier(curve, path))
        return EndMove::none;
    const double end = double(LastSegmentIndex(path.PolygonRef())) + 1;
    if (std::abs(crossing) < kSameParameter || std::abs(crossing - end) < kSameParameter)
        return EndMove::none;
    const bool isOnCurve = crossing > 0 && crossing < end;
    // Beyond the ends the pick doesn't matter. With an end at 3, a crossing at 3.2 gives the
    // stretch 0 to 3.2, and one at -0.2 gives -0.2 to 3.
    const bool keepsStart = isOnCurve ? PositionOn(path, pick) <= crossing : crossing > end;
    TGObject stretch = keepsStart ? StretchOf(path, 0, crossing) : StretchOf(path, crossing, end);
    // Must come before the assignment, which overwrites the curve whose elevation is copied.
    TransferZElevation(&curve, &stretch);
    curve = stretch;
    return isOnCurve ? EndMove::shortened : EndMove::lengthened;
}

TGObject LineOfPolygon(const TGObject& polygon)
{
    TGObject line = ShortPolyToLine(polygon);
    TransferZElevation(&polygon, &line);
    return line;
}

// The points are reversed if the first end moves, so the code in between deals with the last point
// alone. They are reversed back before they are stored.
EndMove MovePolygonEnd(TGPoint crossing, bool first, TGObject& polygon)
{
    std::vector<TGPoint> points = polygon.PolygonRef().Points();
    if (first)
        std::ranges::reverse(points);
    const TGPoint end = points.back(), corner = points[points.size() - 2];
    const bool isCorner = AlmostEqualPt(crossing, corner);
    // A crossing behind the corner would fold the segment back. With the corner at (0, 0) and the
    // end at (10, 0), (4, 0) gives 40 and is accepted, while (-3, 0) gives -30. The corner itself
    // gives 0 but is allowed, and the segment is then dropped.
    if (AlmostEqualPt(crossing, end) || (!isCorner && (crossing - corner).Dot(end - corner) <= 0))
        return EndMove::none;
    points.back() = crossing;
    if (isCorner)
        points.pop_back();
    if (first)
        std::ranges::reverse(points);
    polygon.SetPolygonRef(TGPolygonRef(points));
    if (points.size() == 2)
        polygon = LineOfPolygon(polygon);
    return EndMove::moved;
}
