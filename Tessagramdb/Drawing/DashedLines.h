#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPolygonRef.h"

#include <vector>

class TGAttributeRec;
class TGDashedLine;
class TGObject;
class TGStrokeworks;

// Dashes are computed here rather than by the pen, so that every line starts and ends with a dash, and the
// pattern continues around the corners of a curve.

/// Whether there are any dashes large enough to be visible.
bool DashIsVisible(const TGAttributeRec& attributes);
/// Whether the center of a straight line of this length is in a dash rather than in a gap.
bool HasDashInMiddle(double length, const TGDashedLine& dash);

/// Draws one straight segment. The caller must have set the pen.
void DashLine(TGStrokeworks* env, const TGAttributeRec& attributes, const TGPoint& start, const TGPoint& end,
              const TGDashedLine& dash);
/// Returns the dashes of an object's outline, each as a list of points.
std::vector<std::vector<TGPoint>> DashesOf(const TGObject& object);
/// Draws the dashed outline of any object, including its end marks.
void FrameDashedObj(TGStrokeworks* env, const TGObject& object);
/// Draws the end marks of an open outline, and moves its ends to where the stroke must start and end.
void ArrowsOnPoly(TGStrokeworks* env, const TGObject& object, TGPolygonRef polygon);
