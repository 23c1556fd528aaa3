/*
 * Gives the drawing tests a small image to draw on and ways to examine its pixels. The arrow and
 * star operators lead to the TGStrokeworks, whose output passes through the graphics context into
 * the image. The zoom is both applied to the context and told to the TGStrokeworks. Antialiasing
 * starts switched off, so colours can be compared exactly.
 */
#pragma once

#include "Platform/Graphics/GraphicsContext.h"
#include "Strokeworks/TGStrokeworks.h"

#include <QImage>

#include <memory>

/// A white image with a drawing environment. The origin is at the top left, and y grows down.
class Canvas
{
public:
    explicit Canvas(double zoom = 1, int side = 64) : mImage(side, side, QImage::Format_ARGB32_Premultiplied)
    {
        mImage.fill(Qt::white);
        mContext =
            std::make_unique<Platform::GraphicsContext>(&mImage, Platform::GraphicsContext::Axis::Down);
        mContext->Concat(QTransform::fromScale(zoom, zoom));
        mContext->SetAntialias(false);
        mStrokeworks = TGStrokeworks::Create(mContext.get(), zoom, true, 0.01);
    }

    TGStrokeworks* operator->() { return mStrokeworks.get(); }
    TGStrokeworks& operator*() { return *mStrokeworks; }

    QColor At(int x, int y) const { return mImage.pixelColor(x, y); }

    /// The bounding rectangle of all pixels that are not white.
    QRect Inked() const
    {
        // A null QRect united with a pixel becomes that pixel, so the result stays empty when
        // nothing was drawn.
        QRect inked;
        ForEachPixel([&](int x, int y, QRgb pixel) {
            if (pixel != 0xFFFFFFFF)
                inked |= QRect(x, y, 1, 1);
        });
        return inked;
    }

    int CountOf(const QColor& color) const
    {
        int count = 0;
        ForEachPixel([&](int, int, QRgb pixel) { count += pixel == color.rgba(); });
        return count;
    }

private:
    template <typename Function>
    void ForEachPixel(Function function) const
    {
        for (int y = 0; y < mImage.height(); ++y)
            for (int x = 0; x < mImage.width(); ++x)
                function(x, y, mImage.pixel(x, y));
    }

    // Keep this order: the context is given the address of the image and the TGStrokeworks that of
    // the context, and members are destroyed in reverse. For the same reason a Canvas should not
    // be moved.
    QImage mImage;
    std::unique_ptr<Platform::GraphicsContext> mContext;
    std::unique_ptr<TGStrokeworks> mStrokeworks;
};
