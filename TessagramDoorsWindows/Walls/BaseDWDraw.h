// Nothing in the program calls this.

#pragma once

#include "TessagramDoorsWindows/Walls/WallFace.h"
#include "TessagramPro/Runtime/BaseTool.h"

class WallOpening;

/// The base of the procedural door and window tools: a drag or two clicks across the wall, then a click at
/// the place.
class BaseDWDraw : public BaseTool
{
public:
    explicit BaseDWDraw(TGPtr<TGDB> db) : BaseTool(db), mFirst(db), mSecond(db) {}

protected:
    /// The whole gesture, for ToolDraw. True when the press was meant for a wall, whether or not the opening
    /// was placed.
    bool SetIntoWall(WallOpening& opening);
    /// Takes the next point of the placement from mLoop; Option flips an opening that can be flipped.
    virtual void NextPlace(WallOpening& opening);
    virtual bool CanFlip() const = 0;
    /// The walls were accepted, and the placement has ended in one way or the other.
    virtual void PlacementEnded() {}

    /// Outlines, without the cut lines.
    void GhostOurList(TGStrokeworks* env, const TGObjectList& objects) const;

private:
    bool TrackSecondFace();
    bool TrackPlace(WallOpening& opening);
    /// One frame of feedback: both faces, and what is drawn over them.
    void ShowWall(const std::function<void(TGStrokeworks*)>& drawMore);

    WallFace mFirst, mSecond;
    TGPoint mStartPt;
    TGPoint mCurrentPt;
    bool mShift = false;
};
