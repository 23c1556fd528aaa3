/*
 * Defines the shared settings of tags, bubbles, titles and signs, and ties each field to a key
 * name. The Keys methods pass the fields by reference, so the key object can change them as well
 * as look at them. The two title records can also be written to a stream and read back. The
 * remaining functions turn an index into a usual code or scale, or test a slope.
 */
#include "TessagramDoorsWindows/Symbols/AnnotationSettings.h"

#include "BMUtilities/TGStreamBase.h"
#include "TessagramDoorsWindows/PlugIn.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"

aFinishRec gFinishChoices;
aToiletRec gToiletChoices;
aRoomRec gRmNameChoices;
// This and the next three have the same type but are separate objects, so each keeps its own
// current number.
aNewWorkRec gNewWorkChoices;
aMillworkRec gMillworkChoices;
aDemolitRec gDemoChoices;
aEdgeDetRec gEdgeDetChoices;
aGovtDetRec gStdDetChoices;
TGTextStyleRecord gDetailBubState;
aElevSettingRec gStdElevChoices;
TGTextStyleRecord gStdElevState;
aStdDetTitleRec gDetTitleChoices;
TGTextStyleRecord gDetTitleState;
aPlanTitleRec gPlanTitleChoices;
TGTextStyleRecord gPlanTitleState;
aSlopeRec gSlopeSetting;
HighwaySymbRec gHighwaySymbol;

namespace {

constexpr std::array kFinishCodes{"AC-", "C-",  "CP-", "CT-", "GL-", "HS-", "M-",   "P-",  "PF-", "PL-",
                                  "PT-", "QT-", "RT-", "VF-", "U-",  "VB-", "VCT-", "WC-", "WT-"};
constexpr std::array kAccessoryCodes{"GB", "M", "TD", "TDD", "SD", "TM", "TP", "WR"};
// clang-format off
constexpr std::array kScales{
    "10:1", "2:1", "1:1",
    R"(6" = 1'-0")", R"(3" = 1'-0")", R"(1 1/2" = 1'-0")", R"(1" = 1'-0")",
    R"(3/4" = 1'-0")", R"(1/2" = 1'-0")", R"(1/4" = 1'-0")", R"(1/8" = 1'-0")",
    "1:10", "1:20", "1:30", "1:40", "1:50", "1:60", "1:80", "1:100"};
// clang-format on

QString EntryOr(std::span<const char* const> list, short index, const QString& otherwise)
{
    // std::ssize is signed, so a negative index is compared correctly. With the 19 finish codes,
    // index 18 gives "WT-", while -1 and 19 give the fallback.
    return index >= 0 && index < std::ssize(list) ? QString::fromLatin1(list[index]) : otherwise;
}

} // namespace

// Tags

void CodeTagRec::Keys(SettingKeys& key)
{
    key("HasLdr", HasLdr);
    key("CurrStr", CurrStr);
    key("SmoothLeader", SmoothLeader);
    key("Reversed", Reversed);
}

void aFinishRec::SetCurrStr(short index)
{
    // The current text is its own fallback, which is how an index outside the list leaves it
    // alone.
    CurrStr = EntryOr(kFinishCodes, index, CurrStr);
}

void aToiletRec::SetCurrStr(short index)
{
    CurrStr = EntryOr(kAccessoryCodes, index, CurrStr);
}

void aRoomRec::Keys(SettingKeys& key)
{
    key("HasLdr", HasLdr);
    key("RmName", RmName);
    key("RmNum", RmNum);
    key("SmoothLeader", SmoothLeader);
}

void NumberTagRec::Keys(SettingKeys& key)
{
    key("DoIncr", DoIncr);
    key("HasLdr", HasLdr);
    key("CurrNum", CurrNum);
    key("SmoothLeader", SmoothLeader);
    key("Reversed", Reversed);
}

// Bubbles and titles

void aGovtDetRec::Keys(SettingKeys& key)
{
    key("DoTwoBub", DoTwoBub);
    key("HasLdr", HasLdr);
    key("DetStr", DetStr);
    key("ShtStr", ShtStr);
    key("ShtTakenStr", ShtTakenStr);
    key("SmoothLeader", SmoothLeader);
    key("Reversed", Reversed);
}

