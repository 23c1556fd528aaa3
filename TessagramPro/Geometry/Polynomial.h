#pragma once

#include <initializer_list>
#include <vector>

/// A polynomial in one variable, for the places on a curve where some condition holds. Its roots are
/// bracketed between its turning points, which stays exact where the formulas of ComplexMath.h do not: when
/// the leading coefficient all but vanishes.
class Polynomial
{
public:
    /// From the constant term upwards.
    Polynomial(std::initializer_list<double> coefficients) : mCoefficients(coefficients) {}
    /// One coordinate of a cubic Bezier segment, from that of its four points.
    static Polynomial OfBezier(double p0, double p1, double p2, double p3);

    double operator()(double x) const;
    Polynomial Derivative() const;
    Polynomial operator+(const Polynomial& other) const;
    Polynomial operator-(const Polynomial& other) const { return *this + other * Polynomial{-1}; }
    Polynomial operator*(const Polynomial& other) const;

    /// The real roots from low to high, ascending, each once. At a turning point or an end, a value within
    /// the slack is 0. None when it is 0 everywhere.
    std::vector<double> Roots(double low, double high, double slack) const;

private:
    double RootBetween(double low, double high) const;

    std::vector<double> mCoefficients;
};
