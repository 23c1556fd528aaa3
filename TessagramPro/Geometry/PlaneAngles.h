#pragma once

#include "QuorCommon/TGAngles.h"

// The tools count angles in degrees, and know three kinds:
//
//   plane angle      0 to the right, growing counterclockwise on screen: all functions here
//   arc angle        0 at the top, growing clockwise: start and sweep of arc objects
//   object rotation  0 unrotated, growing clockwise
//
// So plane start = 90 − start angle, plane sweep = −sweep, and an object lies along the plane angle
// −rotation.

constexpr double sqr(double x)
{
    return x * x;
}
constexpr double HalfWay(double a, double b)
{
    return (a + b) / 2;
}
constexpr double Radians2Degrees(double radians)
{
    return RadToDeg(radians);
}
constexpr double Degrees2Radians(double degrees)
{
    return DegToRad(degrees);
}
constexpr double Inches2Points(double inches)
{
    return inches * 72;
}
constexpr double Millimeters2Points(double millimeters)
{
    return millimeters * 2.834645669291339;
}

/// Exact for multiples of 90 degrees, so that horizontal and vertical lines stay exact.
void SinCosDegR(double& sine, double& cosine, double degrees);

/// Returns the same direction as 0 to 360. Positive multiples of 360 give 360; infinity and NaN give 0.
double Zeroto360(double angle);
/// The smaller angle between two directions, and the direction that bisects it.
double IncludedAngle(double a, double b);
double BisectAngle(double a, double b);
/// Return the angle from a to b: GetDeltaAngle the shorter way, −180 to 180; SwingAngle counterclockwise,
/// from 0 to below 360.
double GetDeltaAngle(double a, double b);
double SwingAngle(double a, double b);
/// Returns the angle as the user sees it: −180 to 180.
constexpr double PlanAngToDisplay(double angle)
{
    return angle > 180 ? angle - 360 : angle;
}
/// Mirrors the direction left to right. Returns 0 to 360.
double FlipAngleAboutVertAxis(double angle);

bool AngleVertical(double angle);   // ±90, ±270
bool AngleHorizontal(double angle); // 0, ±180; not 360
/// Whether the angle lies on the arc, both ends included.
bool AnginArc(double start, double sweep, double angle);

/// Convert between the sweep of a circular arc and the length along the arc (not of its chord).
double CalcChordLength(double diameter, double sweep);
double ChordLengthToAngle(double diameter, double length);
constexpr double CircumfrenceCircle(double radius)
{
    return 2 * std::numbers::pi * radius;
}

/// Return the direction from a to b: GetAngle as 0 to 360, RRArcTan as −90 to 270. If both points are equal,
/// it is straight down.
double GetAngle(const TGPoint& a, const TGPoint& b);
double RRArcTan(const TGPoint& a, const TGPoint& b);
/// Returns the rotation of an object that lies along a–b.
double GetMAngle(const TGPoint& a, const TGPoint& b);
/// Returns the direction clockwise, −90 to 270, as CalcRadialPt and IntxPtsAndAng expect it.
double CalcAngle(const TGPoint& a, const TGPoint& b);
/// Whether, seen from p, b lies counterclockwise of a or in the same direction.
bool GetDirection(const TGPoint& p, const TGPoint& a, const TGPoint& b);

/// Finds the side of a measured line on which its read-out is shown.
void GetBalloonPositionForLine(const TGPoint& a, const TGPoint& b, bool& side, bool& leftward);
