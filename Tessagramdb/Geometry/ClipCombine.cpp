/*
 * Combines areas with a polygon clipper after making their outlines share corners. LetMeet first
 * moves corners of the second area onto nearby corners of the first, then gives each outline an
 * extra corner where one of the other lies on its side. CombineAreas clips the two prepared areas
 * and uses the recorded bends to take out extra corners that the result does not need.
 * PerformPolyObjectSetOperation does this for drawing objects and turns each contour of the result
 * into a closed polygon.
 */
#include "Tessagramdb/Geometry/ClipCombine.h"

#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>

namespace {

using Corners = std::vector<TGPoint>;

/// An outline can have thousands of corners, of which few are near a given side. Sorted from left to right,
/// these are found quickly.
Corners SortedCorners(const T_clip_polygon& area)
{
    Corners corners;
    for (const T_contour& contour : area.Contours())
        corners.insert(corners.end(), contour.vertices.begin(), contour.vertices.end());
    std::ranges::sort(corners, {}, &TGPoint::h);
    return corners;
}

auto Between(const Corners& sorted, double left, double right)
{
    // Both limits are included. The search needs corners sorted by h, and the range points into
    // `sorted`, which must outlive it.
    return std::ranges::subrange(std::ranges::lower_bound(sorted, left, {}, &TGPoint::h),
                                 std::ranges::upper_bound(sorted, right, {}, &TGPoint::h));
}

/// A corner closer to a side than this counts as lying on it. The difference is thinner than any pen, but
/// would leave a hairline gap between two pieces.
constexpr double kOnSide = 0.01;

bool LiesOn(const TGLine& side, const TGPoint& corner)
{
    return LineLength(side.NearestPt(corner), corner) <= kOnSide;
}

/// Moves corners that are just as close to one of the other corners onto it.
T_clip_polygon MovedOnto(const Corners& sortedOthers, const T_clip_polygon& area)
{
    T_clip_polygon moved;
    for (T_contour contour : area.Contours()) {
        for (TGPoint& corner : contour.vertices) {
            // The strip only narrows the search; the distance decides. If several corners are
            // close enough, the first in sorted order is taken, not the nearest.
            const auto near = Between(sortedOthers, corner.h - kOnSide, corner.h + kOnSide);
            const auto met = std::ranges::find_if(
                near, [&](const TGPoint& other) { return LineLength(corner, other) <= kOnSide; });
            if (met != near.end())
                corner = *met;
        }
        moved.AddContour(contour);
    }
    return moved;
}

/// A side that runs through a corner of the other outline.
struct Bend
{
    TGPoint corner;
    TGLine side;
};

T_contour LedThrough(const Corners& sortedCorners, const T_contour& outline, std::vector<Bend>& bends)
{
    T_contour led;
    for (int i = 0; i < outline.size(); ++i) {
        const TGLine side(outline.vertices[i], outline.vertices[(i + 1) % outline.size()]);
        // Without the margin, the box of a horizontal side has no height and would miss a corner
        // that lies 0.005 above it. The side's own ends are left out below, since they would
        // become duplicate corners.
        TGRect reach = side.Bounds();
        reach.Outset(kOnSide);
        Corners met;
        std::ranges::copy_if(Between(sortedCorners, reach.left, reach.right), std::back_inserter(met),
                             [&](const TGPoint& corner) {
                                 return reach.Contains(corner) && corner != side.p1 && corner != side.p2 &&
                                        LiesOn(side, corner);
                             });
        // The candidates come from left to right, but must follow the side. On a side from h = 10
        // to h = 0, corners at 3 and 7 have to be added as 7, then 3.
        std::ranges::sort(met, {},
                          [&](const TGPoint& corner) { return (corner - side.p1).Dot(side.Delta()); });
        led.vertices.push_back(side.p1);
        for (const TGPoint& corner : met) {
            led.vertices.push_back(corner);
            bends.push_back({corner, side});
        }
    }
    return led;
}

T_clip_polygon LedThrough(const Corners& sortedCorners, const T_clip_polygon& area, std::vector<Bend>& bends)
{
    T_clip_polygon led;
    for (const T_contour& outline : area.Contours())
        led.AddContour(LedThrough(sortedCorners, outline, bends));
    return led;
}

AreasThatMeet LetMeet(const T_clip_polygon& first, const T_clip_polygon& second, std::vector<Bend>& bends)
{
    const Corners cornersOfFirst = SortedCorners(first);
    const T_clip_polygon moved = MovedOnto(cornersOfFirst, second);
    // The first area is led through the corners of the moved second one, not of the original, so
    // that both outlines get exactly the same coordinates where they meet.
    return {LedThrough(SortedCorners(moved), first, bends), LedThrough(cornersOfFirst, moved, bends)};
}

/// Removes the corners added at bends where the result still runs straight along the side: nothing was cut
/// there.
void Straighten(Corners& outline, const std::vector<Bend>& bends)
{
    for (const auto& [corner, side] : bends) {
        const auto bend = std::ranges::find(outline, corner);
        if (bend == outline.end() || outline.size() <= 3)
            continue;
        // For a corner added at (5, 0) on a side from (0, 0) to (10, 0), neighbours at both ends
        // of the side mean that it goes. A neighbour at (5, 5) is off the side, so the corner
        // stays.
        const TGPoint before = bend == outline.begin() ? outline.back() : *(bend - 1);
        const TGPoint after = bend + 1 == outline.end() ? outline.front() : *(bend + 1);
        if (LiesOn(side, before) && LiesOn(side, after))
            outline.erase(bend);
    }
}

} // namespace

