/*
 * Turns runs of polygon points into cubic Bezier segments by checking the indices, wrapping the
 * run for CubicFit and converting the result. The pieces of a fit are also available singly: a
 * curve from given parameters, its largest error, and the point at which to split. Evaluating a
 * curve of any degree and appending circular arcs do not use CubicFit. Segments go into a path
 * through BezSegment, which adds no start node, so the path must already end where the new
 * segments begin.
 */
#include "TessagramPro/Geometry/BezCurve.h"

#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "Tessagramdb/Geometry/CubicFit.h"

namespace {

// A run needs at least two different indices, both inside the polygon. Callers do nothing for
// other input: no segment is appended, and `curve` and `split` keep their values.
bool IsRun(const TGPolygonRef& polygon, long first, long last)
{
    return 0 <= first && first < last && last < polygon.size();
}

CubicFit::Stretch Run(const TGPolygonRef& polygon, long first, long last, TanVector atFirst = {},
                      TanVector atLast = {})
{
    // Both ends belong to the run, hence the + 1: indices 2 to 5 give four points.
    return {std::span(polygon.Points()).subspan(first, last - first + 1), atFirst.Normalized(),
            atLast.Normalized()};
}

BezierCurve PointsOf(const TGBezier& curve)
{
    BezierCurve points;
    curve.Get(points[0], points[1], points[2], points[3]);
    return points;
}

} // namespace

// Reads the points 0 and 1 without a check, so the polygon must have at least two. The same holds
// for GetEndTangent, which subtracts the other way round so that its vector points back into the
// polygon.
TanVector GetStartTangent(const TGPolygonRef& polygon)
{
    return (polygon.GetPoint(1) - polygon.GetPoint(0)).Normalized();
}

TanVector GetEndTangent(const TGPolygonRef& polygon)
{
    return (polygon.GetPoint(polygon.LastIndex() - 1) - polygon.GetPoint(polygon.LastIndex())).Normalized();
}

void FitCubicBezCurve(bool simple, const TGPolygonRef& polygon, long first, long last, TanVector atFirst,
                      TanVector atLast, double error, const TGObject& path)
{
    if (!IsRun(polygon, first, last))
        return;
    const CubicFit::Handles handles = simple ? CubicFit::Handles::thirds : CubicFit::Handles::leastSquares;
    for (const TGBezier& curve :
         CubicFit::Chain(Run(polygon, first, last, atFirst, atLast), error, handles)) {
        const BezierCurve points = PointsOf(curve);
        // The start point points[0] is left out, because it is already the last node of the path.
        BezSegment(path, points[1], points[2], points[3]);
    }
}

void GenerateSimpleBezier(const TGPolygonRef& polygon, long first, long last, TanVector atFirst,
                          TanVector atLast, BezierCurve& curve)
{
    if (IsRun(polygon, first, last))
        curve = PointsOf(CubicFit::Thirds(Run(polygon, first, last, atFirst, atLast)));
}

void GenerateBezier(const TGPolygonRef& polygon, long first, long last, std::span<const double> parameters,
                    TanVector atFirst, TanVector atLast, BezierCurve& curve)
{
    if (IsRun(polygon, first, last))
        curve = PointsOf(CubicFit::LeastSquares(Run(polygon, first, last, atFirst, atLast),
                                                parameters.first(last - first + 1)));
}

double ComputeMaxError(const TGPolygonRef& polygon, long first, long last, const BezierCurve& curve,
                       std::span<const double> parameters, long& split)
{
    if (!IsRun(polygon, first, last))
        return 0;
    const CubicFit::Miss miss = CubicFit::LargestMiss({curve[0], curve[1], curve[2], curve[3]},
                                                      Run(polygon, first, last).points, parameters);
    // The index found is relative to the run. With `first` at 10 and a miss at 3, the split is at
    // point 13.
    split = first + long(miss.index);
    return miss.squaredDistance;
}

TGPoint Bezier(int degree, std::span<const TGPoint> controls, double t)
{
    // Works on a copy of the first degree + 1 controls, so there must be at least that many.
    std::vector<TGPoint> points(controls.begin(), controls.begin() + degree + 1);
    for (; degree > 0; --degree)
        for (int i = 0; i < degree; ++i)
            points[i] = TPt(points[i], points[i + 1], t);
    return points.front();
}

void AppendArcBez(double sweep, TGPoint a, TGPoint b, const TGObject& path)
{
    const TGPoint centre = CDMidPt(a, b);
    const double radius = LineLength(centre, a), start = GetAngle(centre, a), half = sweep / 2;
    // The handle takes the sign of the sweep, so the same angles of ±90 also give the right
    // tangents for a clockwise arc. With a radius of 10 and a sweep of 180, each half covers 90
    // and the handle is about 5.52.
    const double handle = std::copysign(BezArcRHandle(radius, half), half);
    const TGPoint middle = RadialPt(centre, start + half, radius);
    // A half circle ends at b itself, so that no rounding separates the two.
    const TGPoint end = std::abs(sweep) == 180 ? b : RadialPt(centre, start + sweep, radius);
    BezSegment(path, RadialPt(a, start + 90, handle), RadialPt(middle, start + half - 90, handle), middle);
    BezSegment(path, RadialPt(middle, start + half + 90, handle), RadialPt(end, start + sweep - 90, handle),
               end);
}
