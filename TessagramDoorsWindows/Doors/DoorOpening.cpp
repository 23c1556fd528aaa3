/*
 * Keeps a door in step with the wall, the pointer and the live settings while it is being placed.
 * FitInto takes up a wall, TakeLiveSettings a change of settings, and both end in ResetDoorFlip,
 * which works out the clearances again. Pointer moves change only the position and hand in mFlip;
 * Objects then builds the door anew from mJob and mFlip.
 */
#include "TessagramDoorsWindows/Doors/DoorOpening.h"

#include "TessagramDoorsWindows/Walls/WallFace.h"
#include "TessagramPro/Runtime/ToolSounds.h"

DoorOpening::DoorOpening(TGPtr<TGDB> db, const aDoorSet& settings, const aSmartLayer& layer)
    : WallOpening(db, layer)
{
    mJob.Set(db, settings);
}

bool DoorOpening::FitInto(const WallFace& first, const WallFace& second)
{
    // Refuses before anything is changed, so a rejected wall leaves the previous one in place.
    if (!CanUseForDoor(first.leg, second.leg))
        return false;
    // The new record starts with FlipRt off, and it must exist before its thickness is passed to
    // the job.
    InitDoorFlip(first.leg, second.leg);
    mJob.SetWall(mFlip.Thickness(), first.pick.TheObjS());
    // Kept so that new settings can be tested against the same wall later.
    mWidestCut = WidestCut(mDB, first, second);
    ResetDoorFlip();
    return true;
}

void DoorOpening::ResetDoorFlip()
{
    mFlip.SetClearance(mJob.Span(), mJob.Settings().FromWall, mJob.Inch());
    // Allows a quarter inch of excess: a 36.25-inch door still counts as fitting a 36-inch cut.
    mJob.SetCanBeCut(mJob.Span() <= mWidestCut + mJob.Inch() / 4);
}

bool DoorOpening::CanUseForDoor(const TGLine& first, const TGLine& second) const
{
    return CanUseAsWall(first, second) && FitsThePage();
}

bool DoorOpening::FitsThePage() const
{
    return ::FitsThePage(mDB, mJob.Span(), u"The door will be too large for the page."_qs);
}

bool DoorOpening::TakeLiveSettings()
{
    mLayer = gDoorOptions;
    mJob.Set(mDB, gDoorSet);
    // Needed after each change of the span or the distance from the wall's end. The new settings
    // stay in effect even if the result is false.
    ResetDoorFlip();
    return FitsThePage();
}

void DoorOpening::SetOurPts(TGPoint pointer, bool free)
{
    const double position = mFlip.Along(pointer);
    if (!free)
        ChooseHand(position);
    mFlip.MoveTo(free ? Freed(position) : mFlip.Clamped(position), pointer);
}

void DoorOpening::ChooseHand(double position)
{
    if (!Single() || !mFlip.HasRoom())
        return;
    // Between the two limits the hand stays as it is, so small movements there don't flip the door
    // back and forth.
    if (mFlip.FlipRt ? position < mFlip.OverlapLow() : position > mFlip.OverlapHigh()) {
        Flip();
        PlayTapSnd();
    }
}

/// In a wall that is too short, the door can be moved freely without Shift. There, Shift keeps it at its
/// minimum distance from one end of the wall, whichever is closer to the pointer.
double DoorOpening::Freed(double position) const
{
    if (mFlip.HasRoom())
        return position;
    const double low = mFlip.LowStop(), high = mFlip.HighStop();
    return std::abs(position - low) < std::abs(position - high) ? low : high;
}

TGObjectList DoorOpening::Objects() const
{
    TGObjectList objects;
    mJob.GetDoorStuff(mFlip, objects);
    return objects;
}
