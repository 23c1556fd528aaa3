/*
 * Resamples the visible part of a bitmap through a transformation that a subclass defines.
 * MapBitsObj maps the corners forward to find the area of the new image, then goes backward from
 * each new pixel to a color in the old bitmap, which leaves no holes. Sampler supplies those
 * colors and fades the outer edge. The point conversions share the rectangles, center and rotation
 * that MapBitsObj stores first.
 */
#include "TessagramPro/Bitmaps/FernBitmapMapper.h"

#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Bitmaps/BitmapUtilities.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QColorSpace>

namespace {

/// Returns how many pixels of that size fit the area best, at least one in each direction.
TGPoint PixelCount(const TGRect& area, const TGPoint& pixelSize)
{
    // An area of 10.4 x 0.3 with pixels of 1 x 1 gives 10 x 1 pixels.
    const TGPoint count = area.Size() / pixelSize;
    return {std::max(std::round(count.h), 1.0), std::max(std::round(count.v), 1.0)};
}

/// Returns the colors of a bitmap at points of its unrotated frame.
class Sampler
{
public:
    explicit Sampler(const TGObject& bitmap)
        : mImage(bitmap.Image().convertToFormat(QImage::Format_ARGB32)), mOrigin(bitmap.DestRect().TopLeft()),
          mVisible(bitmap.CropRect() & bitmap.DestRect()),
          mPixelSize(bitmap.DestRect().Size() / TGPoint(QSizeF(mImage.size()))), mCenters(mVisible)
    {
        mCenters.Inset(mVisible.Size() / PixelCount(mVisible, mPixelSize) / 2);
    }

    bool IsEmpty() const { return mImage.isNull() || mVisible.Empty(); }
    const TGPoint& PixelSize() const { return mPixelSize; }

    QRgb At(const TGPoint& point) const
    {
        if (!mVisible.Contains(point))
            return kClearPixel;
        const TGPoint place = (point - mOrigin) / mPixelSize;
        // At the right edge of an image 100 pixels wide, place.h is 100, one past the last column,
        // hence the limit of 99. The same holds for the bottom row.
        const uchar* const row = mImage.constScanLine(std::min(int(place.v), mImage.height() - 1));
        const QRgb color = reinterpret_cast<const QRgb*>(row)[std::min(int(place.h), mImage.width() - 1)];
        if (mCenters.Contains(point))
            return color;
        return qRgba(qRed(color), qGreen(color), qBlue(color), qRound(qAlpha(color) * EdgeFade(point)));
    }

private:
    /// Fades the outer half pixel, so that a slanted edge looks smooth.
    double EdgeFade(const TGPoint& point) const
    {
        // The distance past the outermost pixel centers, in pixels; the 0.0 stands for points that
        // are not past them. A point 0.25 pixels past the right centers gets the factor 0.75, so
        // alpha 255 becomes 191.
        const double h = std::max({mCenters.left - point.h, point.h - mCenters.right, 0.0}) / mPixelSize.h;
        const double v = std::max({mCenters.top - point.v, point.v - mCenters.bottom, 0.0}) / mPixelSize.v;
        return 1 - (h > 0 && v > 0 ? HalfWay(h, v) : h + v);
    }

    // The constructor relies on this order of declaration: the pixel size needs the image, and the
    // centers need the visible part and the pixel size.
    QImage mImage;
    TGPoint mOrigin;
    TGRect mVisible;
    TGPoint mPixelSize;
    TGRect mCenters; ///< spanned by the centers of the outermost pixels
};

void Turn(TGPoint& point, double angle, const TGPoint& centre)
{
    if (angle != 0)
        RotatePtAbout(point, angle, centre);
}

} // namespace

TGPoint FernBitmapMapper::MapSrcPoint(TGPoint point)
{
    // MapPoint works on points of the drawing, so the point is first turned to where it is drawn,
    // and afterwards turned back around the new center. UnMapDstPoint undoes these steps in
    // reverse order.
    Turn(point, -mRotation, mSrcRect.MidPt());
    MapPoint(point);
    Turn(point, mRotation, mMappedCenter);
    return point;
}

TGPoint FernBitmapMapper::UnMapDstPoint(TGPoint point)
{
    Turn(point, -mRotation, mMappedCenter);
    UnMapPoint(point);
    Turn(point, mRotation, mSrcRect.MidPt());
    return point;
}

TGObject FernBitmapMapper::MapBitsObj(const TGObject& bitmap)
{
    const Sampler source(bitmap);
    if (source.IsEmpty())
        return bitmap;

    mSrcRect = bitmap.CropRect();
    mRotation = Radians2Degrees(bitmap.RotationAngle());
    // The middle of the visible part is the fixed point of its rotation, so it can be mapped
    // without turning. It must be known before the corners go through MapSrcPoint.
    mMappedCenter = mSrcRect.MidPt();
    MapPoint(mMappedCenter);
    mDstRect.Set(MapSrcPoint(mSrcRect.TopLeft()), MapSrcPoint(mSrcRect.TopRight()),
                 MapSrcPoint(mSrcRect.BottomRight()), MapSrcPoint(mSrcRect.BottomLeft()));

    const TGPoint count = PixelCount(mDstRect, source.PixelSize());
    if (mDstRect.Empty() || !ImageSizeIsPossible(count.h, count.v))
        return bitmap;
    QImage image(int(count.h), int(count.v), QImage::Format_ARGB32);
    if (image.isNull())
        return bitmap;
    image.setColorSpace(bitmap.Image().colorSpace());

    // The count was rounded, so the step can differ from the old pixel size: 10.4 units in 10
    // pixels give 1.04, and the first center lies 0.52 from the edge.
    const TGPoint step = mDstRect.Size() / count;
    for (int row = 0; row < image.height(); ++row) {
        if (Aborted())
            return bitmap;
        auto* const pixels = reinterpret_cast<QRgb*>(image.scanLine(row));
        for (int column = 0; column < image.width(); ++column)
            pixels[column] =
                source.At(UnMapDstPoint(mDstRect.TopLeft() + TGPoint(column + 0.5, row + 0.5) * step));
    }
    // The pivot is the mapped center, which need not be the middle of mDstRect; NewBitmapLike
    // makes up for the difference.
    return NewBitmapLike(bitmap, image, mDstRect, mDstRect, mMappedCenter);
}
