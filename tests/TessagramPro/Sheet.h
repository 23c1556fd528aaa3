#pragma once

#include "TessagramPro/Icons/FernQuartzEnv.h"

#include <QImage>

/// An image to draw on, with y growing down.
struct Sheet
{
    explicit Sheet(QSize size, QColor paper = Qt::white) : image(Blank(size, paper)) {}

    static QImage Blank(QSize size, QColor paper)
    {
        QImage blank(size, QImage::Format_ARGB32_Premultiplied);
        blank.fill(paper);
        return blank;
    }

    /// The bounding rectangle of everything that is not white.
    QRect Ink() const { return InkOf(image); }
    static QRect InkOf(const QImage& image)
    {
        QRect ink;
        for (int y = 0; y < image.height(); ++y)
            for (int x = 0; x < image.width(); ++x)
                if (image.pixel(x, y) != qRgb(255, 255, 255))
                    ink |= QRect(x, y, 1, 1);
        return ink;
    }

    QImage image;
    Platform::GraphicsContext context{&image, Platform::GraphicsContext::Axis::Down};
    FernQuartzEnv env{&context};
};
