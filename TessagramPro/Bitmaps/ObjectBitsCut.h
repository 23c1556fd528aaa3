#pragma once

#include "TessagramPro/Bitmaps/BaseBitmapEdit.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

/// Trims a bitmap to the inside or the outside of a polygon of the drawing, which counts as closed.
class ObjectBitsCut : public BaseBitmapEdit
{
public:
    using BaseBitmapEdit::BaseBitmapEdit;

    /// The inside has the size of what is left of it, or is an empty object. The outside has the size of the
    /// bitmap, even when all of it is clear.
    TGObject TrimBitsObj(const TGPolygonRef& polygon, bool inside) const;
    /// Either side with the size of what is left of it.
    TGObject TightlyTrimmed(const TGPolygonRef& polygon, bool inside) const;
};

using ObjectBitsCutCI = ObjectBitsCut;

inline TGObject TrimBitsObj(const TGObject& bitmap, const TGPolygonRef& polygon, bool inside)
{
    return ObjectBitsCut(bitmap).TightlyTrimmed(polygon, inside);
}

/// One run of a knife that cuts along a shape.
struct PolyCutInfoRec
{
    bool skipKnife = false; ///< the knife was picked in the drawing, and is not cut itself
    TGObjectSpec knifeSpec;
    TGRect knifeBounds;
    TGObject knife;
    TGPolygonRef cutPts;
};
