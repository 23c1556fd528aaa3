// Nothing in the program calls this.

#pragma once

#include "TessagramDoorsWindows/Walls/WallFace.h"
#include "TessagramPro/Runtime/BaseTool.h"

class WallOpening;

/// Base class of the procedural door and window tools: a drag or two clicks across the wall, then a click at
/// the place.
class BaseDWDraw : public BaseTool
{
public:
    explicit BaseDWDraw(TGPtr<TGDB> db) : BaseTool(db), mFirst(db), mSecond(db) {}

protected:
    /// Runs the whole gesture. Call it from ToolDraw. Returns true if the press was meant for a wall, whether
    /// or not the opening was placed.
    bool SetIntoWall(WallOpening& opening);
    /// Reads the next point of the placement from mLoop. Alt flips an opening that can be flipped.
    virtual void NextPlace(WallOpening& opening);
    virtual bool CanFlip() const = 0;
    /// Called when the placement has ended, even if it was canceled. Not called for a wall that was refused.
    virtual void PlacementEnded() {}

    /// Draws the outlines, without the cut lines.
    void GhostOurList(TGStrokeworks* env, const TGObjectList& objects) const;

private:
    bool TrackSecondFace();
    bool TrackPlace(WallOpening& opening);
    /// Shows both faces, and what `drawMore` draws over them.
    void ShowWall(const std::function<void(TGStrokeworks*)>& drawMore);

    WallFace mFirst, mSecond;
    TGPoint mStartPt;
    TGPoint mCurrentPt;
    bool mShift = false;
};
