#include "TessagramProTools/Stretch/StretchTool.h"

#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Docks/ToolDock.h"
#include "TessagramProTools/Scale/ScaleTool.h"
#include "TessagramProTools/SelectionTools.h"
#include "TessagramProTools/Stretch/ScaleRotateDraw.h"

namespace {

bool DoStretchTool(TGPtr<TGDB> db, TGPoint click)
{
    return PressWithSelectionTool(db,
                                  {.plain = [&] { return ScaleRotateDraw(db, gScaleRotate).ToolDraw(click); },
                                   .withOption = [] { return false; }});
}

void StretchToolDialog(TGPtr<TGDB> db)
{
    FWDialog dialog(db, "Stretch");
    ScaleRotRec& settings = dialog.Edit(gScaleRotate);
    dialog.segments({"mScaleWhatBtn", "Scale:"}, ScaleWhatChoices(), settings.ScaleWhat);
    dialog.check({"mRotateBtn", "Rotate too"}, settings.ScaleAndRotate).EnabledWhen([&] {
        return settings.ScaleWhat != kScalePens;
    });
    dialog.RunDialog();
}

struct StretchBtnDock : ToolDock
{
    StretchBtnDock() : ToolDock({Gear(StretchToolDialog)}) {}
};

} // namespace

const ToolProcedures kStretchTool{
    .draw = DoStretchTool, .options = StretchToolDialog, .dock = MakeDock<StretchBtnDock>};
