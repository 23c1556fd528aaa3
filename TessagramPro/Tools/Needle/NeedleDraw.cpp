/*
 * Restyles objects under the pointer or along a stroke, and previews the result. PressNeedle
 * chooses by the modifier keys whether to apply the look, pick one up or change all that are
 * alike; HoverNeedle and the cursor follow the same keys. Changes are passed around as Restyle
 * functions, which run on copies for tests and previews and on the real objects within
 * ChangeObjects. The look comes from the current tool's palette item and the text tool, which is
 * also where TakeUpLook puts a new one.
 */
#include "TessagramPro/Tools/Needle/NeedleDraw.h"

#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/TickleJob.h"
#include "TessagramPro/Geometry/LineAgainstObjects.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Operations/TransformSelection.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Needle/AlikeObjects.h"
#include "TessagramPro/Tools/Strokes/CatchDraw.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>

namespace {

TGPickboardItemRef TextTool()
{
    return TGPickboard::GetToolByToolID(advancedTextToolID);
}

NeedleLook LookOf(TGPtr<TGDB> db, const Needle& needle)
{
    // Without a current tool, default attributes stand in. Text attributes come from the text
    // tool, not from this item.
    const TGPickboardItemRef item = CurrentTool();
    return {needle.choices, needle.results, item ? item->Attributes() : TGAttributeRec(),
            GetToolTextAttributes(db, TextTool()), !needle.isStyle};
}

bool PickToRestyle(TGPtr<TGDB> db, TGPoint where, TGObjectSpec& found)
{
    if (!PickUnlockedObjS(db, where, found))
        return false;
    found = HalfSeenAt(where, found);
    return true;
}

/// Opens no undo step if all objects already look like this.
bool Change(TGPtr<TGDB> db, const CaughtObjects& objects, const Restyle& restyle)
{
    CaughtObjects changing, withHiddenLines;
    // `restyle` runs here on a copy and again below on the object, so it must give the same result
    // both times.
    for (const TGObjectSpec& object : objects)
        if (TGObject copy = object->Copy(); restyle(copy))
            changing.push_back(object);
    changing = WithOtherHalves(changing);
    // Collected before the change, while the objects still have their old look; the lines are
    // hidden again afterwards.
    std::ranges::copy_if(changing, std::back_inserter(withHiddenLines), HasHiddenLines);
    const bool hasChanged = ChangeObjects(db, changing, [&](TGObject& object, size_t) { restyle(object); });
    std::ranges::for_each(withHiddenLines, HideLines);
    return hasChanged;
}

/// Returns a function that changes the whole object, or the part under the point.
Restyle AtPoint(TGPtr<TGDB> db, const Needle& needle, TGPoint point)
{
    // The look is read once, when the function is made. The copied Needle holds references,
    // however, so the mode is read at each call.
    return [=, look = LookOf(db, needle)](TGObject& object) {
        if (needle.mode.TheMode() != 0)
            return ApplyToParts(look, object, nullptr);
        // Parts are compared by address, so the part must be looked up in the very object that was
        // passed; a copy has parts at other addresses. If there is none under the point, the
        // pointer is null and no part fits.
        const TGObject* const part = PartUnder(db, point, object);
        return ApplyToParts(look, object, [part](const TGObject& each) { return &each == part; });
    };
}

Restyle AlongStroke(TGPtr<TGDB> db, const Needle& needle, TGPoint from, TGPoint to)
{
    return [=, look = LookOf(db, needle)](TGObject& object) {
        if (needle.mode.TheMode() != 0)
            return ApplyToParts(look, object, nullptr);
        // In mode 0, only parts that the straight line from press to pointer crosses are changed,
        // not the whole group.
        return ApplyToParts(look, object,
                            [=](const TGObject& part) { return LineCrossesObj(from, to, part); });
    };
}

CatchRules RulesOf(TGPtr<TGDB> db, const Needle& needle, TGPoint press)
{
    // The callbacks keep copies of what they capture, so the end of the stroke lives in a shared
    // point that .show writes and .act reads. It starts at the press, which makes a stroke of no
    // length until the pointer is shown.
    const auto end = std::make_shared<TGPoint>(press);
    return {
        .pick = [=](TGPoint where, TGObjectSpec& found) { return PickToRestyle(db, where, found); },
        .click =
            [=](const TGObjectSpec& object) {
                // In mode 0, a click on a group but beside its parts counts as a miss. A click
                // that changes nothing makes no sound.
                if (needle.mode.TheMode() == 0 && !PartUnder(db, press, object))
                    PlayMissedPickSpecialSnd();
                else if (Change(db, {object}, AtPoint(db, needle, press)))
                    PlayNeedleSnd();
                return true;
            },
        .show =
            [=](TGStrokeworks* env, const CaughtObjects& objects, TGPoint pointer) {
                *end = pointer;
                // Built from the same two points as the change in .act, so the preview shows what
                // the release will do.
                const auto restyle = AlongStroke(db, needle, press, pointer);
                for (const TGObjectSpec& object : ShownOf(objects))
                    ShowRestyled(db, env, object, restyle);
            },
        .act =
            [=](const CaughtObjects& objects) {
                const bool changed = Change(db, objects, AlongStroke(db, needle, press, *end));
                if (changed)
                    PlayNeedleSnd();
                return changed;
            },
        .byLine = true,
        .cursor = Fernworks::dragNeedle,
    };
}

/// Finds an object to compare others with. Objects in reference drawings don't count.
bool PickToCompare(PickInfoRec& pick, TGPoint point)
{
    return pick.PickAllObjDeep(point) && !IsReferenceObj(pick.Outermost());
}

bool ApplyToAllAlike(TGPtr<TGDB> db, const Needle& needle, TGPoint point)
{
    PickInfoRec pick(db);
    if (!PickToCompare(pick, point)) {
        PlayMissedPickSnd();
        return true;
    }
    // Works from a copy, because the source can be among the objects that change, and the rest
    // must still be compared with its old look.
    if (ChangeAlikeObjects(db, pick.TheObjS()->Copy(), LookOf(db, needle)))
        PlayNeedleSnd();
    return true;
}

void Show(TGPtr<TGDB> db, TGStrokeworks* env, const Needle& needle, ModKeys keys)
{
    const TGPoint point = db->UnsnappedPt();
    PickInfoRec pick(db);
    if (keys == kShiftOnly && PickToCompare(pick, point)) {
        const TGObject source = pick.TheObjS()->Copy();
        const Restyle restyle = RestyleAlike(LookOf(db, needle), source);
        // The preview searches only near the visible part of the drawing; the press itself has no
        // such limit.
        for (const TGObjectSpec& object : ShownOf(AlikeObjects(db, source, db->ViewRect())))
            ShowRestyled(db, env, object, restyle);
    } else if (keys == kOptionOnly && pick.PickAllObjDeep(point)) {
        // Alt changes no object, so the one whose look would be picked up is highlighted instead.
        DrawObj(db, env, pick.TheObjS(), kHiliteFillDraw);
    } else if (TGObjectSpec object;
               (keys == kNoModKeys || keys == kCommandOnly) && PickUnlockedObjS(db, point, object)) {
        ShowRestyled(db, env, object, AtPoint(db, needle, point));
    }
}

} // namespace

