#pragma once

#include <QImage>

namespace Platform {

class Color;

/// How far a shadow extends beyond its shape, as a multiple of the blur.
inline constexpr double kBlurReach = 1.5;

/// The smallest rectangle within `area` that contains all pixels that are not fully transparent.
QRect Inked(const QImage& image, const QRect& area);

/// Returns the blurred shadow of an image in one color, cropped to what is visible. QImage::offset() tells
/// its position relative to the image's top left corner. `blur` is in pixels. `format` decides whether the
/// color is premultiplied.
QImage BlurredShadow(const QImage& image, double blur, const Color& color, QImage::Format format);

} // namespace Platform
