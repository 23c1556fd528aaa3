#pragma once

#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Typing/CoupledEdits.h"

#include <QCursor>

class ToolModeRec;

/// Draws one line, which may begin and end perpendicular or tangent to what is there. It is the base of all
/// tools that draw between two points: they override the steps that they do otherwise.
class LineDraw : public BaseTool
{
public:
    /// In mode 0 of the record, Shift frees the angle instead of holding it.
    explicit LineDraw(TGPtr<TGDB> db, ToolModeRec* toolMode = nullptr) : BaseTool(db), mToolMode(toolMode) {}

    bool ToolDraw(TGPoint click) override;
    bool ShiftKeyDown() const { return mShift; }

protected:
    /// What an end of the line is held to.
    struct Hold
    {
        enum Kind { none, perpendicular, tangent };

        Kind kind = none;
        TGObject object; ///< a copy, in the tool's plane
    };

    virtual void DoInitialPicks(TGPoint click);
    virtual void InitOurObject();
    /// After every change of the line's points.
    virtual void AddExtraObjs() {}
    virtual short ToolMode() const;
    virtual void UpdateTheToolMode();

    virtual void SetOurLinePts();
    /// The same with the angle held, where the keys ask for it.
    virtual void SetOurLineObject();
    /// Makes the line of a new end point.
    virtual void SetOurObject(TGPoint click);

    /// What is shown and placed, where a tool makes something of the line.
    virtual TGObject Result() const { return mLine; }

    virtual void DoScroll() { mLoop.Scroll(); }
    virtual void DrawPerpTangSnaps();
    virtual void DrawOurObject();
    virtual void PlaceOurObject();

    virtual void SetUpOurEditWindow(FernTwoPtEdit& edit) const;
    virtual void ShowOurLineInfo(FernTwoPtEdit& edit) const;
    /// The user has asked for the edit bar. False when the edit was cancelled.
    virtual bool EditOurLineInfo(FernTwoPtEdit& edit, TGPoint& end);

    virtual QCursor SetCurCursor() const;
    /// Once a step while the button is held.
    virtual void UpdateCursorID(const QCursor&) const {}
    /// The next point while the button is held, and between the clicks.
    virtual void NewLineDrawMouse1() { mLoop.NewTGMouseS(mShift, mEndPt); }
    virtual void NewLineDrawMouse2() { mLoop.NewTGMouseS(mShift, mEndPt); }
    virtual void HandleOurUnSelect(TGPoint click);

    /// Shows the line, and takes the next end point.
    Typing Step(Phase phase, TGPoint click, const QCursor& cursor, FernTwoPtEdit& edit);
    /// At the first point of the line.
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

/// A line that a press of Option makes grow from its middle; or a guide line.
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
    void HandleOurUnSelect(TGPoint click) override;

    bool mFromCenter = false;

private:
    const bool mGuideLine;
};
