/*
 * Cuts an outline into open paths where it meets a line segment. CutOutline converts the outline
 * to Bezier nodes and feeds the segments in order to a Cutter, which asks Crossings for the cuts,
 * draws the stretches between them into its last path and begins a new path at a cut. Finish must
 * come last: it settles what happens at the seam, where the outline starts and ends, and moves the
 * paths out. Pieces no larger than a speck are treated as a point throughout.
 */
#include "Tessagramdb/Geometry/CutOutline.h"

#include "QuorCommon/TGBezier.h"
#include "Tessagramdb/Geometry/CBezierConvert.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/CurveSegments.h"
#include "Tessagramdb/Geometry/GGVecLib.h"
#include "Tessagramdb/Geometry/Intersections.h"

#include <algorithm>

namespace {

/// A point of a curve that is closer to the line than this lies on it, apart from rounding.
constexpr double kOnLineWithin = 1e-7;

struct Crossing
{
    double t; ///< parameter on a curve; not used for straight edges
    TGPoint point;
};

bool IsSpeck(const TGRect& bounds)
{
    return SamePoint(bounds.Size(), {});
}

/// The signed distance of a curve from a line, as a cubic polynomial of the curve's parameter.
class Sideways
{
public:
    Sideways(const TGBezier& curve, const TGLine& line)
    {
        TGPoint points[4];
        curve.Get(points[0], points[1], points[2], points[3]);
        const auto side = [&](int i) { return line.Delta().Normalized().Cross(points[i] - line.p1); };
        d = side(0);
        c = 3 * (side(1) - side(0));
        b = 3 * (side(2) - 2 * side(1) + side(0));
        // The four coefficients add up to the distance at t = 1, which is side(3). Sides of -1,
        // -1, 1, 1 give d = -1, c = 0, b = 6, a = -4, and the curve meets the line at t = 0.5.
        a = side(3) - d - c - b;
    }

    /// Returns the parameters where the curve meets the line, in ascending order. Empty if it runs along the
    /// line.
    std::vector<double> Roots() const
    {
        // Between its turning points the curve meets the line at most once.
        double turns[2];
        std::vector<double> borders(turns, turns + quadraticRoots(3 * a, 2 * b, c, turns));
        std::erase_if(borders, [](double t) { return !(t > 0 && t < 1); });
        borders.insert(borders.end(), {0.0, 1.0});
        std::ranges::sort(borders);

        const auto onLine = [this](double t) { return std::abs(At(t)) < kOnLineWithin; };
        // The curve can't turn back between borders, so if they all lie on the line, the whole
        // curve does.
        if (std::ranges::all_of(borders, onLine))
            return {};
        std::vector<double> roots;
        for (std::size_t i = 0; i < borders.size(); ++i) {
            // A border on the line is a root itself, which also catches a curve that touches the
            // line without crossing it. The intervals next to it are not searched, so it isn't
            // reported twice.
            if (onLine(borders[i]))
                roots.push_back(borders[i]);
            else if (i + 1 < borders.size() && !onLine(borders[i + 1]) &&
                     At(borders[i]) * At(borders[i + 1]) < 0)
                roots.push_back(RootBetween(borders[i], borders[i + 1]));
        }
        return roots;
    }

private:
    double At(double t) const { return ((a * t + b) * t + c) * t + d; }

    double RootBetween(double low, double high) const
    {
        // The distance keeps its sign at low and has the other sign, or is 0, at high. Halving an
        // interval of at most 1 once per binary digit exhausts the precision of a double.
        const bool rising = At(low) < 0;
        for (int bit = 0; bit < std::numeric_limits<double>::digits; ++bit) {
            const double middle = (low + high) / 2;
            ((At(middle) < 0) == rising ? low : high) = middle;
        }
        return low;
    }

