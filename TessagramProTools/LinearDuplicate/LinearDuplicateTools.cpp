/*
 * Registers two tools that copy the selection along a dragged vector and differ in what the vector
 * means: the step to the first copy, or the whole way to the last one. Both are built from the
 * same templates, each filled in with a draw class and a global count. Press, hover tip, dock and
 * options therefore work on one variable per tool, and a count changed in one place is what the
 * others use.
 */
#include "TessagramProTools/LinearDuplicate/LinearDuplicateTools.h"

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/SelectionTools.h"
#include "TessagramProTools/Help/FigurePictures.h"
#include "TessagramProTools/LinearDuplicate/LinearDupDraw.h"
#include "TessagramProTools/Move/MoveTool.h"
#include "Tessagramdb/DB/TGDB.h"

// The templates below take these as reference arguments, which requires variables with static
// storage, so they can't become locals or members of a temporary object.
short gNumberDups = 1;
short gDistNbr = 2;

namespace {

const StoredSetting kNumberDups("NumberDups", gNumberDups, 1);
const StoredSetting kDistNbr("DistNbr", gDistNbr, 1);

template <typename Draw, short& count>
bool Press(TGPtr<TGDB> db, TGPoint click)
{
    // The draw object gets a reference to the global count, not a copy, so a wheel turn during the
    // drag is still in effect at the next press. The count is a template argument and needs no
    // capture.
    return PressWithMoveTool(db, click, [db] { return std::make_unique<Draw>(db, count); });
}

template <short& count>
void ShowCount(TGPtr<TGDB> db, bool active)
{
    HoverWithSelectionTool(db, active, [db](TGStrokeworks* env, TGPoint pointer) {
        ShowTipsNumber(db, env->Context(), nullptr, count, pointer);
    });
}

template <short& count>
std::vector<ToolDock::Row> Dock()
{
    return {ToolDock::Number(count)};
}

template <short& count>
void Options(FWDialog& dialog)
{
    dialog.Whole({"mNumberText", "Number:"}, dialog.Edit(count), 1);
}

const ProceduralTool kLinearDuplicateTool({
    .id = linearDuplicateToolID,
    .needs = ToolNeeds::selection,
    .press = Press<LinearDupDraw, gNumberDups>,
    .hover = ShowCount<gNumberDups>,
    .cursor = SetMoveToolCursor,
    .dock = Dock<gNumberDups>,
    .options = Options<gNumberDups>,
    .help = {.purpose = "Places a number of copies in a row. The distance is the spacing between the copies.",
             .picture =
                 [](HelpPicture& picture) {
                     // Step and dragged vector are equal here, since the drag ends at the first
                     // copy.
                     DrawRow(picture, {95, -22}, 3, {95, -22});
                 },
             .steps = {kHelpSelect, kHelpStartVector, "Drag to where the first copy goes, or click there."},
             .keys = {kHelpTypeVector, kHelpWheel,
                      "Alt-click a line to use its length and angle as the spacing.", kHelpEscape}},
});

const ProceduralTool kLinearDistributeTool({
    .id = linearDistributeToolID,
    .needs = ToolNeeds::selection,
    .press = Press<LinearDistDraw, gDistNbr>,
    .hover = ShowCount<gDistNbr>,
    .cursor = SetMoveToolCursor,
    .dock = Dock<gDistNbr>,
    .options = Options<gDistNbr>,
    .help = {.purpose =
                 "Distributes a number of copies evenly over a distance. The last copy goes at the end.",
             .picture =
                 [](HelpPicture& picture) {
                     // The dragged vector is four steps long, 4 × (72, -16) = (288, -64), so the
                     // last copy lands on its end. Change the three values together.
                     DrawRow(picture, {72, -16}, 4, {288, -64});
                 },
             .steps = {kHelpSelect, kHelpStartVector, "Drag to where the last copy goes, or click there."},
             .keys = {kHelpTypeVector, kHelpWheel,
                      "Alt-click a line to distribute the copies over its length.", kHelpEscape}},
});

} // namespace
