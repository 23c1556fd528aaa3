/*
 * Splits a polygon or Bezier that holds several outlines in one list of points, and joins contours
 * into such a list. To split, SidesRunBack pairs straight sides that are followed both ways,
 * LoopsOf walks along the sides and takes out a loop when a pair closes round an area, and its
 * callers turn side numbers back into points. CombinePolys builds lists that fit this: the same
 * side leads to a further contour and back.
 */
#include "Tessagramdb/Geometry/Cuts.h"

#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstdint>
#include <span>
#include <utility>

namespace {

/// The sides of an outline. Each one is a span that starts and ends with a node; a side of a Bezier has its
/// two control points between them.
struct Sides
{
    // Neighbouring sides share a node: with step 3, side 1 covers points 3 to 6.
    std::span<const TGPoint> operator[](int side) const { return points.subspan(side * step, step + 1); }
    int Count() const { return (int(points.size()) - 1) / step; }
    bool IsStraight(int side) const
    {
        // A Bezier side counts as straight only if both control points sit on their nodes, not if
        // they merely lie along the line.
        const std::span<const TGPoint> curve = (*this)[side];
        return step == 1 || (curve[1] == curve[0] && curve[2] == curve[3]);
    }

    std::span<const TGPoint> points;
    int step;
};

/// Returns for each side the earlier side that it runs back along, or -1; empty if no side runs back.
std::vector<int> SidesRunBack(const Sides& sides)
{
    const auto sumOfEnds = [&](int side) { return sides[side].front() + sides[side].back(); };
    // At least twice as many places as sides, so that the probing below always reaches a free one.
    const std::size_t places = std::bit_ceil(2 * std::size_t(sides.Count()));
    const auto placeOf = [&](const TGPoint& sum) {
        constexpr std::uint64_t kMix = 0x9E3779B97F4A7C15;
        const auto h = std::bit_cast<std::uint64_t>(sum.h + 0.0); // + 0.0 turns -0 into 0
        const auto v = std::bit_cast<std::uint64_t>(sum.v + 0.0);
        const std::uint64_t sums = h * kMix + v;
        // Whole numbers differ only in their upper bits.
        return std::size_t((sums ^ sums >> 32) * kMix >> 32) % places;
    };
    std::vector<int> latest(places, -1); // by the sum of a straight side's ends: the same both ways
    std::vector<int> runBack;
    for (int side = 0; side < sides.Count(); ++side) {
        const TGPoint sum = sumOfEnds(side);
        if (!sides.IsStraight(side) || !std::isfinite(sum.h + sum.v))
            continue;
        std::size_t place = placeOf(sum);
        while (latest[place] >= 0 && sumOfEnds(latest[place]) != sum)
            place = (place + 1) % places;
        // The newest side takes the place, so a third pass along a line is compared with the
        // second.
        const int earlier = std::exchange(latest[place], side);
        if (earlier < 0)
            continue;
        const std::span<const TGPoint> there = sides[earlier], back = sides[side];
        // Equal sums are not enough: (0,0) to (4,2) and (0,2) to (4,0) both give (4,2). The ends
        // must match crosswise.
        if (there.front() != back.back() || there.back() != back.front() || there.front() == there.back())
            continue;
        runBack.resize(sides.Count(), -1);
        runBack[side] = earlier;
    }
    return runBack;
}

/// A closed loop, as the numbers of its sides.
using Loop = std::vector<int>;

// The cross products add up to twice the signed area, in which a way out and back cancels to zero.
// For a Bezier, this is the area within its control points, not within the curve.
bool Encloses(const Sides& sides, std::span<const int> loop)
{
    if (loop.empty())
        return false;
    const TGPoint origin = sides[loop.front()].front();
    double doubled = 0;
    for (const int side : loop)
        for (int i = 0; i < sides.step; ++i)
            doubled += (sides[side][i] - origin).Cross(sides[side][i + 1] - origin);
    return std::abs(doubled) > kCoincidence;
}

/// Returns the loops that remain without the cuts; empty if there are no cuts.
std::vector<Loop> LoopsOf(const Sides& sides)
{
    const int fewest = sides.step == 1 ? 8 : 4; // two triangles or one-sided curves, and the cut between them
    if (sides.Count() < fewest || sides.points.front() != sides.points.back())
        return {};
    const std::vector<int> runBack = SidesRunBack(sides);
    if (runBack.empty())
        return {};

    // Take an outer square with sides 0 to 3, a cut 4, a square hole with sides 5 to 8 and the way
    // back 9. At 9, `there` is 4 and the sides behind it enclose an area, so 5 to 8 become a loop.
    // The way shrinks to 0 to 3, and neither side of the cut remains.
    std::vector<Loop> loops;
    Loop way; // the sides so far, without those behind a cut that is complete
    std::vector<std::size_t> places(runBack.size());
    bool comesBack = false; // from a loop along a cut, which can have several sides
    for (int side = 0; side < sides.Count(); ++side) {
        // A repeated node must not reset comesBack between two sides of one cut.
        if (sides.IsStraight(side) && sides[side].front() == sides[side].back())
            continue;
        const int there = runBack[side];
        // An entry in `places` is out of date once the way was shortened, so the side must still
        // stand there.
        if (const std::size_t cut = there < 0 ? way.size() : places[there];
            cut < way.size() && way[cut] == there) {
            const std::span behind = std::span(way).subspan(cut + 1);
            const bool isLoop = Encloses(sides, behind);
            if (isLoop)
                loops.emplace_back(behind.begin(), behind.end());
            // With nothing behind it, the side returns along the previous one. Just after a loop,
            // this is a further side of the same cut; otherwise it is a spike, which stays.
            if (isLoop || (behind.empty() && comesBack)) {
                way.resize(cut);
                comesBack = true;
                continue;
            }
        }
        comesBack = false;
        places[side] = way.size();
        way.push_back(side);
    }
    // If the rest encloses nothing, the callers get no loops and return the path whole.
    if (loops.empty() || !Encloses(sides, way))
        return {};
    loops.insert(loops.begin(), way);
    return loops;
}

} // namespace

