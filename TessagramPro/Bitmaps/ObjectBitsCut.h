#pragma once

#include "TessagramPro/Bitmaps/BaseBitmapEdit.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

/// Trims a bitmap to the inside or the outside of a polygon, given in drawing coordinates. An open polygon
/// counts as closed.
class ObjectBitsCut : public BaseBitmapEdit
{
public:
    using BaseBitmapEdit::BaseBitmapEdit;

    /// The inside piece is only as large as its remaining pixels, or an empty object without any. The outside
    /// piece keeps the size of the bitmap, even if it is completely transparent.
    TGObject TrimBitsObj(const TGPolygonRef& polygon, bool inside) const;
    /// Returns either piece only as large as its remaining pixels.
    TGObject TightlyTrimmed(const TGPolygonRef& polygon, bool inside) const;
};

using ObjectBitsCutCI = ObjectBitsCut;

inline TGObject TrimBitsObj(const TGObject& bitmap, const TGPolygonRef& polygon, bool inside)
{
    return ObjectBitsCut(bitmap).TightlyTrimmed(polygon, inside);
}

/// One cut along a shape, the knife.
struct PolyCutInfoRec
{
    bool skipKnife = false; ///< the knife is an object in the drawing, and is not cut itself
    TGObjectSpec knifeSpec;
    TGRect knifeBounds;
    TGObject knife;
    TGPolygonRef cutPts;
};
