#pragma once

// The kit that all dialogs, panes and option strips are made with. A control is one line that binds it to a
// value. Whatever the user does is stored, and then every control reads its value again: none updates
// another.
//
//     auto strip = std::make_unique<FormPane>("TGFilletToolOptionsController", Form::Strip);
//     strip->segments("modeControl", {{"Interactive", true}, {"Fixed", false}},
//     PREFERRED(FilletInteractive)); strip->length({"radiusField", "Radius:"},
//     PREFERRED_LENGTH(FilletRadius)).Range(0)
//         .EnabledWhen([] { return !TGUserDefaults::FilletInteractive(); });
//
//     SnapPane::SnapPane() : FormPane("TGDrawingSetupSnapView")
//     {
//         check({"gridSnap", "Snap to grid"}, &TGDB::GridSnap, &TGDB::SetGridSnap);
//         line({"grid", "Grid:"}, [&] {
//             length("xGridField", readGridX, storeGridX).Tip("Horizontal spacing");
//             length("yGridField", readGridY, storeGridY).Tip("Vertical spacing");
//         }).EnabledWhen([this] { return IsOn("gridSnap"); });
//     }
//
//     BMDialogBase dialog("PercentSnap", "Percent Snap");
//     dialog.number({"mPercentSnapAmt", "Fraction:"}, dialog.Copy(PREFERRED(SnapPercentAmount))).Step(0.05);
//     dialog.runModal();
//
// The source of a control, its last arguments, is one of these:
//   - a variable that outlives the form: `settings.radius`;
//   - a getter and a setter: two functions or lambdas, or PREFERRED(Name) for a preference;
//   - PREFERRED_LENGTH(Name) for a length that is typed for a tool;
//   - a getter and a setter of the form's drawing: members of TGDB, or lambdas whose first argument is a
//     TGDB&. Without a drawing they are not called, and the control is grey.
// Numbers, flags and enumerations are converted. A std::optional that is empty shows as a mixed state.
//
// FormRow.h has what may follow a line. The frames: FormPane.h, BMDialogBase.h, SharedFormWindow.h. A test
// finds a control by its outlet name: `window.findChild<TGUnitTextField*>("radiusField")`.

#include "Platform/Bundle.h"
#include "Platform/Color.h"
#include "Platform/NotificationCenter.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Forms/FormRow.h"
#include "Tessagramdb/Forms/FormValue.h"
#include "Tessagramdb/Forms/TGUnitTextField.h"

#include <QObject>

#include <memory>

class QLayout;

/// The controls of one widget, and their bindings. The frames are forms; any other widget can have one as a
/// member.
class Form
{
public:
    enum Arrangement {
        Rows,  ///< one below the other, labels on the left
        Strip, ///< side by side, StripHeight() high
        Own,   ///< not at all: the widget puts each row's Widget() into a layout of its own
    };
    static constexpr int kStripHeight = 32;
    /// More where the desktop's letters need it: two lines of text fit in.
    static int StripHeight();

    /// Texts are looked up in the string table of that name, in the current plug-in's bundle.
    Form(QWidget& host, const QString& table, Arrangement arrangement = Rows);
    virtual ~Form();

    // Controls with a value

    template <typename... Source>
    FormRow& check(const FormName& name, Source&&... source)
    {
        return AddCheck(name, FormValue<bool>(std::forward<Source>(source)...));
    }
    /// A unit field of any type: coordinates, differences of angles.
    template <typename... Source>
    FormRow& field(const FormName& name, TGUnitType type, Source&&... source)
    {
        return AddField(name, type, FormValue<double>(std::forward<Source>(source)...));
    }
    /// In points, shown in the drawing's units.
    template <typename... Source>
    FormRow& length(const FormName& name, Source&&... source)
    {
        return field(name, kLengthUnit, std::forward<Source>(source)...);
    }
    /// In radians.
    template <typename... Source>
    FormRow& angle(const FormName& name, Source&&... source)
    {
        return field(name, kAngleUnit, std::forward<Source>(source)...);
    }
    template <typename... Source>
    FormRow& number(const FormName& name, Source&&... source)
    {
        return field(name, kRealUnit, std::forward<Source>(source)...);
    }
    /// Decimals that are typed are cut off.
    template <typename... Source>
    FormRow& integer(const FormName& name, Source&&... source)
    {
        return field(name, kIntegerUnit, std::forward<Source>(source)...);
    }
    /// One line, a QString.
    template <typename... Source>
    FormRow& text(const FormName& name, Source&&... source)
    {
        return AddText(name, FormValue<QString>(std::forward<Source>(source)...));
    }
    /// A pop-up, a QComboBox.
    template <typename... Source>
    FormRow& choice(const FormName& name, const FormChoices& choices, Source&&... source)
    {
        return AddChoice(name, choices, FormValue<int>(std::forward<Source>(source)...));
    }
    /// The buttons of these two bear the outlet name with their place, from 0: "modeControl1".
    template <typename... Source>
    FormRow& segments(const FormName& name, const FormChoices& choices, Source&&... source)
    {
        return AddSegments(name, choices, FormValue<int>(std::forward<Source>(source)...));
    }
    template <typename... Source>
    FormRow& radio(const FormName& name, const FormChoices& choices, Source&&... source)
    {
        return AddRadio(name, choices, FormValue<int>(std::forward<Source>(source)...));
    }
    /// From 0 to 1 unless it is given a Range. It stores while it is dragged: see IsMidGesture.
    template <typename... Source>
    FormRow& slider(const FormName& name, Source&&... source)
    {
        return AddSlider(name, FormValue<double>(std::forward<Source>(source)...));
    }
    /// A ColorWell for a Platform::Color.
    template <typename... Source>
    FormRow& colorWell(const FormName& name, Source&&... source)
    {
        return AddColorWell(name, FormValue<Platform::Color>(std::forward<Source>(source)...));
    }

