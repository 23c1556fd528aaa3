/*
 * Draws the parts of a dock: the shelf, the button bodies and the gear picture. Each method maps
 * its geometry through the optional transform before it draws. Outlines and colors come from
 * DockLook, so the buttons share one shape whatever their color.
 */
#include "TessagramPro/Icons/FernQuartzEnv.h"

#include "Platform/ThemedIcon.h"
#include "TessagramPro/Docks/ButtonStyles.h"
#include "TessagramPro/Docks/DockLook.h"

namespace {

/// The gear fills three quarters of its picture, and must fill 0.6 of the button's height.
constexpr double kGearPictureShare = 0.8;

} // namespace

void FernQuartzEnv::DrawButtonBackground(bool selected, const QRectF& rect, const QTransform* transform)
{
    const QRectF body = TransformOrIdentity(transform).mapRect(rect);
    DockLook::PaintButton(*this, DockLook::ButtonOutline(body), body,
                          selected ? DockLook::kSelected : DockLook::kPlain);
}

void FernQuartzEnv::DrawYellowButtonBackground(const QRectF& rect, const QTransform* transform)
{
    SetPenColor(DockLook::kPlain.frame);
    SetFinePenSize();
    SetFillColor(Platform::Colors::Yellow);
    AddPath(DockLook::ButtonOutline(TransformOrIdentity(transform).mapRect(rect)));
    StrokeFill();
}

void FernQuartzEnv::DrawButtonDock(const TGRect& view, double halfWidth, const QTransform* transform,
                                   double height)
{
    const double left = view.MidPt().h - halfWidth, right = view.MidPt().h + halfWidth;
    const double slant = DockLook::kShelfSlant, top = height + 2;
    QPainterPath shelf;
    shelf.addPolygon(
        QPolygonF({{left, -1}, {left, 2}, {left + slant, top}, {right - slant, top}, {right, -1}}));
    // The outline is still open here. Filling joins its last point to the first along y = −1.
    SetFillColor(DockLook::kShelf);
    AddPath(TransformOrIdentity(transform).map(shelf));
    Fill();
}

void FernQuartzEnv::DrawMiniGear(const QRectF& rect, const QTransform* transform, QIcon::Mode look)
{
    // For a height of 20, the radius is 8 and the picture 16 high, so the gear in it is 12 high,
    // which is 0.6 of 20. The transform moves the center but does not change this size.
    const double radius = kGearPictureShare * rect.height() / 2;
    const TGPoint center = TransformOrIdentity(transform).map(rect.center());
    DrawPicture(Platform::ThemedIcon(ButtonPicture("Gear")), TGRect(center, radius, radius), look);
}
