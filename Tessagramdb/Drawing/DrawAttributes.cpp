/*
 * Turns the attributes of an object into the pen, fill and text color of the drawing environment.
 * PenPaint first settles what gray layers, handles and hidden transparency do to a pen, and
 * SheetColor then adapts the color to a dark background. The setters leave their result in the
 * environment for whatever is drawn next, while the functions for rotated boxes restore the state
 * they change. UnitOnScreen supplies the scale from which the curve tolerance is derived.
 */
#include "Tessagramdb/Drawing/DrawAttributes.h"

#include "Platform/Appearance.h"
#include "QuorCommon/TGLog.h"
#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Attributes/TGAttributeRec.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <algorithm>
#include <cmath>

bool gPaintingHandles = false;

namespace {

/// The current pattern, color and opacity of an object's pen.
struct PenPaint
{
    // Dereferences the pen pattern unless a gray layer replaces it, so callers return early for
    // attributes without one.
    explicit PenPaint(const TGAttributeRec& attributes)
        : pattern(TGObject::gLGray || TGObject::gLayerForceGrayPat ? *kGrayPat() : *attributes.PenPattern()),
          color(gPaintingHandles ? TGColor(TGUserDefaults::HiliteColor()) : *attributes.PenColor()),
          alpha(IsHiddenHere(TGUserDefaults::HideTransparency()) ? 1 : attributes.PenAlpha())
    {
    }

    // Refers to a pattern owned elsewhere, so a PenPaint must not outlive the attributes it was
    // made from.
    const TGPattern& pattern;
    TGColor color;
    double alpha;
};

} // namespace

bool DrawsOnScreen(const TGStrokeworks* env)
{
    return !Printing() && env->Context() && env->Context()->DrawsToScreen();
}

bool IsHiddenHere(bool setting)
{
    // Despite its name, the switch applies to everything that the View menu hides.
    return setting && !Printing() && !TGObject::kOverrideHiddenHatchSetting;
}

bool DrawsOnDarkSheet(const TGStrokeworks* env)
{
    return TGUserDefaults::InDarkModeUseDarkBackground() && Platform::IsDarkMode() && DrawsOnScreen(env);
}

Platform::Color SheetColor(const TGStrokeworks* env, const TGColor& color)
{
    return DrawsOnDarkSheet(env) ? color.DarkModeColor() : color.Color();
}

double TextOpacity()
{
    return TGObject::gLGray ? 0.5 : 1;
}

void SetStrokeAttributes(TGStrokeworks* env, const TGSharedResource<TGAttributeRec>& attributes)
{
    constexpr double kMiterLimit = 2.818;
    if (!env) {
        TGLogNullThis();
        return;
    }
    // The previous pen stays in force here, whereas the fill setters switch to a transparent
    // color. A caller can't rely on this to make strokes invisible.
    if (!attributes->PenPattern())
        return;
    const PenPaint pen(*attributes);
    if (pen.pattern.PatternType() == TGPattern::kImage)
        env->SetStrokePattern(pen.pattern.GetImage(), pen.alpha);
    else
        env->SetStrokePattern(pen.pattern.GetPattern(), SheetColor(env, pen.color),
                              SheetColor(env, *kWhiteColor()), pen.alpha);
    env->SetTextColor(SheetColor(env, pen.color), pen.alpha * TextOpacity());

    const TGLineCap cap = attributes->EndCaps();
    const TGLineJoin join = attributes->LineJoin();
    // Only "none" is translated explicitly. The other caps and joins are cast, so the values of
    // both enumerations must stay in step.
    env->SetLineCap(cap == TGLineCap::none ? Platform::PenCap::Round : Platform::PenCap(cap));
    env->SetLineJoin(join == TGLineJoin::none ? Platform::PenJoin::Miter : Platform::PenJoin(join));
    env->SetMiterLimit(kMiterLimit);
    env->SetLineWidth(PenSizeToDraw(env, *attributes));
}

double PenSizeToDraw(const TGStrokeworks* env, const TGAttributeRec& attributes)
{
    // The minimum width is divided by the scale because the result is multiplied by it again. With
    // a minimum of 1 and a scale of 2, 0.5 is passed, and a pen held at that minimum is still
    // drawn 1 wide. The scale must not be zero.
    const double scale = env->PenScale();
    return scale *
           attributes.ScreenPenSize(env->MinimumThinLine() / scale, env->Zoom(), env->WYSIWYGLineWeights());
}

