#pragma once

// The kit for all dialogs, panes and option strips. One line adds a control and binds it to a value. Every
// change by the user is stored immediately, and then all controls read their values again: no control updates
// another.
//
//     auto strip = std::make_unique<FormPane>("TGFilletToolOptionsController", Form::Strip);
//     strip->segments("modeControl", {{"Interactive", true}, {"Fixed", false}},
//                     PREFERRED(FilletInteractive));
//     strip->length({"radiusField", "Radius:"}, PREFERRED_LENGTH(FilletRadius)).Range(0)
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
// The last arguments of a control are the source of its value, which is one of these:
//   - a variable that outlives the form: `settings.radius`;
//   - a getter and a setter: two functions or lambdas, or PREFERRED(Name) for a preference;
//   - PREFERRED_LENGTH(Name) for the length of a tool that the user can type;
//   - a getter and a setter for the form's drawing: members of TGDB, or lambdas whose first argument is a
//     TGDB&. Without a drawing they are not called, and the control is disabled.
// Numbers, flags and enumerations are converted. An empty std::optional is shown as a mixed state.
//
// FormRow.h describes the options that can follow a control. For whole windows and panes see FormPane.h,
// BMDialogBase.h and SharedFormWindow.h. A test finds a control by its outlet name:
// `window.findChild<TGUnitTextField*>("radiusField")`.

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

/// The controls of one widget, and their bindings. Dialogs and panes are forms themselves; any other widget
/// can have a form as a member.
class Form
{
public:
    enum Arrangement {
        Rows,  ///< one below the other, labels on the left
        Strip, ///< side by side; the strip is StripHeight() high
        Own,   ///< no layout: the widget adds each row's Widget() to its own
    };
    static constexpr int kStripHeight = 32;
    /// Returns the height of a strip: more than kStripHeight if the desktop's font needs it, so that two
    /// lines of text fit.
    static int StripHeight();

    /// Texts are looked up in the string table with the name `table`, in the bundle of the current plug-in.
    Form(QWidget& host, const QString& table, Arrangement arrangement = Rows);
    virtual ~Form();

    // Controls with a value

    template <typename... Source>
    FormRow& check(const FormName& name, Source&&... source)
    {
        return AddCheck(name, FormValue<bool>(std::forward<Source>(source)...));
    }
    /// A unit field of any type, for example for coordinates or differences of angles.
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
    /// A field for integers. Typed decimals are cut off.
    template <typename... Source>
    FormRow& integer(const FormName& name, Source&&... source)
    {
        return field(name, kIntegerUnit, std::forward<Source>(source)...);
    }
    /// A single line of text, a QString.
    template <typename... Source>
    FormRow& text(const FormName& name, Source&&... source)
    {
        return AddText(name, FormValue<QString>(std::forward<Source>(source)...));
    }
    /// A pop-up menu, a QComboBox.
    template <typename... Source>
    FormRow& choice(const FormName& name, const FormChoices& choices, Source&&... source)
    {
        return AddChoice(name, choices, FormValue<int>(std::forward<Source>(source)...));
    }
    /// The buttons of these two have the outlet name followed by their index from 0: "modeControl1".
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
    /// The range is 0 to 1 unless Range() is called. The value is stored while the user drags: see
    /// IsMidGesture.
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

    // Controls without a value

    FormRow& button(const FormName& name, std::function<void()> action);
    /// Only a label: a text that wraps.
    FormRow& label(const FormName& name);
    /// A label, followed by a read-only text.
    FormRow& label(const FormName& name, std::function<QString()> read);
    /// An SVG resource, in its own size.
    FormRow& picture(const FormName& name, const QString& svgPath);
    /// Any other widget, such as a sample or a list. The form takes ownership. `show` updates it. Connect its
    /// signals to functions that store their changes through Act.
    FormRow& custom(const FormName& name, QWidget* widget, std::function<void()> show = {});

    // The controls that `fill` adds are kept together, and share the conditions of the returned row.

    /// The controls are below a title; in a strip, they follow a dividing line.
    FormRow& group(const FormName& name, const std::function<void()>& fill);
    /// The controls are side by side, after a single label.
    FormRow& line(const FormName& name, const std::function<void()>& fill);

    // The values that the controls show, for conditions

    /// Whether the control is on. A mixed state counts as on.
    bool IsOn(const QString& outlet) const { return Value(outlet) != 0; }
    double Value(const QString& outlet) const;

    /// The active drawing, unless setDb has set one. Null after that drawing has been closed.
    TGPtr<TGDB> db() const;
    void setDb(TGPtr<TGDB> db);

    /// Updates every control from its value, except a field in which the user is typing. A form calls this
    /// itself when it is shown. It also does so after a change of a preference and after notifications of its
    /// drawing, as soon as the program returns to its event loop.
    void Refresh();
    /// Also refreshes the form after this notification, from any sender.
    void Follow(const QString& notification);
    /// The same, but only if the form's own drawing sends it. With many open drawings, their forms would
    /// otherwise refresh after each click.
    void FollowDrawing(const QString& notification);

    /// Performs one action of the user: ends open edits, makes the change, and refreshes the form.
    void Act(const std::function<void()>& change);
    /// For setters. While a slider is dragged, true for all values except the first: the undo step is already
    /// open.
    bool IsMidGesture() const { return mIsMidGesture; }

    /// Stores what the user is typing. Returns false if it was refused.
    bool EndEdits();
    /// Discards what the user is typing. Returns false if there was nothing.
    bool DiscardEdits();

    /// Returns the text for a key in the form's string table, or the key itself if there is none.
    QString Text(const QString& key) const;

protected:
    /// Override this to update what a window shows beside its rows.
    virtual void DidRefresh() {}
    /// The layout that contains the rows, to add other widgets below them. Null before the first row is
    /// added.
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

    void RefreshSoon();

    QWidget& mHost;
    QString mTable;
    Platform::Bundle mBundle;
    Arrangement mArrangement;
    QBoxLayout* mOuterLayout = nullptr;
    QLayout* mLayout = nullptr; // receives the next row
    std::vector<std::unique_ptr<FormRow>> mRows;

    std::optional<TGPtr<TGDB>> mDB;
    std::vector<Platform::NotificationObserver> mObservers;
    bool mIsRefreshing = false;
    bool mRefreshIsDue = false;
    bool mIsMidGesture = false;
    /// The context object of all connections, since the widgets outlive the form for a moment.
    std::unique_ptr<QObject> mWatcher;
};