    double a, b, c, d;
};

std::vector<Crossing> Crossings(const TGBezier& curve, const TGLine& cut)
{
    TGRect reach = cut.Bounds();
    reach.Outset(kCoincidence);
    if (!NaiveSectTRect(reach, curve.Extents()))
        return {};
    if (curve.Straight()) {
        const TGLine edge(curve.TPt(0), curve.TPt(1));
        TGPoint point;
        if (!LineSegsIntersect(cut.p1, cut.p2, edge.p1, edge.p2, point))
            return {};
        return {{0, edge.PinToLine(point)}};
    }
    std::vector<Crossing> crossings;
    for (const double t : Sideways(curve, cut).Roots())
        if (const TGPoint point = cut.PerpendicularPt(curve.TPt(t)); reach.Contains(point))
            crossings.push_back({t, point});
    return crossings;
}

TGBezier Stretch(const TGBezier& curve, const Crossing& from, const Crossing& to)
{
    // Straight edges carry no usable parameter, so the crossing points alone define the stretch.
    if (curve.Straight())
        return {from.point, from.point, to.point, to.point};
    TGBezier stretch;
    curve.GetTRange(from.t, to.t, stretch);
    TGPoint start, control1, control2, end;
    stretch.Get(start, control1, control2, end);
    // The computed ends are replaced by the crossing points, so that the stretches on both sides
    // of a cut meet exactly.
    return {from.point, control1, control2, to.point};
}

/// Follows an outline segment by segment and begins a new path at every cut.
class Cutter
{
public:
    explicit Cutter(const TGLine& cut) : mCut(cut) {}

    void Follow(const TGBezier& segment)
    {
        Crossing from{0, segment.TPt(0)};
        const Crossing end{1, segment.TPt(1)};
        bool cutAtEnd = false;
        for (const Crossing& crossing : Crossings(segment, mCut)) {
            // A cut this close to the end is moved to the node: the rest is drawn whole, and the
            // path is cut afterwards. Otherwise a speck would be left over as a piece.
            cutAtEnd = IsSpeck(Stretch(segment, crossing, end).Extents());
            if (cutAtEnd)
                break;
            // If the crossing is at the start of the segment, nothing is drawn and from stays at
            // the node, but the cut still counts.
            if (const TGBezier before = Stretch(segment, from, crossing); !IsSpeck(before.Extents())) {
                Draw(before);
                from = crossing;
            }
            CutHere();
        }
        Draw(Stretch(segment, from, end));
        if (cutAtEnd)
            CutHere();
    }

    std::vector<TGPath> Finish(bool closed, std::vector<TGPoint>& cutPoints)
    {
        // A cut at the end of the outline has left an empty path behind, which is dropped next.
        // For a closed outline, a cut at either end is a cut at the seam.
        const bool cutAtSeam = mCutAtStart || IsSpeck(mPaths.back().Bounds());
        if (IsSpeck(mPaths.back().Bounds()))
            mPaths.pop_back();
        // A single path means that nothing was cut, unless a closed outline was opened at its
        // seam.
        if (mPaths.size() < 2 && !(closed && cutAtSeam))
            return {};
        // Every cut is the end of the path before it; for path 0 that is the last path, across the
        // seam. This has to run before the paths are joined, while the indexes still match.
        for (std::size_t i = closed && cutAtSeam ? 0 : 1; i < mPaths.size(); ++i)
            cutPoints.push_back(mPaths[i > 0 ? i - 1 : mPaths.size() - 1].CurrentPoint());
        // Nothing was cut at the seam, so the last and the first path are one piece. Paths A, B, C
        // become B and C + A, which matches the two cuts.
        if (closed && !cutAtSeam) {
            mPaths.back().Append(mPaths.front());
            mPaths.erase(mPaths.begin());
        }
        return std::move(mPaths);
    }

private:
    void Draw(const TGBezier& curve)
    {
        TGPoint start, control1, control2, end;
        curve.Get(start, control1, control2, end);
        TGPath& path = mPaths.back();
        path.LineTo(start);
        if (curve.Straight())
            path.LineTo(end);
        else
            path.CurveTo(control1, control2, end);
    }

    /// Both segments at a node report an intersection there. The second one finds nothing left to cut off.
    void CutHere()
    {
        if (!IsSpeck(mPaths.back().Bounds()))
            mPaths.emplace_back();
        else if (mPaths.size() == 1)
            mCutAtStart = true;
    }

    TGLine mCut;
    std::vector<TGPath> mPaths{1};
    bool mCutAtStart = false;
};

} // namespace

std::vector<TGPath> CutOutline(const TGPath& outline, const TGLine& cut, std::vector<TGPoint>& cutPoints)
{
    TGPolygonRef nodes;
    bool closed;
    PathToTGBezier(outline, nodes, closed);
    Cutter cutter(cut);
    CBezierIterator segments(nodes);
    for (TGBezier segment; segments.Next(segment);)
        cutter.Follow(segment);
    return cutter.Finish(closed, cutPoints);
}