bool TakeUpLook(TGPtr<TGDB> db, const Needle& needle, TGPoint point)
{
    PickInfoRec pick(db);
    const TGPickboardItemRef item = CurrentTool();
    NeedleLook look = LookOf(db, needle);
    // The order matters: the pick must succeed before TakeFrom can read the picked object.
    if (!item || !pick.PickAllObjDeep(point) || !look.TakeFrom(pick.TheObjS())) {
        PlayMissedPickSnd();
        return true;
    }
    DoCursorsAndSipSound();
    if (!needle.isStyle)
        needle.results = look.results;
    item->TakeLook(look.attributes);
    SetCurrentAttributesForTool(db, item, true);
    // An object without a font, such as a line, leaves the text attributes as they were.
    if (look.results.HasFont)
        SetToolTextAttributes(db, TextTool(), look.text);
    return true;
}

void ShowRestyled(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& object, const Restyle& restyle)
{
    // Works on a copy, so the drawing stays as it is. If the look would change nothing, nothing is
    // drawn.
    TGObject changed = object.Copy();
    if (!restyle(changed))
        return;
    // Drawn first, with the old shape and a pen 2 wider: a pen of 1 gets a ground of 3, which
    // leaves a margin of 1 on each side.
    TGObject ground = object.Copy();
    ground.SetPenColor(kWhiteColor());
    ground.SetLineWidth(object.PenSize() + 2);
    DrawObj(db, env, ground, kFrameDraw);
    DrawObj(db, env, changed, kWeakFillFrameDraw);
}

