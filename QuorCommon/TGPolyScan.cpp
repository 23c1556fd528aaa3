#include "QuorCommon/TGPoly.h"

#include "QuorCommon/Turns.h"

#include <limits>

// Intersections of the outline with horizontal lines, other lines, and itself.

namespace {

constexpr double kSamePoint = 1e-4;
constexpr double kShortestPiece = 0.001;

// Sorts points along a line: by h, or by v when it is steep.
struct PointSort
{
    explicit PointSort(const TGLine& line) : byH(std::abs(line.Slope()) < 1) {}

    bool operator()(const TGPoint& a, const TGPoint& b) const
    {
        if (byH)
            return a.h != b.h ? a.h < b.h : a.v < b.v;
        return a.v != b.v ? a.v < b.v : a.h < b.h;
    }

    bool byH;
};

// Like SegmentsIntersect, but fast for many segments that are mostly far from each other.
bool Cross(const TGLine& a, const TGLine& b, TGPoint& crossing)
{
    TGRect nearby = a.Bounds();
    nearby.Outset(0.001); // far more than the tolerance of SegmentsIntersect
    return NaiveSectTRect(nearby, b.Bounds()) && a.SegmentsIntersect(b, crossing);
}

// The ends of the line and its intersections with all edges, sorted along the line.
std::vector<TGPoint> CutPoints(const TGPoly& polygon, const TGLine& line)
{
    std::vector<TGPoint> points{line.p1, line.p2};
    TGPoint crossing;
    for (int i = 0; i < polygon.size(); ++i) {
        if (Cross(line, polygon.GetEdge(i), crossing))
            points.push_back(crossing);
    }
    std::ranges::sort(points, PointSort(line));
    return points;
}

template <typename Take>
void CrossRow(const TGLine& edge, double v, Take take)
{
    const TGPoint &a = edge.p1, &b = edge.p2;
    if (std::min(a.v, b.v) <= v && v < std::max(a.v, b.v)) {
        take(TGPoint(a.h + (v - a.v) * (b.h - a.h) / (b.v - a.v), v));
    } else if (a.v == v && b.v == v) {
        take(a);
        take(b);
    }
}

// Finds the piece that continues a traced one with the sharpest left turn, seen with v downward, and removes
// it from `pieces`. `next` starts where the traced piece ends. Returns false if no piece continues there.
bool TakeNextPiece(const TGLine& traced, std::vector<TGLine>& pieces, TGLine& next)
{
    const double direction = traced.Angle();
    auto best = pieces.end();
    double sharpest = std::numeric_limits<double>::max();
    for (auto piece = pieces.begin(); piece != pieces.end(); ++piece) {
        if (EqualTPt(piece->p2, traced.p2, kSamePoint))
            std::swap(piece->p1, piece->p2);
        else if (!EqualTPt(piece->p1, traced.p2, kSamePoint))
            continue;
        double turn = piece->Angle() - direction;
        if (turn <= -kPi)
            turn += 2 * kPi;
        else if (turn > kPi)
            turn -= 2 * kPi;
        if (turn < sharpest) {
            sharpest = turn;
            best = piece;
        }
    }
    if (best == pieces.end())
        return false;
    next = *best;
    pieces.erase(best);
    return true;
}

} // namespace

bool TGPoly::Intersects(const TGLine& line) const
{
    TGPoint crossing;
    for (int i = 0; i < size(); ++i) {
        if (Cross(GetEdge(i), line, crossing))
            return true;
    }
    return false;
}

bool TGPoly::Intersects(const TGPoly& other) const
{
    for (int i = 0; i < size(); ++i) {
        if (other.Intersects(GetEdge(i)))
            return true;
    }
    return false;
}

void TGPoly::FindHIntercepts(double v, std::vector<TGPoint>& out) const
{
    out.clear();
    for (int i = 0; i < size(); ++i)
        CrossRow(GetEdge(i), v, [&](const TGPoint& p) { out.push_back(p); });
}

void TGPoly::FindHIntercepts(double v, int max, int& count, TGPoint* out) const
{
    count = 0;
    for (int i = 0; i < size() && count < max; ++i)
        CrossRow(GetEdge(i), v, [&](const TGPoint& p) { out[count++] = p; });
}

bool TGPoly::FindMinAndMaxIntercepts(double v, double& min, double& max) const
{
    std::vector<TGPoint> intercepts;
    FindHIntercepts(v, intercepts);
    if (intercepts.empty())
        return false;
    const TGRect bounds = PointBounds<double>(intercepts);
    min = bounds.left;
    max = bounds.right;
    return true;
}

std::vector<TGLine> TGPoly::Clip(const TGLine& line) const
{
    const std::vector<TGPoint> points = CutPoints(*this, line);
    std::vector<TGLine> pieces;
    for (std::size_t i = 1; i < points.size(); ++i) {
        const TGLine piece(points[i - 1], points[i]);
        if (Contains(piece.MidPt()))
            pieces.push_back(piece);
    }
    return pieces;
}

std::vector<TGLine> TGPoly::CreateEdgeIntersections(int i) const
{
    const std::vector<TGPoint> points = CutPoints(*this, GetEdge(i));
    std::vector<TGLine> pieces;
    for (std::size_t k = 1; k < points.size(); ++k) {
        const TGLine piece(points[k - 1], points[k]);
        if (piece.Length() > kShortestPiece)
            pieces.push_back(piece);
    }
    return pieces;
}

std::vector<TGLine> TGPoly::CreateClippedEdgeSegments() const
{
    std::vector<TGLine> pieces;
    for (int i = 0; i < size(); ++i) {
        const std::vector<TGLine> edge = CreateEdgeIntersections(i);
        pieces.insert(pieces.end(), edge.begin(), edge.end());
    }
    return pieces;
}

std::vector<TGPoly> TGPoly::Simplify() const
{
    std::vector<TGLine> pieces = CreateClippedEdgeSegments();
    std::vector<TGPoly> loops;
    while (!pieces.empty()) {
        TGLine piece = pieces.front();
        pieces.erase(pieces.begin());

        // Makes the inside be to the right of the first edge.
        const TGPoint d = piece.Delta().Normalized() * kShortestPiece;
        if (!Contains(piece.MidPt() + TGPoint(-d.v, d.h)))
            std::swap(piece.p1, piece.p2);

        std::vector<TGPoint> points{piece.p1, piece.p2};
        while (!EqualTPt(points.back(), points.front(), kSamePoint) && TakeNextPiece(piece, pieces, piece))
            points.push_back(piece.p2);
        loops.emplace_back(points);
    }
    return loops;
}
