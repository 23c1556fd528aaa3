#include "Tessagramdb/Drawing/DrawAttributes.h"

#include "QuorCommon/TGLog.h"
#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Attributes/TGAttributeRec.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/TGUserDefaults.h"

bool gPaintingHandles = false;

void SetStrokeAttributes(TGStrokeworks* env, const TGSharedResource<TGAttributeRec>& attributes)
{
    constexpr double kMiterLimit = 2.818;
    if (!env) {
        TGLogNullThis();
        return;
    }
    if (!attributes->PenPattern())
        return;
    const TGColor color = gPaintingHandles ? TGColor(TGUserDefaults::HiliteColor()) : *attributes->PenColor();
    const double alpha = TGUserDefaults::HideTransparency() ? 1 : attributes->PenAlpha();
    const bool gray = TGObject::gLGray || TGObject::gLayerForceGrayPat;
    const TGPattern& pattern = gray ? *kGrayPat() : *attributes->PenPattern();
    if (pattern.PatternType() == TGPattern::kImage)
        env->SetStrokePattern(pattern.GetImage(), alpha);
    else
        env->SetStrokePattern(pattern.GetPattern(), color.CurrentModeColor(),
                              kWhiteColor()->CurrentModeColor(), alpha);
    env->SetTextColor(color.Color(), alpha);

    const TGLineCap cap = attributes->EndCaps();
    const TGLineJoin join = attributes->LineJoin();
    env->SetLineCap(cap == TGLineCap::none ? Platform::PenCap::Round : Platform::PenCap(cap));
    env->SetLineJoin(join == TGLineJoin::none ? Platform::PenJoin::Miter : Platform::PenJoin(join));
    env->SetMiterLimit(kMiterLimit);
    env->SetLineWidth(
        attributes->ScreenPenSize(env->MinimumThinLine(), env->Zoom(), env->WYSIWYGLineWeights()));
}

void SetFillAttributes(TGStrokeworks* env, const TGSharedResource<TGAttributeRec>& attributes)
{
    if (!env) {
        TGLogError("NULL_PTR_CHECK ptr == nullptr");
        return;
    }
    const Platform::Color white = kWhiteColor()->CurrentModeColor();
    const TGSharedResource<TGPattern>& pattern = attributes->FillPattern();
    if (!pattern || TGObject::gLayerForceGrayPat)
        return env->SetFillColor(white, 0);
    const double alpha = TGUserDefaults::HideTransparency() ? 1 : attributes->FillAlpha();
    if (pattern->PatternType() == TGPattern::kImage)
        env->SetFillPattern(pattern->GetImage(), alpha);
    else
        env->SetFillPattern(pattern->GetPattern(), attributes->FillColor()->CurrentModeColor(), white, alpha);
}

void TurnAbout(TGStrokeworks* env, const TGPoint& center, double angle)
{
    QTransform turned;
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
