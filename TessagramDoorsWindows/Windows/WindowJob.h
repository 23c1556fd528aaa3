#pragma once

#include "TessagramDoorsWindows/Walls/OpeningJob.h"
#include "TessagramDoorsWindows/Walls/WallFlipRec.h"
#include "TessagramDoorsWindows/Windows/WindowSettings.h"

struct WindFlipRec : WallFlipRec
{
    using WallFlipRec::WallFlipRec;

    // Of an interactive window; one of fixed width has those of its settings.
    short PaneCount = 1;
    double PaneWidth = 0;
    bool SillFlipped = false; ///< a sill on one side stands out of the far face
};

/// Turns window settings into objects.
class WindowJob : public OpeningJob
{
public:
    /// At the drawing's scale. The wall stays as it is.
    void Set(TGPtr<TGDB> db, const aWindSet& settings);
    /// In a wall of its own, at the scale that fills a view of that width.
    void GetSampleWindInfo(aWindSet settings, double size);

    const aWindSet& Settings() const { return mSet; }
    bool TrimsWall() const { return mSet.TrimWall && mCanBeCut; }
    double Span(const WindFlipRec& flip) const;
    double GetWindHalfSpan(const WindFlipRec& flip) const { return Span(flip) / 2; }
    /// Whether the end frames leave anything of that span.
    bool LeavesRoomForGlass(double span) const { return span > 2 * mSet.FrameWide; }
    /// Lowers the count until a pane is six inches wide, but not below one, and gives the clear width.
    void CalcPanes(double span, short& panes, double& paneWidth) const;
    void GetWindC1C2(TGPoint& first, TGPoint& second) const { GetC1C2(first, second); }
    double GetFrameMidV() const { return (Front() + Back()) / 2; }

    /// The window on its wall, as Walls/WallCutting.h takes it. The list has to be empty.
    void GetWindStuff(const WindFlipRec& flip, TGObjectList& out) const;
    /// The sample, with its wall, as one group.
    void GetOurWindows(TGPoint origin, TGObjectList& out) const;

private:
    void SetScaled(const aWindSet& settings, double scale);
    // Across the wall: where the frame begins, and where it ends.
    double Front() const { return mSet.DoSetback ? mSet.Setback : 0; }
    double Back() const { return mSet.HasOwnDepth() ? Front() + mSet.Depth : mWallThickness; }

    /// One that fills two free lines from end to end keeps them for its faces.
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
