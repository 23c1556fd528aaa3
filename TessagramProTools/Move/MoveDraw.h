#pragma once

#include "TessagramPro/Feedback/SelectionGhosts.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Typing/CoupledEdits.h"

/// Moves the selection by a vector that is dragged, typed or taken from a line; with Option held it copies.
/// The base of the tools that set copies in a row.
class MoveDraw : public BaseTool
{
public:
    using BaseTool::BaseTool;

    bool ToolDraw(TGPoint click) override;
    /// By the vector of the line at that point, from its first end to its second.
    bool MoveByLine(TGPoint click);

protected:
    /// The objects that the tool works on.
    virtual TGObjectTestFunction Objects() const { return SelectedUnlockedObjects; }
    /// Sets mDelta, by which each copy lies beyond the one before.
    virtual void SetMove(TGPoint from, TGPoint to) { mDelta = to - from; }
    virtual long NumberOfCopies() const { return 1; }
    virtual bool HasGoodMove() const { return true; }
    /// Called where a typed vector is not good. A short drag is seen to give nothing.
    virtual void SayWhyNothingCame() const {}
    /// Changes the drawing; false when it has not.
    virtual bool Transform();

    virtual void DrawMoreStuff(TGStrokeworks*) {}
    virtual void SetOurCursor();
    virtual QString GetEditWindowTitle() const;
    /// Whether the wheel changes the result and not the view.
    virtual bool WheelIsOurs() const { return false; }
    virtual void DoScroll() { mLoop.Scroll(); }
    virtual void NewLineDrawMouse() { mLoop.NewTGMouseOSNoToggle(mCopy, mShift, mEndPt); }

    /// Takes a copy to its place in the row.
    CopyChange Offsetting() const;

    TGPoint mStartPt;
    TGPoint mEndPt;
    TGPoint mDelta;
    bool mShift = false;
    bool mCopy = false;

private:
    void SetOurLine();
    void DrawOurObjects(SelectionGhosts& ghosts);
    void PlaceOurObjects();
    void SetUpEditWindow(FernTwoPtEdit& edit) const;
    void ShowOurInfo(FernTwoPtEdit& edit) const;
    bool EditOurInfo(FernTwoPtEdit& edit, SelectionGhosts& ghosts);

    bool mPerpendicular = false; ///< the vector stands on mPerpObj
    TGObject mPerpObj;
};
