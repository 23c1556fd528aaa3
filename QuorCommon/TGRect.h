#pragma once

#include "QuorCommon/TGPoint.h"

#include <QRectF>

#include <span>

/// One of the two corners that a rectangle stores.
enum class PointSelector { TopLeft, BottomRight };

/// One of the nine handles of a rectangle, in columns from left to right.
enum class TGPointSelector {
    TopLeft,
    MidLeft,
    BottomLeft,
    TopMid,
    Middle,
    BottomMid,
    TopRight,
    MidRight,
    BottomRight
};

/// A rectangle with horizontal and vertical sides. If all coordinates are 0, it is the null rectangle, which
/// means that there is none: unions and intersections ignore it. Constructors from points, radii or Qt
/// rectangles put the sides in order; the one from four numbers stores them as they are. T is double, or
/// short for the 16-bit form in old records, whose arithmetic wraps around.
template <typename T>
class TGTRect
{
public:
    using Point = TGTPoint<T>;

    T top = 0;
    T left = 0;
    T bottom = 0;
    T right = 0;

    static constexpr const char* topKey = "top";
    static constexpr const char* leftKey = "left";
    static constexpr const char* bottomKey = "bottom";
    static constexpr const char* rightKey = "right";

    constexpr TGTRect() = default;
    constexpr TGTRect(T left, T top, T right, T bottom) : top(top), left(left), bottom(bottom), right(right)
    {
    }
    constexpr TGTRect(const Point& p1, const Point& p2) { Set(p1, p2); }
    constexpr TGTRect(const Point& centre, T rh, T rv) { Set(centre, rh, rv); }
    constexpr TGTRect(const QRectF& rect)
    {
        const TGTRect<double> r(TGPoint(rect.x(), rect.y()),
                                TGPoint(rect.x() + rect.width(), rect.y() + rect.height()));
        Set(Point::Truncated(r.left), Point::Truncated(r.top), Point::Truncated(r.right),
            Point::Truncated(r.bottom));
    }
    template <std::same_as<short> Short>
    requires std::same_as<T, double>
    constexpr TGTRect(const TGTRect<Short>& rect) : TGTRect(rect.left, rect.top, rect.right, rect.bottom) {}
    /// Rounds toward zero and clamps to 16 bits.
    template <std::same_as<double> Double>
    requires std::same_as<T, short>
    constexpr explicit TGTRect(const TGTRect<Double>& rect)
        : TGTRect(Pinned(rect.left), Pinned(rect.top), Pinned(rect.right), Pinned(rect.bottom))
    {
    }
    explicit TGTRect(const QVariantMap& dictionary);
    explicit TGTRect(std::istream& in);

    constexpr operator QRectF() const
    {
        return {double(left), double(top), double(Width()), double(Height())};
    }
    QVariantMap Dictionary() const;
    QString Description() const;
    std::ostream& PutTo(std::ostream& out) const;

    /// Converts to the 16-bit form of old records: rounds to the nearest integer, with halves away from zero,
    /// and keeps the low 16 bits.
    TGTRect<short> Rounded() const
    {
        const TGTPoint<short> a = TopLeft().Rounded(), b = BottomRight().Rounded();
        return {a.h, a.v, b.h, b.v};
    }

    constexpr void Set(T l, T t, T r, T b) { *this = {l, t, r, b}; }
    constexpr void Set(const Point& p) { *this = {p.h, p.v, p.h, p.v}; }
    constexpr void Set(const Point& p1, const Point& p2)
    {
        Set(p1);
        Include(p2);
    }
    constexpr void Set(const Point& centre, T rh, T rv)
    {
        *this = {T(centre.h - rh), T(centre.v - rv), T(centre.h + rh), T(centre.v + rv)};
        Rectify();
    }
    /// Sets the bounding box of three or more points.
    template <std::convertible_to<Point>... Points>
    constexpr void Set(const Point& p1, const Point& p2, const Point& p3, const Points&... more)
    {
        Set(p1, p2);
        Include(p3);
        (Include(more), ...);
    }
    constexpr void SetNull() { *this = {}; }
    constexpr void Reset() { *this = {}; }
    constexpr void Rectify() { Set(TopLeft(), BottomRight()); }

    /// Extends the rectangle to include the point. Treats the null rectangle as the point (0, 0), unlike
    /// operator|=. Used to compute bounding boxes, see PointBounds.
    constexpr void Include(const Point& p)
    {
        top = std::min(top, p.v);
        left = std::min(left, p.h);
        bottom = std::max(bottom, p.v);
        right = std::max(right, p.h);
    }

