/*
 * Decides how bitmap objects are treated by their size, color model, visibility and lock, and
 * makes the images and objects that bitmap tools need. The tests for large bitmaps all end in the
 * UseQuartz overload that fills in a text; IsLarge adds the log line. CalcNewCropRect goes from
 * drawing units to pixels, while NewBitmapLike builds an object from an image and its unrotated
 * rectangles.
 */
#include "TessagramPro/Bitmaps/BitmapUtilities.h"

#include "QuorCommon/TGLog.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/ObjectFilters.h"
#include "TessagramPro/Runtime/LibraryVariables.h"
#include "Tessagramdb/Drawing/BitmapCapture.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QPainter>

namespace {

constexpr int kSmallestSideToCut = 5;
constexpr double kLongestSide = 32767;
constexpr double kMostPixels = 8192.0 * 8192;

const char* ColorModelName(const QImage& image)
{
    switch (image.pixelFormat().colorModel()) {
    case QPixelFormat::Grayscale:
        return "kCGColorSpaceModelMonochrome";
    case QPixelFormat::RGB:
    case QPixelFormat::BGR:
        return "kCGColorSpaceModelRGB";
    case QPixelFormat::CMYK:
        return "kCGColorSpaceModelCMYK";
    case QPixelFormat::Indexed:
        return "kCGColorSpaceModelIndexed";
    default:
        return "kCGColorSpaceModelUnknown";
    }
}

/// Like UseQuartz. With `log`, also logs the result together with the purpose.
bool IsLarge(const TGObject& bitmap, bool log, const char* purpose)
{
    QString size;
    const bool large = UseQuartz(bitmap, size);
    if (log)
        TGLog("Use %s%s: %s", large ? "Quartz" : "Core Image", purpose, qUtf8Printable(size));
    return large;
}

} // namespace

bool UseQuartz(const TGObject& bitmap, bool log)
{
    return IsLarge(bitmap, log, "");
}

bool UseQuartz(const TGObject& bitmap, QString& size)
{
    const QImage image = bitmap.Image();
    // The product needs 64 bits because two int sides can overflow an int, as 50000 x 50000 =
    // 2500000000 does.
    const qint64 pixels = qint64(image.width()) * image.height();
    size = QStringLiteral("%1 x %2 = %3").arg(image.width()).arg(image.height()).arg(pixels);
    return pixels > gUpperCoreImagePixelLimit * gUpperCoreImagePixelLimit;
}

bool UseQuartzErase(const TGObject& bitmap, bool eraseToClear, bool log)
{
    if (eraseToClear)
        return IsLarge(bitmap, log, " Erase for EraseToClear");

    const QImage image = bitmap.Image();
    const bool cmyk = image.pixelFormat().colorModel() == QPixelFormat::CMYK;
    if (log) {
        TGLog("UseQuartzErase NbrCSComponents: %d", cmyk ? 4 : ImageIsGrayScale(image) ? 1 : 3);
        TGLog("%s", ColorModelName(image));
    }
    // For an image that is not CMYK the result is true before the size is looked at, so the size
    // is not logged then.
    return !cmyk || IsLarge(bitmap, log, " Erase");
}

FernColor QuartzOrCoreImageColor(const TGObject& bitmap)
{
    return UseQuartz(bitmap, false) ? KFernYellow() : KFernHilite();
}

bool VisibleUnlockedBitsObjects(long index, const TGObjectList& list)
{
    return AllVisUnlockedObjects(index, list) && list[index].ObjectType() == TGObjectType::bits;
}

bool VisibleUnlockedBitsOrPDFObjects(long index, const TGObjectList& list)
{
    return AllVisUnlockedObjects(index, list) &&
           list[index].WhatObjInSet(TGObjectType::bits, TGObjectType::pdf);
}

bool EmptyImage(const QImage& image)
{
    if (image.width() >= kSmallestSideToCut && image.height() >= kSmallestSideToCut)
        return false;
    TGLog("EmptyImage %d x %d", image.width(), image.height());
    return true;
}

bool ImageIsGrayScale(const QImage& image)
{
    return image.pixelFormat().colorModel() == QPixelFormat::Grayscale;
}

QImage ConvertImageToGrayScaleAlphaNone(const QImage& image)
{
    QImage gray(image.size(), QImage::Format_Grayscale8);
    if (gray.isNull())
        return gray;
    // A new QImage has undefined contents, and this format has no alpha. Painting over black mixes
    // the alpha into the gray value, so half transparent white becomes a middle gray.
    gray.fill(Qt::black);
    QPainter(&gray).drawImage(gray.rect(), image);
    return gray;
}

std::unique_ptr<TGBitmapContext> CreateBitmapContext32BitRGB(int width, int height)
{
    if (!ImageSizeIsPossible(width, height)) {
        TGLog("CreateBitmapContext32BitRGB bitmapData not allocated");
        return nullptr;
    }
    return std::make_unique<TGBitmapContext>(QSize(width, height), TGRect(0, 0, width, height));
}

bool ImageSizeIsPossible(double width, double height)
{
    // The sides are doubles, so a size can be tested before it is converted to int. 8192 x 8192 =
    // 67108864 just passes, 32767 x 2049 = 67139583 does not. NaN fails the first comparison.
    return width >= 1 && height >= 1 && std::max(width, height) <= kLongestSide &&
           width * height <= kMostPixels;
}

QRectF CalcNewCropRect(const TGObject& bitmap)
{
    const TGRect whole = bitmap.DestRect();
    if (whole.Empty())
        return {};
    // With a frame 100 wide that starts at 10, a source 400 pixels wide and a crop that starts at
    // 35, the left edge is (35 - 10) / 100 * 400 = 100.
    return (bitmap.CropRect() - whole.TopLeft()) / whole.Size() * bitmap.SrcRect().Size();
}

TGObject NewBitmapLike(const TGObject& model, const QImage& image, const TGRect& whole, const TGRect& crop,
                       const TGPoint& pivot)
{
    // A bitmap is rotated around the center of its visible part.
    const double angle = model.RotationAngle();
    // Finds where the middle of the crop lies after the rotation around the pivot, and shifts both
    // rectangles by the same amount, so the crop still shows the same pixels. Example: a middle 10
    // to the right of the pivot ends 10 to its left after a half turn, so the shift is -20.
    TGPoint middle = crop.MidPt();
    if (angle != 0)
        RotatePtAboutFWRadians(middle, -angle, pivot);
    const TGPoint shift = middle - crop.MidPt();

    TGObject bitmap = NewObjectLike(model, TGObjectType::bits);
    bitmap.SetImage(image);
    bitmap.SetDestRect(whole + shift);
    bitmap.SetCropRect(crop + shift);
    bitmap.SetRotationAngle(angle);
    return bitmap;
}
