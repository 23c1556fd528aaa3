#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;
class TGObject;

// Perpendiculars from a free point p to lines, ovals and arcs; `foot` is where they meet the object. With
// `clamp`, a perpendicular that would miss the object starts at its nearer end instead, and p moves with it.

void PerpendicularToLine(TGPoint start, TGPoint end, TGPoint& p, TGPoint& foot, bool clamp);
void PerpendicularToOval(TGPoint p, TGRect ellipse, TGPoint& foot);
void PerpendicularToRtOval(TGPoint p, const TGObject& oval, TGPoint& foot);
void PerpendicularToArc(TGPoint& p, TGRect ellipse, double start, double sweep, TGPoint& foot, bool clamp);
void PerpendicularToRtArc(TGPoint& p, const TGObject& arc, TGPoint& foot, bool clamp);

/// Finds the point of the rotated ellipse that is nearest to p.
void FindPerpendicularArcPt(TGPoint& foot, TGPoint p, TGRect ellipse, double rotation);

/// For objects returned by PickPerpendicularObj; does nothing for other kinds. Clamps unless Shift is held.
void MakePerpendicular(TGPoint& foot, TGPoint& p, const TGObject& object);

/// While the key of the perpendicular snap is held, returns a copy of the line, oval or arc at the point, or
/// a line along the nearest edge of another outline. Otherwise returns false and an empty object.
bool PickPerpendicularObj(TGPtr<TGDB> db, TGPoint point, TGObject& out);
