/*
 * Computes gradient colors and paints them into an image pixel by pixel. Shade picks a position
 * functor for the kind of gradient, and ShadeWith calls it with each pixel's center, mapped to
 * gradient space. The functor returns a position along the gradient, or NaN where nothing is
 * drawn, and ColorAt turns positions into colors.
 */
#include "Platform/Graphics/Gradient.h"

#include <QImage>
#include <QTransform>

#include <algorithm>
#include <cmath>
#include <limits>

namespace Platform {

namespace {

constexpr double kNowhere = std::numeric_limits<double>::quiet_NaN();

/// The position of a point in a radial gradient. If several circles pass through the point, the one painted
/// last counts.
class CirclePosition
{
public:
    // The circle at position s has the center start + s * mWay and the radius startRadius + s *
    // mGrowth. Requiring that it pass through the point gives mSquare * s² - 2 * half * s + rest =
    // 0. The initializers use mWay and mGrowth, so these must be declared before mSquare.
    explicit CirclePosition(const Gradient& gradient)
        : mGradient(gradient), mWay(gradient.end - gradient.start),
          mGrowth(gradient.endRadius - gradient.startRadius),
          mSquare(QPointF::dotProduct(mWay, mWay) - mGrowth * mGrowth)
    {
    }

    double operator()(QPointF point) const
    {
        const QPointF from = point - mGradient.start;
        const double radius = mGradient.startRadius;
        const double half = QPointF::dotProduct(from, mWay) + radius * mGrowth;
        const double rest = QPointF::dotProduct(from, from) - radius * radius;
        // When the radii differ by the distance of the centers, the equation becomes linear, and
        // the formula below would divide by about 0.
        if (std::abs(mSquare) < 1e-12)
            return Valid(rest / (2 * half));
        // NaN if no circle passes through the point; Valid then returns NaN too. For concentric
        // circles with radii 0 and 10 and a point at distance 5, the solutions are -0.5 and 0.5.
        // The larger one is tried first.
        const double root = std::sqrt(half * half - mSquare * rest);
        const double one = (half + root) / mSquare, other = (half - root) / mSquare;
        const double last = Valid(std::max(one, other));
        return std::isnan(last) ? Valid(std::min(one, other)) : last;
    }

private:
    double Valid(double position) const
    {
        // A solution with a negative radius satisfies the squared equation, but is not a circle.
        const bool isDrawn = mGradient.startRadius + position * mGrowth >= 0 &&
                             (position >= 0 || mGradient.extendStart) &&
                             (position <= 1 || mGradient.extendEnd);
        return isDrawn ? position : kNowhere;
    }

    const Gradient& mGradient;
    QPointF mWay;
    double mGrowth;
    double mSquare;
};

class LinePosition
{
public:
    explicit LinePosition(const Gradient& gradient) : mGradient(gradient), mWay(gradient.end - gradient.start)
    {
        // Dividing by the squared length makes the dot product 0 at the start and 1 at the end.
        // From (0, 0) to (10, 0), the point (5, 3) gets 0.5.
        mWay /= QPointF::dotProduct(mWay, mWay);
    }

    double operator()(QPointF point) const
    {
        const double position = QPointF::dotProduct(point - mGradient.start, mWay);
        const bool isDrawn =
            (position >= 0 || mGradient.extendStart) && (position <= 1 || mGradient.extendEnd);
        return isDrawn ? position : kNowhere;
    }

private:
    const Gradient& mGradient;
    QPointF mWay;
};

template <typename Position>
void ShadeWith(const Position& position, const Gradient& gradient, QImage& image,
               const QTransform& toGradient)
{
    constexpr int kShades = 4096;
    const auto computed = [&](int i) {
        return qPremultiply(gradient.ColorAt(double(i) / kShades).ToQColor().rgba());
    };
    // A table of all shades only pays off if there are more pixels than shades.
    std::vector<QRgb> table;
    if (qint64(image.width()) * image.height() > kShades) {
        // One more than kShades, since position 1 rounds to the index kShades itself.
        table.resize(kShades + 1);
        for (int i = 0; i <= kShades; ++i)
            table[i] = computed(i);
    }
    const auto shade = [&](int i) { return table.empty() ? computed(i) : table[i]; };

    // One pixel to the right is the same step everywhere in gradient space, which holds for
    // matrices without perspective.
    const QPointF step(toGradient.m11(), toGradient.m12());
    for (int y = 0; y < image.height(); ++y) {
        auto* const line = reinterpret_cast<QRgb*>(image.scanLine(y));
        const QPointF start = toGradient.map(QPointF(0.5, y + 0.5));
        for (int x = 0; x < image.width(); ++x) {
            const double at = position(start + x * step);
            // Pixels outside the gradient are overwritten with transparency, not left as they
            // were.
            line[x] = std::isnan(at) ? 0 : shade(int(std::clamp(at, 0.0, 1.0) * kShades + 0.5));
        }
    }
}

} // namespace

Color Gradient::ColorAt(double position) const
{
    if (stops.empty())
        return {};
    // `before` is strictly below `position` and `next` is not, so the division below never has a
    // zero divisor, even if two stops share a position for a sharp edge. With stops at 0, 0.5, 0.5
    // and 1, position 0.75 mixes the last two equally.
    const auto next =
        std::find_if(stops.begin(), stops.end(), [&](const Stop& stop) { return position <= stop.position; });
    if (next == stops.begin())
        return stops.front().color;
    if (next == stops.end())
        return stops.back().color;
    const Stop& before = *(next - 1);
    const double share = (position - before.position) / (next->position - before.position);
    const auto mix = [&](double a, double b) { return a * (1 - share) + b * share; };
    return {mix(before.color.Red(), next->color.Red()), mix(before.color.Green(), next->color.Green()),
            mix(before.color.Blue(), next->color.Blue()), mix(before.color.Alpha(), next->color.Alpha())};
}

void Gradient::Shade(QImage& image, const QTransform& pixelsToGradient) const
{
    if (kind == Kind::Radial)
        ShadeWith(CirclePosition(*this), *this, image, pixelsToGradient);
    else
        ShadeWith(LinePosition(*this), *this, image, pixelsToGradient);
}

} // namespace Platform
