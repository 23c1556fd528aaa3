/*
 * Provides an off-screen image to draw on, and converts the pixels of old records into images of
 * the same premultiplied format. Locking creates a graphics context and a Strokeworks for the
 * image and makes the context current; unlocking takes both down and brings back the previous
 * context. Locks do not nest. The conversion checks the record's sizes before it reads a row,
 * decodes each pixel according to its size, and gives up on the whole image if one color is
 * missing.
 */
#include "Strokeworks/PixMap.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "QuorCommon/TGLog.h"
#include "Strokeworks/TGStrokeworks.h"

#include <QGuiApplication>
#include <QtEndian>

#include <algorithm>
#include <optional>

namespace {

// The size is in logical units. With a ratio of 2, 100 × 50 units become 200 × 100 pixels, and the
// image still reports 100 × 50. Without an application object the ratio is 1.
QImage TransparentImage(const QSizeF& size)
{
    const double ratio = qGuiApp ? qGuiApp->devicePixelRatio() : 1;
    QImage image((size * ratio).toSize(), QImage::Format_ARGB32_Premultiplied);
    image.setDevicePixelRatio(ratio);
    image.fill(Qt::transparent);
    return image;
}

constexpr QRgb kTransparent = 0;

QRgb ColorOfPixel32(const char* row, int x)
{
    // The first byte of the pixel is replaced by full alpha. White is tested afterwards, so it is
    // recognized whatever that byte was.
    const QRgb pixel = qFromBigEndian<quint32>(row + 4 * x) | 0xFF000000;
    return pixel == 0xFFFFFFFF ? kTransparent : pixel;
}

QRgb ColorOfPixel16(const char* row, int x)
{
    const int pixel = qFromBigEndian<quint16>(row + 2 * x) & 0x7FFF;
    const auto component = [pixel](int shift) {
        const int value = pixel >> shift & 0x1F;
        // Widens 5 bits to 8 so that both ends are exact: 31 gives 255, and 0 stays 0 instead of
        // becoming 7. In between, 1 gives 15.
        return value ? value * 8 + 7 : 0;
    };
    return pixel == 0x7FFF ? kTransparent : qRgb(component(10), component(5), component(0));
}

/// For pixels of 1, 2, 4 or 8 bits. The first pixel is in the highest bits of a byte.
std::size_t ColorIndex(const char* row, int x, int bits)
{
    // For x = 3 with 4 bits a pixel, the first bit is 12. That is byte 1 with a shift of 8 - 4 - 4
    // = 0, so the lower half of the byte is taken.
    const int firstBit = x * bits;
    return quint8(row[firstBit / 8]) >> (8 - bits - firstBit % 8) & ((1 << bits) - 1);
}

std::optional<QRgb> ColorAt(const PixMap& pixMap, const char* row, int x)
{
    if (pixMap.pixelSize == 32)
        return ColorOfPixel32(row, x);
    if (pixMap.pixelSize == 16)
        return ColorOfPixel16(row, x);
    const std::size_t index = ColorIndex(row, x, pixMap.pixelSize);
    // Also the result for every pixel if the color table is empty.
    if (index >= pixMap.colorTable.size())
        return std::nullopt;
    const RGBColor& color = pixMap.colorTable[index];
    return qRgb(color.red >> 8, color.green >> 8, color.blue >> 8);
}

/// Returns a null image if the record has less data than it claims.
QImage Converted(const PixMap& pixMap)
{
    const int width = pixMap.bounds.right - pixMap.bounds.left;
    const int height = pixMap.bounds.bottom - pixMap.bounds.top;
    const int rowBytes = pixMap.rowBytes & 0x7FFF;
    constexpr int knownSizes[] = {1, 2, 4, 8, 16, 32};
    if (width <= 0 || height <= 0 || std::ranges::find(knownSizes, pixMap.pixelSize) == std::end(knownSizes))
        return {};
    // A row must hold all its pixels, and the data all the rows: 10 pixels of 4 bits need 5 bytes
    // a row. The functions that read single pixels rely on this and check nothing themselves.
    if (qint64(width) * pixMap.pixelSize > qint64(rowBytes) * 8 ||
        qint64(rowBytes) * height > pixMap.pixels.size())
        return {};

    // The image uses this array without copying it. ReleaseData has to match the allocation here,
    // and also frees the array when the loop below returns early.
    QRgb* const pixels = new QRgb[size_t(width) * size_t(height)];
    QImage image(reinterpret_cast<uchar*>(pixels), width, height, QImage::Format_ARGB32_Premultiplied,
                 ReleaseData, pixels);
    for (int y = 0; y < height; ++y) {
        const char* row = pixMap.pixels.constData() + qint64(y) * rowBytes;
        QRgb* line = reinterpret_cast<QRgb*>(image.scanLine(y));
        for (int x = 0; x < width; ++x) {
            const std::optional<QRgb> color = ColorAt(pixMap, row, x);
            if (!color)
                return {};
            // Needs no multiplication by alpha, since each pixel is either opaque or has all bits
            // clear.
            line[x] = *color;
        }
    }
    return image;
}

} // namespace

