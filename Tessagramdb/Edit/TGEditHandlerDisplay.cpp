/*
 * Turns the record into what the user sees. ValuesToDialog sets title and labels, then
 * RecordToFields writes the editable values and InformationToFields the layer and the measured or
 * descriptive texts. ValuesOf lists the values of a kind in field order, and the position in that
 * list is the field number. The reading code in Recalc uses the same numbers, so a value added,
 * removed or moved here has to be changed there as well. ShownUnits supplies the units, scale and
 * axis direction for all of them.
 */
#include "BMUtilities/NumberStrings.h"
#include "BMUtilities/SystemExtensions.h"
#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Dimensions/InformArea.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Edit/TGEditHandler.h"
#include "Tessagramdb/Forms/FieldUnits.h"
#include "Tessagramdb/Forms/TGUnitTextField.h"

#include <QLabel>

// Shows the record in the title, the labels and the fields.

using K = TGEditKind;
using std::numbers::pi;

// Title and labels

QString ExtraEditTitleInfo(const EditHandler& handler)
{
    const TGObjectType type = handler.WorkingCopy().ObjectType();
    return type == TGObjectType::pdf ? u" PDF"_qs : type == TGObjectType::pict ? u" PICT"_qs : u""_qs;
}

void TGEditHandler::SetLabels()
{
    const TGEditKindInfo& kind = InfoOf(mEditKind);
    const QString title = EditBarText(QString::fromUtf8(kind.title));
    SetTitleAndLabels(mEditKind == K::placed ? title + ExtraEditTitleInfo(*this) : title, kind.labelSet);
}

void TGEditHandler::SetTitleAndLabels(const QString& title, unsigned long labelSet)
{
    SetEditTitle(title);
    SetFieldLabels(labelSet);
}

void TGEditHandler::SetFieldLabels(unsigned long labelSet)
{
    // A group has no area and no perimeter, unless its lines are joined.
    const bool isMeasured =
        Record() != TGEditRecord::group || mEditKind == K::reference || ObjectPerimeter(&mObject) != 0;
    // All labels are visited, so one that was blanked for a group gets its name back for the next
    // object.
    for (unsigned long field = 0, count = Labels().size(); field < count; ++field) {
        const bool isMeasure = field == kAreaField || field == kPerimeterField;
        KeepFieldLabel(field, isMeasure && !isMeasured ? QString() : FieldName(labelSet, field));
    }
}

// Values

namespace {

/// The values of fields 0, 1, …, in the order in which they are added.
class ShownValues
{
public:
    ShownValues& Point(TGPoint point)
    {
        return Add(point.h, kXCoordinateUnit).Add(point.v, kYCoordinateUnit);
    }
    ShownValues& Length(double length) { return Add(length, kLengthUnit); }
    ShownValues& Number(double number) { return Add(number, kRealUnit); }
    ShownValues& Angle(double angle) { return Add(angle, kAngleUnit); }
    // Whole turns are dropped and the sign is kept: 450° is shown as 90°, -450° as -90°.
    ShownValues& Rotation(double angle) { return Angle(std::fmod(angle, 2 * pi)); }
    ShownValues& Arc(double start, double arc)
    {
        // The record measures from the top and clockwise, the field from the right and
        // counterclockwise. A start of 0 is shown as 90°, and a start of 180° gives -90°, which
        // becomes 270°. RecalArcEdit does the reverse.
        double direction = pi / 2 - start;
        MakeAnglePositive(direction);
        Angle(direction);
        // A full circle is shown as a positive turn whichever way it runs; other arcs change their
        // sign. The tolerance absorbs rounding in the stored arc.
        const bool isWhole = std::abs(std::abs(arc) - 2 * pi) < 1e-9;
        return Add(isWhole ? 2 * pi : -arc, kDeltaAngle);
    }
    ShownValues& Add(double value, TGUnitType type)
    {
        values.emplace_back(value, type);
        return *this;
    }

