/*
 * Intersects lines and segments, changes segments along their line, and constructs circles through
 * points. Most intersections go through LinesCross, which takes lines as point and direction:
 * DirectionsCross must accept the directions before Crossing divides by their cross product. For
 * segments, PtinLine then checks that the result is on both, and RectCuts repeats this for the
 * sides of a rectangle. Circles through three points use LinesCross for the perpendicular
 * bisectors of two chords.
 */
#include "TessagramPro/Geometry/PlaneLines.h"

#include "TessagramPro/Geometry/FernPoints.h"
#include "Tessagramdb/Geometry/Intersections.h"

namespace {

constexpr double kSameCoordinate = 0.001;
constexpr double kParallelSine = 0.001;
constexpr double kLevelSlope = 0.0001; // also how far slopes must differ for lines to cross
constexpr double kUprightSlope = 10000;
constexpr double kScanLineExtent = 0.012;
constexpr double kJoinDistance = 0.045776;
constexpr double kLargestArc = 150000;
constexpr double kRounding = 1e-9; // so that an intersection at the end of a segment counts as on it

bool Between(double x, double a, double b)
{
    return std::min(a, b) - kRounding <= x && x <= std::max(a, b) + kRounding;
}

/// Returns the intersection of two lines, given by point and direction, that are not parallel. A horizontal
/// or vertical line keeps its exact coordinate.
TGPoint Crossing(const TGPoint& p, const TGPoint& alongP, const TGPoint& q, const TGPoint& alongQ)
{
    // For p = (0, 0) along (1, 1) and a vertical line through q = (5, 0), the cross products are 5
    // and 1, so the lines cross 5 steps along, at (5, 5).
    TGPoint crossing = p + alongP * (q - p).Cross(alongQ) / alongP.Cross(alongQ);
    // Only the second line is made exact, so XIntersection and YIntersection pass theirs second.
    if (alongQ.h == 0)
        crossing.h = q.h;
    if (alongQ.v == 0)
        crossing.v = q.v;
    return crossing;
}

bool DirectionsCross(const TGPoint& first, const TGPoint& second)
{
    if (first.Null() || second.Null())
        return false;
    const double slope1 = first.Slope(), slope2 = second.Slope();
    const bool bothUpright = std::abs(slope1) > kUprightSlope && std::abs(slope2) > kUprightSlope;
    // Slopes of 0.00008 and −0.00008 differ enough to pass the last test, but both are level.
    const bool bothLevel = std::abs(slope1) < kLevelSlope && std::abs(slope2) < kLevelSlope;
    return !bothUpright && !bothLevel && std::abs(slope1 - slope2) > kLevelSlope;
}

bool LinesCross(const TGPoint& p, const TGPoint& alongP, const TGPoint& q, const TGPoint& alongQ,
                TGPoint& out)
{
    if (!DirectionsCross(alongP, alongQ))
        return false;
    out = Crossing(p, alongP, q, alongQ);
    return true;
}

/// The first two points where a segment crosses the sides of a rectangle. A corner counts once.
struct RectCuts
{
    RectCuts(const TGPoint& a, const TGPoint& b, const TGRect& rect)
    {
        // A failed test may still write to points[count], so only the points below `count` are
        // valid. At a corner, the second hit is not counted, and the next side may overwrite it.
        for (int side = 0; side < 4 && count < 2; ++side)
            if (LineCrossesLine(a, b, rect.GetPt(side), rect.GetPt(side + 1), points[count]) &&
                (count == 0 || !AlmostEqualPt(points[0], points[1])))
                ++count;
    }

    TGPoint points[2];
    int count = 0;
};

} // namespace

bool IsVertical(const TGPoint& a, const TGPoint& b)
{
    return std::abs(a.h - b.h) < kSameCoordinate;
}

bool IsHorizontal(const TGPoint& a, const TGPoint& b)
{
    return std::abs(a.v - b.v) < kSameCoordinate;
}

bool Parallel(const TGPoint& a, const TGPoint& b, const TGPoint& c, const TGPoint& d)
{
    const TGPoint first = b - a, second = d - c;
    // The first two tests accept short segments that deviate by less than 0.001, even at a larger
    // angle. A segment without length counts as both vertical and horizontal, so it is parallel to
    // those lines but not to slanted ones.
    return (IsVertical(a, b) && IsVertical(c, d)) || (IsHorizontal(a, b) && IsHorizontal(c, d)) ||
           std::abs(first.Cross(second)) < kParallelSine * first.Length() * second.Length();
}

