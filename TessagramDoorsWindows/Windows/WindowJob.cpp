/*
 * Turns window settings into drawing objects. The settings are first copied and scaled to paper,
 * then the parts are built in wall coordinates: the window is centered on 0 along the wall, and
 * the distance across runs from 0 at the near face to the wall's thickness. Only at the end is the
 * result laid on the real wall or moved to the sample's place.
 */
#include "TessagramDoorsWindows/Windows/WindowJob.h"

#include "TessagramDoorsWindows/Walls/OpeningParts.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using enum TGObjectType;

namespace {

constexpr double kNarrowestPane = 6; // inches

void AppendLine(TGPoint a, TGPoint b, const TGObject& pen, TGObjectList& list)
{
    SelectAppendObj(Spanning(pen, a, b), list);
}

} // namespace

// Measures

void WindowJob::Set(TGPtr<TGDB> db, const aWindSet& settings)
{
    mDB = db;
    SetScaled(settings, ScaleToLocal(db, 1));
}

void WindowJob::SetScaled(const aWindSet& settings, double scale)
{
    // Starts again from the unscaled settings, so repeated calls don't multiply the scale. A new
    // length in aWindSet must be added to the list below, or it stays in real-world size.
    mSet = settings;
    Scale(scale,
          {&mSet.WindWide, &mSet.Depth, &mSet.Setback, &mSet.FrameWide, &mSet.FromWall, &mSet.Overhang});
}

void WindowJob::GetSampleWindInfo(aWindSet settings, double size)
{
    // Switching off the interactive mode makes Span use WindWide; the sample has no wall lines
    // whose overlap could give a width.
    if (std::exchange(settings.Intrctive, false)) { // a storefront is the sample for all interactive windows
        settings.WindWide = Inches2Points(96);
        settings.NbrPanes = 4;
    }
    // Adds four inches to the width: a 36-inch window is scaled so that 40 inches fill the size.
    SetScaled(settings, size / (Inches2Points(4) + settings.WindWide));
    // mSet is already scaled here. With a setback of 1 inch and a depth of 4, the sample wall is 9
    // inches thick if the frame is set back, and 5 if it just has its own depth.
    const double aroundFrame = mSet.Setback + (mSet.DoSetback ? 2 : 1) * mSet.Depth;
    SetSampleWall(mSet.HasOwnDepth() ? aroundFrame : 4 * mInch);
}

double WindowJob::Span(const WindFlipRec& flip) const
{
    return mSet.Intrctive ? flip.OverlapLength() : mSet.WindWide;
}

void WindowJob::CalcPanes(double span, short& panes, double& paneWidth) const
{
    constexpr double kRounding = 1e-9; // a pane of exactly six inches must fit at any scale
    // Each pane needs its glass and one frame, plus one frame to close the row. With a span of 36
    // inches and frames of 2, (36 - 2) / (6 + 2) = 4.25, so at most 4 panes fit, each (36 - 5 * 2)
    // / 4 = 6.5 inches wide.
    const double fitting = (span - mSet.FrameWide) / (kNarrowestPane * mInch + mSet.FrameWide) + kRounding;
    // A span too narrow for one full pane still gives one, so the division below can't be by zero.
    // The width can then be negative; DrawWindowPanes checks for room before using it.
    panes = short(std::max(1.0, std::min<double>(panes, fitting)));
    paneWidth = (span - (panes + 1) * mSet.FrameWide) / panes;
}

// The whole window

void WindowJob::GetWindStuff(const WindFlipRec& flip, TGObjectList& out) const
{
    const TGObject window(grp), endLines(grp);
    TGObjectList main = window.GroupList();
    // When the wall is trimmed, the end lines form a group of their own beside the window.
    // Otherwise they are members of the window's group.
    TGObjectList trim = TrimsWall() ? endLines.GroupList() : main;
    // Comes before the window's parts, which must lie on top of the cover.
    if (CoversWall())
        DrawWindowCoverUp(flip, main);
    DrawWindow(flip, main, trim);

    SelectAppendObj(window, out);
    if (TrimsWall())
        SelectAppendObj(endLines, out);
    if (!mSet.Intrctive)
        AppendReferencePoint(out);
    DrawWindCutLines(flip, out);
    // Must follow the last append, because the parts up to here are in wall coordinates.
    flip.LayOnWall(mDB, out);
}

void WindowJob::GetOurWindows(TGPoint origin, TGObjectList& out) const
{
    const TGObject sample(grp);
    TGObjectList members = sample.GroupList();
    DrawWindowWallLines(members);
    // An empty flip record is enough because GetSampleWindInfo has made the window a fixed one,
    // whose span comes from the settings.
    DrawWindowCoverUp({}, members);
    DrawWindow({}, members, members);
    SelectAppendObj(sample, out);
    OffsetListR(out, origin);
}

