#include "Platform/Graphics/Paint.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "Platform/Graphics/PaintTexture.h"

#include <QImage>

#include <algorithm>
#include <cmath>
#include <utility>

namespace Platform {

namespace {

// QPainter steps through a pattern in units of 1/65536 pixel, and rounds each step. With steps that need no
// rounding and never end on the edge of a pixel, each screen pixel gets the same color, whichever part is
// repainted.
constexpr double kLargestExactSize = 64;
constexpr double kAside = 2.0 / 65536;

/// The size of a pattern's pixel on the screen, adjusted by an invisible amount.
double WithExactSteps(double size)
{
    constexpr double kSteps = 65536 / 8;
    constexpr double kNotRoundedDown = 1 - 1e-12;
    return kSteps / std::round(kSteps / size) * kNotRoundedDown;
}

class PatternTexture : public PaintTexture
{
public:
    PatternTexture(const Paint::Rows& rows, const Color& foreground, const Color& background, double scale)
        : mCell(8, 8, QImage::Format_ARGB32_Premultiplied), mScale(scale)
    {
        for (int y = 0; y < 8; ++y)
            for (int x = 0; x < 8; ++x)
                mCell.setPixelColor(x, y, (rows[y] & 0x80 >> x ? foreground : background).ToQColor());
    }

    QBrush BaseBrush(const Place& place) const override
    {
        const double size = mScale * place.patternScale * place.pixelsPerUnit;
        const bool isMagnified = place.patternScale > 1 && size < kLargestExactSize;
        const double scale = (isMagnified ? WithExactSteps(size) : size) / place.pixelsPerUnit;
        const double aside = isMagnified ? scale * kAside : 0;
        // QPainter loses precision far from the origin, so the pattern starts near it.
        const auto nearby = [scale](double origin) { return std::remainder(origin, 8 * scale); };
        QBrush brush(mCell);
        brush.setTransform({scale, 0, 0, -scale, nearby(place.patternOrigin.x()) - aside,
                            nearby(place.patternOrigin.y()) + aside});
        return brush;
    }

private:
    QImage mCell;
    double mScale;
};

/// How many tiles are put side by side in one image, so that its size is close to a whole number of pixels.
int Repeats(double pixels)
{
    constexpr int kMostRepeats = 3;
    int best = 1;
    double least = 1;
    for (int count = 1; count <= kMostRepeats; ++count) {
        const double error = std::abs(count * pixels - std::round(count * pixels)) / count;
        if (error < least / 2) {
            best = count;
            least = error;
        }
    }
    return best;
}

class TileTexture : public PaintTexture
{
public:
    explicit TileTexture(PaintTile tile) : mTile(std::move(tile)) {}

    QBrush BaseBrush(const Place& place) const override
    {
        if (mTile.bounds.isEmpty() || !mTile.toBase.isInvertible())
            return {};
        if (mImage.isNull() || mPixelsPerUnit != place.pixelsPerUnit)
            Render(place);
        QBrush brush(mImage);
        // If the tile's y increases downward, the upper edge of the image is the edge of the bounds with the
        // smaller y.
        const double width = mCovered.width() / mImage.width(), height = mCovered.height() / mImage.height();
        const QTransform toTile = GrowsDown()
                                      ? QTransform(width, 0, 0, height, mCovered.left(), mCovered.top())
                                      : QTransform(width, 0, 0, -height, mCovered.left(), mCovered.bottom());
        brush.setTransform(toTile * mTile.toBase);
        return brush;
    }

    bool IsSmoothed() const override { return mTile.toBase.type() > QTransform::TxScale; }
    const PaintTile* Tile() const override { return &mTile; }

private:
    bool GrowsDown() const { return mTile.toBase.determinant() < 0; }

    void Render(const Place& place) const
    {
        constexpr double kMostPixels = 4096;
        const QTransform& toBase = mTile.toBase;
        const double width =
            mTile.bounds.width() * std::hypot(toBase.m11(), toBase.m12()) * place.pixelsPerUnit;
        const double height =
            mTile.bounds.height() * std::hypot(toBase.m21(), toBase.m22()) * place.pixelsPerUnit;
        const int columns = Repeats(width), rows = Repeats(height);
        const auto pixels = [&](double length) {
            return int(std::clamp(std::round(length), 1.0, kMostPixels));
        };

        mPixelsPerUnit = place.pixelsPerUnit;
        mCovered = {mTile.bounds.topLeft(),
                    QSizeF(mTile.bounds.width() * columns, mTile.bounds.height() * rows)};
        mImage = QImage(pixels(columns * width), pixels(rows * height), QImage::Format_ARGB32_Premultiplied);
        mImage.fill(Qt::transparent);
        mImage.setDevicePixelRatio(place.pixelsPerUnit);
        {
            using Axis = GraphicsContext::Axis;
            GraphicsContext context(&mImage, GrowsDown() ? Axis::Down : Axis::Up);
            context.SetDrawsToScreen(place.drawsToScreen);
            const QSizeF size = mImage.deviceIndependentSize();
            context.Concat(
                QTransform::fromScale(size.width() / mCovered.width(), size.height() / mCovered.height()));
            context.Concat(QTransform::fromTranslate(-mCovered.left(), -mCovered.top()));
            // Lines on the edge of a tile extend into the next one, so adjacent tiles are drawn, too.
            mTile.Draw(context, QRect(-1, -1, columns + 2, rows + 2));
        }
        mImage.setDevicePixelRatio(1);
    }

    PaintTile mTile;
    // Cached for the last resolution:
    mutable QImage mImage;
    mutable QRectF mCovered;
    mutable double mPixelsPerUnit = 0;
};

} // namespace

Paint::Paint(std::shared_ptr<const PaintTexture> texture, double alpha)
    : mTexture(std::move(texture)), mTextureAlpha(alpha)
{
}

void PaintTile::Draw(GraphicsContext& context, const QRect& columnsAndRows) const
{
    GraphicsContext* const before = GraphicsContext::Current();
    GraphicsContext::SetCurrent(&context);
    for (int row = columnsAndRows.top(); row <= columnsAndRows.bottom(); ++row)
        for (int column = columnsAndRows.left(); column <= columnsAndRows.right(); ++column) {
            context.Save();
            context.Concat(QTransform::fromTranslate(column * bounds.width(), row * bounds.height()));
            draw(context);
            context.Restore();
        }
    GraphicsContext::SetCurrent(before);
}

Paint Paint::Pattern(const Rows& rows, const Color& foreground, const Color& background, double alpha,
                     double scale)
{
    return {std::make_shared<PatternTexture>(rows, foreground, background, scale), alpha};
}

Paint Paint::Tile(const QRectF& bounds, const QTransform& toBase, DrawTile draw, double alpha)
{
    return {std::make_shared<TileTexture>(PaintTile{bounds, toBase, std::move(draw)}), alpha};
}

} // namespace Platform
