/*
 * Registers Stretch as a tool that needs a selection, and stores its settings. A plain press
 * starts the gesture with the settings as they are at that moment, and the dialog edits the same
 * record.
 */
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/SelectionTools.h"
#include "TessagramProTools/Scale/ScaleTool.h"
#include "TessagramProTools/Stretch/ScaleRotateDraw.h"

namespace {

bool DoStretchTool(TGPtr<TGDB> db, TGPoint click)
{
    return PressWithSelectionTool(db,
                                  {.plain = [&] { return ScaleRotateDraw(db, gScaleRotate).ToolDraw(click); },
                                   .withOption = [] { return false; }});
}

void StretchToolDialog(FWDialog& dialog)
{
    ScaleRotRec& settings = dialog.Edit(gScaleRotate);
    dialog.segments({"mScaleWhatBtn", "Scale:"}, ScaleWhatChoices(), settings.ScaleWhat);
    // Pens have no direction to turn, so the box is disabled while only they are scaled.
    dialog.check({"mRotateBtn", "Also rotate"}, settings.ScaleAndRotate).EnabledWhen([&] {
        return settings.ScaleWhat != kScalePens;
    });
}

const StoredSetting kScaleRotate("ScaleRotate", gScaleRotate);

const ProceduralTool kStretchTool({
    .id = fwStretchToolID,
    .needs = ToolNeeds::selection,
    .press = DoStretchTool,
    .options = StretchToolDialog,
});

} // namespace
