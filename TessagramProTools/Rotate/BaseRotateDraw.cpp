/*
 * Tracks a rotation with the mouse or by typing, and hands the result to a job. With a free apex,
 * the user first draws a ray from the center and then sweeps; with a locked one, the sweep starts
 * from the press. Both ways run SweepStep, which keeps the current angle in mArc. Ghosts, tips and
 * the job read it from there through Sweep. Derived classes supply the job and can replace the
 * rounding, the tip and the typing. BeginSweep needs mApex and mFirstPt to be set.
 */
#include "TessagramProTools/Rotate/BaseRotateDraw.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Operations/TransformSelection.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "TessagramProTools/Rotate/RotateSettings.h"

namespace {

QString SweepTitle()
{
    return GetTessagramProLocalizedCStr255(u"Edit - Rotation"_qs);
}

} // namespace

bool BaseRotateDraw::ToolDraw(TGPoint click)
{
    ApexIsLocked() ? ApexToolDraw(click) : FreeToolDraw(click);
    // mWorking is cleared when a job succeeds, so a cancelled or failed rotation returns false.
    return !mWorking;
}

bool BaseRotateDraw::ApexIsLocked() const
{
    return mMode && mMode->LockApexPt;
}

void BaseRotateDraw::FreeToolDraw(TGPoint click)
{
    FernCompleteCircleEdit edit(mDB);
    if (!TrackFirstRay(click, edit))
        return;
    SetUpOurObjInfo(edit, SweepTitle());
    ArcSetter setter = BeginSweep();
    if (TrackNextPoint([&] { return SweepStep(edit, setter); }) == Ending::cancelled)
        return;
    PlaceOurObject();
    // The center is remembered although it isn't locked, so that locking it later offers the last
    // one used.
    if (mMode)
        mMode->ApexPt = mApex;
}

void BaseRotateDraw::ApexToolDraw(TGPoint click)
{
    SetUpTool(mDB, click, mFirstPt, mCurPt, mShift);
    // Must come before BeginSweep, which gives the apex to the setter.
    mApex = mMode->ApexPt;
    FernCompleteCircleEdit edit(mDB);
    SetUpOurObjInfo(edit, SweepTitle());
    ArcSetter setter = BeginSweep();
    const Ending ending =
        TrackTwoPhases(click, mFirstPt, mCurPt, [&](Phase) { return SweepStep(edit, setter); });
    // A ray that ends on the apex has no direction, so pointing there places nothing. A typed
    // angle doesn't need the ray.
    if (ending == Ending::typed || (ending == Ending::pointed && mFirstPt != mApex))
        PlaceOurObject();
}

bool BaseRotateDraw::RotateToMatch(TGPoint click)
{
    // The angle comes from an arc in the drawing: the pick fills mApex and mArc, and the job then
    // reads them as if they had been swept.
    if (!PickCircularArc(click, kHiliteDraw, mApex, mArc))
        return false;
    SayWhichReferencesStay(mDB, SelectedUnlockedNonRefObjs);
    mWorking = !MakeJob()->Transform(SelectedUnlockedNonRefObjs);
    return !mWorking;
}

void BaseRotateDraw::PlaceOurObject()
{
    // The ghosts were made from the objects before the rotation, so they are dropped first.
    mGhosts.reset();
    SayWhichReferencesStay(mDB, Objects());
    if (MakeJob()->Transform(Objects()))
        mWorking = false;
}

// The first ray

bool BaseRotateDraw::TrackFirstRay(TGPoint click, FernEdit& edit)
{
    const Ending ending = TrackRay(click, edit, mApex, mFirstPt, mShift);
    return (ending == Ending::pointed || ending == Ending::typed) && mFirstPt != mApex;
}

// The sweep

ArcSetter BaseRotateDraw::BeginSweep()
{
    // The sweep starts on the first ray with an empty arc, so nothing is left of an earlier angle.
    mCurPt = mFirstPt;
    mArc = TGObject(TGObjectType::arc);
    return {mApex, mFirstPt, mCurPt, mArc};
}

BaseTool::Typing BaseRotateDraw::SweepStep(FernCompleteCircleEdit& edit, ArcSetter& setter)
{
    mLoop.Scroll();
    Platform::SetCursor(Fernworks::smallPlusCsr());
    // Each pass first shows the state of the previous one, then reads the pointer and updates the
    // arc.
    DrawOurObject();
    ShowAngleOrNbr(edit, ShownAngle());

    NewObjMouse3();
    // With a locked apex, the version of this class is called by name, which passes over an
    // override in a derived class.
    ApexIsLocked() ? BaseRotateDraw::RestrictPt3(mCurPt) : RestrictPt3(mCurPt);
    double delta = setter.GetArcDeltaAngle(mCurPt, mArc);
    // Rounding comes before the angle is stored, so ghosts and tip show the snapped value, not the
    // raw one.
    RoundOffAngle(delta);
    SetArcAngle(setter.CalcArcAngle(delta), mArc);

    return TypeOnTab([&] {
        double angle = ShownAngle();
        edit.FollowNextEdit([&] {
            // The user's angle has the opposite sign of the arc: 30 typed is stored as −30. The
            // arc is set during typing for the preview, and once more when the edit ends.
            SetArcAngle(-angle, mArc);
            DrawOurObject();
        });
        const bool accepted = EditAngleOrNbr(edit, angle);
        SetArcAngle(-angle, mArc);
        return accepted;
    });
}

void BaseRotateDraw::RestrictPt3(TGPoint& point)
{
    if (mShift && mDB)
        mDB->Restrict(mApex, point);
}

double BaseRotateDraw::Sweep() const
{
    return GetArcAngle(mArc);
}

double BaseRotateDraw::ShownAngle() const
{
    return Sweep() == 0 ? 0 : -Sweep(); // never −0
}

// What the user sees

void BaseRotateDraw::DrawOurObject()
{
    mBuffer.Show([&](TGStrokeworks* env) {
        DrawAGuideline(env, mApex, mFirstPt);
        DrawAGuideline(env, mApex, mCurPt);
        DrawGhosts(env);
        DrawProtractor(env, mApex, mFirstPt, mCurPt, mArc);
        ShowOurTip(env);
    });
}

void BaseRotateDraw::DrawGhosts(TGStrokeworks* env)
{
    // The ghosts are made at the first drawing and kept for the later ones. The job is made anew
    // each time, because its angle changes with the pointer.
    if (!mGhosts)
        mGhosts.emplace(mDB, Objects());
    MakeJob()->DrawGhosts(env, *mGhosts);
}

void BaseRotateDraw::ShowOurTip(TGStrokeworks* env) const
{
    ShowAngleTipInfo(env, mApex, mCurPt, ShownAngle());
}

void BaseRotateDraw::SetUpOurObjInfo(FernCompleteCircleEdit& edit, const QString& title) const
{
    edit.SetUpAngle(title, FernAngle::turn);
}

void BaseRotateDraw::ShowAngleOrNbr(FernCompleteCircleEdit& edit, double angle) const
{
    ShowAngleOnly(edit, angle);
}

bool BaseRotateDraw::EditAngleOrNbr(FernCompleteCircleEdit& edit, double& angle) const
{
    return edit.EditAngle(angle);
}
