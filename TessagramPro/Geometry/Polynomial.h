#pragma once

#include <initializer_list>
#include <vector>

/// A polynomial in one variable, used to find the points on a curve that meet a condition. To find the roots,
/// it searches between turning points. Unlike the formulas of ComplexMath.h, this stays exact when the
/// leading coefficient is almost 0.
class Polynomial
{
public:
    /// The coefficients start with the constant term.
    Polynomial(std::initializer_list<double> coefficients) : mCoefficients(coefficients) {}
    /// Returns one coordinate of a cubic Bezier segment, from that coordinate of its four points.
    static Polynomial OfBezier(double p0, double p1, double p2, double p3);

    double operator()(double x) const;
    Polynomial Derivative() const;
    Polynomial operator+(const Polynomial& other) const;
    Polynomial operator-(const Polynomial& other) const { return *this + other * Polynomial{-1}; }
    Polynomial operator*(const Polynomial& other) const;

    /// Returns the real roots from low to high in ascending order, each once. At a turning point or an end, a
    /// value within `slack` of 0 counts as 0. Returns no roots if the polynomial is 0 everywhere.
    std::vector<double> Roots(double low, double high, double slack) const;

private:
    double RootBetween(double low, double high) const;

    std::vector<double> mCoefficients;
};
