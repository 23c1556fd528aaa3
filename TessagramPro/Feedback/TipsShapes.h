#pragma once

#include "TessagramPro/Feedback/TipsSpec.h"

class TGPolygonRef;

// The parts of balloons.

/// Returns the font that marks a size on paper, in contrast to a size at the drawing's scale.
Platform::Font OnPaperFont(double size);

/// Paints the balloon with its fill, shadow and frame.
void PaintBalloon(FernQuartzEnv env, const QPainterPath& outline, RGBColor background, RGBColor frame,
                  double frameWidth);

// These paint the shape in black with its shadow. The caller must then paint on top.
void DrawTipsRectShadow(TGStrokeworks* env, const TGRect& rect);
void DrawTipsRoundRectShadow(TGStrokeworks* env, const TGRect& rect, double diameter);
void DrawTipsRoundRectShadow(FernQuartzEnv env, const TGRect& rect, double diameter);
void DrawArrowShadow(TGStrokeworks* env, const TGPolygonRef& polygon);

// These use the current graphics context.
void FillAndShadowBalloon(const QPainterPath& outline, aTipsColor scheme);
void DrawNSTipsRoundRect(const TGRect& rect, double radius, aTipsColor scheme);
