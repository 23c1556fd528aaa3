#pragma once

#include "TessagramPro/Bitmaps/FernBitmapMapper.h"

#include <array>

/// Maps a box bilinearly onto any four corners, for points and for pixels.
class DistortMapper : public FernBitmapMapper
{
public:
    /// Clockwise from the top left.
    using Corners = std::array<TGPoint, 4>;

    DistortMapper() = default;
    /// Starts without a distortion. The box must have a width and a height.
    explicit DistortMapper(const TGRect& box);

    void DistortPt(TGPoint& point) const;
    /// Points outside the distorted box are moved far outside the original box.
    void UnDistortPt(TGPoint& point) const;

    void MapPoint(TGPoint& point) override { DistortPt(point); }
    void UnMapPoint(TGPoint& point) override { UnDistortPt(point); }

    Corners quad;

private:
    TGRect mBox;
};
