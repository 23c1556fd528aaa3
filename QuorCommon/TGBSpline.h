#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGRect.h"

class TGPoly;

/// One quadratic segment of the smooth curve through a B-spline polygon: start, control point, end.
class TGBSpline
{
public:
    /// How far the control point may lie from the chord before a piece is halved again. Everybody shares it.
    static double mMaxError;
    static short mRecursionLimit;

    static double CurveError() { return mMaxError; }
    static void SetCurveError(double error) { mMaxError = error; }

    TGBSpline() = default;
    TGBSpline(const TGPoint& start, const TGPoint& control, const TGPoint& end);

    void Set(const TGPoint& start, const TGPoint& control, const TGPoint& end);
    void Get(TGPoint& start, TGPoint& control, TGPoint& end) const;

    /// Halves the segment and returns the point that both halves share.
    TGPoint Divide(TGBSpline& first, TGBSpline& second) const;
    bool Flat(double tolerance) const;
    TGRect Extents() const;

    /// Halves the segment until its pieces are flat within the curve error, and calls callback(point) for
    /// each halving point in the curve's order, never for the two ends.
    template <typename Callback>
    void GenerateSegment(Callback&& callback, short depth) const
    {
        Subdivide(callback, mMaxError, depth);
    }

    /// Appends the segment as a polyline, without repeating the polygon's last point.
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
