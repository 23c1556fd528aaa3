/*
 * Holds the current settings of the tools as globals and defines the table of keys for each
 * record. A table serves both directions: SettingKeys decides whether its rows read or write, and
 * a refused value leaves its member alone. The key strings are the stored names, so a renamed key
 * no longer finds older values. The section line and the pen settings also have a binary form, in
 * which the order of the fields is the format; each writer and its reader must change together.
 */
#include "TessagramPro/Settings/ToolSettings.h"

#include "BMUtilities/TGStreamBase.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "Tessagramdb/Object/TGObject.h"

#include <climits>

aSplineRec gSpline;
// constinit makes the compiler insist on constant initialization, so these defaults are in place
// before any dynamic initializer runs.
constinit aParaLineRec g2DParaLnToolSet;
aParaLineRec g3DParaLnToolSet;
constinit aParaPolyRec g2DParaPolySet;
aParaPolyRec g3DParaPolySet;
PointSetting gPointToolSetting;
constinit aExtArcSetting g2DExtArcSetting;
aExtArcSetting g3DExtArcSetting;
aAuxPolySet g2DAuxPolySet;
aAuxPolySet g3DAuxPolySet;
constinit aRndRectSet g2DRndRectChoices;
aRndRectSet g3DRndRectChoices;
aMeasureRec gMeasureSet;
aMeasureRec g3DMeasureSet;
aStdSectRec gStdSectChoices;
PenSettingsRec gPenToolSettings;
constinit aJoggleSetting g2DJoggleSetting;
aJoggleSetting g3DJoggleSetting;

void aSplineRec::Keys(SettingKeys& key)
{
    // Both limits are included. A stored 3 is refused, and SplineType keeps the value it had, 1 in
    // a fresh record.
    key("SplineType", SplineType, 0, 2);
    key("EndEffect1", EndEffect1, 0, 2);
    key("EndEffect2", EndEffect2, 0, 2);
    key("End1Changed", End1Changed);
    key("End2Changed", End2Changed);
    key("SqzCnrs", SqzCnrs);
}

void aParaLineRec::Keys(SettingKeys& key)
{
    key("TheOffset", TheOffset);
    key("TheOffType", TheOffType, kOffsetLeft, kOffsetCentered);
    key("Linked", Linked);
    key("AutoLnCut", AutoLnCut);
}

void aParaPolyRec::Keys(SettingKeys& key)
{
    key("TheOffset", TheOffset);
    key("TheOffType", TheOffType, kOffsetLeft, kOffsetCentered);
    key("ParaLnOp", ParaLnOp, 0, 2);
    key("Linked", Linked);
}

void PointSetting::Keys(SettingKeys& key)
{
    key("TheStyle", TheStyle, 1, 7);
    // The upper limit comes from the type: Setting::From refuses 32768 for a short.
    key("PixelSize", PixelSize, 1);
}

// The object must exist already, because it is assigned to and not created. The style and the size
// follow the assignment, which would otherwise replace them.
void InitAPointObj(TGObject* object)
{
    *object = TGObject(TGObjectType::point);
    object->SetPointStyle(gPointToolSetting.TheStyle);
    object->SetPointSize(gPointToolSetting.PixelSize);
}

void InitACrossPointObj(TGObject* object)
{
    constexpr TGPointStyle kCross = 1;
    InitAPointObj(object);
    // Must come after InitAPointObj, which sets the style chosen for the point tool.
    object->SetPointStyle(kCross);
}

void aExtArcSetting::Keys(SettingKeys& key)
{
    key("TheRadius", TheRadius, 0);
    key("OnPaperRad", OnPaperRad, 0);
    key("ToScale", ToScale);
    // Needs no range, since this row checks the value with IsKnown from SizeUnit.h. A stored 3 is
    // refused.
    key("SizeUnit", SizeUnit);
    key("AppendAsBez", AppendAsBez);
}

void aAuxPolySet::Keys(SettingKeys& key)
{
    key("mRadiused", mRadiused);
    key("mRadius", mRadius, 0);
    key("mOnPaperRad", mOnPaperRad, 0);
    key("mSizeUnit", mSizeUnit);
    key("mToScale", mToScale);
    key("mDoBeziers", mDoBeziers);
}

void aRndRectSet::Keys(SettingKeys& key)
{
    key("TheRadius", TheRadius, 0);
    key("DoNormal", DoNormal);
}

void aMeasureRec::Keys(SettingKeys& key)
{
    key("DoDualDims", DoDualDims);
    key("PlaceText", PlaceText);
    key("ShowRuler", ShowRuler);
    key("ShowAngle", ShowAngle);
    key("ClickChoice", ClickChoice, 0, 1);
}

