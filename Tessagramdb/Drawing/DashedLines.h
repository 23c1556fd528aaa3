#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPolygonRef.h"

#include <vector>

class TGAttributeRec;
class TGDashedLine;
class TGObject;
class TGStrokeworks;

// Dashes are laid out here and not by the pen, so that a line always begins and ends with one and a pattern
// flows round the corners of a curve.

/// Whether there is a dash that can be seen.
bool DashIsVisible(const TGAttributeRec& attributes);
/// Whether the middle of a straight line of that length lies in a dash, and not in a gap.
bool HasDashInMiddle(double length, const TGDashedLine& dash);

/// One straight segment; the pen is set.
void DashLine(TGStrokeworks* env, const TGAttributeRec& attributes, const TGPoint& start, const TGPoint& end,
              const TGDashedLine& dash);
/// The dashes of an object's outline, each by the points that it runs through.
std::vector<std::vector<TGPoint>> DashesOf(const TGObject& object);
/// The outline of any object, with its end marks.
void FrameDashedObj(TGStrokeworks* env, const TGObject& object);
/// Draws the end marks of an open outline and moves its ends to where the stroke has to begin and end.
void ArrowsOnPoly(TGStrokeworks* env, const TGObject& object, TGPolygonRef polygon);
