/*
 * Copies values and locks between the edit bar and the variables that a derived class lists in
 * ToolFields(). The entries hold references and pointers, so writing to an entry changes the
 * variable of the derived class, even through a const list. Typed input passes through Recalc,
 * which reads all fields and shows them again. Return passes through FixesNextPoint, which decides
 * whether the tool may enter the point. mKept marks the locks that survive from one point to the
 * next.
 */
#include "Tessagramdb/Edit/TGToolFieldsEditHandler.h"

#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Forms/FieldUnits.h"

bool TGToolFieldsEditHandler::CountsDown(TGUnitType type) const
{
    return type == kAngleUnit || (type == kYLengthUnit && mDB && mDB->VerticalAxisFlipped());
}

// Labels beyond the list are blanked: with 2 fields and a count of 4, labels 2 and 3 become empty.
// This removes what a longer list left behind.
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
    // With measures, the labels from kLayerField on are left to SetStandardFieldValues; without
    // them, they are blanked here.
    LabelFields(fields, measures ? kLayerField : kFieldCount);

    TGUnitRecord units = Units();
    units.SetYFlipped(mDB && mDB->VerticalAxisFlipped());
    for (unsigned long i = 0; i < fields.size(); ++i) {
        TGUnitTextField* control = WritableField(i);
        if (!control)
            continue;
        // A stored angle of 30° becomes −30° and is shown as 330°. ValuesFromDialog reads that as
        // −330°, which is the same direction.
        double shown = CountsDown(fields[i].type) ? 0 - fields[i].value : fields[i].value; // never −0
        if (fields[i].type == kAngleUnit)
            MakeAnglePositive(shown);
        control->setUnitValue(shown, FieldUnits(units, fields[i].type, shown), fields[i].type);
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
        // Values beyond the largest coordinate are ignored. The comparison also excludes NaN.
        const double shown = control->unitValue();
        // A rejected value leaves the variable as it was, so Recalc shows the old value again. The
        // lock below is still updated.
        if (std::abs(shown) <= kMaxCoordinate)
            fields[i].value = CountsDown(fields[i].type) ? -shown : shown;
        if (!fields[i].lock)
            continue;
        // When it is shown again, a bearing may look like any angle.
        const bool isNew = control->isEdited() || !*fields[i].lock;
        *fields[i].lock = Locked(i);
        if (fields[i].saysSide && isNew)
            *fields[i].saysSide = Locked(i) && SaysItsSide(*control);
    }
}

void TGToolFieldsEditHandler::Recalc(unsigned long)
{
    mConfirmedPoint.reset();
    // Reading comes first, because showing the values would overwrite what the user typed.
    ValuesFromDialog();
    ValuesToDialog();
}

void TGToolFieldsEditHandler::ControlTextDidChange(unsigned long index)
{
    // This comes before the early return, so that typing in any field discards the confirmed
    // point.
    mConfirmedPoint.reset();
    const std::vector<ToolField> fields = ToolFields();
    const TGUnitTextField* const control = Field(index);
    if (index >= fields.size() || !control || !fields[index].saysSide)
        return;
    const bool isAngle = fields[index].type == kAngleUnit;
    if (SaysItsSide(*control))
        SayInStrip(isAngle ? u"The line goes exactly as you type it"_qs
                           : u"It goes exactly as you type it"_qs);
    else
        SayInStrip(isAngle
                       ? u"Up to 90°, the pointer chooses the quadrant; type + or − to set the exact angle"_qs
                       : u"The pointer chooses the side; type + or − to set it exactly"_qs);
}

bool TGToolFieldsEditHandler::FixesNextPoint()
{
    if (EditFull())
        return true;
    const std::vector<ToolField> fields = ToolFields();
    const auto isTyped = [](const ToolField& field) { return field.lock && *field.lock; };
    const auto first = std::ranges::find_if(fields, isTyped);
    if (first == fields.end())
        return false;
    SayInStrip(u"Move the pointer to set the rest, and click"_qs);
    // If there is another value, the two contradict each other, and the length is not used.
    if (first->type == kLengthUnit && std::none_of(first + 1, fields.end(), isTyped))
        mConfirmedPoint = trackPt();
    return false;
}

void TGToolFieldsEditHandler::Enter()
{
    if (!FixesNextPoint())
        return;
    enterNewMousePt();
    completeEditing();
}

void TGToolFieldsEditHandler::EnterPointAndGoOn()
{
    if (!FixesNextPoint())
        return;
    // The list is taken before the point is entered, because ToolFields() depends on the state of
    // the entry and may then describe the next point. The lock pointers must stay valid during
    // that call.
    const std::vector<ToolField> typed = ToolFields();
    enterNewMousePt();
    for (size_t i = 0; i < typed.size(); ++i)
        if (typed[i].lock && !mKept[i])
            *typed[i].lock = false;
}

void TGToolFieldsEditHandler::ReleaseTypedValues()
{
    SayInStrip({});
    mConfirmedPoint.reset();
    for (unsigned long i = 0, count = ToolFields().size(); i < count; ++i)
        if (!mKept[i])
            Release(i);
    UpdateLocks();
}

// The lock is cleared in the bar and in the variable. If the variable stayed true, the next
// ValuesToDialog would lock the field again. The index must be within ToolFields(). UpdateLocks is
// left to the caller, so that it runs once for several fields.
void TGToolFieldsEditHandler::Release(unsigned long field)
{
    mKept[field] = false;
    Unlock(field);
    if (bool* const lock = ToolFields()[field].lock)
        *lock = false;
}