    std::vector<std::pair<double, TGUnitType>> values;
};

void AddCircle(ShownValues& shown, const CircleEditRec& circle, K kind)
{
    // The record has no diameter of its own. Fields 2 and 3 show the same value twice, and
    // RecalCircleEdit turns either one back into a radius.
    shown.Point(circle.centre).Length(circle.radius).Length(2 * circle.radius);
    if (IsOneOf(kind, K::circularArc, K::circularDimArc))
        shown.Arc(circle.start, circle.arc);
}

void AddEllipse(ShownValues& shown, const EllipseEditRec& ellipse, K kind)
{
    shown.Point(ellipse.centre).Length(ellipse.radiusX).Length(ellipse.radiusY);
    if (IsOneOf(kind, K::ellipticalArc, K::ellipticalDimArc, K::rotatedArc))
        shown.Arc(ellipse.start, ellipse.arc);
    // The angle lands in field 6 for an arc but in field 4 for an ellipse, which has no start and
    // sweep before it.
    if (IsOneOf(kind, K::rotatedArc, K::rotatedEllipse))
        shown.Angle(ellipse.angle);
}

void AddRect(ShownValues& shown, const RectEditRec& rect, K kind)
{
    // Centre and size take fields 0 to 3 here, so the angle is field 4, or field 5 when a corner
    // radius precedes it.
    if (ShowsMiddle(kind)) {
        shown.Point(MidPt(rect.topLeft, rect.bottomRight)).Length(rect.width).Length(rect.height);
        if (kind == K::rotatedRoundRectangle)
            shown.Length(rect.cornerRadius);
        shown.Angle(rect.angle);
        return;
    }
    shown.Point(rect.topLeft).Point(rect.bottomRight).Length(rect.width).Length(rect.height);
    // The corner radius takes field 6 and moves the angle to field 7; for the other kinds with an
    // angle it is field 6.
    if (kind == K::roundRectangle)
        shown.Length(rect.cornerRadius);
    if (IsOneOf(kind, K::roundRectangle, K::text, K::textBox, K::bitmap, K::placed))
        shown.Rotation(rect.angle);
}

void AddGroup(ShownValues& shown, const GroupEditRec& group, K kind)
{
    shown.Point(group.centre).Number(group.scaleX);
    // A reference has a single scale, so its angle follows directly in field 3 instead of field 6.
    if (kind != K::reference)
        shown.Number(group.scaleY).Length(group.width).Length(group.height);
    if (IsOneOf(kind, K::symbol, K::reference))
        shown.Rotation(group.angle);
}

void AddContext(ShownValues& shown, const ContextRec& context, K kind)
{
    if (kind == K::rotation)
        shown.Add(context.rotation, kDeltaAngle);
    else if (kind == K::offset)
        shown.Length(context.offset);
    else
        shown.Length(context.filletRadius).Length(context.filletDiameter);
}

ShownValues ValuesOf(const EditRecords& records, K kind)
{
    ShownValues shown;
    switch (InfoOf(kind).record) {
    case TGEditRecord::circle:
        AddCircle(shown, records.circle, kind);
        break;
    case TGEditRecord::ellipse:
        AddEllipse(shown, records.ellipse, kind);
        break;
    case TGEditRecord::rect:
        AddRect(shown, records.rect, kind);
        break;
    case TGEditRecord::line:
        shown.Point(records.line.first)
            .Point(records.line.second)
            .Length(records.line.dx)
            .Length(records.line.dy);
        shown.Length(records.line.length).Angle(MacAngleToAngle(records.line.angle));
        break;
    case TGEditRecord::point:
        shown.Point(records.point);
        break;
    case TGEditRecord::group:
        AddGroup(shown, records.group, kind);
        break;
    case TGEditRecord::symbol:
        AddGroup(shown, records.symbol, kind);
        break;
    case TGEditRecord::context:
        AddContext(shown, records.context, kind);
        break;
    case TGEditRecord::none:
        break;
    }
    return shown;
}

/// Returns the dots per inch of a bitmap, or percent for other pictures; empty for a picture without a size
/// of its own.
QString ResolutionText(const RectEditRec& rect, bool isBitmap)
{
    // Also keeps the division by the scale below from dividing by 0.
    if (rect.hScale == 0 || rect.vScale == 0)
        return {};
    const auto text = [isBitmap](double scale) {
        // A bitmap at scale 0.24 gives 72 / 0.24 = 300 dots per inch; another picture at scale 0.5
        // gives 50%.
        return isBitmap ? NumToString_(72 / scale, 2) : NumToString_(100 * scale, 2) + u'%';
    };
    const QString horizontal = text(rect.hScale), vertical = text(rect.vScale);
    // The texts are compared, not the scales, so a difference too small to be shown does not
    // produce two equal numbers.
    return horizontal == vertical ? horizontal : u"%1 x %2"_qs.arg(horizontal, vertical);
}

/// Whether the dimension shows something else than the measured value, or would not update. Trailing zeros
/// make no difference.
bool IsTypedOver(TGPtr<TGDB> db, const TGObject& dimension, TGUnitRecord units)
{
    if (HasOwnValue(dimension.DimText()))
        return true;
    // Measures a copy afresh with the current units, once with and once without trailing zeros. If
    // neither text matches the shown one, the shown one is not the current measurement. The units
    // are passed by value, so the caller's setting is untouched.
    for (const bool stripped : {false, true}) {
        TGObject measured = dimension.Copy();
        units.SetRemoveTrailingZeros(stripped);
        DimLine(db, measured, units);
        if (SayTheSame(measured.DimText(), dimension.DimText()))
            return false;
    }
    return true;
}

} // namespace

