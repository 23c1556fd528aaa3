#pragma once

#include "Platform/Color.h"

#include <QImage>
#include <QString>

#include <functional>
#include <limits>
#include <optional>
#include <vector>

class Form;
class QBoxLayout;
class QFormLayout;
class QLabel;
class QWidget;
class TGUnitRecord;

/// The outlet name of a control, and its English label: {"radiusField", "Radius:"}, or only "radiusField".
/// The form's string table may contain a text for either.
struct FormName
{
    FormName(const char* outlet, const QString& label = {}) : outlet(QString::fromUtf8(outlet)), label(label)
    {
    }
    FormName(const QString& outlet, const QString& label = {}) : outlet(outlet), label(label) {}

    QString outlet;
    QString label;
};

/// One item of a pop-up menu, one segment or one radio button: "Left", {"Left", kLeft} or, with the SVG
/// resource of a picture, {"Left", ":/Tessagram/left.svg", kLeft}. Without a value, its value is its index
/// from 0. A segment with a picture shows its label as a tool tip. In a pop-up menu, an empty label is a
/// separator.
struct FormChoice
{
    FormChoice(const char* label) : label(QString::fromUtf8(label)) {}
    FormChoice(const QString& label, std::optional<int> value = {}) : label(label), value(value) {}
    FormChoice(const QString& label, const char* picture, std::optional<int> value = {})
        : label(label), picture(QString::fromUtf8(picture)), value(value)
    {
    }
    FormChoice(const QString& label, int value) : label(label), value(value) {}

    bool operator==(const FormChoice&) const = default;

    QString label;
    QString picture;
    QImage sample; ///< for pop-up menus, instead of `picture`
    std::optional<int> value;
};
using FormChoices = std::vector<FormChoice>;

/// One control of a form with its label. The form owns it. Calls after the line that adds a control change
/// its options: `.Range(0, 100).Suffix("%").EnabledWhen(…)`. Controls ignore options that do not apply to
/// them.
class FormRow
{
public:
    using Condition = std::function<bool()>;

    virtual ~FormRow() = default;
    FormRow(const FormRow&) = delete;
    FormRow& operator=(const FormRow&) = delete;

    // For all controls

    FormRow& EnabledWhen(Condition condition);
    FormRow& VisibleWhen(Condition condition);
    FormRow& Tip(const QString& tip);
    /// A text after the control, such as "pt".
    FormRow& Suffix(const QString& text);
    /// An SVG resource. It replaces the title of a button or the label of another control, which becomes its
    /// tool tip.
    FormRow& Picture(const QString& svgPath);

    // For fields

    /// Typed values outside the range are set to the nearest limit. Also sets the range of a slider.
    FormRow& Range(double minimum, double maximum = std::numeric_limits<double>::max());
    /// Values for which `test` returns false are refused.
    FormRow& Accepts(std::function<bool(double)> test);
    /// Adds a stepper to a field, or tick positions to a slider.
    FormRow& Step(double step);
    /// The decimals of a number. The default is 2.
    FormRow& Decimals(int decimals);
    /// Uses these units instead of the effective units of the form's drawing.
    FormRow& InUnits(std::function<TGUnitRecord()> units);
    /// Uses this color instead of the one that depends on the field's units. Null stands for the normal text
    /// color.
    FormRow& InColor(std::function<Platform::Color()> color);
    /// Stores each usable value while the user types, not only at the end of the edit.
    FormRow& Live();
    /// Sets the width of the field to this number of digits.
    FormRow& Width(int digits);

    /// For a pop-up menu whose items change: called at each refresh. The labels are not translated.
    FormRow& Choices(std::function<FormChoices()> choices);
    /// The user can also choose the opacity in a color well.
    FormRow& WithAlpha();

    /// The control with its label and suffix, for windows with a layout of their own.
    QWidget* Widget() const { return mBox; }
    /// The control itself, which has the outlet name.
    QWidget* Control() const { return mControl; }

protected:
    struct Options
    {
        double minimum = 0;
        double maximum = 0;
        double step = 0;
        int decimals = 2;
        bool live = false;
        bool alpha = false;
        std::function<bool(double)> accepts;
        std::function<TGUnitRecord()> units;
        std::function<Platform::Color()> color;
        std::function<FormChoices()> choices;
    };

    FormRow(Form& form, QWidget* control);

    /// Updates the control.
    virtual void Show() {}
    /// Returning false disables the control, regardless of the conditions.
    virtual bool IsAvailable() const { return true; }
    /// Stores what was typed. Returns false if it was refused.
    virtual bool EndEdit() { return true; }
    /// Returns false if nothing was typed.
    virtual bool DiscardEdit() { return false; }
    /// What the control shows, for Form::IsOn and Form::Value.
    virtual double ShownValue() const { return 0; }
    virtual void AddStepper() {}

    /// Inserts a widget after the control.
    void Append(QWidget* widget);

    Form& mForm;
    Options mOptions;

private:
    friend class Form;

    void ShowConditions();

    QWidget* mControl;
    QWidget* mBox;
    QBoxLayout* mBoxLayout;
    QLabel* mLabel = nullptr;
    QFormLayout* mRows = nullptr; // the layout that contains this row, if it is one of rows
    Condition mEnabled;
    Condition mVisible;
};
