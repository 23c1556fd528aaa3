#pragma once

#include "TessagramDoorsWindows/Walls/OpeningJob.h"
#include "TessagramDoorsWindows/Walls/WallFlipRec.h"
#include "TessagramDoorsWindows/Windows/WindowSettings.h"

struct WindFlipRec : WallFlipRec
{
    using WallFlipRec::WallFlipRec;

    // For an interactive window. A window with a fixed width uses the values in its settings.
    short PaneCount = 1;
    double PaneWidth = 0;
    bool SillFlipped = false; ///< a sill on one side extends beyond the far face
};

/// Converts window settings to objects.
class WindowJob : public OpeningJob
{
public:
    /// Uses the drawing's scale, and keeps the wall.
    void Set(TGPtr<TGDB> db, const aWindSet& settings);
    /// For a sample with a wall of its own, scaled to fill a view of this width.
    void GetSampleWindInfo(aWindSet settings, double size);

    const aWindSet& Settings() const { return mSet; }
    bool TrimsWall() const { return mSet.TrimWall && mCanBeCut; }
    double Span(const WindFlipRec& flip) const;
    double GetWindHalfSpan(const WindFlipRec& flip) const { return Span(flip) / 2; }
    /// Whether there is room for glass between the end frames of a window with this width.
    bool LeavesRoomForGlass(double span) const { return span > 2 * mSet.FrameWide; }
    /// Reduces the number of panes until each is at least six inches wide, but not below one. Returns the
    /// clear width of a pane.
    void CalcPanes(double span, short& panes, double& paneWidth) const;
    void GetWindC1C2(TGPoint& first, TGPoint& second) const { GetC1C2(first, second); }
    double GetFrameMidV() const { return (Front() + Back()) / 2; }

    /// Returns the window on its wall, in the form that Walls/WallCutting.h requires. The list must be empty.
    void GetWindStuff(const WindFlipRec& flip, TGObjectList& out) const;
    /// Returns the sample and its wall as one group.
    void GetOurWindows(TGPoint origin, TGObjectList& out) const;

private:
    void SetScaled(const aWindSet& settings, double scale);
    // Distances across the wall: where the frame begins, and where it ends.
    double Front() const { return mSet.DoSetback ? mSet.Setback : 0; }
    double Back() const { return mSet.HasOwnDepth() ? Front() + mSet.Depth : mWallThickness; }

    /// An interactive window between two free lines doesn't cover them, but uses them as its faces.
    bool CoversWall() const { return !TrimsWall() && !(mCanBeCut && mSet.Intrctive); }
    void DrawWindow(WindFlipRec flip, TGObjectList& list, TGObjectList& endLines) const;
    void DrawWindowWallLines(TGObjectList& list) const { DrawWallLines(2 * mSet.WindWide, list); }
    void DrawWindowCoverUp(const WindFlipRec& flip, TGObjectList& list) const;
    void DrawWindowSills(const WindFlipRec& flip, TGObjectList& list) const;
    void DrawWindEndLines(const WindFlipRec& flip, TGObjectList& list) const;
    void DrawWindEndFrames(const WindFlipRec& flip, TGObjectList& list) const;
    void DrawWindowPanes(const WindFlipRec& flip, TGObjectList& list) const;
    void DrawWindCutLines(const WindFlipRec& flip, TGObjectList& list) const;

    aWindSet mSet;
};
