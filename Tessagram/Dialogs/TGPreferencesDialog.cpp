// The preferences window. Each control stores its value at once, and code that uses a preference observes its
// notification.

#include "BMUtilities/Alerts.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/TGApplicationDelegate.h"
#include "Tessagram/Controls/Gradients/GradientLibrary.h"
#include "Tessagram/Dialogs/ProgramDialogs.h"
#include "Tessagram/Pickboard/OpenPickboard.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeTables.h"
#include "Tessagramdb/Commands/TGKeyCommand.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/Forms/PaperUnits.h"
#include "Tessagramdb/Forms/ScrollingPage.h"
#include "Tessagramdb/Forms/SharedFormWindow.h"
#include "Tessagramdb/Preferences/PreferredLength.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/StringTable.h"

#include <QTabWidget>
#include <QVBoxLayout>

namespace {

using Defaults = TGUserDefaults;

constexpr char kTable[] = "Preferences";
constexpr double kSecondsInAMinute = 60;
constexpr double kPercent = 100;

constexpr StringTable Said{kTable};

bool Agrees(const QString& message, const QString& informativeText = {})
{
    // Callers change a preference only if this returns true, so Cancel leaves everything as it
    // was.
    return TGStandardAlert2(1, message, informativeText, Said("OK"), Said("Cancel"));
}

/// A check box that is checked while the preference is off.
void AddInverse(Form& form, const FormName& name, bool (*get)(), bool (*set)(const bool&))
{
    // Both directions are negated: a stored true shows an empty box, and checking the box stores
    // false. The function pointers are captured by value because the form uses the lambdas after
    // this function has returned.
    form.check(
        name, [get] { return !get(); }, [set](bool on) { set(!on); });
}

// Most rows hand the form the getter and setter of a preference, so a change is stored without
// further steps. The shared attribute menus and the full menus go through an action instead,
// because the user has to be asked or told something.
class TGPreferencesGeneral : public FormPane
{
public:
    TGPreferencesGeneral() : FormPane(kTable)
    {
        group({"saving", "Saving"}, [this] {
            check({"savePrompt", "Remind me to save"}, PREFERRED(SavePrompt));
            // The delay is stored in seconds and edited in minutes: 600 seconds show as 10, and
            // entering 15 stores 900. The range applies to the minutes. The field is enabled only
            // while the reminder above it is on.
            integer(
                {"autoSavePromptTime", "Every:"}, [] { return Defaults::SaveDelay() / kSecondsInAMinute; },
                [](double minutes) { Defaults::SetSaveDelay(minutes * kSecondsInAMinute); })
                .Range(0, 120)
                .Suffix(u"minutes"_qs)
                .EnabledWhen(Defaults::SavePrompt);
            check({"saveWindowPositions", "Save the window's position with a drawing"},
                  PREFERRED(SaveWindowPos));
            check({"saveDrawingPreviews", "Save a preview with a drawing"}, PREFERRED(SaveDrawingPreview));
        });
        // Only a lower limit is given, so at least one step can be undone.
        integer({"undoSteps", "Undo steps:"}, PREFERRED(MaxUndos)).Range(1).Width(7);
        // The setter is an action that may decline. The getter still reads the stored preference,
        // which changes only once the user has agreed.
        check({"useGlobalAttributes", "All drawings share their attribute menus"},
              &Defaults::UseGlobalSettings, &useGlobalAttributesAction);
        check({"showAllMenus", "Show all menu items, even without Alt"}, &Defaults::ShowAllMenus,
              &showAllMenusAction);
        check({"replaceSelectionOnSymbolCreate", "A new symbol replaces the selection"},
              PREFERRED(ReplaceSelectionOnSymbolCreate));
    }

private:
    static void useGlobalAttributesAction(bool on)
    {
        // The front drawing supplies the attribute menus that all drawings will share, so there
        // has to be one before the settings can be taken over.
        const TGPtr<TGDB> front = FrontDrawingWindow();
        if (!front) {
            // The answer is ignored, since this alert only informs.
            Agrees(Said("You must have a drawing window open to activate global attributes."));
        } else if (on) {
            // The question names the drawing because its settings become those of all the others.
            const QString question =
                Said("Do you want to use the settings from \"%1\" as a template for your global attributes?")
                    .arg(TGDB::FindDrawingDocument(front)->DisplayName());
            // The drawing is tested again after the question, since the alert runs in between and
            // the tables are about to be loaded from it.
            if (Agrees(question, Said("Turning on global attributes will cause all drawings to share "
                                      "attribute menu contents.")) &&
                front) {
                // The tables are loaded before the preference is switched, so that code observing
                // the preference finds them already filled.
                AttributeTables().LoadWindowTables(front);
                Defaults::SetUseGlobalSettings(true);
            }
        } else if (Agrees(Said("Turning off global attributes will delete your global attribute settings."),
                          Said("Turning off global attributes will cause all drawings to use their own "
                               "attributes in menu contents."))) {
            // Turning the option off changes only the preference here; no tables are loaded.
            Defaults::SetUseGlobalSettings(false);
        }
    }

