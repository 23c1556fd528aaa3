/*
 * Translates between the radians that objects store and the degrees that the tools use, and
 * computes points and angles on ellipses. Elliptical angles run the other way from the stored arc
 * angles and start a quarter turn apart, so code that mixes them has to convert with 90 − angle.
 */
#include "TessagramPro/Geometry/ObjectAngles.h"

#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "Tessagramdb/Geometry/ArcSpan.h"
#include "Tessagramdb/Object/TGObject.h"

double GetStartAngle(const TGObject& arc)
{
    return RadToDeg(arc.StartAngle());
}

void SetStartAngle(double start, TGObject& arc)
{
    arc.SetStartAngle(DegToRad(start));
}

double GetArcAngle(const TGObject& arc)
{
    return RadToDeg(arc.ArcAngle());
}

void SetArcAngle(double sweep, TGObject& arc)
{
    arc.SetArcAngle(DegToRad(sweep));
}

double GetRotAngle(const TGObject& object)
{
    return RadToDeg(object.RotationAngle());
}

void SetRotAngle(double rotation, TGObject& object)
{
    object.SetRotationAngle(DegToRad(rotation));
}

void GetArcSangArcAngRect(const TGObject& arc, double& start, double& sweep, TGRect& ellipse)
{
    start = GetStartAngle(arc);
    sweep = GetArcAngle(arc);
    ellipse = arc.UnRtRect();
}

void SetArcSangArcAngRectR(double start, double sweep, TGRect ellipse, TGObject& arc)
{
    SetStartAngle(start, arc);
    SetArcAngle(sweep, arc);
    arc.SetUnRtRect(ellipse);
}

void GetArcPtsR(const TGObject& arc, TGPoint& start, TGPoint& end)
{
    arc.GetArcPoints(start, end);
}

void CalcArcBBoxDegR(TGRect& ellipse, double start, double sweep)
{
    ellipse = CalcArcBBox(ellipse, DegToRad(start), DegToRad(sweep), true);
}

TGPoint ArcPointsDegR(const TGRect& ellipse, double angle)
{
    // A radius of 0.5 times the size gives half the width and half the height. The angle is
    // applied before this stretching, so on a wide ellipse 45° does not lie on the diagonal.
    return ellipse.MidPt() + RadialPt({}, angle, 0.5) * ellipse.Size();
}

TGPoint RtArcPointsDegR(const TGRect& ellipse, double rotation, double angle)
{
    TGPoint point = ArcPointsDegR(ellipse, angle);
    RotatePtAbout(point, rotation, ellipse.MidPt());
    return point;
}

double GetEllipticalAngle(TGPoint point, const TGObject& arc)
{
    return Zeroto360(90 - RadToDeg(ArcAngleOf(arc, point)));
}

bool IsOnArc(TGPoint point, const TGObject& arc)
{
    // Anything but an arc counts as a whole ellipse. A start of 0 with a sweep of 90 becomes 90
    // with −90, so a point at arc angle 30, which is 60 here, lies within.
    return !arc.WhatObjInSet(TGObjectType::arc, TGObjectType::rtArc) ||
           AnginArc(90 - GetStartAngle(arc), -GetArcAngle(arc), GetEllipticalAngle(point, arc));
}

void CalcEllipticalPt(const TGObject& arc, double angle, double distance, bool unscaled, TGPoint& point)
{
    const TGRect ellipse = arc.UnRtRect();
    TGPoint arm = RadialPt({}, angle, 1);
    // Avoids a division by 0 for an ellipse without width.
    if (ellipse.Width() != 0)
        arm.v *= ellipse.Height() / ellipse.Width();
    // With `unscaled`, a distance of half the width lands on the ellipse. For 40 by 20 and a
    // distance of 20, the vertical arm is then 10 long, otherwise 20.
    point = ellipse.MidPt() + (unscaled ? arm : arm.Normalized()) * distance;
    RotatePtAbout(point, -GetRotAngle(arc), ellipse.MidPt());
}
