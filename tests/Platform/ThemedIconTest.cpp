/*
 * Renders a small SVG through Platform::ThemedIcon and compares single pixels under different
 * palettes, then paints it at a fractional screen scale. The palette is that of the whole
 * application, so each step depends on the one set just before it.
 */
#include "Platform/ThemedIcon.h"

#include <QApplication>
#include <QPainter>
#include <QTemporaryFile>

#include <gtest/gtest.h>

TEST(ThemedIcon, FollowsTheDesktopAndIsSharpAtDoubleSize)
{
    QTemporaryFile file;
    ASSERT_TRUE(file.open());
    file.write(R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 4 4">
        <path d="M0.5 0V4" stroke="currentColor"/><rect x="2" width="2" height="4" fill="#e8590c"/></svg>)");
    file.close();
    const QIcon icon = Platform::ThemedIcon(file.fileName());
    // Renders afresh on each call, so a palette set later shows. The 4 units of the drawing become
    // 8 pixels: the line covers 0 and 1, the gap 2 and 3, the rectangle 4 to 7.
    const auto picture = [&] { return icon.pixmap(QSize(4, 4), 2).toImage(); };

    QApplication::setPalette(QPalette(Qt::white, Qt::white));
    ASSERT_EQ(picture().size(), QSize(8, 8));
    EXPECT_EQ(picture().pixelColor(1, 4), QColor(Qt::black));
    EXPECT_EQ(picture().pixelColor(2, 4).alpha(), 0);
    EXPECT_EQ(picture().pixelColor(6, 4), QColor(0xe8590c));

    QApplication::setPalette(QPalette(Qt::black, Qt::black));
    EXPECT_EQ(picture().pixelColor(1, 4), QColor(Qt::white));
    EXPECT_GT(picture().pixelColor(6, 4).lightness(), QColor(0xe8590c).lightness());

    // At 125 %, the icon is aligned to whole pixels, and not scaled.
    QImage screen(16, 16, QImage::Format_ARGB32);
    screen.fill(Qt::transparent);
    screen.setDevicePixelRatio(1.25);
    QPainter painter(&screen);
    painter.translate(1, 1);
    // 8 units at 1.25 are 10 pixels, and the offset of 1.25 pixels has to land on 1.
    icon.paint(&painter, QRect(0, 0, 8, 8));
    painter.end();
    EXPECT_EQ(screen.copy(1, 1, 10, 10),
              icon.pixmap(QSize(10, 10), 1).toImage().convertToFormat(QImage::Format_ARGB32));

    EXPECT_TRUE(Platform::ThemedIcon(u":/no such picture.svg"_qs).isNull());
}
