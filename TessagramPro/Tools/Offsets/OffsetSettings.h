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

/// A distance to scale and one on paper, of which one counts, each with another that can take its place.
struct OffsetLengths
{
    /// As a length in the drawing.
    double Local(const TGPtr<TGDB>& db) const;
    /// What the edit fields and tips show: a length to scale with the drawing's units.
    BaseOffset GetBaseOffset(const TGPtr<TGDB>& db) const;
    void Set(const BaseOffset& offset);
    void Exchange();
    /// Round in the drawing's units.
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
    qint32 CornerType = 0; ///< only kept
    aClipLevel Clipping = kClipNone;
    bool CopyAttr = true;     ///< of the source, else the tool's
    bool OnCurrLayer = false; ///< else beside the source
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
