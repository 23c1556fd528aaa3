#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGRect.h"

#include <array>
#include <iosfwd>

class TGMatrix3x3;
class TGPoly;

/// One cubic Bezier segment: start, two control points, end. The parameter t runs from 0 at the start to 1 at
/// the end; a length fraction is a share of the curve's length instead.
class TGBezier
{
public:
    /// How far the middle of a piece may lie from its chord before the piece is halved again. Everybody
    /// shares it.
    static double mMaxError;
    /// The depth of halving, so that no curve yields more than 16,383 points.
    static short mRecursionLimit;

    static double CurveError() { return mMaxError; }
    /// Returns the error that held before.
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

    /// Each returns the point that both pieces share.
    TGPoint Divide(TGBezier& first, TGBezier& second) const;
    TGPoint Divide(TGBezier& first, TGBezier& second, double t) const;
    /// Divides where the curve is nearest to the point.
    TGPoint Divide(TGBezier& first, TGBezier& second, const TGPoint& point) const;
    void GetTRange(double t0, double t1, TGBezier& piece) const;

    /// The bounds of the four points: the curve lies inside, but need not touch every side.
    TGRect Extents() const;
    /// Both handles rest on their ends.
    bool Straight() const { return mPoints[0] == mPoints[1] && mPoints[2] == mPoints[3]; }
    bool Flat(double tolerance) const;
    double Length() const;

    /// Halves the curve until its pieces are flat within the curve error, and calls callback(point) for each
    /// halving point in the curve's order, never for the two ends. With `first` set it halves at least once.
    template <typename Callback>
    void GenerateSegment(Callback&& callback, bool first, short depth) const;

    /// Appends the curve as a polyline, without repeating the polygon's last point.
    void Flatten(TGPoly& polygon, double tolerance) const;
    void AddSegmentToPoly(TGPoly& polygon, double tolerance) const { Flatten(polygon, tolerance); }

    bool HitTest(const TGPoint& point, double tolerance) const;
    bool Intersects(const TGRect& rectangle) const;

    /// The parameter, from t0 to t1, where the curve comes nearest to the point.
    double FindTValue(const TGPoint& point, double tolerance, double t0, double t1) const;
    /// One of Newton's steps from t toward the parameter of the curve's point nearest to the given one. It
    /// can leave the curve; where no step helps it is t.
    double StepNearer(const TGPoint& point, double t) const;
    /// The parameter of a length fraction, and the other way round.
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

/// As GenerateSegment, for a curve that is the stretch t0 to t1 of a whole: calls callback(point, t of the
/// whole).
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