    constexpr T Width() const { return T(right - left); }
    constexpr T Height() const { return T(bottom - top); }
    constexpr Point GetSize() const { return {Width(), Height()}; }
    constexpr Point Size() const { return GetSize(); }

    constexpr Point TopLeft() const { return {left, top}; }
    constexpr Point TopMid() const { return {Middle(left, right), top}; }
    constexpr Point TopRight() const { return {right, top}; }
    constexpr Point MidLeft() const { return {left, Middle(top, bottom)}; }
    constexpr TGPoint MidPt() const { return {(left + right) * 0.5, (top + bottom) * 0.5}; }
    constexpr Point MidRight() const { return {right, Middle(top, bottom)}; }
    constexpr Point BottomLeft() const { return {left, bottom}; }
    constexpr Point BottomMid() const { return {Middle(left, right), bottom}; }
    constexpr Point BottomRight() const { return {right, bottom}; }

    constexpr Point operator[](PointSelector corner) const
    {
        return corner == PointSelector::BottomRight ? BottomRight() : TopLeft();
    }
    constexpr Point operator[](TGPointSelector handle) const
    {
        const int index = int(handle);
        if (index < 0 || index > 8)
            return {};
        const T hs[] = {left, Middle(left, right), right};
        const T vs[] = {top, Middle(top, bottom), bottom};
        return {hs[index / 3], vs[index % 3]};
    }
    /// Corner i modulo 4, clockwise from the top left.
    constexpr Point GetPt(int i) const
    {
        const bool isRight = (i & 3) == 1 || (i & 3) == 2;
        return {isRight ? right : left, (i & 2) ? bottom : top};
    }

    constexpr bool Null() const { return top == 0 && left == 0 && bottom == 0 && right == 0; }
    constexpr bool Valid() const { return bottom >= top && right >= left; }
    constexpr bool Empty() const { return left >= right || top >= bottom; }
    constexpr bool Contains(const Point& p) const
    {
        return top <= p.v && p.v <= bottom && left <= p.h && p.h <= right;
    }
    constexpr bool Contains(const TGTRect& r) const
    {
        return Contains(r.TopLeft()) && Contains(r.BottomRight());
    }

    friend constexpr bool operator==(const TGTRect&, const TGTRect&) = default;

    constexpr TGTRect& operator+=(const TGTRect& r)
    {
        return *this = {T(left + r.left), T(top + r.top), T(right + r.right), T(bottom + r.bottom)};
    }
    constexpr TGTRect& operator-=(const TGTRect& r)
    {
        return *this = {T(left - r.left), T(top - r.top), T(right - r.right), T(bottom - r.bottom)};
    }
    constexpr TGTRect& operator+=(const Point& p) { return *this += TGTRect(p.h, p.v, p.h, p.v); }
    constexpr TGTRect& operator-=(const Point& p) { return *this -= TGTRect(p.h, p.v, p.h, p.v); }
    constexpr TGTRect& operator*=(const Point& p)
    {
        return *this = {T(left * p.h), T(top * p.v), T(right * p.h), T(bottom * p.v)};
    }
    constexpr TGTRect& operator/=(const Point& p)
    {
        return *this = {T(left / p.h), T(top / p.v), T(right / p.h), T(bottom / p.v)};
    }
    constexpr TGTRect& operator*=(double s)
    {
        return *this = {Pinned(left * s), Pinned(top * s), Pinned(right * s), Pinned(bottom * s)};
    }
    constexpr TGTRect& operator/=(double s)
    {
        return *this = {Pinned(left / s), Pinned(top / s), Pinned(right / s), Pinned(bottom / s)};
    }
    friend constexpr TGTRect operator+(TGTRect a, const TGTRect& b) { return a += b; }
    friend constexpr TGTRect operator-(TGTRect a, const TGTRect& b) { return a -= b; }
    friend constexpr TGTRect operator+(TGTRect a, const Point& p) { return a += p; }
    friend constexpr TGTRect operator-(TGTRect a, const Point& p) { return a -= p; }
    friend constexpr TGTRect operator*(TGTRect a, const Point& p) { return a *= p; }
    friend constexpr TGTRect operator/(TGTRect a, const Point& p) { return a /= p; }
    // Unlike *= and /=, these wrap around in the short form instead of clamping.
    friend constexpr TGTRect operator*(const TGTRect& a, double s)
    {
        return FromCorners(a.TopLeft() * s, a.BottomRight() * s);
    }
    friend constexpr TGTRect operator/(const TGTRect& a, double s)
    {
        return FromCorners(a.TopLeft() / s, a.BottomRight() / s);
    }

