#include "TessagramProTools/FernworksDRec.h"

#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryVariables.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Settings/SettingsFile.h"
#include "TessagramPro/Tools/Clouds/CloudSettings.h"
#include "TessagramPro/Tools/Flood/FloodCheck.h"
#include "TessagramPro/Tools/Patterns/LinePatSettings.h"
#include "TessagramPro/Tools/TransformPoints/PointsSettings.h"
#include "TessagramProTools/Balloons/BalloonRec.h"
#include "TessagramProTools/CoreSettings.h"
#include "TessagramProTools/LinearDuplicate/LinearDuplicateTools.h"
#include "TessagramProTools/LinearRepeat/RepeatSettings.h"
#include "TessagramProTools/Radial/RadialSettings.h"
#include "TessagramProTools/Rotate/RotateSettings.h"
#include "TessagramProTools/Scale/ScaleSettings.h"

namespace {

const QString kFileName = QStringLiteral("TessagramPro.plist");

/// For a switch that lies behind two functions.
void Switch(SettingKeys& key, const QString& name, bool (*get)(), void (*set)(bool))
{
    bool value = get();
    key(name, value);
    set(value);
}

/// A mode that the user has never chosen stays so.
void Mode(SettingKeys& key, const QString& name, ToolModeRec& record)
{
    short mode = record.TheMode();
    key(name, mode, 0, 1);
    if (mode != record.TheMode())
        record.SetMode(mode);
}

/// A line for each key. Whoever builds a tool adds its own.
void Keys(SettingKeys& key)
{
    key("ShowAnalyzeTopoCmd", gShowAnalyzeTopoCmd);
    key("UseOpenClip", gUseOpenClip);
    Switch(key, "MuteSounds", GetMuteSounds, SetMuteSounds);
    Switch(key, "QuickFallOut", QuickFallOut, SetQuickFallOut);
    key("PrimaryTools", gPrimaryTools);
    key("OptionalTools", gOptionalTools);
    key("OptionalCommands", gOptionalCmds);
    key("SupArrowSetting", gSupArrowSetting);
    key("DateStampSet", gDateStampSet);
    key("EnglishMeasureRGB", gEnglishMeasureRGB);
    key("MetricMeasureRGB", gMetricMeasureRGB);

    // Balloons
    key("BalTxtSets", gBalloon);
    key("BallTextState", gBallTextState);

    // Clouds. The palette's tool has no pen.
    key.Where("CloudSetting", g2DCloudSetting,
              [](const aCloudSetting& set) { return set.CloudType != kPenCloud; });

    // Flood
    key("FloodOffscreen", gFloodOffScreen);

    // In a row
    key("NumberDups", gNumberDups, 1);
    key("DistNbr", gDistNbr, 1);
    key("RepeatSet", gRepeat);
    key("LinPatSetting", g2DLinPatSetting);

    // Turning
    key("RotSets", gRotToolSettings);
    key("RotMode", gRotMode);
    key("RRepSets", gRadRepSettings);
    key("RDupSets", gRadDupSettings);
    key("RDisSets", gRadDisSettings);

    // Scaling
    key("ScaleTlSets", gScaleToolSet);
    key("ScaleRotate", gScaleRotate);

    // Points
    key("MovePtsSelObjs", g2DMovePtsSelObjs);
    Mode(key, "MovePtsTMode", gMovePtsToolMode);
    key("RotPtsSelObjs", gRotPtsSelObjs);
    key("ScalePtsSet", gScalePtsSet);
    key("MirPtsSelObjs", gMirPtsSelObjs);
    key("ShearPtsSet", gShearPtsSet);
    key("DistortSets", gDistortPtsSet);
}

} // namespace

void FernworksDRec::Read(const QVariantMap& dictionary)
{
    mStored = dictionary;
    SettingKeys key(SettingKeys::Reading, mStored);
    Keys(key);
}

void FernworksDRec::Write(QVariantMap& dictionary) const
{
    dictionary.insert(mStored);
    SettingKeys key(SettingKeys::Writing, dictionary);
    Keys(key);
}

void FernworksDRec::ReadIn()
{
    SetMuteSounds(true); // unless the file asks for them
    Read(ReadSettingsFile(kFileName));
}

void FernworksDRec::WriteOut() const
{
    QVariantMap dictionary;
    Write(dictionary);
    WriteSettingsFile(kFileName, dictionary);
}
