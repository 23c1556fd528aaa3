#pragma once

#include "TessagramPro/Bitmaps/BaseBitmapEdit.h"

/// Cuts a bitmap in two along a segment that crosses two of its sides. Call GotCutsOnRect() first, then get
/// the pieces.
class LineBitsCut : public BaseBitmapEdit
{
public:
    using BaseBitmapEdit::BaseBitmapEdit;

    /// Finds where the segment cuts the bitmap. The segment is in drawing coordinates, the intersections are
    /// in those of the unrotated bitmap. Returns false if it only touches a corner or runs along a side.
    bool GotCutsOnRect(TGPoint a, TGPoint b, TGPoint& first, TGPoint& second);

    /// Whether the cut is parallel to two sides; whether it runs from the left side to the right one.
    bool StraightCut() const { return mStraight; }
    bool HorizontalCut() const { return mHorizontal; }

    /// Returns one piece. The first piece of a straight cut is the left or the top part. Otherwise it is the
    /// part with the right or the bottom side or, if a corner is cut off, the part further to the right.
    TGObject TrimBitsObj(bool first) const;
    /// Returns the first piece, and sets `second` to the other.
    TGObject TrimBitsObjStraight(TGObject& second) const;
    TGObject TrimBitsObjStraightQuartz(TGObject& second) const { return TrimBitsObjStraight(second); }

private:
    enum Side { kTop, kBottom, kLeft, kRight };
    struct Crossing
    {
        Side side;
        TGPoint point;
    };

    /// Returns the intersections in the order of the sides. A corner counts once.
    std::vector<Crossing> Crossings(const TGPoint& a, const TGPoint& b) const;
    void Divide(const Crossing& from, const Crossing& to);

    bool mStraight = false;
    bool mHorizontal = false;
    TGPolygonRef mParts[2]; ///< the two parts of the crop rectangle, for the first and the second piece
};

using LineBitsCutCI = LineBitsCut;
