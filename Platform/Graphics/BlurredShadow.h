#pragma once

#include <QImage>

namespace Platform {

class Color;

/// How far a shadow spreads over its shape, as a multiple of its blur.
inline constexpr double kBlurReach = 1.5;

/// The smallest part of the area with all that can be seen there.
QRect Inked(const QImage& image, const QRect& area);

/// The shadow of what an image shows, in one colour and softened; `blur` is in pixels. It holds what can be
/// seen of it, and its offset says where that lies from the image's corner. `format` says whether its colour
/// is premultiplied.
QImage BlurredShadow(const QImage& image, double blur, const Color& color, QImage::Format format);

} // namespace Platform
