/*
 * Registers the Rotate tool with its press, hover, cursor, dock and options. A press builds a
 * RotateDraw from two global records: it copies the tool settings but keeps a pointer to gRotMode,
 * so the gesture works on the shared apex record itself. The options and the dialog behind their
 * button edit the same tool settings that the next press reads.
 */
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramProTools/Rotate/ApexControls.h"
#include "TessagramProTools/Rotate/RotateDraw.h"
#include "TessagramProTools/Rotate/RotateHelp.h"

namespace {

void RotateOptionsDialog(TGPtr<TGDB> db)
{
    FWDialog dialog(db, "Rotate Options");
    aRotToolRec& settings = dialog.Edit(gRotToolSettings);
    dialog.radio({"mSnapBtns", "Shift snaps to:"}, {{"Allowed angles", false}, {"Fixed steps", true}},
                 settings.DoIncrement);
    // The step matters only for fixed steps: RotateDraw doesn't read it while DoIncrement is off,
    // so the field is disabled then.
    dialog.Opening({"mAngleText", "Step:"}, settings.AngIncrement).EnabledWhen([&] {
        return settings.DoIncrement;
    });
    dialog.RunDialog();
}

const StoredSetting kRotSets("RotSets", gRotToolSettings);
const StoredSetting kRotMode("RotMode", gRotMode);

const ProceduralTool kRotateTool({
    .id = kRotateToolID,
    .needs = ToolNeeds::selection,
    .holdsObject = ApexIsLocked,
    .press =
        [](TGPtr<TGDB> db, TGPoint click) {
            return PressWithRotationTool<RotateDraw>(db, click, gRotToolSettings, &gRotMode);
        },
    .hover = [](TGPtr<TGDB> db, bool active) { HoverAboutApex(db, active); },
    .cursor = SetRotateToolCursor,
    .dock = [] { return std::vector{ApexLockButton()}; },
    .options =
        [](FWDialog& dialog) {
            AddRotationRows(dialog, dialog.Edit(gRotToolSettings).RotItems);
            dialog.button({"mOptionsBtn", "Options…"}, [db = dialog.db()] { RotateOptionsDialog(db); });
        },
    .help = kRotateHelp,
});

} // namespace
