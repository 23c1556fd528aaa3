#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

// Fillets as in Fillet.h, with circular arcs and ovals; the circle, start and sweep count only on true. The
// fillet touches a circle from the inside when the pick lies in it.
//
// With `separate` or `trim` the objects are cut at the tangent points, which opens an oval into an arc of a
// full turn; with `trim` only the part of a line or an arc that carries on from the fillet remains. With
// neither the drawing is not touched.

bool FilletLineNArc(TGPtr<TGDB> db, TGPoint pick, TGObjectSpec arc, TGObjectSpec line, TGRect& circle,
                    double& start, double& sweep, double radius, bool useGivenRadius, bool separate,
                    bool trim);
bool FilletArcNArc(TGPtr<TGDB> db, TGPoint pick, TGObjectSpec first, TGObjectSpec second, TGRect& circle,
                   double& start, double& sweep, double radius, bool useGivenRadius, bool separate,
                   bool trim);

/// a and b, moved by the distance against the direction from `from` to `toward`.
void FindParPts(TGPoint a, TGPoint b, TGPoint from, TGPoint toward, TGPoint& movedA, TGPoint& movedB,
                double distance);
