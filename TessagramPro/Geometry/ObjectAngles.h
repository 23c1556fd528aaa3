#pragma once

#include "QuorCommon/TGAngles.h"

class TGObject;

// The angles of objects in degrees, and points on ellipses. PlaneAngles.h tells the three kinds of angle.
// What is set is read back as it was given: nothing is normalised.

/// Arc angles; the sweep is positive clockwise.
double GetStartAngle(const TGObject& arc);
void SetStartAngle(double start, TGObject& arc);
double GetArcAngle(const TGObject& arc);
void SetArcAngle(double sweep, TGObject& arc);
/// Clockwise; 0 for the kinds that have none.
double GetRotAngle(const TGObject& object);
void SetRotAngle(double rotation, TGObject& object);

/// With the unrotated rectangle of the whole ellipse. The object is an arc already.
void GetArcSangArcAngRect(const TGObject& arc, double& start, double& sweep, TGRect& ellipse);
void SetArcSangArcAngRectR(double start, double sweep, TGRect ellipse, TGObject& arc);
void GetArcPtsR(const TGObject& arc, TGPoint& start, TGPoint& end);
/// The ellipse becomes the bounds of that arc of it, and of its centre.
void CalcArcBBoxDegR(TGRect& ellipse, double start, double sweep);

// On an ellipse a plane angle is that of the circle from which the ellipse is stretched.

TGPoint ArcPointsDegR(const TGRect& ellipse, double angle);
/// This rotation is counter-clockwise: minus that of an object.
TGPoint RtArcPointsDegR(const TGRect& ellipse, double rotation, double angle);
/// The plane angle, 0 to 360, under which an arc or oval sees the point, its rotation undone.
double GetEllipticalAngle(TGPoint point, const TGObject& arc);
/// The reverse. `unscaled` measures the distance on the circle, so that the half width gives a point of the
/// ellipse; otherwise it is the true distance from the centre.
void CalcEllipticalPt(const TGObject& arc, double angle, double distance, bool unscaled, TGPoint& point);
