#include "TessagramProTools/Radial/RadialTools.h"

#include "TessagramPro/Text/UnitText.h"
#include "TessagramProTools/Help/HelpWindow.h"
#include "TessagramProTools/Radial/RadialDraw.h"
#include "TessagramProTools/Rotate/ApexControls.h"
#include "TessagramProTools/Rotate/RotateSettings.h"

#include <QAbstractButton>

namespace {

/// Adds what the three dialogs share below the tool's own rows.
void RunRadialDialog(FWDialog& dialog, bool& rotateItems, void (*help)(TGPtr<TGDB>))
{
    AddRotationRows(dialog, rotateItems);
    dialog.Help([&] { help(dialog.db()); });
    dialog.RunDialog();
}

// Repeat

bool DoRadRepeatTool(TGPtr<TGDB> db, TGPoint click)
{
    return PressWithRotationTool<RadialRepeatDraw>(db, click, ShowHelp<RadialRepeatToolHelp>, gRadRepSettings,
                                                   &gRotMode);
}

void UpdateRadialRepeatTool(TGPtr<TGDB> db, bool active)
{
    HoverAboutApex(db, active, AngleToStringR(gRadRepSettings.Angle, db->EffectiveUnits()));
}

void RadRepeatToolDialog(TGPtr<TGDB> db)
{
    FWDialog dialog(db, "Radial Repeat");
    RadRepRec& settings = dialog.Edit(gRadRepSettings);
    dialog.Angle({"mAngleText", "Repeat every:"}, settings.Angle);
    RunRadialDialog(dialog, settings.RotateItems, ShowHelp<RadialRepeatToolHelp>);
}

struct RadialRepeatBtnDock : ToolDock
{
    RadialRepeatBtnDock() : ToolDock({ApexLockButton(), Gear(RadRepeatToolDialog)}) {}
};

// Duplicate

bool DoRadDupTool(TGPtr<TGDB> db, TGPoint click)
{
    return PressWithRotationTool<RadialDuplicateDraw>(db, click, ShowHelp<RadialDuplicateToolHelp>,
                                                      gRadDupSettings, &gRotMode);
}

void UpdateRadDupTool(TGPtr<TGDB> db, bool active)
{
    HoverAboutApex(db, active);
}

void RadDupToolDialog(TGPtr<TGDB> db)
{
    FWDialog dialog(db, "Radial Duplicate");
    RadDupRec& settings = dialog.Edit(gRadDupSettings);
    const FormRow& circle = dialog.check({"mCompleteCircleBtn", "Complete circle"}, settings.CompleteCircle);
    QWidget* const number = dialog.Whole({"mNumberText", "Copies:"}, settings.NbrDups, 1)
                                .EnabledWhen([&] { return !settings.CompleteCircle; })
                                .Control();
    // A field that has just been greyed out takes no focus.
    QObject::connect(qobject_cast<QAbstractButton*>(circle.Control()), &QAbstractButton::clicked, number,
                     [number] { number->setFocus(Qt::TabFocusReason); });
    RunRadialDialog(dialog, settings.RotateItems, ShowHelp<RadialDuplicateToolHelp>);
}

struct RadialDuplicateBtnDock : ToolDock
{
    RadialDuplicateBtnDock() : ToolDock({ApexLockButton(), Number(ShownNumber, RadDupToolDialog)}) {}

    /// The button shows a negative one as "!".
    static long ShownNumber() { return gRadDupSettings.CompleteCircle ? -1 : gRadDupSettings.NbrDups; }
};

// Distribute

bool DoRadDistTool(TGPtr<TGDB> db, TGPoint click)
{
    return PressWithRotationTool<RadialDistributeDraw>(db, click, ShowHelp<RadialDistributeToolHelp>,
                                                       gRadDisSettings, &gRotMode);
}

void UpdateRadialDistributeTool(TGPtr<TGDB> db, bool active)
{
    HoverAboutApex(db, active, MakeNStr(gRadDisSettings.NbrDups));
}

void RadDistToolDialog(TGPtr<TGDB> db)
{
    FWDialog dialog(db, "Radial Distribute");
    RadDisRec& settings = dialog.Edit(gRadDisSettings);
    dialog.Whole({"mNumberText", "Copies:"}, settings.NbrDups, 1);
    RunRadialDialog(dialog, settings.RotateItems, ShowHelp<RadialDistributeToolHelp>);
}

struct RadialDistributeBtnDock : ToolDock
{
    RadialDistributeBtnDock()
        : ToolDock({ApexLockButton(), Number(gRadDisSettings.NbrDups, RadDistToolDialog)})
    {
    }
};

} // namespace

const ToolProcedures kRadialRepeatTool{.draw = DoRadRepeatTool,
                                       .options = RadRepeatToolDialog,
                                       .hover = UpdateRadialRepeatTool,
                                       .cursor = SetRotateToolCursor,
                                       .dock = MakeDock<RadialRepeatBtnDock>};

const ToolProcedures kRadialDuplicateTool{.draw = DoRadDupTool,
                                          .options = RadDupToolDialog,
                                          .hover = UpdateRadDupTool,
                                          .cursor = SetRotateToolCursor,
                                          .dock = MakeDock<RadialDuplicateBtnDock>};

const ToolProcedures kRadialDistributeTool{.draw = DoRadDistTool,
                                           .options = RadDistToolDialog,
                                           .hover = UpdateRadialDistributeTool,
                                           .cursor = SetRotateToolCursor,
                                           .dock = MakeDock<RadialDistributeBtnDock>};
