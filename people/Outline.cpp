#include "Outline.h"

#include <polyclipping/clipper.hpp>

#include <algorithm>
#include <cmath>
#include <numbers>
#include <set>

namespace People {
namespace {

using ClipperLib::IntPoint;
using ClipperLib::Path;
using ClipperLib::Paths;

constexpr double kUnitsInInch = 1000;
constexpr int kCornersOfDisc = 32;
/// Creases narrower than twice this are filled, as clothes would cover them.
constexpr double kCreaseRadius = 0.45 * kUnitsInInch;
constexpr double kSmallestGap = 7 * kUnitsInInch * kUnitsInInch;
constexpr double kHighestSole = 0.25 * kUnitsInInch;

/// Twice the area of the triangle; positive if it runs counterclockwise.
ClipperLib::cInt Turn(IntPoint a, IntPoint b, IntPoint c)
{
    return (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
}

Path RimPoints(const Hull& hull)
{
    Path points;
    for (const Disc& disc : hull) {
        for (int corner = 0; corner < (disc.radius > 0 ? kCornersOfDisc : 1); ++corner) {
            const double angle = 2 * std::numbers::pi * corner / kCornersOfDisc;
            points.emplace_back(std::llround((disc.x + disc.radius * std::cos(angle)) * kUnitsInInch),
                                std::llround((disc.y + disc.radius * std::sin(angle)) * kUnitsInInch));
        }
    }
    return points;
}

/// The convex hull, counterclockwise: the lower side from left to right, then the upper side back.
Path BandRound(Path points)
{
    std::ranges::sort(points, {}, [](IntPoint point) { return std::pair(point.X, point.Y); });
    Path band;
    for (int side = 0; side < 2; ++side) {
        const size_t start = band.size();
        for (const IntPoint point : points) {
            while (band.size() >= start + 2 && Turn(band[band.size() - 2], band.back(), point) <= 0)
                band.pop_back();
            band.push_back(point);
        }
        band.pop_back();
        std::ranges::reverse(points);
    }
    return band;
}

Paths Grown(const Paths& rings, double distance)
{
    ClipperLib::ClipperOffset offset;
    offset.ArcTolerance = 0.02 * kUnitsInInch;
    offset.AddPaths(rings, ClipperLib::jtRound, ClipperLib::etClosedPolygon);
    Paths grown;
    offset.Execute(grown, distance);
    return grown;
}

/// Returns the outlines of all pieces, counterclockwise, and of the gaps in them, clockwise.
Paths Silhouette(const Sketch& sketch)
{
    Paths rings;
    for (const Hull& hull : sketch.Hulls())
        rings.push_back(BandRound(RimPoints(hull)));
    ClipperLib::SimplifyPolygons(rings, ClipperLib::pftNonZero);
    rings = Grown(Grown(rings, kCreaseRadius), -kCreaseRadius);
    std::erase_if(rings, [](const Path& ring) { return std::abs(ClipperLib::Area(ring)) < kSmallestGap; });
    return rings;
}

size_t LowestOf(const Path& ring)
{
    return std::ranges::min_element(ring, {}, &IntPoint::Y) - ring.begin();
}

/// Repeatedly removes the corner that adds the least area. Every ring keeps its lowest point, on which a
/// piece stands, and enough others to enclose an area.
Paths Thinned(const Paths& rings, size_t pointCount)
{
    constexpr size_t kFewestInRing = 4;
    struct Corner
    {
        IntPoint point;
        size_t ring, before, after;
        bool isKept;
        bool isRemoved = false;
    };
    std::vector<Corner> corners;
    std::vector<size_t> sizes;
    for (const Path& ring : rings) {
        const size_t first = corners.size(), size = ring.size(), lowest = LowestOf(ring);
        for (size_t i = 0; i < size; ++i)
            corners.push_back(
                {ring[i], sizes.size(), first + (i + size - 1) % size, first + (i + 1) % size, i == lowest});
        sizes.push_back(size);
    }

    const auto rank = [&](size_t i) {
        const Corner& corner = corners[i];
        return std::pair(
            std::abs(Turn(corners[corner.before].point, corner.point, corners[corner.after].point)), i);
    };
    std::set<decltype(rank(0))> queue;
    for (size_t i = 0; i < corners.size(); ++i)
        queue.insert(rank(i));

    for (size_t left = corners.size(); left > pointCount && !queue.empty();) {
        Corner& corner = corners[queue.extract(queue.begin()).value().second];
        if (corner.isKept || sizes[corner.ring] <= kFewestInRing)
            continue;
        queue.erase(rank(corner.before));
        queue.erase(rank(corner.after));
        corners[corner.before].after = corner.after;
        corners[corner.after].before = corner.before;
        queue.insert({rank(corner.before), rank(corner.after)});
        corner.isRemoved = true;
        --sizes[corner.ring];
        --left;
    }

    Paths thinned(rings.size());
    for (const Corner& corner : corners) {
        if (!corner.isRemoved)
            thinned[corner.ring].push_back(corner.point);
    }
    return thinned;
}

/// Inserts a ring into the outline: a line leads from a point of the outline to the ring, around it, and back
/// the same way.
void Splice(Path& outline, size_t from, Path ring, size_t to)
{
    std::ranges::rotate(ring, ring.begin() + to);
    ring.push_back(ring.front());
    ring.push_back(outline[from]);
    outline.insert(outline.begin() + from + 1, ring.begin(), ring.end());
}

/// Joins all pieces to one outline. Empty if a piece doesn't reach the ground.
Path JoinedAlongGround(Paths pieces)
{
    if (pieces.size() == 1)
        return pieces.front();
    for (Path& piece : pieces) {
        IntPoint& sole = piece[LowestOf(piece)];
        if (sole.Y > kHighestSole)
            return {};
        sole.Y = 0;
    }
    Path outline = pieces.front();
    for (size_t i = 1; i < pieces.size(); ++i)
        Splice(outline, LowestOf(outline), pieces[i], LowestOf(pieces[i]));
    return outline;
}

/// Connects the gaps to the outline, the nearest first, so that no connecting line crosses a gap that
/// follows.
void CutToGaps(Path& outline, Paths gaps)
{
    while (!gaps.empty()) {
        struct
        {
            double length = INFINITY;
            size_t from = 0, gap = 0, to = 0;
        } shortest;
        for (size_t gap = 0; gap < gaps.size(); ++gap) {
            for (size_t to = 0; to < gaps[gap].size(); ++to) {
                for (size_t from = 0; from < outline.size(); ++from) {
                    const double length =
                        std::hypot(outline[from].X - gaps[gap][to].X, outline[from].Y - gaps[gap][to].Y);
                    if (length < shortest.length)
                        shortest = {length, from, gap, to};
                }
            }
        }
        Splice(outline, shortest.from, gaps[shortest.gap], shortest.to);
        gaps.erase(gaps.begin() + shortest.gap);
    }
}

} // namespace

QPolygonF TraceOutline(const Sketch& sketch, int pointCount)
{
    const Paths rings = Silhouette(sketch);
    // Each connection repeats two points, and closing the outline repeats one.
    const size_t repeats = 2 * rings.size() - 1;
    Paths pieces, gaps;
    for (const Path& ring : Thinned(rings, pointCount - repeats))
        (ClipperLib::Orientation(ring) ? pieces : gaps).push_back(ring);

    Path path = JoinedAlongGround(pieces);
    if (path.empty())
        return {};
    CutToGaps(path, gaps);
    path.push_back(path.front());

    QPolygonF outline;
    for (const IntPoint point : path)
        outline << QPointF(point.X, point.Y) / kUnitsInInch;
    return outline;
}

} // namespace People
