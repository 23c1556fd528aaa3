/*
 * Paints the parts of balloons in two ways. One fills an outline in its own color with the shadow
 * on, inside a saved state, and may stroke a frame afterwards. The other paints a black shape
 * together with its shadow, for the caller to cover. Both use the same offset and blur for the
 * shadow.
 */
#include "TessagramPro/Feedback/TipsShapes.h"

#include "Strokeworks/ScopeGuards.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Icons/IconShapes.h"

namespace {

constexpr QPointF kShadowOffset{0, -6};
constexpr double kShadowBlur = 6;
constexpr double kShadowOpacity = 0.5;
/// For balloons that follow the pointer. The drawing must remain legible through the shadow.
constexpr double kFaintShadowOpacity = kShadowOpacity * Platform::GraphicsContext::DefaultShadowColor.Alpha();

// The shadow ends with the scope, when the state is restored, so a frame stroked afterwards casts
// none onto the fill.
void FillOverShadow(FernQuartzEnv env, const QPainterPath& outline, RGBColor color, double opacity)
{
    const StContextState state(env.Context());
    env.Context()->SetShadow(kShadowOffset, kShadowBlur, Platform::Colors::Black.WithAlpha(opacity));
    env.SetFillColor(color);
    env.AddPath(outline);
    env.Fill();
}

// Takes the fill as a callable because it has to run between switching the shadow on and off. The
// fill color stays black afterwards.
template <typename Fill>
void DrawShadow(TGStrokeworks* env, Fill fill)
{
    env->SetRGBFillColor(kBlackRGB);
    env->SetShadowWithColor(kShadowOffset, kShadowBlur, Platform::Colors::Black, kShadowOpacity);
    fill();
    env->SetShadow({}, 0);
}

} // namespace

Platform::Font OnPaperFont(double size)
{
    return {u"Times-Italic"_qs, size};
}

void PaintBalloon(FernQuartzEnv env, const QPainterPath& outline, RGBColor background, RGBColor frame,
                  double frameWidth)
{
    FillOverShadow(env, outline, background, kFaintShadowOpacity);
    env.SetPenColor(frame);
    env.SetLineWidth(frameWidth);
    env.AddPath(outline);
    env.Stroke();
}

void DrawTipsRectShadow(TGStrokeworks* env, const TGRect& rect)
{
    DrawShadow(env, [&] { env->FillRect(rect); });
}

void DrawTipsRoundRectShadow(TGStrokeworks* env, const TGRect& rect, double diameter)
{
    DrawShadow(env, [&] { env->FillRoundRect(rect, diameter); });
}

void DrawTipsRoundRectShadow(FernQuartzEnv env, const TGRect& rect, double diameter)
{
    env.SetFillColor(kBlackRGB, kShadowOpacity);
    env.PaintShadowRoundRect(rect, {kShadowOffset.x(), kShadowOffset.y()}, kShadowBlur, diameter);
}

void DrawArrowShadow(TGStrokeworks* env, const TGPolygonRef& polygon)
{
    DrawShadow(env, [&] { env->FillPoly(polygon); });
}

void FillAndShadowBalloon(const QPainterPath& outline, aTipsColor scheme)
{
    // Without a current context, nothing is painted.
    if (Platform::GraphicsContext* const context = Platform::GraphicsContext::Current())
        FillOverShadow(FernQuartzEnv(context), outline, TipsSpec::ColorsOf(scheme).background,
                       kShadowOpacity);
}

void DrawNSTipsRoundRect(const TGRect& rect, double radius, aTipsColor scheme)
{
    // The scheme gives just the background; the frame is gray in every scheme. Box() takes a
    // radius, unlike FillRoundRect() above, which takes a diameter.
    if (Platform::GraphicsContext* const context = Platform::GraphicsContext::Current())
        PaintBalloon(FernQuartzEnv(context), IconShapes::Box(rect, radius),
                     TipsSpec::ColorsOf(scheme).background, kGrayRGB, 1);
}
