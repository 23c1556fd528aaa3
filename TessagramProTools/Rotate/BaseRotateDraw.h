#pragma once

#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/SelectionTools.h"
#include "TessagramPro/Tools/Arcs/ArcSetter.h"
#include "TessagramPro/Typing/CoupledEdits.h"
#include "TessagramProTools/Rotate/BaseRotationJob.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

struct aRotModeRec;

/// The gesture of all tools that rotate the selection: an apex, a first ray from it, and the sweep from that
/// ray. The job of each tool defines what the sweep does. Sweeps are clockwise; all angles that the user sees
/// and types are counterclockwise.
class BaseRotateDraw : public BaseTool
{
public:
    /// `mode` is null for a tool whose apex can't be locked.
    BaseRotateDraw(TGPtr<TGDB> db, aRotModeRec* mode) : BaseTool(db), mMode(mode) {}

    /// The click is the apex or, if that is locked, the end of the first ray.
    bool ToolDraw(TGPoint click) override;
    /// Rotates by the sweep of the circular arc at this point, around its center. References stay unchanged.
    bool RotateToMatch(TGPoint click);

protected:
    /// Returns the job for the current apex and sweep.
    virtual std::unique_ptr<BaseRotationJob> MakeJob() const = 0;
    /// The objects that the gesture works on.
    virtual TGObjectTestFunction Objects() const { return SelectedUnlockedNonRefObjs; }

    virtual void NewObjMouse3() { mLoop.NewTGMouseS(mShift, mCurPt); }
    virtual void RestrictPt3(TGPoint& point);
    /// Adjusts the angle from the first ray to the pointer.
    virtual void RoundOffAngle(double&) const {}
    /// Draws the feedback for the current sweep.
    virtual void DrawOurObject();
    virtual void ShowOurTip(TGStrokeworks* env) const;

    // The edit bar during the sweep
    virtual void SetUpOurObjInfo(FernCompleteCircleEdit& edit, const QString& title) const;
    virtual void ShowAngleOrNbr(FernCompleteCircleEdit& edit, double angle) const;
    virtual bool EditAngleOrNbr(FernCompleteCircleEdit& edit, double& angle) const;

    // Parts of the gesture, for a tool that has a sweep of its own.

    /// Runs from the press on the apex to the end of the first ray. Returns false if there is none.
    bool TrackFirstRay(TGPoint click, FernEdit& edit);
    /// Places mArc on the first ray, without a sweep.
    ArcSetter BeginSweep();
    void DrawGhosts(TGStrokeworks* env);
    void PlaceOurObject();

    double Sweep() const;
    double ShownAngle() const;

    TGObject mArc;
    TGPoint mApex;
    TGPoint mFirstPt; ///< the end of the first ray
    TGPoint mCurPt;
    bool mShift = false;

private:
    void FreeToolDraw(TGPoint click);
    void ApexToolDraw(TGPoint click);
    Typing SweepStep(FernCompleteCircleEdit& edit, ArcSetter& setter);
    bool ApexIsLocked() const;

    aRotModeRec* mMode;
    std::optional<SelectionGhosts> mGhosts;
};

/// Handles a press with such a tool. `Draw` is constructed from the drawing and the arguments.
template <std::derived_from<BaseRotateDraw> Draw>
bool PressWithRotationTool(TGPtr<TGDB> db, TGPoint click, const auto&... arguments)
{
    return PressWithSelectionTool(
        db, {.plain = [&] { return Draw(db, arguments...).ToolDraw(click); },
             .withOption = [&] { return Draw(db, arguments...).RotateToMatch(db->UnsnappedPt()); }});
}
