/*
 * Does arithmetic on plain two- and three-dimensional vectors and their matrices, and finds roots
 * of functions. The vector functions build their result completely before they assign it, so the
 * output may be the same object as an input. Lengths and normalizing rest on the dot product and
 * the scale functions. findroot combines the two single-step functions: it tries a Newton step and
 * falls back to the secant when that step leaves the interval.
 */
#include "Tessagramdb/Geometry/GGVecLib.h"

#include <cmath>
#include <numeric>

namespace {

template <int N, typename Matrix>
Matrix Product(const Matrix& a, const Matrix& b)
{
    // The sums need to start from zero. Collecting them in a local matrix lets the caller pass one
    // of the factors as the destination.
    Matrix c{};
    for (int i = 0; i < N; ++i) {
        for (int j = 0; j < N; ++j) {
            for (int k = 0; k < N; ++k)
                c.element[i][j] += a.element[i][k] * b.element[k][j];
        }
    }
    return c;
}

// Replaces a divisor of 0 by 1, so that a point whose divisor vanishes is left undivided instead
// of becoming infinite.
double OrOne(double divisor)
{
    return divisor == 0 ? 1 : divisor;
}

} // namespace

double V2SquaredLength(const Point2& a)
{
    return V2Dot(a, a);
}

double V2Length(const Point2& a)
{
    return std::sqrt(V2SquaredLength(a));
}

double V2Dot(const Point2& a, const Point2& b)
{
    return a.x * b.x + a.y * b.y;
}

double V2DistanceBetween2Points(const Point2& a, const Point2& b)
{
    Point2 difference;
    return V2Length(V2Sub(a, b, difference));
}

Point2& V2Negate(Point2& a)
{
    return a = {-a.x, -a.y};
}

Point2& V2Normalize(Point2& a)
{
    return V2Scale(a, 1);
}

Point2& V2Scale(Point2& a, double newLength)
{
    const double length = V2Length(a);
    // Scaling (3, 4) to length 10 divides by 5 and gives (6, 8). A negative new length reverses
    // the vector.
    return length == 0 ? a : a = {a.x * newLength / length, a.y * newLength / length};
}

Point2& V2Add(const Point2& a, const Point2& b, Point2& c)
{
    return c = {a.x + b.x, a.y + b.y};
}

Point2& V2Sub(const Point2& a, const Point2& b, Point2& c)
{
    return c = {a.x - b.x, a.y - b.y};
}

Point2& V2Mul(const Point2& a, const Point2& b, Point2& result)
{
    return result = {a.x * b.x, a.y * b.y};
}

Point2& V2Lerp(const Point2& lo, const Point2& hi, Point2& result, double alpha)
{
    // An alpha of 0 gives lo and 1 gives hi exactly; values outside that range extrapolate. In
    // V3Lerp, alpha comes before the result.
    return result = {std::lerp(lo.x, hi.x, alpha), std::lerp(lo.y, hi.y, alpha)};
}

Point2& V2Combine(const Point2& a, const Point2& b, Point2& result, double ca, double cb)
{
    return result = {ca * a.x + cb * b.x, ca * a.y + cb * b.y};
}

Point2& V2MakePerpendicular(const Point2& a, Point2& perpendicular)
{
    // A quarter turn that keeps the length: (3, 1) becomes (-1, 3), and their dot product is 0.
    return perpendicular = {-a.y, a.x};
}

Point2& V2MulPointByMatrix(Point2& p, const Matrix3& m)
{
    // Reads p by reference, so all columns must be evaluated before p is assigned.
    const auto column = [&](int j) {
        return p.x * m.element[0][j] + p.y * m.element[1][j] + m.element[2][j];
    };
    const double w = OrOne(column(2));
    return p = {column(0) / w, column(1) / w};
}

Matrix3& V2MatMul(const Matrix3& a, const Matrix3& b, Matrix3& c)
{
    // Since points are multiplied from the left, the product applies a first and then b.
    return c = Product<3>(a, b);
}

double V3SquaredLength(const Point3& a)
{
    return V3Dot(a, a);
}

double V3Length(const Point3& a)
{
    return std::sqrt(V3SquaredLength(a));
}

double V3Dot(const Point3& a, const Point3& b)
{
    return a.x * b.x + a.y * b.y + a.z * b.z;
}

double V3DistanceBetween2Points(const Point3& a, const Point3& b)
{
    Point3 difference;
    return V3Length(V3Sub(a, b, difference));
}

