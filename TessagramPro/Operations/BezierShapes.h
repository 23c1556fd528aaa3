#pragma once

#include "QuorCommon/TGRect.h"

class TGObject;

// New Bezier objects whose segments callers can count on; those of Tessagramdb's ToBezier.h only look the
// same. `ofQuarter` is the number of segments of a quarter turn; a single one bulges by up to 0.03 % of its
// radius.

// From an object, with its attributes, running its way, closed when it is. The result may be the source.

void LineToBezier(const TGObject& line, TGObject& result);
void PolyToBezier(const TGObject& polygon, TGObject& result);
/// Exactly the same curve.
void BSplineToBezier(const TGObject& smooth, TGObject& result);
/// In `count` segments of equal sweep, if none of them is then more than a half turn. Otherwise, and for the
/// count 0, in one for each quarter turn begun, or in two with `finer`. Never a pie.
void ArcToBezier(const TGObject& arc, TGObject& result, bool finer, long count);
void OvalToBezier(const TGObject& oval, TGObject& result, int ofQuarter = 1);
void RRectToBezier(const TGObject& roundRect, TGObject& result, int ofQuarter = 1);

enum class aRoundSegments {
    exact, ///< so many that nobody can measure on paper where they leave the shape
    few,   ///< one for each quarter turn begun, for who reshapes it by its nodes
};
/// By the object's kind, one of the above; a Bezier is copied. False, and the result untouched, for other
/// kinds.
bool CurveToBezier(const TGObject& object, TGObject& result, aRoundSegments round = aRoundSegments::exact);

// From a rectangle: closed, clockwise on screen, with default attributes.

/// Eight segments from the right end of the top edge; the last is that edge. Without a radius, four.
void RoundRectToBezier(TGRect rect, double radius, TGObject& result, int ofQuarter = 1);
/// Four segments: from the top right corner; from the middle of the top.
void RectangleToBezier(TGRect rect, TGObject& result);
void EllipseToBezier(TGRect rect, TGObject& result, int ofQuarter = 1);
/// One closed path whose inside is the ring between two such shapes, by either fill rule.
void CombineClosedCWBezierShapes(const TGObject& a, const TGObject& b, TGObject& result);

/// Appends the segments of a whole Bezier to one that is being built and stands at its first node.
void AppendBezSegments(const TGObject& source, const TGObject& path);
/// Appends a straight segment to a path that is being built.
void StraightBezSegment(const TGObject& path, TGPoint node);
/// Ends a path that is being built. A closed one has come back to its first node.
void FinishBez(TGObject& path, bool closed);
