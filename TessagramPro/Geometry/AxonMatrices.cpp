#include "TessagramPro/Geometry/AxonMatrices.h"

#include "TessagramPro/Geometry/FernPoints.h"

namespace {

constexpr double kSteepestShear = 85;
constexpr double kSteepestAxialShear = 89.5;
constexpr double kFlatRadius = 0.00001;

double Tan(double degrees)
{
    return std::tan(DegToRad(degrees));
}

double Cos(double degrees)
{
    return std::cos(DegToRad(degrees));
}

/// Keeps the determinant away from 0. Angles that add up to 90 would collapse the plane into a line, and no
/// inverse could undo that.
double OffZero(double determinant)
{
    return std::copysign(std::max(std::abs(determinant), 1e-6), determinant);
}

void SetUpPair(bool useCos, double angle1, double angle2, aTransMatrix& matrix, aTransMatrix& inverse)
{
    const double m10 = Tan(-angle1), m01 = Tan(-angle2), determinant = OffZero(1 - m01 * m10);
    const double scaleH = useCos ? Cos(angle2) : 1, scaleV = useCos ? Cos(angle1) : 1;
    matrix = {1, m01, m10, 1, angle1, angle2, scaleH, scaleV, matrix.about, useCos};
    inverse = {1 / determinant, -m01 / determinant, -m10 / determinant, 1 / determinant, -angle1,
               -angle2,         1 / scaleH,         1 / scaleV,         inverse.about,   useCos};
}

} // namespace

void aTransMatrix::Shear(TGPoint& point) const
{
    const TGPoint arm = point - about;
    point = about + TGPoint(m00 * arm.h + m10 * arm.v, m01 * arm.h + m11 * arm.v);
}

void aTransMatrix::Scale(TGPoint& point) const
{
    ScalePtAbout(point, scaleH, scaleV, about);
}

void DoSetUpShearMatrix(bool useCos, double angle1, double angle2, aTransMatrix& matrix,
                        aTransMatrix& inverse)
{
    SetUpPair(useCos, std::clamp(angle1, -kSteepestShear, kSteepestShear),
              std::clamp(angle2, -kSteepestShear, kSteepestShear), matrix, inverse);
}

void DoSetUpAxialShearMatrix(double angle, aTransMatrix& matrix, aTransMatrix& inverse)
{
    SetUpPair(false, std::clamp(angle, -kSteepestAxialShear, kSteepestAxialShear), 0, matrix, inverse);
}

void AxScaleMatrix(double sh, double sv, aTransMatrix& matrix, aTransMatrix& inverse)
{
    matrix.axScaleH = sh;
    matrix.axScaleV = sv;
    matrix.scaleH *= sh;
    matrix.scaleV *= sv;
    inverse.axScaleH = 1 / sh;
    inverse.axScaleV = 1 / sv;
    inverse.scaleH = 1 / matrix.scaleH;
    inverse.scaleV = 1 / matrix.scaleV;
}

void GetAxonScales(double angle1, double angle2, double& first, double& second, double& upright)
{
    const double t1 = Tan(std::abs(angle1)), t2 = Tan(std::abs(angle2));
    const double turn = std::atan2(std::sqrt(t1), std::sqrt(t2));
    const double sineSquared = sqr(std::sin(turn)), cosineSquared = sqr(std::cos(turn));
    first = std::sqrt(sineSquared * t1 * t2 + cosineSquared);
    second = std::sqrt(cosineSquared * t1 * t2 + sineSquared);
    upright = std::sqrt(std::max(1 - t1 * t2, 0.0));
}

void ShearEllipse(double angle1, double angle2, bool useCos, bool mirror, double& rx, double& ry,
                  double& rotation)
{
    if (rx <= kFlatRadius || ry <= kFlatRadius) {
        rx = ry = rotation = 0;
        return;
    }
    // With y pointing up, the new point (x, y) corresponds to the old point x·fromX + y·fromY.
    const double c1 = useCos ? Cos(angle1) : 1, c2 = useCos ? Cos(angle2) : 1;
    const double k1 = Tan(angle1) * c1, k2 = Tan(angle2) * c2, determinant = OffZero(c1 * c2 - k1 * k2);
    TGPoint fromX = mirror ? TGPoint(c2, k2) : TGPoint(c1, -k2) / determinant;
    TGPoint fromY = mirror ? TGPoint(k1, c1) : TGPoint(-k1, c2) / determinant;

    // Measured where the old ellipse is the unit circle, these vectors give the new ellipse as q·x² +
    // cross·x·y + p·y² = 1.
    for (TGPoint* source : {&fromX, &fromY}) {
        source->Rotate(-DegToRad(rotation));
        *source /= TGPoint(rx, ry);
    }
    const double q = fromX.LengthSquared(), p = fromY.LengthSquared(), cross = 2 * fromX.Dot(fromY);
    const double largest = (q + p + std::hypot(cross, q - p)) / 2;
    // The longer half axis is computed from the area, since a difference would lose precision for a thin
    // ellipse.
    const double shorter = 1 / std::sqrt(largest), longer = std::sqrt(largest) / std::abs(fromX.Cross(fromY));
    rotation = cross == 0 ? 0 : RadToDeg(std::atan(cross / (q - p))) / 2;
    rx = q >= p ? shorter : longer;
    ry = q >= p ? longer : shorter;
}
