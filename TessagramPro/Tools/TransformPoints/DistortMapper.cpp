#include "TessagramPro/Tools/TransformPoints/DistortMapper.h"

#include <cmath>

namespace {

/// For a point at the relative position (x, y) in the box, from (0, 0) to (1, 1), the result is origin + x
/// across + y down + x y twist.
struct Terms
{
    explicit Terms(const DistortMapper::Corners& quad)
        : origin(quad[0]), across(quad[1] - quad[0]), down(quad[3] - quad[0]),
          twist(quad[2] - quad[3] - across)
    {
    }

    TGPoint origin, across, down, twist;
};

/// Whether the value is from 0 to 1. Returns false for NaN.
bool IsShare(double share)
{
    constexpr double kRounding = 1e-9;
    return share >= -kRounding && share <= 1 + kRounding;
}

} // namespace

DistortMapper::DistortMapper(const TGRect& box)
    : quad{box.TopLeft(), box.TopRight(), box.BottomRight(), box.BottomLeft()}, mBox(box)
{
}

void DistortMapper::DistortPt(TGPoint& point) const
{
    const auto [origin, across, down, twist] = Terms(quad);
    const TGPoint share = (point - mBox.TopLeft()) / mBox.Size();
    point = origin + across * share.h + (down + twist * share.h) * share.v;
}

void DistortMapper::UnDistortPt(TGPoint& point) const
{
    // The point is on the image of its row, which gives a y² + b y + c = 0. This formula for the roots also
    // works for parallel sides, where a is 0.
    const auto [origin, across, down, twist] = Terms(quad);
    const TGPoint arm = point - origin;
    const double a = twist.Cross(down), b = across.Cross(down) + arm.Cross(twist), c = arm.Cross(across);
    const double q = -(b + std::copysign(std::sqrt(b * b - 4 * a * c), b)) / 2;
    for (const double y : {c / q, q / a}) {
        const TGPoint row = across + twist * y;
        if (const double x = (arm - down * y).Dot(row) / row.LengthSquared(); IsShare(x) && IsShare(y)) {
            point = mBox.TopLeft() + mBox.Size() * TGPoint(x, y);
            return;
        }
    }
    point = mBox.TopLeft() - mBox.Size();
}
