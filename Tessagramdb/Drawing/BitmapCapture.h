#pragma once

#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGIterators.h"

#include <QImage>

#include <memory>

class TGObject;

namespace Platform {
class Color;
class GraphicsContext;
} // namespace Platform

/// An image to draw on in the coordinates of the drawing.
class TGBitmapContext
{
public:
    /// All pixels together show that part of the drawing. So many of them in a row are as long as one on the
    /// screen: patterns and shadows have their sizes there.
    TGBitmapContext(const QSize& pixels, const TGRect& area, double pixelRatio = 1);
    ~TGBitmapContext();

    Platform::GraphicsContext* Context() const { return mContext.get(); }
    const TGRect& Area() const { return mArea; }
    /// As drawn by now.
    QImage Image() const { return mImage.copy(); }
    /// The same without a copy. Nothing more can be drawn then.
    QImage TakeImage();

private:
    QImage mImage;
    TGRect mArea;
    std::unique_ptr<Platform::GraphicsContext> mContext;
};

// Null when there is nothing to make a bitmap of.

std::unique_ptr<TGBitmapContext> CreateContextForBitsObj(const TGRect& rect, double dpi);
/// With what a bitmap object shows, in the pixels that it has. Nothing can be drawn outside the clip.
std::unique_ptr<TGBitmapContext> CreateContextFromBitsObj(const TGObject& object,
                                                          const TGRect* clip = nullptr);
/// The objects and layers that pass the tests.
std::unique_ptr<TGBitmapContext> CaptureDrawingInBitmapContext(TGPtr<TGDB> db, TGObjectTest objects,
                                                               TGLayerFilter layers, const TGRect& rect,
                                                               bool antialias, double dpi,
                                                               const Platform::Color& background);

/// Pixels of a bitmap object as they are seen, on its fill. Before the object is turned they cover the area.
QImage PixelsOnFill(const TGObject& bitmap, const QImage& pixels, const TGRect& area);

// These turn the object into a bitmap without frame and fill.

void CreateBitsObjFromContext(TGBitmapContext& context, TGObject& object); ///< takes its image
void CreateBitsObjFromImage(const QImage& image, const TGRect& rect, TGObject& object);
