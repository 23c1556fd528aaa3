#pragma once

#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"
#include "Tessagramdb/Object/TGObjectType.h"

class TGAttributeRec;
class TGObject;
class TGStrokeworks;

// The arrows, balls and slashes at the ends of lines and arcs

/// Returns false for closed objects, which have no ends, even if their attributes contain end marks.
bool ShowsEndMarks(const TGObject& object);
/// Whether a line of this length is long enough to show its end marks.
bool HasRoomForEndMarks(const TGAttributeRec& attributes, double length);
/// Draws the end marks of a segment, and moves its ends to where the stroke must start and end.
void EndMarksOnLine(TGStrokeworks* env, TGPoint& start, TGPoint& end, TGObjectType type,
                    const TGSharedResource<TGAttributeRec>& attributes);

/// Draws an arc with its end marks. The caller must have set the pen.
void ArrowsOnArc(TGStrokeworks* env, const TGObject& arc);
/// Draws the only end mark in the attributes, at this angle of the ellipse. `sweep` returns by how much the
/// stroke must be shortened there.
void DrawArcArrow(TGStrokeworks* env, const TGAttributeRec& attributes, const TGRect& ellipse, double angle,
                  bool reversed, double& sweep);
/// Returns the length of the chord that an end mark covers on an arc.
double FindArrowLength(const TGAttributeRec& attributes);
