/*
 * Strokes paths of many segments through GraphicsContext and compares the pictures with those of a
 * plain QPainter whose pen has the same width, caps and alpha. Both routes start in Drawn from the
 * same white image, so only the stroking can make them differ. A second test strokes far more
 * lines and limits the time instead of checking the picture.
 */
#include "Harness/Pictures.h"
#include "Harness/WorkTimer.h"
#include "Platform/Graphics/GraphicsContext.h"

#include <QImage>
#include <QPainter>
#include <gtest/gtest.h>

using namespace Platform;

namespace {

constexpr int kSide = 400;

/// A single line that runs up and down across the page many times.
QPainterPath Zigzag(bool closed)
{
    QPainterPath path({10, 10});
    // The odd step makes x switch between even and odd, which turns the line around: from x = 10
    // it goes to (13, 390), from x = 13 to (16, 10).
    for (int x = 10; x < kSide; x += 3)
        path.lineTo(x + 3, x % 2 ? 10 : kSide - 10);
    if (closed)
        path.closeSubpath();
    return path;
}

QPainterPath SeparateLines(int count, double side)
{
    QPainterPath path;
    for (int i = 0; i < count; ++i) {
        // Starts run from -side to just below side. With 250 lines and a side of 400 they are 3.2
        // apart.
        const double x = side * (2.0 * i / count - 1);
        path.moveTo(x, 0);
        path.lineTo(x + side, side);
    }
    return path;
}

template <typename Drawing>
QImage Drawn(int side, const Drawing& draw)
{
    QImage image(side, side, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::white);
    draw(image);
    return image;
}

QImage Stroked(const QPainterPath& path, double width, double alpha, int side)
{
    return Drawn(side, [&](QImage& image) {
        GraphicsContext context(&image, GraphicsContext::Axis::Down);
        context.SetLineWidth(width);
        context.SetLineCap(PenCap::Round);
        context.SetAlpha(alpha);
        context.AddPath(path);
        context.DrawPath(PathMode::Stroke);
    });
}

} // namespace

TEST(TangledPaths, LookAsThePainterDrawsThem)
{
    for (const auto& [path, alpha] :
         {std::pair(Zigzag(false), 1.0), {Zigzag(true), 0.5}, {SeparateLines(250, kSide), 0.5}}) {
        const QImage expected = Drawn(kSide, [&, alpha = alpha, &path = path](QImage& image) {
            QPainter painter(&image);
            painter.setRenderHint(QPainter::Antialiasing);
            QPen pen(QColor::fromRgbF(0, 0, 0, float(alpha)), 1.5, Qt::SolidLine, Qt::RoundCap,
                     Qt::SvgMiterJoin);
            // Stroked sets neither join nor miter limit, so the pen spells out what the context
            // must do by default.
            pen.setMiterLimit(10);
            painter.strokePath(path, pen);
        });
        EXPECT_TRUE(SamePicture(Stroked(path, 1.5, alpha, kSide), expected,
                                QStringLiteral("TangledPaths-%1").arg(path.elementCount())));
    }
}

TEST(TangledPaths, AreDrawnAtOnce)
{
    const WorkTimer timer;
    Stroked(SeparateLines(2000, 1000), 3, 0.5, 1000);
    EXPECT_LT(timer.Milliseconds(), 5000);
}
