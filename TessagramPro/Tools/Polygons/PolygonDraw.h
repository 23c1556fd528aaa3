#pragma once

#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Typing/CoupledEdits.h"

#include <QCursor>

#include <limits>
#include <optional>

class ToolModeRec;

/// Draws a chain of points. Its first leg is drawn like a line; then each click adds a corner, until one on
/// the first closes it, or a second one on the last or Enter ends it. Corners can be dragged meanwhile. It is
/// the base of all tools that collect such a chain: they override the steps that they do otherwise.
class PolygonDraw : public BaseTool
{
public:
    /// In mode 0 of the record, Shift frees the angle instead of holding it.
    explicit PolygonDraw(TGPtr<TGDB> db, ToolModeRec* toolMode = nullptr) : BaseTool(db), mToolMode(toolMode)
    {
    }

    bool ToolDraw(TGPoint click) override;
    bool KeepFinishedWork() override;
    /// Undo and Redo go from corner to corner, where these are worth keeping. Without the first one the entry
    /// is over.
    Answer validateUserInterfaceItem(qint64 command) override;
    void performCommand(qint64 command) override;

protected:
    static constexpr short kNoHandle = -1;
    static constexpr short kNeverKept = std::numeric_limits<short>::max();

    // The polygon

    virtual void InitOurObject();
    virtual void SetMainPolyAttributes();
    virtual void AppendToPoly(TGPoint point);
    /// After every change of the polygon.
    virtual void AddExtraObjs() {}
    /// Adds the current point; `closed` is set when that closes the polygon.
    virtual void AddToOurPoly(bool atStart, bool& closed);
    /// Once, when the last corner is set.
    virtual void CloseSelectionPolygon() {}
    /// Not called for a gesture that was cancelled.
    virtual void PlaceOurObj();
    void PurgeOurPoly();
    void CheckForShortPoly();

    // The leg that follows the pointer: the first is "12", any later one "23"

    virtual void DoInitialPicks(TGPoint click);
    virtual void InitOurLine();
    virtual void InitExtraLine() {}
    virtual void SetExtraLine(TGPoint, TGPoint) {}
    virtual void ConstrainPts(TGPoint anchor, TGPoint& point) const;
    /// As the tool's mode and Shift have it.
    bool AngleIsHeld() const;
    virtual void SetOur12Line(TGPoint click, bool edited);
    virtual void SetOur23Line(bool edited, bool atStart);
    /// False when no polygon was begun.
    virtual bool DrawInitialLine(FernTwoPtEdit& edit);
    /// Where a click, or a typed point, ends the polygon.
    virtual bool IsOnLastCorner(bool edited) const;
    /// The first corner, once a click there closes the polygon. It attracts from as far as a vertex does.
    virtual std::optional<TGPoint> ClosingPoint() const;
    /// Whether the current point has come to the first, onto which it is then put.
    virtual bool CheckPoint3(bool& sounded, bool& atStart);

    // Dragging a corner

    /// While `check` is set, the last corner is not offered: the pointer has not left it since it was added.
    virtual void CheckHandle(bool& check, short& handle) const;
    virtual void DragAPolyHandle(short index, FernTwoPtEdit& edit, bool& closed);
    virtual void MoveCorner(short index, TGPoint corner) { mPolygon.SetPolyPoints(index, corner); }
    virtual void CheckLastHandle(short index);
    virtual long LastHandleIndex(long last) const { return last; }

    // Feedback. DrawOurObjects shows a whole frame; the others draw into the one under way.

    virtual void DrawOurObjects();
    virtual void DrawMainPolygon();
    virtual void DrawOurLine();
    virtual void DrawPerpSnaps();
    virtual void DrawSimplePolyHandles() {}

    virtual void SetCurCursor();
    virtual void SetOurCursor(const QCursor& cursor, const QCursor& /*other*/) const;
    /// Tells whether the leg is to be drawn.
    virtual bool SetPolyDrawCursor(short handle);

    // The edit bar, for a dragged corner and for the leg. The edits are called at every step, and are true
    // when the user has asked for the bar and accepted what it held.

