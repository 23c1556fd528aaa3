/*
 * Covers drawing into a pixmap and reading old pixel records. A TGSimplePixMap hands out its
 * TGStrokeworks while it is locked, and its context is the current one during that time; Image
 * then gives the result. The records are built by SmallPixMap as 2 · 2 pixels and turned into
 * images, and damaged ones must give a null image and a log line. The last test widens old colour
 * values to 16 bits.
 */
#include "Strokeworks/PixMap.h"
#include "QuorCommon/LogLines.h"
#include "Strokeworks/StandardColors.h"
#include "Strokeworks/TGStrokeworks.h"

#include <gtest/gtest.h>

namespace Colors = Platform::Colors;

namespace {

TEST(PixMap, IsDrawnOnWhileLocked)
{
    LogLines log;
    TGSimplePixMap pixMap(QSizeF(20, 10));
    EXPECT_EQ(pixMap.Strokeworks(), nullptr);
    pixMap.LockFocus();
    TGStrokeworks* strokeworks = pixMap.Strokeworks();
    ASSERT_NE(strokeworks, nullptr);
    EXPECT_EQ(Platform::GraphicsContext::Current(), pixMap.Context());
    strokeworks->SetFillColor(Colors::Red);
    strokeworks->FillRect(TGRect(0, 0, 10, 5)); // y grows up in a pixmap
    // Locks are not counted. The second one is logged and changes nothing, so a single unlock
    // releases the focus, and the next unlock is logged as well.
    pixMap.LockFocus();
    EXPECT_EQ(pixMap.Strokeworks(), strokeworks);
    pixMap.UnlockFocus();
    EXPECT_EQ(Platform::GraphicsContext::Current(), nullptr);
    pixMap.UnlockFocus();
    EXPECT_EQ(log.lines, (QStringList{"Already locked", "Not locked"}));

    const QImage image = pixMap.Image();
    EXPECT_EQ(image.size(), QSize(20, 10));
    // The rectangle reaches from 0 to 5 upwards, which is rows 5 to 9 of the image.
    EXPECT_EQ(image.pixelColor(2, 8), QColor(Qt::red));
    EXPECT_EQ(image.pixelColor(2, 2).alpha(), 0);
    pixMap.Erase();
    EXPECT_EQ(pixMap.Image().pixelColor(2, 8).alpha(), 0);
    // The image taken earlier keeps its pixels when the pixmap is erased.
    EXPECT_EQ(image.pixelColor(2, 8), QColor(Qt::red));
}

TEST(PixMap, ScalesAnImageToItsSize)
{
    QImage image(2, 2, QImage::Format_RGB32);
    image.fill(Qt::blue);
    image.setPixelColor(0, 0, Qt::red);
    const QImage scaled = TGSimplePixMap(image, QSizeF(20, 20)).Image();
    EXPECT_EQ(scaled.size(), QSize(20, 20));
    // The image stays upright, although y grows up in a pixmap.
    EXPECT_EQ(scaled.pixelColor(1, 1), QColor(Qt::red));
    EXPECT_EQ(scaled.pixelColor(18, 18), QColor(Qt::blue));
}

PixMap SmallPixMap(int pixelSize, int rowBytes, const QByteArray& pixels)
{
    PixMap pixMap;
    // The top bit is not part of the row length and has to be masked out, or a row of 2 bytes
    // would be read as 32770.
    pixMap.rowBytes = 0x8000 | rowBytes;
    pixMap.bounds = TGTRect<short>(0, 0, 2, 2);
    pixMap.pixelSize = pixelSize;
    pixMap.componentSize = pixelSize;
    pixMap.pixels = pixels;
    return pixMap;
}

TEST(PixMap, OldPixelsBecomeAnImage)
{
    PixMap indexed = SmallPixMap(2, 2, QByteArray::fromHex("10 00 B0 00"));
    indexed.colorTable = {{65535, 0, 0}, {0, 65535, 0}, {0, 0, 65535}, {65535, 65535, 65535}};
    // White turns fully transparent at 32 and 16 bits but stays opaque when it comes from a colour
    // table. The first byte of a 32-bit pixel does not count as alpha.
    const struct
    {
        PixMap pixMap;
        QRgb expected[4];
    } cases[] = {
        {indexed, {0xFFFF0000, 0xFF00FF00, 0xFF0000FF, 0xFFFFFFFF}},
        {SmallPixMap(32, 8, QByteArray::fromHex("00FFFFFF 00FF0000 FF112233 FF000000")),
         {0, 0xFFFF0000, 0xFF112233, 0xFF000000}},
        {SmallPixMap(16, 4, QByteArray::fromHex("7FFF 7C00 0421 0000")),
         {0, 0xFFFF0000, 0xFF0F0F0F, 0xFF000000}},
    };
    for (const auto& [pixMap, expected] : cases) {
        const QImage image = CreateImageFromBitMap(pixMap);
        ASSERT_EQ(image.size(), QSize(2, 2));
        for (int i = 0; i < 4; ++i)
            EXPECT_EQ(image.pixel(i % 2, i / 2), expected[i]) << pixMap.pixelSize << " bits, pixel " << i;
    }
}

TEST(PixMap, DamagedRecordsGiveNoImage)
{
    PixMap tooHigh = SmallPixMap(8, 2, QByteArray(64, 0));
    // 1000 rows of 2 bytes need 2000 bytes, and 64 are there. Below, two pixels of 4 bytes do not
    // fit in a row of 4.
    tooHigh.bounds.bottom = 1000;
    tooHigh.colorTable.resize(256);
    PixMap tooWide = SmallPixMap(32, 4, QByteArray(64, 0));
    PixMap upsideDown = SmallPixMap(32, 8, QByteArray(64, 0));
    upsideDown.bounds.bottom = -1;
    // The pixels refer to entry 7, one past the end of a table with seven entries.
    PixMap smallTable = SmallPixMap(8, 2, QByteArray(4, 7));
    smallTable.colorTable.resize(7);
    PixMap oddDepth = SmallPixMap(7, 2, QByteArray(64, 0));
    oddDepth.colorTable.resize(256);
    for (const PixMap& pixMap : {tooHigh, tooWide, upsideDown, smallTable, oddDepth}) {
        LogLines log;
        EXPECT_TRUE(CreateImageFromBitMap(pixMap).isNull());
        EXPECT_EQ(log.lines, QStringList("Should never get here.  image == nullptr"));
    }
}

TEST(StandardColors, OldPixelValuesWiden)
{
    // Multiplying by 256 or by 257 would not give all three of these values.
    EXPECT_EQ(PixelValueToRGBColor(0xFF8001), (RGBColor{65535, 32768, 511}));
    EXPECT_EQ(TG_DMA_Color::GrayColor(), Platform::Color::Gray(0.5));
}

} // namespace
