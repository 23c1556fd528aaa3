/*
 * Splits Bezier and smooth polygons into curve segments and flattens them to straight sides. Both
 * iterators compute segments on demand from the control points and keep one position that Next and
 * Prev share; it names the segment to return next, and a fresh or Reset iterator picks its
 * starting end at the first call. BPoly walks with Next, whereas SPoly picks segments by number to
 * leave out the single-point ones.
 */
#include "Tessagramdb/Geometry/CurveSegments.h"

#include "QuorCommon/TGPoly.h"

#include <algorithm>

void CBezierIterator::Init(int segment)
{
    mStarted = true;
    mCurrent = segment;
}

void CBezierIterator::Reset(TGPolygonRef polygon)
{
    mPolygon = std::move(polygon);
    Reset();
}

void CBezierIterator::GetSegment(int segment, TGBezier& curve) const
{
    // Point 0 is a handle, and neighboring segments share a node: segment 1 uses points 1 to 4,
    // segment 2 points 4 to 7.
    const int node = 3 * segment - 2;
    curve.Set(mPolygon.GetPoint(node), mPolygon.GetPoint(node + 1), mPolygon.GetPoint(node + 2),
              mPolygon.GetPoint(node + 3));
}

bool CBezierIterator::Next(TGBezier& curve)
{
    if (!mStarted)
        Init(1);
    if (mCurrent > LastSegment())
        return false;
    GetSegment(mCurrent++, curve);
    return true;
}

bool CBezierIterator::Prev(TGBezier& curve)
{
    if (!mStarted)
        Init(LastSegment());
    if (mCurrent <= 0)
        return false;
    GetSegment(mCurrent--, curve);
    return true;
}

void CBSplineIterator::Init(int segment)
{
    mStarted = true;
    mCurrent = segment;
}

void CBSplineIterator::Reset(TGPolygonRef polygon)
{
    mPolygon = std::move(polygon);
    Reset();
}

void CBSplineIterator::GetSegment(int segment, TGBSpline& curve) const
{
    const int last = LastSegment();
    const auto point = [this](int i) { return mPolygon.GetPoint(i); };
    const auto middle = [&point](int i) { return MidPt(point(i), point(i + 1)); };
    // The curve passes through the middle of every side; an open one starts and ends at its outer control
    // points.
    const auto start = [&](int side) { return side == 0 && !mClosed ? point(0) : middle(side); };
    const auto end = [&](int side) { return side == last - 1 && !mClosed ? point(last) : middle(side); };

    // With open points 0 to 3, segment 0 runs from point 0 around point 1 to the middle of side 1,
    // and segment 1 from there around point 2 to point 3. Segments 2 and 3 stay at point 3.
    const TGPoint curveEnd = last < 2 ? start(0) : end(last - 1);
    if (segment + 2 <= last)
        curve.Set(start(segment), point(segment + 1), end(segment + 1));
    else if (segment == last && mClosed)
        curve.Set(curveEnd, point(0), start(0));
    else
        curve.Set(curveEnd, point(last - 1), curveEnd);
}

bool CBSplineIterator::Next(TGBSpline& curve)
{
    if (!mStarted)
        Init(0);
    if (mCurrent > LastSegment())
        return false;
    GetSegment(mCurrent++, curve);
    return true;
}

bool CBSplineIterator::Prev(TGBSpline& curve)
{
    if (!mStarted)
        Init(LastSegment());
    if (mCurrent < 0)
        return false;
    GetSegment(mCurrent--, curve);
    return true;
}

TGPolygonRef BPoly(const TGPolygonRef& polygon, double tolerance)
{
    TGPolygonRef result;
    const auto append = [&result](const TGPoint& point) { result.Append(point); };
    append(polygon.GetPoint(1));

    // The curve error is shared by all of TGBezier, so the previous value is kept and put back
    // after the loop.
    const double error = TGBezier::SetCurveError(tolerance);
    CBezierIterator segments(polygon);
    for (TGBezier segment; segments.Next(segment);) {
        segment.GenerateSegment(append, true, TGBezier::mRecursionLimit);
        append(segment.TPt(1));
    }
    TGBezier::SetCurveError(error);
    return result;
}

TGPolygonRef SPoly(const TGPolygonRef& polygon, bool closed, double tolerance)
{
    const CBSplineIterator segments(polygon, closed);
    const int last = segments.LastSegment();
    TGPoly result;
    const auto append = [&](int index) {
        TGBSpline segment;
        segments.GetSegment(index, segment);
        segment.AddSegmentToPoly(result, tolerance);
    };

    if (!closed)
        result.AppendUnique(polygon.GetPoint(0));
    // Segments past this limit are single points, except the closing one of a closed polygon,
    // which is added below.
    for (int i = 0; i + 2 <= last; ++i)
        append(i);
    if (closed)
        append(last);
    else if (last == 1)
        result.AppendUnique(polygon.GetPoint(1)); // no corner to round: a straight line
    return result;
}
