#include "TessagramProTools/Scale/ScaleDraw.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Operations/TransformSelection.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

/// False when the job would leave all as it is; with a beep when its factor cannot be used.
bool WouldChange(const ScaleJob& job)
{
    if (!job.IsUsable())
        BMU::TGSysBeep();
    return job.IsUsable() && job.Factor() != 1;
}

bool ScaleClickedObject(TGPtr<TGDB> db, const TGObjectSpec& object, const ScaleJob& job)
{
    if (!WouldChange(job))
        return false;
    PlayPickSound();
    db->UnselectAll();
    return ChangeObjects(db, {object}, [&](TGObject& scaled, size_t) {
        job.ScaleAnObject(scaled);
        scaled.Select();
    });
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
    ChangeObjects(db, objects, [&](TGObject& object, size_t) { job.ScaleAnObject(object); });
    job.Factor() >= 1 ? PlayUpCountSnd() : PlayDownCountSnd();
    return true;
}

} // namespace

void DrawScaled(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& object, const ScaleJob& job)
{
    if (!job.IsUsable())
        return;
    TGObject ghost = object.Copy();
    job.ScaleAnObject(ghost);
    DrawObj(db, env, ghost, kStrongFrameDraw);
}

CatchRules ScaleRules(TGPtr<TGDB> db, const aScaleToolSet& settings)
{
    const auto job = [&settings] { return ScaleJob(settings, OptionKeyIsDown()); };
    return {
        .pick = [=](TGPoint where, TGObjectSpec& found) { return PickUnlockedObjS(db, where, found); },
        .click = [=](const TGObjectSpec& object) { return ScaleClickedObject(db, object, job()); },
        .show =
            [=](TGStrokeworks* env, const CaughtObjects& objects, TGPoint) {
                ShowCaught(db, env, objects);
                for (const TGObjectSpec& object : ShownOf(objects))
                    DrawScaled(db, env, *object, job());
            },
        .act = [=](const CaughtObjects& objects) { return ScaleAll(db, objects, job()); },
        .byLine = settings.FingerScaleByLine,
    };
}
