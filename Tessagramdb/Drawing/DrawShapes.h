#pragma once

#include "QuorCommon/TGRect.h"

class QPainterPath;
class TGObject;
class TGPolygonRef;
class TGStrokeworks;

// Closed shapes and curves: first the fill, over it the hatch, over that the pen with dashes and end marks.
// These are the draw procedures that other kinds use too; the dirty rectangle is ignored.

void DrawRect(TGStrokeworks* env, const TGObject* object, const TGRect* dirty);
void DrawArc(TGStrokeworks* env, const TGObject* object, const TGRect* dirty);
void DrawPoly(TGStrokeworks* env, const TGObject* object, const TGRect* dirty);
void DrawBez(TGStrokeworks* env, const TGObject* object, const TGRect* dirty);

/// To be filled or clipped to. A region's cuts are left out: printers show a line wherever a filled path
/// runs, even there and back.
QPainterPath CreateAreaPath(const TGPolygonRef& outline);

/// Part of the ellipse in the rectangle: radians from 12 o'clock, clockwise.
void DrawArcFrame(TGStrokeworks* env, const TGRect& ellipse, double start, double sweep);
