#pragma once

#include "TessagramPro/Bitmaps/BaseBitmapEdit.h"

/// Cuts a bitmap in two along a segment that crosses two of its sides. Ask GotCutsOnRect first, then for the
/// pieces.
class LineBitsCut : public BaseBitmapEdit
{
public:
    using BaseBitmapEdit::BaseBitmapEdit;

    /// The segment is given in the drawing, the crossings come in the frame of the unturned bitmap. One that
    /// only touches a corner or runs along a side does not cut.
    bool GotCutsOnRect(TGPoint a, TGPoint b, TGPoint& first, TGPoint& second);

    /// Parallel to two sides; from the left side to the right one.
    bool StraightCut() const { return mStraight; }
    bool HorizontalCut() const { return mHorizontal; }

    /// One piece. Of a straight cut the first is the left or the top part; else it is the part that holds the
    /// right or the bottom side, and of a corner that is cut off the part further right.
    TGObject TrimBitsObj(bool first) const;
    /// Both pieces: the first is returned.
    TGObject TrimBitsObjStraight(TGObject& second) const;
    TGObject TrimBitsObjStraightQuartz(TGObject& second) const { return TrimBitsObjStraight(second); }

private:
    enum Side { kTop, kBottom, kLeft, kRight };
    struct Crossing
    {
        Side side;
        TGPoint point;
    };

    /// In the order of the sides; a corner counts once.
    std::vector<Crossing> Crossings(const TGPoint& a, const TGPoint& b) const;
    void Divide(const Crossing& from, const Crossing& to);

    bool mStraight = false;
    bool mHorizontal = false;
    TGPolygonRef mParts[2]; ///< of the crop rectangle, for the first and the second piece
};

using LineBitsCutCI = LineBitsCut;
