#pragma once

#include "QuorCommon/Crc64.h"

#include <QPointF>
#include <QSizeF>
#include <QtCore/qcontainerfwd.h>

#include <algorithm>
#include <cmath>
#include <concepts>
#include <iosfwd>

class QString;
class TGMatrix3x3;
template <typename T>
class TGTRect;

/// A point, offset, size or vector in the drawing, with h to the right and v downward. (0, 0) is the null
/// point. T is double, or short for the 16-bit form in old records, whose arithmetic wraps around. Angles are
/// in radians, from the positive h axis toward the positive v axis.
template <typename T>
class TGTPoint
{
public:
    T v = 0; // first, so that a rectangle's top and left have the memory layout of a point
    T h = 0;

    static constexpr const char* xKey = "x";
    static constexpr const char* yKey = "y";

    constexpr TGTPoint() = default;
    constexpr TGTPoint(T h, T v) : v(v), h(h) {}
    constexpr TGTPoint(const QPointF& point) : v(Truncated(point.y())), h(Truncated(point.x())) {}
    constexpr explicit TGTPoint(const QSizeF& size) : v(Truncated(size.height())), h(Truncated(size.width()))
    {
    }
    template <std::same_as<short> Short>
    requires std::same_as<T, double>
    constexpr TGTPoint(const TGTPoint<Short>& point) : v(point.v), h(point.h) {}
    explicit TGTPoint(const QVariantMap& dictionary);
    explicit TGTPoint(std::istream& in);

    constexpr operator QPointF() const { return {double(h), double(v)}; }
    constexpr explicit operator QSizeF() const { return {double(h), double(v)}; }
    QVariantMap Dictionary() const;
    QString Description() const;
    std::ostream& PutTo(std::ostream& out) const;

    /// Converts to the 16-bit form of old records: rounds to the nearest integer, with halves away from zero,
    /// and keeps the low 16 bits.
    TGTPoint<short> Rounded() const
    {
        return {TGTPoint<short>::Truncated(std::round(h)), TGTPoint<short>::Truncated(std::round(v))};
    }

    constexpr bool Null() const { return h == 0 && v == 0; }
    constexpr void SetNull() { *this = {}; }
    constexpr void Reset() { *this = {}; }
    constexpr void Set(T newH, T newV) { *this = {newH, newV}; }

    friend constexpr bool operator==(const TGTPoint&, const TGTPoint&) = default;
    constexpr TGTPoint operator-() const { return {T(-h), T(-v)}; }
    constexpr TGTPoint& operator+=(const TGTPoint& p) { return *this = {T(h + p.h), T(v + p.v)}; }
    constexpr TGTPoint& operator-=(const TGTPoint& p) { return *this = {T(h - p.h), T(v - p.v)}; }
    constexpr TGTPoint& operator*=(const TGTPoint& p) { return *this = {T(h * p.h), T(v * p.v)}; }
    constexpr TGTPoint& operator/=(const TGTPoint& p) { return *this = {T(h / p.h), T(v / p.v)}; }
    constexpr TGTPoint& operator*=(double s) { return *this = {Truncated(h * s), Truncated(v * s)}; }
    constexpr TGTPoint& operator/=(double s) { return *this = {Truncated(h / s), Truncated(v / s)}; }
    friend constexpr TGTPoint operator+(TGTPoint a, const TGTPoint& b) { return a += b; }
    friend constexpr TGTPoint operator-(TGTPoint a, const TGTPoint& b) { return a -= b; }
    friend constexpr TGTPoint operator*(TGTPoint a, const TGTPoint& b) { return a *= b; }
    friend constexpr TGTPoint operator/(TGTPoint a, const TGTPoint& b) { return a /= b; }
    friend constexpr TGTPoint operator*(TGTPoint a, double s) { return a *= s; }
    friend constexpr TGTPoint operator/(TGTPoint a, double s) { return a /= s; }

    constexpr void Offset(T dh, T dv) { *this += {dh, dv}; }
    constexpr void Offset(const TGTPoint& d) { *this += d; }
    constexpr void Scale(double s) { *this *= s; }
    constexpr void Scale(double sh, double sv) { *this = {Truncated(h * sh), Truncated(v * sv)}; }

    void Rotate(double angle)
    {
        const double sine = std::sin(angle), cosine = std::cos(angle);
        *this = {Truncated(h * cosine - v * sine), Truncated(h * sine + v * cosine)};
    }
    void Rotate(double angle, const TGTPoint& centre)
    {
        *this -= centre;
        Rotate(angle);
        *this += centre;
    }

