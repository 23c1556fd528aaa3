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

/// The outlet name of a control, and its label in English: {"radiusField", "Radius:"}, or "radiusField"
/// alone. The form's string table may hold a text for either.
struct FormName
{
    FormName(const char* outlet, const QString& label = {}) : outlet(QString::fromUtf8(outlet)), label(label)
    {
    }
    FormName(const QString& outlet, const QString& label = {}) : outlet(outlet), label(label) {}

    QString outlet;
    QString label;
};

/// One entry of a pop-up, one segment or one radio button: "Left", {"Left", kLeft}, or, with the SVG resource
/// of a picture, {"Left", ":/Tessagram/left.svg", kLeft}. Without a value it stands for its place, from 0. A
/// segment with a picture shows its label as a tip. In a pop-up an empty label is a separator.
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
    QImage sample; ///< in a pop-up, in place of a picture by name
    std::optional<int> value;
};
using FormChoices = std::vector<FormChoice>;

/// One control of a form with its label. The form owns it. What follows a control's line refines it:
/// `.Range(0, 100).Suffix("%").EnabledWhen(…)`; a refinement that a kind of control has no use for is
/// ignored.
class FormRow
{
public:
    using Condition = std::function<bool()>;

    virtual ~FormRow() = default;
    FormRow(const FormRow&) = delete;
    FormRow& operator=(const FormRow&) = delete;

    // For every control

    FormRow& EnabledWhen(Condition condition);
    FormRow& VisibleWhen(Condition condition);
    FormRow& Tip(const QString& tip);
    /// A word after the control: "pt".
    FormRow& Suffix(const QString& text);
    /// An SVG resource. It takes the place of a button's title or of another control's label, which becomes
    /// the tip.
    FormRow& Picture(const QString& svgPath);

    // For fields

    /// What is typed beyond is pinned. Also the range of a slider.
    FormRow& Range(double minimum, double maximum = std::numeric_limits<double>::max());
    /// Any other value is refused.
    FormRow& Accepts(std::function<bool(double)> test);
    /// Gives a field a stepper, and a slider its notches.
    FormRow& Step(double step);
    /// Of a number; 2 unless told.
    FormRow& Decimals(int decimals);
    /// Instead of the effective units of the form's drawing.
    FormRow& InUnits(std::function<TGUnitRecord()> units);
    /// Instead of the colour that the field would take from its units; null for that of any text.
    FormRow& InColor(std::function<Platform::Color()> color);
    /// Stores at each keystroke what can be used, and not only when the edit ends.
    FormRow& Live();
    /// Room for so many digits.
    FormRow& Width(int digits);

    /// For a pop-up whose entries change: asked at each refresh. Their labels are shown as they are.
    FormRow& Choices(std::function<FormChoices()> choices);
    /// A colour well lets the user choose the opacity too.
    FormRow& WithAlpha();

    /// What a layout of the window's own takes: the control with its label and suffix.
    QWidget* Widget() const { return mBox; }
    /// The control alone, which bears the outlet name.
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

    /// Brings the control up to date.
    virtual void Show() {}
    /// False greys the control out, whatever the conditions say.
    virtual bool IsAvailable() const { return true; }
    /// Stores what is typed. False when it was refused.
    virtual bool EndEdit() { return true; }
    /// False when nothing was typed.
    virtual bool DiscardEdit() { return false; }
    /// What the control shows, for Form::IsOn and Form::Value.
    virtual double ShownValue() const { return 0; }
    virtual void AddStepper() {}

    /// Puts a widget behind the control.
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
    QFormLayout* mRows = nullptr; // when it is a row of one
    Condition mEnabled;
    Condition mVisible;
};
