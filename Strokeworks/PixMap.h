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

/// An image off screen that drawing code can draw on, as sharp as the screen.
class TGSimplePixMap
{
public:
    explicit TGSimplePixMap(const QSizeF& size);
    explicit TGSimplePixMap(const QImage& image);
    TGSimplePixMap(const QImage& image, const QSizeF& size);
    ~TGSimplePixMap();
    TGSimplePixMap(const TGSimplePixMap&) = delete;
    TGSimplePixMap& operator=(const TGSimplePixMap&) = delete;

    /// Between the two there is an environment that draws on the image, and its context is the current one.
    void LockFocus();
    void UnlockFocus();
    bool IsLocked() const { return mStrokeworks != nullptr; }
    TGStrokeworks* Strokeworks() const { return mStrokeworks.get(); }
    Platform::GraphicsContext* Context() const { return mContext.get(); }

    /// To transparent.
    void Erase();
    /// Moves nothing, and logs that: whoever scrolls draws anew.
    void ScrollBits(const TGPoint& distance, QRegion* uncovered);
    /// What has been drawn so far.
    QImage Image() const;

private:
    QImage mImage;
    std::unique_ptr<Platform::GraphicsContext> mContext;
    Platform::GraphicsContext* mPreviousContext = nullptr;
    std::unique_ptr<TGStrokeworks> mStrokeworks;
};

/// The colour pixel map of a pixel pattern in an old drawing, as it was read.
struct PixMap
{
    quint16 rowBytes = 0; ///< the highest bit is a flag
    TGTRect<short> bounds;
    qint16 pixelSize = 0; ///< bits
    qint16 componentSize = 0;
    QByteArray pixels; ///< those of several bytes with the highest one first, as files hold them
    std::vector<RGBColor> colorTable; ///< for up to 8 bits a pixel
};

/// White turns transparent where pixels hold their own colour. Null, with a line in the log, when the record
/// does not hold what it claims.
QImage CreateImageFromBitMap(const PixMap& pixMap);
/// Frees the pixels of such an image; its last copy calls this.
void ReleaseData(void* pixels);