    virtual void SetUpOurPointEdit(FernTwoPtEdit& edit) const;
    virtual void ShowOurPointInfo(FernTwoPtEdit& edit, TGPoint point) const;
    virtual bool EditOurPoint(FernTwoPtEdit& edit, TGPoint& point);
    virtual void ResetTheEditWindow(FernTwoPtEdit& edit) const;

    virtual void SetUpOurDrawPointEdit(FernTwoPtEdit& edit) const { PolygonDraw::ResetTheEditWindow(edit); }
    virtual void ResetDrawPointEdit(FernTwoPtEdit&) {}
    virtual void ShowOurDrawPointInfo(FernTwoPtEdit& edit) const;
    virtual void ShowOurDrawPointInfo3(FernTwoPtEdit& edit) const { ShowOurDrawPointInfo(edit); }
    virtual bool EditOurDrawPoint(FernTwoPtEdit& edit, TGPoint& point);
    virtual bool EditOurPoint2(FernTwoPtEdit& edit) { return EditOurDrawPoint(edit, mLastPt); }
    virtual bool EditOurPoint3(FernTwoPtEdit& edit) { return EditOurDrawPoint(edit, mCurrentPt); }
    /// Runs the edit when the user has asked for the bar; for those that edit the leg.
    bool EditOnTab(const std::function<bool()>& edit);

    // Input: the first leg with the button held, the same between the clicks, the later legs

    virtual void NewLineDrawMouse1() { mLoop.NewTGMouseS(mShift, mLastPt); }
    virtual void NewLineDrawMouse2() { mLoop.NewTGMouseS(mShift, mLastPt); }
    virtual void NewLineDrawMouse3() { mLoop.NewTGMouseS(mShift, mCurrentPt); }
    virtual void GetDrawOptionKeyOnly();
    virtual void UpdateToolMode();
    virtual void HandleOurUnSelect();
    virtual void FinishOurUnSelect();

    TGObject mPolygon; ///< when closed, its last point repeats the first
    TGObject mSegment;
    TGPoint mClickPt;
    TGPoint mFirstPt;
    TGPoint mLastPt;
    TGPoint mCurrentPt;
    QCursor mCursor;
    QCursor mAlternateCursor;
    bool mShift = false;
    bool mOption = false; ///< keeps the polygon from closing
    bool mUnselected = false;
    bool mDrawSegment = false;
    bool mShortPolyToLine = true;
    bool mEndedByKey = false;
    /// From so many corners on they are kept when something else breaks the drawing off. A lasso never is.
    short mFewestKept = kNeverKept;

private:
    void Finish();
    void Remember(const TGPolygonRef& before);
    void Restore(std::vector<TGPolygonRef>& from, std::vector<TGPolygonRef>& to);
    Typing StepInitialLine(Phase phase, FernTwoPtEdit& edit);
    /// Until the polygon is done, or the gesture cancelled.
    void TrackCorners(FernTwoPtEdit& edit);
    /// True when drawing ends: the press was no drag but a click on the last corner, or Escape came.
    bool PressHandle(short handle, FernTwoPtEdit& edit, bool& closed);
    bool SnapToFirstPt(TGPoint& point, bool& sounded) const;
    void SetSegment(TGPoint from, TGPoint to);
    /// In the tool's plane.
    std::optional<TGObject> PickPerpObject(TGPoint where) const;
    short LastIndex() const;
    void CountCorners() const;
    /// Of those that are drawn, and of the one that follows the pointer.
    double ShortestSide() const;
    bool ReachesFirstPt() const;
    bool IsTypedRectangle() const;

    ToolModeRec* mToolMode;
    std::vector<TGPolygonRef> mPast;
    std::vector<TGPolygonRef> mFuture;
    TGPoint mClicked; ///< where the pointer was at the last click, unsnapped
    bool mIsDragging = false;
    bool mTypingCancelled = false; ///< in this step
    bool mCornerWasTyped = false;  ///< in this step, or in the last drag
    std::optional<TGObject> mStartPerpObject;
    // Legs that stand on an object, each from its foot.
    std::optional<TGLine> mFirstPerpLeg;
    std::optional<TGLine> mLastPerpLeg;
};