QString RefDateToStr(const TGObject& reference)
{
    return CreateTimeDateString(reference.ReferenceData().LastLoadTime(), TimeDateStyle::Short,
                                TimeDateStyle::Short);
}

TGUnitRecord TGEditHandler::ShownUnits() const
{
    // Needs a drawing: ValuesToDialog returns early without one.
    TGUnitRecord units = mDB->EffectiveUnits();
    units.SetYFlipped(mDB->VerticalAxisFlipped());
    units.SetScale(mScale);
    return units;
}

double TGEditHandler::AsRulersCount(double dy) const
{
    // Subtracting from 0 instead of negating keeps a distance of 0 from becoming -0. Applied
    // twice, the function returns the original value, which is why display and input can share it.
    return mDB && mDB->VerticalAxisFlipped() ? 0 - dy : dy;
}

void TGEditHandler::ValuesToDialog()
{
    if (!mDB)
        return;
    // Done before the check for fields, so the title is right even when there are none to fill.
    SetLabels();
    if (EditFields().empty())
        return;
    const TGUnitRecord units = ShownUnits();
    RecordToFields(units);
    InformationToFields(units);

    const TGObject* dimension = mEditKind == K::dimension ? DimensionLineOf(mObject) : nullptr;
    const bool isTypedOver = dimension && IsTypedOver(mDB, *dimension, units);
    // Runs for other kinds too, with false, so that a mark left by a dimension shown earlier
    // disappears.
    for (QLabel* label : Labels())
        MarkTypedOver(*label, isTypedOver);
}

void TGEditHandler::RecordToFields(const TGUnitRecord& units)
{
    constexpr EAccuracy kDecimalsOfFactors = 4;
    // Factors get four decimals whatever the drawing uses: with two, a scale of 1.0625 could not
    // be told from 1.06.
    TGUnitRecord ofFactors = units; // their decimals are those of lengths
    ofFactors.SetAccuracy(kDecimalsOfFactors);
    EditRecords shown = mRecords;
    // Only this copy is converted; mRecords stays in the direction of the drawing. Coordinates
    // need no such step, since their units know whether the axis is flipped.
    shown.line.dy = AsRulersCount(shown.line.dy);
    unsigned long field = 0;
    // The number advances even when a field has no writable control, otherwise all later values
    // would move up by one.
    for (const auto& [value, type] : ValuesOf(shown, mEditKind).values)
        if (TGUnitTextField* control = WritableField(field++)) {
            control->setUnitValue(value, FieldUnits(type == kRealUnit ? ofFactors : units, type, value),
                                  type);
            control->setReadOnly(false);
        }
}

void TGEditHandler::InformationToFields(const TGUnitRecord& units)
{
    const auto show = [&](unsigned long field, const QString& text, TGUnitType type = kIntegerUnit) {
        if (TGUnitTextField* control = Field(field))
            control->setStringValue(text, units, type);
    };
    std::shared_ptr<TGLayer> layer = mLayer.lock();
    // A valid target decides the layer through its list. Otherwise the remembered layer is used,
    // and if that no longer exists the field says it is unknown.
    if (unsigned long index; mTarget.Valid())
        layer = mDB->FindMatchingLayer(mTarget.List(), index) ? mDB->GetLayer(index) : nullptr;
    show(kLayerField, layer ? layer->Name() : EditBarText(u"Unknown"_qs));

    // The area and perimeter fields are reused here: name and load time for a reference,
    // resolution and depth for a picture.
    if (mEditKind == K::reference) {
        show(kAreaField, mObject.ReferenceData().CopyDisplayName());
        show(kPerimeterField, RefDateToStr(mObject));
    } else if (IsOneOf(mEditKind, K::bitmap, K::placed)) {
        const bool isBitmap = mEditKind == K::bitmap;
        show(kAreaField, ResolutionText(mRecords.rect, isBitmap));
        show(kPerimeterField, isBitmap ? NumToString_(mRecords.rect.depth) + u"-bit"_qs : QString());
    } else {
        show(kAreaField, AreaToString(units, ObjectArea(&mObject)), kLengthUnit);
        show(kPerimeterField, PerimeterToString(units, ObjectPerimeter(&mObject)), kLengthUnit);
    }
}
