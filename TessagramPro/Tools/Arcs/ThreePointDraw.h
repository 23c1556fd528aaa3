#pragma once

#include "TessagramPro/Runtime/BaseTool.h"
#include "Tessagramdb/Object/TGObject.h"

/// Draws what three points give: the first two as a line is drawn, and then the third, until a click. A
/// subclass says what they make, and what the edit bar shows of it.
class ThreePointDraw : public BaseTool
{
public:
    using BaseTool::BaseTool;

    bool ToolDraw(TGPoint click) final;

protected:
    // The first two points

    /// After every change of mPt2.
    virtual void SetOurLine();
    virtual void DrawOurLine(TGStrokeworks* env) const;
    virtual void NewLineMouse(Phase) { mLoop.NewTGMouseS(mShift, mPt2); }
    /// They begin the object.
    virtual void FinishOurLine() {}

    // The third. Shift is free for the object.

    virtual void InitOurObject();
    /// Shapes mObject; an empty object when there is none.
    virtual void SetOurObject() = 0;
    virtual void DrawOurObject(TGStrokeworks* env) const;
    virtual void NewObjMouse3() { mLoop.NewTGMouseS(mShift, mPt3); }
    virtual void PlaceOurObject();

    // The edit bar, which the subclass owns. An edit answers whether it was accepted.

    virtual void SetUpLineEdit() = 0;
    virtual void ShowLineInfo() = 0;
    virtual bool EditLineInfo() = 0;
    virtual void SetUpObjectEdit() = 0;
    virtual void ShowObjectInfo() = 0;
    /// Also shapes the object.
    virtual bool EditObjectInfo() = 0;

    TGObject mObject;
    TGPoint mPt1;
    TGPoint mPt2;
    TGPoint mPt3;
    bool mShift = false;

private:
    Typing StepLine(Phase phase);
    Typing StepObject();

    bool mUnselected = false;
};
