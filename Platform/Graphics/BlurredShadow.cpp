#include "Platform/Graphics/BlurredShadow.h"

#include "Platform/Color.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <memory>
#include <span>
#include <vector>

namespace Platform {

namespace {

/// Three passes of a moving average approximate a Gaussian blur. Returns their radii: widths are odd (2 ×
/// radius + 1), so that nothing is shifted.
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

/// Rows that are blurred at the same time, which takes hardly longer than one row.
constexpr int kLanes = 16;
using Lanes = std::array<float, kLanes>;

/// Writes the sum of each value and the `count` - 1 values before it. Values beyond the ends count as 0, so
/// there are `count` - 1 more sums than values.
void AddNeighbours(const Lanes* values, int length, int count, Lanes* sums)
{
    Lanes sum{};
    for (int i = 0; i < length + count - 1; ++i) {
        if (i < length)
            std::transform(sum.begin(), sum.end(), values[i].begin(), sum.begin(), std::plus());
        if (i >= count)
            std::transform(sum.begin(), sum.end(), values[i - count].begin(), sum.begin(), std::minus());
        sums[i] = sum;
    }
}

/// Blurs each row, which grows by the margin on both sides, and writes it as a column, so that a second call
/// blurs the other direction. Writes sums, which the caller must divide by the product of the box widths.
template <typename Read, typename Write>
void SoftenRows(int width, int height, const std::array<int, 3>& radii, const Read& read, const Write& write)
{
    const int softWidth = width + 2 * (radii[0] + radii[1] + radii[2]);
    std::vector<Lanes> rows(softWidth), sums(softWidth);
    for (int top = 0; top < height; top += kLanes) {
        const int count = std::min(kLanes, height - top);
        for (int lane = 0; lane < count; ++lane)
            for (int x = 0; x < width; ++x)
                rows[x][lane] = read(x, top + lane);
        int length = width;
        for (const int radius : radii) {
            AddNeighbours(rows.data(), length, 2 * radius + 1, sums.data());
            rows.swap(sums);
            length += 2 * radius;
        }
        for (int x = 0; x < softWidth; ++x)
            for (int lane = 0; lane < count; ++lane)
                write(top + lane, x, rows[x][lane]);
    }
}

} // namespace

QRect Inked(const QImage& image, const QRect& area)
{
    const auto isInk = [](QRgb pixel) { return qAlpha(pixel) != 0; };
    QRect inked;
    for (int y = area.top(); y <= area.bottom(); ++y) {
        const std::span line(reinterpret_cast<const QRgb*>(image.constScanLine(y)) + area.left(),
                             area.width());
        const auto first = std::ranges::find_if(line, isInk);
        if (first == line.end())
            continue;
        const auto last = std::find_if(line.rbegin(), line.rend(), isInk);
        inked |= QRect(area.left() + int(first - line.begin()), y, int(last.base() - first), 1);
    }
    return inked;
}

QImage BlurredShadow(const QImage& image, double blur, const Color& color, QImage::Format format)
{
    const std::array<int, 3> radii = BoxRadii(blur);
    const double weight = (2.0 * radii[0] + 1) * (2 * radii[1] + 1) * (2 * radii[2] + 1);
    const int margin = radii[0] + radii[1] + radii[2];
    const int height = image.height(), softWidth = image.width() + 2 * margin;

    constexpr int kFineness = 256; // steps for each alpha level in the result of the first pass
    const auto columns = std::make_unique_for_overwrite<quint16[]>(size_t(softWidth) * height);
    const auto pixels = reinterpret_cast<const QRgb*>(image.constBits());
    const qsizetype line = image.bytesPerLine() / qsizetype(sizeof(QRgb));
    SoftenRows(
        image.width(), height, radii, [=](int x, int y) { return float(qAlpha(pixels[y * line + x])); },
        [&columns, height, share = float(kFineness / weight)](int x, int y, float sum) {
            columns[size_t(y) * height + x] = quint16(sum * share + 0.5f);
        });

    const QRgb opaque = color.ToQColor().rgb();
    std::array<QRgb, 256> shades;
    for (int i = 0; i < 256; ++i) {
        const QRgb shade = qRgba(qRed(opaque), qGreen(opaque), qBlue(opaque), i);
        shades[i] = format == QImage::Format_ARGB32 ? shade : qPremultiply(shade);
    }
    QImage shadow(softWidth, height + 2 * margin, format);
    const auto softened = reinterpret_cast<QRgb*>(shadow.bits());
    SoftenRows(
        height, softWidth, radii,
        [&columns, height](int x, int y) { return float(columns[size_t(y) * height + x]); },
        [&shades, softened, softWidth,
         share = float(color.ToQColor().alphaF() / kFineness / weight)](int x, int y, float sum) {
            softened[size_t(y) * softWidth + x] = shades[std::min(int(sum * share + 0.5f), 255)];
        });
    const QRect seen = Inked(shadow, shadow.rect());
    QImage part = seen.isEmpty() ? QImage() : shadow.copy(seen);
    part.setOffset(seen.topLeft() - QPoint(margin, margin));
    return part;
}

} // namespace Platform
