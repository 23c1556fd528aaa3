#pragma once

#include "TessagramPro/Runtime/BaseTool.h"

#include <QCursor>

/// A straight line across the drawing, dragged or from click to click. Shift constrains its angle. Subclasses
/// define its feedback and its effect.
class StrikerLine : public BaseTool
{
public:
    using BaseTool::BaseTool;

    /// Returns true if the line had an effect.
    bool ToolDraw(TGPoint click) override;

protected:
    /// Draws the feedback. The line itself is drawn already.
    virtual void DrawOurLine(TGStrokeworks* env) = 0;
    /// Called at the end of a line from mStart to mEnd. Returns true if it had an effect.
    virtual bool LineAction() = 0;
    /// Called in each step.
    virtual void SetOurCursor();
    /// Gets the next point. Override it to check for more keys.
    virtual void GetOurMousePt() { mLoop.NewTGMouseS(mShift, mEnd); }

    void Begin(TGPoint click);
    void Step();

    TGPoint mStart;
    TGPoint mEnd;
    bool mShift = false;
};

/// Returns a smear cursor in the direction of the line.
QCursor StrokeCursor(TGPoint start, TGPoint end);
