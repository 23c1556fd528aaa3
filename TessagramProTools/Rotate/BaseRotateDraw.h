#pragma once

#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/SelectionTools.h"
#include "TessagramPro/Tools/Arcs/ArcSetter.h"
#include "TessagramPro/Typing/CoupledEdits.h"
#include "TessagramProTools/Rotate/BaseRotationJob.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

struct aRotModeRec;

/// The gesture of all tools that turn the selection: the apex, a first ray from it, and the sweep from that
/// ray. A tool says with its job what the sweep does. Sweeps count clockwise; all that the user sees and
/// types counts the other way.
class BaseRotateDraw : public BaseTool
{
public:
    /// The mode is null for a tool whose apex cannot be locked.
    BaseRotateDraw(TGPtr<TGDB> db, aRotModeRec* mode) : BaseTool(db), mMode(mode) {}

    /// The click is the apex; or, when that is locked, the end of the first ray.
    bool ToolDraw(TGPoint click) override;
    /// By the sweep of the circular arc at that point, about its centre. References stay as they are.
    bool RotateToMatch(TGPoint click);

protected:
    /// For the apex and the sweep of the moment.
    virtual std::unique_ptr<BaseRotationJob> MakeJob() const = 0;
    /// The objects that the gesture works on.
    virtual TGObjectTestFunction Objects() const { return SelectedUnlockedNonRefObjs; }

    virtual void NewObjMouse3() { mLoop.NewTGMouseS(mShift, mCurPt); }
    virtual void RestrictPt3(TGPoint& point);
    /// Gets the angle from the first ray to the pointer.
    virtual void RoundOffAngle(double&) const {}
    /// One frame of the sweep.
    virtual void DrawOurObject();
    virtual void ShowOurTip(TGStrokeworks* env) const;

    // The edit bar during the sweep
    virtual void SetUpOurObjInfo(FernCompleteCircleEdit& edit, const QString& title) const;
    virtual void ShowAngleOrNbr(FernCompleteCircleEdit& edit, double angle) const;
    virtual bool EditAngleOrNbr(FernCompleteCircleEdit& edit, double& angle) const;

    // The pieces of the gesture, for a tool that has a sweep of its own.

    /// From the press on the apex to the end of the first ray; false when there is none.
    bool TrackFirstRay(TGPoint click, FernEdit& edit);
    /// Sets mArc on the first ray, with no sweep.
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

/// The press procedure of such a tool, which is made of the drawing and the arguments.
template <std::derived_from<BaseRotateDraw> Draw>
bool PressWithRotationTool(TGPtr<TGDB> db, TGPoint click, const auto&... arguments)
{
    return PressWithSelectionTool(
        db, {.plain = [&] { return Draw(db, arguments...).ToolDraw(click); },
             .withOption = [&] { return Draw(db, arguments...).RotateToMatch(db->UnsnappedPt()); }});
}
