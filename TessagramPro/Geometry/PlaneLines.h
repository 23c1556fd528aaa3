#pragma once

#include "QuorCommon/TGRect.h"

// Functions for lines and segments, each given by two points, and for circles constructed from them. A line
// is infinite. Without a result, the output argument does not change unless stated otherwise.

/// The tolerance is 0.001, for coordinates or for the sine of the angle between the lines.
bool IsVertical(const TGPoint& a, const TGPoint& b);
bool IsHorizontal(const TGPoint& a, const TGPoint& b);
bool Parallel(const TGPoint& a, const TGPoint& b, const TGPoint& c, const TGPoint& d);

/// Whether p, a point on the line a–b, is on the segment. The other two only compare p.h or p.v with the
/// ends.
bool PtinLine(const TGPoint& a, const TGPoint& b, const TGPoint& p);
bool PtInHorizontalLine(const TGPoint& a, const TGPoint& b, const TGPoint& p);
bool PtInVerticalLine(const TGPoint& a, const TGPoint& b, const TGPoint& p);

/// Find where two lines cross; h and v stand for a vertical and a horizontal line. Return false if the lines
/// are parallel or one has no length.
bool Intersection(const TGPoint& a, const TGPoint& b, const TGPoint& c, const TGPoint& d, TGPoint& out);
bool XIntersection(double h, const TGPoint& a, const TGPoint& b, TGPoint& out);
bool YIntersection(double v, const TGPoint& a, const TGPoint& b, TGPoint& out);
/// For the lines through p and q at these angles, which are clockwise as CalcAngle returns them.
bool IntxPtsAndAng(const TGPoint& p, const TGPoint& q, double angleAtP, double angleAtQ, TGPoint& out);
/// Rotates the line from p to b by `angle` toward a, and returns where it crosses the line a–b, or (0, 0) if
/// it never does.
TGPoint AngleVP(const TGPoint& a, const TGPoint& b, const TGPoint& p, double angle);

/// Whether two segments cross. If only their infinite lines cross, returns false, but still sets `out`.
bool LineCrossesLine(const TGPoint& a, const TGPoint& b, const TGPoint& c, const TGPoint& d, TGPoint& out);
bool LineCrossesLine(const TGPoint& a, const TGPoint& b, const TGPoint& c, const TGPoint& d);
/// Finds where a segment crosses the horizontal line at v. Returns false for an almost horizontal segment.
bool InxSpecial(double v, const TGPoint& a, const TGPoint& b, TGPoint& out);

/// Whether a segment crosses the sides of a rectangle, tested in the order top, right, bottom, left. The
/// first two functions need one intersection, the last two need two.
bool LineCrossesRect(const TGPoint& a, const TGPoint& b, const TGRect& rect, TGPoint& out);
bool LineCrossesRect(const TGPoint& a, const TGPoint& b, const TGRect& rect);
bool LineCrossesRectAllSides(const TGPoint& a, const TGPoint& b, const TGRect& rect);
bool GotCutsOnRectSimple(const TGPoint& a, const TGPoint& b, const TGRect& rect, TGPoint& cut1,
                         TGPoint& cut2);

/// Swaps a and b if necessary, so that the segment has the same direction as oldA–oldB, from which it was
/// made.
void ResolveLinePts(const TGPoint& oldA, const TGPoint& oldB, TGPoint& a, TGPoint& b);
/// Extends the segment to p, a point on the same line, unless it already covers p.
void GrowLine(TGPoint& a, TGPoint& b, const TGPoint& p);
/// Cuts the segment and keeps the part on which `kept` lies.
void ShortenLine(TGPoint& a, TGPoint& b, const TGPoint& cut, const TGPoint& kept);
/// Whether c–d lies on the line a–b. If so, finds the segment that covers both, in the direction of a–b.
bool CanJoinLine(const TGPoint& a, TGPoint b, TGPoint c, TGPoint d, TGPoint& start, TGPoint& end);

/// Finds the center of the circle through three points. Returns false if they are on one line.
bool Pt3CircleCtrRPt(const TGPoint& a, const TGPoint& b, const TGPoint& c, TGPoint& centre);
/// Finds the arc between a and b that passes through c. `start` is an arc angle, but `sweep` counts
/// counterclockwise from it. Also returns false if the circle is too large to draw.
bool FoundArc3Pts(const TGPoint& a, const TGPoint& b, const TGPoint& c, double& start, double& sweep,
                  TGRect& circle);
/// Moves p perpendicular to a–b onto the circle with that diameter.
void SetAStationPt(const TGPoint& a, const TGPoint& b, const TGPoint& p, TGPoint& out);
