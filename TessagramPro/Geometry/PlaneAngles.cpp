/*
 * Calculates with angles in degrees and finds the direction from one point to another. Directions
 * come from DirectionOf, and GetAngle brings them into the range of Zeroto360. That function
 * returns 0 or 360 for the same direction, so code that compares its results must allow for both,
 * as SwingAngle does.
 */
#include "TessagramPro/Geometry/PlaneAngles.h"

namespace {

constexpr double kSameAngle = 0.001;

bool HasMagnitude(double angle, double magnitude)
{
    return std::abs(std::abs(angle) - magnitude) < kSameAngle;
}

/// Returns the direction of a vector whose second coordinate points toward 90.
double DirectionOf(double along, double across)
{
    if (along == 0)
        return across > 0 ? 90 : -90;
    // The arctangent covers only the right half, −90 to 90, so a vector to the left needs half a
    // turn more: (−1, 1) gives −45 + 180 = 135.
    return RadToDeg(std::atan(across / along)) + (along < 0 ? 180 : 0);
}

} // namespace

void SinCosDegR(double& sine, double& cosine, double degrees)
{
    const double angle = std::remainder(degrees, 360);
    // The remainder is −180 for 540 but 180 for 180; both must give the same result.
    SinCos(DegToRad(angle == -180 ? 180 : angle), sine, cosine);
}

double Zeroto360(double angle)
{
    if (!std::isfinite(angle))
        return 0;
    const double rest = std::fmod(angle, 360);
    if (rest == 0)
        return angle > 0 ? 360 : 0;
    return rest < 0 ? rest + 360 : rest;
}

double IncludedAngle(double a, double b)
{
    const double apart = std::abs(b - a);
    return apart > 180 ? 360 - apart : apart;
}

double BisectAngle(double a, double b)
{
    const double half = IncludedAngle(a, b) / 2;
    // 350 and 10 are 340 apart, so half is 10 and the bisector is 10 − 10 = 0, below the smaller
    // angle.
    return Zeroto360(std::min(a, b) + (std::abs(b - a) >= 180 ? -half : half));
}

double GetDeltaAngle(double a, double b)
{
    if (!std::isfinite(b - a))
        return 0;
    const double turn = std::fmod(b - a, 360);
    // From 10 to 350, the turn of 340 becomes −20. Half a turn keeps its sign, so both 180 and
    // −180 can result.
    return std::abs(turn) > 180 ? turn - std::copysign(360, turn) : turn;
}

double SwingAngle(double a, double b)
{
    const double swing = Zeroto360(b - a);
    return swing == 360 ? 0 : swing;
}

double FlipAngleAboutVertAxis(double angle)
{
    const double direction = Zeroto360(angle);
    return (direction <= 180 ? 180 : 540) - direction;
}

bool AngleVertical(double angle)
{
    return HasMagnitude(angle, 90) || HasMagnitude(angle, 270);
}

bool AngleHorizontal(double angle)
{
    return HasMagnitude(angle, 0) || HasMagnitude(angle, 180);
}

bool AnginArc(double start, double sweep, double angle)
{
    // A negative sweep becomes a positive one from the other end: start 30 and sweep −60 cover 330
    // to 390, where an angle of 10 is found as 370.
    const double from = Zeroto360(sweep < 0 ? Zeroto360(start) + sweep : start);
    const auto covers = [&](double a) { return from <= a && a <= from + std::abs(sweep); };
    return covers(angle) || covers(angle + 360);
}

double CalcChordLength(double diameter, double sweep)
{
    return std::numbers::pi * diameter * std::abs(sweep) / 360;
}

double ChordLengthToAngle(double diameter, double length)
{
    return 360 * length / (std::numbers::pi * diameter);
}

double GetAngle(const TGPoint& a, const TGPoint& b)
{
    return Zeroto360(RRArcTan(a, b));
}

double RRArcTan(const TGPoint& a, const TGPoint& b)
{
    // v grows downward, so its difference is reversed here; CalcAngle does not reverse it and thus
    // counts clockwise.
    return DirectionOf(b.h - a.h, a.v - b.v);
}

double GetMAngle(const TGPoint& a, const TGPoint& b)
{
    return -RRArcTan(a, b);
}

double CalcAngle(const TGPoint& a, const TGPoint& b)
{
    return DirectionOf(b.h - a.h, b.v - a.v);
}

bool GetDirection(const TGPoint& p, const TGPoint& a, const TGPoint& b)
{
    return GetDeltaAngle(GetAngle(p, a), GetAngle(p, b)) >= 0;
}

void GetBalloonPositionForLine(const TGPoint& a, const TGPoint& b, bool& side, bool& leftward)
{
    // The side changes ten degrees away from horizontal, so that it does not flicker along a horizontal line.
    leftward = a.h > b.h;
    const double angle = GetAngle(a, b);
    // `side` is true for a rising or level line and becomes false once it drops by ten degrees, at
    // 190 to the left or 350 to the right.
    side = leftward ? GetDeltaAngle(angle, 190) > 0 : GetDeltaAngle(angle, 350) < 0;
}
