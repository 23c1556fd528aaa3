#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "Tessagramdb/Lists/TGObjectList.h"

#include <QImage>

#include <memory>

class TGBitmapContext;
class TGObject;

// Functions for bitmap objects and their images.

/// Whether the bitmap is large: more pixels than the square of gUpperCoreImagePixelLimit. The same code cuts
/// bitmaps of every size, so this only serves to tell the user what will take long. `size` becomes "width x
/// height = pixels".
bool UseQuartz(const TGObject& bitmap, bool log);
bool UseQuartz(const TGObject& bitmap, QString& size);
/// Like UseQuartz, but without `eraseToClear` also true for every image that is not CMYK.
bool UseQuartzErase(const TGObject& bitmap, bool eraseToClear, bool log);
/// Returns the highlight color of a bitmap that is about to be cut: yellow if it is large.
FernColor QuartzOrCoreImageColor(const TGObject& bitmap);

bool VisibleUnlockedBitsObjects(long index, const TGObjectList& list);
bool VisibleUnlockedBitsOrPDFObjects(long index, const TGObjectList& list);

/// Whether the image is too small to cut: under 5 pixels on a side.
bool EmptyImage(const QImage& image);
bool ImageIsGrayScale(const QImage& image);
/// Transparent pixels become black.
QImage ConvertImageToGrayScaleAlphaNone(const QImage& image);
/// Returns a transparent context with one unit per pixel, or null if that size is not possible.
std::unique_ptr<TGBitmapContext> CreateBitmapContext32BitRGB(int width, int height);
/// Whether a new image may have that size: one that can be painted, saved and read again.
bool ImageSizeIsPossible(double width, double height);

/// Returns the crop rectangle in pixels of the whole image, from its top left corner.
QRectF CalcNewCropRect(const TGObject& bitmap);
/// Returns the frame of a bitmap that is rotated by `angle`, in radians.
inline TGPolygonRef NewRotatedRectPoly(double angle, const TGRect& rect)
{
    return TGPolygonRef(rect, angle);
}

/// Returns a new bitmap with the attributes and the rotation of the model. It shows the part `crop` of an
/// image that covers `whole`. Both are given as they are before the rotation around `pivot`.
TGObject NewBitmapLike(const TGObject& model, const QImage& image, const TGRect& whole, const TGRect& crop,
                       const TGPoint& pivot);

/// The color of pixels that were cut away, or that are outside a mapped image.
constexpr QRgb kClearPixel = qRgba(255, 255, 255, 0);
