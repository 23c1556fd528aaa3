#pragma once

#include "BMUtilities/TGUnitRecord.h"
#include "TessagramPro/Settings/SettingsRecord.h"
#include "TessagramPro/Settings/SizeUnit.h"

/// One offset or width, as it is stored in lists of favorites.
struct BaseOffset : SettingsRecord<BaseOffset>
{
    double TheOffset = 0;
    bool ToScale = true; // otherwise it is a size on paper
    aFWSizeUnit SizeUnit = kSizeInMillimetres;
    TGUnitRecord TheUnits; // the units in which an offset to scale was entered

    void Keys(SettingKeys& key);

    /// Whether both have the same length, whatever their signs, and the same kind and unit.
    bool SameOffset(const BaseOffset& other) const;
    /// The same, but ignores the units of offsets to scale.
    bool OffsetsMatchIgnoreUnits(const BaseOffset& other) const;
};
