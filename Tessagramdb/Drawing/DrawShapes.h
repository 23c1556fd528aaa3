#pragma once

#include "QuorCommon/TGRect.h"

class QPainterPath;
class TGObject;
class TGPolygonRef;
class TGStrokeworks;

// Closed shapes and curves. The fill is drawn first, then the hatch, then the pen with dashes and end marks.
// These draw procedures are also used by other kinds of objects. They ignore the dirty rectangle.

void DrawRect(TGStrokeworks* env, const TGObject* object, const TGRect* dirty);
void DrawArc(TGStrokeworks* env, const TGObject* object, const TGRect* dirty);
void DrawPoly(TGStrokeworks* env, const TGObject* object, const TGRect* dirty);
void DrawBez(TGStrokeworks* env, const TGObject* object, const TGRect* dirty);

/// Returns a path for filling or clipping, without the cuts that connect the outline of a region to its
/// holes: printers show a line along the edge of a filled path, even if it runs there and back.
QPainterPath CreateAreaPath(const TGPolygonRef& outline);

/// Draws a part of the ellipse in the rectangle. Angles are in radians, clockwise from 12 o'clock.
void DrawArcFrame(TGStrokeworks* env, const TGRect& ellipse, double start, double sweep);
