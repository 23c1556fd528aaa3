#include "TessagramPro/Tools/Freehand/BrushOutline.h"

#include "QuorCommon/PolygonClip.h"
#include "TessagramPro/Geometry/BezCurve.h"
#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Operations/BezierShapes.h"
#include "TessagramPro/Operations/PolygonObjects.h"
#include "Tessagramdb/Geometry/FitCurves.h"
#include "Tessagramdb/Object/TGObject.h"

using Points = std::vector<TGPoint>;

namespace {

/// Returns the outline of the nib at a sample.
Points NibAt(const BrushSample& sample, const BrushNib& nib, double direction)
{
    constexpr int kCorners = 24;
    if (nib.shape != BrushNib::ellipse) {
        const double angle = nib.shape == BrushNib::flat ? sample.angle : direction + 90;
        return {RadialPt(sample.point, angle, sample.radius), RadialPt(sample.point, angle, -sample.radius)};
    }
    Points outline;
    for (int corner = 0; corner < kCorners; ++corner) {
        TGPoint point = RadialPt(sample.point, corner * 360. / kCorners, sample.radius);
        ScalePtAbout(point, nib.minorFactor, 1, sample.point);
        RotatePtAbout(point, sample.angle, sample.point);
        outline.push_back(point);
    }
    return outline;
}

/// Returns the smallest convex outline around the points.
Points Hull(Points points)
{
    std::ranges::sort(points, {}, [](TGPoint p) { return std::pair(p.h, p.v); });
    Points hull;
    const auto walk = [&hull](const auto& way) {
        const size_t first = hull.size();
        for (const TGPoint& point : way) {
            while (hull.size() >= first + 2 && (hull.back() - hull.end()[-2]).Cross(point - hull.back()) <= 0)
                hull.pop_back();
            hull.push_back(point);
        }
        hull.pop_back(); // the other direction starts with this point
    };
    walk(points);
    std::ranges::reverse(points);
    walk(points);
    return hull;
}

Points Joined(Points a, const Points& b)
{
    a.insert(a.end(), b.begin(), b.end());
    return a;
}

std::vector<Points> Contours(const T_clip_polygon& region)
{
    constexpr double kFinest = 0.03;
    std::vector<Points> contours;
    for (const T_contour& contour : region.Contours()) {
        Points points = contour.vertices;
        points.push_back(points.front());
        points = DouglasPeucker(points, kFinest);
        if (points.size() > 3)
            contours.push_back(points);
    }
    return contours;
}

/// Connects each contour to the nearest point of those before it, with a cut that leads there and back.
TGObject OnePolygon(const std::vector<Points>& contours)
{
    Points whole = contours.front();
    for (size_t i = 1; i < contours.size(); ++i) {
        Points hole = contours[i];
        hole.pop_back();
        const auto nearest = std::ranges::min_element(
            whole, {}, [&](TGPoint point) { return LineMagnitude(point, hole.front()); });
        const TGPoint gate = *nearest;
        const auto entry =
            std::ranges::min_element(hole, {}, [&](TGPoint point) { return LineMagnitude(point, gate); });
        std::ranges::rotate(hole, entry);
        hole.push_back(hole.front());
        hole.push_back(gate);
        whole.insert(nearest + 1, hole.begin(), hole.end());
    }
    whole.pop_back();
    return ClosedPolygon(whole);
}

/// Converts a closed outline to a path of curves, with corners and straight sides between them.
class SmoothOutline
{
public:
    explicit SmoothOutline(const TGPolygonRef& closed) : mCorners(closed.Points())
    {
        mCorners.pop_back();
        // Start with the longest leg, so that the path doesn't start in the middle of a curve.
        size_t longest = 0;
        for (size_t i = 0; i < mCorners.size(); ++i)
            if (Leg(i).Length() > Leg(longest).Length())
                longest = i;
        std::ranges::rotate(mCorners, mCorners.begin() + longest);
    }

