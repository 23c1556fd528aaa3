#pragma once

// Plain vectors and matrices, and roots of functions of one variable. Results are written to the last
// argument and returned, so that calls can be chained.

struct Point2
{
    double x, y;
    bool operator==(const Point2&) const = default;
};

struct Point3
{
    double x, y, z;
    bool operator==(const Point3&) const = default;
};

/// Stored row by row. Points are row vectors, multiplied from the left: the last row is the translation, the
/// last column the divisor.
struct Matrix3
{
    double element[3][3];
};

struct Matrix4
{
    double element[4][4];
};

double V2SquaredLength(const Point2& a);
double V2Length(const Point2& a);
double V2Dot(const Point2& a, const Point2& b);
double V2DistanceBetween2Points(const Point2& a, const Point2& b);
Point2& V2Negate(Point2& a);
/// A vector of length 0 stays unchanged, here and in V2Scale.
Point2& V2Normalize(Point2& a);
Point2& V2Scale(Point2& a, double newLength);
Point2& V2Add(const Point2& a, const Point2& b, Point2& c);
Point2& V2Sub(const Point2& a, const Point2& b, Point2& c);
Point2& V2Mul(const Point2& a, const Point2& b, Point2& result);
Point2& V2Lerp(const Point2& lo, const Point2& hi, Point2& result, double alpha);
Point2& V2Combine(const Point2& a, const Point2& b, Point2& result, double ca, double cb);
Point2& V2MakePerpendicular(const Point2& a, Point2& perpendicular);
Point2& V2MulPointByMatrix(Point2& p, const Matrix3& m);
Matrix3& V2MatMul(const Matrix3& a, const Matrix3& b, Matrix3& c);

double V3SquaredLength(const Point3& a);
double V3Length(const Point3& a);
double V3Dot(const Point3& a, const Point3& b);
double V3DistanceBetween2Points(const Point3& a, const Point3& b);
Point3& V3Negate(Point3& a);
Point3& V3Normalize(Point3& a);
Point3& V3Scale(Point3& a, double newLength);
Point3& V3Add(const Point3& a, const Point3& b, Point3& c);
Point3& V3Sub(const Point3& a, const Point3& b, Point3& c);
Point3& V3Mul(const Point3& a, const Point3& b, Point3& result);
Point3& V3Lerp(const Point3& lo, const Point3& hi, double alpha, Point3& result);
Point3& V3Combine(const Point3& a, const Point3& b, Point3& result, double ca, double cb);
Point3& V3Cross(const Point3& a, const Point3& b, Point3& c);
Point3& V3MulPointByMatrix(Point3& p, const Matrix4& m);
Matrix4& V3MatMul(const Matrix4& a, const Matrix4& b, Matrix4& c);

/// Returns 1 if an argument is negative.
int gcd(int u, int v);

/// Writes the real roots of a·x² + b·x + c, unsorted, and returns their number.
int quadraticRoots(double a, double b, double c, double roots[2]);

using Function = double (*)(double);

/// These two functions do one step toward a root of f.
double RegulaFalsi(Function f, double a, double b);
double NewtonRaphson(Function f, Function derivative, double x);
/// Returns a root between left and right, where f must have different signs. Stops after a hundred steps.
double findroot(double left, double right, double tolerance, Function f, Function derivative);
