#pragma once

#include "QuorCommon/TGRect.h"

#include <numbers>

// Angles are in radians, and ellipses are given by their bounding rectangle. There are two kinds of angle for
// a point on an ellipse. The parametric angle of GetArcPt is 0 in the direction of positive h and π/2 in that
// of positive v. The arc angle of all other functions is larger by π/2 and in [0, 2π]: 0 at the top, π/2 at
// the right. `rotation` rotates the ellipse around its center.

constexpr double DegToRad(double degrees)
{
    return degrees * std::numbers::pi / 180;
}

constexpr double RadToDeg(double radians)
{
    return radians * 180 / std::numbers::pi;
}

/// Exact at 0, π and ±π/2.
inline void SinCos(double x, double& sine, double& cosine)
{
    constexpr double pi = std::numbers::pi;
    if (x == 0 || x == pi) {
        sine = 0;
        cosine = x == 0 ? 1 : -1;
    } else if (std::abs(x) == pi / 2) {
        sine = x > 0 ? 1 : -1;
        cosine = 0;
    } else {
        sine = std::sin(x);
        cosine = std::cos(x);
    }
}

/// 0 at multiples of π, and infinite halfway between them.
long double tan_(long double x);

inline double ArcSin(double x)
{
    return std::asin(x);
}

/// Also accepts a cosine that rounding has moved slightly beyond ±1.
inline double ArcCos(double x)
{
    return std::acos(std::clamp(x, -1.0, 1.0));
}

/// The angle of the vector from q to p.
inline double ArcTan(const TGPoint& p, const TGPoint& q)
{
    return (p - q).Angle();
}

void MakeAnglePositive(double& angle); // same direction, in [0, 2π]
void PinRAngle(double& angle);         // same direction, in [−2π, 2π]
void PinAngleRadians(double& sweep);   // reaches the same end in the other direction
// moves it at most one period toward [−halfTurn, halfTurn]
void PinAngleToPeriod(double& angle, double halfTurn);

/// Moves x by whole periods into the range between a and b, which is one period long.
double ReducePeriod(double x, double a, double b);

double MacAngleToAngle(double x);

double FPtToFAngle(const TGRect& ellipse, TGPoint point);
double RPtToRAngle(const TGRect& ellipse, TGPoint point);
void FPtToFAngle(const TGRect& ellipse, const TGPoint& point, double& angle);
void RPtToRAngle(const TGRect& ellipse, const TGPoint& point, double& angle);
void GetArcAngle(TGPoint point, const TGRect& ellipse, double rotation, double& angle);
void GetRArcAngle(TGPoint point, const TGRect& ellipse, double rotation, double& angle);

/// Rotates a point back to its position on the unrotated ellipse.
void CalcUnRotArcPt(TGPoint& point, const TGRect& ellipse, double rotation);

/// The point at a parametric angle.
TGPoint GetArcPt(const TGRect& ellipse, double a, double rotation);

bool InArcBounds(const TGRect& ellipse, double start, double sweep, const TGPoint& point);
TGRect CalcArcBBox(const TGRect& ellipse, double start, double sweep, bool withCentre);