Point3& V3Negate(Point3& a)
{
    return a = {-a.x, -a.y, -a.z};
}

Point3& V3Normalize(Point3& a)
{
    return V3Scale(a, 1);
}

Point3& V3Scale(Point3& a, double newLength)
{
    const double length = V3Length(a);
    return length == 0 ? a
                       : a = {a.x * newLength / length, a.y * newLength / length, a.z * newLength / length};
}

Point3& V3Add(const Point3& a, const Point3& b, Point3& c)
{
    return c = {a.x + b.x, a.y + b.y, a.z + b.z};
}

Point3& V3Sub(const Point3& a, const Point3& b, Point3& c)
{
    return c = {a.x - b.x, a.y - b.y, a.z - b.z};
}

Point3& V3Mul(const Point3& a, const Point3& b, Point3& result)
{
    return result = {a.x * b.x, a.y * b.y, a.z * b.z};
}

Point3& V3Lerp(const Point3& lo, const Point3& hi, double alpha, Point3& result)
{
    return result = {std::lerp(lo.x, hi.x, alpha), std::lerp(lo.y, hi.y, alpha),
                     std::lerp(lo.z, hi.z, alpha)};
}

Point3& V3Combine(const Point3& a, const Point3& b, Point3& result, double ca, double cb)
{
    return result = {ca * a.x + cb * b.x, ca * a.y + cb * b.y, ca * a.z + cb * b.z};
}

Point3& V3Cross(const Point3& a, const Point3& b, Point3& c)
{
    return c = {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

Point3& V3MulPointByMatrix(Point3& p, const Matrix4& m)
{
    const auto column = [&](int j) {
        return p.x * m.element[0][j] + p.y * m.element[1][j] + p.z * m.element[2][j] + m.element[3][j];
    };
    const double w = OrOne(column(3));
    return p = {column(0) / w, column(1) / w, column(2) / w};
}

Matrix4& V3MatMul(const Matrix4& a, const Matrix4& b, Matrix4& c)
{
    return c = Product<4>(a, b);
}

int gcd(int u, int v)
{
    // std::gcd would use the absolute values, so negative arguments are caught first. If one
    // argument is 0 the result is the other, and 0 for two zeros.
    return u < 0 || v < 0 ? 1 : std::gcd(u, v);
}

int quadraticRoots(double a, double b, double c, double roots[2])
{
    roots[0] = roots[1] = 0;
    const double discriminant = b * b - 4 * a * c;
    if (discriminant < 0)
        return 0;
    // Adding numbers of the same sign loses no digits. The other root follows from the product of the roots.
    const double q = -0.5 * (b + std::copysign(std::sqrt(discriminant), b < 0 ? -1.0 : 1.0));
    // For x² - 3x + 2, q is -0.5 * (-3 - 1) = 2, which gives the roots 2 / 1 and 2 / 2. A double
    // root other than 0 is written and counted twice.
    int count = 0;
    if (a != 0)
        roots[count++] = q / a;
    // With a = 0, q is -b and this is the root -c / b of the linear equation. q is 0 if b and c
    // are both 0; a double root at 0 is then counted once.
    if (q != 0)
        roots[count++] = c / q;
    return count;
}

double RegulaFalsi(Function f, double a, double b)
{
    const double difference = f(b) - f(a);
    // The point where the line through both function values crosses zero. For x² - 2 between 1 and
    // 2 that is 2 - 1 * 2 / 3 = 4/3. A level line has no such point, so the middle is taken.
    return difference == 0 ? (a + b) / 2 : b - (b - a) * f(b) / difference;
}

double NewtonRaphson(Function f, Function derivative, double x)
{
    const double slope = derivative(x);
    // Where the function is flat, a step of 1 to the left avoids dividing by zero.
    return slope == 0 ? x - 1 : x - f(x) / slope;
}

double findroot(double left, double right, double tolerance, Function f, Function derivative)
{
    // The search starts at left, which must not be greater than right. The tolerance applies to
    // the value of f, not to the distance from the root.
    double x = left, lo = left, hi = right;
    for (int step = 0; step < 100 && std::abs(f(x)) > tolerance; ++step) {
        x = NewtonRaphson(f, derivative, x);
        // lo and hi keep different signs of f, so the secant between them crosses zero inside the
        // interval.
        if (x < lo || x > hi)
            x = RegulaFalsi(f, lo, hi);
        (f(lo) * f(x) > 0 ? lo : hi) = x;
    }
    return x;
}
