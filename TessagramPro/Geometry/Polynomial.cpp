/*
 * Evaluates, combines and solves polynomials kept as coefficient lists, where the index is the
 * power. Roots() calls itself on the derivative to get the turning points. Between two of these
 * the polynomial only rises or only falls, so a change of sign means one crossing, which
 * RootBetween() closes in on by halving.
 */
#include "TessagramPro/Geometry/Polynomial.h"

#include <algorithm>
#include <cmath>

Polynomial Polynomial::OfBezier(double p0, double p1, double p2, double p3)
{
    return {p0, 3 * (p1 - p0), 3 * ((p2 - p1) - (p1 - p0)), (p3 - p0) - 3 * (p2 - p1)};
}

double Polynomial::operator()(double x) const
{
    // Works from the highest power down: {1, 2, 3} at 2 gives 3, then 8, then 17. An empty list
    // gives 0.
    double value = 0;
    for (auto each = mCoefficients.rbegin(); each != mCoefficients.rend(); ++each)
        value = value * x + *each;
    return value;
}

Polynomial Polynomial::Derivative() const
{
    Polynomial derivative = std::initializer_list<double>();
    for (std::size_t power = 1; power < mCoefficients.size(); ++power)
        derivative.mCoefficients.push_back(double(power) * mCoefficients[power]);
    return derivative;
}

Polynomial Polynomial::operator+(const Polynomial& other) const
{
    Polynomial sum = *this;
    sum.mCoefficients.resize(std::max(mCoefficients.size(), other.mCoefficients.size()));
    for (std::size_t power = 0; power < other.mCoefficients.size(); ++power)
        sum.mCoefficients[power] += other.mCoefficients[power];
    return sum;
}

Polynomial Polynomial::operator*(const Polynomial& other) const
{
    Polynomial product{0};
    // The maximum keeps the unsigned size from wrapping around when both lists are empty.
    product.mCoefficients.resize(std::max<std::size_t>(mCoefficients.size() + other.mCoefficients.size(), 1) -
                                 1);
    for (std::size_t i = 0; i < mCoefficients.size(); ++i)
        for (std::size_t k = 0; k < other.mCoefficients.size(); ++k)
            product.mCoefficients[i + k] += mCoefficients[i] * other.mCoefficients[k];
    return product;
}

std::vector<double> Polynomial::Roots(double low, double high, double slack) const
{
    const auto isZero = [slack](double value) { return std::abs(value) <= slack; };
    if (mCoefficients.size() < 2 || std::ranges::all_of(mCoefficients, isZero))
        return {};

    // The recursion ends at a constant. For x² - 1 from -2 to 2, the borders -2, 0, 2 have the
    // values 3, -1, 3, hence two crossings.
    std::vector<double> borders = Derivative().Roots(low, high, 0);
    borders.insert(borders.begin(), low);
    borders.push_back(high);

    std::vector<double> roots;
    double before = 0;
    for (std::size_t i = 0; i < borders.size(); ++i) {
        const double exact = (*this)(borders[i]), value = isZero(exact) ? 0 : exact;
        // Zeros at neighboring borders count once: x² from 0 to 1 has the borders 0, 0, 1 and
        // gives one root.
        if (value == 0 && (i == 0 || before != 0))
            roots.push_back(borders[i]);
        else if (value * before < 0)
            roots.push_back(RootBetween(borders[i - 1], borders[i]));
        before = value;
    }
    return roots;
}

// Needs values of opposite sign at the two ends. Each middle replaces the end on its own side of
// zero, so the root stays enclosed.
double Polynomial::RootBetween(double low, double high) const
{
    constexpr int kHalvings = 60; // enough for full precision
    const bool rising = (*this)(low) < 0;
    for (int i = 0; i < kHalvings; ++i) {
        const double middle = (low + high) / 2;
        (((*this)(middle) < 0) == rising ? low : high) = middle;
    }
    return (low + high) / 2;
}
