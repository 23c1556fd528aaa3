#pragma once

#include "QuorCommon/TGRect.h"

class TGObject;
class TGStrokeworks;

// Closed shapes and curves: first the fill, over it the hatch, over that the pen with dashes and end marks.
// These are the draw procedures that other kinds use too; the rectangle is ignored.

void DrawRect(TGStrokeworks* env, const TGObject* object, const TGRect* dirty);
void DrawArc(TGStrokeworks* env, const TGObject* object, const TGRect* dirty);
void DrawPoly(TGStrokeworks* env, const TGObject* object, const TGRect* dirty);
void DrawBez(TGStrokeworks* env, const TGObject* object, const TGRect* dirty);

/// Part of the ellipse in the rectangle: radians from 12 o'clock, clockwise.
void DrawArcFrame(TGStrokeworks* env, const TGRect& ellipse, double start, double sweep);

/// Draws the object as the polygon of its outline.
void DrawObjAsPoly(TGStrokeworks* env, const TGObject* object, const TGRect* dirty);
/// The same through DrawItem, without end marks; `withFill` also draws what lies inside.
void DrawAsSmashedPoly(TGStrokeworks* env, const TGObject* object, bool withFill);