    // Defined in TGMatrix3x3.h.
    void Transform(const TGMatrix3x3& matrix);
    void DTransform(const TGMatrix3x3& matrix); // transforms a direction, without the translation
    void Map(const TGTRect<double>& from, const TGTRect<double>& to);

    /// Moves the point to the nearest whole coordinates, or to the nearest pixel center.
    void GridFit(bool toCentre)
    {
        if constexpr (std::same_as<T, double>) {
            const double centre = toCentre ? 0.5 : 0;
            *this = {std::round(h - centre) + centre, std::round(v - centre) + centre};
        }
    }

    /// Moves the point onto the horizontal or vertical line through the anchor, whichever is nearer.
    constexpr void ConstrainToAxis(const TGTPoint& anchor)
    {
        if (std::abs(h - anchor.h) > std::abs(v - anchor.v))
            v = anchor.v;
        else
            h = anchor.h;
    }

    double Slope() const { return double(v) / double(h); }
    double Angle() const { return std::atan2(double(v), double(h)); }
    double Length() const { return std::sqrt(LengthSquared()); }
    constexpr double LengthSquared() const { return Dot(*this); }
    constexpr double Magnitude() const { return Dot(*this); }
    double Hypotenuse() const { return std::hypot(double(h), double(v)); }
    constexpr double Dot(const TGTPoint& p) const { return double(h) * p.h + double(v) * p.v; }
    constexpr double Cross(const TGTPoint& p) const { return double(h) * p.v - double(p.h) * v; }

    /// Returns a vector of length 1 in the same direction. The null point stays null.
    TGTPoint<double> Normalized() const
    {
        const double length = Length();
        return length == 0 ? TGTPoint<double>() : TGTPoint<double>(h / length, v / length);
    }

    std::uint64_t Hash() const { return crc64(crc64(0, &h, sizeof h), &v, sizeof v); }

    /// Converts a double to a coordinate. For short, rounds toward zero and keeps the low 16 bits.
    static constexpr T Truncated(double x)
    {
        if constexpr (std::same_as<T, double>)
            return x;
        else
            return std::abs(x) < 0x1p63 ? T(static_cast<long long>(x)) : T(0);
    }
};

using TGPoint = TGTPoint<double>;

/// Whether both coordinates differ by less than the tolerance.
template <typename T>
bool EqualTPt(const TGTPoint<T>& a, const TGTPoint<T>& b, double tolerance)
{
    const TGTPoint<T> d = a - b;
    return std::max(std::abs(double(d.h)), std::abs(double(d.v))) < tolerance;
}

template <typename T>
double LineLength(const TGTPoint<T>& a, const TGTPoint<T>& b)
{
    return (b - a).Length();
}

inline double LineMagnitude(const TGPoint& a, const TGPoint& b)
{
    return (b - a).Magnitude();
}

inline double Hypotenuse(const TGPoint& a, const TGPoint& b)
{
    return (b - a).Hypotenuse();
}

/// The point at position t on the line from a (t = 0) to b (t = 1). t may be outside this range.
constexpr TGPoint TPt(const TGPoint& a, const TGPoint& b, double t)
{
    return a + (b - a) * t;
}

constexpr TGPoint MidPt(const TGPoint& a, const TGPoint& b)
{
    return TPt(a, b, 0.5);
}

/// The foot of the perpendicular from p to the infinite line through a and b. Returns a if both are the same
/// point.
constexpr TGPoint PerpendicularPt(const TGPoint& a, const TGPoint& b, const TGPoint& p)
{
    const TGPoint d = b - a;
    const double lengthSquared = d.Dot(d);
    return lengthSquared <= 0x1p-52 ? a : a + d * ((p - a).Dot(d) / lengthSquared);
}

/// Call one of these for every coordinate that is read from a file or another source. If the value can't
/// exist in a drawing, they replace it by 0, log that, and return true. The Zero functions support float and
/// double.
template <typename Float>
bool ZeroIfNaNOrInf(Float& x);
template <typename Float>
bool ZeroIfOutOfRange(Float& x);

/// The largest coordinate in a drawing, in points: the circumference of the Earth.
constexpr double kMaxCoordinate = 24901.0 * 5280 * 12 * 72;

template <typename Float>
bool ValidateFloat(Float& x)
{
    if (std::abs(x) <= Float(kMaxCoordinate)) [[likely]]
        return false;
    return ZeroIfNaNOrInf(x) || ZeroIfOutOfRange(x);
}

inline bool ValidatePoint(TGPoint& point)
{
    const bool h = ValidateFloat(point.h), v = ValidateFloat(point.v);
    return h || v;
}