    static void showAllMenusAction(bool on)
    {
        // The value is stored before the alert, which has only one button and cannot take the
        // change back.
        Defaults::SetShowAllMenus(on);
        TGStandardAlert1(0, Said("You must restart Tessagram to observe this change."), {}, Said("OK"));
    }
};

// Groups its rows by clicks and wheel, tools, and snapping, with one private method for each
// group. Some rows depend on others through EnabledWhen(), which reads the stored preference
// rather than the control beside it.
class TGPreferencesTool : public FormPane
{
public:
    TGPreferencesTool() : FormPane(kTable)
    {
        group({"clicks", "Clicks and Wheel"}, [this] { addClickRows(); });
        group({"tools", "Tools"}, [this] { addToolRows(); });
        group({"snapping", "Snapping"}, [this] { addSnapRows(); });
    }

private:
    void addClickRows()
    {
        // These are the stored values: 0 zooms and 1 scrolls. The segments below show them in the
        // opposite order, so each title is paired with its value, and reordering the enumerators
        // would change the meaning of stored preferences.
        enum { kWheelZoom, kWheelScroll };
        radio({"drawingMode", "Advanced tools draw by:"}, {"Either Way", "Two Clicks", "Dragging"},
              PREFERRED(DrawingMode));
        integer({"dragDistance", "A drag starts after:"}, PREFERRED(SmartClickTolerance))
            .Range(2, 10)
            .Suffix(u"pixels"_qs);
        check({"quickClickButton", "A quick click returns to the Selection Tool"},
              PREFERRED(QuickClickToolFallOut));
        // Has an effect only together with the check box above, so it is disabled while that
        // preference is off.
        slider({"quickClickSlider", "Longest quick click:"}, PREFERRED(QuickClickTime))
            .Range(0.05, 0.2)
            .EnabledWhen(Defaults::QuickClickToolFallOut);
        line({"wheel", "Mouse wheel:"}, [this] {
            segments("mouseWheel", {{"Scrolls", kWheelScroll}, {"Zooms", kWheelZoom}},
                     PREFERRED(ScrollWheelBehavior));
            // Inverting applies to zooming only, so the box is disabled while the wheel scrolls.
            check({"mouseWheelInvert", "Invert"}, PREFERRED(InvertMouseZoom)).EnabledWhen([] {
                return Defaults::ScrollWheelBehavior() == kWheelZoom;
            });
        });
    }

    void addToolRows()
    {
        segments({"toolAttributes", "Attributes:"}, {"Per Tool", "Shared"}, PREFERRED(ToolAttributesScope));
        // ResizePalettes() takes no size, so the new one has to be stored before the call. The
        // slider has seven positions, from 0.5 to 2 in steps of 0.25.
        slider({"paletteSizeSlider", "Palette size:"}, &Defaults::PaletteSize,
               [](double size) {
                   Defaults::SetPaletteSize(size);
                   ResizePalettes();
               })
            .Range(0.5, 2)
            .Step(0.25);
        check({"trimToGuideButton", "The Eyedropper also works on guide lines"}, PREFERRED(TrimToGuide));
        // The range of 1 to 15 with a step of 1 allows whole pixels only.
        slider({"thinningSlider", "Thin polygons by:"}, PREFERRED(FreehandPolyLine))
            .Range(1, 15)
            .Step(1)
            .Tip(u"How far the outline may move, in pixels at 100%"_qs);
        check({"toolsDeactivateButton", "Return to the Selection Tool after each use"},
              PREFERRED(ToolsFallOut));
        check({"enableToolTipsButton", "Show tips at the pointer"}, PREFERRED(DisplayToolTips));
        check({"toolsFallOutOnShiftClickButton", "A Shift-click returns to the Selection Tool"},
              PREFERRED(ShiftClickResetsPalette));
    }

