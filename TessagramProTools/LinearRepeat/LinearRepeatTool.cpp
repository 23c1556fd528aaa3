/*
 * Runs the tool that fills a distance with copies at a fixed spacing. A press either takes the
 * length of a clicked edge into gRepeat or drags a row with the spacing found there, while dock
 * and dialog change the same record. gFavorites is the tool's working copy of the favorites file,
 * reloaded when the tool is chosen and after its dialog, so the dock doesn't read the file while
 * it is being built.
 */
#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/SelectionTools.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Settings/FirstValues.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramProTools/Help/FigurePictures.h"
#include "TessagramProTools/LinearRepeat/LinearRepeatDialog.h"
#include "TessagramProTools/LinearRepeat/LinearRepeatDraw.h"
#include "TessagramProTools/Lines/TakeEdge.h"
#include "TessagramProTools/Move/MoveTool.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

/// As read from the file when the tool was chosen, or after its dialog.
FavoriteRepeats gFavorites;

void ReadFavorites()
{
    gFavorites = {};
    gFavorites.ReadIn();
}

void ActivateLinearRepeatTool(bool active)
{
    // Leaving the tool empties the list; choosing it again reads the file anew.
    gFavorites = {};
    if (active)
        ReadFavorites();
}

void RepeatToolDialog(TGPtr<TGDB> db)
{
    LinearRepeatDialog(db).RunDialog();
    // The dialog edits a list of its own and writes it on OK, so this copy has to be read again
    // for the dock to show the change.
    ReadFavorites();
}

std::vector<ToolDock::Row> Dock()
{
    std::vector<ToolDock::Row> rows = gFavorites.Buttons(ActiveDrawingWindow());
    rows.insert(rows.begin(), ToolDock::Gear());
    return rows;
}

/// Uses the length of the line, side or segment at this point as the spacing.
bool AdoptALine(TGPtr<TGDB> db, TGPoint where)
{
    // An edge is measured in drawing coordinates, hence the paper setter, which also derives the
    // real length. ToScale stays as it was, and the new spacing applies in either mode.
    return TakeEdge(db, where, [db](const TGLine& edge) { gRepeat.SetOnPaperL(db, edge.Length()); });
}

bool DoRepeatTool(TGPtr<TGDB> db, TGPoint click)
{
    const ModKeys keys = KeysOfClick();
    // Option has to be the sole modifier; other combinations go on to the selection tool. The
    // unsnapped point is used so that the edge under the pointer is taken, not one near a snap
    // point.
    if (keys == kOptionOnly)
        return AdoptALine(db, db->UnsnappedPt());
    // The draw class keeps a reference to a count. Here it is worked out from each drag, so a
    // local that outlives the draw is enough and nothing is remembered.
    short count = 0;
    return PressWithSelectionTool(
        db, {.plain = [&] { return LinearRepeatDraw(db, gRepeat, count).ToolDraw(click); }}, keys);
}

void UpdateLinearRepeatTool(TGPtr<TGDB> db, bool active)
{
    HoverWithSelectionTool(db, active, [db](TGStrokeworks* env, TGPoint pointer) {
        ShowTipsBaseOffset(db, env->Context(), nullptr, gFavorites.ShownOffset(db), pointer);
    });
}

void SetLinearRepeatToolCursor()
{
    if (GetModKeys() == kOptionOnly)
        Platform::SetCursor(Fernworks::pickleFork());
    else
        SetMoveToolCursor();
}

const StoredSetting kRepeatSet("RepeatSet", gRepeat);
FirstValues gFirst("RepeatSet", {OnPaper(gRepeat.Length), InUnits(gRepeat.OnPaperL, 20)});

const ProceduralTool kLinearRepeatTool({
    .id = linearRepeatToolID,
    .needs = ToolNeeds::selection,
    .press = DoRepeatTool,
    .activate = ActivateLinearRepeatTool,
    .hover = UpdateLinearRepeatTool,
    .cursor = SetLinearRepeatToolCursor,
    .dock = Dock,
    .dialog = RepeatToolDialog,
    .help = {.purpose = "Fills a distance with as many copies as fit at a fixed spacing. Set the spacing in "
                        "the options, or click a favorite at the bottom of the window.",
             .picture =
                 [](HelpPicture& picture) {
                     // The drag is about 4.7 steps long (330 / 70), so four copies fit and the
                     // rest stays empty.
                     DrawRow(picture, {70, -14}, 4, {330, -66});
                 },
             .steps = {kHelpSelect, kHelpStartVector, "Drag as far as the row may reach, or click there."},
             .keys = {kHelpTypeVector, "Alt-click a line or a side to use its length as the spacing.",
                      kHelpEscape}},
});

} // namespace
