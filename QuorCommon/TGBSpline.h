#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGRect.h"

class TGPoly;

/// One quadratic segment of the smooth curve defined by a B-spline polygon: start, control point and end.
class TGBSpline
{
public:
    /// The largest distance between control point and chord at which a segment is not divided further. Shared
    /// by all callers.
    static double mMaxError;
    static short mRecursionLimit;

    static double CurveError() { return mMaxError; }
    static void SetCurveError(double error) { mMaxError = error; }

    TGBSpline() = default;
    TGBSpline(const TGPoint& start, const TGPoint& control, const TGPoint& end);

    void Set(const TGPoint& start, const TGPoint& control, const TGPoint& end);
    void Get(TGPoint& start, TGPoint& control, TGPoint& end) const;

    /// Halves the segment. Returns the point where both halves meet.
    TGPoint Divide(TGBSpline& first, TGBSpline& second) const;
    bool Flat(double tolerance) const;
    TGRect Extents() const;

    /// Halves the segment repeatedly until its pieces are flat within the curve error. Calls callback(point)
    /// for each dividing point in order, but not for the ends.
    template <typename Callback>
    void GenerateSegment(Callback&& callback, short depth) const
    {
        Subdivide(callback, mMaxError, depth);
    }

    /// Appends the segment as a polyline. Doesn't repeat the last point of the polygon.
    void AddSegmentToPoly(TGPoly& polygon, double tolerance) const;

private:
    template <typename Callback>
    void Subdivide(Callback& callback, double tolerance, short depth) const;

    TGPoint mStart, mControl, mEnd;
};

template <typename Callback>
void TGBSpline::Subdivide(Callback& callback, double tolerance, short depth) const
{
    const short remaining = depth - 1;
    if (remaining <= 0 || Flat(tolerance))
        return;

    TGBSpline first, second;
    const TGPoint middle = Divide(first, second);
    first.Subdivide(callback, tolerance, remaining);
    callback(middle);
    second.Subdivide(callback, tolerance, remaining);
}
