/*
 * Provides two panes for the current gradient, a compact strip and a taller form that also edits
 * the colors. Neither pane stores the gradient: the controls read CurrentGradient, and the panes
 * follow its change notification, so an edit in one also shows in the other. Edits produce
 * nameless gradients, and each pane remembers the saved gradient that was last chosen in it, so
 * that its menu can still name the source. The strip's Edit button opens the taller form beside
 * itself.
 */
#include "Tessagram/Tools/Attribute/GradientOptions.h"

#include "Tessagram/Controls/Gradients/TGGradientKnobView.h"
#include "Tessagram/Controls/Gradients/TGGradientView.h"
#include "Tessagram/Pickboard/ToolPopover.h"
#include "Tessagram/Tools/Attribute/GradientDialogs.h"
#include "Tessagramdb/Forms/FormPane.h"

#include <QFormLayout>

namespace {

// In the pop-up menus, the value of a saved gradient is its index in the library.
enum { kNoneSaved = -1, kSave = -2, kDelete = -3 };

KGradientType CurrentKind()
{
    return CurrentGradient()->GetGradientData().Type();
}

void SetCurrentKind(KGradientType kind)
{
    // Without this test, choosing the kind that is already set would replace a saved gradient with
    // a nameless copy.
    if (kind == CurrentKind())
        return;
    TGGradientData data = CurrentGradient()->GetGradientData();
    data.SetType(kind);
    SetCurrentGradient(NamelessGradient(data));
}

class GradientPane : public FormPane
{
protected:
    GradientPane(const QString& table, Arrangement arrangement) : FormPane(table, arrangement)
    {
        Follow(TGCurrentGradientChangedNotification);
    }

    void addKinds(const QString& label)
    {
        segments({"kindControl", label}, {{"Linear", kLinearGradient}, {"Radial", kRadialGradient}},
                 CurrentKind, SetCurrentKind);
    }

    FormRow& addView(const FormName& name, GradientControl* view, QSize size)
    {
        view->setFixedSize(size);
        // The view gets the gradient anew at each refresh, and so needs no link to the
        // notification itself.
        return custom(name, view, [view] { view->setGradient(CurrentGradient()); });
    }

    FormRow& addPreview(const FormName& name, QSize size)
    {
        return addView(name, new TGGradientView, size)
            .Tip("Drag to set the angle or the origin of the gradient; Shift constrains the angle");
    }

    /// Adds a pop-up menu with the entries that `first` returns, followed by the library.
    void addPopUp(const QString& label, std::function<FormChoices()> first)
    {
        choice(
            {"gradientSelectorPopup", label}, {}, [this] { return shownEntry(); },
            [this](int entry) { choose(entry); })
            .Choices([first] {
                FormChoices entries = first();
                // Counts only the gradients of the library, so the first one has the value 0
                // however many entries `first` puts before it. The commands have negative values
                // and can't collide with these.
                for (int place = 0; const GradientRef& gradient : GradientList())
                    entries.emplace_back(GradientTitle(gradient), place++).sample = GradientSwatch(*gradient);
                return entries;
            })
            .Tip("Saved Gradients");
    }

    /// The current gradient if it is saved; otherwise the saved gradient from which it was made here.
    int shownEntry() const
    {
        const Gradients library = GradientList();
        // The order matters. If the user picks the saved gradient at index 2 and then moves a
        // color, the current gradient is no longer in the library, and the second round finds
        // index 2 through mChosen.
        for (const GradientRef& wanted : {CurrentGradient(), mChosen}) {
            if (const auto found = std::ranges::find(library, wanted); found != library.end())
                return int(found - library.begin());
        }
        return kNoneSaved;
    }

private:
    void choose(int entry)
    {
        const Gradients library = GradientList();
        // A command or kNoneSaved is negative and gives null, which also forgets the earlier
        // choice. For kNoneSaved nothing else happens, and the current gradient stays.
        mChosen = entry >= 0 && entry < std::ssize(library) ? library[entry] : nullptr;
        if (mChosen) {
            // Must be read before the next call replaces the current gradient. If the current kind
            // is radial and the chosen gradient is linear, the result is a nameless radial
            // gradient with the other data of the chosen one, and the menu still shows that one
            // through mChosen.
            const KGradientType kind = CurrentKind();
            SetCurrentGradient(mChosen);
            SetCurrentKind(kind);
        } else if (entry == kSave) {
            SaveCurrentGradientAs();
        } else if (entry == kDelete) {
            DeleteSavedGradients();
        }
    }

    // Set only by choose, so the strip and the popover can remember different gradients.
    GradientRef mChosen;
};

class TGGradientToolOptionsController : public GradientPane
{
public:
    TGGradientToolOptionsController() : GradientPane(u"TGGradientToolOptionsController"_qs, Strip)
    {
        addPreview("gradientView", {2 * kStripHeight, kStripHeight - 6});
        addKinds({});
        addPopUp({}, [this] {
            // The menu needs an entry with the value kNoneSaved only while shownEntry returns it.
            // Once a saved gradient is shown, the placeholder is dropped.
            return shownEntry() == kNoneSaved ? FormChoices{{Text("Saved Gradients"), kNoneSaved}}
                                              : FormChoices();
        });
        button({"fullSettingsButton", "Edit…"}, [this] {
            ToolPopover::showBeside(*findChild<QWidget*>("fullSettingsButton"), Text("Gradient"),
                                    GradientToolPopover());
        }).Tip("Change the colors of the gradient, or save it");
    }
};

class TGGradientToolPopoverController : public GradientPane
{
public:
    TGGradientToolPopoverController() : GradientPane(u"TGGradientToolPopoverController"_qs, Rows)
    {
        constexpr QSize kKnobViewSize(216, 44);
        constexpr QSize kPreviewSize(100, 100);

        addPopUp("Saved:", [this] {
            return FormChoices{{Text("Current Settings"), kNoneSaved},
                               {Text("Save..."), kSave},
                               {Text("Delete..."), kDelete},
                               ""};
        });
        addKinds("Kind:");
        addView({"knobView", "Colors:"}, new TGGradientKnobView, kKnobViewSize)
            .Tip("Click to add a color, double-click a color to change it, drag it away to remove it");
        mPreview = addPreview({"angleGradientView", "Angle:"}, kPreviewSize).Widget();
    }

private:
    // The same preview sets an angle or an origin, depending on the kind, so its label must follow
    // each change of the gradient.
    void DidRefresh() override
    {
        // Relies on the Rows arrangement, which puts the preview into a QFormLayout with a QLabel
        // beside it.
        auto* const originText = qobject_cast<QLabel*>(findChild<QFormLayout*>()->labelForField(mPreview));
        originText->setText(Text(CurrentKind() == kLinearGradient ? "Angle:" : "Origin:"));
    }

    // Set by the constructor when the preview is added, and the key by which DidRefresh finds the
    // label.
    QWidget* mPreview = nullptr;
};

} // namespace

std::unique_ptr<QWidget> GradientToolOptions()
{
    return std::make_unique<TGGradientToolOptionsController>();
}

std::unique_ptr<QWidget> GradientToolPopover()
{
    return std::make_unique<TGGradientToolPopoverController>();
}
