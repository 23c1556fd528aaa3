#pragma once

#include "BMUtilities/TGUnitRecord.h"
#include "TessagramPro/Settings/SettingsRecord.h"
#include "TessagramPro/Settings/SizeUnit.h"

/// One offset or width, as lists of favourites keep it.
struct BaseOffset : SettingsRecord<BaseOffset>
{
    double TheOffset = 0;
    bool ToScale = true; // or on paper
    aFWSizeUnit SizeUnit = kSizeInMillimetres;
    TGUnitRecord TheUnits; // those that an offset to scale was taken with

    void Keys(SettingKeys& key);

    /// Equally long, whatever the sign, and given in the same way and unit.
    bool SameOffset(const BaseOffset& other) const;
    /// The same, but offsets to scale may have been taken with different units.
    bool OffsetsMatchIgnoreUnits(const BaseOffset& other) const;
};
