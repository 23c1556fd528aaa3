/*
 * Cuts pieces out of a bitmap object, by rectangle or by polygon. The constructor keeps just the
 * pixels that the crop shows, with their size and origin in the drawing, and the other methods
 * convert between drawing areas and these pixels. Areas and polygons must be in the bitmap's
 * unrotated position; Unturned brings points there. Masked clears pixels by row, and Piece makes
 * objects from the result.
 */
#include "TessagramPro/Bitmaps/BaseBitmapEdit.h"

#include "TessagramPro/Bitmaps/BitmapUtilities.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Drawing/BitmapCapture.h"

namespace {

/// In pixels. A smaller part of a pixel is only a rounding error.
constexpr double kSliver = 1e-6;

/// Limits the index to 0 … count. Returns 0 for NaN.
int Pinned(double index, int count)
{
    // The limit comes before the conversion, because converting a double outside the range of int
    // is undefined.
    return index > 0 ? int(std::min<double>(index, count)) : 0;
}

QRect WholePixels(const TGRect& part, const QSize& image)
{
    // Rounds outward, so a pixel that is partly covered counts: a part from 2.3 to 5.2 gives the
    // columns 2 to 5. The sliver keeps an edge at 5.0000001 from adding a sixth column.
    const int left = Pinned(std::floor(part.left + kSliver), image.width());
    const int top = Pinned(std::floor(part.top + kSliver), image.height());
    return {left, top, Pinned(std::ceil(part.right - kSliver), image.width()) - left,
            Pinned(std::ceil(part.bottom - kSliver), image.height()) - top};
}

} // namespace

BaseBitmapEdit::BaseBitmapEdit(const TGObject& bitmap) : mObject(bitmap), mCropRect(bitmap.CropRect())
{
    const QImage whole = bitmap.Image();
    mVisiblePixels = WholePixels(CalcNewCropRect(bitmap), whole.size());
    // The image stays null, and Piece then returns an empty object.
    if (mVisiblePixels.isEmpty())
        return;
    mImage = mVisiblePixels == whole.rect() ? whole : whole.copy(mVisiblePixels);
    // Measured on the whole image, since DestRect is the area of the uncropped bitmap. If 100
    // pixels fill a width of 200, a pixel is 2 wide, and a visible part from column 10 starts 20
    // to the right of DestRect.
    mPixelSize = bitmap.DestRect().Size() / TGPoint(QSizeF(whole.size()));
    mOrigin = bitmap.DestRect().TopLeft() + TGPoint(mVisiblePixels.x(), mVisiblePixels.y()) * mPixelSize;
}

bool BaseBitmapEdit::NeedsCropping(QRectF& pixels, BitsCutType rows) const
{
    // Without a crop, the caller's rectangle is left untouched.
    if (mCropRect == mObject.DestRect())
        return false;
    pixels = mVisiblePixels;
    // Counts the rows from the other edge: of 100 rows, the visible rows 10 to 30 get the top 70.
    // QRectF's bottom is top plus height, unlike QRect's.
    if (rows == kRowsFromBottom)
        pixels.moveTop(mObject.Image().height() - pixels.bottom());
    return true;
}

TGPoint BaseBitmapEdit::Unturned(TGPoint point) const
{
    if (const double angle = mObject.RotationAngle(); angle != 0)
        RotatePtAboutFWRadians(point, angle, mCropRect.MidPt());
    return point;
}

TGPolygonRef BaseBitmapEdit::Unturned(const TGPolygonRef& polygon) const
{
    TGPolygonRef unturned;
    for (const TGPoint& point : polygon.Points())
        unturned.Append(Unturned(point));
    return unturned;
}

QRect BaseBitmapEdit::PixelsOf(const TGRect& area) const
{
    // The result counts from the first visible pixel, not from the corner of the whole image.
    return WholePixels((area - mOrigin) / mPixelSize, mImage.size());
}

TGRect BaseBitmapEdit::AreaOf(const QRect& pixels) const
{
    return TGRect(QRectF(pixels)) * mPixelSize + mOrigin;
}

