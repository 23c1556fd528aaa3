/*
 * Masks a bitmap with a shape's outline and keeps the bitmap's full rectangle.
 */
#include "TessagramProTools/Clip/ClipBits.h"

#include "TessagramProTools/Clip/ClippedAreas.h"

TGObject ClipBits::ClipBitsObj(const TGObject& shape) const
{
    return Piece(Masked(Unturned(OutlineOf(shape)), true).image, mImage.rect());
}
