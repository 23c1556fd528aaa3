/*
 * Folds paths that reach far outside a box into it and checks that the visible part looks
 * unchanged. The paths are lines, closed shapes and a curve; each is painted once folded and once
 * as it was, and the two pictures are compared.
 */
#include "Platform/Graphics/FoldedPath.h"

#include "Harness/Pictures.h"

#include <QPainter>

using namespace Platform;

namespace {

QImage Painted(const QPainterPath& filled, const QPainterPath& stroked)
{
    QImage image(100, 100, QImage::Format_RGB32);
    image.fill(Qt::white);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.fillPath(filled, Qt::red);
    painter.strokePath(stroked, QPen(Qt::black, 3, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    return image;
}

} // namespace

TEST(FoldedPath, StaysInItsBoxAndLooksTheSameThere)
{
    QPainterPath open({20, 20}), around, curved({10, 90});
    for (const QPointF point : {QPointF(80, 30), {-900, -700}, {60, 80}, {900, 300}})
        open.lineTo(point);
    around.addEllipse(QPointF(50, 50), 500, 400);
    around.addRect(30, 30, 700, 20);
    curved.cubicTo({300, -200}, {-250, -100}, {90, 95});

    // Five pixels wider than the picture on each side, so lines along the folded edges, 3 pixels
    // wide, stay out of sight.
    const QRectF box(-5, -5, 110, 110);
    for (const QPainterPath& path : {open, around, curved}) {
        const QPainterPath filled = FoldedInto(box, path, 1, FoldFor::Filling);
        EXPECT_TRUE(box.contains(filled.controlPointRect()));
        // Filling and stroking get separately folded paths, and both are painted into one picture
        // for the comparison.
        EXPECT_TRUE(SamePicture(Painted(filled, FoldedInto(box, path, 1, FoldFor::Stroking)),
                                Painted(path, path), "folded"));
    }
}
