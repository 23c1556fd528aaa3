// Selects all objects that look like the clicked object.

#include "TessagramPro/Feedback/TickleJob.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Operations/FernSelection.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolLoop.h"
#include "TessagramProTools/MagicWand/MagicWand.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

// Shared by the click, the hover highlight, the dialog and the dock, so the highlight predicts a
// click with the same criteria that the click then uses.
aMagicWandSet gMagicSet;
const StoredSetting kStored("MagcSets", gMagicSet);

// Ignores the point it is handed and picks at the unsnapped one, so that a snap to something
// nearby can't change which object is hit.
bool DoMagicWandTool(TGPtr<TGDB> db, TGPoint)
{
    const TGPoint click = db->UnsnappedPt();
    const ModKeys keys = GetModKeys();
    // Relies on the order of the ModKeys values: whatever sorts after kCommandOnly is refused.
    // UpdateMagicWandTool makes the same test, so both must change together, or the highlight
    // would promise a click that does nothing.
    if (keys > kCommandOnly)
        return false;
    TGObjectSpec model;
    if (!PickOneObjS(db, click, model))
        return MissedPick(db, click);
    // The gasp comes only if SelectByWand returns false, and its result then becomes the result of
    // the press.
    return SelectByWand(db, gMagicSet, model, keys == kShiftOnly) ||
           GaspForUser(db, Fernworks::astonishedGirl());
}

/// Shows which objects a click would deselect. Only used if nothing else is highlighted.
void ShowDropped(TGPtr<TGDB> db, TGStrokeworks* env, const CaughtObjects& selected)
{
    CaughtObjects dropped;
    TGObjectIterator objects(db, false, &TGObject::SelectedObjectTest, RequestedLayers);
    // Limited to the visible part of the drawing, like the selection that ShowSelection computes.
    // The two lists must cover the same area to be comparable.
    for (objects.Within(db->ViewRect()); objects.Next();)
        dropped.push_back(objects.Spec());
    // Keeps what is selected now but not in the coming selection. With A, B and C selected and a
    // click that would select B and D, A and C remain.
    std::erase_if(dropped, [&](const TGObjectSpec& object) {
        return std::ranges::find(selected, object) != selected.end();
    });
    Draw(db, env, ShownOf(dropped), kUnHiliteDraw, false);
}

// Asks WillSelectByWand what a click would do, without selecting anything, and draws the answer.
// An empty answer draws nothing.
void ShowSelection(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& model, bool toggles)
{
    const auto selection = WillSelectByWand(db, gMagicSet, model, toggles, db->ViewRect());
    if (!selection)
        return;
    ShowNextSelection(db, env, selection->objects, selection->how);
    // Shift on a selected object removes objects, so the highlights below, which stand for objects
    // being added, would mislead.
    if (toggles && model.Selected())
        return;
    if (gMagicSet.YellowHilite) {
        const CaughtObjects shown = ShownOf(selection->objects);
        Draw(db, env, shown, kYellowHiliteDraw, false);
        // Drawn after the yellow, so that the strong drawing lies on top of it.
        Draw(db, env, shown, kStrongDraw, false);
    } else if (!toggles) {
        // A plain click replaces the selection, so other selected objects would be dropped. With
        // Shift they stay, and there is nothing to show.
        ShowDropped(db, env, ShownOf(selection->objects));
    }
}

void UpdateMagicWandTool(TGPtr<TGDB> db, bool active)
{
    TickleJob job(db, active);
    if (!active)
        return job.ClearDrawing();
    TGObjectSpec model;
    const ModKeys keys = GetModKeys();
    // The keys are tested first, so a refused combination doesn't cost a pick.
    if (keys > kCommandOnly || !PickOneObjS(db, db->UnsnappedPt(), model))
        return job.CleanUpDrawing();
    // The function captures local variables by reference, so it has to run before this method
    // returns.
    job.ShowOnObject(model, [&](TGStrokeworks* env) { ShowSelection(db, env, model, keys == kShiftOnly); });
}

void MagicWandToolDialog(FWDialog& dialog)
{
    // The checks and the OK test all work on the record that Edit returns, so they see the same
    // state while the dialog is open.
    aMagicWandSet& set = dialog.Edit(gMagicSet);
    dialog.label({"mSameLabel", "Selects the objects that have the same:"});
    dialog.Checks({"mKind", "Object:"}, {{"Kind", &set.MatchObj}});
    dialog.Checks({"mPen", "Pen:"}, {{"Color", &set.MatchPenColor},
                                     {"Size", &set.MatchLineSize},
                                     {"Pattern", &set.MatchPenPattern},
                                     {"Opacity", &set.MatchPenAlpha}});
    dialog.Checks({"mLine", "Line:"}, {{"Dash", &set.MatchDashPattern}, {"Arrows", &set.MatchArrows}});
    dialog.Checks({"mFill", "Fill:"}, {{"Fill color", &set.MatchFillColor},
                                       {"Fill pattern", &set.MatchFillPattern},
                                       {"Fill opacity", &set.MatchFillAlpha},
                                       {"Hatch", &set.MatchHatch}});
    dialog.label({"mGradientsLabel", "All gradients count as the same"});
    dialog.OKWhen([&set] { return set.CanMatchSomething(); });
}

const ProceduralTool kMagicWandTool({
    .id = fwMagicWandToolID,
    .name = "Magic Wand",
    .tip = "Click an object to select all objects like it, except symbols and groups. The options set what "
           "must match: at first, the kind and the pen color. Shift adds or removes objects.",
    .row = ToolRow::selection,
    .place = 3,
    .icon = DrawMagicWandIcon,
    .type = TGToolType::worksOnSelection,
    .properties = kToolKeepsShiftClicks,
    .needs = ToolNeeds::object,
    .press = DoMagicWandTool,
    .hover = UpdateMagicWandTool,
    .cursor = [] { SetSelectingCursor(Fernworks::magicWand()); },
    .keepsDoubleClicks = true,
    .dock =
        [] {
            // Binds the segment to the flag that ShowSelection reads to choose between its two
            // ways of highlighting. The dialog has no check for it.
            return std::vector{ToolDock::Gear(),
                               ToolDock::Segments(kYellowHighlight, gMagicSet.YellowHilite)};
        },
    .options = MagicWandToolDialog,
    .help = {.purpose = "Selects all similar objects with one click: all dashed red lines, all open circles.",
             .steps = {"In the options, choose what must be the same.",
                       "Point at an object: everything that a click would select is highlighted.", "Click."},
             .keys = {"Shift-click adds objects to the selection. On a selected object, it removes all "
                      "objects like it.",
                      "Hidden and locked objects are not selected."}},
});

} // namespace