    TGObject Path() const
    {
        TGObject path(TGObjectType::bez);
        StartBezPts(path, At(0), At(0));
        for (size_t start = 0, end = 1; end <= mCorners.size(); ++end) {
            if (end < mCorners.size() && !IsCorner(end) && !IsSide(end - 1) && !IsSide(end))
                continue;
            if (end - start == 1)
                StraightBezSegment(path, At(end));
            else
                AppendCurve(start, end, path);
            start = end;
        }
        FinishBez(path, true);
        return path;
    }

private:
    TGPoint At(size_t i) const { return mCorners[i % mCorners.size()]; }
    TGPoint Leg(size_t i) const { return At(i + 1) - At(i); }
    size_t Before(size_t i) const { return i + mCorners.size() - 1; }

    bool IsCorner(size_t i) const
    {
        constexpr double kCorner = 50;
        return std::abs(GetDeltaAngle(GetAngle({}, Leg(Before(i))), GetAngle({}, Leg(i)))) > kCorner;
    }
    /// Whether the leg is a straight side. Flat parts of a curve have long legs too, but not that long.
    bool IsSide(size_t i) const
    {
        constexpr double kMuchLonger = 6;
        return Leg(i).Length() > kMuchLonger * std::max(Leg(Before(i)).Length(), Leg(i + 1).Length());
    }
    /// The direction of a curve that starts or ends here without a corner.
    TGPoint Direction(size_t i) const
    {
        if (IsSide(Before(i)))
            return Leg(Before(i));
        return IsSide(i) ? Leg(i) : Leg(Before(i)) + Leg(i);
    }

    /// Fits the curve to points along the legs, and not only to their ends.
    void AppendCurve(size_t start, size_t end, const TGObject& path) const
    {
        constexpr double kStep = 2, kError = 0.01;
        Points points{At(start)};
        for (size_t i = start; i < end; ++i) {
            const int parts = std::max(1, int(Leg(i).Length() / kStep));
            for (int part = 1; part <= parts; ++part)
                points.push_back(TPt(At(i), At(i + 1), double(part) / parts));
        }
        const TGPoint leaving = IsCorner(start) ? Leg(start) : Direction(start);
        const TGPoint arriving = IsCorner(end) ? Leg(end - 1) : Direction(end);
        const TGPolygonRef run(points);
        FitCubicBezCurve(false, run, 0, run.LastIndex(), leaving, -arriving, kError, path);
    }

    Points mCorners; ///< without the repeated first point
};

} // namespace

void BrushSweep::Add(const BrushSample& sample, std::vector<Points>& pieces)
{
    if (mLast && AlmostEqualPt(mLast->point, sample.point))
        return;
    if (mLast) {
        const double direction = GetAngle(mLast->point, sample.point);
        const Points start = NibAt(*mLast, mNib, direction), end = NibAt(sample, mNib, direction);
        // A band rotates at each corner, and covers an area there.
        if (mNib.shape == BrushNib::band && !mBefore.empty())
            pieces.push_back(Hull(Joined(mBefore, start)));
        pieces.push_back(Hull(Joined(start, end)));
        mBefore = end;
    }
    mLast = sample;
}

std::vector<Points> BrushPieces(const std::vector<BrushSample>& samples, BrushSweep sweep)
{
    std::vector<Points> pieces;
    for (const BrushSample& sample : samples)
        sweep.Add(sample, pieces);
    if (!sweep.HasMoved() && !samples.empty()) {
        constexpr double kThickness = 0.1;
        const BrushNib& nib = sweep.Nib();
        const BrushNib dab{BrushNib::ellipse, nib.shape == BrushNib::ellipse ? nib.minorFactor : kThickness};
        BrushSample sample = samples.front();
        if (nib.shape != BrushNib::ellipse)
            sample.angle += 90; // a flat nib is a line along its angle, but an ellipse is long across it
        pieces.push_back(NibAt(sample, dab, 0));
    }
    return pieces;
}

TGObject BrushOutline(const std::vector<Points>& pieces, bool smooth)
{
    std::vector<T_contour> contours;
    for (const Points& piece : pieces)
        if (piece.size() > 2)
            contours.emplace_back().vertices = piece;
    const std::vector<Points> outlines = Contours(UnionOf(contours));
    if (outlines.empty())
        return {};
    const TGObject polygon = OnePolygon(outlines);
    return smooth ? SmoothOutline(polygon.PolygonRef()).Path() : polygon;
}
