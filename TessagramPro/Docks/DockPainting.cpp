/*
 * Computes the shape of a dock's shelf and draws it, flat or like glass, along with single parts
 * of a dock. Both shelf functions get their geometry from GetButtonDocStuff through the Shelf
 * struct. The glass shelf and the small parts go through DrawOn, which skips a null context and
 * restores the state afterward.
 */
#include "TessagramPro/Docks/DockPainting.h"

#include "Strokeworks/ScopeGuards.h"
#include "TessagramPro/Docks/BaseButtonDock.h"
#include "TessagramPro/Docks/DockLook.h"

namespace {

constexpr double kShelfHeight = 23.5;
/// The upper edge of the shading. h is in 75ths of half the width, v is the height above the edge of the
/// view.
constexpr TGPoint kShadingCurve[] = {{-35, 5},  {-25, 5.5}, {-15, 6.9}, {-5, 9.2},
                                     {5, 11.7}, {15, 14.1}, {25, 15.4}, {35, 15.9}};
constexpr Platform::Color kGlass = DockLook::Rgb(193, 206, 212);
constexpr Platform::Color kGlassShade = DockLook::Rgb(167, 182, 200);

// Gathers the results of GetButtonDocStuff. The polygons are passed by value, and the shelf relies
// on those copies sharing their points with its members.
struct Shelf
{
    Shelf(const TGRect& view, double halfWidth)
    {
        GetButtonDocStuff(view, halfWidth, outline, shading, base, foot[0], foot[1], foot[2], foot[3]);
    }

    TGPolygonRef outline;
    TGPolygonRef shading;
    TGRect base;
    // Lower left, upper left, upper right, lower right.
    TGPoint foot[4];
};

template <typename Draw>
void DrawOn(Platform::GraphicsContext* context, Draw draw)
{
    if (!context)
        return;
    const StContextState state(context);
    draw(FernQuartzEnv(context));
}

} // namespace

void GetButtonDocStuff(const TGRect& view, double halfWidth, TGPolygonRef outline, TGPolygonRef shading,
                       TGRect& base, TGPoint& p1, TGPoint& p2, TGPoint& p3, TGPoint& p4)
{
    // Heights count upward from the bottom edge, hence the minus sign. A height of -1 lies just
    // below the view.
    const auto at = [&](double h, double height) { return view.BottomMid() + TGPoint(h, -height); };
    p1 = at(-halfWidth, -1);
    p2 = at(-halfWidth, 2);
    p3 = at(halfWidth, 2);
    p4 = at(halfWidth, -1);
    // p2 and p4 are opposite corners, so the foot is 3 high, from -1 to 2.
    base = TGRect(p2, p4);

    const double halfTop = halfWidth - DockLook::kShelfSlant;
    // Repeats p1 to close the outline.
    outline.Append({p1, p2, at(-halfTop, kShelfHeight), at(halfTop, kShelfHeight), p3, p4, p1});

    shading.Append(p2);
    shading.Append(at(0.8 - halfWidth, kShadingCurve[0].v));
    for (const TGPoint point : kShadingCurve)
        shading.Append(at(point.h * halfWidth / 75, point.v));
    // The insets 0.8 and 3.4 keep the ends of the curve at the slanted sides. From height 2 to
    // 23.5 a side moves in by 5.2, so at height 15.9 it has moved by 13.9 / 21.5 * 5.2, about 3.4.
    // If the slant or the height of the shelf changes, they must too.
    shading.Append({at(halfWidth - 3.4, std::rbegin(kShadingCurve)->v), p3, p2});
}

void DrawButtonDock(const TGRect& view, TGStrokeworks* env, double halfWidth)
{
    const StGraphicsState state(env);
    env->SetFillColor(DockLook::kShelf);
    env->PaintPoly(Shelf(view, halfWidth).outline);
}

void NSDrawButtonDock(const TGRect& view, double halfWidth)
{
    DrawOn(Platform::GraphicsContext::Current(), [&](FernQuartzEnv quartz) {
        const Shelf shelf(view, halfWidth);
        // Draws into the same context as `quartz`, so the order of calls is the order of layers:
        // glass, shade, then the foot on top.
        const auto env = TGStrokeworks::Create(quartz.Context(), 1, true, 0);
        env->SetFillColor(kGlass);
        env->PaintPoly(shelf.outline);
        env->SetFillColor(kGlassShade);
        env->PaintPoly(shelf.shading);

        quartz.SetFinePenSize();
        quartz.SetColor(kWhiteRGB);
        quartz.PaintFrameRect(shelf.base);
        quartz.SetPenColor(kGlassShade);
        env->AddLines(shelf.foot);
        env->StrokePath();
    });
}

void DrawButtonBackground(TGStrokeworks* env, bool selected, const TGRect& rect)
{
    DrawOn(env->Context(),
           [&](FernQuartzEnv quartz) { quartz.DrawButtonBackground(selected, rect, nullptr); });
}

void DrawMiniGear(TGStrokeworks* env, TGPoint center)
{
    // Makes the square around the center as high as a button.
    constexpr double radius = BaseButtonDock::kButtonHeight / 2;
    DrawOn(env->Context(),
           [&](FernQuartzEnv quartz) { quartz.DrawMiniGear(TGRect(center, radius, radius), nullptr); });
}

void DrawInvertedImageInRect(const QImage& image, const QRectF& rect)
{
    DrawOn(Platform::GraphicsContext::Current(),
           [&](FernQuartzEnv quartz) { quartz.DrawUprightImage(image, rect); });
}
