/*
 * Builds small picture files in memory and checks the resolution that DotsPerInch finds in their
 * bytes. Qt writes the raster files, and OfCamera rebuilds a JPEG so that its Exif segment tells
 * the resolution. A file that tells none must give nullopt.
 */
#include "Platform/Graphics/PictureResolution.h"

#include <gtest/gtest.h>

#include <QBuffer>
#include <QImage>
#include <QtEndian>

#include <cmath>

using Platform::DotsPerInch;

namespace {

// Whole dots per metre are set: 72 an inch becomes 2835, which is 72.009 when turned back, so the
// exact comparisons need a reader that rounds.
QByteArray File(const char* format, double across, double down)
{
    constexpr double kInchesInMetre = 1 / 0.0254;
    QImage image(3, 2, QImage::Format_RGB32);
    image.fill(Qt::darkCyan);
    image.setDotsPerMeterX(int(std::lround(across * kInchesInMetre)));
    image.setDotsPerMeterY(int(std::lround(down * kInchesInMetre)));
    QBuffer file;
    EXPECT_TRUE(image.save(&file, format)) << format;
    return file.data();
}

/// Like a photo from a camera, which stores the resolution in an Exif segment: a small TIFF file.
QByteArray OfCamera(double across, double down)
{
    const QByteArray numbers = QByteArray("Exif\0\0", 6) + File("tiff", across, down);
    QByteArray length(2, 0);
    // The length counts its own two bytes but not the marker's.
    qToBigEndian(quint16(numbers.size() + 2), length.data());
    QByteArray photo = File("jpeg", 72, 72);
    // The first segment follows the two bytes that open a JPEG. If its length at offset 4 is 16,
    // afterIt is 20, and bytes 2 to 19 make way for the Exif segment.
    const qsizetype jfif = 2, afterIt = jfif + 2 + qFromBigEndian<quint16>(photo.data() + 4);
    return photo.replace(jfif, afterIt - jfif, "\xff\xe1" + length + numbers);
}

} // namespace

TEST(PictureResolution, IsReadFromTheHeadOfTheFile)
{
    for (const char* const format : {"png", "jpeg", "tiff", "bmp"})
        EXPECT_EQ(DotsPerInch(File(format, 300, 72)), QSizeF(300, 72)) << format;
    EXPECT_EQ(DotsPerInch(OfCamera(240, 240)), QSizeF(240, 240));
}

TEST(PictureResolution, LinesComeInTheirSize)
{
    // Each side is ten inches, at 96 pixels an inch: 960 / 96 = 10.
    for (const char* const side : {"10in", "254mm", "25.4cm", "720pt", "960px", "960"}) {
        const QByteArray file = QByteArray("<?xml version='1.0'?><!-- a drawing --><svg "
                                           "xmlns='http://www.w3.org/2000/svg' width='") +
                                side + "' height='" + side + "'/>";
        const QSize pixels = QImage::fromData(file).size();
        EXPECT_NEAR(pixels.width() / DotsPerInch(file).value().width(), 10, 0.02) << side;
        EXPECT_NEAR(pixels.height() / DotsPerInch(file).value().height(), 10, 0.02) << side;
    }
}

TEST(PictureResolution, IsNoneWhereTheFileTellsNone)
{
    // Four letters replace four, so later chunks keep their places.
    EXPECT_EQ(DotsPerInch(File("png", 300, 300).replace("pHYs", "none")), std::nullopt);
    EXPECT_EQ(DotsPerInch(File("ppm", 300, 300)), std::nullopt);
    EXPECT_EQ(DotsPerInch("noise"), std::nullopt);
}

TEST(PictureResolution, ATornFileIsReadToItsEnd)
{
    for (const QByteArray& file :
         {File("png", 300, 300), File("tiff", 300, 300), File("bmp", 300, 300), OfCamera(300, 300)}) {
        for (qsizetype length = 0; length < file.size(); ++length) {
            // A missing resolution passes; an infinite or undefined side would spoil the sum.
            const QSizeF dots = DotsPerInch(file.first(length)).value_or(QSizeF(300, 300));
            EXPECT_TRUE(std::isfinite(dots.width() + dots.height())) << length;
        }
    }
}
