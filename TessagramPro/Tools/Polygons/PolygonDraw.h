#pragma once

#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Typing/CoupledEdits.h"

#include <QCursor>

#include <limits>
#include <optional>

class ToolModeRec;

/// Draws a polygon corner by corner. The first leg is drawn like a line, then each click adds a corner. A
/// click on the first corner closes the polygon. A second click on the last corner, or Return, ends it.
/// Corners can be dragged while drawing. This is the base class of all tools that collect points like this.
/// They override the steps that differ.
class PolygonDraw : public BaseTool
{
public:
    /// In mode 0 of `toolMode`, the angle is constrained and Shift frees it. Otherwise, Shift constrains it.
    explicit PolygonDraw(TGPtr<TGDB> db, ToolModeRec* toolMode = nullptr) : BaseTool(db), mToolMode(toolMode)
    {
    }

    bool ToolDraw(TGPoint click) override;
    bool KeepFinishedWork() override;
    /// Undo and Redo remove and restore single corners, in tools that keep them (mFewestKept). Undoing the
    /// first one cancels drawing.
    Answer validateUserInterfaceItem(qint64 command) override;
    void performCommand(qint64 command) override;

protected:
    static constexpr short kNoHandle = -1;
    static constexpr short kNeverKept = std::numeric_limits<short>::max();

    // The polygon

    virtual void InitOurObject();
    virtual void SetMainPolyAttributes();
    virtual void AppendToPoly(TGPoint point);
    /// Called after each change of the polygon.
    virtual void AddExtraObjs() {}
    /// Adds the current point. Sets `closed` if that closes the polygon.
    virtual void AddToOurPoly(bool atStart, bool& closed);
    /// Called once, when the last corner is set.
    virtual void CloseSelectionPolygon() {}
    /// Not called if drawing was canceled.
    virtual void PlaceOurObj();
    void PurgeOurPoly();
    void CheckForShortPoly();

    // The leg that follows the pointer: the first is "12", any later one "23"

    virtual void DoInitialPicks(TGPoint click);
    virtual void InitOurLine();
    virtual void InitExtraLine() {}
    virtual void SetExtraLine(TGPoint, TGPoint) {}
    virtual void ConstrainPts(TGPoint anchor, TGPoint& point) const;
    /// Whether the angle is constrained, depending on the tool's mode and Shift.
    bool AngleIsHeld() const;
    virtual void SetOur12Line(TGPoint click, bool edited);
    virtual void SetOur23Line(bool edited, bool atStart);
    /// Returns false if no polygon was started.
    virtual bool DrawInitialLine(FernTwoPtEdit& edit);
    /// Whether a click, or a typed point, ends the polygon here.
    virtual bool IsOnLastCorner(bool edited) const;
    /// Returns the first corner if a click there closes the polygon. It snaps from as far as a vertex.
    virtual std::optional<TGPoint> ClosingPoint() const;
    /// Whether the current point has reached the first corner. If so, moves it exactly there.
    virtual bool CheckPoint3(bool& sounded, bool& atStart);

    // Dragging a corner

    /// While `check` is set, ignores the last corner, since the pointer hasn't left it after adding it.
    virtual void CheckHandle(bool& check, short& handle) const;
    virtual void DragAPolyHandle(short index, FernTwoPtEdit& edit, bool& closed);
    virtual void MoveCorner(short index, TGPoint corner) { mPolygon.SetPolyPoints(index, corner); }
    virtual void CheckLastHandle(short index);
    virtual long LastHandleIndex(long last) const { return last; }

    // Feedback. DrawOurObjects draws everything. The other functions are called while it does.

    virtual void DrawOurObjects();
    virtual void DrawMainPolygon();
    virtual void DrawOurLine();
    virtual void DrawPerpSnaps();
    virtual void DrawSimplePolyHandles() {}

    virtual void SetCurCursor();
    virtual void SetOurCursor(const QCursor& cursor, const QCursor& /*other*/) const;
    /// Also returns whether to draw the leg.
    virtual bool SetPolyDrawCursor(short handle);

    // The edit bar, for a dragged corner and for the leg. The Edit functions are called at each step. They
    // return true if the user typed in the edit bar, and accepted the values.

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
    /// Calls `edit` if the user wants to type. For functions that edit the leg.
    bool EditOnTab(const std::function<bool()>& edit);

    // Mouse input: for the first leg with the button held, for the first leg between clicks, for later legs

    virtual void NewLineDrawMouse1() { mLoop.NewTGMouseS(mShift, mLastPt); }
    virtual void NewLineDrawMouse2() { NewLineDrawMouse1(); }
    virtual void NewLineDrawMouse3() { mLoop.NewTGMouseS(mShift, mCurrentPt); }
    virtual void GetDrawOptionKeyOnly();
    virtual void UpdateToolMode();
    virtual void HandleOurUnSelect();
    virtual void FinishOurUnSelect();

    TGObject mPolygon; ///< if closed, its last point repeats the first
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
    /// With at least this many corners, the polygon is kept if drawing is interrupted. A lasso is never kept.
    short mFewestKept = kNeverKept;

private:
    void Finish();
    void Remember(const TGPolygonRef& before);
    void Restore(std::vector<TGPolygonRef>& from, std::vector<TGPolygonRef>& to);
    Typing StepInitialLine(Phase phase, FernTwoPtEdit& edit);
    /// Runs until the polygon is finished or canceled.
    void TrackCorners(FernTwoPtEdit& edit);
    /// Returns true if drawing ends: with a click on the last corner instead of a drag, or with Escape.
    bool PressHandle(short handle, FernTwoPtEdit& edit, bool& closed);
    bool SnapToFirstPt(TGPoint& point, bool& sounded) const;
    void SetSegment(TGPoint from, TGPoint to);
    /// Returns the object in the plane of the tool.
    std::optional<TGObject> PickPerpObject(TGPoint where) const;
    short LastIndex() const;
    void CountCorners() const;
    /// The shortest of the sides that are drawn, including the one that follows the pointer.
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
    // Legs that are perpendicular to an object. Each starts on the object.
    std::optional<TGLine> mFirstPerpLeg;
    std::optional<TGLine> mLastPerpLeg;
};