    void addSnapRows()
    {
        line({"crosshair", "Crosshair:"}, [this] {
            check({"longCrosshairButton", "Across the window"}, PREFERRED(CrosshairOn));
            check({"snapCrosshairButton", "At the snapped point"}, PREFERRED(SnapCrosshair));
        });
        integer({"pickSlop", "Click within:"}, PREFERRED(PickSlop)).Range(1, 15).Suffix(u"pixels"_qs);
        integer({"snapAperture", "Snap within:"}, PREFERRED(SnapAperture)).Range(3, 15).Suffix(u"pixels"_qs);
        number({"snapPercent", "Percent snap:"}, PREFERRED(SnapPercentAmount))
            .Range(-50, 150)
            .Suffix(u"of the length, 0.5 is the middle"_qs);
        length({"snapDistance", "Distance snap:"}, PREFERRED_LENGTH(SnapDistanceAmount));
        line({"snapOffset", "Offset snap:"}, [this] {
            // Both fields edit the same stored point. The member pointer tells addOffset() which
            // coordinate belongs to the field.
            addOffset("snapOffsetX", kLengthUnit, &TGPoint::h).Tip(u"Horizontal"_qs);
            addOffset("snapOffsetY", kYCoordinateUnit, &TGPoint::v)
                .Tip(u"Vertical"_qs)
                .Suffix(u"on paper"_qs);
        });
    }

    FormRow& addOffset(const FormName& name, TGUnitType type, double TGPoint::*axis)
    {
        const auto store = [axis](double length) {
            // The preference is a whole point, so it is read afresh, one coordinate is replaced,
            // and the point is stored again. With (3, 5) stored, a new vertical value of 8 gives
            // (3, 8). Keeping an older copy here would undo an edit made in the other field.
            TGPoint offset = Defaults::OffsetSnap();
            offset.*axis = length;
            Defaults::SetOffsetSnap(offset);
        };
        return field(
                   name, type, [axis] { return Defaults::OffsetSnap().*axis; }, store)
            .InUnits(PaperUnits);
    }
};

// Collects what affects the look of a drawing on the screen. Several boxes are worded as the
// opposite of the stored preference and therefore go through AddInverse(); check the wording
// before moving a row from one kind to the other.
class TGPreferencesView : public FormPane
{
public:
    TGPreferencesView() : FormPane(kTable)
    {
        group({"sheet", "Drawing"}, [this] { addSheetRows(); });
        group({"handles", "Handles"}, [this] {
            line("handleKinds", [this] {
                check({"quickHandles", "Quick handles"}, PREFERRED(QuickHandles));
                check({"hollowLineHandles", "Hollow line handles"}, PREFERRED(HollowHandles));
                check({"hiliteSelectionButton", "Highlight outlines"}, PREFERRED(HiliteSelection))
                    .Tip(u"Outlines the selected objects in the highlight color"_qs);
            });
            // Moves in half steps from 1 to 6, which gives eleven sizes.
            slider({"handleSizeSlider", "Size:"}, PREFERRED(SelectionHandleRadius)).Range(1, 6).Step(0.5);
            check({"hideReshapeFill", "Hide the fill while reshaping"}, PREFERRED(HideReshapeFill));
        });
        group({"numbers", "Numbers"}, [this] {
            // The preference asks for extra accuracy while the box offers rounding, so checking
            // the box stores false.
            AddInverse(*this, {"displayAccuracySpecified", "Round inches to the fractions of the drawing"},
                       PREFERRED(ExtraAccuracy));
            check({"showThousandsSeparators", "Separate thousands"}, PREFERRED(ShowThousandsSeperators));
            check({"colorizeUnitFields", "Color fields by their unit"}, PREFERRED(ColorizeUnits));
        });
        group({"colors", "Colors"}, [this] {
            line("sheetColors", [this] {
                colorWell({"backgroundColorWell", "Background:"}, PREFERRED(BackgroundColor));
                colorWell({"hiliteSelectionColorWell", "Highlight:"}, PREFERRED(HiliteColor));
                colorWell({"constructionLinesColorWell", "Guide lines:"}, PREFERRED(GuidelineColor));
            });
            line("markColors", [this] {
                colorWell({"snapColorWell", "Snap mark:"}, PREFERRED(SnapIndicatorColor));
                colorWell({"indicatorColorWell", "Preview:"}, PREFERRED(IndicatorColor));
            });
        });
    }

private:
    void addSheetRows()
    {
        // The grid and the page breaks are stored as being in front, but their boxes offer to put
        // them behind. The guide lines further down are worded like their preference and need no
        // inversion.
        AddInverse(*this, {"gridBehindObjects", "Grid behind objects"}, PREFERRED(GridInFront));
        AddInverse(*this, {"pageBreaksBehindObjects", "Page breaks behind objects"},
                   PREFERRED(PageBreaksInFront));
        check({"guidelinesInFront", "Guide lines in front"}, PREFERRED(GuideLinesInFront));
        check({"scalePointsOnZoomOut", "Points grow when zooming in"}, PREFERRED(ScalePoints));
        line({"greekText", "Small text:"}, [this] {
            check({"greekText", "Gray bars below"}, PREFERRED(Greeking))
                .Tip(u"Shows small text as gray bars"_qs);
            // The lambda adapts the setter, which takes a second argument, to the single value
            // that the row passes. The size is enabled only while small text is shown as bars.
            integer("greekTextEdit", &Defaults::GreekSize,
                    [](double size) { Defaults::SetGreekSize(size, false); })
                .Range(0)
                .Suffix(u"pixels"_qs)
                .Tip(u"Text below this size is shown as gray bars"_qs)
                .EnabledWhen(Defaults::Greeking);
        });
        // Stored as a fraction and edited as a percentage: 0.9 shows as 90. The range applies to
        // the percentage, so the stored value lies between 0.1 and 1.
        integer(
            {"pageScrollEdit", "Page scroll:"}, [] { return Defaults::PgScrollPercent() * kPercent; },
            [](double percent) { Defaults::SetPgScrollPercent(percent / kPercent); })
            .Range(10, 100)
            .Suffix(u"%"_qs);
        integer({"lineScrollEdit", "Line scroll:"}, PREFERRED(ScrollAmt)).Range(10, 200).Suffix(u"pixels"_qs);
    }
};

// Puts the three panes into tabs and adds a button that can reset more than the preferences shown
// here. The panes store their own changes, so the window has no OK button and collects no values.
// After a reset it has to refresh the panes itself.
class TGPreferencesDialog : public SharedFormWindow
{
public:
    TGPreferencesDialog() : SharedFormWindow(kTable, u"Preferences"_qs, Own)
    {
        auto* const tabView = new QTabWidget;
        tabView->addTab(new ScrollingPage(new TGPreferencesGeneral), Said("General"));
        tabView->addTab(new ScrollingPage(new TGPreferencesTool), Said("Tool"));
        tabView->addTab(new ScrollingPage(new TGPreferencesView), Said("View"));

        auto* const layout = new QVBoxLayout(this);
        layout->addWidget(tabView);
        // Aligned to the left so that the button keeps its natural width instead of stretching
        // across the window.
        layout->addWidget(button({"resetPreferences", "Reset All…"}, [this] { resetPreferences(); }).Widget(),
                          0, Qt::AlignLeft);
    }

