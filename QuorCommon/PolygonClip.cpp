/*
 * Combines, merges and offsets polygons with Clipper, and reads and writes them as text. Each
 * operation creates a Grid, converts its contours to integer paths with it, runs Clipper, and
 * converts the result back with the same Grid. That must be the same object, because it remembers
 * the exact vertex behind each grid point. Results that need hole flags are requested as a
 * PolyTree, whose nesting tells outlines from holes.
 */
#include "QuorCommon/PolygonClip.h"

#include "QuorCommon/PutNumbers.h"

#include <clipper.hpp>

#include <istream>
#include <unordered_map>

namespace {

// Clipper uses integer coordinates. With 2^24 steps in a point, the largest coordinate is still in its range,
// and edges that only differ by rounding are joined. Vertices that are unchanged by Clipper get their exact
// coordinates back.
class Grid
{
public:
    // Must run for all input before Point is used, since it fills mVertices. There is one path for
    // each contour, in the same order, even for an empty contour.
    ClipperLib::Paths Paths(const T_clip_polygon& polygon)
    {
        ClipperLib::Paths paths;
        paths.reserve(polygon.NumContours());
        for (const T_contour& contour : polygon.Contours()) {
            ClipperLib::Path& path = paths.emplace_back();
            path.reserve(contour.size());
            for (const TGPoint& vertex : contour.Vertices())
                path.push_back(Snap(vertex));
        }
        return paths;
    }

    // A vertex that Clipper created, such as a crossing of two edges, is not in the map and is
    // converted from its grid position.
    TGPoint Point(const ClipperLib::IntPoint& snapped) const
    {
        const auto vertex = mVertices.find(snapped);
        return vertex != mVertices.end() ? vertex->second : TGPoint(snapped.X / kSteps, snapped.Y / kSteps);
    }

    T_contour Contour(const ClipperLib::PolyNode& node) const
    {
        T_contour contour;
        contour.isHole = node.IsHole();
        contour.vertices.reserve(node.Contour.size());
        for (const ClipperLib::IntPoint& vertex : node.Contour)
            contour.vertices.push_back(Point(vertex));
        return contour;
    }

    // In the tree, outlines and holes alternate by level: the children of an outline are its
    // holes, and the children of a hole are separate parts inside it. Those are appended to the
    // list and handled later. An outline A with the hole H around an island B, next to an outline
    // C, gives A, H, C, B.
    T_clip_polygon Polygon(const ClipperLib::PolyTree& tree) const
    {
        T_clip_polygon polygon;
        ClipperLib::PolyNodes parts = tree.Childs;
        // Uses an index because the insertion below can reallocate the list. The reference to the
        // part stays valid, since it refers to the tree node and not to the list element.
        for (std::size_t i = 0; i < parts.size(); ++i) {
            const ClipperLib::PolyNode& part = *parts[i];
            polygon.AddContour(Contour(part));
            for (const ClipperLib::PolyNode* hole : part.Childs) {
                polygon.AddContour(Contour(*hole));
                parts.insert(parts.end(), hole->Childs.begin(), hole->Childs.end());
            }
        }
        return polygon;
    }

    static constexpr double kSteps = 0x1p24;

private:
    struct Hash
    {
        std::size_t operator()(const ClipperLib::IntPoint& p) const
        {
            // The low bits of a product depend only on the low bits of its factors, and those are
            // zero for coordinates in whole points. The shift applies to the whole product and
            // drops twenty of them.
            return (std::size_t(p.X) * 0x9E3779B97F4A7C15 + std::size_t(p.Y)) * 0x9E3779B97F4A7C15 >> 20;
        }
    };

