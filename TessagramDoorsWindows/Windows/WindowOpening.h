#pragma once

#include "TessagramDoorsWindows/Walls/WallOpening.h"
#include "TessagramDoorsWindows/Windows/WindowJob.h"

/// A window while it is being placed in a wall, at the face toward the pointer. A window with a fixed width
/// follows the pointer. An interactive window fills the wall, and gets more panes the closer the pointer is
/// to an end.
class WindowOpening : public WallOpening
{
public:
    WindowOpening(TGPtr<TGDB> db, const aWindSet& settings, const aSmartLayer& layer);

    bool FitInto(const WallFace& first, const WallFace& second) override;
    bool TakeLiveSettings() override;
    void Follow(TGPoint pointer, bool free) override { SetOurWindPts(pointer, free); }
    void Flip() override { mFlip.SillFlipped = !mFlip.SillFlipped; }
    TGObjectList Objects() const override;
    bool TrimsWall() const override { return mJob.TrimsWall(); }
    /// An interactive window that is as long as both lines of the wall uses them as its faces.
    bool CutsWall() const override;
    void ShowInfo(TGPoint pointer) const override;

    /// Lengths are on paper.
    const aWindSet& Settings() const { return mJob.Settings(); }

private:
    bool CanUseForWindow(const TGLine& first, const TGLine& second) const;
    bool CanStand(const WindowJob& job, const WindFlipRec& wall) const;
    void InitWindFlip(const TGLine& first, const TGLine& second) { mFlip = WindFlipRec(first, second); }
    void ResetWindFlip();
    void SetOurWindPts(TGPoint pointer, bool free);
    short PanesAskedAt(double position) const;
    void ShowStoreFrontInfo() const;

    WindowJob mJob;
    WindFlipRec mFlip;
    double mLongerFace = 0; ///< length of the longer line of the wall
};
