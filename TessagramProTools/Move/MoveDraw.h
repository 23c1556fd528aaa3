#pragma once

#include "TessagramPro/Feedback/SelectionGhosts.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Typing/CoupledEdits.h"

/// Moves the selection by a vector that is dragged, typed or taken from a line. With Alt, it moves a copy.
/// Base class of the tools that place copies in a row.
class MoveDraw : public BaseTool
{
public:
    using BaseTool::BaseTool;

    bool ToolDraw(TGPoint click) override;
    /// Moves by the vector of the line at this point, from its first end to its second.
    bool MoveByLine(TGPoint click);

protected:
    /// The objects that the tool works on.
    virtual TGObjectTestFunction Objects() const { return SelectedUnlockedObjects; }
    /// Sets mDelta, the distance from each copy to the next.
    virtual void SetMove(TGPoint from, TGPoint to) { mDelta = to - from; }
    virtual long NumberOfCopies() const { return 1; }
    virtual bool HasGoodMove() const { return true; }
    /// Called if a typed vector can't be used. After a short drag, the user sees that nothing fits.
    virtual void SayWhyNothingCame() const {}
    /// Changes the drawing. Returns false if nothing changed.
    virtual bool Transform();

    virtual void DrawMoreStuff(TGStrokeworks*) {}
    virtual void SetOurCursor();
    virtual QString GetEditWindowTitle() const;
    /// Whether the wheel changes the result instead of the view.
    virtual bool WheelIsOurs() const { return false; }
    virtual void DoScroll() { mLoop.Scroll(); }
    virtual void NewLineDrawMouse() { mLoop.NewTGMouseOSNoToggle(mCopy, mShift, mEndPt); }

    /// Returns the function that moves a copy to its place in the row.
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

    bool mPerpendicular = false; ///< whether the vector is perpendicular to mPerpObj
    TGObject mPerpObj;
};
