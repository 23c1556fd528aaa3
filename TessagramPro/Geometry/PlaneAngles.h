#pragma once

#include "QuorCommon/TGAngles.h"

// The tools count angles in degrees, and know three kinds:
//
//   plane angle      0 to the right, growing counter-clockwise on screen: all functions here
//   arc angle        0 at the top, growing clockwise: start and sweep of arc objects
//   object rotation  0 unturned, growing clockwise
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

/// Exact at every quarter turn, so that what is level or upright stays so.
void SinCosDegR(double& sine, double& cosine, double degrees);

/// The same direction from 0 to 360. Positive whole turns give 360; what is not finite gives 0.
double Zeroto360(double angle);
/// The smaller angle between two directions, and the direction that halves it.
double IncludedAngle(double a, double b);
double BisectAngle(double a, double b);
/// The turn from a to b: the short way, −180 to 180; counter-clockwise, from 0 to below 360.
double GetDeltaAngle(double a, double b);
double SwingAngle(double a, double b);
/// As a person reads it: −180 to 180.
constexpr double PlanAngToDisplay(double angle)
{
    return angle > 180 ? angle - 360 : angle;
}
/// Left becomes right; 0 to 360.
double FlipAngleAboutVertAxis(double angle);

bool AngleVertical(double angle);   // ±90, ±270
bool AngleHorizontal(double angle); // 0, ±180; not 360
/// Whether the angle lies on the arc, both ends included.
bool AnginArc(double start, double sweep, double angle);

/// The length along a circle's arc, and the way back.
double CalcChordLength(double diameter, double sweep);
double ChordLengthToAngle(double diameter, double length);
constexpr double CircumfrenceCircle(double radius)
{
    return 2 * std::numbers::pi * radius;
}

/// The direction from a to b: 0 to 360, and −90 to 270. From a point to itself it is straight down.
double GetAngle(const TGPoint& a, const TGPoint& b);
double RRArcTan(const TGPoint& a, const TGPoint& b);
/// The rotation of an object that lies along a–b.
double GetMAngle(const TGPoint& a, const TGPoint& b);
/// The direction counted clockwise, −90 to 270, as CalcRadialPt and IntxPtsAndAng take it.
double CalcAngle(const TGPoint& a, const TGPoint& b);
/// Whether, seen from p, b lies counter-clockwise of a or in the same direction.
bool GetDirection(const TGPoint& p, const TGPoint& a, const TGPoint& b);

/// On which side of a measured line its read-out stands.
void GetBalloonPositionForLine(const TGPoint& a, const TGPoint& b, bool& side, bool& leftward);
