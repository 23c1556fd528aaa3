// Nothing in the program calls this.

#pragma once

#include <complex>

// Equations of degree two to four with a leading coefficient of 1, solved in closed form. A real root has an
// imaginary part of exactly 0.

using Complex = std::complex<double>;

/// x² + a·x + b = 0; the larger root first.
void SolveQuadraticEquation(double a, double b, Complex& r1, Complex& r2);
/// x³ + a·x² + b·x + c = 0; r1 is real.
void SolveCubicEquation(double a, double b, double c, Complex& r1, Complex& r2, Complex& r3);
/// x⁴ + a·x³ + b·x² + c·x + d = 0.
void SolveQuarticEquation(double a, double b, double c, double d, Complex& r1, Complex& r2, Complex& r3,
                          Complex& r4);

inline double CubeRoot(double x)
{
    return std::cbrt(x);
}
inline void GetComplexSqrt(Complex& root, Complex z)
{
    root = std::sqrt(z);
}