std::vector<TGPolygonRef> OutlinesWithoutCuts(const TGPolygonRef& polygon)
{
    const Sides sides{polygon.Points(), 1};
    std::vector<TGPolygonRef> outlines;
    for (const Loop& loop : LoopsOf(sides)) {
        std::vector<TGPoint> points{sides[loop.front()].front()};
        for (const int side : loop)
            points.push_back(sides[side].back());
        outlines.emplace_back(points);
    }
    return outlines.empty() ? std::vector{polygon} : outlines;
}

std::vector<TGPolygonRef> CurvesWithoutCuts(const TGPolygonRef& bezier)
{
    if (bezier.size() < 3)
        return {bezier};
    // The first and last points belong to no side. They are left out here, and each new curve gets
    // copies of its end nodes instead.
    const Sides sides{std::span(bezier.Points()).subspan(1, bezier.size() - 2), 3};
    std::vector<TGPolygonRef> curves;
    for (const Loop& loop : LoopsOf(sides)) {
        const TGPoint start = sides[loop.front()].front();
        std::vector<TGPoint> points{start, start};
        for (const int side : loop)
            points.insert(points.end(), sides[side].begin() + 1, sides[side].end());
        points.push_back(points.back());
        curves.emplace_back(points).SetClosed(true);
    }
    return curves.empty() ? std::vector{bezier} : curves;
}

std::vector<TGPolygonRef> PathsWithoutCuts(const TGObject& path)
{
    switch (path.ObjectType()) {
    case TGObjectType::poly:
        return OutlinesWithoutCuts(path.PolygonRef());
    case TGObjectType::bez:
        return CurvesWithoutCuts(path.PolygonRef());
    default:
        return {path.PolygonRef()};
    }
}

bool HasCuts(const TGPolygonRef& path, int pointsOfNode)
{
    return (pointsOfNode == 1 ? OutlinesWithoutCuts : CurvesWithoutCuts)(path).size() > 1;
}

bool TearsRegion(const TGPolygonRef& region, const TGPolygonRef& edited, int pointsOfNode)
{
    const auto outlinesOf = pointsOfNode == 1 ? OutlinesWithoutCuts : CurvesWithoutCuts;
    const auto isGone = [&](const TGPolygonRef& outline) {
        return std::ranges::none_of(outline.Points(), [&](const TGPoint& point) {
            return std::ranges::find(edited.Points(), point) != edited.Points().end();
        });
    };
    const std::vector<TGPolygonRef> before = outlinesOf(region);
    // A region with two holes has 3 outlines. Deleting one hole entirely gives 2 + 1, which is no
    // tear; breaking its cut while its points remain gives 2 + 0.
    return outlinesOf(edited).size() + std::ranges::count_if(before, isGone) < before.size();
}

T_clip_polygon AreaWithoutCuts(const TGPolygonRef& polygon)
{
    T_clip_polygon area;
    for (const TGPolygonRef& outline : OutlinesWithoutCuts(polygon))
        area.AddContour(T_contour(outline));
    return area;
}

std::vector<TGPolygonRef> OutlinesRoundArea(const TGPolygonRef& polygon)
{
    const T_clip_polygon area = AreaWithoutCuts(polygon);
    if (area.NumContours() < 2)
        return {polygon};
    std::vector<TGPolygonRef> outlines;
    const T_clip_polygon round = area.Clip({}, TPolyOp::Union); // reverses the direction of holes
    for (const T_contour& contour : round.Contours())
        outlines.push_back(contour.ConvertToFPoly());
    return outlines;
}

// After each contour, `all` ends at its first point, where the next cut starts. A B C becomes A B
// C A; adding D E F gives A B C A D E F D A, with the cut from A to D and back.
void CombinePolys(TGPolygonRef& all, const TGPolygonRef& contour)
{
    if (contour.size() < 3)
        return;
    const bool isFirst = all.size() == 0;
    all.Append(contour.Points());
    if (!isFirst && contour.back() != contour.front())
        all.Append(contour.front());
    all.Append(TGPoint(all.front()));
}

T_clip_polygon PartsWithTheirHoles(const T_clip_polygon& area)
{
    std::vector<TGPolygonRef> parts;
    for (const T_contour& contour : area.Contours()) {
        // This relies on holes following the contour that they belong to.
        if (!contour.isHole || parts.empty())
            parts.emplace_back();
        CombinePolys(parts.back(), TGPolygonRef(contour.vertices));
    }
    T_clip_polygon joined;
    for (TGPolygonRef& part : parts) {
        // A part stays empty if its contours have fewer than three points, hence the lower limit
        // of 0.
        part.Resize(std::max(part.LastIndex(), 0)); // a contour does not repeat its first point
        joined.AddContour(T_contour(part));
    }
    return joined;
}