std::vector<int> BaseBitmapEdit::ColumnsCrossed(const TGPolygonRef& polygon, int row) const
{
    // At the edge, the center of a pixel may be cropped away. Then the visible point nearest to the center
    // decides.
    TGRect visible = mCropRect;
    // Keeps the sample line just inside the crop, so that a polygon whose side lies exactly on the
    // crop's edge still counts as crossed.
    visible.Inset(mPixelSize * kSliver);
    const double v = std::max(visible.top, std::min(mOrigin.v + (row + 0.5) * mPixelSize.v, visible.bottom));

    std::vector<int> columns;
    for (int i = 0; i < polygon.size(); ++i) {
        const TGLine edge = polygon.GetEdge(i);
        // Skips edges that don't cross the line, including horizontal ones, which would divide by
        // zero. Counting a point on the line as above it gives a closed polygon an even number of
        // crossings, even through a corner.
        if ((edge.p1.v <= v) == (edge.p2.v <= v))
            continue;
        const double h = TPt(edge.p1, edge.p2, (v - edge.p1.v) / (edge.p2.v - edge.p1.v)).h;
        // Finds the first pixel whose center is not left of the crossing: 3.2 gives column 3, with
        // its center at 3.5, and 3.6 gives column 4.
        const double column = std::ceil((h - mOrigin.h) / mPixelSize.h - 0.5);
        // At the sides, the visible edge decides instead of the center, which may be cropped away.
        columns.push_back(h <= visible.left    ? 0
                          : h >= visible.right ? mImage.width()
                                               : Pinned(column, mImage.width()));
    }
    // Masked switches between outside and inside at each entry, so the order matters.
    std::ranges::sort(columns);
    return columns;
}

BaseBitmapEdit::MaskedImage BaseBitmapEdit::Masked(const TGPolygonRef& polygon, bool keepInside) const
{
    // Uses the object's fill, so it must come before Piece removes it.
    const QImage seen = PixelsOnFill(mObject, mImage, AreaOf(mImage.rect()));
    MaskedImage masked{seen.convertToFormat(QImage::Format_ARGB32), {}};
    for (int row = 0; row < masked.image.height(); ++row) {
        auto* const pixels = reinterpret_cast<QRgb*>(masked.image.scanLine(row));
        // scanLine returns null if the image can't get its own copy of the pixels. The empty
        // result then gives an empty piece.
        if (!pixels)
            return {};
        std::vector<int> ends = ColumnsCrossed(polygon, row);
        // Closes the last run at the right edge. With crossings at 2 and 5 in a width of 8, the
        // runs are 0 to 2, 2 to 5 and 5 to 8; keeping the inside clears the first and last.
        ends.push_back(masked.image.width());
        int start = 0;
        bool inside = false;
        for (const int end : ends) {
            if (inside != keepInside)
                std::fill(pixels + start, pixels + end, kClearPixel);
            else if (start < end)
                masked.kept |= QRect(start, row, end - start, 1);
            start = end;
            // Also switches after an empty run, so that two crossings in the same column cancel
            // out.
            inside = !inside;
        }
    }
    return masked;
}

TGObject BaseBitmapEdit::Piece(const QImage& image, const QRect& pixels) const
{
    // Pixels at the edge can extend beyond the crop, so their area is limited to it. The whole
    // image takes the crop itself, without rounding.
    TGObject piece = Piece(image, pixels, pixels == mImage.rect() ? mCropRect : AreaOf(pixels) & mCropRect);
    piece.SetFillPattern(kNonePat()); // a fill would hide what is behind the part that was cut away
    return piece;
}

TGObject BaseBitmapEdit::CroppedPiece(const TGRect& area) const
{
    // Shows exactly the area asked for, even where it cuts through pixels. Unlike a masked piece,
    // this one isn't given an empty fill.
    return Piece(mImage, PixelsOf(area), area);
}

TGObject BaseBitmapEdit::Piece(const QImage& image, const QRect& pixels, const TGRect& shown) const
{
    if (image.isNull() || pixels.isEmpty())
        return {};
    const QImage part = pixels == image.rect() ? image : image.copy(pixels);
    // Copying can fail for lack of memory and give a null image. The midpoint is the one Unturned
    // rotates about, not the middle of the piece.
    return part.isNull() ? TGObject()
                         : NewBitmapLike(mObject, part, AreaOf(pixels), shown, mCropRect.MidPt());
}