    bool keepsKeys() const override { return true; }

private:
    void resetPreferences()
    {
        TGResetTessagramDialog chosen;
        // The conditions run in order: the user picks what to reset, at least one thing must be
        // picked, and only then comes the warning. Leaving at any of them changes nothing. The
        // parts below are independent, so each can be reset without the others.
        if (!chosen.DoResetTessagramControl() || !chosen.ResetsAnything() ||
            !ConfirmLoss(Said("Resetting preferences cannot be undone. Are you sure?")))
            return;
        if (chosen.ResetsPreferences())
            resetAllPreferences();
        if (chosen.ResetsTools())
            TGPickboard::ResetToolSettings();
        if (chosen.ResetsGradients())
            ResetGradients();
        if (chosen.ResetsKeyCommands()) {
            // The defaults must be loaded before saving, because SaveKeyCmmds() is given no
            // shortcuts of its own. If saving fails, the defaults stay loaded and the user is
            // told.
            TGKeyCommand::LoadDefaultKeyCommands();
            if (!TGKeyCommand::SaveKeyCmmds())
                Error(Said("The keyboard shortcuts could not be saved."));
        }
    }

    void resetAllPreferences()
    {
        // Has to come first, since the palettes and the panes are updated from the stored values.
        Defaults::Reset();
        ResizePalettes();
        // The search has to reach all descendants, because the panes sit inside pages of the tab
        // widget and are not direct children. The cast picks the panes out of all the widgets
        // found.
        for (QWidget* const child : findChildren<QWidget*>()) {
            if (auto* const pane = dynamic_cast<FormPane*>(child))
                pane->Refresh(); // not every preference sends a notification
        }
    }
};

const Commands kCommands{
    Commands::KeepingTheEntry,
    {{cmdTessagramPreferences, [] { SharedFormWindow::sharedDialog<TGPreferencesDialog>().showWindow(); }}},
};

} // namespace
