#pragma once

#include "QuorCommon/TGRect.h"

#include <numbers>

// Angles in radians, and ellipses given by their bounding rectangle. An ellipse's points are named in two
// ways: by the parametric angle of GetArcPt, 0 toward growing h and π/2 toward growing v, and by the arc
// angle of all others, which is π/2 more and lies in [0, 2π]: 0 at the top, π/2 at the right. A rotation
// turns the ellipse about its centre.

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

/// 0 at the multiples of π and infinite midway between them.
long double tan_(long double x);

inline double ArcSin(double x)
{
    return std::asin(x);
}

/// A cosine that rounding took just past ±1 still has its angle.
inline double ArcCos(double x)
{
    return std::acos(std::clamp(x, -1.0, 1.0));
}

/// The angle of the vector from q to p.
inline double ArcTan(const TGPoint& p, const TGPoint& q)
{
    return (p - q).Angle();
}

void MakeAnglePositive(double& angle);                 // the same direction in [0, 2π]
void PinRAngle(double& angle);                         // in [−2π, 2π]
void PinAngleRadians(double& sweep);                   // to the same end the other way round
void PinAngleToPeriod(double& angle, double halfTurn); // one period at most toward [−halfTurn, halfTurn]

/// x moved by whole periods into the range from the smaller of a and b up to the larger.
double ReducePeriod(double x, double a, double b);

double MacAngleToAngle(double x);

double FPtToFAngle(const TGRect& ellipse, TGPoint point);
double RPtToRAngle(const TGRect& ellipse, TGPoint point);
void FPtToFAngle(const TGRect& ellipse, const TGPoint& point, double& angle);
void RPtToRAngle(const TGRect& ellipse, const TGPoint& point, double& angle);
void GetArcAngle(TGPoint point, const TGRect& ellipse, double rotation, double& angle);
void GetRArcAngle(TGPoint point, const TGRect& ellipse, double rotation, double& angle);

/// Turns a point back, to where it lies on the ellipse before its rotation.
void CalcUnRotArcPt(TGPoint& point, const TGRect& ellipse, double rotation);

/// The point at a parametric angle.
TGPoint GetArcPt(const TGRect& ellipse, double a, double rotation);

bool InArcBounds(const TGRect& ellipse, double start, double sweep, const TGPoint& point);
TGRect CalcArcBBox(const TGRect& ellipse, double start, double sweep, bool withCentre);
