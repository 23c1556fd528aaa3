/*
 * Colors a terrain face by its highest and lowest corner alone.
 */
#include "TessagramPro/Geometry/SeaLevel.h"

#include "TessagramPro/Feedback/ToolColors.h"

#include <algorithm>

RGBColor GetSeaLevelColor(aSeaLevel first, aSeaLevel second, aSeaLevel third)
{
    constexpr RGBColor kLand{0x8E8E, 0x8888, 0x6464}, kShallows{0x8080, 0xFFFF, 0xFFFF};
    // Level numbers grow downward, so the smallest one belongs to the highest corner.
    const auto [highest, lowest] = std::minmax({first, second, third});
    if (highest < kAboveSeaLevel || lowest > kBelowSeaLevel)
        return kLand;
    if (lowest == kBelowSeaLevel)
        return highest == kAboveSeaLevel ? kGreenRGB : kBlueRGB;
    return highest == kAboveSeaLevel ? kLand : kShallows;
}
