/*
 * Supplies the rules by which the Scale tool picks, previews and scales objects, whether one is
 * clicked or several are caught by a drag. Preview and result both pass the bounds from BoundsOf
 * to ScaleJob, so they use the same anchor. The callbacks build a new job when they run, so the
 * state of the Option key counts at that moment and not when the gesture began.
 */
#include "TessagramProTools/Scale/ScaleDraw.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Operations/TransformSelection.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/CoordinateDimensions.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Object/OwnPoints.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

/// Returns false if the job would change nothing. Beeps if its factor can't be used.
bool WouldChange(const ScaleJob& job)
{
    if (!job.IsUsable())
        BMU::TGSysBeep();
    // A factor of exactly 1 is usable but has no effect, so it is turned down without a beep.
    return job.IsUsable() && job.Factor() != 1;
}

/// Both halves of a dual dimension share one anchor. A dimension point stays on its point.
TGRect BoundsOf(const TGObjectSpec& object)
{
    // Without width or height, all nine anchors fall on the dimension point, so the chosen anchor
    // can't move it.
    if (IsDimensionPoint(*object))
        return TGRect(OwnPoints(*object).front(), 0, 0);
    TGRect bounds = object->Bounds();
    if (const TGObjectSpec other = OtherOfPair(object.List(), object))
        bounds |= other->Bounds();
    return bounds;
}

/// Returns false if there were no objects to change.
bool Scale(TGPtr<TGDB> db, const CaughtObjects& caught, const ScaleJob& job)
{
    const CaughtObjects objects = WithOtherHalves(caught);
    std::vector<TGRect> bounds;
    // All bounds are measured before the first change. Otherwise a half that is already scaled
    // would alter the common bounds, and its partner would scale around a different anchor.
    std::ranges::transform(objects, std::back_inserter(bounds), BoundsOf);
    // The number is an index into bounds, which has the same order as objects.
    return ChangeObjects(db, objects,
                         [&](TGObject& object, size_t number) { job.ScaleAnObject(object, bounds[number]); });
}

// Checks the factor before it touches the selection, so a click that would change nothing leaves
// the selection as it was.
bool ScaleClickedObject(TGPtr<TGDB> db, const TGObjectSpec& object, const ScaleJob& job)
{
    if (!WouldChange(job))
        return false;
    PlayPickSound();
    db->UnselectAll();
    const bool hasScaled = Scale(db, {object}, job);
    object->Select();
    ShowNewSelection(db);
    return hasScaled;
}

bool ScaleAll(TGPtr<TGDB> db, const CaughtObjects& objects, const ScaleJob& job)
{
    db->UnselectAll();
    if (objects.empty()) {
        PlayMissedPickSnd();
        return false;
    }
    if (!WouldChange(job))
        return false;
    Scale(db, objects, job);
    // This is the effective factor: an amount of 2 with Option held counts as 0.5 and plays the
    // down sound.
    job.Factor() >= 1 ? PlayUpCountSnd() : PlayDownCountSnd();
    return true;
}

} // namespace

void DrawScaled(TGPtr<TGDB> db, TGStrokeworks* env, const TGObjectSpec& object, const ScaleJob& job)
{
    if (!job.IsUsable())
        return;
    // Only the copy is scaled. The bounds still come from the original, because its list is needed
    // to find the other half of a pair.
    TGObject ghost = object->Copy();
    job.ScaleAnObject(ghost, BoundsOf(object));
    DrawObj(db, env, ghost, kStrongFrameDraw);
}

CatchRules ScaleRules(TGPtr<TGDB> db, const aScaleToolSet& settings)
{
    // Holds the settings by reference, so they must outlive the returned rules.
    const auto job = [&settings] { return ScaleJob(settings, OptionKeyIsDown()); };
    return {
        .pick = [=](TGPoint where, TGObjectSpec& found) { return PickUnlockedObjS(db, where, found); },
        .click = [=](const TGObjectSpec& object) { return ScaleClickedObject(db, object, job()); },
        .show =
            [=](TGStrokeworks* env, const CaughtObjects& objects, TGPoint) {
                ShowCaught(db, env, objects);
                for (const TGObjectSpec& object : ShownOf(objects))
                    DrawScaled(db, env, object, job());
            },
        .act = [=](const CaughtObjects& objects) { return ScaleAll(db, objects, job()); },
        .byLine = settings.FingerScaleByLine,
    };
}
