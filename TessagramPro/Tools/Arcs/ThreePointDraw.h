#pragma once

#include "TessagramPro/Runtime/BaseTool.h"
#include "Tessagramdb/Object/TGObject.h"

/// Draws an object by three points: the first two like a line, then the third with a click. Subclasses define
/// the object, and the values that the edit bar shows.
class ThreePointDraw : public BaseTool
{
public:
    using BaseTool::BaseTool;

    bool ToolDraw(TGPoint click) final;

protected:
    // The first two points

    /// Called after each change of mPt2.
    virtual void SetOurLine();
    virtual void DrawOurLine(TGStrokeworks* env) const;
    virtual void NewLineMouse(Phase) { mLoop.NewTGMouseS(mShift, mPt2); }
    /// Called when both points are set, before InitOurObject.
    virtual void FinishOurLine() {}

    // The third point. Shift does nothing here, so that subclasses can use it.

    virtual void InitOurObject();
    /// Updates mObject. Sets an empty object if the points don't give one.
    virtual void SetOurObject() = 0;
    virtual void DrawOurObject(TGStrokeworks* env) const;
    virtual void NewObjMouse3() { mLoop.NewTGMouseS(mShift, mPt3); }
    virtual void PlaceOurObject();

    // The edit bar, which the subclass owns. The Edit functions return whether the typed values were
    // accepted.

    virtual void SetUpLineEdit() = 0;
    virtual void ShowLineInfo() = 0;
    virtual bool EditLineInfo() = 0;
    virtual void SetUpObjectEdit() = 0;
    virtual void ShowObjectInfo() = 0;
    /// Also updates mObject.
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
