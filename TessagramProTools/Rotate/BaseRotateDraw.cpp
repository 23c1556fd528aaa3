#include "TessagramProTools/Rotate/BaseRotateDraw.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolModeRec.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "TessagramPro/Typing/TypedGeometry.h"
#include "TessagramProTools/Rotate/RotateSettings.h"

namespace {

constexpr double kShowMatchedArc = 6; // ticks

QString SweepTitle()
{
    return GetTessagramProLocalizedCStr255(u"Edit-Rotation"_qs);
}

/// Whether it is an arc of a circle.
bool GoodObject(const TGObject& object, TGPoint& centre)
{
    double radius = 0;
    return object.ObjectType() == TGObjectType::arc && IsCircle(object.UnRtRect(), centre, radius);
}

} // namespace

bool BaseRotateDraw::ToolDraw(TGPoint click)
{
    ApexIsLocked() ? ApexToolDraw(click) : FreeToolDraw(click);
    if (mShift && mMode)
        ResetAllToolModes();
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
    if (!TrackSweep([&] { return SweepStep(edit, setter); }))
        return;
    PlaceOurObject();
    if (mMode)
        mMode->ApexPt = mApex;
}

void BaseRotateDraw::ApexToolDraw(TGPoint click)
{
    SetUpTool(mDB, click, mFirstPt, mCurPt, mShift);
    mApex = mMode->ApexPt;
    FernCompleteCircleEdit edit(mDB);
    SetUpOurObjInfo(edit, SweepTitle());
    ArcSetter setter = BeginSweep();
    const Ending ending =
        TrackTwoPhases(click, mFirstPt, mCurPt, [&](Phase) { return SweepStep(edit, setter); });
    if (ending == Ending::typed || (ending == Ending::pointed && mFirstPt != mApex))
        PlaceOurObject();
}

bool BaseRotateDraw::RotateToMatch(TGPoint click)
{
    PickInfoRec pick(mDB);
    if (!pick.PickAllObjDeep(click) || !GoodObject(*pick.TheObjS(), mApex))
        return false;
    mArc = pick.TheObjS()->Copy();
    PlayPickSound();
    mBuffer.Show([&](TGStrokeworks* env) {
        DrawObj(mDB, env, mArc, kHiliteDraw);
        PaintHandlesFW(env, pick.TheObjS());
    });
    DelayTillMouseUp(kShowMatchedArc);
    mWorking = !(mDB && MakeJob()->Transform(SelectedUnlockedNonRefObjs));
    return !mWorking;
}

void BaseRotateDraw::PlaceOurObject()
{
    mGhosts.reset();
    if (MakeJob()->Transform(Objects()))
        mWorking = false;
}

// The first ray

bool BaseRotateDraw::TrackFirstRay(TGPoint click, FernEdit& edit)
{
    SetUpTool(mDB, click, mApex, mFirstPt, mShift);
    edit.SetUpAngle(GetTessagramProLocalizedCStr255(u"Edit-Angle"_qs));
    const Ending ending = TrackTwoPhases(click, mApex, mFirstPt, [&](Phase) {
        mLoop.Scroll();
        Platform::SetCursor(Fernworks::smallPlusCsr());
        mBuffer.Show([&](TGStrokeworks* env) { DrawAGuideline(env, mApex, mFirstPt); });
        // Without a direction yet, the ray that is offered runs to the right.
        const auto offered = [&] { return mFirstPt == mApex ? 0 : GetAngle(mApex, mFirstPt); };
        ShowAngleOnly(edit, offered());
        mLoop.NewTGMouseS(mShift, mFirstPt);
        if (mShift && mDB)
            mDB->Restrict(mApex, mFirstPt);
        return TypeOnTab([&] {
            constexpr double kAnyLength = 100;
            if (mFirstPt == mApex)
                mFirstPt = RadialPt(mApex, offered(), kAnyLength);
            return EditAnglePts(edit, mApex, mFirstPt, mFirstPt);
        });
    });
    return (ending == Ending::pointed || ending == Ending::typed) && mFirstPt != mApex;
}

// The sweep

ArcSetter BaseRotateDraw::BeginSweep()
{
    mCurPt = mFirstPt;
    mArc = TGObject(TGObjectType::arc);
    return {mApex, mFirstPt, mCurPt, mArc};
}

bool BaseRotateDraw::TrackSweep(const std::function<Typing()>& step)
{
    Typing typing = Typing::none;
    bool byKey = false;
    do {
        mLoop.CallZoomer();
        typing = step();
    } while (mLoop.MouseDown(byKey));
    return !byKey && typing != Typing::cancelled;
}

BaseTool::Typing BaseRotateDraw::SweepStep(FernCompleteCircleEdit& edit, ArcSetter& setter)
{
    mLoop.Scroll();
    Platform::SetCursor(Fernworks::smallPlusCsr());
    DrawOurObject();
    ShowAngleOrNbr(edit, ShownAngle());

    NewObjMouse3();
    ApexIsLocked() ? BaseRotateDraw::RestrictPt3(mCurPt) : RestrictPt3(mCurPt);
    double delta = setter.GetArcDeltaAngle(mCurPt, mArc);
    RoundOffAngle(delta);
    SetArcAngle(setter.CalcArcAngle(delta), mArc);

    return TypeOnTab([&] {
        double angle = ShownAngle();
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
    edit.SetUpAngle(title);
}

void BaseRotateDraw::ShowAngleOrNbr(FernCompleteCircleEdit& edit, double angle) const
{
    ShowAngleOnly(edit, angle);
}

bool BaseRotateDraw::EditAngleOrNbr(FernCompleteCircleEdit& edit, double& angle) const
{
    return edit.EditAngle(angle);
}
