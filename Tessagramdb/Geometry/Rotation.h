#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGRect.h"

/// Rotates the center of an unrotated rectangle around a point and moves the rectangle there, with the same
/// size.
void NewRtRect(TGRect& rectangle, const TGPoint& centre, double angle, const TGPoint& about);

/// Rotates a rectangle around a point, and sets it to the smallest unrotated rectangle around the result.
void RotateRect(TGRect& rectangle, const TGPoint& about, double angle);
