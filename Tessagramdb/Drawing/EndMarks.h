#pragma once

#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"
#include "Tessagramdb/Object/TGObjectType.h"

class TGAttributeRec;
class TGObject;
class TGStrokeworks;

// The arrows, balls and slashes at the ends of lines and arcs.

/// What is closed has no ends, whatever look it was given.
bool ShowsEndMarks(const TGObject& object);
/// Whether a line of this length shows its marks.
bool HasRoomForEndMarks(const TGAttributeRec& attributes, double length);
/// Draws the marks of a segment and moves its ends to where its stroke has to begin and end.
void EndMarksOnLine(TGStrokeworks* env, TGPoint& start, TGPoint& end, TGObjectType type,
                    const TGSharedResource<TGAttributeRec>& attributes);

/// Draws an arc with its marks; the pen is set.
void ArrowsOnArc(TGStrokeworks* env, const TGObject& arc);
/// Draws the one mark that the attributes have, at an angle of the ellipse. `sweep` is by how much the stroke
/// has to be shorter there.
void DrawArcArrow(TGStrokeworks* env, const TGAttributeRec& attributes, const TGRect& ellipse, double angle,
                  bool reversed, double& sweep);
/// The chord that a mark covers on an arc.
double FindArrowLength(const TGAttributeRec& attributes);
