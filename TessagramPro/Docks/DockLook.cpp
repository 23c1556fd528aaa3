/*
 * Builds the outline of a button and paints it with a shaded fill and a thin frame, in colors that
 * the caller chooses.
 */
#include "TessagramPro/Docks/DockLook.h"

#include "TessagramPro/Icons/FernQuartzEnv.h"
#include "TessagramPro/Icons/IconShapes.h"

#include <QLinearGradient>
#include <QPainter>

namespace DockLook {

namespace {

// A share of the height, so that wide rows of segments get the same corners as narrow buttons. A
// height of 20 gives 3.
constexpr double kCornerShare = 0.15;

} // namespace

QPainterPath ButtonOutline(const QRectF& rect)
{
    return IconShapes::Box(rect, kCornerShare * rect.height());
}

void PaintButton(FernQuartzEnv env, const QPainterPath& outline, const QRectF& body, const Shades& shades)
{
    // A single fill, since a dock is repainted each time the pointer moves.
    QLinearGradient shading(body.topLeft(), body.bottomLeft());
    shading.setStops({{0, shades.top.Current().ToQColor()}, {1, shades.bottom.Current().ToQColor()}});
    env.Context()->Draw(body, [&](QPainter& painter) { painter.fillPath(outline, shading); });

    // The frame follows the fill, which would otherwise cover the inner half of its line.
    env.SetPenColor(shades.frame);
    env.SetFinePenSize();
    env.AddPath(outline);
    env.Stroke();
}

} // namespace DockLook
