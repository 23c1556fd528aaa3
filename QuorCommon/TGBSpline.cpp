/*
 * Halves quadratic curve segments until they are flat, and turns them into polylines.
 * AddSegmentToPoly hands a callback to Subdivide, which asks Flat whether to stop and Divide for
 * the two halves, so the points arrive in order from start to end. The recursion limit is shared
 * by all segments.
 */
#include "QuorCommon/TGBSpline.h"

#include "QuorCommon/TGPoly.h"

#include <algorithm>
#include <cmath>

double TGBSpline::mMaxError = 2.0;
// Subdivide lowers the depth before it tests it, so 15 allows 14 halvings in a row.
short TGBSpline::mRecursionLimit = 15;

TGBSpline::TGBSpline(const TGPoint& start, const TGPoint& control, const TGPoint& end)
    : mStart(start), mControl(control), mEnd(end)
{
}

void TGBSpline::Set(const TGPoint& start, const TGPoint& control, const TGPoint& end)
{
    *this = TGBSpline(start, control, end);
}

void TGBSpline::Get(TGPoint& start, TGPoint& control, TGPoint& end) const
{
    start = mStart;
    control = mControl;
    end = mEnd;
}

TGPoint TGBSpline::Divide(TGBSpline& first, TGBSpline& second) const
{
    // The ends are copied first, because `first` or `second` may be this segment itself.
    const TGPoint start = mStart, end = mEnd;
    const TGPoint a = MidPt(start, mControl);
    const TGPoint b = MidPt(mControl, end);
    const TGPoint middle = MidPt(a, b);
    first.Set(start, a, middle);
    second.Set(middle, b, end);
    return middle;
}

bool TGBSpline::Flat(double tolerance) const
{
    if (mStart == mEnd)
        return true;
    const TGPoint control = mControl - mStart;
    const double slope = (mEnd - mStart).Slope();
    // On a vertical or horizontal chord, one of the two offsets is not finite, and the other one decides.
    return std::abs(control.h * slope - control.v) <= tolerance ||
           std::abs(control.v / slope - control.h) <= tolerance;
}

TGRect TGBSpline::Extents() const
{
    const auto [left, right] = std::minmax({mStart.h, mControl.h, mEnd.h});
    const auto [top, bottom] = std::minmax({mStart.v, mControl.v, mEnd.v});
    return TGRect(left, top, right, bottom);
}

void TGBSpline::AddSegmentToPoly(TGPoly& polygon, double tolerance) const
{
    polygon.AppendUnique(mStart);
    // If the control point coincides with an end, the segment is a straight line, and its two ends
    // are enough.
    if (mControl != mStart && mControl != mEnd) {
        const auto append = [&polygon](const TGPoint& point) { polygon.AppendUnique(point); };
        Subdivide(append, tolerance, mRecursionLimit);
    }
    polygon.AppendUnique(mEnd);
}
