#pragma once

#include "TessagramDoorsWindows/Doors/DoorJob.h"
#include "TessagramDoorsWindows/Walls/WallOpening.h"

/// A door while it is being placed in a wall. It swings toward the pointer. A single leaf has its hinge at
/// the end of the wall that the pointer was last moved beyond.
class DoorOpening : public WallOpening
{
public:
    DoorOpening(TGPtr<TGDB> db, const aDoorSet& settings, const aSmartLayer& layer);

    bool FitInto(const WallFace& first, const WallFace& second) override;
    bool TakeLiveSettings() override;
    void Follow(TGPoint pointer, bool free) override { SetOurPts(pointer, free); }
    void Flip() override { mFlip.FlipRt = !mFlip.FlipRt; }
    TGObjectList Objects() const override;
    bool TrimsWall() const override { return mJob.TrimsWall(); }

    bool Single() const { return mJob.Single(); }

private:
    bool FitsThePage() const;
    bool CanUseForDoor(const TGLine& first, const TGLine& second) const;
    void InitDoorFlip(const TGLine& first, const TGLine& second) { mFlip = DoorFlipRec(first, second); }
    void ResetDoorFlip();
    void SetOurPts(TGPoint pointer, bool free);
    void ChooseHand(double position);
    double Freed(double position) const;

    DoorJob mJob;
    DoorFlipRec mFlip;
};
