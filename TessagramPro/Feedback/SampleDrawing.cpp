/*
 * Sample views are drawn here on whatever graphics context is current, and without one nothing is
 * drawn. Objects go through FernNSEnv, which sets up a temporary TGStrokeworks for each call, and
 * the NSDraw and NSFrame functions only configure it. Guide lines, frames and handles instead go
 * through OnCurrentContext, which gives a callback a fresh FernQuartzEnv. Both ways save the
 * context's state first, so pens, colors and transforms set while drawing do not reach the caller.
 */
#include "TessagramPro/Feedback/SampleDrawing.h"

#include "Strokeworks/ScopeGuards.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Icons/FernQuartzEnv.h"
#include "Tessagramdb/Drawing/DrawItem.h"

using Platform::GraphicsContext;
namespace Colors = Platform::Colors;

namespace {

constexpr double kThinnestPen = 0.5;
constexpr double kKnobRadius = 6;
constexpr double kLargeKnobRadius = 8;

// The callback runs at once, so it may capture local variables by reference. It starts with the
// standard pen size.
template <typename Draw>
void OnCurrentContext(Draw draw)
{
    GraphicsContext* const context = GraphicsContext::Current();
    if (!context)
        return;
    const StContextState state(context);
    FernQuartzEnv env(context);
    env.SetStdPenSize();
    draw(env);
}

/// Draws along the top and the left side.
void StrokeBevel(FernQuartzEnv& env, const QRectF& rect, const Platform::Color& color)
{
    env.SetPenColor(color);
    env.Context()->AddLines(std::array{rect.topRight(), rect.topLeft(), rect.bottomLeft()});
    env.Stroke();
}

} // namespace

void FernNSEnv::NSDrawObj(const TGObject& object) const
{
    GraphicsContext* const context = GraphicsContext::Current();
    // A scale of zero, infinity or NaN is rejected because its reciprocal is used below.
    if (!context || !std::isnormal(mScale))
        return;
    const StContextState state(context);
    const bool onScreen = context->DrawsToScreen();
    context->SetDrawsToScreen(false);
    // Applies the scale to the geometry instead of the context, since the context would also scale pens.
    context->Concat(QTransform::fromScale(1 / mScale, 1 / mScale));
    // If the caller scaled the context by 4, the step above cancels that, and the geometry
    // transform enlarges a line of 10 units to 40. Its pen keeps its width, but is at least 0.5.
    const auto env = TGStrokeworks::Create(context, 1, true, kThinnestPen);
    env->SetGeometryTransform(QTransform::fromScale(mScale, mScale));
    (mFrameIt ? FrameItem : DrawItem)(env.get(), &object, nullptr);
    context->SetDrawsToScreen(onScreen);
}

void FernQuartzEnv::DrawObj(const TGObject& object) const
{
    // NSDrawItem takes no context and uses the current one, so this object's own context must be
    // current during the call.
    const StCurrentContext current(mContext);
    NSDrawItem(object);
}

void NSDrawItem(const TGObject& object)
{
    NSDrawItemScaled(object, 1);
}

void NSDrawItemScaled(const TGObject& object, double scale)
{
    FernNSEnv env;
    env.ScaleScale(scale);
    env.NSDrawObj(object);
}

void NSFrameItem(const TGObject& object)
{
    NSFrameItemScaled(object, 1);
}

void NSFrameItemScaled(const TGObject& object, double scale)
{
    FernNSEnv env;
    env.SetFrameIt(true);
    env.ScaleScale(scale);
    env.NSDrawObj(object);
}

void NSDrawWorldGuideLine(const TGPoint& a, const TGPoint& b)
{
    OnCurrentContext([&](FernQuartzEnv& env) { env.DrawGuideLine(a, b); });
}

void FrameDialogSampleBox(const QRectF& box)
{
    OnCurrentContext([&](FernQuartzEnv& env) {
        StrokeBevel(env, box.adjusted(1, 1, -2, -2), Colors::Gray);
        StrokeBevel(env, box.adjusted(2, 2, -4, -3), Colors::LightGray);
        env.SetPenColor(Colors::Gray);
        // The inset of half a unit keeps a pen one unit wide inside the box, since a stroke is
        // centered on its path.
        env.FrameRect(box.adjusted(0.5, 0.5, -0.5, -0.5));
    });
}

double EditDataPointRadius()
{
    return kKnobRadius;
}

QRectF EditDataPointRect(const TGPoint& point)
{
    // This is always the small handle, 12 by 12 units, even while DrawEditDataPoint shows the
    // large one with radius 8.
    return TGRect(point, kKnobRadius, kKnobRadius);
}

void DrawEditDataPoint(const TGPoint& point, bool large, bool alert)
{
    constexpr double kHalo = 0.8;
    constexpr FernColor kKnobBlue(116, 177, 220);
    const double radius = large ? kLargeKnobRadius : kKnobRadius;
    const TGRect knob(point, radius, radius);
    OnCurrentContext([&](FernQuartzEnv& env) {
        env.Context()->SetShadow({}, 3, Colors::Black);
        // The halo must come before the knob, which covers all but its outer 0.8 units. A large
        // handle has neither this halo nor the white ring.
        if (!large) {
            env.SetFillColor(Colors::Gray);
            env.PaintOval(TGRect(point, radius + kHalo, radius + kHalo));
        }
        env.SetFillColor(alert ? kRedRGB : kKnobBlue.RGB());
        env.PaintOval(knob);
        // Without this, the ring and the cross would cast shadows onto the knob.
        env.Context()->RemoveShadow();
        if (!large) {
            env.SetPenColor(kWhiteRGB);
            env.SetBoldPenSize();
            env.AddEllipseInRect(knob);
            env.Stroke();
        }
        QPainterPath cross;
        AddPt(cross, point, 3);
        env.SetPenColor(kBlackRGB);
        env.SetStdPenSize();
        env.AddPath(cross);
        env.Stroke();
    });
}
