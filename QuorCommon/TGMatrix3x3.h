#pragma once

#include "QuorCommon/TGAngles.h"

#include <exception>

class QTransform;

class matrix_exception : public std::exception
{
};

/// Thrown when a singular matrix is inverted.
class matrix_singularity_exception : public matrix_exception
{
public:
    const char* what() const noexcept override;
};

/// An affine transform: h' = a·h + c·v + tx, v' = b·h + d·v + ty. Points are row vectors, so m * n applies m
/// first, then n. Functions that modify a matrix add an operation that is applied after the existing ones;
/// only PreCat adds it before them. Angles are in radians.
class TGMatrix3x3
{
public:
    double a = 1, b = 0;
    double c = 0, d = 1;
    double tx = 0, ty = 0;

    constexpr TGMatrix3x3() = default;
    constexpr TGMatrix3x3(double a, double b, double c, double d, double tx, double ty)
        : a(a), b(b), c(c), d(d), tx(tx), ty(ty)
    {
    }
    TGMatrix3x3(const QTransform& transform);
    explicit TGMatrix3x3(std::istream& in);
    operator QTransform() const;

    constexpr void Identity() { *this = {}; }
    constexpr void Value(double& outA, double& outB, double& outC, double& outD, double& outTx,
                         double& outTy) const
    {
        outA = a, outB = b, outC = c, outD = d, outTx = tx, outTy = ty;
    }
    constexpr double Determinant() const { return a * d - c * b; }
    constexpr bool IsSingular() const { return Determinant() == 0; }
    constexpr TGMatrix3x3 GetDTransform() const { return {a, b, c, d, 0, 0}; }
    friend constexpr bool operator==(const TGMatrix3x3&, const TGMatrix3x3&) = default;

    constexpr void Transform(TGPoint& p) const { p = {a * p.h + c * p.v + tx, b * p.h + d * p.v + ty}; }
    /// Transforms a direction: ignores the translation.
    constexpr void DTransform(TGPoint& p) const { p = {a * p.h + c * p.v, b * p.h + d * p.v}; }

    friend constexpr TGMatrix3x3 operator*(const TGMatrix3x3& m, const TGMatrix3x3& n)
    {
        return {m.a * n.a + m.b * n.c, m.a * n.b + m.b * n.d,          m.c * n.a + m.d * n.c,
                m.c * n.b + m.d * n.d, m.tx * n.a + m.ty * n.c + n.tx, m.tx * n.b + m.ty * n.d + n.ty};
    }
    constexpr TGMatrix3x3& PostCat(const TGMatrix3x3& other) { return *this = *this * other; }
    constexpr TGMatrix3x3& PreCat(const TGMatrix3x3& other) { return *this = other * *this; }

    constexpr TGMatrix3x3& Translate(double dx, double dy)
    {
        tx += dx;
        ty += dy;
        return *this;
    }
    constexpr TGMatrix3x3& Translate(const TGPoint& d) { return Translate(d.h, d.v); }
    constexpr TGMatrix3x3& Scale(double sx, double sy)
    {
        return *this = {a * sx, b * sy, c * sx, d * sy, tx * sx, ty * sy};
    }
    constexpr TGMatrix3x3& Scale(double s) { return Scale(s, s); }
    constexpr TGMatrix3x3& Scale(const TGPoint& s) { return Scale(s.h, s.v); }
    TGMatrix3x3& Rotate(double angle)
    {
        double sine, cosine;
        SinCos(angle, sine, cosine);
        return PostCat({cosine, sine, -sine, cosine, 0, 0});
    }
    TGMatrix3x3& Shear(double ah, double av);
    TGMatrix3x3& Shear(const TGPoint& angles) { return Shear(angles.h, angles.v); }

    // These operate around a center. Those with two points choose the angle or factor that moves `from` to
    // `to`.
    TGMatrix3x3& Rotate(double angle, const TGPoint& centre);
    TGMatrix3x3& Rotate(const TGPoint& centre, const TGPoint& from, const TGPoint& to);
    TGMatrix3x3& Scale(double sx, double sy, const TGPoint& centre);
    TGMatrix3x3& Scale(const TGPoint& centre, const TGPoint& from, const TGPoint& to);
    TGMatrix3x3& Shear(const TGPoint& centre, const TGPoint& from, const TGPoint& to);
    /// Mirrors at the line through p1 and p2.
    TGMatrix3x3& Reflect(const TGPoint& p1, const TGPoint& p2);
    /// Mirrors at the line through the center that bisects the directions to p2 and p3.
    TGMatrix3x3& Reflect(const TGPoint& centre, const TGPoint& p2, const TGPoint& p3);

    /// Maps one rectangle to another. If a side of `from` has no length, the coordinates in that direction
    /// stay unchanged.
    constexpr TGMatrix3x3& Map(const TGRect& from, const TGRect& to)
    {
        TGPoint origin = from.TopLeft(), target = to.TopLeft();
        TGPoint scale = to.Size() / from.Size();
        if (std::abs(from.Width()) < 0x1p-23)
            origin.h = target.h = 0, scale.h = 1;
        if (std::abs(from.Height()) < 0x1p-23)
            origin.v = target.v = 0, scale.v = 1;
        return Translate(-origin).Scale(scale).Translate(target);
    }

    /// These throw matrix_singularity_exception if the determinant is exactly 0.
    TGMatrix3x3 Inverse() const;
    bool Inverse(TGMatrix3x3& out) const; // if it is singular, `out` is a copy of this matrix
    TGMatrix3x3& Invert();
};

constexpr TGMatrix3x3 Concat(const TGMatrix3x3& m1, const TGMatrix3x3& m2)
{
    return m1 * m2;
}

std::ostream& operator<<(std::ostream& out, const TGMatrix3x3& matrix);
std::istream& operator>>(std::istream& in, TGMatrix3x3& matrix);

template <typename T>
void TGTPoint<T>::Transform(const TGMatrix3x3& matrix)
{
    TGPoint p(h, v);
    matrix.Transform(p);
    *this = {Truncated(p.h), Truncated(p.v)};
}

template <typename T>
void TGTPoint<T>::DTransform(const TGMatrix3x3& matrix)
{
    TGPoint p(h, v);
    matrix.DTransform(p);
    *this = {Truncated(p.h), Truncated(p.v)};
}

template <typename T>
void TGTPoint<T>::Map(const TGTRect<double>& from, const TGTRect<double>& to)
{
    Transform(TGMatrix3x3().Map(from, to));
}

template <typename T>
void TGTRect<T>::Map(const TGTRect<double>& from, const TGTRect<double>& to)
{
    const TGMatrix3x3 matrix = TGMatrix3x3().Map(from, to);
    Point a = TopLeft(), b = BottomRight();
    a.Transform(matrix);
    b.Transform(matrix);
    *this = FromCorners(a, b);
}

template <typename T>
void TGTRect<T>::Transform(const TGMatrix3x3& matrix)
{
    TGPoint corners[] = {TopLeft(), TopRight(), BottomLeft(), BottomRight()};
    for (TGPoint& corner : corners)
        matrix.Transform(corner);
    *this = TGTRect(PointBounds<double>(corners));
}
