#pragma once

#include "Platform/Graphics/GraphicsContext.h"
#include "Strokeworks/TGStrokeworks.h"

#include <QImage>

#include <functional>

/// Draws a part of a drawing on white, like a screen at this zoom. `pixelRatio` is the number of device
/// pixels for each logical pixel.
inline QImage DrawnOnPage(const QRectF& area, double zoom, const std::function<void(TGStrokeworks*)>& draw,
                          double pixelRatio = 1)
{
    QImage image((area.size() * zoom * pixelRatio).toSize(), QImage::Format_ARGB32_Premultiplied);
    image.setDevicePixelRatio(pixelRatio);
    image.fill(Qt::white);
    Platform::GraphicsContext context(&image, Platform::GraphicsContext::Axis::Down);
    context.SetDrawsToScreen(true);
    context.Concat(QTransform::fromScale(zoom, zoom));
    context.Concat(QTransform::fromTranslate(-area.x(), -area.y()));
    draw(TGStrokeworks::Create(&context, zoom, true, 0.1).get());
    return image;
}
