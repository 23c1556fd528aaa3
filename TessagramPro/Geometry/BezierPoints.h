#pragma once

#include "QuorCommon/TGBezier.h"
#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObject;

// Functions for Bezier objects, node by node. A node is three points: incoming control point, node, outgoing
// control point. Nodes and segments are counted from 0 here, but from 1 in CBezierIterator.

// To build a path, add one start, any number of segments and one end. Only then is the point list complete.
// The points are shared with the object, but its bounds are not updated: a caller that has already read the
// bounds must call SetChanged().

/// Makes the object a new, open Bezier with default attributes. StartBezPts keeps the existing object.
void StartBez(TGObject& path, TGPoint control, TGPoint node);
void StartBezPts(const TGObject& path, TGPoint control, TGPoint node);
void BezSegment(const TGObject& path, TGPoint control1, TGPoint control2, TGPoint node);
/// Appends the last node's outgoing control point. Does not close the path.
void EndBez(const TGObject& path, TGPoint control);
/// Corrects the two control points that belong to no segment. On an open path they move onto their nodes, on
/// a closed path the last node becomes a copy of the first.
void MendOuterControls(TGObject& path);

// Reading and writing. The setters never add points.

long LastNodeIndex(const TGPolygonRef& path);    // −1 for an empty list
long LastSegmentIndex(const TGPolygonRef& path); // negative without a segment
TGPoint BezNodePt(const TGPolygonRef& path, bool fromStart, long node);
void SetBezNodePt(TGPoint point, long node, TGPolygonRef path);
TGBezier GetBezSegment(const TGPolygonRef& path, long segment);
void GetBezPts(const TGPolygonRef& path, long segment, TGPoint& p0, TGPoint& p1, TGPoint& p2, TGPoint& p3);
void SetStartBezPts(TGPolygonRef path, TGPoint control, TGPoint node);
void SetBezSegment(TGPolygonRef path, long segment, TGPoint control1, TGPoint control2, TGPoint node);
void SetEndBezPt(TGPolygonRef path, TGPoint control);

// These work on one segment. `t` may be outside 0 … 1.

void CalcBez(TGPoint p0, TGPoint p1, TGPoint p2, TGPoint p3, double t, TGPoint& point);
/// Splits a segment at t into p0, q0, r0, s and s, r1, q2, p3. Note the order of the parameters. A straight
/// segment is split into straight segments.
void CalcFullBez(TGPoint p0, TGPoint p1, TGPoint p2, TGPoint p3, double t, TGPoint& q0, TGPoint& q2,
                 TGPoint& r0, TGPoint& r1, TGPoint& s);

/// Return the distance from a node to its control point on a circular arc: from the radius and the sweep,
/// whatever its sign, or from the chord and its angle to the tangent.
double BezArcRHandle(double radius, double sweep);
double BezArcHandle(double chord, double angle);

// GetBPoly flattens a path to a polygon with the same number of edges (legs) for every segment, so that the
// index of an edge tells its segment.

constexpr int kLegsOfBezSegment = 16;

void GetBPoly(TGPolygonRef path, TGPolygonRef& form);
/// Makes `polygon` a new object with the flattened path and the path's attributes.
void ConvBezToPoly(const TGObject& path, TGObject& polygon);
/// Finds the segment of the path and the parameter t for a point on an edge of the flattened path.
void CalcLegT(const TGPolygonRef& form, long leg, TGPoint point, long& segment, double& t);
/// Limits t to 0 … 1, and sets it to 0 or 1 if the point is very near that end of the segment.
void ConstrainT(const TGPtr<TGDB>& db, TGPoint point, TGPoint start, TGPoint end, double& t);
