/*
 * Brings angles into range, and converts between points on an ellipse and angles. Arc angles, as
 * from FPtToFAngle, are 0 at the top, whereas GetArcPt expects 0 at positive h, so CalcArcBBox
 * subtracts π/2 before calling it. For a rotated ellipse, the point is first rotated back, and the
 * ellipse is then treated as upright.
 */
#include "QuorCommon/TGAngles.h"

#include "QuorCommon/TGMatrix3x3.h"
#include "QuorCommon/Turns.h"

#include <limits>

namespace {

// Same result as subtracting 2π repeatedly, but fast for any angle. A whole number of turns becomes a full
// turn, not 0.
double WithoutSurplusTurns(double angle)
{
    if (!std::isfinite(angle))
        return 0;
    const double rest = std::fmod(angle, 2 * kPi);
    return rest == 0 ? std::copysign(2 * kPi, angle) : rest;
}

double ArcAngle(const TGPoint& point, const TGPoint& centre)
{
    double angle = ArcTan(point, centre) + kPi / 2;
    MakeAnglePositive(angle);
    return angle;
}

} // namespace

long double tan_(long double x)
{
    constexpr long double tolerance = 0x1p-52L;
    // Must come before the test for π/2, because multiples of π are also multiples of π/2 and
    // would give infinity.
    if (std::abs(std::fmod(x, static_cast<long double>(kPi))) <= tolerance)
        return 0;
    if (std::abs(std::fmod(x, static_cast<long double>(kPi / 2))) <= tolerance)
        return std::numeric_limits<long double>::infinity();
    return std::tan(x);
}

// After PinRAngle, adding one turn is enough. The result can be 2π itself: 4π becomes 2π, but −2π
// becomes 0.
void MakeAnglePositive(double& angle)
{
    PinRAngle(angle);
    if (angle < 0)
        angle += 2 * kPi;
}

void PinRAngle(double& angle)
{
    if (!(std::abs(angle) <= 2 * kPi)) // also true for NaN
        angle = WithoutSurplusTurns(angle);
}

// Replaces a sweep by the one that reaches the same end in the other direction: π/2 becomes −3π/2,
// and 0 becomes −2π.
void PinAngleRadians(double& sweep)
{
    sweep += sweep >= 0 ? -2 * kPi : 2 * kPi;
}

// Corrects by one period only, so the angle may be at most three half turns from 0. With a half
// turn of 180, 270 becomes −90.
void PinAngleToPeriod(double& angle, double halfTurn)
{
    if (angle > halfTurn)
        angle -= 2 * halfTurn;
    if (angle < -halfTurn)
        angle += 2 * halfTurn;
}

// Wraps x into the period from the smaller to the larger bound, which may be given in either
// order. Between 0 and 360, 370 becomes 10, and −10 becomes 350 because floor rounds down. An
// empty period would cause a division by zero.
double ReducePeriod(double x, double a, double b)
{
    const double low = std::min(a, b), period = std::max(a, b) - low;
    if (period == 0)
        return a;
    return low + (x - low) - std::floor((x - low) / period) * period;
}

// Reverses the direction of angles from −π to π: −π/2 becomes π/2, and π/2 becomes 3π/2. Zero and
// angles outside that range stay as they are.
double MacAngleToAngle(double x)
{
    if (x >= -kPi && x < 0)
        return -x;
    if (x > 0 && x <= kPi)
        return 2 * kPi - x;
    return x;
}

double FPtToFAngle(const TGRect& ellipse, TGPoint point)
{
    const TGPoint centre = ellipse.MidPt();
    const double rh = ellipse.Width() / 2, rv = ellipse.Height() / 2;
    // If the semiaxes are practically equal, the point is measured directly. Otherwise the ellipse
    // is mapped to a concentric circle first.
    if (std::abs(rh - rv) > 0x1p-11) {
        const double radius = std::min(rh, rv);
        point.Map(ellipse, TGRect(centre, radius, radius));
    }
    return ArcAngle(point, centre);
}

