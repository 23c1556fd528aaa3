/*
 * Defines the global records that hold the settings of the building symbols, and tells the
 * settings store which members to keep. Each Keys function passes the store a name, a member and,
 * where a value has limits, its bounds. Lists of fixed length go through FixedList, which
 * tolerates stored lists that are too short, too long or partly unreadable. The panel record can
 * also go to a binary stream, where Put and Get must agree on order and widths because no names
 * are written.
 */
#include "TessagramDoorsWindows/Symbols/ConstructionSettings.h"

#include "BMUtilities/TGStreamBase.h"
#include "TessagramPro/Runtime/ToolModeRec.h"

LumberRec gLumber;
aShingleRec gShingle;
aInsFillRec gInsulFillSetting;
PartitionRec gPartitionChoices;
FencePostRec gFencePost;
StairRec gStair;
aPanelRec gPanel;
ToolModeRec gPanelToolMode;

namespace {

/// An entry that keeps its place in the list even if its value is invalid.
struct ListPlace
{
    // Empty when the stored entry could not be read as a number.
    std::optional<double> number;

    // Needs a number. FixedList fills all places before it hands the list over, so there is one to
    // write.
    friend QVariant To(const ListPlace& place) { return *place.number; }
    friend bool From(const QVariant& stored, ListPlace& place)
    {
        if (double read = 0; Setting::From(stored, read))
            place.number = read;
        // Success is reported even for an unreadable entry, so that the entries after it keep
        // their index. From 72, a text and 6, the 6 stays third.
        return true;
    }
};

/// Adds a list of fixed length. Numbers that are missing in the stored list stay unchanged.
void FixedList(SettingKeys& key, const QString& name, std::span<double> numbers)
{
    // Works on a copy, because a stored list may have another length than the fixed array.
    std::vector<ListPlace> places;
    for (const double number : numbers)
        places.push_back({number});
    key(name, places);
    // The shorter length wins. For the five frame offsets, a stored list of three leaves the last
    // two as they are, and one of seven has its last two ignored.
    for (size_t index = 0; index < std::min(places.size(), numbers.size()); ++index)
        numbers[index] = places[index].number.value_or(numbers[index]);
}

} // namespace

void LumberRec::Keys(SettingKeys& key)
{
    key("CrissCrossLumber", CrissCrossLumber, 0);
    key("LumberMode", LumberMode, 0, 2);
}

void aShingleRec::Keys(SettingKeys& key)
{
    key.AboveZero("Height", Height);
    key.AboveZero("Width", Width);
    key("DrawMode", DrawMode, 0, 1);
}

void aInsFillRec::Keys(SettingKeys& key)
{
    key("TheMode", TheMode, 0);
    key("UseNormal", UseNormal);
}

void PartitionRec::Keys(SettingKeys& key)
{
    key("DoIncr", DoIncr);
    key("CurrNum", CurrNum);
    key("Reversed", Reversed);
}

void FencePostRec::Keys(SettingKeys& key)
{
    key("PatMode", PatMode, 0);
    key.AboveZero("TheSpacing", TheSpacing);
    key("TheMode", TheMode, 0);
    // Has no limits, so zero and negative offsets pass, unlike the spacing.
    key("TheOffset", TheOffset);
    key("FixedSpacing", FixedSpacing);
    key("PlaceGroup", PlaceGroup);
}

void StairRec::Keys(SettingKeys& key)
{
    key("TheMode", TheMode, 0);
    key("TheShape", TheShape, 0);
    key.AboveZero("MinRise", MinRise);
    key.AboveZero("MaxRise", MaxRise);
    key.AboveZero("MinRun", MinRun);
    key.AboveZero("MaxRun", MaxRun);
    key("NbrOfRisers", NbrOfRisers, 1);
    key.AboveZero("RunPerStep", RunPerStep);
    // Zero is allowed here, unlike for rises and runs: a step may have no nose.
    key("NoseWidth", NoseWidth, 0);
    key("NoseHeight", NoseHeight, 0);
    key("UseRiseRiseRun", UseRiseRiseRun);
    key("UseRiseXRun", UseRiseXRun);
    key("UseRisePlusRun", UseRisePlusRun);
    // At 72 points to the inch, the default limits of 1728 and 1800 are 24 and 25 inches.
    key("MinRiseRiseRun", MinRiseRiseRun, 0);
    key("MaxRiseRiseRun", MaxRiseRiseRun, 0);
    key("MinRiseXRun", MinRiseXRun, 0);
    key("MaxRiseXRun", MaxRiseXRun, 0);
    key("MinRisePlusRun", MinRisePlusRun, 0);
    key("MaxRisePlusRun", MaxRisePlusRun, 0);
    key("ShowTotal", ShowTotal);
}

void aPanelRec::Keys(SettingKeys& key)
{
    key("PanelType", PanelType, 0);
    // The upper limit follows the array: five offsets give indexes 0 to 4, and the two of
    // POffsetList give 0 and 1.
    key("LastFOffset", LastFOffset, 0, double(FOffsetList.size() - 1));
    FixedList(key, "FOffsetList", FOffsetList);
    key("LastPOffset", LastPOffset, 0, double(POffsetList.size() - 1));
    FixedList(key, "POffsetList", POffsetList);
    key("OutlnOutside", OutlnOutside);
    key("OutlnInside", OutlnInside);
    key("MiterChoice", MiterChoice, 0);
    key("Linked", Linked);
    key("CopyAttr", CopyAttr);
    key("OnCurrLay", OnCurrLay);
}

// Neither names nor list lengths are written. A change of order, type or array size here needs the
// same change in Get, and makes older data unreadable.
void aPanelRec::Put(TGStreamBase& stream) const
{
    // One byte is written, so the value must lie between -128 and 127.
    stream.PutSInt8(qint8(PanelType));
    stream.PutSInt16(LastFOffset);
    for (const double offset : FOffsetList)
        stream.PutDouble(offset);
    stream.PutSInt16(LastPOffset);
    for (const double offset : POffsetList)
        stream.PutDouble(offset);
    stream.PutBool(OutlnOutside);
    stream.PutBool(OutlnInside);
    stream.PutSInt8(qint8(MiterChoice));
    for (const bool flag : {Linked, CopyAttr, OnCurrLay})
        stream.PutBool(flag);
}

void aPanelRec::Get(TGStreamBase& stream)
{
    PanelType = stream.GetSInt8();
    LastFOffset = stream.GetSInt16();
    for (double& offset : FOffsetList)
        offset = stream.GetDouble();
    LastPOffset = stream.GetSInt16();
    for (double& offset : POffsetList)
        offset = stream.GetDouble();
    OutlnOutside = stream.GetBool();
    OutlnInside = stream.GetBool();
    MiterChoice = stream.GetSInt8();
    // Pointers are needed to assign the members; a list of plain flags would hold copies.
    for (bool* flag : {&Linked, &CopyAttr, &OnCurrLay})
        *flag = stream.GetBool();
}
