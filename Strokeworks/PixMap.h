#pragma once

#include "Kitextras/RGBColor.h"
#include "QuorCommon/TGRect.h"

#include <QByteArray>
#include <QImage>

#include <memory>
#include <vector>

class QRegion;
class TGStrokeworks;

namespace Platform {
class GraphicsContext;
}

/// An off-screen image to draw on, with the resolution of the screen.
class TGSimplePixMap
{
public:
    explicit TGSimplePixMap(const QSizeF& size);
    explicit TGSimplePixMap(const QImage& image);
    TGSimplePixMap(const QImage& image, const QSizeF& size);
    ~TGSimplePixMap();
    TGSimplePixMap(const TGSimplePixMap&) = delete;
    TGSimplePixMap& operator=(const TGSimplePixMap&) = delete;

    /// Between these calls, Strokeworks() draws on the image, and Context() is the current graphics context.
    void LockFocus();
    void UnlockFocus();
    bool IsLocked() const { return mStrokeworks != nullptr; }
    TGStrokeworks* Strokeworks() const { return mStrokeworks.get(); }
    Platform::GraphicsContext* Context() const { return mContext.get(); }

    /// Makes the whole image transparent.
    void Erase();
    /// Not supported: only logs a message. To scroll, repaint everything.
    void ScrollBits(const TGPoint& distance, QRegion* uncovered);
    /// A copy of what has been drawn until now.
    QImage Image() const;

private:
    QImage mImage;
    std::unique_ptr<Platform::GraphicsContext> mContext;
    Platform::GraphicsContext* mPreviousContext = nullptr;
    std::unique_ptr<TGStrokeworks> mStrokeworks;
};

/// The color pixel map of a pixel pattern, as read from an old drawing.
struct PixMap
{
    quint16 rowBytes = 0; ///< the highest bit is a flag, not part of the number
    TGTRect<short> bounds;
    qint16 pixelSize = 0; ///< in bits
    qint16 componentSize = 0;
    QByteArray pixels;                ///< pixels with several bytes are big-endian, as in files
    std::vector<RGBColor> colorTable; ///< for 8 bits a pixel or less
};

/// For pixels that contain their own color, white becomes transparent. If the record has less data than it
/// claims, logs an error and returns a null image.
QImage CreateImageFromBitMap(const PixMap& pixMap);
/// Frees the pixels of such an image. Called when its last copy is destroyed.
void ReleaseData(void* pixels);