    constexpr void Offset(T dh, T dv) { *this += Point(dh, dv); }
    constexpr void Offset(const Point& d) { *this += d; }
    constexpr void Scale(double s) { *this *= s; }
    constexpr void Scale(double sh, double sv) { *this *= Point(Point::Truncated(sh), Point::Truncated(sv)); }

    constexpr void Inset(T d) { Inset(d, d); }
    constexpr void Inset(T dh, T dv) { *this = {T(left + dh), T(top + dv), T(right - dh), T(bottom - dv)}; }
    constexpr void Inset(const Point& d) { Inset(d.h, d.v); }
    constexpr void Outset(T d) { Inset(T(-d)); }
    constexpr void Outset(T dh, T dv) { Inset(T(-dh), T(-dv)); }
    constexpr void Outset(const Point& d) { Inset(-d); }

    constexpr TGTRect& operator|=(const Point& p)
    {
        if (Null())
            Set(p);
        else
            Include(p);
        return *this;
    }
    constexpr TGTRect& operator|=(const TGTRect& r)
    {
        if (Null())
            return *this = r;
        if (!r.Null())
            *this = {std::min(left, r.left), std::min(top, r.top), std::max(right, r.right),
                     std::max(bottom, r.bottom)};
        return *this;
    }
    /// For rectangles that only touch, returns a rectangle without width or height. For separate ones,
    /// returns the null rectangle.
    constexpr TGTRect& operator&=(const TGTRect& r)
    {
        if (Null())
            return *this = r;
        if (r.Null())
            return *this;
        *this = {std::max(left, r.left), std::max(top, r.top), std::min(right, r.right),
                 std::min(bottom, r.bottom)};
        if (!Valid())
            SetNull();
        return *this;
    }
    friend constexpr TGTRect operator|(TGTRect a, const Point& p) { return a |= p; }
    friend constexpr TGTRect operator|(TGTRect a, const TGTRect& b) { return a |= b; }
    friend constexpr TGTRect operator&(TGTRect a, const TGTRect& b) { return a &= b; }

    // Defined in TGMatrix3x3.h.
    void Map(const TGTRect<double>& from, const TGTRect<double>& to); // doesn't reorder the sides
    void Transform(const TGMatrix3x3& matrix); // sets the bounding box of the transformed corners

    void GridFit(bool toCentre)
    {
        Point a = TopLeft(), b = BottomRight();
        a.GridFit(toCentre);
        b.GridFit(toCentre);
        *this = FromCorners(a, b);
    }
    void FloorCeil()
    {
        if constexpr (std::same_as<T, double>)
            *this = {std::floor(left), std::floor(top), std::ceil(right), std::ceil(bottom)};
    }

    std::uint64_t Hash() const
    {
        std::uint64_t hash = 0;
        for (const T* side : {&left, &top, &right, &bottom})
            hash = crc64(hash, side, sizeof *side);
        return hash;
    }

private:
    static constexpr TGTRect FromCorners(const Point& a, const Point& b) { return {a.h, a.v, b.h, b.v}; }
    static constexpr T Middle(T a, T b) { return Point::Truncated((a + b) * 0.5); }
    static constexpr T Pinned(double x)
    {
        if constexpr (std::same_as<T, double>)
            return x;
        else
            return std::isnan(x) ? T(0) : T(std::clamp(x, -32768.0, 32767.0));
    }
};

using TGRect = TGTRect<double>;

/// The bounding box of all points. Null if there are none.
template <typename T>
constexpr TGTRect<T> PointBounds(std::span<const TGTPoint<T>> points)
{
    TGTRect<T> bounds;
    if (points.empty())
        return bounds;
    bounds.Set(points.front());
    for (const TGTPoint<T> point : points) // a copy, which the compiler can keep in registers
        bounds.Include(point);
    return bounds;
}

inline bool ValidateRect(TGRect& rect)
{
    bool replaced = false;
    for (double* side : {&rect.left, &rect.top, &rect.right, &rect.bottom})
        replaced |= ValidateFloat(*side);
    return replaced;
}

/// Whether two rectangles intersect or touch, in whatever order their sides are. `out` gets the shared part,
/// or the null rectangle.
template <typename T>
constexpr bool SectTRect(TGTRect<T> a, TGTRect<T> b, TGTRect<T>& out)
{
    a.Rectify();
    b.Rectify();
    out = {std::max(a.left, b.left), std::max(a.top, b.top), std::min(a.right, b.right),
           std::min(a.bottom, b.bottom)};
    if (out.Valid())
        return true;
    out.SetNull();
    return false;
}

template <typename T>
constexpr bool NaiveSectTRect(const TGTRect<T>& a, const TGTRect<T>& b)
{
    TGTRect<T> shared;
    return SectTRect(a, b, shared);
}