bool PtinLine(const TGPoint& a, const TGPoint& b, const TGPoint& p)
{
    // The ends of a vertical segment have nearly the same h, so rounding could put p outside; only
    // v is compared. A horizontal one is treated likewise.
    if (IsVertical(a, b))
        return PtInVerticalLine(a, b, p);
    return PtInHorizontalLine(a, b, p) && (IsHorizontal(a, b) || PtInVerticalLine(a, b, p));
}

bool PtInHorizontalLine(const TGPoint& a, const TGPoint& b, const TGPoint& p)
{
    return Between(p.h, a.h, b.h);
}

bool PtInVerticalLine(const TGPoint& a, const TGPoint& b, const TGPoint& p)
{
    return Between(p.v, a.v, b.v);
}

bool Intersection(const TGPoint& a, const TGPoint& b, const TGPoint& c, const TGPoint& d, TGPoint& out)
{
    return LinesCross(a, b - a, c, d - c, out);
}

bool XIntersection(double h, const TGPoint& a, const TGPoint& b, TGPoint& out)
{
    return LinesCross(a, b - a, {h, 0}, {0, 1}, out);
}

bool YIntersection(double v, const TGPoint& a, const TGPoint& b, TGPoint& out)
{
    return LinesCross(a, b - a, {0, v}, {1, 0}, out);
}

bool IntxPtsAndAng(const TGPoint& p, const TGPoint& q, double angleAtP, double angleAtQ, TGPoint& out)
{
    return LinesCross(p, CalcRadialPt({}, angleAtP, 1), q, CalcRadialPt({}, angleAtQ, 1), out);
}

TGPoint AngleVP(const TGPoint& a, const TGPoint& b, const TGPoint& p, double angle)
{
    // Plane angles grow counterclockwise, so the angle is added if a lies that way from b.
    const double sight = GetAngle(p, b) + (GetDirection(p, b, a) ? angle : -angle);
    TGPoint crossing;
    LinesCross(a, b - a, p, RadialPt({}, sight, 1), crossing);
    return crossing;
}

bool LineCrossesLine(const TGPoint& a, const TGPoint& b, const TGPoint& c, const TGPoint& d, TGPoint& out)
{
    // The result stays local until the segments are tested, so that `out` may be one of the points
    // passed in.
    TGPoint crossing;
    if (!Intersection(a, b, c, d, crossing))
        return false;
    const bool onBoth = PtinLine(a, b, crossing) && PtinLine(c, d, crossing);
    out = crossing;
    return onBoth;
}

bool LineCrossesLine(const TGPoint& a, const TGPoint& b, const TGPoint& c, const TGPoint& d)
{
    TGPoint crossing;
    return LineCrossesLine(a, b, c, d, crossing);
}

bool InxSpecial(double v, const TGPoint& a, const TGPoint& b, TGPoint& out)
{
    if (std::abs(b.v - a.v) < kScanLineExtent || !Between(v, a.v, b.v))
        return false;
    // Calls Crossing directly because DirectionsCross would reject long, flat segments: (0,
    // 0)–(1000, 0.05) has a slope of only 0.00005, but crosses v = 0.025 at h = 500.
    out = std::abs(b.h - a.h) < kScanLineExtent ? TGPoint(b.h, v) : Crossing(a, b - a, {0, v}, {1, 0});
    return true;
}

bool LineCrossesRect(const TGPoint& a, const TGPoint& b, const TGRect& rect, TGPoint& out)
{
    const RectCuts cuts(a, b, rect);
    // This is the first hit in the order of the sides, not the one nearest to a.
    if (cuts.count > 0)
        out = cuts.points[0];
    return cuts.count > 0;
}

bool LineCrossesRect(const TGPoint& a, const TGPoint& b, const TGRect& rect)
{
    return RectCuts(a, b, rect).count > 0;
}

bool LineCrossesRectAllSides(const TGPoint& a, const TGPoint& b, const TGRect& rect)
{
    return RectCuts(a, b, rect).count == 2;
}