double RPtToRAngle(const TGRect& ellipse, TGPoint point)
{
    const double side = std::min(ellipse.Width(), ellipse.Height());
    // This square shares the top left corner, not the centre, so the angle is measured from the
    // centre of the square.
    const TGRect square(ellipse.TopLeft(), ellipse.TopLeft() + TGPoint(side, side));
    point.Map(ellipse, square);
    return ArcAngle(point, square.MidPt());
}

void FPtToFAngle(const TGRect& ellipse, const TGPoint& point, double& angle)
{
    angle = FPtToFAngle(ellipse, point);
}

void RPtToRAngle(const TGRect& ellipse, const TGPoint& point, double& angle)
{
    angle = RPtToRAngle(ellipse, point);
}

void GetArcAngle(TGPoint point, const TGRect& ellipse, double rotation, double& angle)
{
    // Has to come first, since FPtToFAngle knows nothing of the rotation. The point is a copy, so
    // the caller's one doesn't move.
    CalcUnRotArcPt(point, ellipse, rotation);
    angle = FPtToFAngle(ellipse, point);
}

void GetRArcAngle(TGPoint point, const TGRect& ellipse, double rotation, double& angle)
{
    CalcUnRotArcPt(point, ellipse, rotation);
    angle = RPtToRAngle(ellipse, point);
}

void CalcUnRotArcPt(TGPoint& point, const TGRect& ellipse, double rotation)
{
    point.Rotate(-rotation, ellipse.MidPt());
}

// The angle is the parameter of the ellipse: for semiaxes 2 and 1, π/2 gives the offset (0, 1).
// The rotation is applied after the scaling, about the centre.
TGPoint GetArcPt(const TGRect& ellipse, double a, double rotation)
{
    double sine, cosine;
    SinCos(a, sine, cosine);
    TGPoint offset(ellipse.Width() / 2 * cosine, ellipse.Height() / 2 * sine);
    if (rotation != 0)
        offset.Rotate(rotation);
    return ellipse.MidPt() + offset;
}

// Tests only the direction, not the distance from the ellipse. For start 6 and sweep 1, a point at
// 0.5 counts as 6.78, which is 0.78 past the start and thus inside.
bool InArcBounds(const TGRect& ellipse, double start, double sweep, const TGPoint& point)
{
    double from = start + std::min(sweep, 0.0);
    MakeAnglePositive(from);
    double angle = FPtToFAngle(ellipse, point);
    if (angle < from)
        angle += 2 * kPi;
    const double past = angle - from;
    // Due to rounding, the start itself can appear to be a full turn away.
    constexpr double kRounding = 1e-9;
    return std::abs(sweep) >= past || past > 2 * kPi - kRounding;
}

TGRect CalcArcBBox(const TGRect& ellipse, double start, double sweep, bool withCentre)
{
    double from = start - kPi / 2 + std::min(sweep, 0.0);
    // Moves the start into the range from 0 to 2π, as the fmod below would round a negative angle
    // toward 0 and skip a quarter.
    from -= std::floor(from / (2 * kPi)) * 2 * kPi;
    const double to = from + std::abs(sweep);

    TGRect bounds(GetArcPt(ellipse, from, 0), GetArcPt(ellipse, to, 0));
    if (withCentre)
        bounds.Include(ellipse.MidPt());

    // The extreme points of an ellipse are at multiples of π/2.
    double quarter = from - std::fmod(from, kPi / 2) + kPi / 2;
    // An arc from 7π/4 to 9π/4 passes 2π, so the rightmost point is added to its two ends. Four
    // steps are enough, as further ones would repeat the same points.
    for (int i = 0; i < 4 && to > quarter; ++i, quarter += kPi / 2)
        bounds.Include(GetArcPt(ellipse, quarter, 0));
    return bounds;
}
