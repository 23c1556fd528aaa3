#pragma once

#include "QuorCommon/TGBezier.h"
#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObject;

// Bezier objects node by node. A node is three points: incoming control, node, outgoing control. Nodes and
// segments count from 0 here, where CBezierIterator counts from 1.

// Building: one start, any number of segments, one end; only then is the list whole. The points are shared,
// and the object's bounds are not touched: who has asked for them marks it changed.

/// Makes the object a new, open Bezier with default attributes; StartBezPts goes on with one that exists.
void StartBez(TGObject& path, TGPoint control, TGPoint node);
void StartBezPts(const TGObject& path, TGPoint control, TGPoint node);
void BezSegment(const TGObject& path, TGPoint control1, TGPoint control2, TGPoint node);
/// The last node's outgoing control. It does not close the path.
void EndBez(const TGObject& path, TGPoint control);
/// Puts right the controls that belong to no segment: onto their nodes on an open path; on a closed one so
/// that the last node repeats the first.
void MendOuterControls(TGObject& path);

// Reading and writing. The setters never lengthen the list.

long LastNodeIndex(const TGPolygonRef& path);    // −1 for an empty list
long LastSegmentIndex(const TGPolygonRef& path); // negative without a segment
TGPoint BezNodePt(const TGPolygonRef& path, bool fromStart, long node);
void SetBezNodePt(TGPoint point, long node, TGPolygonRef path);
TGBezier GetBezSegment(const TGPolygonRef& path, long segment);
void GetBezPts(const TGPolygonRef& path, long segment, TGPoint& p0, TGPoint& p1, TGPoint& p2, TGPoint& p3);
void SetStartBezPts(TGPolygonRef path, TGPoint control, TGPoint node);
void SetBezSegment(TGPolygonRef path, long segment, TGPoint control1, TGPoint control2, TGPoint node);
void SetEndBezPt(TGPolygonRef path, TGPoint control);

// One segment. The parameter may lie beyond its ends.

void CalcBez(TGPoint p0, TGPoint p1, TGPoint p2, TGPoint p3, double t, TGPoint& point);
/// Splits at t into p0, q0, r0, s and s, r1, q2, p3: mind the order. A straight segment gives straight
/// pieces.
void CalcFullBez(TGPoint p0, TGPoint p1, TGPoint p2, TGPoint p3, double t, TGPoint& q0, TGPoint& q2,
                 TGPoint& r0, TGPoint& r1, TGPoint& s);

/// From node to control on a circular arc: by radius and sweep, whatever its sign; by the chord and the angle
/// that the tangent makes with it.
double BezArcRHandle(double radius, double sweep);
double BezArcHandle(double chord, double angle);

// The polygon form of a path has the same number of legs for every segment, so that a leg tells its segment.

constexpr int kLegsOfBezSegment = 16;

void GetBPoly(TGPolygonRef path, TGPolygonRef& form);
/// A new polygon object of that form, with the path's attributes.
void ConvBezToPoly(const TGObject& path, TGObject& polygon);
/// Where on the path a point of a leg of the form lies.
void CalcLegT(const TGPolygonRef& form, long leg, TGPoint point, long& segment, double& t);
/// Holds t between 0 and 1, and takes it to an end of the segment when the point is all but there.
void ConstrainT(const TGPtr<TGDB>& db, TGPoint point, TGPoint start, TGPoint end, double& t);
