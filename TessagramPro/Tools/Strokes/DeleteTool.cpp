/*
 * Deletes the object or guide line that is clicked, or everything caught by a line, frame or
 * polygon after a pause. PickObjOrGuide decides what a click means, both for the preview and for
 * the press. All deletions, whether of one object, all guide lines or a whole catch, go through
 * Delete, which returns false if there was nothing to do so that CatchDraw knows the press had no
 * effect.
 */
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Operations/RemoveObjects.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Strokes/CatchDraw.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

// True for a line across objects, false for a frame around them. It is passed on as byLine and
// edited by the row in the options.
bool gFingerDelete = true;
const StoredSetting kStored("FingerDelete", gFingerDelete);

/// Picks a guide line only if no object is in front of it.
bool PickObjOrGuide(TGPtr<TGDB> db, TGPoint where, TGObjectSpec& found)
{
    PickInfoRec pick(db);
    // An object in front decides the result even if it may not be deleted: a locked one makes the
    // pick fail and doesn't let the click through to a guide line behind it. In that case found
    // has been filled although the result is false.
    if (pick.PickOneObjS(where, found))
        return AllVisUnlockedNonRefObjs(&*found);
    if (!pick.PickGuide(where))
        return false;
    found = pick.TheObjS();
    return true;
}

bool Delete(TGPtr<TGDB> db, const CaughtObjects& objects)
{
    // The rule is also called for an empty catch, so this is a normal case and must leave the
    // selection alone.
    if (objects.empty()) {
        PlayMissedPickSnd();
        return false;
    }
    Platform::SetCursor(Fernworks::disappearingObjsCsr());
    PlayPopSnd();
    db->UnselectAll();
    // The preview expands the object with WithOtherHalves too, so whatever this adds is
    // highlighted before it is deleted.
    DeleteObjects(db, WithOtherHalves(objects));
    return true;
}

bool DeleteClicked(TGPtr<TGDB> db, const TGObjectSpec& object)
{
    // Command works like Alt here. Neither key matters for an ordinary object, which is deleted
    // alone.
    if (!object->GuidelineObjectTest() || !(OptionKeyIsDown() || CommandKeyIsDown()))
        return Delete(db, {object});
    // Collects the guide lines first and deletes them in one call, so the list isn't changed while
    // it is being walked.
    CaughtObjects guides;
    TGListIterator all(db->GuideLineList(), false, &TGObject::GuidelineObjectTest);
    for (TGObjectSpec guide; all.Next(guide);) {
        if (!guide->Deleted())
            guides.push_back(guide);
    }
    return Delete(db, guides);
}

bool DoDeleteTool(TGPtr<TGDB> db, TGPoint)
{
    // Uses the point before snapping, so that the press hits what the preview highlights, which is
    // picked at the same kind of point.
    const TGPoint click = db->UnsnappedPt();
    return CatchDraw(db, {
                             .pick = [=](TGPoint where,
                                         TGObjectSpec& found) { return PickObjOrGuide(db, where, found); },
                             .click = [=](const TGObjectSpec& object) { return DeleteClicked(db, object); },
                             .act = [=](const CaughtObjects& objects) { return Delete(db, objects); },
                             .byLine = gFingerDelete,
                             .lineTakesGuides = true,
                             .optionDrawsPolygon = true,
                             .nextClick = u"Click to delete the marked objects; Escape cancels"_qs,
                             .cursor = Fernworks::deleteDrag,
                         })
        .ToolDraw(click);
}

const ProceduralTool kDeleteTool({
    .id = fwDeleteToolID,
    .name = "Delete",
    .tip = "Click an object or a guide line to delete it; Alt-click a guide line to delete all guide lines. "
           "For several objects, press beside them, pause, and drag across them (Alt: draw an outline).",
    .row = ToolRow::clearAway,
    .place = 1,
    .image = ":/TessagramPro/Tools/Delete.svg",
    .type = TGToolType::worksOnSelection,
    .needs = ToolNeeds::objectToChange,
    .press = DoDeleteTool,
    .preview =
        [](TGPtr<TGDB> db, TGStrokeworks* env) {
            // Calls the same pick as the press, so an object that is locked isn't highlighted.
            if (TGObjectSpec object; PickObjOrGuide(db, db->UnsnappedPt(), object))
                ShowCaught(db, env, WithOtherHalves({object}));
        },
    .cursor = [] { SetToolCursor(Fernworks::deleteCsr()); },
    .keepsDoubleClicks = true, // two quick clicks delete two objects
    .options = [](FWDialog& dialog) { AddCatchRow(dialog, dialog.Edit(gFingerDelete)); },
    .help = {.purpose = "Deletes objects and guide lines.",
             .steps = {"Point at an object to highlight it, and click to delete it.",
                       "For several, press beside them, pause, and drag across them."},
             .keys = {"Hold Alt while you pause to draw an outline around them.",
                      "Alt-click a guide line to delete all guide lines.",
                      "To drag a frame around objects instead, choose that in the options.",
                      "Locked objects are not deleted."}},
});

} // namespace
