#pragma once

#include <QImage>

namespace Platform {

class Color;

/// How far a shadow spreads over its shape, as a multiple of its blur.
inline constexpr double kBlurReach = 1.5;

/// The shadow of what an image shows, in one colour and softened; `blur` is in pixels. It is larger than the
/// image by the same margin on each side. `format` says whether its colour is premultiplied.
QImage BlurredShadow(const QImage& image, double blur, const Color& color, QImage::Format format);

} // namespace Platform