bool GotCutsOnRectSimple(const TGPoint& a, const TGPoint& b, const TGRect& rect, TGPoint& cut1, TGPoint& cut2)
{
    const RectCuts cuts(a, b, rect);
    // With a single cut, cut1 is set although the function returns false.
    if (cuts.count > 0)
        cut1 = cuts.points[0];
    if (cuts.count > 1)
        cut2 = cuts.points[1];
    return cuts.count == 2;
}

void ResolveLinePts(const TGPoint& oldA, const TGPoint& oldB, TGPoint& a, TGPoint& b)
{
    if ((b - a).Dot(oldB - oldA) < 0)
        std::swap(a, b);
}

void GrowLine(TGPoint& a, TGPoint& b, const TGPoint& p)
{
    const TGPoint along = b - a;
    if ((p - a).Dot(along) < 0)
        a = p;
    else if ((p - b).Dot(along) >= 0)
        b = p;
}

// If `kept` is farther from b than the cut is, it lies toward a, so b moves: on 0–10 with cut 6
// and kept 2, 8 > 4 and 0–6 remains. `kept` must lie within the segment.
void ShortenLine(TGPoint& a, TGPoint& b, const TGPoint& cut, const TGPoint& kept)
{
    (LineMagnitude(kept, b) > LineMagnitude(cut, b) ? b : a) = cut;
}

bool CanJoinLine(const TGPoint& a, TGPoint b, TGPoint c, TGPoint d, TGPoint& start, TGPoint& end)
{
    const TGPoint along = RadialPt({}, GetAngle(a, b), 1);
    TGPoint first = a, last = b;
    for (const TGPoint& p : {c, d}) {
        // `along` has length 1, so this is the distance of p from the line, signed by side.
        const double aside = along.Cross(p - a);
        if (std::abs(aside) >= kJoinDistance)
            return false;
        const TGPoint foot = p - RotatePtMinus90({}, along) * aside;
        // Gaps are bridged: 0–10 and 20–30 on one line give 0–30.
        if ((foot - first).Dot(along) < 0)
            first = foot;
        if ((foot - last).Dot(along) > 0)
            last = foot;
    }
    if (IsHorizontal(first, last))
        last.v = first.v;
    else if (IsVertical(first, last))
        last.h = first.h;
    start = first;
    end = last;
    return true;
}

bool Pt3CircleCtrRPt(const TGPoint& a, const TGPoint& b, const TGPoint& c, TGPoint& centre)
{
    // Also tests the chords: steep bisectors that are parallel except for rounding differ widely in slope.
    return DirectionsCross(b - a, c - b) && LinesCross(CDMidPt(a, b), RotatePtMinus90({}, b - a),
                                                       CDMidPt(b, c), RotatePtMinus90({}, c - b), centre);
}

bool FoundArc3Pts(const TGPoint& a, const TGPoint& b, const TGPoint& c, double& start, double& sweep,
                  TGRect& circle)
{
    TGPoint centre;
    if (!Pt3CircleCtrRPt(a, b, c, centre))
        return false;
    const double radius = LineLength(centre, c);
    if (std::max({std::abs(centre.h), std::abs(centre.v), radius}) >= kLargestArc)
        return false;

    // The braces matter: with a list, minmax returns copies instead of references to temporaries.
    const auto [low, high] = std::minmax({GetAngle(centre, a), GetAngle(centre, b)});
    const double through = GetAngle(centre, c);
    circle = SetSquareRect(centre, radius);
    start = 90 - low;
    // With a at 30, b at 120 and c at 60, the sweep is 90; with c at 200, it is 90 − 360 = −270,
    // the other way round.
    sweep = high - low - (low < through && through < high ? 0 : 360);
    return true;
}

void SetAStationPt(const TGPoint& a, const TGPoint& b, const TGPoint& p, TGPoint& out)
{
    TGPoint first, second;
    // The perpendicular through p can meet the circle twice, and the crossing nearer to p is
    // taken. Without two crossings, `out` does not change.
    if (LineXCircle(PtsToCircleRect(a, b), p, p + RotatePtMinus90({}, b - a), first, second, false) == 2)
        out = NearestPt(p, first, second);
}
