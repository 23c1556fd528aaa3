/*
 * Recomputes the coordinates a dimension point shows once it has moved or its scale has changed.
 * UpdateDimensionPtBaseLinesAndText reads the settings stored with the object, prepares the units,
 * finds the measured point from the marker, and then rewrites either the values on the baselines
 * or the single text block. The marker has to stay the first member of the group, because the
 * point and its elevation are both read from there. Baselines are addressed by their index among
 * the members, so the member order must not change between collecting the indexes and using them.
 */
#include "TessagramPro/Tools/DimensionPoints/DimensionPointParts.h"

#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Tools/DimensionPoints/DimPointData.h"
#include "TessagramPro/Tools/DimensionPoints/DimensionPointTexts.h"
#include "TessagramPro/Tools/Dimensions/DimLineText.h"
#include "TessagramPro/Tools/Dimensions/LinearDimensions.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Text/TGText.h"

using T = TGObjectType;

namespace {

/// Returns the marker or, if that is a group, its first member.
const TGObject* MarkerOf(const TGObject& object)
{
    // Null means that there is no marker: the object has no members, or its first member is an
    // empty group.
    const TGObjectList members = object.GroupList();
    if (members.empty())
        return nullptr;
    const TGObject& marker = members[0];
    if (marker.ObjectType() != T::grp)
        return &marker;
    return marker.GroupList().empty() ? nullptr : &marker.GroupList()[0];
}

void UpdateText(TGPtr<TGDB> db, const DimPointData& data, const DimPointUnits& units, TGObject& object)
{
    DimensionPointLabel label;
    label.point = GetDimensionPointPt(object);
    // A marker without an elevation counts as height 0.
    label.z = GetDimPtZ(object).value_or(0);
    label.line1 = data.Number;
    label.line2 = data.Description;
    label.dual = data.DualDimensioning;
    label.main = units.main;
    label.top = units.top;
    label.bottom = units.bottom;
    label.showX = data.ShowX;
    label.showY = data.ShowY;
    label.showZ = data.ShowZ;
    label.newLineForY = data.NewLineForY;
    label.newLineForZ = data.NewLineForZ;
    label.xPrefix = data.XPrefix;
    label.yPrefix = data.YPrefix;
    label.zPrefix = data.ZPrefix;
    TGObject* text = nullptr;
    // If several members are texts, the last one is updated. Without one, nothing changes.
    for (TGObject& member : object.GroupList())
        if (IsDimensionPtText(member))
            text = &member;
    if (text)
        text->TextData()->SetText(AssembleDimPtStr(db, label));
}

/// Replaces the value between the dimension markers. The rest is text of the user, but a prefix that matches
/// the old value is updated.
void SetValue(TGPtr<TGDB> db, const QString& value, const QString& prefix, const TGUnitRecord& units,
              TGObject& baseline)
{
    // The old number tells whether the prefix is still the automatic one. With the prefix "X+", a
    // change from 5 to -3 turns "X+" into "X", and a change back to 5 restores the plus. A prefix
    // that the user has edited doesn't match and stays.
    DimensionTextParts parts = DecomposeDimensionString(baseline.DimText());
    if (parts.prefix == PrefixBefore(parts.number, prefix))
        parts.prefix = PrefixBefore(value, prefix);
    baseline.SetUnits(units.Units());
    baseline.SetAccuracy(units.Accuracy());
    baseline.SetDimText(parts.prefix + dimensionMarker + value + dimensionMarker + parts.suffix);
    RecalDimTextRect(db, baseline);
}

using ValueText = QString (*)(TGPtr<TGDB>, const TGUnitRecord&, double);

void UpdateBaselines(TGPtr<TGDB> db, const DimPointUnits& units, bool dual, ValueText text, double place,
                     const QString& prefix, const std::vector<unsigned long>& lines, TGObjectList members)
{
    // Dual values need two lines; with fewer, the texts stay as they are.
    if (lines.empty() || (dual && lines.size() < 2))
        return;
    TGObject& first = members[lines.front()];
    const auto [p1, p2] = first.Line();
    if (dual) {
        TGObject& second = members[lines.back()];
        // Only the upper value gets the prefix. Both texts must be final before their rectangles
        // are aligned with each other.
        SetValue(db, text(db, units.top, place), prefix, units.top, first);
        SetValue(db, text(db, units.bottom, place), {}, units.bottom, second);
        return AlignBaseLineTextRects(p1, p2, first, second);
    }
    // The text of a horizontal line may be above the line.
    const TGPoint lift(0, IsHorizontal(p1, p2) ? first.TextRect().MidPt().v - p1.v : 0);
    // With a line at v = 100 and the middle of its text at 94, the lift is -6, so the new text is
    // centered 6 above the line again.
    SetValue(db, text(db, units.main, place), prefix, units.main, first);
    CalcBaseDimLineCtrPt(p1 + lift, p2 + lift, kTextCentered, first);
}

} // namespace

TGPoint GetDimensionPointPt(const TGObject& object)
{
    // A point marker knows its exact position. For other markers, such as a cross, the middle of
    // the first member's bounds is the point, so such a marker must be symmetrical around it.
    const TGObject* const marker = MarkerOf(object);
    if (marker && marker->ObjectType() == T::point)
        return marker->DataPoint();
    return object.GroupList().empty() ? object.Bounds().MidPt() : object.GroupList()[0].Bounds().MidPt();
}

std::optional<double> GetDimPtZ(const TGObject& object)
{
    double elevation = 0;
    return HasZElevation(MarkerOf(object), elevation) ? std::optional(elevation) : std::nullopt;
}

BaselineInfo::BaselineInfo(const TGObjectList& members)
{
    // A vertical line has the same h along its length, so it shows x; a horizontal one shows y.
    // Slanted baselines are in neither list and keep their text.
    for (unsigned long index = 0; index < members.size(); ++index) {
        if (!IsBaselineDimension(members[index]))
            continue;
        const auto [p1, p2] = members[index].Line();
        if (IsHorizontal(p1, p2))
            y.push_back(index);
        else if (IsVertical(p1, p2))
            x.push_back(index);
    }
}

bool IsDimensionPtText(const TGObject& member)
{
    return member.ObjectType() == T::kAdvText;
}

void UpdateDimensionPtBaseLinesAndText(TGPtr<TGDB> db, TGObject& object, double scale)
{
    // An object without this data is left alone and isn't marked as changed.
    const std::optional<DimPointData> data = GetDimensionPtObjData(object);
    if (!data)
        return;
    DimPointUnits units(db, *data, scale);
    // This must come before any text is made, as the coordinates are differences from these zero
    // points.
    for (TGUnitRecord* const each : {&units.main, &units.top, &units.bottom})
        each->SetZeroPt(ZeroPointOf(object, each->ZeroPt()));
    if (data->UseXYBaselines) {
        const BaselineInfo lines(object.GroupList());
        const TGPoint point = GetDimensionPointPt(object);
        const bool dual = data->DualDimensioning;
        UpdateBaselines(db, units, dual, GetXString, point.h, data->XPrefix, lines.x, object.GroupList());
        // Only y depends on the direction of counting: heights are measured up from the zero
        // point, whatever the axis of the drawing.
        UpdateBaselines(db, units, dual, data->CountsUpwards ? GetHeightString : GetYString, point.v,
                        data->YPrefix, lines.y, object.GroupList());
    } else {
        UpdateText(db, *data, units, object);
    }
    object.SetChanged();
}
