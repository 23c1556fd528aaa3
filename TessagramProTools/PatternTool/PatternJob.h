#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGPtr.h"
#include "TessagramProTools/Colors/ColorSourceRow.h"
#include "TessagramProTools/Jiggle/ColorNoise.h"
#include "TessagramProTools/PatternTool/BrickPatterns.h"

class TGDB;

struct PatternToolRec : SettingsRecord<PatternToolRec>
{
    RGBColor TheColor = FernColor(146, 148, 124).RGB();
    aColorSource ThePickerView = kFrameColors1;
    quint8 Color1Choice = 7, Color2Choice = 0, PrismaChoice = 0;
    aColorNoiseMode ColorNoiseMode = aColorNoiseMode::none; ///< none or fill
    short NoiseAmt = 90;
    short BrightnessNoiseAmt = 90;
    qint32 mPatternStyle = 0; ///< index in BrickPatterns()

    void Keys(SettingKeys& key);
};

struct PatternArea
{
    TGPolygonRef outline;
    std::vector<TGPolygonRef> openings; ///< doors and windows, which the pattern leaves out
};

/// Fills an area with a pattern at its true size. Bricks are cut at the outlines, and every piece inside the
/// area is kept.
class PatternJob
{
public:
    explicit PatternJob(const PatternToolRec& settings)
        : mSet(settings), mPattern(BrickPatterns()[size_t(settings.mPatternStyle)])
    {
    }

    enum class Result { done, tooMany, cancelled };
    /// Replaces `group` with a group of the bricks, which may be empty.
    Result CreatePatternObj(TGPtr<TGDB> db, const PatternArea& area, TGObject& group) const;
    /// Returns as many shades as people can tell apart, or a single color without noise.
    std::vector<FernColor> Colors() const;

private:
    const PatternToolRec mSet;
    const aFernPattern& mPattern;
};
