#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGRect.h"

#include <array>
#include <iosfwd>

class TGMatrix3x3;
class TGPoly;

/// A cubic Bézier segment: start, two control points and end. The parameter t is 0 at the start and 1 at the
/// end. A length fraction is a fraction of the curve's length instead.
class TGBezier
{
public:
    /// The largest distance between the middle of a piece and its chord at which the piece is not divided
    /// further. Shared by all callers.
    static double mMaxError;
    /// Limits how often a curve is halved, so that it never produces more than 16,383 points.
    static short mRecursionLimit;

    static double CurveError() { return mMaxError; }
    /// Returns the previous value.
    static double SetCurveError(double error);

    TGBezier() = default;
    TGBezier(const TGPoint& start, const TGPoint& control1, const TGPoint& control2, const TGPoint& end)
        : mPoints{start, control1, control2, end}
    {
    }
    explicit TGBezier(std::istream& stream);

    void Set(const TGPoint& start, const TGPoint& control1, const TGPoint& control2, const TGPoint& end);
    void Get(TGPoint& start, TGPoint& control1, TGPoint& control2, TGPoint& end) const;

    TGBezier& operator+=(const TGPoint& offset);
    TGBezier& operator-=(const TGPoint& offset);
    TGBezier& operator*=(const TGPoint& factors);
    TGBezier& operator/=(const TGPoint& divisors);
    TGBezier& operator*=(double factor);
    TGBezier& operator/=(double divisor);
    friend TGBezier operator+(TGBezier curve, const TGPoint& offset) { return curve += offset; }
    friend TGBezier operator-(TGBezier curve, const TGPoint& offset) { return curve -= offset; }
    friend TGBezier operator*(TGBezier curve, const TGPoint& factors) { return curve *= factors; }
    friend TGBezier operator/(TGBezier curve, const TGPoint& divisors) { return curve /= divisors; }
    friend TGBezier operator*(TGBezier curve, double factor) { return curve *= factor; }
    friend TGBezier operator/(TGBezier curve, double divisor) { return curve /= divisor; }
    bool operator==(const TGBezier& other) const = default;

    void Scale(double factor) { *this *= factor; }
    void Scale(double horizontal, double vertical) { *this *= TGPoint(horizontal, vertical); }
    void Scale(const TGPoint& factors) { *this *= factors; }
    void Rotate(double angle);
    void Rotate(double angle, const TGPoint& centre);
    void Transform(const TGMatrix3x3& matrix);

    TGPoint TPt(double t) const;
    TGPoint MidPt() const { return TPt(0.5); }

    /// These return the point where both pieces meet.
    TGPoint Divide(TGBezier& first, TGBezier& second) const;
    TGPoint Divide(TGBezier& first, TGBezier& second, double t) const;
    /// Divides the curve at its nearest point to `point`.
    TGPoint Divide(TGBezier& first, TGBezier& second, const TGPoint& point) const;
    void GetTRange(double t0, double t1, TGBezier& piece) const;

    /// The bounding box of the four points. Contains the curve, but can be larger.
    TGRect Extents() const;
    /// Whether both control points coincide with the ends.
    bool Straight() const { return mPoints[0] == mPoints[1] && mPoints[2] == mPoints[3]; }
    bool Flat(double tolerance) const;
    double Length() const;

    /// Halves the curve repeatedly until its pieces are flat within the curve error. Calls callback(point)
    /// for each dividing point in order, but not for the ends. With `first`, divides the curve at least once.
    template <typename Callback>
    void GenerateSegment(Callback&& callback, bool first, short depth) const;

    /// Appends the curve as a polyline. Doesn't repeat the last point of the polygon.
    void Flatten(TGPoly& polygon, double tolerance) const;
    void AddSegmentToPoly(TGPoly& polygon, double tolerance) const { Flatten(polygon, tolerance); }

    bool HitTest(const TGPoint& point, double tolerance) const;
    bool Intersects(const TGRect& rectangle) const;

    /// The parameter between t0 and t1 at which the curve is nearest to the point.
    double FindTValue(const TGPoint& point, double tolerance, double t0, double t1) const;
    /// Performs one step of Newton's method, from t toward the parameter at which the curve is nearest to the
    /// point. The result can be outside the curve. Returns t if no step is possible.
    double StepNearer(const TGPoint& point, double t) const;
    /// Converts a length fraction to the parameter t, and vice versa.
    double PercentT(double fraction) const;
    double TPercent(double t) const;

private:
    template <typename Callback>
    void Subdivide(const Callback& callback, double tolerance, bool first, short depth, double t0,
                   double t1) const;

    double FindDividedTValue(const TGPoint& point, double tolerance, double lo, double hi) const;
    double Nearer(const TGPoint& point, double t, double lo, double hi) const;

    std::array<TGPoint, 4> mPoints;
};

template <typename Callback>
void TGBezier::GenerateSegment(Callback&& callback, bool first, short depth) const
{
    Subdivide([&callback](const TGPoint& point, double) { callback(point); }, mMaxError, first, depth, 0, 1);
}

/// Like GenerateSegment, for a curve that is the part from t0 to t1 of a longer one. Calls callback(point,
/// t), where t refers to the longer curve.
template <typename Callback>
void TGBezier::Subdivide(const Callback& callback, double tolerance, bool first, short depth, double t0,
                         double t1) const
{
    const short remaining = depth - 1;
    if (!first && (remaining <= 0 || Flat(tolerance)))
        return;

    TGBezier left, right;
    const TGPoint middle = Divide(left, right);
    const double t = (t0 + t1) * 0.5;
    left.Subdivide(callback, tolerance, false, remaining, t0, t);
    callback(middle, t);
    right.Subdivide(callback, tolerance, false, remaining, t, t1);
}
