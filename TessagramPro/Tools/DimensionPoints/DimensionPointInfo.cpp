/*
 * Builds a dimension point as one external object: a group with the marker, the text and a
 * baseline dimension for each coordinate shown. The constructor turns the settings of linear
 * dimensions into mData, which a derived class completes before CreateObject is called.
 * CreateObject gets the marker, offsets and lines from the virtual functions, and finally stores
 * mData in the object, where later changes to it find the flags and units.
 */
#include "TessagramPro/Tools/DimensionPoints/DimensionPointInfo.h"

#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Text/ToolTexts.h"
#include "TessagramPro/Tools/DimensionPoints/DimensionPointTexts.h"
#include "TessagramPro/Tools/Dimensions/DimLineText.h"
#include "TessagramPro/Tools/Dimensions/LinearDimensions.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"

using T = TGObjectType;

DimensionPointInfo::DimensionPointInfo(TGPtr<TGDB> db, const TGTextStyleRecord& style,
                                       const aDimLineRec& settings)
    : mDB(db), mStyle(style), mSettings(settings)
{
    // ShowX and ShowY are off by default, so now no coordinate is shown. A derived class has to
    // switch on those it wants.
    mData.ShowZ = false;
    mData.UseXYBaselines = true;
    mData.DualDimensioning = settings.DualDims;
    mData.EnglishDimensionOnTop = settings.EngOnTop;
    mData.IsEnglishMeasure = settings.IsEngMeas;
    mData.ShowUnit = settings.ShowUnit;
    mData.EnglishUnits = ChoiceToEUnits(settings.EngChoice);
    // One field serves for both: it holds the setting for fractions if the English unit is written
    // with them, and otherwise the number of decimals.
    mData.EnglishAccuracy = quint8(settings.EngChoiceFractional() ? settings.NbrFracs : settings.ENbrDecs);
    mData.MetricUnits = ChoiceToEUnits(settings.MetChoice);
    mData.MetricAccuracy = quint8(settings.MNbrDecs);
}

TGObject DimensionPointInfo::CreateObject(TGPoint point)
{
    TGObject object, text;
    InitXTNLObj(XTNLObjectUUID::DimensionPointID, object);
    const TGObjectList members = object.GroupList();
    double radius = 0;
    // The marker comes first because it sets the radius, from which the lines below get their
    // distance to the point.
    SelectAppendObj(CreateMarker(point, radius), members);

    aTextLocRecFW look;
    look.style = mStyle;
    GetTextLocObjFW(mData.Description, look, point + TextOffset(), text);
    text.SetFillPattern(kNonePat());
    SelectAppendObj(text, members);

    if (mData.ShowX)
        AddBaselines(XBaseline(point, radius), GetXString, point.h, mData.XPrefix, members);
    if (mData.ShowY)
        AddBaselines(YBaseline(point, radius), mData.CountsUpwards ? GetHeightString : GetYString, point.v,
                     mData.YPrefix, members);
    SetDimensionPtObjData(mData, object);
    return object;
}

void DimensionPointInfo::AddBaselines(const TGLine& line, ValueText text, double place, const QString& prefix,
                                      const TGObjectList& members) const
{
    const DimPointUnits units(mDB, mData, mDB->EffectiveScale());
    if (!mData.DualDimensioning) {
        SelectAppendObj(CreateBaseLine(line, text(mDB, units.main, place), prefix, units.main, kTextCentered),
                        members);
        return;
    }
    // Dual values are two dimensions on the same line, one with its text above and one below. The
    // prefix goes to the upper one alone, or it would appear twice. The upper one is also appended
    // first, which HandlesOf relies on.
    TGObject upper = CreateBaseLine(line, text(mDB, units.top, place), prefix, units.top, kTextAbove);
    TGObject lower = CreateBaseLine(line, text(mDB, units.bottom, place), {}, units.bottom, kTextBelow);
    AlignBaseLineTextRects(line.p1, line.p2, upper, lower);
    SelectAppendObj(upper, members);
    SelectAppendObj(lower, members);
}

TGObject DimensionPointInfo::CreateBaseLine(const TGLine& line, const QString& value, const QString& prefix,
                                            const TGUnitRecord& units, int placement) const
{
    using Flag = TGDimensionDataRef;
    TGObject baseline(T::dimLine);
    // A virtual call, so a derived class can hide the line without losing its value.
    SetBaseLineAttributes(baseline);
    baseline.SetLinePts(line.p1, line.p2);
    baseline.SetTextFont(mStyle.Font());
    baseline.SetTextSize(mStyle.FontSize());
    baseline.SetTextJustification(kTextByUser);
    baseline.SetUnits(units.Units());
    baseline.SetAccuracy(units.Accuracy());
    baseline.SetDimFlag(Flag::rotatedText, mSettings.RotText);
    baseline.SetDimFlag(Flag::horizontalFractionBar, mSettings.HandFractions);
    baseline.SetDimFlag(Flag::baseline, true);
    baseline.SetDimFlag(Flag::arrowsInside, true);
    SetDimsionLineText(mDB, value, PrefixBefore(value, prefix), placement == kTextBelow, baseline);
    const TGPoint drop(0, ValueDrop());
    // The drop goes into the place of the text but not into SetLinePts. With a drop of -9, the
    // text is 9 higher and the line stays.
    CalcBaseDimLineCtrPt(line.p1 + drop, line.p2 + drop, placement, baseline);
    return baseline;
}

void DimensionPointInfo::SetBaseLineAttributes(TGObject& line) const
{
    GetHairlineStyleNoArrows(&line);
    // The pen is applied after the hairline style, so that the tool's pen wins where both set the
    // same attribute.
    GetToolPen(&line);
}

TGLine DimensionPointInfo::XBaseline(TGPoint point, double radius) const
{
    // Leads upwards. With a radius of 9, a WitShort of 3 and a CDLeadLen of 18, the line runs from
    // 12 to 30 above the point.
    const TGPoint start = point - TGPoint(0, radius + mDB->DimensionSetup().WitShort());
    return {start, start - TGPoint(0, mDB->DimensionSetup().CDLeadLen())};
}

TGLine DimensionPointInfo::YBaseline(TGPoint point, double radius) const
{
    // The same distances as for x, but to the left.
    const TGPoint start = point - TGPoint(radius + mDB->DimensionSetup().WitShort(), 0);
    return {start, start - TGPoint(mDB->DimensionSetup().CDLeadLen(), 0)};
}