bool MayMeet(const TGRect& a, const TGRect& b)
{
    // The margin matches the one in LetMeet: with a.right at 10 and b.left at 10.005, the areas
    // can still be joined and must not be ruled out.
    return a.left <= b.right + kOnSide && b.left <= a.right + kOnSide && a.top <= b.bottom + kOnSide &&
           b.top <= a.bottom + kOnSide;
}

AreasThatMeet LetMeet(const T_clip_polygon& first, const T_clip_polygon& second)
{
    std::vector<Bend> bends;
    return LetMeet(first, second, bends);
}

T_clip_polygon CombineAreas(TPolyOp operation, const T_clip_polygon& first, const T_clip_polygon& second)
{
    std::vector<Bend> bends;
    const auto [subject, clip] = LetMeet(first, second, bends);
    const T_clip_polygon result = subject.Clip(clip, operation);
    T_clip_polygon combined;
    for (T_contour contour : result.Contours()) {
        Straighten(contour.vertices, bends);
        combined.AddContour(contour);
    }
    return combined;
}

T_clip_polygon CombineAreas(TPolyOp operation, const TGObject& first, const TGObject& second)
{
    return CombineAreas(operation, T_clip_polygon(BuildObjectPoly(&first, kOutlineTolerance)),
                        T_clip_polygon(BuildObjectPoly(&second, kOutlineTolerance)));
}

bool PerformPolyObjectSetOperation(TPolyOp operation, const TGObject& first, const TGObject& second,
                                   std::vector<TGObject>& results)
{
    const T_clip_polygon a = AreaWithoutCuts(BuildObjectPoly(&first, kOutlineTolerance));
    const T_clip_polygon b = AreaWithoutCuts(BuildObjectPoly(&second, kOutlineTolerance));
    const bool hasCuts = a.NumContours() > 1 || b.NumContours() > 1;
    T_clip_polygon combined = CombineAreas(operation, a, b);
    if (hasCuts)
        combined = PartsWithTheirHoles(combined);
    const TGSharedResource<TGAttributeRec> attributes = first.AttributeRef(); // `first` may be in `results`
    for (const T_contour& contour : combined.Contours()) {
        // Growing `results` can move its elements, which would leave `first` and `second` dangling
        // if they are among them, so neither may be read from here on.
        TGObject& polygon = results.emplace_back(TGObjectType::poly);
        polygon.SetPolygonRef(contour.ConvertToFPoly());
        polygon.SetClosed(true);
        polygon.SetAttributeRef(attributes);
    }
    return !results.empty();
}
