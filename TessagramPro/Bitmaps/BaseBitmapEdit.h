#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QImage>

enum BitsCutType { kRowsFromTop = 0, kRowsFromBottom = 1 };

/// Base class for cutting the visible part of a bitmap object into pieces. Points and rectangles are those of
/// the unrotated bitmap. The pixels of a piece keep their position in the drawing. A piece without pixels is
/// an empty object.
class BaseBitmapEdit
{
public:
    explicit BaseBitmapEdit(const TGObject& bitmap);
    virtual ~BaseBitmapEdit() = default;

    /// Whether the bitmap is cropped. Only then is `pixels` set, to the visible part of the whole image.
    bool NeedsCropping(QRectF& pixels, BitsCutType rows) const;

protected:
    struct MaskedImage
    {
        QImage image;
        QRect kept; ///< the bounds of the pixels that were not made transparent
    };

    /// Convert from the drawing to the unrotated bitmap.
    TGPoint Unturned(TGPoint point) const;
    TGPolygonRef Unturned(const TGPolygonRef& polygon) const;
    /// Return the pixels of mImage that a rectangle touches, and the area that pixels cover.
    QRect PixelsOf(const TGRect& area) const;
    TGRect AreaOf(const QRect& pixels) const;

    /// Returns mImage with one side of the polygon made transparent. The center of a pixel decides on which
    /// side it is, so the two sides share no pixels and leave no gap.
    MaskedImage Masked(const TGPolygonRef& polygon, bool keepInside) const;
    /// Returns a bitmap object with these pixels of an image from Masked().
    TGObject Piece(const QImage& image, const QRect& pixels) const;
    /// Returns a bitmap object that is cropped exactly to the area, even in the middle of a pixel.
    TGObject CroppedPiece(const TGRect& area) const;

    TGObject mObject;
    TGRect mCropRect;
    QImage mImage; ///< all pixels that are at least partly visible

private:
    /// Returns pairs of columns, one for each two intersections of the polygon with a row: the first column
    /// inside the polygon, and the first one outside again.
    std::vector<int> ColumnsCrossed(const TGPolygonRef& polygon, int row) const;
    TGObject Piece(const QImage& image, const QRect& pixels, const TGRect& shown) const;

    QRect mVisiblePixels; ///< in the whole image
    TGPoint mOrigin;      ///< top left corner of mImage
    TGPoint mPixelSize{1, 1};
};

using BaseBitmapEditNew = BaseBitmapEdit;
