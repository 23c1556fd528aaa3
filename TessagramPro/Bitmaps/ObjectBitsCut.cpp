/*
 * Makes one side of a polygon transparent, then returns either just the area of the kept pixels
 * or, for the outside, the full size.
 */
#include "TessagramPro/Bitmaps/ObjectBitsCut.h"

TGObject ObjectBitsCut::TrimBitsObj(const TGPolygonRef& polygon, bool inside) const
{
    if (inside)
        return TightlyTrimmed(polygon, true);
    return Piece(Masked(Unturned(polygon), false).image, mImage.rect());
}

TGObject ObjectBitsCut::TightlyTrimmed(const TGPolygonRef& polygon, bool inside) const
{
    const MaskedImage masked = Masked(Unturned(polygon), inside);
    return Piece(masked.image, masked.kept);
}