void aElevSettingRec::Keys(SettingKeys& key)
{
    key("BubType", BubType, 0);
    // The upper limit follows the size of the array, so it is 4 here.
    key("NumActive", NumActive, 0, double(Arrows.size()));
    key("ProjectNorth", ProjectNorth);
    key("DetStr", DetStr);
    key("ShtStr", ShtStr);
    key("ShtTakenStr", ShtTakenStr);
    // The number in the key is the array index: TheElevA0Bool belongs to the N arrow and
    // TheElevA3Bool to the W arrow. Reordering Arrows would attach stored values to other arrows.
    for (size_t arrow = 0; arrow < Arrows.size(); ++arrow)
        key(u"TheElevA%1Bool"_qs.arg(arrow), Arrows[arrow].shown);
    key("Reversed", Reversed);
}

void aElevSettingRec::OuterKeys(SettingKeys& key)
{
    for (size_t arrow = 0; arrow < Arrows.size(); ++arrow)
        key(u"TheElevA%1Char"_qs.arg(arrow), Arrows[arrow].letter);
}

void aStdDetTitleRec::Keys(SettingKeys& key)
{
    key("BubType", BubType, 0);
    key("TitleStr", TitleStr);
    key("ScaleStr", ScaleStr);
    key("DetStr", DetStr);
    key("ShtStr", ShtStr);
    key("ShtTakenStr", ShtTakenStr);
    key("MinLineLgt", MinLineLgt, 0);
    key("SizeUnit", SizeUnit);
    key("Reversed", Reversed);
}

void aStdDetTitleRec::Put(TGStreamBase& stream) const
{
    // The stream holds no field names, so Get must read the same types in the same order. A change
    // to one method needs the same change in the other.
    stream.PutSInt8(qint8(BubType));
    for (const QString& text : {TitleStr, ScaleStr, DetStr, ShtStr, ShtTakenStr})
        stream.PutPStr(text);
    stream.PutDouble(MinLineLgt);
    stream.PutSInt16(qint16(SizeUnit));
    stream.PutBool(Reversed);
}

void aStdDetTitleRec::Get(TGStreamBase& stream)
{
    BubType = stream.GetSInt8();
    // The elements of an initializer list are const, so the loop goes over pointers to reach the
    // members themselves.
    for (QString* text : {&TitleStr, &ScaleStr, &DetStr, &ShtStr, &ShtTakenStr})
        *text = stream.GetPStr();
    MinLineLgt = stream.GetDouble();
    SizeUnit = aFWSizeUnit(stream.GetSInt16());
    Reversed = stream.GetBool();
}

void aPlanTitleRec::Keys(SettingKeys& key)
{
    key("TitleStr", TitleStr);
    key("ScaleStr", ScaleStr);
    key("DoNorthArrow", DoNorthArrow);
    key("WhichArrow", WhichArrow, 0);
}

void aPlanTitleRec::Put(TGStreamBase& stream) const
{
    stream.PutPStr(TitleStr);
    stream.PutPStr(ScaleStr);
    stream.PutBool(DoNorthArrow);
    stream.PutSInt16(WhichArrow);
}

void aPlanTitleRec::Get(TGStreamBase& stream)
{
    TitleStr = stream.GetPStr();
    ScaleStr = stream.GetPStr();
    DoNorthArrow = stream.GetBool();
    WhichArrow = stream.GetSInt16();
}

void SetScaleString(short index, QString& text)
{
    // There are 19 scales, so index 19 is the one just past the list. Index 11 gives "SCALE:
    // 1:10", and 20 or -1 gives the prefix alone.
    text = index == std::ssize(kScales) ? GetLocalizedCStr255(u"NOT TO SCALE"_qs)
                                        : GetLocalizedCStr255(u"SCALE: "_qs) + EntryOr(kScales, index, {});
}

// Signs

void aSlopeRec::Keys(SettingKeys& key)
{
    // The limits apply to the ratio, so the two values are only accepted together. A stored Rise
    // of 432 with a Run of 2 gives 216, above 120, and both return to their previous values.
    const aSlopeRec before = *this;
    key("Rise", Rise);
    key("Run", Run);
    if (RiseRunOutofLimits(Rise, Run))
        *this = before;
}

bool RiseRunOutofLimits(double rise, double run)
{
    constexpr double kFlattest = 0.0018, kSteepest = 120;
    // The first test also catches a rise that is not a number, and a zero run is caught before the
    // division. A negative run gives a negative ratio, which counts as too flat. For example, 1 in
    // 500 (0.002) passes, but 1 in 1000 (0.001) doesn't.
    return !(rise > 0) || run == 0 || rise / run < kFlattest || rise / run > kSteepest;
}

void HighwaySymbRec::Keys(SettingKeys& key)
{
    key("RoadSign", RoadSign, 0, NumberStyles() - 1);
    key("TheStr", TheStr);
}
