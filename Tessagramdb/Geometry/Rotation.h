#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGRect.h"

/// Turns the centre of an unrotated rectangle about a point and moves the rectangle there; its size stays.
void NewRtRect(TGRect& rectangle, const TGPoint& centre, double angle, const TGPoint& about);

/// Turns a rectangle about a point, to the smallest upright one around its turned corners.
void RotateRect(TGRect& rectangle, const TGPoint& about, double angle);
