/*
 * Runs the Stretch gesture in two stages: the first ray fixes the center and the reference point,
 * then a loop follows the current point until the user ends or cancels it. Each pass draws the
 * last state, reads the pointer, restricts the point and updates the arc. The job made from these
 * points supplies both the ghosts and the final change.
 */
#include "TessagramProTools/Stretch/ScaleRotateDraw.h"

#include "BMUtilities/NumberStrings.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ScopeSavers.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "TessagramProTools/Stretch/ScaleRotateJob.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

bool ScaleRotateDraw::ToolDraw(TGPoint click)
{
    const ScaleTextSaver withText;
    FernEditScale edit(mDB);
    if (!TrackFirstRay(click, edit))
        return false;
    SetUpScaleInfo(edit);
    ArcSetter setter = BeginSweep();
    if (TrackNextPoint([&] { return ScaleStep(edit, setter); }) != Ending::cancelled)
        PlaceOurObject();
    return !mWorking;
}

// The job takes a snapshot of the points, the sweep and the copy flag, so a new one is needed
// after each of them changes.
std::unique_ptr<BaseRotationJob> ScaleRotateDraw::MakeJob() const
{
    return std::make_unique<ScaleRotateJob>(mDB, Sweep(), mSettings, mApex, mFirstPt, mCurPt, mCopies);
}

BaseTool::Typing ScaleRotateDraw::ScaleStep(FernEditScale& edit, ArcSetter& setter)
{
    mLoop.Scroll();
    SetOurCursor();
    DrawOurObject();
    ShowScaleInfo(edit);

    NewObjMouse3();
    RestrictPt3(mCurPt);
    const Typing typing = TypeOnTab([&] {
        // A hand is never exactly on the ray, and a typed size alone must not rotate anything.
        const double away = TGLine(mApex, mFirstPt).Distance(mDB->UnsnappedPt());
        // The distance is multiplied by the zoom to compare it on the screen: 2 units away at zoom
        // 3 counts as 6. Within the tolerance, the point is put on the ray before the typed values
        // are applied.
        if (away * mDB->Zoom() <= TGUserDefaults::SmartClickTolerance())
            mCurPt = FernPerpendicularPt(mCurPt, mApex, mFirstPt);
        return edit.EditScale(mApex, mFirstPt, mCurPt);
    });
    setter.SetTheArc(mCurPt, mArc);
    return typing;
}

void ScaleRotateDraw::NewObjMouse3()
{
    bool option = false;
    mLoop.NewTGMouseOSNoToggle(option, mShift, mCurPt);
    // Pens are scaled in place, so Alt makes no copy then.
    mCopies = option && mSettings.ScaleWhat != kScalePens;
}

void ScaleRotateDraw::RestrictPt3(TGPoint& point)
{
    // Relies on mShift, which NewObjMouse3 has to read first.
    if (!LeavesTheRay())
        point = FernPerpendicularPt(point, mApex, mFirstPt);
}

// What the user sees

void ScaleRotateDraw::SetOurCursor() const
{
    Platform::SetCursor(mCopies ? Fernworks::greenSmallPlusCsr() : Fernworks::smallPlusCsr());
}

void ScaleRotateDraw::DrawOurObject()
{
    mBuffer.Show([this](TGStrokeworks* env) {
        if (LeavesTheRay())
            DrawAGuideline(env, mApex, mFirstPt);
        DrawAGuideline(env, mApex, mCurPt);
        DrawGhosts(env);
    });
}

void ScaleRotateDraw::SetUpScaleInfo(FernEditScale& edit) const
{
    const QString title = GetTessagramProLocalizedCStr255(u"Edit - Scale %"_qs);
    if (mSettings.Rotates())
        edit.SetUpScaleLengthAngle(title);
    else if (mSettings.ScaleWhat == kScalePens)
        edit.SetUpScale(title);
    else
        edit.SetUpScaleLength(title);
}

void ScaleRotateDraw::ShowScaleInfo(FernEditScale& edit) const
{
    const double length = LineLength(mApex, mCurPt);
    // The reference distance is 100 percent: with the reference 40 from the center and the pointer
    // at 60, this shows 150.
    const QString percent = NumToString(100 * length / LineLength(mApex, mFirstPt));
    if (mSettings.ScaleWhat == kScalePens)
        ShowLocRec(mDB, kShowCustom, percent, kPercentSuffix);
    else
        ShowLocRec(mDB, kShowCustom, kShowLength, percent, UnitsToString(edit.GetUnits(), length),
                   kPercentSuffix);
    edit.ShowScale(mApex, mFirstPt, mCurPt);
}
