/*
 * Splits the crop rectangle of a bitmap in two along a segment. GotCutsOnRect converts the segment
 * to the unrotated bitmap, finds its crossings with the sides and has Divide store one polygon for
 * each part. TrimBitsObj later makes a piece from a stored polygon, so it needs a successful
 * GotCutsOnRect before it. Straight cuts are cropped exactly, slanted ones are masked pixel by
 * pixel.
 */
#include "TessagramPro/Bitmaps/LineBitsCut.h"

#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Geometry/PlanePoints.h"

namespace {

/// A cut nearer to a side than this leaves no second piece.
constexpr double kThinnestPiece = 0.001;

} // namespace

bool LineBitsCut::GotCutsOnRect(TGPoint a, TGPoint b, TGPoint& first, TGPoint& second)
{
    const std::vector<Crossing> crossings = Crossings(Unturned(a), Unturned(b));
    if (mImage.isNull() || crossings.size() < 2)
        return false;
    TGRect interior = mCropRect;
    interior.Inset(kThinnestPiece);
    // A cut along a side has its middle on that side, outside the inset rectangle, and is refused.
    // The output points and the stored parts are then left unchanged.
    if (!interior.Contains(MidPt(crossings[0].point, crossings[1].point)))
        return false;

    first = crossings[0].point;
    second = crossings[1].point;
    Divide(crossings[0], crossings[1]);
    return true;
}

std::vector<LineBitsCut::Crossing> LineBitsCut::Crossings(const TGPoint& a, const TGPoint& b) const
{
    const TGRect& r = mCropRect;
    // Indexed by Side, so the order must match the enum.
    const TGLine sides[] = {{r.TopLeft(), r.TopRight()},
                            {r.BottomRight(), r.BottomLeft()},
                            {r.BottomLeft(), r.TopLeft()},
                            {r.TopRight(), r.BottomRight()}};
    std::vector<Crossing> crossings;
    for (const Side side : {kTop, kBottom, kLeft, kRight}) {
        TGPoint point;
        if (LineCrossesLine(a, b, sides[side].p1, sides[side].p2, point) &&
            (crossings.empty() || !NearlyEqualPt(point, crossings.back().point)))
            crossings.push_back({side, point});
    }
    return crossings;
}

void LineBitsCut::Divide(const Crossing& from, const Crossing& to)
{
    const TGPoint tl = mCropRect.TopLeft(), tr = mCropRect.TopRight();
    const TGPoint bl = mCropRect.BottomLeft(), br = mCropRect.BottomRight();
    // Crossings come in the order of Side, so `from` is the earlier side and these six pairs are
    // enough. For a cut from top to right, the first part is the triangle start, end, top right
    // corner.
    const struct
    {
        Side from, to;
        std::vector<TGPoint> corners[2]; ///< corners of each part, in order from the end of the cut to its
                                         ///< start
    } divisions[] = {
        {kTop, kBottom, {{br, tr}, {bl, tl}}},   {kLeft, kRight, {{br, bl}, {tr, tl}}},
        {kTop, kRight, {{tr}, {br, bl, tl}}},    {kTop, kLeft, {{bl, br, tr}, {tl}}},
        {kBottom, kRight, {{br}, {tr, tl, bl}}}, {kBottom, kLeft, {{tl, tr, br}, {bl}}},
    };

    const TGPoint start = from.point;
    TGPoint end = to.point;
    mHorizontal = from.side == kLeft;
    mStraight = mHorizontal ? IsHorizontal(start, end) : to.side == kBottom && IsVertical(start, end);
    // Snaps a nearly straight cut, so that the bounds of the two parts meet in one line without
    // overlap.
    if (mStraight)
        end = mHorizontal ? TGPoint(end.h, start.v) : TGPoint(start.h, end.v);

    for (const auto& division : divisions) {
        if (division.from != from.side || division.to != to.side)
            continue;
        for (const int i : {0, 1}) {
            mParts[i] = TGPolygonRef(std::vector{start, end});
            mParts[i].Append(division.corners[i]);
        }
    }
    // The table lists the right or the bottom part first, but the first piece of a straight cut is
    // the left or the top one.
    if (mStraight)
        std::swap(mParts[0], mParts[1]);
}

TGObject LineBitsCut::TrimBitsObj(bool first) const
{
    const TGPolygonRef& part = mParts[first ? 0 : 1];
    if (mStraight)
        return CroppedPiece(part.Bounds());
    return Piece(Masked(part, true).image, PixelsOf(part.Bounds()));
}

TGObject LineBitsCut::TrimBitsObjStraight(TGObject& second) const
{
    second = TrimBitsObj(false);
    return TrimBitsObj(true);
}
