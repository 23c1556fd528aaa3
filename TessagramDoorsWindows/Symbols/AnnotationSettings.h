#pragma once

// The settings of tags, bubbles, titles and signs. These globals are not saved in the user's file: each run
// begins with the defaults.

#include "TessagramDoorsWindows/Symbols/SplitRecord.h"
#include "TessagramPro/Settings/SizeUnit.h"

#include <array>

class TGStreamBase;

// Tags

/// A tag that contains a code.
struct CodeTagRec : SettingsRecord<CodeTagRec>
{
    bool HasLdr = true;
    QString CurrStr;
    bool SmoothLeader = false;
    bool Reversed = false;

    void Keys(SettingKeys& key);
};

struct aFinishRec : CodeTagRec
{
    aFinishRec() { SetCurrStr(0); }
    /// Sets one of the 19 usual codes. Any other index changes nothing.
    void SetCurrStr(short index);
};
extern aFinishRec gFinishChoices;

/// For toilet accessories.
struct aToiletRec : CodeTagRec
{
    aToiletRec() { SetCurrStr(0); }
    /// Sets one of the 8 usual codes. Any other index changes nothing.
    void SetCurrStr(short index);
};
extern aToiletRec gToiletChoices;

struct aRoomRec : SettingsRecord<aRoomRec>
{
    bool HasLdr = false;
    QString RmName = u"ROOM"_qs;
    QString RmNum = u"101"_qs;
    bool SmoothLeader = false;

    void Keys(SettingKeys& key);
};
extern aRoomRec gRmNameChoices;

/// A tag that contains a number.
struct NumberTagRec : SettingsRecord<NumberTagRec>
{
    /// The number increases after each tag.
    bool DoIncr = false;
    bool HasLdr = true;
    short CurrNum = 1;
    bool SmoothLeader = false;
    bool Reversed = false;

    void Keys(SettingKeys& key);
};
using aNewWorkRec = NumberTagRec;
using aMillworkRec = NumberTagRec;
using aDemolitRec = NumberTagRec;
using aEdgeDetRec = NumberTagRec;
extern aNewWorkRec gNewWorkChoices;
extern aMillworkRec gMillworkChoices;
extern aDemolitRec gDemoChoices;
extern aEdgeDetRec gEdgeDetChoices;

// Bubbles and titles. They name a detail, the sheet that shows it, and the sheet that it is taken from.

struct aGovtDetRec : SettingsRecord<aGovtDetRec>
{
    bool DoTwoBub = true;
    bool HasLdr = false;
    QString DetStr = u"1"_qs;
    QString ShtStr = u"A1"_qs;
    QString ShtTakenStr = u"A1"_qs;
    bool SmoothLeader = false;
    bool Reversed = false;

    void Keys(SettingKeys& key);
};
extern aGovtDetRec gStdDetChoices;
extern TGTextStyleRecord gDetailBubState;

struct aElevSettingRec : SplitRecord<aElevSettingRec>
{
    struct Arrow
    {
        qint8 letter; ///< character code in Mac OS Roman
        bool shown;
    };

    short BubType = 1;
    short NumActive = 1;
    short ProjectNorth = 0;
    QString DetStr = u"1"_qs;
    QString ShtStr = u"A-1"_qs;
    QString ShtTakenStr = u"A-1"_qs;
    std::array<Arrow, 4> Arrows{{{'N', true}, {'E', false}, {'S', false}, {'W', false}}};
    bool Reversed = false;

    void Keys(SettingKeys& key);
    void OuterKeys(SettingKeys& key);
};
extern aElevSettingRec gStdElevChoices;
extern TGTextStyleRecord gStdElevState;

struct aStdDetTitleRec : SettingsRecord<aStdDetTitleRec>
{
    short BubType = 1;
    QString TitleStr = u"TITLE"_qs;
    QString ScaleStr = u"SCALE: 1:10"_qs;
    QString DetStr = u"1"_qs;
    QString ShtStr = u"A-1"_qs;
    QString ShtTakenStr = u"A-1"_qs;
    /// The minimum length of the line below the title.
    double MinLineLgt = 72;
    aFWSizeUnit SizeUnit = kSizeInMillimetres;
    bool Reversed = false;

    void Keys(SettingKeys& key);
    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);
};
extern aStdDetTitleRec gDetTitleChoices;
extern TGTextStyleRecord gDetTitleState;

struct aPlanTitleRec : SettingsRecord<aPlanTitleRec>
{
    QString TitleStr = u"TITLE"_qs;
    QString ScaleStr = u"SCALE: 1:10"_qs;
    bool DoNorthArrow = true;
    short WhichArrow = 1;

    void Keys(SettingKeys& key);
    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);
};
extern aPlanTitleRec gPlanTitleChoices;
extern TGTextStyleRecord gPlanTitleState;

/// Sets the text to "SCALE: " and one of the 19 usual scales, from 10:1 to 1:100. The index after these sets
/// "NOT TO SCALE". Any other index leaves out the scale.
void SetScaleString(short index, QString& text);

// Signs

struct aSlopeRec : SettingsRecord<aSlopeRec>
{
    double Rise = 432;
    double Run = 864;

    void Keys(SettingKeys& key);
};
extern aSlopeRec gSlopeSetting;

/// Whether the slope is too flat or too steep for the symbol.
bool RiseRunOutofLimits(double rise, double run);

struct HighwaySymbRec : SettingsRecord<HighwaySymbRec>
{
    short RoadSign = 0;
    QString TheStr = u"1"_qs;

    void Keys(SettingKeys& key);

    static constexpr short NumberStyles() { return 18; }
    bool CanDoNextStyle(short step) const { return RoadSign + step < NumberStyles(); }
    bool CanDoPreviousStyle(short step) const { return RoadSign >= step; }
    /// Whether the text is white, on a dark sign.
    bool ReverseText() const { return RoadSign == 1 || RoadSign == 3 || RoadSign == 5; }
};
extern HighwaySymbRec gHighwaySymbol;
