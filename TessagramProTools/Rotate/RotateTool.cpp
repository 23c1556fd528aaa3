#include "TessagramProTools/Rotate/RotateTool.h"

#include "TessagramProTools/Help/HelpWindow.h"
#include "TessagramProTools/Rotate/ApexControls.h"
#include "TessagramProTools/Rotate/RotateDraw.h"

namespace {

bool DoRotateTool(TGPtr<TGDB> db, TGPoint click)
{
    return PressWithRotationTool<RotateDraw>(db, click, ShowHelp<RotateToolHelp>, gRotToolSettings,
                                             &gRotMode);
}

void UpdateRotateTool(TGPtr<TGDB> db, bool active)
{
    HoverAboutApex(db, active);
}

void RotateOptionsDialog(TGPtr<TGDB> db)
{
    FWDialog dialog(db, "Rotate Options");
    aRotToolRec& settings = dialog.Edit(gRotToolSettings);
    dialog.radio({"mSnapBtns", "Shift snaps to:"},
                 {{"Constraint angles", false}, {"Steps of an angle", true}}, settings.DoIncrement);
    dialog.Angle({"mAngleText", "Step:"}, settings.AngIncrement).EnabledWhen([&] {
        return settings.DoIncrement;
    });
    dialog.RunDialog();
}

void RotateToolDialog(TGPtr<TGDB> db)
{
    FWDialog dialog(db, "Rotate");
    AddRotationRows(dialog, dialog.Edit(gRotToolSettings).RotItems);
    dialog.button({"mOptionsBtn", "Options…"}, [db] { RotateOptionsDialog(db); });
    dialog.Help([db] { ShowHelp<RotateToolHelp>(db); });
    dialog.RunDialog();
}

struct RotateBtnDock : ToolDock
{
    RotateBtnDock() : ToolDock({ApexLockButton(), Gear(RotateToolDialog)}) {}
};

} // namespace

const ToolProcedures kRotateTool{.draw = DoRotateTool,
                                 .options = RotateToolDialog,
                                 .hover = UpdateRotateTool,
                                 .cursor = SetRotateToolCursor,
                                 .dock = MakeDock<RotateBtnDock>};
