#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QImage>

enum BitsCutType { kRowsFromTop = 0, kRowsFromBottom = 1 };

/// The visible part of a bitmap object, of which the cutters make pieces. Points and rectangles are those of
/// the bitmap before it is turned. Every pixel of a piece stays where it was seen; a piece without pixels is
/// an empty object.
class BaseBitmapEdit
{
public:
    explicit BaseBitmapEdit(const TGObject& bitmap);
    virtual ~BaseBitmapEdit() = default;

    /// Whether it is cropped; only then `pixels` becomes the visible part of the whole image.
    bool NeedsCropping(QRectF& pixels, BitsCutType rows) const;

protected:
    struct MaskedImage
    {
        QImage image;
        QRect kept; ///< round the pixels that were not made clear
    };

    /// From the drawing into the frame of the bitmap.
    TGPoint Unturned(TGPoint point) const;
    TGPolygonRef Unturned(const TGPolygonRef& polygon) const;
    /// The pixels of mImage that a rectangle touches, and what pixels cover.
    QRect PixelsOf(const TGRect& area) const;
    TGRect AreaOf(const QRect& pixels) const;

    /// mImage, clear on one side of the polygon. A pixel goes by its centre, so that the two sides share none
    /// and leave no seam.
    MaskedImage Masked(const TGPolygonRef& polygon, bool keepInside) const;
    /// A bitmap of those pixels of an image that Masked has made.
    TGObject Piece(const QImage& image, const QRect& pixels) const;
    /// A bitmap that shows exactly that part, if need be to the middle of a pixel.
    TGObject CroppedPiece(const TGRect& area) const;

    TGObject mObject;
    TGRect mCropRect;
    QImage mImage; ///< the pixels of which something is visible

private:
    /// For each two crossings of the polygon with a row, the first column inside and the first outside again.
    std::vector<int> ColumnsCrossed(const TGPolygonRef& polygon, int row) const;
    TGObject Piece(const QImage& image, const QRect& pixels, const TGRect& shown) const;

    QRect mVisiblePixels; ///< of the whole image
    TGPoint mOrigin;      ///< of mImage
    TGPoint mPixelSize{1, 1};
};

using BaseBitmapEditNew = BaseBitmapEdit;
