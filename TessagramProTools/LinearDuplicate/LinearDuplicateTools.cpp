#include "TessagramProTools/LinearDuplicate/LinearDuplicateTools.h"

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Docks/ToolDock.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramProTools/Help/HelpWindow.h"
#include "TessagramProTools/LinearDuplicate/LinearDupDraw.h"
#include "TessagramProTools/Move/MoveTool.h"
#include "TessagramProTools/PlugIn.h"
#include "TessagramProTools/SelectionTools.h"
#include "Tessagramdb/DB/TGDB.h"

short gNumberDups = 1;
short gDistNbr = 2;

namespace {

void RunCountDialog(TGPtr<TGDB> db, const QString& title, short& count, void (*help)(TGPtr<TGDB>))
{
    FWDialog dialog(db, GetLocalizedNSString(title));
    dialog.Whole({"mNumberText", "Number:"}, dialog.Edit(count), 1);
    dialog.Help([=] { help(db); });
    dialog.RunDialog();
}

void ShowCount(TGPtr<TGDB> db, bool active, short count)
{
    HoverWithSelectionTool(db, active, [=](TGStrokeworks* env, TGPoint pointer) {
        ShowTipsNumber(db, env->Context(), nullptr, count, pointer);
    });
}

// Duplicate

void DuplicateToolDialog(TGPtr<TGDB> db)
{
    RunCountDialog(db, u"Linear Duplicate Tool"_qs, gNumberDups, ShowHelp<DuplicateToolHelp>);
}

struct LinearDupBtnDock : ToolDock
{
    LinearDupBtnDock() : ToolDock({Number(gNumberDups, DuplicateToolDialog)}) {}
};

bool DoDupTool(TGPtr<TGDB> db, TGPoint click)
{
    const auto make = [db] { return std::make_unique<LinearDupDraw>(db, gNumberDups); };
    return PressWithMoveTool(db, click, make, ShowHelp<DuplicateToolHelp>);
}

void UpdateLinearDuplicateTool(TGPtr<TGDB> db, bool active)
{
    ShowCount(db, active, gNumberDups);
}

// Distribute

void DistToolDialog(TGPtr<TGDB> db)
{
    RunCountDialog(db, u"Linear Distribute Tool"_qs, gDistNbr, ShowHelp<DistributeToolHelp>);
}

struct LinearDistBtnDock : ToolDock
{
    LinearDistBtnDock() : ToolDock({Number(gDistNbr, DistToolDialog)}) {}
};

bool DoDistTool(TGPtr<TGDB> db, TGPoint click)
{
    const auto make = [db] { return std::make_unique<LinearDistDraw>(db, gDistNbr); };
    return PressWithMoveTool(db, click, make, ShowHelp<DistributeToolHelp>);
}

void UpdateLinearDistributeTool(TGPtr<TGDB> db, bool active)
{
    ShowCount(db, active, gDistNbr);
}

} // namespace

const ToolProcedures kLinearDuplicateTool{.draw = DoDupTool,
                                          .options = DuplicateToolDialog,
                                          .hover = UpdateLinearDuplicateTool,
                                          .cursor = SetMoveToolCursor,
                                          .dock = MakeDock<LinearDupBtnDock>};

const ToolProcedures kLinearDistributeTool{.draw = DoDistTool,
                                           .options = DistToolDialog,
                                           .hover = UpdateLinearDistributeTool,
                                           .cursor = SetMoveToolCursor,
                                           .dock = MakeDock<LinearDistBtnDock>};
