/*
 * Paints numbered icons through a painter function and lays them out as one picture, or reads back
 * the pages of a PDF file. IconGrid calls IconPicture twice for each number, with sides of 40 and
 * 28, so the painter must give the same icon each time it gets the same number.
 */
#pragma once

#include "../Sheet.h"
#include "Harness/Pictures.h"
#include "Platform/Pdf/PdfPage.h"
#include "Strokeworks/ScopeGuards.h"

#include <QFile>

#include <functional>

using IconPainter = std::function<void(int number, Platform::GraphicsContext*, const TGTRect<short>&)>;

/// Paints an icon at twice its size, with y growing up, on a gray that makes white visible.
inline QImage IconPicture(const IconPainter& paint, int number, short side)
{
    QImage image = Sheet::Blank({2 * side, 2 * side}, QColor(236, 236, 236));
    Platform::GraphicsContext context(&image);
    context.Concat(QTransform::fromScale(2, 2));
    paint(number, &context, {0, 0, side, side});
    return image.copy();
}

/// Shows each icon large, and small below it.
inline QImage IconGrid(int count, const IconPainter& paint)
{
    constexpr int kColumns = 14, kWidth = 82, kHeight = 144;
    // The division rounds up, so 15 icons get (15 + 13) / 14 = 2 rows.
    Sheet sheet({kColumns * kWidth, (count + kColumns - 1) / kColumns * kHeight});
    for (int number = 0; number < count; ++number) {
        const QPointF corner(number % kColumns * kWidth, number / kColumns * kHeight);
        sheet.env.DrawUprightImage(IconPicture(paint, number, 40), {corner, QSizeF(80, 80)});
        // The small picture is 56 wide, so an inset of 12 centres it under the large one of 80,
        // and it ends at 82 + 56 = 138, within the cell's 144.
        sheet.env.DrawUprightImage(IconPicture(paint, number, 28),
                                   {corner + QPointF(12, 82), QSizeF(56, 56)});
    }
    return sheet.image.copy();
}

inline std::vector<Platform::PdfPage> PagesOf(const QString& path)
{
    QFile file(path);
    // A file that can't be opened is read as empty bytes, not reported here, so callers check the
    // number of pages.
    return Platform::PdfPage::Read(file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray());
}