    ClipperLib::IntPoint Snap(TGPoint vertex)
    {
        // Comes before the rounding, because llround has no usable result for NaN or for numbers
        // beyond the range of long long.
        ValidatePoint(vertex);
        const ClipperLib::IntPoint snapped(std::llround(vertex.h * kSteps), std::llround(vertex.v * kSteps));
        // Keeps the first vertex if several fall on the same grid point, so all of them come back
        // as that one.
        mVertices.emplace(snapped, vertex);
        return snapped;
    }

    std::unordered_map<ClipperLib::IntPoint, TGPoint, Hash> mVertices;
};

// The result is either Paths, for an intermediate step, or a PolyTree, if the holes have to be
// known.
template <typename Result>
void Combine(ClipperLib::ClipType type, const ClipperLib::Paths& subject, const ClipperLib::Paths& clip,
             Result& result)
{
    ClipperLib::Clipper clipper;
    clipper.AddPaths(subject, ClipperLib::ptSubject, true);
    clipper.AddPaths(clip, ClipperLib::ptClip, true);
    clipper.Execute(type, result, ClipperLib::pftEvenOdd, ClipperLib::pftEvenOdd);
}

// For ExclusiveOr, the operands must already be reduced to what is only in one of them, as
// T_polygon_clip does. Otherwise this would give the plain union.
ClipperLib::ClipType ClipType(TPolyOp operation)
{
    switch (operation) {
    case TPolyOp::Difference:
        return ClipperLib::ctDifference;
    case TPolyOp::Intersection:
        return ClipperLib::ctIntersection;
    case TPolyOp::ExclusiveOr: // the union of what is only in one of the two
    case TPolyOp::Union:
        break;
    }
    return ClipperLib::ctUnion;
}

} // namespace

T_contour::T_contour(const TGRect& rect)
    : vertices{rect.TopLeft(), rect.TopRight(), rect.BottomRight(), rect.BottomLeft()}
{
}

T_contour::T_contour(const TGPoly& polygon) : vertices(polygon.Points().rbegin(), polygon.Points().rend()) {}

T_contour::T_contour(const TGPolygonRef& polygon) : vertices(polygon.Vertices()) {}

// If a vertex can't be read, the contour keeps the ones before it and the stream stays in its
// failed state, by which Get recognizes an incomplete contour.
T_contour::T_contour(std::istream& in, bool withHoleFlags)
{
    int count = 0;
    in >> count;
    if (withHoleFlags)
        in >> isHole;
    for (int i = 0; i < count; ++i) {
        const TGPoint vertex(in);
        if (!in)
            break;
        vertices.push_back(vertex);
    }
}

// The text doesn't tell whether it has hole flags. It must be read with the same setting, or a
// flag would be taken for a coordinate.
void T_contour::Put(std::ostream& out, bool withHoleFlags) const
{
    out << size() << '\n';
    if (withHoleFlags)
        out << isHole << '\n';
    for (const TGPoint& vertex : vertices)
        vertex.PutTo(out) << '\n';
}

TGPolygonRef T_contour::ConvertToFPoly() const
{
    TGPolygonRef polygon(vertices);
    if (!vertices.empty())
        polygon.Append(vertices.front());
    return polygon;
}

void T_clip_polygon::AddContour(const TGPolygonRef& polygon)
{
    T_contour contour(polygon);
    std::ranges::reverse(contour.vertices);
    mContours.push_back(std::move(contour));
}

T_clip_polygon T_clip_polygon::Clip(const T_clip_polygon& other, TPolyOp operation) const
{
    T_clip_polygon result;
    T_polygon_clip(operation, *this, other, result);
    return result;
}

TGRect T_clip_polygon::Bounds() const
{
    TGRect bounds;
    for (const T_contour& contour : mContours)
        bounds |= contour.Bounds();
    return bounds;
}

void T_clip_polygon::Put(std::ostream& out, bool withHoleFlags) const
{
    out << NumContours() << '\n';
    for (const T_contour& contour : mContours)
        contour.Put(out, withHoleFlags);
}

