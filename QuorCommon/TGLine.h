#pragma once

#include "QuorCommon/TGRect.h"

#include <numbers>
#include <utility>
#include <vector>

/// A directed segment from p1 to p2. Intersects, PerpendicularPt and Distance refer to the infinite line
/// through these points; SegmentsIntersect, HitTest and FindTValue refer to the segment. Angles are in
/// radians.
class TGLine
{
public:
    TGPoint p1;
    TGPoint p2;

    static constexpr const char* p1Key = "a";
    static constexpr const char* p2Key = "b";

    constexpr TGLine() = default;
    constexpr TGLine(const TGPoint& p1, const TGPoint& p2) : p1(p1), p2(p2) {}
    explicit TGLine(const QVariantMap& dictionary);
    QVariantMap Dictionary() const;
    QString Description() const;
    std::uint64_t Hash() const;

    constexpr void Set(const TGPoint& newP1, const TGPoint& newP2) { *this = {newP1, newP2}; }
    constexpr void SetNull() { *this = {}; }
    constexpr bool Null() const { return p1.Null() && p2.Null(); }
    friend constexpr bool operator==(const TGLine&, const TGLine&) = default;

    constexpr TGLine& operator+=(const TGPoint& p) { return *this = {p1 + p, p2 + p}; }
    constexpr TGLine& operator-=(const TGPoint& p) { return *this = {p1 - p, p2 - p}; }
    constexpr TGLine& operator*=(const TGPoint& p) { return *this = {p1 * p, p2 * p}; }
    constexpr TGLine& operator/=(const TGPoint& p) { return *this = {p1 / p, p2 / p}; }
    constexpr TGLine& operator*=(double s) { return *this = {p1 * s, p2 * s}; }
    constexpr TGLine& operator/=(double s) { return *this = {p1 / s, p2 / s}; }
    friend constexpr TGLine operator+(TGLine line, const TGPoint& p) { return line += p; }
    friend constexpr TGLine operator-(TGLine line, const TGPoint& p) { return line -= p; }
    friend constexpr TGLine operator*(TGLine line, const TGPoint& p) { return line *= p; }
    friend constexpr TGLine operator/(TGLine line, const TGPoint& p) { return line /= p; }
    friend constexpr TGLine operator*(TGLine line, double s) { return line *= s; }
    friend constexpr TGLine operator/(TGLine line, double s) { return line /= s; }

    constexpr void Offset(double dh, double dv) { *this += {dh, dv}; }
    constexpr void Offset(const TGPoint& d) { *this += d; }
    constexpr void Scale(double s) { *this *= s; }
    constexpr void Scale(double sh, double sv) { *this *= {sh, sv}; }
    void Rotate(double angle);
    void Rotate(double angle, const TGPoint& centre);
    void Transform(const TGMatrix3x3& matrix);

    constexpr TGPoint Delta() const { return p2 - p1; }
    double Length() const { return Delta().Hypotenuse(); }
    double Normal() const { return Length(); }
    double Hypotenuse() const { return Length(); }
    constexpr double LengthSquared() const { return Delta().LengthSquared(); }
    double Slope() const { return Delta().Slope(); } // infinite or undefined for a vertical line
    double Angle() const { return Delta().Angle(); }
    constexpr TGPoint TPt(double t) const { return ::TPt(p1, p2, t); }
    constexpr TGPoint MidPt() const { return TPt(0.5); }
    constexpr TGRect Bounds() const { return {p1, p2}; }

    constexpr double Dot(const TGLine& other) const { return Delta().Dot(other.Delta()); }
    constexpr double Cross(const TGLine& other) const { return Delta().Cross(other.Delta()); }
    /// Exactly ±1 if the directions only differ by rounding.
    double CosTheta(const TGLine& other) const;
    double DeltaAngle(const TGLine& other) const; // 0 to π

    constexpr TGPoint PerpendicularPt(const TGPoint& pt) const { return ::PerpendicularPt(p1, p2, pt); }
    double Distance(const TGPoint& pt) const { return LineLength(PerpendicularPt(pt), pt); }
    TGLine Perpendicular() const { return Perpendicular(MidPt()); }
    TGLine PerpendicularBisector() const { return Perpendicular(); }
    TGLine Perpendicular(const TGPoint& pt) const;
    /// The line that bisects the angle between both lines. If they are parallel, this line moved halfway to
    /// the other one.
    TGLine BisectorLine(const TGLine& other) const;

    /// The side of the line on which the point is, 1 or −1. Returns −1 for a point on the line.
    int HalfSpace(const TGPoint& pt) const;
    /// Whether the point is within the tolerance of the segment, measured horizontally or vertically.
    bool HitTest(const TGPoint& pt, double tolerance) const;

    bool Intersects(const TGLine& other, TGPoint& out) const;
    /// Whether the segments intersect or touch. Sets `out` whenever the infinite lines intersect.
    bool SegmentsIntersect(const TGLine& other, TGPoint& out) const;
    void YIntersect(double h, TGPoint& out) const { out = {h, p1.v + (h - p1.h) * Slope()}; }

    TGPoint CalcPtFromEnd(double distance, bool fromStart) const;
    void TrimEnd(double distance, bool atStart) { (atStart ? p1 : p2) = CalcPtFromEnd(distance, atStart); }
    /// Clamps each coordinate separately to the segment's range.
    constexpr TGPoint PinToLine(const TGPoint& pt) const
    {
        const TGRect bounds = Bounds();
        return {std::clamp(pt.h, bounds.left, bounds.right), std::clamp(pt.v, bounds.top, bounds.bottom)};
    }
    /// The point on the segment nearest to pt.
    constexpr TGPoint NearestPt(const TGPoint& pt) const { return PinToLine(PerpendicularPt(pt)); }
    /// The position, from 0 to 1, of the segment's nearest point to pt.
    double FindTValue(const TGPoint& pt) const;

    TGPoint Divide(double t, TGLine& first, TGLine& second) const;
    /// Returns both parts if the point is within the tolerance of the infinite line, otherwise none.
    std::vector<TGLine> Divide(const TGPoint& pt, double tolerance) const;
};

template <std::same_as<double> T>
using TGTLine = TGLine;

constexpr double DotProduct(const TGLine& a, const TGLine& b)
{
    return a.Dot(b);
}

inline double DeltaAngle(const TGLine& a, const TGLine& b)
{
    return a.DeltaAngle(b);
}
