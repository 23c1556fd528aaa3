#pragma once

#include "QuorCommon/TGAngles.h"

class TGObject;

// The angles of objects in degrees, and points on ellipses. PlaneAngles.h explains the three kinds of angles.
// Angles are not normalized: getters return what was set.

/// Arc angles; the sweep is positive clockwise.
double GetStartAngle(const TGObject& arc);
void SetStartAngle(double start, TGObject& arc);
double GetArcAngle(const TGObject& arc);
void SetArcAngle(double sweep, TGObject& arc);
/// Clockwise. Returns 0 for kinds of objects without rotation.
double GetRotAngle(const TGObject& object);
void SetRotAngle(double rotation, TGObject& object);

/// These also read and write the unrotated rectangle of the whole ellipse. The object must already be an arc.
void GetArcSangArcAngRect(const TGObject& arc, double& start, double& sweep, TGRect& ellipse);
void SetArcSangArcAngRectR(double start, double sweep, TGRect ellipse, TGObject& arc);
void GetArcPtsR(const TGObject& arc, TGPoint& start, TGPoint& end);
/// Replaces the ellipse with the bounds of the arc and its center.
void CalcArcBBoxDegR(TGRect& ellipse, double start, double sweep);

// On an ellipse, plane angles are measured on the circle that is stretched to form the ellipse.

TGPoint ArcPointsDegR(const TGRect& ellipse, double angle);
/// `rotation` is counterclockwise here, the opposite of an object's rotation.
TGPoint RtArcPointsDegR(const TGRect& ellipse, double rotation, double angle);
/// Returns the plane angle, 0 to 360, of the point on an arc or oval. The object's rotation is undone first.
double GetEllipticalAngle(TGPoint point, const TGObject& arc);
/// Whether a point on the ellipse of an arc is on the arc itself. Always true for a whole oval.
bool IsOnArc(TGPoint point, const TGObject& arc);
/// Finds the point at a plane angle, the reverse of GetEllipticalAngle. With `unscaled`, the distance is
/// measured on the circle, so half the width gives a point on the ellipse. Otherwise it is the true distance
/// from the center.
void CalcEllipticalPt(const TGObject& arc, double angle, double distance, bool unscaled, TGPoint& point);
