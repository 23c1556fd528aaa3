#include "Tessagramdb/Geometry/CBezierConvert.h"

#include "Tessagramdb/Geometry/CurveSegments.h"

namespace {

constexpr double kSameNodeWithin = 0.001;

/// Joins the subpaths with straight lines. After each closed subpath the path returns to its very first
/// point, so that the joining lines enclose nothing and the filled area stays the same.
TGPath Joined(const TGPath& path)
{
    TGPath joined;
    std::vector<TGPoint> starts;
    path.ForAll([&](const TGPoint& point) { joined.LineTo(starts.emplace_back(point)); },
                [&](const TGPoint& point) { joined.LineTo(point); },
                [&](const TGPoint& control1, const TGPoint& control2, const TGPoint& end) {
                    joined.CurveTo(control1, control2, end);
                },
                [&] {
                    if (starts.empty())
                        return;
                    joined.LineTo(starts.back());
                    joined.LineTo(starts.front());
                });
    if (path.Closed())
        joined.ClosePath();
    return starts.size() > 1 ? joined : path;
}

} // namespace

void CConvertToBezFPoly::MoveTo(const TGPoint& point)
{
    mPolygon.Append(point);
    mPolygon.Append(point);
}

void CConvertToBezFPoly::LineTo(const TGPoint& point)
{
    mPolygon.Append(GetCurrentPt());
    mPolygon.Append(point);
    mPolygon.Append(point);
}

void CConvertToBezFPoly::CurveTo(const TGPoint& control1, const TGPoint& control2, const TGPoint& end)
{
    mPolygon.Append(control1);
    mPolygon.Append(control2);
    mPolygon.Append(end);
}

void CConvertToBezFPoly::ClosePath()
{
    mPolygon.Append(GetCurrentPt());
    const int size = mPolygon.size();
    if (size > 3) {
        if (EqualTPt(mPolygon.GetPoint(1), mPolygon.GetPoint(size - 2), kSameNodeWithin)) {
            mPolygon.SetPoint(0, mPolygon.GetPoint(size - 3));
            // Exactly the same point, so that code that continues from here does not start a new node
            for (const int end : {size - 2, size - 1})
                mPolygon.SetPoint(end, mPolygon.GetPoint(1));
        } else {
            for (int i = 0; i < 3; ++i)
                mPolygon.Append(mPolygon.GetPoint(i));
        }
    }
    mClosed = true;
}

void CConvertToBezFPoly::GetFPoly(TGPolygonRef& polygon, bool& closed) const
{
    polygon = mPolygon.Copy();
    closed = mClosed;
    if (!mClosed)
        polygon.Append(GetCurrentPt());
}

void FPolyToPath(const TGPolygonRef& polygon, bool closed, TGPath& path)
{
    if (polygon.size() == 0)
        return;
    const TGPoint first = polygon.GetPoint(0), last = polygon.GetPoint(polygon.size() - 1);
    path.MoveTo(first);
    for (int i = 1; i + 1 < polygon.size(); ++i)
        path.LineTo(polygon.GetPoint(i));
    // A closed polygon usually repeats its first point as its last. Closing the path draws that side.
    if (!closed || !EqualTPt(first, last, kSameNodeWithin))
        path.LineTo(last);
    if (closed)
        path.ClosePath();
}

void FPolyBezToPath(const TGPolygonRef& polygon, bool closed, TGPath& path)
{
    if (polygon.size() < 2)
        return;
    path.MoveTo(polygon.GetPoint(1));
    for (int i = 2; i + 2 < polygon.size(); i += 3)
        path.CurveTo(polygon.GetPoint(i), polygon.GetPoint(i + 1), polygon.GetPoint(i + 2));
    if (closed)
        path.ClosePath();
}

void FPolySmoothToPath(const TGPolygonRef& corners, bool closed, TGPath& path)
{
    constexpr int kFewestToRound = 3;
    if (corners.size() < kFewestToRound)
        return FPolyToPath(corners, closed, path);
    CBSplineIterator segments(corners, closed);
    TGBSpline segment;
    segments.GetSegment(0, segment);
    TGPoint start, corner, end;
    segment.Get(start, corner, end);
    path.MoveTo(start);
    while (segments.Next(segment)) {
        segment.Get(start, corner, end);
        // A parabola is the cubic whose control points lie two thirds of the way to its corner.
        if (start != end)
            path.CurveTo(start + (corner - start) * (2.0 / 3), end + (corner - end) * (2.0 / 3), end);
    }
    if (closed)
        path.ClosePath();
}

void PathToTGBezier(const TGPath& path, TGPolygonRef& polygon, bool& closed)
{
    CConvertToBezFPoly converter;
    Joined(path).ForAll(converter);
    converter.GetFPoly(polygon, closed);
}
