#pragma once

#include "TessagramPro/Runtime/BaseTool.h"

#include <QCursor>

/// A straight stroke across the drawing, dragged or from click to click; Shift keeps it to the constraint
/// angles. A subclass says what it shows and what it does.
class StrikerLine : public BaseTool
{
public:
    using BaseTool::BaseTool;

    /// True when the stroke has done something.
    bool ToolDraw(TGPoint click) override;

protected:
    /// One frame beside the stroke itself, which is drawn already.
    virtual void DrawOurLine(TGStrokeworks* env) = 0;
    /// At the end of a stroke from mStart to mEnd.
    virtual bool LineAction() = 0;
    /// Once a step.
    virtual void SetOurCursor();
    /// Reads the next point; for a subclass that looks at further keys.
    virtual void GetOurMousePt() { mLoop.NewTGMouseS(mShift, mEnd); }

    void Begin(TGPoint click);
    void Step();

    TGPoint mStart;
    TGPoint mEnd;
    bool mShift = false;
};

/// A smear that follows the direction of the stroke.
QCursor StrokeCursor(TGPoint start, TGPoint end);
