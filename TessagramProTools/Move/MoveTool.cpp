/*
 * Defines the linear move tool and a press handler that similar tools can share. PressWithMoveTool
 * leaves the choice between a drag and a move along a clicked line to PressWithSelectionTool. The
 * caller passes a function that makes the MoveDraw, so a subclass can replace it without new press
 * code.
 */
#include "TessagramProTools/Move/MoveTool.h"

#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/SelectionTools.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramProTools/Help/FigurePictures.h"
#include "TessagramProTools/Move/MoveDraw.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

bool DoMoveTool(TGPtr<TGDB> db, TGPoint click)
{
    return PressWithMoveTool(db, click, [db] { return std::make_unique<MoveDraw>(db); });
}

const ProceduralTool kMoveTool({
    .id = linearMoveToolID,
    .needs = ToolNeeds::selection,
    .press = DoMoveTool,
    .cursor = SetMoveToolCursor,
    .help = {.purpose = "Moves the selection by a distance that you drag or type, or along a line.",
             .picture =
                 [](HelpPicture& picture) {
                     DrawRow(picture, {280, -60}, 1, {280, -60});
                 },
             .steps = {kHelpSelect, kHelpStartVector, "Drag to where the distance ends, or click there."},
             .keys = {kHelpTypeVector, "Hold Alt while dragging to move a copy.",
                      "Alt-click a line to move along it, from its start to its end.", kHelpEscape}},
});

} // namespace

bool PressWithMoveTool(TGPtr<TGDB> db, TGPoint click, const std::function<std::unique_ptr<MoveDraw>()>& make)
{
    // The object is made inside the chosen handler, so it lives for that one action and no state
    // passes to the next press. The move along a line uses the unsnapped point, because a snap
    // could lead the pick away from the line.
    return PressWithSelectionTool(db,
                                  {.plain = [&] { return make()->ToolDraw(click); },
                                   .withOption = [&] { return make()->MoveByLine(db->UnsnappedPt()); }},
                                  KeysOfClick());
}

void SetMoveToolCursor()
{
    SetSelectionToolCursor(Fernworks::movePt());
}
