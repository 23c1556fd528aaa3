#include "Platform/Graphics/BlurredShadow.h"

#include "Platform/Color.h"

#include <QImage>

#include <algorithm>
#include <array>
#include <cmath>
#include <vector>

namespace Platform {

namespace {

/// Three passes of a moving average come close to a Gaussian. The widths are odd, so that nothing is shifted;
/// these are their halves.
std::array<int, 3> BoxRadii(double blur)
{
    const double variance = blur / 2 * blur / 2;
    const int smaller =
        int((std::sqrt(4 * variance + 1) - 1) / 2); // radius of the box just below the ideal one
    const int width = 2 * smaller + 1;
    const double smallerBoxes = (12 * variance - 3 * width * width - 12 * width - 9) / (-4 * width - 4);
    std::array<int, 3> radii;
    for (int i = 0; i < 3; ++i)
        radii[i] = i < std::lround(smallerBoxes) ? smaller : smaller + 1;
    return radii;
}

void Average(const std::vector<float>& row, std::vector<float>& result, int radius)
{
    const int length = int(row.size());
    const float share = 1.0f / float(2 * radius + 1);
    double sum = 0;
    for (int i = 0; i < std::min(radius, length); ++i)
        sum += row[i];
    for (int i = 0; i < length; ++i) {
        if (i + radius < length)
            sum += row[i + radius];
        result[i] = float(sum) * share;
        if (i >= radius)
            sum -= row[i - radius];
    }
}

/// Softens each row and lays it down as a column, so that two calls soften both ways.
std::vector<float> SoftenRows(const std::vector<float>& pixels, int width, int height,
                              const std::array<int, 3>& radii)
{
    std::vector<float> columns(pixels.size());
    std::vector<float> row(width), result(width);
    for (int y = 0; y < height; ++y) {
        std::copy_n(pixels.begin() + size_t(y) * width, width, row.begin());
        for (const int radius : radii) {
            Average(row, result, radius);
            row.swap(result);
        }
        for (int x = 0; x < width; ++x)
            columns[size_t(x) * height + y] = row[x];
    }
    return columns;
}

} // namespace

QImage BlurredShadow(const QImage& image, double blur, const Color& color)
{
    const std::array<int, 3> radii = BoxRadii(blur);
    const int margin = radii[0] + radii[1] + radii[2];
    const int width = image.width() + 2 * margin, height = image.height() + 2 * margin;

    std::vector<float> alpha(size_t(width) * height);
    for (int y = 0; y < image.height(); ++y) {
        const auto* const line = reinterpret_cast<const QRgb*>(image.constScanLine(y));
        float* const target = &alpha[size_t(y + margin) * width + margin];
        std::transform(line, line + image.width(), target, [](QRgb pixel) { return float(qAlpha(pixel)); });
    }
    if (margin > 0)
        alpha = SoftenRows(SoftenRows(alpha, width, height, radii), height, width, radii);

    std::array<QRgb, 256> shades;
    for (int i = 0; i < 256; ++i)
        shades[i] = qPremultiply(color.WithAlpha(color.Alpha() * i / 255).ToQColor().rgba());
    QImage shadow(width, height, QImage::Format_ARGB32_Premultiplied);
    for (int y = 0; y < height; ++y) {
        const float* const source = &alpha[size_t(y) * width];
        std::transform(source, source + width, reinterpret_cast<QRgb*>(shadow.scanLine(y)),
                       [&](float value) { return shades[std::clamp(int(value + 0.5f), 0, 255)]; });
    }
    return shadow;
}

} // namespace Platform
