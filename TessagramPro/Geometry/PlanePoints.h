#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

class TGDB;

// Functions to place, rotate and compare single points. Angles are plane angles (PlaneAngles.h).

/// Returns the point at that direction and distance from the center. CalcRadialPt counts clockwise.
TGPoint RadialPt(const TGPoint& centre, double angle, double radius);
TGPoint RadialPtWTRadians(const TGPoint& centre, double radians, double radius);
TGPoint CalcRadialPt(const TGPoint& centre, double angle, double radius);

/// Rotates counterclockwise on screen, opposite to RotateTheObj.
void RotatePtAbout(TGPoint& p, double angle, TGPoint centre);
void RotatePtAboutFWRadians(TGPoint& p, double radians, TGPoint centre);
constexpr TGPoint RotatePtMinus90(const TGPoint& centre, TGPoint p)
{
    return {centre.h - (p.v - centre.v), centre.v + (p.h - centre.h)};
}
constexpr void RotateMinus90(const TGPoint& centre, TGPoint& p)
{
    p = RotatePtMinus90(centre, p);
}

constexpr void ScalePtAbout(TGPoint& p, double sh, double sv, const TGPoint& centre)
{
    p = centre + (p - centre) * TGPoint(sh, sv);
}
/// Moves c by the distance from a to b.
constexpr void OffsetPtRelative(const TGPoint& a, const TGPoint& b, const TGPoint& c, TGPoint& out)
{
    out = c + (b - a);
}

/// Finds the foot of the perpendicular from p: onto the line a–b, or onto the line through q at that angle.
constexpr TGPoint FernPerpendicularPt(const TGPoint& p, const TGPoint& a, const TGPoint& b)
{
    return PerpendicularPt(a, b, p);
}
void GetPerpendPt(const TGPoint& p, const TGPoint& q, double angle, TGPoint& out);

/// Reflections: through a point, across the line a–b, of one coordinate, through the origin.
constexpr void MirrorPt(const TGPoint& p, TGPoint centre, TGPoint& out)
{
    out = centre * 2 - p;
}
constexpr TGPoint MirrorPtAboutLine(const TGPoint& p, const TGPoint& a, const TGPoint& b)
{
    return PerpendicularPt(a, b, p) * 2 - p;
}
constexpr void MirrorThePt(TGPoint& p, const TGPoint& a, const TGPoint& b)
{
    p = MirrorPtAboutLine(p, a, b);
}
constexpr double MirrorY(double y, double axis)
{
    return 2 * axis - y;
}
constexpr TGPoint MirPt(TGPoint p)
{
    return {-p.h, -p.v};
}

constexpr TGPoint CDMidPt(const TGPoint& a, const TGPoint& b)
{
    return (a + b) / 2;
}
/// Divides a–b into equal parts, and finds the end of the first one.
constexpr void FractLine(TGPoint a, TGPoint b, double parts, TGPoint& out)
{
    out = a + (b - a) / parts;
}
/// Sets a position outside the drawing, for a point that has none yet.
constexpr void BozoPt(TGPoint& p)
{
    p = {-100, -100};
}

void TruncatePoint(TGPoint& p);
void TruncatePoint(QPointF& p);
void CenterOnPixel(TGPoint& p);
void CenterOnPixel(QPointF& p);
constexpr QPointF CDtoNSPoint(const TGPoint& p)
{
    return p;
}
constexpr TGPoint NStoCDPoint(const QPointF& p)
{
    return p;
}
constexpr void OffsetNSPoint(QPointF& p, double dx, double dy)
{
    p += QPointF(dx, dy);
}

/// Whether both coordinates differ by at most 2 drawing units, at any zoom. For geometry.
bool SimilarPt(const TGPtr<TGDB>& db, const TGPoint& a, const TGPoint& b);
bool AllSimilarRPts(const TGPtr<TGDB>& db, TGPoint a, TGPoint b, TGPoint c, TGPoint d);
/// Whether both coordinates differ by at most 2 pixels, and at most 2 drawing units. For mouse gestures, such
/// as to tell a click from a drag.
bool SimilarOnScreen(const TGPtr<TGDB>& db, const TGPoint& a, const TGPoint& b);
bool NearlyEqualPt(const TGPoint& a, const TGPoint& b); // 0.0072 apart at most
bool AlmostEqualPt(const TGPoint& a, const TGPoint& b); // both coordinates within 0.00005

/// Return a or b, depending on the distance from p. If both are equally far, returns b.
TGPoint NearestPt(const TGPoint& p, const TGPoint& a, const TGPoint& b);
TGPoint FarthestPt(const TGPoint& p, const TGPoint& a, const TGPoint& b);
void GetNearestPt(const TGPoint& p, const TGPoint& a, const TGPoint& b, TGPoint& out);
void GetFarthestPt(const TGPoint& p, const TGPoint& a, const TGPoint& b, TGPoint& out);

/// Finds the step between count − 1 evenly spaced values, which run from t1 to t2 of the way from a to b.
/// `first` is one step before the first of these values.
void CalcBlendNbr(double a, double b, short count, double t1, double t2, double& first, double& step);
void CalcBlendPts(const TGPoint& a, const TGPoint& b, short count, double t1, double t2, TGPoint& first,
                  double& stepH, double& stepV);
void CalcBlendPts(const TGPoint& a, const TGPoint& b, short count, double t1, double t2, TGPoint& first,
                  TGPoint& step);
