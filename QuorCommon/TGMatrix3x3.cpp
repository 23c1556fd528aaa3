/*
 * Holds the matrix operations around a center, inversion, and conversion to and from QTransform
 * and streams. Most operations around a center move it to the origin, apply the plain operation
 * and move it back. Each step acts after the existing transform and returns the same matrix, so a
 * chain of calls reads in the order in which points go through it.
 */
#include "QuorCommon/TGMatrix3x3.h"

#include "QuorCommon/PutNumbers.h"

#include <QTransform>

#include <istream>

const char* matrix_singularity_exception::what() const noexcept
{
    return "matrix singularity exception";
}

TGMatrix3x3::TGMatrix3x3(const QTransform& transform)
    : TGMatrix3x3(transform.m11(), transform.m12(), transform.m21(), transform.m22(), transform.dx(),
                  transform.dy())
{
}

TGMatrix3x3::TGMatrix3x3(std::istream& in)
{
    in >> *this;
}

TGMatrix3x3::operator QTransform() const
{
    return {a, b, c, d, tx, ty};
}

TGMatrix3x3& TGMatrix3x3::Shear(double ah, double av)
{
    return PostCat({1, std::tan(av), std::tan(ah), 1, 0, 0});
}

TGMatrix3x3& TGMatrix3x3::Rotate(double angle, const TGPoint& centre)
{
    return Translate(-centre).Rotate(angle).Translate(centre);
}

TGMatrix3x3& TGMatrix3x3::Rotate(const TGPoint& centre, const TGPoint& from, const TGPoint& to)
{
    return Rotate(ArcTan(to, centre) - ArcTan(from, centre), centre);
}

TGMatrix3x3& TGMatrix3x3::Scale(double sx, double sy, const TGPoint& centre)
{
    return Translate(-centre).Scale(sx, sy).Translate(centre);
}

TGMatrix3x3& TGMatrix3x3::Scale(const TGPoint& centre, const TGPoint& from, const TGPoint& to)
{
    const TGPoint d1 = from - centre, d2 = to - centre;
    // A `from` level with the center can't be moved by scaling, so that axis keeps the factor 1.
    // With distances from the center of (10, 0) and (25, 30), the factors are 2.5 and 1.
    const auto factor = [](double old, double wanted) { return std::abs(old) < 1e-15 ? 1 : wanted / old; };
    return Scale(factor(d1.h, d2.h), factor(d1.v, d2.v), centre);
}

TGMatrix3x3& TGMatrix3x3::Shear(const TGPoint& centre, const TGPoint& from, const TGPoint& to)
{
    const double angle = ArcTan(to, from);
    Translate(-centre).Rotate(-angle);
    TGPoint turnedFrom = from, turnedTo = to;
    Transform(turnedFrom);
    Transform(turnedTo);
    const TGPoint delta = turnedTo - turnedFrom;
    // Without this case, a shift and an arm of 0 would give NaN.
    const auto tangent = [](double shift, double arm) { return shift == 0 ? 0 : shift / arm; };
    PostCat({1, tangent(delta.v, turnedFrom.h), tangent(delta.h, turnedFrom.v), 1, 0, 0});
    return Rotate(angle).Translate(centre);
}

TGMatrix3x3& TGMatrix3x3::Reflect(const TGPoint& p1, const TGPoint& p2)
{
    return Reflect(p1, p2, p2);
}

TGMatrix3x3& TGMatrix3x3::Reflect(const TGPoint& centre, const TGPoint& p2, const TGPoint& p3)
{
    // With p2 at 0° and p3 at 90°, the direction 0° goes to 90°, and 45° stays where it is.
    return Translate(-centre)
        .Rotate(-ArcTan(p2, centre))
        .Scale(1, -1)
        .Rotate(ArcTan(p3, centre))
        .Translate(centre);
}

TGMatrix3x3 TGMatrix3x3::Inverse() const
{
    const double determinant = Determinant();
    if (determinant == 0)
        throw matrix_singularity_exception();
    // The linear part is inverted first and then applied to the translation. For h' = 2h + 6, this
    // gives 0.5 and 6 · 0.5 = 3, so h = 0.5h' − 3.
    TGMatrix3x3 inverse(d / determinant, -b / determinant, -c / determinant, a / determinant, 0, 0);
    TGPoint translation(tx, ty);
    inverse.DTransform(translation);
    return inverse.Translate(-translation);
}

bool TGMatrix3x3::Inverse(TGMatrix3x3& out) const
{
    out = *this;
    out.Invert();
    return true;
}

TGMatrix3x3& TGMatrix3x3::Invert()
{
    return *this = Inverse();
}

std::ostream& operator<<(std::ostream& out, const TGMatrix3x3& m)
{
    return PutNumbers(out, {m.a, m.b, m.c, m.d, m.tx, m.ty});
}

std::istream& operator>>(std::istream& in, TGMatrix3x3& m)
{
    // If the input ends early, the remaining fields are 0 and don't keep their old values.
    m = {0, 0, 0, 0, 0, 0};
    return in >> m.a >> m.b >> m.c >> m.d >> m.tx >> m.ty;
}