void T_clip_polygon::Get(std::istream& in, bool withHoleFlags)
{
    mContours.clear();
    int count = 0;
    in >> count;
    for (int i = 0; i < count; ++i) {
        T_contour contour(in, withHoleFlags);
        // Drops a contour that was cut off, but keeps the complete ones before it.
        if (!in)
            break;
        mContours.push_back(std::move(contour));
    }
}

std::ostream& operator<<(std::ostream& out, const T_clip_polygon& polygon)
{
    polygon.Put(out, false);
    return out;
}

T_clip_polygon UnionOf(const std::vector<T_contour>& contours)
{
    T_clip_polygon all;
    for (const T_contour& contour : contours)
        all.AddContour(contour);
    Grid grid;
    ClipperLib::Paths paths = grid.Paths(all);
    // With the nonzero rule, contours in opposite directions would cancel out: where two of them
    // overlap, the winding number would be 1 − 1 = 0, and the overlap would become a hole. In the
    // same direction it is 2.
    for (ClipperLib::Path& path : paths)
        if (!ClipperLib::Orientation(path))
            ClipperLib::ReversePath(path);
    ClipperLib::Clipper clipper;
    clipper.AddPaths(paths, ClipperLib::ptSubject, true);
    ClipperLib::PolyTree result;
    clipper.Execute(ClipperLib::ctUnion, result, ClipperLib::pftNonZero, ClipperLib::pftNonZero);
    return grid.Polygon(result);
}

void T_polygon_clip(TPolyOp operation, const T_clip_polygon& subject, const T_clip_polygon& clip,
                    T_clip_polygon& result)
{
    Grid grid;
    // Both operands use one grid, so a corner they share becomes the same integer point. The
    // subject comes first, so its exact coordinates are the ones restored.
    ClipperLib::Paths subjects = grid.Paths(subject), clips = grid.Paths(clip);
    if (operation == TPolyOp::ExclusiveOr) {
        // Clipper's own exclusive-or produces wrong holes where contours touch.
        ClipperLib::Paths onlySubject, onlyClip;
        // Both differences need the original operands, so these are replaced only afterwards.
        Combine(ClipperLib::ctDifference, subjects, clips, onlySubject);
        Combine(ClipperLib::ctDifference, clips, subjects, onlyClip);
        subjects = std::move(onlySubject);
        clips = std::move(onlyClip);
    }
    ClipperLib::PolyTree tree; // a list of paths would not show which ones are holes
    Combine(ClipType(operation), subjects, clips, tree);
    // Assigned only now, when the operands are no longer needed, which allows the result to be one
    // of them.
    result = grid.Polygon(tree);
}

T_clip_polygon OffsetContour(const T_contour& contour, double distance, double longestMitre)
{
    // Larger offsets would exceed Clipper's range.
    if (!(std::abs(distance) * longestMitre <= kMaxCoordinate))
        return {};
    T_clip_polygon source;
    source.AddContour(contour);
    Grid grid;
    ClipperLib::Path path = grid.Paths(source).front();
    // Neighbours that differ by less than a grid step can become equal after snapping. An edge
    // without length has no direction to offset.
    path.erase(std::unique(path.begin(), path.end()), path.end());
    // Also removes a repeated first point. Otherwise the points A, B, A would count as a closed
    // polygon instead of a line from A to B.
    if (path.size() > 1 && path.front() == path.back())
        path.pop_back();
    if (path.size() < 2)
        return {};

    // Two remaining points are a line, which is widened with square ends. Clipper applies a miter
    // limit of at least 2.
    ClipperLib::ClipperOffset offsetter(longestMitre);
    offsetter.AddPath(path, ClipperLib::jtMiter,
                      path.size() > 2 ? ClipperLib::etClosedPolygon : ClipperLib::etOpenSquare);
    ClipperLib::PolyTree tree;
    offsetter.Execute(tree, distance * Grid::kSteps);
    return grid.Polygon(tree);
}
