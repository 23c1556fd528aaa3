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

/// An image for drawing in the coordinates of the drawing.
class TGBitmapContext
{
public:
    /// The image covers this area of the drawing. `pixelRatio` is the device pixel ratio, which determines
    /// the size of patterns and shadows.
    TGBitmapContext(const QSize& pixels, const TGRect& area, double pixelRatio = 1);
    ~TGBitmapContext();

    Platform::GraphicsContext* Context() const { return mContext.get(); }
    const TGRect& Area() const { return mArea; }
    /// Returns a copy of the image with everything drawn so far.
    QImage Image() const { return mImage.copy(); }
    /// Returns the image itself, without a copy. Nothing can be drawn afterwards.
    QImage TakeImage();

private:
    QImage mImage;
    TGRect mArea;
    std::unique_ptr<Platform::GraphicsContext> mContext;
};

// These return null if the bitmap would be empty.

std::unique_ptr<TGBitmapContext> CreateContextForBitsObj(const TGRect& rect, double dpi);
/// Contains the visible part of a bitmap object at its own resolution. Drawing is clipped to `clip`.
std::unique_ptr<TGBitmapContext> CreateContextFromBitsObj(const TGObject& object,
                                                          const TGRect* clip = nullptr);
/// Draws the objects that pass the filters.
std::unique_ptr<TGBitmapContext> CaptureDrawingInBitmapContext(TGPtr<TGDB> db, TGObjectTest objects,
                                                               TGLayerFilter layers, const TGRect& rect,
                                                               bool antialias, double dpi,
                                                               const Platform::Color& background);

/// Draws pixels of a bitmap object over its fill, as the user sees them. `area` is what they cover before the
/// object is rotated.
QImage PixelsOnFill(const TGObject& bitmap, const QImage& pixels, const TGRect& area);

// These convert the object to a bitmap without pen and fill.

void CreateBitsObjFromContext(TGBitmapContext& context, TGObject& object); ///< takes the image of the context
void CreateBitsObjFromImage(const QImage& image, const TGRect& rect, TGObject& object);
