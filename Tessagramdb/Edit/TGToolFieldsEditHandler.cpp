#include "Tessagramdb/Edit/TGToolFieldsEditHandler.h"

#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

double ShownValue(double value, TGUnitType type)
{
    if (type != kAngleUnit)
        return value;
    double counterClockwise = 0 - value; // never a negative zero
    MakeAnglePositive(counterClockwise);
    return counterClockwise;
}

double KeptValue(double shown, TGUnitType type)
{
    return type == kAngleUnit ? -shown : shown;
}

} // namespace

void TGToolFieldsEditHandler::LabelFields(const std::vector<ToolField>& fields, unsigned long count)
{
    for (unsigned long i = 0; i < count; ++i)
        KeepFieldLabel(i, i < fields.size() ? EditBarText(fields[i].label) : QString());
}

void TGToolFieldsEditHandler::SetLabels()
{
    ClearFields();
    LabelFields(ToolFields(), kLayerField);
    SetPreferredField(0);
}

void TGToolFieldsEditHandler::ValuesToDialog()
{
    const std::vector<ToolField> fields = ToolFields();
    const std::optional<Measures> measures = StandardMeasures();
    LabelFields(fields, measures ? kLayerField : kFieldCount);

    TGUnitRecord units = Units();
    units.SetYFlipped(mDB && mDB->VerticalAxisFlipped());
    for (unsigned long i = 0; i < fields.size(); ++i) {
        TGUnitTextField* control = WritableField(i);
        if (!control)
            continue;
        control->setUnitValue(ShownValue(fields[i].value, fields[i].type), units, fields[i].type);
        if (fields[i].lock && *fields[i].lock != Locked(i))
            SetLock(i, *fields[i].lock);
    }
    if (measures)
        SetStandardFieldValues(measures->area, measures->perimeter);
}

void TGToolFieldsEditHandler::ValuesFromDialog()
{
    const std::vector<ToolField> fields = ToolFields();
    for (unsigned long i = 0; i < fields.size(); ++i) {
        const TGUnitTextField* control = Field(i);
        if (!control)
            continue;
        // Beyond the largest coordinate there is no drawing; the comparison also refuses what is no number.
        if (const double typed = control->unitValue(); std::abs(typed) <= kMaxCoordinate)
            fields[i].value = KeptValue(typed, fields[i].type);
        if (fields[i].lock)
            *fields[i].lock = Locked(i);
    }
}

void TGToolFieldsEditHandler::Recalc(unsigned long)
{
    ValuesFromDialog();
    ValuesToDialog();
}

void TGToolFieldsEditHandler::Enter()
{
    if (!EditFull())
        return;
    enterNewMousePt();
    completeEditing();
}

void TGToolFieldsEditHandler::EnterPointAndGoOn()
{
    if (!EditFull())
        return;
    const std::vector<ToolField> typed = ToolFields();
    enterNewMousePt();
    for (const ToolField& field : typed)
        if (field.lock)
            *field.lock = false;
}
