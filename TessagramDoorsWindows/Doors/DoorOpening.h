#pragma once

#include "TessagramDoorsWindows/Doors/DoorJob.h"
#include "TessagramDoorsWindows/Walls/WallOpening.h"

/// A door on its way into a wall. It swings towards the pointer, and a single leaf is hinged at the end of
/// the wall that the pointer has last gone beyond.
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
