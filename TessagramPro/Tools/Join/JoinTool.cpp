#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Join/DrawJoin.h"

namespace {

const StoredSetting kStored("TheJoin", gTheJoin);
const StoredSetting kStoredChoice("JoinClickChoice", gJoinGoesOn);

const ProceduralTool kJoinTool({
    .id = fwJoinToolID,
    .name = "Join",
    .tip = "Drag from an open object along the chain connected to it, or to an object that does not touch "
           "it. Shift while dragging joins the whole chain, Alt trims or extends two lines to their corner.",
    .row = ToolRow::parallels,
    .place = 4,
    .image = ":/TessagramPro/Tools/Join.svg",
    .type = TGToolType::worksOnSelection,
    .needs = ToolNeeds::shapeToChange,
    .takes = "Works on lines, arcs and open shapes",
    .press = [](TGPtr<TGDB> db,
                TGPoint click) { return DrawJoin(db, gTheJoin, gJoinGoesOn).ToolDraw(click); },
    .options =
        [](FWDialog& dialog) {
            dialog.check({"mEntirePathBtn", "Always join the whole chain"},
                         dialog.Edit(gTheJoin).selectEntirePath);
            dialog.check({"mGoOnBtn", "Continue joining after the first chain"}, dialog.Edit(gJoinGoesOn));
        },
    .help =
        {.purpose = "Joins loose lines, arcs and curves into one outline.",
         .steps = {"Press on an open object. The objects connected to its ends are highlighted.",
                   "Drag to the last object to join, or click it."},
         .keys = {"Hold Shift to join the whole chain.",
                  "If two objects do not touch, the gap is closed between the ends nearest to your clicks.",
                  "Hold Alt to trim or extend two lines to their corner."}},
});

} // namespace
