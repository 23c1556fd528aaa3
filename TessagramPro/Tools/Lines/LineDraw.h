#pragma once

#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Typing/CoupledEdits.h"

#include <QCursor>

class ToolModeRec;

/// Draws one line, which can start and end perpendicular or tangent to other objects. This is the base class
/// of all tools that draw between two points. They override the steps that differ.
class LineDraw : public BaseTool
{
public:
    /// In mode 0 of `toolMode`, the angle is constrained and Shift frees it. Otherwise, Shift constrains it.
    explicit LineDraw(TGPtr<TGDB> db, ToolModeRec* toolMode = nullptr) : BaseTool(db), mToolMode(toolMode) {}

    bool ToolDraw(TGPoint click) override;
    bool ShiftKeyDown() const { return mShift; }

protected:
    /// The object to which an end of the line is perpendicular or tangent.
    struct Hold
    {
        enum Kind { none, perpendicular, tangent };

        Kind kind = none;
        TGObject object; ///< a copy, in the tool's plane
    };

    virtual void DoInitialPicks(TGPoint click);
    virtual void InitOurObject();
    /// Called after each change of the line's points.
    virtual void AddExtraObjs() {}
    virtual short ToolMode() const;
    /// Whether Shift constrains the angle of a line whose length was typed.
    virtual bool ShiftConstrains() const;
    virtual void UpdateTheToolMode();

    virtual void SetOurLinePts();
    /// The same, but constrains the angle if the tool mode and Shift say so.
    virtual void SetOurLineObject();
    /// Updates the line for a new end point.
    virtual void SetOurObject(TGPoint click);

    /// The object that is shown and placed. Override it to convert the line.
    virtual TGObject Result() const { return mLine; }

    virtual void DoScroll() { mLoop.Scroll(); }
    virtual void DrawPerpTangSnaps();
    virtual void DrawOurObject();
    virtual void PlaceOurObject();

    virtual void SetUpOurEditWindow(FernTwoPtEdit& edit) const;
    virtual void ShowOurLineInfo(FernTwoPtEdit& edit) const;
    /// Called when the user types in the edit bar. Returns false if editing was canceled.
    virtual bool EditOurLineInfo(FernTwoPtEdit& edit, TGPoint& end);

    virtual QCursor SetCurCursor() const;
    /// Called in each step while the button is held.
    virtual void UpdateCursorID(const QCursor&) const {}
    /// Get the next point: the first while the button is held, the second between clicks.
    virtual void NewLineDrawMouse1() { mLoop.NewTGMouseS(mShift, mEndPt); }
    virtual void NewLineDrawMouse2() { NewLineDrawMouse1(); }
    virtual void HandleOurUnSelect(TGPoint click);

    /// Shows the line, and gets the next end point.
    Typing Step(Phase phase, TGPoint click, const QCursor& cursor, FernTwoPtEdit& edit);
    /// Draws the snap mark at the first point of the line.
    void DrawHold(Hold::Kind kind, const TGLine& line);

    TGObject mLine;
    TGPoint mStartPt;
    TGPoint mEndPt;
    Hold mStartHold;
    Hold mEndHold;
    bool mShift = false;
    bool mUnselected = false;

private:
    Hold PickHold(TGPoint where) const;

    ToolModeRec* mToolMode;
};

/// Draws a line or a guide line. While dragging, Alt switches to drawing it from its center.
class LineDrawToggleFromCenter : public LineDraw
{
public:
    explicit LineDrawToggleFromCenter(TGPtr<TGDB> db, ToolModeRec* toolMode = nullptr, bool guideLine = false)
        : LineDraw(db, toolMode), mGuideLine(guideLine)
    {
    }

protected:
    void SetOurLinePts() override;
    void DrawPerpTangSnaps() override;
    void DrawOurObject() override;
    void PlaceOurObject() override;
    void SetUpOurEditWindow(FernTwoPtEdit& edit) const override;
    void ShowOurLineInfo(FernTwoPtEdit& edit) const override;
    bool EditOurLineInfo(FernTwoPtEdit& edit, TGPoint& end) override;
    void NewLineDrawMouse1() override { mLoop.NewTGMouseOS(mFromCenter, mShift, mEndPt); }
    void NewLineDrawMouse2() override { LineDraw::NewLineDrawMouse1(); }
    void HandleOurUnSelect(TGPoint click) override;

    bool mFromCenter = false;

private:
    const bool mGuideLine;
};
