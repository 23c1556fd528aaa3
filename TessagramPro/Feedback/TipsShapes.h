#pragma once

#include "TessagramPro/Feedback/TipsSpec.h"

class TGPolygonRef;

// What balloons are made of.

/// The font that tells a size on paper from one to scale.
Platform::Font OnPaperFont(double size);

/// Filled, over its shadow, and framed.
void PaintBalloon(FernQuartzEnv env, const QPainterPath& outline, RGBColor background, RGBColor frame,
                  double frameWidth);

// The shape in black over its shadow, for the caller to paint on.
void DrawTipsRectShadow(TGStrokeworks* env, const TGRect& rect);
void DrawTipsRoundRectShadow(TGStrokeworks* env, const TGRect& rect, double diameter);
void DrawTipsRoundRectShadow(FernQuartzEnv env, const TGRect& rect, double diameter);
void DrawArrowShadow(TGStrokeworks* env, const TGPolygonRef& polygon);

// On the current context.
void FillAndShadowBalloon(const QPainterPath& outline, aTipsColor scheme);
void DrawNSTipsRoundRect(const TGRect& rect, double radius, aTipsColor scheme);
