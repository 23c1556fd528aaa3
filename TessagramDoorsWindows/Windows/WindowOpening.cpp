/*
 * Places one window in a wall. FitInto checks a pair of wall lines and prepares the job and the
 * flip record, Follow then moves the window or recalculates its panes as the pointer moves, and
 * Objects builds the result from both. The job holds settings and scale, while the flip record
 * holds position, panes and sill side, so they must be brought up to date together.
 */
#include "TessagramDoorsWindows/Windows/WindowOpening.h"

#include "TessagramDoorsWindows/Walls/WallFace.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Text/UnitText.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Dimensions/LengthText.h"

namespace {

/// Whether the frame leaves room for glass. If not, a message says so.
bool CanBeGlazed(const WindowJob& job, const WindFlipRec& wall)
{
    if (job.LeavesRoomForGlass(job.Span(wall)))
        return true;
    PlayMissedPickSnd();
    SayUntilNextPress(u"The frame leaves no room for glass: make the window wider"_qs);
    return false;
}

} // namespace

WindowOpening::WindowOpening(TGPtr<TGDB> db, const aWindSet& settings, const aSmartLayer& layer)
    : WallOpening(db, layer)
{
    mJob.Set(db, settings);
}

bool WindowOpening::FitInto(const WallFace& first, const WallFace& second)
{
    // A rejected pair of lines leaves the earlier wall in place.
    if (!CanUseForWindow(first.leg, second.leg))
        return false;
    // Replaces the whole record, so panes and a flipped sill return to their defaults. It comes
    // first because the thickness is read from it, and ResetWindFlip comes last because it needs
    // the widest cut.
    InitWindFlip(first.leg, second.leg);
    mJob.SetWall(mFlip.Thickness(), first.pick.TheObjS());
    mWidestCut = WidestCut(mDB, first, second);
    mLongerFace = std::max(first.leg.Length(), second.leg.Length());
    ResetWindFlip();
    return true;
}

void WindowOpening::ResetWindFlip()
{
    mFlip.SetClearance(Settings().WindWide, Settings().FromWall, mJob.Inch());
    // A window wider than the widest cut by more than a quarter inch can't be cut in. TrimsWall
    // then becomes false, even if the setting is on.
    mJob.SetCanBeCut(mJob.Span(mFlip) <= mWidestCut + mJob.Inch() / 4);
}

bool WindowOpening::CutsWall() const
{
    // Compares with the longer line: if only the shorter one is filled, the other still has to be
    // cut.
    const bool fillsWall = Settings().Intrctive && mLongerFace <= mJob.Span(mFlip) + mJob.Inch() / 4;
    return TrimsWall() && !fillsWall;
}

bool WindowOpening::CanUseForWindow(const TGLine& first, const TGLine& second) const
{
    return CanUseAsWall(first, second) && CanStand(mJob, {first, second});
}

bool WindowOpening::CanStand(const WindowJob& job, const WindFlipRec& wall) const
{
    const aWindSet& settings = job.Settings();
    // The glass test comes first. The page test is skipped for an interactive window, whose width
    // comes from the wall.
    return CanBeGlazed(job, wall) &&
           (settings.Intrctive ||
            FitsThePage(mDB, settings.WindWide, u"The window will be too large for the page."_qs));
}

bool WindowOpening::TakeLiveSettings()
{
    // Tries the settings on a copy that keeps the wall. If they don't fit, the window and its
    // layer are unchanged.
    WindowJob changed = mJob;
    changed.Set(mDB, gWindSet);
    if (!CanStand(changed, mFlip))
        return false;
    mLayer = gWindOptions;
    mJob = changed;
    ResetWindFlip();
    return true;
}

void WindowOpening::SetOurWindPts(TGPoint pointer, bool free)
{
    const double position = mFlip.Along(pointer);
    // Free movement ignores the minimum distance from the ends of the wall.
    if (!Settings().Intrctive)
        return mFlip.MoveTo(free ? position : mFlip.Clamped(position), pointer);

    // The pointer's position along the wall sets the panes, not the place, which is the middle of
    // the stretch where both lines overlap.
    mFlip.MoveTo(HalfWay(mFlip.OverlapLow(), mFlip.OverlapHigh()), pointer);
    mFlip.PaneCount = PanesAskedAt(position);
    // Reduces the number asked for to what fits, and sets the matching width.
    mJob.CalcPanes(mFlip.OverlapLength(), mFlip.PaneCount, mFlip.PaneWidth);
}

/// Returns one pane in the middle and beyond the ends, three at a quarter, and seven at an eighth of the
/// length.
short WindowOpening::PanesAskedAt(double position) const
{
    constexpr double kMostAsked = 1000;
    // Zero or less means the pointer is at or beyond an end, which would make the division
    // meaningless. Very close to an end the quotient grows without limit, so it is held to 1000
    // before the conversion to short.
    const double fromEnd = std::min(position - mFlip.OverlapLow(), mFlip.OverlapHigh() - position);
    return fromEnd > 0 ? short(std::clamp(mFlip.OverlapLength() / fromEnd - 1, 1.0, kMostAsked)) : short(1);
}

TGObjectList WindowOpening::Objects() const
{
    TGObjectList objects;
    mJob.GetWindStuff(mFlip, objects);
    return objects;
}

void WindowOpening::ShowInfo(TGPoint pointer) const
{
    Settings().Intrctive ? ShowStoreFrontInfo() : WallOpening::ShowInfo(pointer);
}

void WindowOpening::ShowStoreFrontInfo() const
{
    ShowLocRec(mDB, kShowNumber, kShowX, MakeNStr(mFlip.PaneCount),
               UnitsToString(GetUnitsSafe(mDB), mFlip.PaneWidth));
}
