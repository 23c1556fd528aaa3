#include "Tessagramdb/Geometry/Cuts.h"

#include "Tessagramdb/Geometry/Coincidence.h"

#include <algorithm>
#include <cmath>
#include <span>
#include <tuple>

namespace {

/// For each side the earlier one that it runs back along, or -1; empty when no side does.
std::vector<int> SidesRunBack(const std::vector<TGPoint>& points)
{
    struct Side
    {
        TGPoint ends; ///< their sum is the same both ways
        int number;
    };
    std::vector<Side> sides;
    for (int i = 0; i + 1 < int(points.size()); ++i)
        sides.push_back({points[i] + points[i + 1], i});
    std::ranges::sort(sides, {},
                      [](const Side& side) { return std::tuple(side.ends.h, side.ends.v, side.number); });

    std::vector<int> runBack;
    for (std::size_t i = 1; i < sides.size(); ++i) {
        const int first = sides[i - 1].number, second = sides[i].number;
        if (points[first] != points[second + 1] || points[first + 1] != points[second] ||
            points[first] == points[second])
            continue;
        runBack.resize(sides.size(), -1);
        runBack[second] = first;
    }
    return runBack;
}

bool Encloses(std::span<const TGPoint> loop)
{
    double doubled = 0;
    for (std::size_t i = 1; i < loop.size(); ++i)
        doubled += (loop[i - 1] - loop[0]).Cross(loop[i] - loop[0]);
    return std::abs(doubled) > kCoincidence;
}

} // namespace

std::vector<TGPolygonRef> OutlinesWithoutCuts(const TGPolygonRef& polygon)
{
    constexpr int kFewestPoints = 9; // two triangles and the cut between them
    const std::vector<TGPoint>& points = polygon.Points();
    if (polygon.size() < kFewestPoints || polygon.front() != polygon.back())
        return {polygon};
    const std::vector<int> runBack = SidesRunBack(points);
    if (runBack.empty())
        return {polygon};

    std::vector<TGPolygonRef> outlines;
    std::vector<TGPoint> way{points[0]}; // what lies behind a cut is taken off it
    std::vector<std::size_t> begins(runBack.size());
    for (std::size_t side = 0; side < runBack.size(); ++side) {
        if (points[side] == points[side + 1])
            continue;
        const int there = runBack[side];
        if (const std::size_t cut = there < 0 ? way.size() : begins[there];
            cut + 1 < way.size() && way[cut] == points[side + 1] && way[cut + 1] == points[side]) {
            const std::span behind = std::span(way).subspan(cut + 1);
            if (Encloses(behind)) {
                outlines.emplace_back(std::vector(behind.begin(), behind.end()));
                way.resize(cut + 1);
                continue;
            }
        }
        begins[side] = way.size() - 1;
        way.push_back(points[side + 1]);
    }
    if (outlines.empty() || !Encloses(way))
        return {polygon};
    outlines.insert(outlines.begin(), TGPolygonRef(way));
    return outlines;
}

bool HasCuts(const TGPolygonRef& polygon)
{
    return OutlinesWithoutCuts(polygon).size() > 1;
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
    const T_clip_polygon round = area.Clip({}, TPolyOp::Union); // gives holes the other sense of rotation
    for (const T_contour& contour : round.Contours())
        outlines.push_back(contour.ConvertToFPoly());
    return outlines;
}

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
        if (!contour.isHole || parts.empty())
            parts.emplace_back();
        CombinePolys(parts.back(), TGPolygonRef(contour.vertices));
    }
    T_clip_polygon joined;
    for (TGPolygonRef& part : parts) {
        part.Resize(std::max(part.LastIndex(), 0)); // a contour does not repeat its first point
        joined.AddContour(T_contour(part));
    }
    return joined;
}
