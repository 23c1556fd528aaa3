#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGRect.h"

#include <QTransform>

// The smallest upright rectangles around curves, without their control points and handles.

TGRect BezierBounds(const TGPolygonRef& polygon);
TGRect SmoothBounds(const TGPolygonRef& polygon, bool closed);
/// Part of an ellipse that is turned about its centre. The start is an arc angle, 0 at the top.
TGRect TurnedArcBounds(const TGRect& ellipse, double rotation, double start, double sweep, bool withCentre);
/// The same, once a transform has carried it.
TGRect CarriedArcBounds(const TGRect& ellipse, double rotation, double start, double sweep, bool withCentre,
                        const QTransform& carry);
/// A rectangle turned about its centre.
TGRect TurnedRectBounds(const TGRect& rectangle, double rotation);
/// With round corners; their size is a diameter.
TGRect TurnedRoundRectBounds(const TGRect& rectangle, double cornerSize, double rotation);
TGRect CarriedRoundRectBounds(const TGRect& rectangle, double cornerSize, double rotation,
                              const QTransform& carry);
TGRect TurnedOvalBounds(const TGRect& ellipse, double rotation);
