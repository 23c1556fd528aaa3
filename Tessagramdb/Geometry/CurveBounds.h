#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGRect.h"

#include <QTransform>

// The smallest unrotated rectangles around curves. Control points and handles do not count.

TGRect BezierBounds(const TGPolygonRef& polygon);
TGRect SmoothBounds(const TGPolygonRef& polygon, bool closed);
/// Bounds of a part of an ellipse that is rotated around its center. `start` is an arc angle, 0 at the top.
TGRect TurnedArcBounds(const TGRect& ellipse, double rotation, double start, double sweep, bool withCentre);
/// The same, after a transform.
TGRect CarriedArcBounds(const TGRect& ellipse, double rotation, double start, double sweep, bool withCentre,
                        const QTransform& carry);
/// Bounds of a rectangle that is rotated around its center.
TGRect TurnedRectBounds(const TGRect& rectangle, double rotation);
/// The same for round corners. `cornerSize` is their diameter.
TGRect TurnedRoundRectBounds(const TGRect& rectangle, double cornerSize, double rotation);
TGRect CarriedRoundRectBounds(const TGRect& rectangle, double cornerSize, double rotation,
                              const QTransform& carry);
TGRect TurnedOvalBounds(const TGRect& ellipse, double rotation);
