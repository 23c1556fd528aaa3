#pragma once

#include "QuorCommon/TGRect.h"

class TGObject;

// New Bezier objects with a defined number of segments. Those of Tessagramdb's ToBezier.h only have the same
// shape. `ofQuarter` is the number of segments for each quarter turn. A single segment deviates from the
// circle by up to 0.03 % of its radius.

// From an object: the path has its attributes and its direction, and is closed if the object is. The result
// may be the source.

void LineToBezier(const TGObject& line, TGObject& result);
void PolyToBezier(const TGObject& polygon, TGObject& result);
/// Exactly the same curve.
void BSplineToBezier(const TGObject& smooth, TGObject& result);
/// Makes `count` segments of equal sweep, if none of them is more than a half turn. Otherwise, or if `count`
/// is 0, makes one segment for each quarter turn or part of it, or two with `finer`. Never includes the two
/// radii of a filled arc.
void ArcToBezier(const TGObject& arc, TGObject& result, bool finer, long count);
void OvalToBezier(const TGObject& oval, TGObject& result, int ofQuarter = 1);
void RRectToBezier(const TGObject& roundRect, TGObject& result, int ofQuarter = 1);

enum class aRoundSegments {
    exact, ///< so many that the difference from the shape cannot be measured on paper
    few,   ///< one for each quarter turn or part of it, to reshape the path by its nodes
};
/// Calls the function above for the object's kind. A Bezier is copied. For other kinds, returns false and
/// does not change the result.
bool CurveToBezier(const TGObject& object, TGObject& result, aRoundSegments round = aRoundSegments::exact);

// From a rectangle: closed, clockwise on screen, with default attributes.

/// Eight segments that start at the right end of the top edge, and end with that edge. Without a radius,
/// four.
void RoundRectToBezier(TGRect rect, double radius, TGObject& result, int ofQuarter = 1);
/// Four segments. A rectangle starts at its top right corner, an ellipse at its top center.
void RectangleToBezier(TGRect rect, TGObject& result);
void EllipseToBezier(TGRect rect, TGObject& result, int ofQuarter = 1);
/// Makes one closed path from two such shapes. Its inside is the ring between them, with either fill rule.
void CombineClosedCWBezierShapes(const TGObject& a, const TGObject& b, TGObject& result);

/// Appends all segments of a Bezier to a path under construction, which must end at the first node of the
/// Bezier.
void AppendBezSegments(const TGObject& source, const TGObject& path);
/// Appends a straight segment to a path under construction.
void StraightBezSegment(const TGObject& path, TGPoint node);
/// Ends a path under construction. A closed path must have returned to its first node.
void FinishBez(TGObject& path, bool closed);
