// Nothing in the program calls this.
//
// Maps the columns of a bitmap into a ribbon, and pixels in the ribbon back to the bitmap.

#include "TessagramPro/Tools/Patterns/BaseLinearPattern.h"

namespace {

// Walks the source column by column, so `top` and `bottom` get one point each per column, at
// matching indexes. Both are appended to, so they must be passed in empty.
void BendColumns(const TGRect& source, const std::function<void(TGPoint&)>& bend, TGRect& dest,
                 TGPolygonRef& top, TGPolygonRef& bottom, TGPolygonRef& outline)
{
    for (int column = 0; source.left + column < source.right; ++column) {
        // Both points are made before either is bent, as the lower one takes the unbent h.
        TGPoint upper(source.left + column, source.top), lower(upper.h, source.bottom);
        bend(upper);
        bend(lower);
        top.Append(upper);
        bottom.Append(lower);
    }
    // The outline runs along the top, back along the bottom and then to its start: 3 columns give
    // 7 points.
    std::vector<TGPoint> round = top.Points();
    round.insert(round.end(), bottom.Points().rbegin(), bottom.Points().rend());
    if (!round.empty())
        round.push_back(round.front());
    outline = TGPolygonRef(round);
    dest = PointBounds<double>(round);
}

} // namespace

void BaseLinearPattern::CalcPolyBitsDestRect(const TGRect& source, double length, double dh, double dv,
                                             TGRect& dest, TGPolygonRef& top, TGPolygonRef& bottom,
                                             TGPolygonRef& outline) const
{
    const auto bend = [&](TGPoint& point) { CalcPolyRibbonPt(point, length, dh, dv); };
    BendColumns(source, bend, dest, top, bottom, outline);
}

void BaseLinearPattern::CalcArcBitsDestRect(const TGRect& source, double angle, double dh, double dv,
                                            TGRect& dest, TGPolygonRef& top, TGPolygonRef& bottom,
                                            TGPolygonRef& outline) const
{
    const auto bend = [&](TGPoint& point) { CalcArcRibbonPt(point, angle, dh, dv); };
    BendColumns(source, bend, dest, top, bottom, outline);
}

void BaseLinearPattern::GetArcBitsPixel(TGPoint pixel, TGPoint topLeft, TGPoint topRight, TGPoint bottomLeft,
                                        TGPoint onTop, const TGRect& source, long column, double& x,
                                        double& y) const
{
    // Negative if the top is the inner edge of the ribbon, but the sign cancels in the quotient
    // for y.
    const auto belowTop = [&](TGPoint point) {
        return LineLength(mCentre, topLeft) - LineLength(mCentre, point);
    };
    // Columns count from 1 here. The fraction is how far `onTop` lies from the column's left top
    // point to its right one; the two must differ.
    x = source.left + double(column - 1) + LineLength(topLeft, onTop) / LineLength(topLeft, topRight);
    // With the top at radius 60, the bottom at 40 and the pixel at 55, this adds 5 / 20, a quarter
    // of the height, to the source's top.
    y = source.top + source.Height() * belowTop(pixel) / belowTop(bottomLeft);
}
