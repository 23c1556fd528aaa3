#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

// Like Fillet.h, but for circular arcs and ovals. The circle, start and sweep are valid only if the function
// returns true. The fillet touches a circle from the inside if the pick is inside it.
//
// `separate` and `trim` cut the objects at the tangent points; an oval becomes an arc of a full turn. With
// `trim`, only the part of a line or arc that continues the fillet remains. If both are false, the drawing
// doesn't change.

bool FilletLineNArc(TGPtr<TGDB> db, TGPoint pick, TGObjectSpec arc, TGObjectSpec line, TGRect& circle,
                    double& start, double& sweep, double radius, bool useGivenRadius, bool separate,
                    bool trim);
bool FilletArcNArc(TGPtr<TGDB> db, TGPoint pick, TGObjectSpec first, TGObjectSpec second, TGRect& circle,
                   double& start, double& sweep, double radius, bool useGivenRadius, bool separate,
                   bool trim);

/// Moves a and b by the distance, opposite to the direction from `from` to `toward`.
void FindParPts(TGPoint a, TGPoint b, TGPoint from, TGPoint toward, TGPoint& movedA, TGPoint& movedB,
                double distance);
