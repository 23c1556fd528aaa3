/*
 * Names the stored parts of an offset and compares offsets by magnitude, so that -5 and 5 count as
 * equal.
 */
#include "TessagramPro/Settings/BaseOffset.h"

void BaseOffset::Keys(SettingKeys& key)
{
    key("TheOffset", TheOffset);
    key("ToScale", ToScale);
    key("SizeUnit", SizeUnit);
    key("TheUnits", TheUnits);
}

bool BaseOffset::SameOffset(const BaseOffset& other) const
{
    // Sizes on paper have their unit compared in OffsetsMatchIgnoreUnits, so TheUnits matters only
    // to scale.
    return OffsetsMatchIgnoreUnits(other) && (!ToScale || TheUnits.Units() == other.TheUnits.Units());
}

bool BaseOffset::OffsetsMatchIgnoreUnits(const BaseOffset& other) const
{
    constexpr double kTolerance = 0.0001;
    return std::abs(std::abs(TheOffset) - std::abs(other.TheOffset)) < kTolerance &&
           ToScale == other.ToScale && (ToScale || SizeUnit == other.SizeUnit);
}
