#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;
class TGObject;

// Perpendiculars from a free point p onto lines, ovals and arcs; `foot` is where they meet the object. With
// `clamp`, one that would miss the object stands on its nearer end instead, and p moves with it.

void PerpendicularToLine(TGPoint start, TGPoint end, TGPoint& p, TGPoint& foot, bool clamp);
void PerpendicularToOval(TGPoint p, TGRect ellipse, TGPoint& foot);
void PerpendicularToRtOval(TGPoint p, const TGObject& oval, TGPoint& foot);
void PerpendicularToArc(TGPoint& p, TGRect ellipse, double start, double sweep, TGPoint& foot, bool clamp);
void PerpendicularToRtArc(TGPoint& p, const TGObject& arc, TGPoint& foot, bool clamp);

/// The point of the turned ellipse that is nearest to p.
void FindPerpendicularArcPt(TGPoint& foot, TGPoint p, TGRect ellipse, double rotation);

/// For the kinds that PickPerpendicularObj gives; others move nothing. Clamps unless Shift is held.
void MakePerpendicular(TGPoint& foot, TGPoint& p, const TGObject& object);

/// While the key of the perpendicular snap is held: a copy of the line, oval or arc under the point, or a
/// line along the nearest edge of another outline. Else false and an empty object.
bool PickPerpendicularObj(TGPtr<TGDB> db, TGPoint point, TGObject& out);