TGSimplePixMap::TGSimplePixMap(const QSizeF& size) : mImage(TransparentImage(size)) {}

TGSimplePixMap::TGSimplePixMap(const QImage& image)
    : mImage(image.convertToFormat(QImage::Format_ARGB32_Premultiplied))
{
}

TGSimplePixMap::TGSimplePixMap(const QImage& image, const QSizeF& size) : TGSimplePixMap(size)
{
    // The context is a temporary, so it is gone before anything else uses the image.
    Platform::GraphicsContext(&mImage).DrawImage(image, {{0, 0}, size});
}

TGSimplePixMap::~TGSimplePixMap()
{
    if (!IsLocked())
        return;
    TGLogError("Still locked");
    UnlockFocus();
}

void TGSimplePixMap::LockFocus()
{
    // A second lock would store this map's own context as the previous one, and the real one would
    // be lost.
    if (IsLocked()) {
        TGLogError("Already locked");
        return;
    }
    // The map stays unlocked after this, and Strokeworks() returns null.
    if (mImage.isNull()) {
        TGLogError("Unable to lockfocus: %s", "the image is empty");
        return;
    }
    mContext = std::make_unique<Platform::GraphicsContext>(&mImage);
    mPreviousContext = Platform::GraphicsContext::Current();
    Platform::GraphicsContext::SetCurrent(mContext.get());
    mStrokeworks = TGStrokeworks::Create(mContext.get(), 1, true, 0.01);
}

// Undoes LockFocus in reverse. The Strokeworks goes before the context it draws on, and the
// current context is switched back before ours is destroyed, so it never points to a deleted one.
// If several maps are locked at once, unlock the last one first.
void TGSimplePixMap::UnlockFocus()
{
    if (!IsLocked()) {
        TGLogError("Not locked");
        return;
    }
    mStrokeworks.reset();
    Platform::GraphicsContext::SetCurrent(mPreviousContext);
    mContext.reset();
}

void TGSimplePixMap::Erase()
{
    // Maps the image's area back into the coordinates of the context, so that all of it is
    // covered. If the matrix scales by 2, an image of 100 × 100 units is cleared with a rectangle
    // of 50 × 50.
    if (IsLocked())
        mContext->ClearRect(mContext->CTM().inverted().mapRect({{0, 0}, mImage.deviceIndependentSize()}));
    else
        mImage.fill(Qt::transparent);
}

void TGSimplePixMap::ScrollBits(const TGPoint&, QRegion*)
{
    TGUnimplemented();
}

QImage TGSimplePixMap::Image() const
{
    // QPainter continues to draw into the same pixels, so this must be a deep copy.
    return IsLocked() ? mImage.copy() : mImage;
}

QImage CreateImageFromBitMap(const PixMap& pixMap)
{
    const QImage image = Converted(pixMap);
    if (image.isNull())
        TGLogError("Should never get here.  image == nullptr");
    return image;
}

void ReleaseData(void* pixels)
{
    delete[] static_cast<QRgb*>(pixels);
}