void aStdSectRec::Keys(SettingKeys& key)
{
    key("DetStr", DetStr);
    key("ShtStr", ShtStr);
    key("ShtTakenStr", ShtTakenStr);
    key("SectType", SectType, kSectLabelsAtEnds, kSectThreeLabelBubble);
    key("TailType", TailType, 0, 3);
    key("ArrType", ArrType, 0, 2);
    key("B1Dia", B1Dia, 0);
    key("B2Dia", B2Dia, 0);
    key("B3Dia", B3Dia, 0);
    key("SizeUnit", SizeUnit);
    // Zero is refused here, while the diameters above may be zero.
    key.AboveZero("ArchFontSize", ArchFontSize);
    key.AboveZero("MechFontSize", MechFontSize);
    key("ArchFontBold", ArchFontBold);
    key("ArchFontItal", ArchFontItal);
    key("MechFontBold", MechFontBold);
    key("MechFontItal", MechFontItal);
    key("ReversedText", ReversedText);
}

void aStdSectRec::Put(TGStreamBase& stream) const
{
    for (const QString& label : {DetStr, ShtStr, ShtTakenStr})
        stream.PutPStr(label);
    // Each type takes a single byte in the stream, while the size unit below takes two.
    for (const qint32 type : {qint32(SectType), TailType, ArrType})
        stream.PutSInt8(qint8(type));
    for (const double diameter : {B1Dia, B2Dia, B3Dia})
        stream.PutDouble(diameter);
    stream.PutSInt16(qint16(SizeUnit));
    // Limited before the cast, because converting a double outside the range of the integer type
    // is undefined. The cast drops the decimals: 10.5 is stored as 10.
    for (const double size : {ArchFontSize, MechFontSize})
        stream.PutSInt16(qint16(qBound<double>(SHRT_MIN, size, SHRT_MAX)));
    for (const bool flag : {ArchFontBold, ArchFontItal, MechFontBold, MechFontItal, ReversedText})
        stream.PutBool(flag);
}

void aStdSectRec::Get(TGStreamBase& stream)
{
    // Everything is read into a temporary record first, so that unchecked numbers from the stream
    // never reach this one. The order of the reads is that of Put.
    aStdSectRec read;
    for (QString* label : {&read.DetStr, &read.ShtStr, &read.ShtTakenStr})
        *label = stream.GetPStr();
    read.SectType = aSectType(stream.GetSInt8());
    read.TailType = stream.GetSInt8();
    read.ArrType = stream.GetSInt8();
    for (double* diameter : {&read.B1Dia, &read.B2Dia, &read.B3Dia})
        *diameter = stream.GetDouble();
    read.SizeUnit = aFWSizeUnit(stream.GetSInt16());
    for (double* size : {&read.ArchFontSize, &read.MechFontSize})
        *size = stream.GetSInt16();
    for (bool* flag :
         {&read.ArchFontBold, &read.ArchFontItal, &read.MechFontBold, &read.MechFontItal, &read.ReversedText})
        *flag = stream.GetBool();
    // Writes the temporary record to a dictionary and reads that back into this one. A TailType of
    // 7 is refused there and the earlier tail stays, while valid fields beside it are taken over.
    Setting::From(Setting::To(read), *this); // the table ignores values outside their range
}

double aStdSectRec::GetMinLength(double radius) const
{
    constexpr qint32 kLongPointer = 2;
    constexpr qint32 kFlagTail = 3;
    // With a radius of 10, the long pointer and the flag need 30 + 10 = 40. Any other pointer
    // without the flag needs 12.5.
    return (ArrType == kLongPointer ? 3 : 1.25) * radius + (TailType == kFlagTail ? radius : 0);
}

void PenSettingsRec::Keys(SettingKeys& key)
{
    key("ObjectSnapOn", ObjectSnapOn);
    key("GridSnapOn", GridSnapOn);
    key("ShowAllHdls", ShowAllHdls);
    key("SnapToExist", SnapToExist);
}

void PenSettingsRec::Put_(TGStreamBase& stream) const
{
    // Spare has no key in the table but keeps its place here, since Get_ reads five flags.
    for (const bool flag : {ObjectSnapOn, GridSnapOn, ShowAllHdls, SnapToExist, Spare})
        stream.PutBool(flag);
}

void PenSettingsRec::Get_(TGStreamBase& stream)
{
    // Reads straight into the members, without a detour through the table: a flag has no range to
    // check.
    for (bool* flag : {&ObjectSnapOn, &GridSnapOn, &ShowAllHdls, &SnapToExist, &Spare})
        *flag = stream.GetBool();
}

void aJoggleSetting::Keys(SettingKeys& key)
{
    // Zero is accepted for all four radii. Each has its own row, so one refused value does not
    // affect the others.
    key("Radius1", Radius1, 0);
    key("OnPaperRad1", OnPaperRad1, 0);
    key("Radius2", Radius2, 0);
    key("OnPaperRad2", OnPaperRad2, 0);
    key("ToScale", ToScale);
    key("SizeUnit", SizeUnit);
    key("AppendAsBez", AppendAsBez);
}
