/*
 * Draws small symbols from lines and arrowheads at fixed offsets from a start point. The two
 * location symbols are one double arrow in different directions. Their TGStrokeworks versions wrap
 * the others with a saved state and without antialiasing.
 */
#include "TessagramPro/Docks/EditFieldIcons.h"

#include "Strokeworks/ScopeGuards.h"
#include "TessagramPro/Geometry/PlanePoints.h"

namespace {

/// Draws a bold line with an arrowhead beyond each end. `degrees` is measured toward +y.
void DrawDoubleArrow(FernQuartzEnv env, TGPoint start, double degrees, double length)
{
    constexpr double kHeadSize = 3, kHeadBeyond = 2;
    // Must come before `along` is used, so that the line and both heads share the adjusted start.
    // With length 9, the heads are placed at -2 and 11.
    CenterOnPixel(start);
    const auto along = [&](double distance) { return CalcRadialPt(start, degrees, distance); };
    env.SetColor(kBlackRGB);
    env.SetBoldPenSize();
    env.DrawLine(start, along(length));
    env.SetFinePenSize();
    env.DrawFullArrow(along(-kHeadBeyond), kHeadSize, kHeadSize, degrees + 180, false, true);
    env.DrawFullArrow(along(length + kHeadBeyond), kHeadSize, kHeadSize, degrees, false, true);
    env.SetStdPenSize();
}

void DrawOn(TGStrokeworks* env, void (*draw)(FernQuartzEnv, TGPoint), TGPoint start)
{
    const StGraphicsState state(env);
    // Comes after the guard, which undoes it on return.
    env->SetAntialias(false);
    if (env->Context())
        draw(FernQuartzEnv(env->Context()), start);
}

} // namespace

void DrawLengthIcon(FernQuartzEnv env, TGPoint start)
{
    TGPoint lower = start + TGPoint(7, -3);
    CenterOnPixel(lower);
    // With the start at 0, the ends are near (7, -3) and (15, -11).
    const TGPoint upper = lower + TGPoint(8, -8);
    env.SetBoldPenSize();
    env.DrawLine(lower + TGPoint(1, -1), upper + TGPoint(-1, 1));
    env.SetStdPenSize();
    // The signs turn the strokes at each end back toward the other end, so each pair forms an
    // arrowhead that points outward.
    env.DrawVertLine(lower, -3);
    env.DrawHorzLine(lower, 3);
    env.DrawVertLine(upper, 3);
    env.DrawHorzLine(upper, -3);
}

void DrawAngleIcon(FernQuartzEnv env, TGPoint start)
{
    constexpr double kRadius = 5;
    const TGPoint center = start + TGPoint(10, -4);
    env.SetColor(kBlackRGB);
    env.SetStdPenSize();
    env.DrawLine(center + TGPoint(0, 2), RadialPt(center, 30, kRadius));
    env.FrameArc(TGRect(center, kRadius, kRadius), -30, -120);
    env.SetFinePenSize();
    // The angles belong together: 30 plus the sweep of 120 is 150, where the arrowhead sits.
    env.DrawFullArrow(RadialPt(center, 150, kRadius), 2, 2, 150, false, true);
    env.SetStdPenSize();
}

void DrawXLocIcon(FernQuartzEnv env, TGPoint start)
{
    DrawDoubleArrow(env, start, 0, 9);
}

void DrawYLocIcon(FernQuartzEnv env, TGPoint start)
{
    // 270 degrees points up, since y increases downward.
    DrawDoubleArrow(env, start, 270, 7);
}

void DrawNbrIcon(FernQuartzEnv env, TGPoint start)
{
    env.SetColor(kBlackRGB);
    env.SetBoldPenSize();
    // Butt caps end the bars exactly at their length. Round is set at the end, whatever the cap
    // was before.
    env.SetLineCap(Platform::PenCap::Butt);
    for (const double right : {6, 10})
        env.DrawVertLine(start + TGPoint(right, -1), -10);
    for (const double up : {4, 8})
        env.DrawHorzLine(start + TGPoint(3, -up), 10);
    env.SetLineCap(Platform::PenCap::Round);
    env.SetStdPenSize();
}

void DrawXLocIcon(TGStrokeworks* env, TGPoint start)
{
    // The parameter type of DrawOn selects the FernQuartzEnv overload, so this doesn't call
    // itself.
    DrawOn(env, DrawXLocIcon, start);
}

void DrawYLocIcon(TGStrokeworks* env, TGPoint start)
{
    DrawOn(env, DrawYLocIcon, start);
}
