#pragma once

// The settings of the symbols for parts of a building. Lengths are real-world lengths, in points. Modes,
// shapes and types that are plain numbers are stored, but not used.

#include "TessagramPro/Settings/SettingsRecord.h"

#include <array>

class TGStreamBase;
class ToolModeRec;

struct LumberRec : SettingsRecord<LumberRec>
{
    /// How the section is marked.
    short CrissCrossLumber = 2;
    /// The series of sizes, as the index of a segment in LumberBtn.
    short LumberMode = 0;

    void Keys(SettingKeys& key);
};
extern LumberRec gLumber;

struct aShingleRec : SettingsRecord<aShingleRec>
{
    /// The height of the exposed part.
    double Height = 360;
    double Width = 576;
    /// The index of a segment in ShingleBtn.
    short DrawMode = 0;

    void Keys(SettingKeys& key);
};
extern aShingleRec gShingle;

/// Insulation.
struct aInsFillRec : SettingsRecord<aInsFillRec>
{
    short TheMode = 0;
    bool UseNormal = false;

    void Keys(SettingKeys& key);
};
extern aInsFillRec gInsulFillSetting;

/// The tag of a partition.
struct PartitionRec : SettingsRecord<PartitionRec>
{
    bool DoIncr = false;
    short CurrNum = 1;
    bool Reversed = false;

    void Keys(SettingKeys& key);
};
extern PartitionRec gPartitionChoices;

struct FencePostRec : SettingsRecord<FencePostRec>
{
    short PatMode = 0;
    double TheSpacing = 144;
    short TheMode = 0;
    double TheOffset = 0;
    bool FixedSpacing = false;
    bool PlaceGroup = false;

    void Keys(SettingKeys& key);
};
extern FencePostRec gFencePost;

struct StairRec : SettingsRecord<StairRec>
{
    short TheMode = 0;
    short TheShape = 0;
    double MinRise = 288;
    double MaxRise = 720;
    double MinRun = 576;
    double MaxRun = 1008;
    short NbrOfRisers = 22;
    double RunPerStep = 792;
    double NoseWidth = 72;
    double NoseHeight = 72;

    // The three rules for a step that is easy to walk: two rises and a run, rise times run, rise and run
    bool UseRiseRiseRun = true;
    bool UseRiseXRun = true;
    bool UseRisePlusRun = true;
    double MinRiseRiseRun = 1728;
    double MaxRiseRiseRun = 1800;
    double MinRiseXRun = 5040;
    double MaxRiseXRun = 5400;
    double MinRisePlusRun = 1224;
    double MaxRisePlusRun = 1260;

    bool ShowTotal = false;

    void Keys(SettingKeys& key);
};
extern StairRec gStair;

struct aPanelRec : SettingsRecord<aPanelRec>
{
    short PanelType = 2;
    // The offsets of the frame and of the panel, and for each the index of the last one used
    short LastFOffset = 2;
    std::array<double, 5> FOffsetList{72, 36, 6, 12, 6};
    short LastPOffset = 0;
    std::array<double, 2> POffsetList{48, 6};
    bool OutlnOutside = false;
    bool OutlnInside = false;
    short MiterChoice = 1;
    bool Linked = false;
    bool CopyAttr = true;
    bool OnCurrLay = false;

    void Keys(SettingKeys& key);
    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);
};
extern aPanelRec gPanel;
extern ToolModeRec gPanelToolMode;
