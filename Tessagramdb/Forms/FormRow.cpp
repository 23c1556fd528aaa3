/*
 * Builds the box around one control of a form and applies the options chained after it. The
 * constructor puts the control and a final spacer into the box, and Form::Place later adds the box
 * to a layout. Some options change the widgets at once; the others are only recorded in mOptions
 * or as conditions. ShowConditions evaluates the conditions each time it is called.
 */
#include "Tessagramdb/Forms/FormRow.h"

#include "BMUtilities/TGUnitRecord.h"
#include "Platform/ThemedIcon.h"
#include "Tessagramdb/Forms/Form.h"
#include "Tessagramdb/Forms/FormWidgets.h"

#include <QAbstractButton>
#include <QBoxLayout>
#include <QFormLayout>
#include <QLabel>

// The box has no parent until the form places it. mBoxLayout is made from mBox, so mBox must stay
// declared before it.
FormRow::FormRow(Form& form, QWidget* control)
    : mForm(form), mControl(control), mBox(new QWidget), mBoxLayout(new QHBoxLayout(mBox))
{
    const bool grows = control->sizePolicy().horizontalPolicy() & QSizePolicy::ExpandFlag;
    mBoxLayout->setContentsMargins({});
    mBoxLayout->addWidget(control, grows ? 1 : 0);
    mBoxLayout->addSpacing(0); // takes the remaining space of the row
}

void FormRow::Append(QWidget* widget)
{
    mBoxLayout->insertWidget(mBoxLayout->count() - 1, widget);
}

void FormRow::ShowConditions()
{
    const bool enabled = IsAvailable() && (!mEnabled || mEnabled());
    mBox->setEnabled(enabled);
    // In a form layout the label is outside the box and does not follow its state.
    if (mLabel)
        mLabel->setEnabled(enabled);
    if (!mVisible)
        return;
    // setRowVisible also hides the label and closes the gap. Elsewhere the label is inside the box
    // and disappears with it.
    if (mRows)
        mRows->setRowVisible(mBox, mVisible());
    else
        mBox->setVisible(mVisible());
}

FormRow& FormRow::EnabledWhen(Condition condition)
{
    mEnabled = std::move(condition);
    return *this;
}

FormRow& FormRow::VisibleWhen(Condition condition)
{
    mVisible = std::move(condition);
    return *this;
}

FormRow& FormRow::Tip(const QString& tip)
{
    mBox->setToolTip(mForm.Text(tip));
    mControl->setToolTip(mBox->toolTip());
    if (mControl->accessibleName().isEmpty())
        mControl->setAccessibleName(mBox->toolTip());
    return *this;
}

FormRow& FormRow::Suffix(const QString& text)
{
    Append(new QLabel(mForm.Text(text)));
    return *this;
}

FormRow& FormRow::Picture(const QString& svgPath)
{
    if (mControl->toolTip().isEmpty())
        Tip(mControl->accessibleName());
    // The label copies the tool tip now, so call Tip before Picture. The cast relies on Form::Add,
    // which makes each label a PictureLabel.
    if (mLabel) {
        mLabel->setToolTip(mControl->toolTip());
        static_cast<PictureLabel*>(mLabel)->SetPicture(svgPath, kControlPictureSize);
    } else if (auto* const button = qobject_cast<QAbstractButton*>(mControl)) {
        button->setText({});
        button->setIcon(Platform::ThemedIcon(svgPath));
    }
    return *this;
}

FormRow& FormRow::Range(double minimum, double maximum)
{
    mOptions.minimum = minimum;
    mOptions.maximum = maximum;
    return *this;
}

FormRow& FormRow::Accepts(std::function<bool(double)> test)
{
    mOptions.accepts = std::move(test);
    return *this;
}

FormRow& FormRow::Step(double step)
{
    // Step(1) followed by Step(5) adds one stepper and changes its step to 5. The new step is
    // already stored when AddStepper runs.
    if (std::exchange(mOptions.step, step) == 0)
        AddStepper();
    return *this;
}

FormRow& FormRow::Decimals(int decimals)
{
    mOptions.decimals = decimals;
    return *this;
}

FormRow& FormRow::InUnits(std::function<TGUnitRecord()> units)
{
    mOptions.units = std::move(units);
    return *this;
}

FormRow& FormRow::InColor(std::function<Platform::Color()> color)
{
    mOptions.color = std::move(color);
    return *this;
}

FormRow& FormRow::Live()
{
    mOptions.live = true;
    return *this;
}

FormRow& FormRow::Width(int digits)
{
    constexpr int kForTheFrame = 2;
    // If "0" is 7 pixels wide, Width(6) gives 7 * (6 + 2) = 56 pixels.
    mControl->setFixedWidth(mControl->fontMetrics().horizontalAdvance(u'0') * (digits + kForTheFrame));
    mBoxLayout->setStretchFactor(mControl, 0);
    // Otherwise a line of such fields would take all available space, and spread the fields over it.
    mControl->setSizePolicy(QSizePolicy::Fixed, mControl->sizePolicy().verticalPolicy());
    return *this;
}

FormRow& FormRow::Choices(std::function<FormChoices()> choices)
{
    mOptions.choices = std::move(choices);
    return *this;
}

FormRow& FormRow::WithAlpha()
{
    mOptions.alpha = true;
    return *this;
}
