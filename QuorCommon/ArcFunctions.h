#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGRect.h"

/// Circles and arcs through given points, and pairs of parallel lines. A circle or an ellipse is the
/// rectangle around it; angles run from the direction of growing h toward growing v unless said otherwise.

TGRect RadiusCircle(const TGPoint& centre, const TGPoint& point);
void RadiusCircle(const TGPoint& centre, const TGPoint& point, TGRect& circle);
TGRect DiameterCircle(const TGPoint& p1, const TGPoint& p2);
void DiameterCircle(const TGPoint& p1, const TGPoint& p2, TGRect& circle);

/// The circle through three points; when they lie on one line, the circle on the diameter p1–p3.
void Pt3Circle(const TGPoint& p1, const TGPoint& p2, const TGPoint& p3, TGRect& circle);
/// The arc from p1 through p2 to p3. Pt3ArcRad gives its start as an arc angle (0 at the top, see
/// FPtToFAngle).
void Pt3Arc(const TGPoint& p1, const TGPoint& p2, const TGPoint& p3, TGRect& circle, double& start,
            double& sweep);
void Pt3ArcRad(const TGPoint& p1, const TGPoint& p2, const TGPoint& p3, TGRect& circle, double& start,
               double& sweep);

/// The angle of a point on the ellipse in the rectangle, from 0 to 2π.
double PtToAngle(const TGRect& rectangle, const TGPoint& point);
/// Whether the angle lies on the arc, both ends included.
bool AngOnArc(double sweep, double start, double angle);
/// +π or −π: the way round that a half turn takes from line 2's side of the point to line 1.
double CalcSweepAng(const TGPoint& point, const TGLine& line1, const TGLine& line2);

/// Centre and half sizes of the ellipse in the rectangle.
void FRectCenter(const TGRect& rectangle, TGPoint& centre, double& rh, double& rv);
/// So many cubics of equal sweep follow a quarter of the circle, by its radius on paper, that nobody can
/// measure where they leave it.
int CubicsOfQuarterTurn(double radius);
/// Whether width and height differ by less than the tolerance.
bool IsTrueCircle(const TGRect& rectangle, double tolerance = 0.01);

/// Moves the point as the rectangle `from` is mapped onto the rectangle `to`.
void MapTPt(const TGRect& from, const TGRect& to, TGPoint& point);
/// Moves the point onto the level or the upright line through the anchor, whichever is nearer.
void ConstrainToAxis(const TGPoint& anchor, TGPoint& point);

/// Whether the point lies within the tolerance of the segment a–b, or of the rectangle that a and b span.
bool HitTest(const TGPoint& a, const TGPoint& b, const TGPoint& point, double tolerance);
bool InFptBounds(const TGPoint& a, const TGPoint& b, const TGPoint& point, double tolerance);

/// Where the endless lines a1–a2 and b1–b2 cross; false when they are parallel or a line has no length.
bool InterSectionReal(const TGPoint& a1, const TGPoint& a2, const TGPoint& b1, const TGPoint& b2,
                      TGPoint& crossing);

bool Vertical(const TGLine& line);
/// Turns both lines to run left to right (upright ones toward growing v), the one further left or up first.
void SortParallelLines(TGLine& line1, TGLine& line2);
TGLine FindCenterLine(TGLine line1, TGLine line2);
