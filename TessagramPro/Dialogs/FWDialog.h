#pragma once

// The dialog of a procedural tool is a list of bindings. It changes the tool's settings directly, even at
// each keystroke in a field, so that samples can show the result. Cancel restores the settings that were
// passed to Edit.
//
//     FWDialog dialog(db, "Wall Trim Tool");
//     auto& set = dialog.Edit(gWallTrimSet);
//     dialog.Segments(kWallCorners, set.Radiused);
//     dialog.ScaledLength("Radius:", set.ToScale, set.Radius, set.OnPRadius, set.SizeUnit)
//         .EnabledWhen([&] { return set.Radiused; });
//     dialog.RunDialog();
//
// It is a form like any other (Tessagramdb/Forms/Form.h): `check`, `radio`, `choice`, `button`, `group` and
// `line` work here too. The rows below add what the tools' settings need: degrees, lengths to scale and on
// paper, and the buttons of the docks. Labels are looked up in the plug-in's string table.

#include "TessagramPro/Dialogs/FernSampleView.h"
#include "TessagramPro/Dialogs/ToolRows.h"
#include "TessagramPro/Settings/SizeUnit.h"
#include "Tessagramdb/Forms/BMDialogBase.h"

#include <climits>

class QComboBox;

class FWDialog : public BMDialogBase
{
public:
    /// Without a drawing, the units are those of the user's locale.
    FWDialog(TGPtr<TGDB> db, const QString& title, Arrangement arrangement = Rows);

    // The rows of every form. If only one text is given, it is the label.

    template <typename... Source>
    FormRow& check(const FWName& name, Source&&... source)
    {
        return Form::check(name, std::forward<Source>(source)...);
    }
    template <typename... Source>
    FormRow& radio(const FWName& name, const FormChoices& choices, Source&&... source)
    {
        return Form::radio(name, choices, std::forward<Source>(source)...);
    }
    template <typename... Source>
    FormRow& choice(const FWName& name, const FormChoices& choices, Source&&... source)
    {
        return Form::choice(name, choices, std::forward<Source>(source)...);
    }
    FormRow& button(const FWName& name, const std::function<void()>& action)
    {
        return Form::button(name, action);
    }

    // Fields. A setting stays exactly as it is unless the user changes its field.

    /// Numbers outside the bounds are not accepted, but can appear while the user is typing.
    FormRow& Whole(const FWName& name, FWNumber value, int least = 0, int most = SHRT_MAX);
    FormRow& Real(const FWName& name, FWNumber value);
    /// In degrees, but shown in the angle format of the drawing.
    FormRow& Angle(const FWName& name, FWNumber degrees);
    /// The angle between two lines, or a step: 20 means 20°, even if directions are azimuths.
    FormRow& Opening(const FWName& name, FWNumber degrees);
    /// A real-world size, shown in the drawing's units.
    FormRow& GlobalLength(const FWName& name, FWNumber length, LengthSign sign = LengthSign::dropped);
    /// Shown in the given units, with all its decimals.
    FormRow& LengthIn(const FWName& name, FWNumber length, std::function<TGUnitRecord()> units,
                      LengthSign sign = LengthSign::dropped);
    /// A size that does not depend on the scale, shown in the unit that is currently chosen. A minus sign is
    /// always ignored.
    FormRow& PaperLength(const FWName& name, FWNumber length, const aFWSizeUnit& unit,
                         LengthSign sign = LengthSign::aboveZero);
    /// One of these two lengths, with a check box to choose which, and a pop-up for the unit on paper. The
    /// outlet names of the controls end in "Global", "OnPaper", "ToScale" and "Unit".
    FormRow& ScaledLength(const FWName& name, bool& toScale, FWNumber global, FWNumber onPaper,
                          aFWSizeUnit& unit, LengthSign sign = LengthSign::aboveZero);
    // Coordinates in the drawing, shown relative to its zero point.
    FormRow& XCoordinate(const FWName& name, FWNumber x);
    FormRow& YCoordinate(const FWName& name, FWNumber y);
    // At most 255 characters. In the setting, lines are separated by carriage returns.
    FormRow& TextLine(const FWName& name, QString& setting);
    FormRow& TextLines(const FWName& name, QString& setting);

    // Choices

    /// Check boxes side by side. The name of each is its label.
    FormRow& Checks(const FWName& name, std::initializer_list<std::pair<const char*, bool*>> checks);
    /// Face and binding are those of a dock's button, or come from SegmentedFaces.h.
    FormRow& Segments(const FWName& name, const SegmentedFace& face, const SegmentBinding& setting);
    /// Without a label. The first of these rows is named "segments0_", and its buttons "segments0_0",
    /// "segments0_1".
    FormRow& Segments(const SegmentedFace& face, const SegmentBinding& setting);
    /// For a tool that gets a length from the pointer or, in mode 0, from its options. If the user types one
    /// of the lengths below, Fixed is chosen automatically, so that the length is used.
    FormRow& InteractiveOrFixed(ToolModeRec& mode);
    /// Sets what else happens when the user types one of the lengths below.
    void WhenALengthIsTyped(std::function<void()> follow) { mAfterTyping = std::move(follow); }
    FormRow& SizeUnitChoice(const FWName& name, aFWSizeUnit& unit);

    // Others

    /// Takes ownership of the view and sets its drawing. The view is repainted after each change.
    FormRow& Sample(FernSampleView* view);
    FormRow& Sample(QSize size, FernSampleView::Painter painter);
    /// Adds a Help button beside OK and Cancel.
    void Help(std::function<void()> show);
    /// Disables OK while the function returns false.
    void OKWhen(std::function<bool()> isOfUse);
    /// For a window that changes nothing. Escape closes it.
    void WithoutCancel();
    /// For a dialog that destroys something. By default, the window's close button keeps the changes.
    void CloseButtonCancels() { mCloseCancels = true; }

    /// The keyboard focus starts in `control` or, without it, in the first field. Returns false if the user
    /// cancels.
    bool RunDialog(QWidget* control = nullptr);
    void OKPressed() { okAction(); }
    void CancelPressed() { cancelAction(); }

protected:
    // For subclasses. Timers that are children of the dialog stop when it is closed.

    virtual bool OKToExit() { return true; }
    virtual void PerformOK() {}
    virtual void PerformCancel() {}
    /// Called after the user has changed the text and the setting was updated.
    virtual void controlTextDidChange(QWidget* /*field*/) {}

    bool ValidateValues() override { return OKToExit(); }
    int PlaceAndRun() override;
    void DidRefresh() override;
    void done(int response) override;
    void reject() override;
    void closeEvent(QCloseEvent* event) override;

private:
    FormRow& Field(const FWName& name, TGUnitType type, FWNumber value);
    FormRow& Length(const FWName& name, FWNumber length, LengthSign sign,
                    std::function<TGUnitRecord()> units);
    FWNumber WithWhatFollows(const FWNumber& length) const;
    FormRow& Coordinate(const FWName& name, TGUnitType type, FWNumber value);
    void TellOfTyping(QLineEdit* field);

    std::vector<std::function<void()>> mAfterRefresh;
    int mUnnamedSegments = 0;
    std::function<void()> mAfterTyping;
    bool mCloseCancels = false;
};

/// Shows the items of a pop-up for size units in the colors of their units.
void ColorizeUnitBtn(QComboBox* popUp);
/// Also adds the items.
void SetUpColorizedUnitBtn(QComboBox* popUp);
