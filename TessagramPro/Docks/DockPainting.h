// Nothing in the program calls this.

#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGRect.h"

class QImage;
class TGStrokeworks;

// The parts of a dock, for callers whose y increases downward. Sizes are in the units of the context.

/// Finds the shape of the shelf in the middle of the view's bottom edge. Appends its outline and its shaded
/// lower part to the polygons. `base` becomes the foot of the shelf, and p1 to p4 become the corners of the
/// foot, clockwise from the lower left.
void GetButtonDocStuff(const TGRect& view, double halfWidth, TGPolygonRef outline, TGPolygonRef shading,
                       TGRect& base, TGPoint& p1, TGPoint& p2, TGPoint& p3, TGPoint& p4);

void DrawButtonDock(const TGRect& view, TGStrokeworks* env, double halfWidth);
void DrawButtonBackground(TGStrokeworks* env, bool selected, const TGRect& rect);
void DrawMiniGear(TGStrokeworks* env, TGPoint center);

// These draw with the current graphics context.

/// Shaded like glass.
void NSDrawButtonDock(const TGRect& view, double halfWidth);
/// Draws the image upright.
void DrawInvertedImageInRect(const QImage& image, const QRectF& rect);
