#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGRect.h"

/// Circles and arcs through given points, and pairs of parallel lines. A circle or an ellipse is given by its
/// bounding rectangle. Unless stated otherwise, angles increase from the direction of positive h toward that
/// of positive v.

TGRect RadiusCircle(const TGPoint& centre, const TGPoint& point);
void RadiusCircle(const TGPoint& centre, const TGPoint& point, TGRect& circle);
TGRect DiameterCircle(const TGPoint& p1, const TGPoint& p2);
void DiameterCircle(const TGPoint& p1, const TGPoint& p2, TGRect& circle);

/// The circle through three points. If they are on one line, the circle with the diameter p1–p3.
void Pt3Circle(const TGPoint& p1, const TGPoint& p2, const TGPoint& p3, TGRect& circle);
/// The arc from p1 through p2 to p3. Pt3ArcRad returns its start as an arc angle, which is 0 at the top (see
/// FPtToFAngle).
void Pt3Arc(const TGPoint& p1, const TGPoint& p2, const TGPoint& p3, TGRect& circle, double& start,
            double& sweep);
void Pt3ArcRad(const TGPoint& p1, const TGPoint& p2, const TGPoint& p3, TGRect& circle, double& start,
               double& sweep);

/// The angle of a point on the ellipse, from 0 to 2π.
double PtToAngle(const TGRect& rectangle, const TGPoint& point);
/// Whether the angle is on the arc, including both ends.
bool AngOnArc(double sweep, double start, double angle);
/// The sweep, +π or −π, of a half circle from line 2 to the point that bulges toward the nearer end of line
/// 1.
double CalcSweepAng(const TGPoint& point, const TGLine& line1, const TGLine& line2);

/// Center and semiaxes of the ellipse in the rectangle.
void FRectCenter(const TGRect& rectangle, TGPoint& centre, double& rh, double& rv);
/// The number of cubic curves of equal sweep that represent a quarter circle without measurable deviation.
/// The radius is the one on paper, in points.
int CubicsOfQuarterTurn(double radius);
/// Whether width and height differ by less than the tolerance.
bool IsTrueCircle(const TGRect& rectangle, double tolerance = 0.01);

/// Moves the point with the transformation that maps the rectangle `from` to the rectangle `to`.
void MapTPt(const TGRect& from, const TGRect& to, TGPoint& point);
/// Moves the point onto the horizontal or vertical line through the anchor, whichever is nearer.
void ConstrainToAxis(const TGPoint& anchor, TGPoint& point);

/// HitTest: whether the point is within the tolerance of the segment a–b. InFptBounds: whether it is within
/// the tolerance of the rectangle with the corners a and b.
bool HitTest(const TGPoint& a, const TGPoint& b, const TGPoint& point, double tolerance);
bool InFptBounds(const TGPoint& a, const TGPoint& b, const TGPoint& point, double tolerance);

/// Finds the intersection of the infinite lines a1–a2 and b1–b2. Returns false if they are parallel or a line
/// has no length.
bool InterSectionReal(const TGPoint& a1, const TGPoint& a2, const TGPoint& b1, const TGPoint& b2,
                      TGPoint& crossing);

bool Vertical(const TGLine& line);
/// Makes both lines run from left to right, or toward positive v if they are vertical, and puts the one
/// farther left or up first.
void SortParallelLines(TGLine& line1, TGLine& line2);
TGLine FindCenterLine(TGLine line1, TGLine line2);
