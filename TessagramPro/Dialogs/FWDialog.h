#pragma once

// The dialog of a procedural tool is a list of bindings. It changes the tool's settings in place, a field at
// each keystroke, so that samples can follow; Cancel puts back what Edit has noted.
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
    /// Without a drawing the units are those of the user's locale.
    FWDialog(TGPtr<TGDB> db, const QString& title, Arrangement arrangement = Rows);

    // The rows of every form. Here too a single text is the label.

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

    // Fields. One that is not touched leaves its setting exactly as it is.

    /// What lies outside the bounds is refused, though it may be typed on the way to a number within.
    FormRow& Whole(const FWName& name, FWNumber value, int least = 0, int most = SHRT_MAX);
    FormRow& Real(const FWName& name, FWNumber value);
    /// In degrees, shown in the drawing's kind of angle.
    FormRow& Angle(const FWName& name, FWNumber degrees);
    /// The angle between two lines, or a step: 20 is 20° where directions are azimuths, too.
    FormRow& Opening(const FWName& name, FWNumber degrees);
    /// A size in the real world, shown in the drawing's units.
    FormRow& GlobalLength(const FWName& name, FWNumber length, LengthSign sign = LengthSign::dropped);
    /// Shown in other units, with all decimals that it has.
    FormRow& LengthIn(const FWName& name, FWNumber length, std::function<TGUnitRecord()> units,
                      LengthSign sign = LengthSign::dropped);
    /// A size that does not depend on the scale, shown in the unit of the moment. A minus is always dropped.
    FormRow& PaperLength(const FWName& name, FWNumber length, const aFWSizeUnit& unit,
                         LengthSign sign = LengthSign::aboveZero);
    /// One of the two, with a check box that says which and a pop-up for the unit on paper. The outlet names
    /// of its parts end in "Global", "OnPaper", "ToScale" and "Unit".
    FormRow& ScaledLength(const FWName& name, bool& toScale, FWNumber global, FWNumber onPaper,
                          aFWSizeUnit& unit, LengthSign sign = LengthSign::aboveZero);
    // Of the drawing, shown from its zero point.
    FormRow& XCoordinate(const FWName& name, FWNumber x);
    FormRow& YCoordinate(const FWName& name, FWNumber y);
    // At most 255 characters. In the setting, carriage returns part the lines.
    FormRow& TextLine(const FWName& name, QString& setting);
    FormRow& TextLines(const FWName& name, QString& setting);

    // Choices

    /// Check boxes side by side. Each is named by its label.
    FormRow& Checks(const FWName& name, std::initializer_list<std::pair<const char*, bool*>> checks);
    /// Face and binding are those of a dock's button, or one of SegmentedFaces.h.
    FormRow& Segments(const FWName& name, const SegmentedFace& face, const SegmentBinding& setting);
    /// Without a label. The first is named "segments0_", and so its buttons "segments0_0", "segments0_1".
    FormRow& Segments(const SegmentedFace& face, const SegmentBinding& setting);
    /// For a tool that takes a length from the pointer, or in mode 0 from its options. Who types one of the
    /// lengths below means it to count: that chooses Fixed.
    FormRow& InteractiveOrFixed(ToolModeRec& mode);
    /// What else happens when one of the lengths below is typed.
    void WhenALengthIsTyped(std::function<void()> follow) { mAfterTyping = std::move(follow); }
    FormRow& SizeUnitChoice(const FWName& name, aFWSizeUnit& unit);

    // Others

    /// Takes the view over and gives it the drawing; it is drawn anew after each change.
    FormRow& Sample(FernSampleView* view);
    FormRow& Sample(QSize size, FernSampleView::Painter painter);
    /// A Help button beside OK and Cancel.
    void Help(std::function<void()> show);
    /// OK is grey while the settings are of no use.
    void OKWhen(std::function<bool()> isOfUse);
    /// For a window that changes nothing. Escape closes it.
    void WithoutCancel();
    /// For a dialog that destroys something. Otherwise the window's close button keeps what was changed.
    void CloseButtonCancels() { mCloseCancels = true; }

    /// With the keyboard on the control, or else in the first field. False when it was cancelled.
    bool RunDialog(QWidget* control = nullptr);
    void OKPressed() { okAction(); }
    void CancelPressed() { cancelAction(); }

protected:
    // For a dialog that is a class of its own. Timers that are its children stop when the run ends.

    virtual bool OKToExit() { return true; }
    virtual void PerformOK() {}
    virtual void PerformCancel() {}
    /// The user has changed the text, and the setting has followed.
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

/// Gives the items of a pop-up of size units the colours of their units.
void ColorizeUnitBtn(QComboBox* popUp);
/// Fills it first.
void SetUpColorizedUnitBtn(QComboBox* popUp);
