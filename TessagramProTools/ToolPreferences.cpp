// The preferences that belong to no single tool.

#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryVariables.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Settings/OptionalTools.h"
#include "TessagramProTools/CoreSettings.h"
#include "TessagramProTools/MenuCommand.h"
#include "TessagramProTools/PlugIn.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

/// Lets a dialog edit a switch that is accessed through two functions. The destructor stores the new value.
class Switch
{
public:
    Switch(bool (*get)(), void (*set)(bool)) : mSet(set), mIsOn(get()) {}
    // Runs whenever the scope is left, also if nothing was changed, so the setter has to accept
    // the value it already holds.
    ~Switch() { mSet(mIsOn); }

    bool& IsOn() { return mIsOn; }

private:
    void (*mSet)(bool);
    bool mIsOn;
};

// Both lambdas capture what `edited` refers to, not the local reference itself. They therefore
// stay valid after this function returns, for as long as the object that Edit returned exists.
void AddColor(FWDialog& dialog, const FormName& name, RGBColor& color)
{
    RGBColor& edited = dialog.Edit(color);
    dialog.colorWell(
        name, [&edited] { return FernColor(edited).GetNSColor(); },
        [&edited](const Platform::Color& chosen) { edited = FernColor(chosen).RGB(); });
}

void DoFernworksPreferences(TGPtr<TGDB> db)
{
    // These are declared before the dialog, so they are destroyed after it. The dialog holds
    // references to their mIsOn, which must outlive it. The setters therefore run at the end of
    // this function, after ShowOfferedTools.
    Switch useStyles(GetUseStyle, SetUseStyle), mute(GetMuteSounds, SetMuteSounds),
        quickFallOut(QuickFallOut, SetQuickFallOut);

    FWDialog dialog(db, GetLocalizedNSString(u"Tool Preferences"_qs));
    dialog.check({"mUseStylesBtn", "Tools use the line styles"}, dialog.Edit(useStyles.IsOn()));
    dialog.check({"mMuteSoundsBtn", "Mute sounds"}, dialog.Edit(mute.IsOn()));
    dialog
        .check({"mFalloutOnQuickClickBtn", "A quick click in these tools returns to the Selection Tool"},
               dialog.Edit(quickFallOut.IsOn()))
        .EnabledWhen(TGUserDefaults::QuickClickToolFallOut);
    // This must be a reference, not a copy, because the check boxes get pointers to its fields.
    // The same holds for `tools` below, which serves two groups of check boxes from a single call
    // of Edit.
    aOptionalCmdsRec& commands = dialog.Edit(gOptionalCmds);
    dialog.Checks({"mShowInMenuBox", "Show in menu:"}, {{"Colorize All", &commands.ColorizeAll},
                                                        {"Black Color for All", &commands.BlackColor},
                                                        {"Simplify", &commands.Simplify}});
    aOptionalToolsRec& tools = dialog.Edit(gOptionalTools);
    dialog.Checks({"mOptionalToolsBox", "In Advanced Tools:"}, {{"Shaft Break", &tools.SBrkTool},
                                                                {"Trim to Edge", &tools.MLTrimTool},
                                                                {"Surface Texture", &tools.SurfaceRTool}});
    dialog.Checks({"mOptionalDimensionsBox", "In Dimension Tools:"},
                  {{"Baseline", &tools.BaseDimTool}, {"Face", &tools.FaceDimTool}});
    dialog.line({"mColors", "Colors of values:"}, [&] {
        AddColor(dialog, {"mEnglishColorBox", "Inches"}, gEnglishMeasureRGB);
        AddColor(dialog, {"mMetricColorBox", "Metric"}, gMetricMeasureRGB);
        dialog.button({"mResetColorBtn", "Reset"}, [] {
            ResetEnglishMeasureColor();
            ResetMetricMeasureColor();
        });
    });
    dialog.RunDialog();
    // Has to follow RunDialog, which is where gOptionalTools can change. The result of the dialog
    // isn't examined, so this also runs if nothing was chosen.
    ShowOfferedTools();
}

const MenuCommand kCommand({.place = 21, .title = "Tool Preferences…", .run = DoFernworksPreferences});

} // namespace