    // Others

    FormRow& button(const FormName& name, std::function<void()> action);
    /// The label alone, as a sentence that wraps.
    FormRow& label(const FormName& name);
    /// The label, and beside it a text that is only shown.
    FormRow& label(const FormName& name, std::function<QString()> read);
    /// An SVG resource, at its own size.
    FormRow& picture(const FormName& name, const QString& svgPath);
    /// Takes any widget over, such as a sample or a list. `show` brings it up to date, and its signals store
    /// through Act.
    FormRow& custom(const FormName& name, QWidget* widget, std::function<void()> show = {});

    // The controls that `fill` adds stand together, and share the row's conditions.

    /// Under a title; in a strip behind a dividing line.
    FormRow& group(const FormName& name, const std::function<void()>& fill);
    /// Side by side behind one label.
    FormRow& line(const FormName& name, const std::function<void()>& fill);

    // What the controls show, for conditions

    /// A mixed state counts as on.
    bool IsOn(const QString& outlet) const { return Value(outlet) != 0; }
    double Value(const QString& outlet) const;

    /// The active drawing, until setDb has named one. Null once that has closed.
    TGPtr<TGDB> db() const;
    void setDb(TGPtr<TGDB> db);

    /// Every control reads its value, but for a field that is being typed in. A form does this by itself when
    /// it is shown and, once the program is back in its event loop, after a change of a preference and after
    /// what its drawing announces.
    void Refresh();
    /// Likewise after this notification, from any sender.
    void Follow(const QString& notification);

    /// One action of the user's: open edits end, the change is made, and all is read again.
    void Act(const std::function<void()>& change);
    /// True in a setter for all but the first value of one drag of a slider: its undo step is open already.
    bool IsMidGesture() const { return mIsMidGesture; }

    /// Stores what is being typed. False when it was refused.
    bool EndEdits();
    /// Forgets what is being typed. False when nothing was.
    bool DiscardEdits();

    /// The text of the form's string table for a key; the key itself where it has none.
    QString Text(const QString& key) const;

protected:
    /// For what a window shows beside its rows.
    virtual void DidRefresh() {}
    /// The layout that holds the rows, for what a frame puts below them; null before the first row.
    QBoxLayout* OuterLayout() const { return mOuterLayout; }

private:
    template <typename T>
    friend class BoundRow;
    class Watcher;

    FormRow& AddCheck(const FormName& name, FormValue<bool> value);
    FormRow& AddField(const FormName& name, TGUnitType type, FormValue<double> value);
    FormRow& AddText(const FormName& name, FormValue<QString> value);
    FormRow& AddChoice(const FormName& name, const FormChoices& choices, FormValue<int> value);
    FormRow& AddSegments(const FormName& name, const FormChoices& choices, FormValue<int> value);
    FormRow& AddRadio(const FormName& name, const FormChoices& choices, FormValue<int> value);
    FormRow& AddSlider(const FormName& name, FormValue<double> value);
    FormRow& AddColorWell(const FormName& name, FormValue<Platform::Color> value);

    enum class Labelled { beside, byItself, acrossTheForm };
    FormRow& Add(const FormName& name, std::unique_ptr<FormRow> row, Labelled labelled = Labelled::beside);
    void Place(FormRow& row, Labelled labelled);
    void Fill(QLayout* layout, const std::function<void()>& fill);
    void MakeLayout();
    bool RunsAcross() const;
    QString LabelOf(const FormName& name) const;
    FormChoices Localized(FormChoices choices) const;

    void FollowDrawing();
    void RefreshSoon();

    QWidget& mHost;
    QString mTable;
    Platform::Bundle mBundle;
    Arrangement mArrangement;
    QBoxLayout* mOuterLayout = nullptr;
    QLayout* mLayout = nullptr; // where the next row goes
    std::vector<std::unique_ptr<FormRow>> mRows;

    std::optional<TGPtr<TGDB>> mDB;
    std::vector<Platform::NotificationObserver> mObservers;
    bool mIsRefreshing = false;
    bool mRefreshIsDue = false;
    bool mIsMidGesture = false;
    /// The context of all connections: the widgets outlive the form by a moment.
    std::unique_ptr<QObject> mWatcher;
};
