#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"

#include <optional>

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
/// Finds the farthest point, where a line from p is perpendicular to the ellipse, too.
TGPoint FarthestArcPt(TGPoint p, TGRect ellipse, double rotation);

/// Returns what a perpendicular at the point stands on: the line, oval or arc itself, a line along the
/// nearest straight edge of another outline or, where that is curved, the whole outline as a Bezier. Returns
/// an empty object for kinds without an outline.
TGObject PerpendicularBase(const TGObject& shape, const TGPoint& point);
/// Returns a line that starts at the point of a Bezier nearest to this one, and runs along the curve there,
/// with the length 1.
TGLine TangentOfCurve(const TGObject& curve, const TGPoint& point);
/// Finds the points of a Bezier at which its normal touches a circle, on the side of the circle where `side`
/// is. With the radius 0, the normal runs through the center. Returns a line that starts at the nearest of
/// these points, and runs along the curve there.
std::optional<TGLine> TangentWithNormal(const TGObject& curve, TGPoint near, TGPoint centre,
                                        double radius = 0, TGPoint side = {});

/// For objects returned by PickPerpendicularObj; does nothing for other kinds. Clamps unless Shift is held.
/// On a Bezier, finds the perpendicular nearest to the previous foot.
void MakePerpendicular(TGPoint& foot, TGPoint& p, const TGObject& object);

/// While the key of the perpendicular snap is held, returns the PerpendicularBase of the object at the point.
/// Otherwise returns false and an empty object.
bool PickPerpendicularObj(TGPtr<TGDB> db, TGPoint point, TGObject& out);
