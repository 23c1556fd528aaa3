/*
 * Defines the pattern tool's settings records and converts them to and from two forms. Keys pairs
 * each field with a name, and with limits where it has them. Put and Get use a bare sequence of
 * binary values without names, so each value is known only by its position and width. A new field
 * has to be added to all three, and at the same place in Put and Get.
 */
#include "TessagramPro/Tools/Patterns/LinePatSettings.h"

#include "BMUtilities/TGStreamBase.h"

constinit aLinePatRec g2DLinPatSetting;
aLinePatRec g3DLinPatSetting;
short g2DLinPatToolNum = 0;
short g3DLinPatToolNum = 0;

// The numbers after a field are its lowest and highest value. For an enum the highest is its last
// enumerator, so adding another one at the end means changing the limit here.
void aLinePatRec::Keys(SettingKeys& key)
{
    key("TheToolMode", TheToolMode, 0, int(PatternPath::drawnWithPen));
    key("PatMode", PatMode, 0, int(PatternSeed::symbol));
    key("SpacingMode", SpacingMode, 0, int(PatternSpacing::oneObject));
    key("TheSpacing", TheSpacing, 0);
    key("OnPSpacing", OnPSpacing, 0);
    key("Fudge", Fudge, kNoFudge, kFudgeNearest);
    key("NbrObjs", NbrObjs, 1);
    key("TheMode", TheMode);
    key("TheOffset", TheOffset);
    key("OnPOffset", OnPOffset);
    key("ToScale", ToScale);
    key("SizeUnit", SizeUnit);
    key("PlaceGroup", PlaceGroup);
    key("PlaceBehind", PlaceBehind);
    key("DoJiggle", DoJiggle);
    key("JigPercent", JigPercent, 0);
    key("RotMode", RotMode, 0, int(PatternRotation::withPath));
    key("DoRibbon", DoRibbon);
    key("CurvedLine", CurvedLine);
    key("OmitPts", OmitPts);
    key("DoHatch", DoHatch);
    key("QuickPreview", QuickPreview);
    key("FanDistort", FanDistort);
}

void aLinePatRec::Put(TGStreamBase& stream) const
{
    // The enums are 32 bits wide but are stored in 8, so their values must stay below 128.
    stream.PutSInt8(qint8(TheToolMode));
    stream.PutSInt8(qint8(PatMode));
    stream.PutSInt8(qint8(SpacingMode));
    stream.PutDouble(TheSpacing);
    stream.PutDouble(OnPSpacing);
    stream.PutSInt8(qint8(Fudge));
    stream.PutSInt16(NbrObjs);
    stream.PutSInt16(TheMode);
    stream.PutDouble(TheOffset);
    stream.PutDouble(OnPOffset);
    stream.PutBool(ToScale);
    stream.PutSInt16(qint16(SizeUnit));
    for (const bool flag : {PlaceGroup, PlaceBehind, DoJiggle})
        stream.PutBool(flag);
    stream.PutDouble(JigPercent);
    stream.PutSInt8(qint8(RotMode));
    for (const bool flag : {DoRibbon, CurvedLine, OmitPts, DoHatch, QuickPreview, FanDistort})
        stream.PutBool(flag);
}

void aLinePatRec::Get(TGStreamBase& stream)
{
    TheToolMode = PatternPath(stream.GetSInt8());
    PatMode = PatternSeed(stream.GetSInt8());
    SpacingMode = PatternSpacing(stream.GetSInt8());
    TheSpacing = stream.GetDouble();
    OnPSpacing = stream.GetDouble();
    Fudge = aFudgeMode(stream.GetSInt8());
    NbrObjs = stream.GetSInt16();
    TheMode = stream.GetSInt16();
    TheOffset = stream.GetDouble();
    OnPOffset = stream.GetDouble();
    ToScale = stream.GetBool();
    SizeUnit = aFWSizeUnit(stream.GetSInt16());
    // The pointers must be in the same order as the flags in Put, or the settings would be swapped
    // without an error.
    for (bool* flag : {&PlaceGroup, &PlaceBehind, &DoJiggle})
        *flag = stream.GetBool();
    JigPercent = stream.GetDouble();
    RotMode = PatternRotation(stream.GetSInt8());
    for (bool* flag : {&DoRibbon, &CurvedLine, &OmitPts, &DoHatch, &QuickPreview, &FanDistort})
        *flag = stream.GetBool();
}