bool PressNeedle(TGPtr<TGDB> db, const Needle& needle)
{
    const TGPoint press = db->UnsnappedPt();
    switch (GetModKeys()) {
    // Command alone acts like no key, here as in the preview.
    case kNoModKeys:
    case kCommandOnly:
        return CatchDraw(db, RulesOf(db, needle, press)).ToolDraw(press);
    case kOptionOnly:
        return TakeUpLook(db, needle, press);
    case kShiftOnly:
        return ApplyToAllAlike(db, needle, press);
    default:
        return false;
    }
}

void HoverNeedle(TGPtr<TGDB> db, bool active, const Needle& needle)
{
    TickleJob job(db, active);
    if (!active)
        return job.ClearDrawing();
    const ModKeys keys = GetModKeys();
    // Relies on the order of ModKeys: the keys that PressNeedle handles must not come after
    // kCommandOnly. SetNeedleToolCursor depends on this too.
    if (keys > kCommandOnly)
        return job.CleanUpDrawing();
    job.Show([&](TGStrokeworks* env) { Show(db, env, needle, keys); });
}

void SetNeedleToolCursor()
{
    const ModKeys keys = GetModKeys();
    if (keys <= kCommandOnly)
        Platform::SetCursor(keys == kOptionOnly  ? Fernworks::eyedropper()
                            : keys == kShiftOnly ? Fernworks::magicNeedle()
                                                 : Fernworks::needle());
    else
        SetBasicDrawingToolCursor();
}

void AddGroupMode(FWDialog& dialog, ToolModeRec& mode)
{
    // The callbacks refer to the record that Edit returns, not to a local copy, so that record
    // must last as long as the dialog. The numbers of the radio buttons are the mode values
    // themselves.
    ToolModeRec& edited = dialog.Edit(mode);
    dialog.radio(
        {"mGroupMode", "In groups:"}, {{"All objects", 1}, {"The object under the pointer", 0}},
        [&edited] { return int(edited.TheMode()); },
        [&edited](int chosen) { edited.SetMode(short(chosen)); });
}

void AddAttributeChoices(FWDialog& dialog, NeedleChoiceRec& choices)
{
    // The boxes get pointers into `choices`, so the record must outlive the dialog.
    dialog.Checks({"mPen", "Pen:"}, {{"Size", &choices.DoPenSize},
                                     {"Color", &choices.DoPenColor},
                                     {"Pattern", &choices.DoPenPattern},
                                     {"Opacity", &choices.DoPenAlpha}});
    dialog.Checks({"mLine", "Line:"}, {{"Dash", &choices.DoDashPattern}, {"Arrows", &choices.DoArrows}});
    dialog.Checks({"mFill", "Fill:"}, {{"Fill color", &choices.DoFillColor},
                                       {"Fill pattern", &choices.DoFillPattern},
                                       {"Fill opacity", &choices.DoFillAlpha},
                                       {"Hatch", &choices.DoHatch}});
}
