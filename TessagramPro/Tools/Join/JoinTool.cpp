/*
 * Describes the join tool to the program: its place among the tools, its texts, its options and
 * what a press does. The options edit two globals, which are also bound to stored settings and
 * handed to DrawJoin at each press.
 */
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Join/DrawJoin.h"

namespace {

const StoredSetting kStored("TheJoin", gTheJoin);
const StoredSetting kStoredChoice("JoinClickChoice", gJoinGoesOn);

// Each press creates a new DrawJoin, which lives until its ToolDraw returns. It keeps its own
// constant copies of both settings, so a changed option takes effect with the next press.
const ProceduralTool kJoinTool({
    .id = fwJoinToolID,
    .name = "Join",
    .tip = "Press on an open object and drag along the chain that hangs on it, or to another object. Shift, "
           "after the press, takes the whole chain, Alt makes a corner of two lines.",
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
            // This choice is a global of its own and not part of JoinSet, which is why DrawJoin
            // receives it as a separate argument.
            dialog.check({"mGoOnBtn", "Go on joining after the first chain"}, dialog.Edit(gJoinGoesOn));
        },
    .help = {.purpose = "Makes one outline of loose lines, arcs and curves.",
             .steps = {"Press on an open object. What hangs on its ends is highlighted.",
                       "Drag to the last object that is to belong to it, or click there."},
             .keys = {"Hold Shift to take the whole chain.",
                      "An object that does not touch is joined across the gap, from the nearest ends.",
                      "Hold Alt to cut or lengthen two lines to their corner."}},
});

} // namespace
