// Nothing in the program calls this.

#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGRect.h"

class QImage;
class TGStrokeworks;

// The parts of a dock for those who draw where y grows down, in the units of their context.

/// The shelf that stands in the middle of the view's bottom edge: its outline and its shaded lower part are
/// appended to the polygons. Its foot is `base`, with the corners from lower left over the top to lower
/// right.
void GetButtonDocStuff(const TGRect& view, double halfWidth, TGPolygonRef outline, TGPolygonRef shading,
                       TGRect& base, TGPoint& p1, TGPoint& p2, TGPoint& p3, TGPoint& p4);

void DrawButtonDock(const TGRect& view, TGStrokeworks* env, double halfWidth);
void DrawButtonBackground(TGStrokeworks* env, bool selected, const TGRect& rect);
void DrawMiniGear(TGStrokeworks* env, TGPoint center);

// On the current context.

/// Shaded, as of glass.
void NSDrawButtonDock(const TGRect& view, double halfWidth);
/// Upright.
void DrawInvertedImageInRect(const QImage& image, const QRectF& rect);
