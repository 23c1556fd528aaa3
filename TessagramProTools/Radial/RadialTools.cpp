/*
 * Registers the three radial tools: repeat, duplicate and distribute. They share the press, the
 * cursor, the apex lock and the rotation rows of the dialog, and differ in the settings and in the
 * drawing class that Press is given. A press reads the settings of its tool and starts that class,
 * which makes the series of copies. The mode gRotMode is common to them, so an apex locked in one
 * tool is locked in the others.
 */
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Text/UnitText.h"
#include "TessagramProTools/Help/FigurePictures.h"
#include "TessagramProTools/Radial/RadialDraw.h"
#include "TessagramProTools/Rotate/ApexControls.h"
#include "TessagramProTools/Rotate/RotateSettings.h"

#include <QAbstractButton>

namespace {

// The settings are a template argument, so each instance is a plain function without captures that
// fits the press entry. They are named by reference, and a press therefore sees the values as they
// are at that moment.
template <typename Draw, auto& settings>
bool Press(TGPtr<TGDB> db, TGPoint click)
{
    return PressWithRotationTool<Draw>(db, click, settings, &gRotMode);
}

// Repeat

const StoredSetting kRadRepSettings("RRepSets", gRadRepSettings);

// The lock is given as a function, ApexIsLocked, rather than as a value, so a change in the dock
// or dialog is seen the next time it is asked. The same holds for the other two tools.
const ProceduralTool kRadialRepeatTool({
    .id = radialRepeatToolID,
    .needs = ToolNeeds::selection,
    .holdsObject = ApexIsLocked,
    .press = Press<RadialRepeatDraw, gRadRepSettings>,
    .hover =
        [](TGPtr<TGDB> db, bool active) {
            // The tip shows the spacing before the first click, in the units of the drawing. It is
            // built on each call, so it follows a change of the angle.
            HoverAboutApex(db, active, OpeningToString(gRadRepSettings.Angle, db->EffectiveUnits()));
        },
    .cursor = SetRotateToolCursor,
    .dock = [] { return std::vector{ApexLockButton()}; },
    .options =
        [](FWDialog& dialog) {
            RadRepRec& settings = dialog.Edit(gRadRepSettings);
            // An angle of 0 would give no copies: RadialRepeatSeries returns a count of 0 for it.
            dialog.Opening({"mAngleText", "Repeat every:"}, settings.Angle);
            AddRotationRows(dialog, settings.RotateItems);
        },
    .help = {.purpose = "Fills an angle with as many copies as fit at the spacing in the options.",
             .picture = [](HelpPicture& picture) { DrawFan(picture, 45, 3, 165); },
             .steps = {kHelpSelect, kHelpApex, kHelpFirstRay, "Click where the angle ends."},
             .keys = {kHelpTypeAngle, kHelpByArc, kHelpKeepApex, kHelpUpright, kHelpEscape}},
});

// Duplicate

const StoredSetting kRadDupSettings("RDupSets", gRadDupSettings);

// Unlike the other two tools, this one hovers without a tip, so HoverAboutApex has something to
// draw just when the apex is locked and there is a selection.
const ProceduralTool kRadialDuplicateTool({
    .id = radialDuplicateToolID,
    .needs = ToolNeeds::selection,
    .holdsObject = ApexIsLocked,
    .press = Press<RadialDuplicateDraw, gRadDupSettings>,
    .hover = [](TGPtr<TGDB> db, bool active) { HoverAboutApex(db, active); },
    .cursor = SetRotateToolCursor,
    .dock =
        [] {
            // The button shows a negative number as "!".
            const auto number = [] { return gRadDupSettings.CompleteCircle ? -1 : gRadDupSettings.NbrDups; };
            // Number gets a function here instead of the setting itself, because the value shown
            // depends on two settings.
            return std::vector{ApexLockButton(), ToolDock::Number(number)};
        },
    .options =
        [](FWDialog& dialog) {
            RadDupRec& settings = dialog.Edit(gRadDupSettings);
            // The row is kept so that its button can be connected to the number field further
            // down.
            const FormRow& circle =
                dialog.check({"mCompleteCircleBtn", "Complete circle"}, settings.CompleteCircle);
            // The condition is still needed after this function has returned. It may use settings,
            // which refers to a record that lives on, but it must not use local variables. Its
            // minimum of 1 matters when the circle is not complete, as NbrDups is ignored
            // otherwise.
            QWidget* const number = dialog.Whole({"mNumberText", "Copies:"}, settings.NbrDups, 1)
                                        .EnabledWhen([&] { return !settings.CompleteCircle; })
                                        .Control();
            // If the click has disabled the field, setFocus has no effect.
            QObject::connect(qobject_cast<QAbstractButton*>(circle.Control()), &QAbstractButton::clicked,
                             number, [number] { number->setFocus(Qt::TabFocusReason); });
            AddRotationRows(dialog, settings.RotateItems);
        },
    .help = {.purpose = "Places copies around a center: a set number, or a complete circle. The angle is the "
                        "spacing between the copies.",
             .picture = [](HelpPicture& picture) { DrawFan(picture, 45, 3, 45); },
             .steps = {kHelpSelect, kHelpApex, kHelpFirstRay,
                       "Click where the reference point goes in the first copy."},
             .keys = {kHelpTypeAngle,
                      "A complete circle needs an angle that divides it evenly. You can type the number "
                      "instead, which includes the original.",
                      kHelpByArc, kHelpKeepApex, kHelpUpright, kHelpEscape}},
});

// Distribute

const StoredSetting kRadDisSettings("RDisSets", gRadDisSettings);

// The tip and the dock both show the number of copies, since the angle between them is not known
// until the sweep ends: 3 copies are 30° apart over 90°, but 50° apart over 150°.
const ProceduralTool kRadialDistributeTool({
    .id = radialDistributeToolID,
    .needs = ToolNeeds::selection,
    .holdsObject = ApexIsLocked,
    .press = Press<RadialDistributeDraw, gRadDisSettings>,
    .hover = [](TGPtr<TGDB> db,
                bool active) { HoverAboutApex(db, active, MakeNStr(gRadDisSettings.NbrDups)); },
    .cursor = SetRotateToolCursor,
    .dock =
        [] {
            return std::vector{ApexLockButton(), ToolDock::Number(gRadDisSettings.NbrDups)};
        },
    .options =
        [](FWDialog& dialog) {
            RadDisRec& settings = dialog.Edit(gRadDisSettings);
            // RadialDistributeSeries divides the sweep by this number. It treats 0 as no copies,
            // but the dialog starts at 1.
            dialog.Whole({"mNumberText", "Copies:"}, settings.NbrDups, 1);
            AddRotationRows(dialog, settings.RotateItems);
        },
    .help = {.purpose = "Distributes a number of copies evenly over an angle. The last copy goes at the end.",
             .picture = [](HelpPicture& picture) { DrawFan(picture, 50, 3, 150); },
             .steps = {kHelpSelect, kHelpApex, kHelpFirstRay,
                       "Click where the reference point goes in the last copy."},
             .keys = {kHelpTypeAngle, kHelpByArc, kHelpKeepApex, kHelpUpright, kHelpEscape}},
});

} // namespace