void SetFillAsStroke(TGStrokeworks* env, const TGSharedResource<TGAttributeRec>& attributes)
{
    if (!attributes->PenPattern())
        return env->SetFillColor(Platform::Colors::White, 0);
    const PenPaint pen(*attributes);
    // The override replaces the color of a pattern but not an image, and it is used as it is,
    // without SheetColor.
    const Platform::Color& override = env->PenColorOverideColor();
    if (pen.pattern.PatternType() == TGPattern::kImage)
        env->SetFillPattern(pen.pattern.GetImage(), pen.alpha);
    else
        env->SetFillPattern(pen.pattern.GetPattern(),
                            override.IsNull() ? SheetColor(env, pen.color) : override,
                            SheetColor(env, *kWhiteColor()), pen.alpha);
}

void SetFillAttributes(TGStrokeworks* env, const TGSharedResource<TGAttributeRec>& attributes)
{
    if (!env) {
        TGLogError("NULL_PTR_CHECK ptr == nullptr");
        return;
    }
    const Platform::Color white = SheetColor(env, *kWhiteColor());
    const TGSharedResource<TGPattern>& pattern = attributes->FillPattern();
    // Sets a fill with no opacity instead of just returning, as otherwise the next shape would be
    // filled with whatever was set before.
    if (!pattern || TGObject::gLayerForceGrayPat)
        return env->SetFillColor(white, 0);
    const double alpha = IsHiddenHere(TGUserDefaults::HideTransparency()) ? 1 : attributes->FillAlpha();
    if (pattern->PatternType() == TGPattern::kImage)
        env->SetFillPattern(pattern->GetImage(), alpha);
    else
        env->SetFillPattern(pattern->GetPattern(), SheetColor(env, *attributes->FillColor()), white, alpha);
}

void SetGroundAttributes(TGStrokeworks* env, const TGSharedResource<TGAttributeRec>& attributes,
                         const Platform::Color& letters)
{
    // Compares the colors of the drawing, before any change for a dark background, so letters must
    // be passed in that form too. A translucent fill never counts as hiding the letters.
    const bool hidesLetters = attributes->FillPattern() == kBlackPat() && attributes->FillAlpha() >= 1 &&
                              attributes->FillColor()->Color() == letters;
    if (attributes->FillPattern() && !hidesLetters)
        SetFillAttributes(env, attributes);
    else
        env->SetFillColor(SheetColor(env, *kWhiteColor()));
}

double UnitOnScreen(const TGStrokeworks* env)
{
    constexpr double kMost = 4096; // limits the accuracy of curves if a damaged file contains a huge scale
    const QTransform& transform = env->GeometryTransform();
    // The lengths of the transformed unit vectors are independent of rotation: a quarter turn at
    // double size has m11 = 0 and m12 = 2, which still gives 2. For uneven scaling the larger one
    // counts.
    const double stretch =
        std::max(std::hypot(transform.m11(), transform.m12()), std::hypot(transform.m21(), transform.m22()));
    // A transformation that collapses everything to a point falls back to the zoom, which keeps a
    // zero stretch out of the division in CurveTolerance.
    return stretch > 0 ? std::min(env->Zoom() * stretch, kMost) : env->Zoom();
}

double CurveTolerance(const TGStrokeworks* env)
{
    constexpr double kOfAPixel = 0.25, kOnPaper = 0.01; // paper is viewed from close up
    // At a zoom of 2 without further scaling, the tolerance on screen is 0.25 / 2 = 0.125 units.
    return (DrawsOnScreen(env) ? kOfAPixel : kOnPaper) / UnitOnScreen(env);
}

void TurnAbout(TGStrokeworks* env, const TGPoint& center, double angle)
{
    QTransform turned;
    // QTransform applies the last operation first: points are moved so that the center is at the
    // origin, rotated, and moved back. In the reverse order, they would turn around a different
    // point.
    turned.translate(center.h, center.v);
    turned.rotateRadians(angle);
    turned.translate(-center.h, -center.v);
    env->ConcatGeometryTransform(turned);
}

void StrokeRotBox(TGStrokeworks* env, const TGRect& rect, double angle)
{
    const StGraphicsState state(env);
    TurnAbout(env, rect.MidPt(), angle);
    env->StrokeRect(rect);
}

void FillRotBox(TGStrokeworks* env, const TGRect& rect, double angle)
{
    const StGraphicsState state(env);
    TurnAbout(env, rect.MidPt(), angle);
    env->FillRect(rect);
}
