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
    aColorNoiseMode ColorNoiseMode = aColorNoiseMode::none; ///< or of the fill
    short NoiseAmt = 90;
    short BrightnessNoiseAmt = 90;
    qint32 mPatternStyle = 0; ///< the place among the patterns

    void Keys(SettingKeys& key);
};

struct PatternArea
{
    TGPolygonRef outline;
    std::vector<TGPolygonRef> openings; ///< doors and windows, where nothing is laid
};

/// Lays a pattern at its true size into an area. None of it sticks out, and every piece of a brick that an
/// outline cuts is kept.
class PatternJob
{
public:
    explicit PatternJob(const PatternToolRec& settings)
        : mSet(settings), mPattern(BrickPatterns()[size_t(settings.mPatternStyle)])
    {
    }

    enum class Result { done, tooMany, cancelled };
    /// Replaces the object with a group of the bricks, which may be empty.
    Result CreatePatternObj(TGPtr<TGDB> db, const PatternArea& area, TGObject& group) const;
    /// As many colours as anybody can tell apart; one without noise.
    std::vector<FernColor> Colors() const;

private:
    const PatternToolRec mSet;
    const aFernPattern& mPattern;
};
