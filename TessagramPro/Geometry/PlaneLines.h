#pragma once

#include "QuorCommon/TGRect.h"

// Lines and segments, each given by two points, and the circles that are constructed from them. A line is
// endless. A result that is not found leaves its argument as it was, unless said otherwise.

/// Within 0.001, of the coordinates or of the sine between the lines.
bool IsVertical(const TGPoint& a, const TGPoint& b);
bool IsHorizontal(const TGPoint& a, const TGPoint& b);
bool Parallel(const TGPoint& a, const TGPoint& b, const TGPoint& c, const TGPoint& d);

/// Whether p, a point of the line a–b, lies on the segment; whether its h, or its v, lies between the ends'.
bool PtinLine(const TGPoint& a, const TGPoint& b, const TGPoint& p);
bool PtInHorizontalLine(const TGPoint& a, const TGPoint& b, const TGPoint& p);
bool PtInVerticalLine(const TGPoint& a, const TGPoint& b, const TGPoint& p);

/// Where two lines cross; false when they are parallel or one has no length.
bool Intersection(const TGPoint& a, const TGPoint& b, const TGPoint& c, const TGPoint& d, TGPoint& out);
bool XIntersection(double h, const TGPoint& a, const TGPoint& b, TGPoint& out);
bool YIntersection(double v, const TGPoint& a, const TGPoint& b, TGPoint& out);
/// Of the lines through p and q; their angles count clockwise, as CalcAngle gives them.
bool IntxPtsAndAng(const TGPoint& p, const TGPoint& q, double angleAtP, double angleAtQ, TGPoint& out);
/// Where the line a–b meets the sight from p to b, turned by the angle toward a; (0, 0) when it never does.
TGPoint AngleVP(const TGPoint& a, const TGPoint& b, const TGPoint& p, double angle);

/// Whether two segments cross. The crossing of their lines is given even when it lies outside them.
bool LineCrossesLine(const TGPoint& a, const TGPoint& b, const TGPoint& c, const TGPoint& d, TGPoint& out);
bool LineCrossesLine(const TGPoint& a, const TGPoint& b, const TGPoint& c, const TGPoint& d);
/// Where a segment crosses the scan line at v; one that is all but level does not.
bool InxSpecial(double v, const TGPoint& a, const TGPoint& b, TGPoint& out);

/// A segment against a rectangle's sides, in the order top, right, bottom, left: one crossing, or two.
bool LineCrossesRect(const TGPoint& a, const TGPoint& b, const TGRect& rect, TGPoint& out);
bool LineCrossesRect(const TGPoint& a, const TGPoint& b, const TGRect& rect);
bool LineCrossesRectAllSides(const TGPoint& a, const TGPoint& b, const TGRect& rect);
bool GotCutsOnRectSimple(const TGPoint& a, const TGPoint& b, const TGRect& rect, TGPoint& cut1,
                         TGPoint& cut2);

/// Gives the segment a–b, which was made from oldA–oldB, the direction of the old one.
void ResolveLinePts(const TGPoint& oldA, const TGPoint& oldB, TGPoint& a, TGPoint& b);
/// Lengthens the segment until it covers p, a point of its line.
void GrowLine(TGPoint& a, TGPoint& b, const TGPoint& p);
/// Cuts the segment and keeps the part on which `kept` lies.
void ShortenLine(TGPoint& a, TGPoint& b, const TGPoint& cut, const TGPoint& kept);
/// Whether c–d lies on the line a–b, and the segment that covers both, in the direction of a–b.
bool CanJoinLine(const TGPoint& a, TGPoint b, TGPoint c, TGPoint d, TGPoint& start, TGPoint& end);

/// False for three points on one line.
bool Pt3CircleCtrRPt(const TGPoint& a, const TGPoint& b, const TGPoint& c, TGPoint& centre);
/// The arc between a and b that passes through c. The start is an arc angle, but the sweep counts
/// counter-clockwise from it. False also for a circle too large to draw.
bool FoundArc3Pts(const TGPoint& a, const TGPoint& b, const TGPoint& c, double& start, double& sweep,
                  TGRect& circle);
/// p moved at right angles to a–b onto the circle with that diameter.
void SetAStationPt(const TGPoint& a, const TGPoint& b, const TGPoint& p, TGPoint& out);
