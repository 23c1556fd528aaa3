/*
 * Copies settings between dimensions by clicking. The modifier keys choose the direction: Alt
 * fills the needle from the dimension at the pointer, while a plain click or one with Command
 * applies it. The needle is one global record, shared by the clicks, the preview, the cursor and
 * the options. Clicks, preview and options first call FollowDrawing, so that an unfilled needle
 * has units that suit the drawing. The preview makes its changes on a copy, with the same Inject
 * function as the click.
 */
#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/TickleJob.h"
#include "TessagramPro/Feedback/TipsSpec.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/ObjectFilters.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Operations/TransformSelection.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Dimensions/DimensionDialog.h"
#include "TessagramProTools/ToleranceNeedle/ToleranceNeedleRec.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Lists/TGIterators.h"

namespace {

constexpr double kReleaseTicks = 2;

/// For a dual dimension, picks the value at the pointer.
bool PickForNeedle(TGPtr<TGDB> db, TGObjectSpec& picked)
{
    // Accepts only objects that the tool may change, and no reference objects. After a refusal,
    // picked may still hold the refused object, so callers must look at the result first.
    if (!PickOneObjS(db, db->UnsnappedPt(), picked) || !ToolMayChange(picked) || IsReferenceObj(*picked))
        return false;
    picked = HalfSeenAt(db->UnsnappedPt(), picked);
    return true;
}

/// Plays an animation of the cursor in which the needle is emptied.
void ShowInjection(bool english)
{
    // Green needles stand for inches, the others for metric units. The last step is the same for
    // both, as the needle is empty by then.
    const QCursor steps[] = {english ? Fernworks::needleGreen2() : Fernworks::needle2(),
                             english ? Fernworks::needleGreen3() : Fernworks::needle3(),
                             Fernworks::needle4()};
    for (const QCursor& step : steps) {
        Platform::SetCursor(step);
        DelayForTwo();
    }
    PlayNeedleSnd();
    DelayTillMouseUp(kReleaseTicks);
}

bool InjectAtPointer(TGPtr<TGDB> db)
{
    TGObjectSpec picked;
    if (!PickForNeedle(db, picked))
        return MissedPick(db, db->UnsnappedPt());
    // Tries the change on a copy first. If there is no dimension in the object, the click ends
    // here, with no animation and no change to the drawing. It still counts as used.
    if (TGObject trial = picked->Copy(); !Inject(db, gToleranceNeedle, trial))
        return true;
    ShowInjection(gToleranceNeedle.measure.IsEngMeas);
    // The animation waits, also for the mouse button, so the drawing is tested once more before it
    // is changed.
    if (db)
        ChangeObjects(db, {picked}, [db](TGObject& object, size_t) { Inject(db, gToleranceNeedle, object); });
    return true;
}

bool AdoptAtPointer(TGPtr<TGDB> db)
{
    TGObjectSpec picked;
    // Picks without the conditions of PickForNeedle, because reading a dimension does not change
    // it.
    if (!PickInfoBase(db).PickAllObjS(db->UnsnappedPt(), picked)) {
        BMU::TGSysBeep();
    } else {
        // Held to the end of the block, so that it is in place both when the half is chosen and
        // when Adopt reads the scale.
        const StLayerOfList layer(db, picked.List());
        picked = HalfSeenAt(db->UnsnappedPt(), picked);
        // The sound comes only after a success. An object that is no dimension leaves the needle
        // as it was.
        if (Adopt(db, *picked, gToleranceNeedle))
            DoCursorsAndSipSound();
    }
    DelayTillMouseUp(kReleaseTicks);
    return true;
}

bool DoToleranceNeedleTool(TGPtr<TGDB> db, TGPoint)
{
    // Done at every press, as an unfilled needle may last have been used in a drawing with other
    // units.
    gToleranceNeedle.FollowDrawing(db);
    switch (GetModKeys()) {
    case kNoModKeys:
    case kCommandOnly:
        return InjectAtPointer(db);
    case kOptionOnly:
        return AdoptAtPointer(db);
    default:
        // With other keys the tool does not take the click. The cursor function makes the same
        // distinction, and both must change together.
        return false;
    }
}

void DrawDimensionLines(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& object, aDimLineBox box)
{
    // Goes down through nested groups and passes over everything else, so it can be given any
    // object.
    if (object.ObjectType() == TGObjectType::dimLine)
        StrongDrawDimLineObj(db, env, object, box);
    else if (object.ObjectType() == TGObjectType::grp)
        for (const TGObject& member : object.GroupList())
            DrawDimensionLines(db, env, member, box);
}

/// Uses the colors of their units, so that the user sees which ones are still to be changed.
void DrawAllDimensionLines(TGPtr<TGDB> db, TGStrokeworks* env)
{
    TGObjectIterator each(db, false, AllVisUnlockedNonRefObjs, VisibleLayers);
    // Limits the work to what can be seen, as this is part of a preview.
    each.Within(db->ViewRect());
    while (each.Next())
        DrawDimensionLines(db, env, *each.Object(), kThinDimBox);
}

/// Shows what the dimension would become, and what the needle contains.
void ShowInjected(TGPtr<TGDB> db, TGStrokeworks* env)
{
    // Divided by the zoom below, so that the distance stays the same on the screen: at a zoom of
    // 2, it is 12.5 in the drawing.
    constexpr TGPoint kClearOfCursor(25, -25); // pixels
    gToleranceNeedle.FollowDrawing(db);
    const bool adopts = GetModKeys() == kOptionOnly;
    TGObjectSpec picked;
    // These two are for a pointer that is not at a dimension. The tip then shows the needle's own
    // system and a length of 0.
    bool english = gToleranceNeedle.measure.IsEngMeas;
    double length = 0;
    if (PickForNeedle(db, picked)) {
        const StLayerOfList layer(db, picked.List());
        // All changes are made to this copy, so the drawing stays as it is until the click.
        TGObject changed = picked->Copy();
        if (adopts) {
            DrawObj(db, env, changed, kHiliteFillDraw);
        } else if (Inject(db, gToleranceNeedle, changed)) {
            // The thin lines come first, so that the changed dimension is drawn in bold on top of
            // them.
            DrawAllDimensionLines(db, env);
            DrawDimensionLines(db, env, changed, kBoldDimBox);
        }
        if (const TGObject* const line = DimensionLineOf(changed)) {
            // The tip uses the system of the dimension, not that of the needle, because Inject
            // keeps it too. The length is turned into a real one: 5 at a scale of 10 is 50.
            english = IsEnglishMeasure(EUnits(std::abs(line->Units())));
            length = line->Line().Length() * db->EffectiveUnits().Scale();
        }
    }
    // A click with Alt would replace the contents of the needle, so there is nothing to announce
    // about applying them.
    if (adopts)
        return;
    TipsSpec tip(gToleranceNeedle.Description(english, length),
                 db->UnsnappedPt() + kClearOfCursor / db->Zoom(), kCreamTips);
    tip.SetPlace(TipsSpec::kRightOfPoint, TipsSpec::kAbovePoint);
    tip.DrawTipsWindow(env, false);
}

void SetToleranceNeedleCursor()
{
    const ModKeys keys = GetModKeys();
    if (keys == kOptionOnly)
        Platform::SetCursor(Fernworks::eyedropper());
    else if (keys == kNoModKeys || keys == kCommandOnly)
        Platform::SetCursor(gToleranceNeedle.measure.IsEngMeas ? Fernworks::needleGreen()
                                                               : Fernworks::needle());
    else
        SetBasicDrawingToolCursor();
}

void ShowOptions(FWDialog& dialog)
{
    // Must come before the needle is marked as filled, or it would do nothing and the dialog would
    // begin with units that are not the drawing's.
    gToleranceNeedle.FollowDrawing(ActiveDrawingWindow());
    ToleranceNeedleRec& needle = dialog.Edit(gToleranceNeedle);
    // Opening the options is enough to count as filling by hand. From then on, the units no longer
    // follow the drawing.
    needle.isFilled = true;
    aDimLineRec& set = needle.measure;
    AddUnitRows(dialog, set, [] { return true; });
    dialog.check({"mShowUnitBtn", "Show the unit"}, set.ShowUnit);
    AddToleranceRows(dialog, set);
}

// The mark for a filled needle is among the stored keys, so a needle that is read back as filled
// keeps its units too.
const StoredSetting kStored("ToleranceNeedle", gToleranceNeedle);

const ProceduralTool kToleranceNeedleTool({
    .id = TGUUID::Literal("3d779907-bd71-4f10-9d6e-468318af4bb5"),
    .name = "Tolerance Needle",
    .tip = "Alt-click a dimension to pick up its unit, decimals and tolerances, then click another dimension "
           "to apply them.",
    .row = ToolRow::dimensionPoints,
    .place = 3,
    .image = ":/TessagramProTools/Tools/ToleranceNeedle.svg",
    .type = TGToolType::worksOnSelection,
    .needs = ToolNeeds::objectToChange,
    .press = DoToleranceNeedleTool,
    .preview = ShowInjected,
    .cursor = SetToleranceNeedleCursor,
    .options = ShowOptions,
    .help = {.purpose = "Copies the unit, the decimals and the tolerances of one dimension to others. Metric "
                        "dimensions stay metric, and dimensions in inches stay in inches.",
             .steps = {"Alt-click a dimension to pick up its settings, or choose them in the options.",
                       "Click each dimension to change."},
             .keys = {"Click a group to change all dimensions in it."}},
});

} // namespace
