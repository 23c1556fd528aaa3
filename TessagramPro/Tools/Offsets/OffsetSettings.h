#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Settings/BaseOffset.h"
#include "TessagramPro/Settings/FirstValues.h"
#include "TessagramPro/Tools/Offsets/ParOffSpec.h"

class TGDB;

constexpr bool IsKnown(aClipLevel level)
{
    return level >= kClipNone && level <= kClipAll;
}

/// A distance in the real world and one on paper. Only one is used. Each has another that can replace it.
struct OffsetLengths
{
    /// Returns the distance as a length in the drawing.
    double Local(const TGPtr<TGDB>& db) const;
    /// Returns the value for edit fields and tips. A real-world distance has the drawing's units.
    BaseOffset GetBaseOffset(const TGPtr<TGDB>& db) const;
    void Set(const BaseOffset& offset);
    void Exchange();
    /// Returns default distances that are round numbers in the drawing's units.
    std::vector<FirstValue> FirstLengths();
    void Keys(SettingKeys& key);

    double TheOffset = 144;
    double DeckOffset = 288;
    double OnPOffset = 144;
    double OnPDeckOff = 288;
    bool ToScale = true;
    aFWSizeUnit SizeUnit = kSizeInMillimetres;
};

struct aParOffRec : OffsetLengths, SettingsRecord<aParOffRec>
{
    void Keys(SettingKeys& key);

    short NbrOffsets = 1;
    bool Linked = false;
    qint32 CornerType = 0; ///< not used, only stored
    aClipLevel Clipping = kClipNone;
    bool CopyAttr = true;     ///< those of the source, or else the tool's
    bool OnCurrLayer = false; ///< or else next to the source
};
extern aParOffRec gParaOff2DSet;
extern ToolModeRec gParaOff2DTMode;

struct aThickenSet : OffsetLengths, SettingsRecord<aThickenSet>
{
    void Keys(SettingKeys& key);

    bool OneWay = true;
    bool SolidFill = true;
    aClipLevel Clipping = kClipNone;
};
extern aThickenSet gThicken2DSet;
extern ToolModeRec gThicken2DMode;