void WindowJob::DrawWindow(WindFlipRec flip, TGObjectList& list, TGObjectList& endLines) const
{
    // The record is passed by value so that a fixed window can fill in its panes here. An
    // interactive one arrives with the panes that WindowOpening calculated from the pointer.
    if (!mSet.Intrctive) {
        flip.PaneCount = mSet.NbrPanes;
        CalcPanes(mSet.WindWide, flip.PaneCount, flip.PaneWidth);
    }
    DrawWindowSills(flip, list);
    DrawWindEndLines(flip, endLines);
    DrawWindEndFrames(flip, list);
    DrawWindowPanes(flip, list);
}

// The wall

void WindowJob::DrawWindowCoverUp(const WindFlipRec& flip, TGObjectList& list) const
{
    // Where no overhang is covered, the cover still extends two pen widths past the face, to hide
    // the thickness of the wall's line.
    const double half = GetWindHalfSpan(flip), beyondPen = 2 * mWall.PenSize();
    const double before = mSet.SillProjects() ? mSet.Overhang : beyondPen;
    const double behind = mSet.SillType == kProjectedBothSides ? mSet.Overhang : beyondPen;
    AppendCoverUp({-half, -before}, {half, mWallThickness + behind}, list);
}

void WindowJob::DrawWindEndLines(const WindFlipRec& flip, TGObjectList& list) const
{
    // Describes one end; AppendAtBothEnds supplies the other.
    const double end = -GetWindHalfSpan(flip);
    AppendAtBothEnds(Spanning(mWall, {end, 0}, {end, mWallThickness}), list);
}

void WindowJob::DrawWindCutLines(const WindFlipRec& flip, TGObjectList& list) const
{
    if (TrimsWall())
        AppendCutLines(GetWindHalfSpan(flip), mWallThickness, list);
}

// Sill, frame and glass

void WindowJob::DrawWindowSills(const WindFlipRec& flip, TGObjectList& list) const
{
    if (mSet.SillType == kNoWindowSill)
        return;
    const bool both = mSet.SillType == kProjectedBothSides;
    // With an overhang of 2, a wall of 6 and a frame as deep as the wall, a projected sill runs
    // from -2 to 6, flipped from 0 to 8, and on both sides from -2 to 8. A flush sill follows the
    // frame, not the wall.
    const bool before = both || (mSet.CanFlipSill() && !flip.SillFlipped);
    const bool behind = both || (mSet.CanFlipSill() && flip.SillFlipped);
    const double half = GetWindHalfSpan(flip);
    SelectAppendObj(Spanning(Styled(rect, SetSillAttr), {-half, before ? -mSet.Overhang : Front()},
                             {half, behind ? mWallThickness + mSet.Overhang : Back()}),
                    list);
}

void WindowJob::DrawWindEndFrames(const WindFlipRec& flip, TGObjectList& list) const
{
    const double outer = -GetWindHalfSpan(flip), inner = outer + mSet.FrameWide;
    AppendAtBothEnds(
        Through(NewToolObject(poly), {{outer, Front()}, {inner, Front()}, {inner, Back()}, {outer, Back()}}),
        list);
}

void WindowJob::DrawWindowPanes(const WindFlipRec& flip, TGObjectList& list) const
{
    // Without room between the end frames, neither mullions nor glass are drawn.
    if (!LeavesRoomForGlass(Span(flip)))
        return;
    TGObject mullion = NewToolObject(rect);
    mullion.SetFillPattern(kWhitePat());
    const TGObject glass = NewToolObject(line);
    const double middle = GetFrameMidV();
    // Double glazing is two lines one inch apart around the frame's middle: 1.5 and 2.5 for a
    // frame from 0 to 4.
    const std::vector<double> sheets = mSet.PaneType == kDoublePane
                                           ? std::vector{middle - mInch / 2, middle + mInch / 2}
                                           : std::vector{middle};

    for (short pane = 0; pane < flip.PaneCount; ++pane) {
        // For two panes in 36 inches with frames of 2, a pane is 15 wide. The second post starts
        // at -18 + 17 = -1, and its glass runs from 1 to 16, where the end frame begins. The first
        // post is the end frame itself, so no mullion is drawn there.
        const double post = -GetWindHalfSpan(flip) + pane * (flip.PaneWidth + mSet.FrameWide);
        const double left = post + mSet.FrameWide;
        if (pane > 0)
            SelectAppendObj(Spanning(mullion, {post, Front()}, {left, Back()}), list);
        for (const double v : sheets)
            AppendLine({left, v}, {left + flip.PaneWidth, v}, glass, list);
    }
}
