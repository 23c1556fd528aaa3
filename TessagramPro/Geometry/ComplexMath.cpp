#include "TessagramPro/Geometry/ComplexMath.h"

#include <algorithm>
#include <numbers>

namespace {

/// The rounding error that may remain when terms cancel out, relative to their size.
constexpr double kRounding = 1e-14;

struct Sum
{
    Sum(std::initializer_list<double> terms)
    {
        for (const double term : terms) {
            value += term;
            size += std::abs(term);
        }
        if (std::abs(value) <= size * kRounding)
            value = 0;
    }

    double value = 0;
    double size = 0;
};

} // namespace

void SolveQuadraticEquation(double a, double b, Complex& r1, Complex& r2)
{
    const double discriminant = Sum{a * a / 4, -b}.value;
    if (discriminant <= 0) {
        r1 = {-a / 2, std::sqrt(-discriminant)};
        r2 = std::conj(r1);
        return;
    }
    // The root nearer to 0 is computed from the product, since a difference would lose precision.
    const double far = -a / 2 - std::copysign(std::sqrt(discriminant), a);
    r1 = std::max(far, b / far);
    r2 = std::min(far, b / far);
}

void SolveCubicEquation(double a, double b, double c, Complex& r1, Complex& r2, Complex& r3)
{
    // With x = y − shift, the equation becomes y³ + 3p·y + 2q = 0.
    const double shift = a / 3;
    const Sum pSum{b / 3, -shift * shift}, qSum{shift * shift * shift, -shift * b / 2, c / 2};
    const double p = pSum.value, q = qSum.value, discriminant = p * p * p + q * q;

    if (std::abs(discriminant) <= (p * p * pSum.size + std::abs(q) * qSum.size) * kRounding) {
        r1 = -2 * CubeRoot(q) - shift;
        r2 = r3 = CubeRoot(q) - shift;
    } else if (discriminant < 0) {
        const double angle = std::atan2(std::sqrt(-discriminant), -q);
        const auto root = [&](int k) {
            return 2 * std::sqrt(-p) * std::cos((angle + 2 * k * std::numbers::pi) / 3) - shift;
        };
        r1 = root(0);
        r2 = root(1);
        r3 = root(2);
    } else {
        const double u = CubeRoot(-q - std::copysign(std::sqrt(discriminant), q)), v = -p / u;
        r1 = u + v - shift;
        r2 = {-(u + v) / 2 - shift, std::abs(u - v) * std::numbers::sqrt3 / 2};
        r3 = std::conj(r2);
    }
}

void SolveQuarticEquation(double a, double b, double c, double d, Complex& r1, Complex& r2, Complex& r3,
                          Complex& r4)
{
    Complex y1, y2, y3;
    SolveCubicEquation(-b, a * c - 4 * d, 4 * b * d - a * a * d - c * c, y1, y2, y3);
    const double y = y2.imag() == 0 ? std::max({y1.real(), y2.real(), y3.real()}) : y1.real();

    // With the largest root y of that cubic, the equation becomes (x² + a/2·x + y/2)² = (r·x + s)² with real
    // r and s. The larger of the two, relative to the size of the roots, is more precise, so the other is
    // computed from it.
    const double scale = a * a / 4 + std::abs(b) + std::abs(y) + std::sqrt(std::abs(d));
    const double rSquared = a * a / 4 - b + y, sSquared = y * y / 4 - d, product = (a * y / 2 - c) / 2;
    double r = 0, s = 0;
    if (rSquared * scale > sSquared && rSquared > scale * kRounding) {
        r = std::sqrt(rSquared);
        s = product / r;
    } else if (sSquared > scale * scale * kRounding) {
        s = std::copysign(std::sqrt(sSquared), product);
        r = product / s;
    }
    SolveQuadraticEquation(a / 2 - r, y / 2 - s, r1, r2);
    SolveQuadraticEquation(a / 2 + r, y / 2 + s, r3, r4);
}
