#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "Tessagramdb/Lists/TGObjectList.h"

#include <QImage>

#include <memory>

class TGBitmapContext;
class TGObject;

// Questions about bitmap objects, and small services on their images.

/// Whether the bitmap is large, by gUpperCoreImagePixelLimit. One routine cuts bitmaps of every size, so this
/// only tells the user what will take long. `size` becomes "width x height = pixels".
bool UseQuartz(const TGObject& bitmap, bool log);
bool UseQuartz(const TGObject& bitmap, QString& size);
/// Unless pixels are made clear, also true for every image that is not CMYK.
bool UseQuartzErase(const TGObject& bitmap, bool eraseToClear, bool log);
/// For a bitmap that is about to be cut: yellow when it is large.
FernColor QuartzOrCoreImageColor(const TGObject& bitmap);

bool VisibleUnlockedBitsObjects(long index, const TGObjectList& list);
bool VisibleUnlockedBitsOrPDFObjects(long index, const TGObjectList& list);

/// Too small to cut: under 5 pixels on a side.
bool EmptyImage(const QImage& image);
bool ImageIsGrayScale(const QImage& image);
/// What is transparent comes out black.
QImage ConvertImageToGrayScaleAlphaNone(const QImage& image);
/// Transparent, one unit a pixel; null when there cannot be one of that size.
std::unique_ptr<TGBitmapContext> CreateBitmapContext32BitRGB(int width, int height);
/// Whether a new image may have that size: one that can be painted, saved and read again.
bool ImageSizeIsPossible(double width, double height);

/// The crop rectangle in the pixels of the whole image, from its top left corner.
QRectF CalcNewCropRect(const TGObject& bitmap);
/// The frame of a bitmap that is turned by so many radians.
inline TGPolygonRef NewRotatedRectPoly(double angle, const TGRect& rect)
{
    return TGPolygonRef(rect, angle);
}

/// A new bitmap with the attributes and the rotation of the model. It shows `crop` of an image that covers
/// `whole`, where both come to lie when they are turned about `pivot` by that rotation.
TGObject NewBitmapLike(const TGObject& model, const QImage& image, const TGRect& whole, const TGRect& crop,
                       const TGPoint& pivot);

/// Of pixels that were cut away, or lie beside a mapped image.
constexpr QRgb kClearPixel = qRgba(255, 255, 255, 0);
