#pragma once

#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ScopeSavers.h"
#include "TessagramPro/Typing/FernEdit.h"

#include <QCursor>

/// Draws a rectangle that may stand aslant: two points give the direction of one side, a third one the
/// opposite corner. A press of Option during the first side makes its first point the centre. It is the base
/// of all tools that span such a rectangle: they override the steps that they do otherwise.
class RtRectDraw : public BaseTool
{
public:
    using BaseTool::BaseTool;

    bool ToolDraw(TGPoint click) override;

protected:
    // The first side

    virtual void SetUpOurEditWindow(FernEdit& edit) const;
    virtual void ShowOurLineInfo(FernEdit& edit, TGPoint start, TGPoint end) const;
    /// The user has asked for the edit bar. False when the edit was cancelled.
    virtual bool EditOurLineInfo(FernEdit& edit, TGPoint start, TGPoint& end);
    /// The next second point while the button is held, and between the clicks.
    virtual void GetNewLineMouse() { mLoop.NewTGMouseOS(fromCentre, shiftDown, secondPt); }
    virtual void GetNewLineMouse2() { mLoop.NewTGMouseS(shiftDown, secondPt); }
    virtual void DrawALine(TGStrokeworks* env, TGPoint start, TGPoint end);

    // The rectangle

    /// When the side is known: an upright kind for a level or upright one.
    virtual void InitOurObject() { InitOurObject(TGObjectType::rect, TGObjectType::rtRect); }
    void InitOurObject(TGObjectType upright, TGObjectType turned);
    /// After every change of the rectangle.
    virtual void AddExtraObjs() {}
    virtual void SetOurRectOvalObj(TGPoint first, TGPoint second, TGPoint third);
    void SetOurObject();

    virtual void ResetOurEditWindow(FernEdit& edit) const;
    virtual void ShowOurRectInfo(FernEdit& edit) const;
    /// The user has asked for the edit bar. The points lie in the frame of the rectangle, where its sides are
    /// level and upright.
    virtual bool EditOurRectPts(FernEdit& edit, TGPoint first, TGPoint second, TGPoint& third) const;
    virtual void GetNewRectMouse3() { mLoop.NewTGMouseS(shiftDown, thirdPt); }

    /// One whole frame.
    virtual void DrawOurObject();
    /// Not called for a gesture that was cancelled, nor for a rectangle that nobody would see.
    virtual void PlaceOurObject(bool unselected);

    virtual void HandleOurUnSelect(TGPoint anchor, TGPoint corner, bool& unselected) const;
    virtual QCursor SetCurCursor() const;

    TGObject ourObject;
    bool shiftDown = false;
    bool fromCentre = false;
    TGPoint firstPt;
    TGPoint secondPt;
    TGPoint thirdPt;

private:
    Typing StepSide(Phase phase, FernEdit& edit);
    Typing StepRect(FernEdit& edit);
    bool EditInFrame(FernEdit& edit);

    bool mUnselected = false;
};

/// A marquee that may stand aslant: it does not snap, takes no typed values and leaves the selection alone. A
/// subclass acts in PlaceOurObject on `ourObject`.
class RtRectSelectDraw : public RtRectDraw
{
public:
    using RtRectDraw::RtRectDraw;

    bool ToolDraw(TGPoint click) override;

protected:
    void SetUpOurEditWindow(FernEdit&) const override {}
    void ShowOurLineInfo(FernEdit&, TGPoint, TGPoint) const override {}
    bool EditOurLineInfo(FernEdit&, TGPoint, TGPoint&) override { return false; }
    void GetNewLineMouse() override { GetNewLineMouse2(); }
    void DrawALine(TGStrokeworks* env, TGPoint start, TGPoint end) override;
    void ResetOurEditWindow(FernEdit&) const override {}
    void ShowOurRectInfo(FernEdit&) const override {}
    bool EditOurRectPts(FernEdit&, TGPoint, TGPoint, TGPoint&) const override { return false; }
    void GetNewRectMouse3() override { mLoop.NewTGMouse(thirdPt); }
    void DrawOurObject() override;
    void HandleOurUnSelect(TGPoint, TGPoint, bool&) const override {}
    QCursor SetCurCursor() const override;

    SnapSetter mSnaps{false, false};
};

/// Gives a turned rectangle or oval its size: by two opposite corners, or by its centre and a corner.
void GetRotatedRect(TGPoint corner, TGPoint opposite, bool fromCentre, TGObject& object);
/// Whether the rectangle or oval is at most two pixels wide or high.
bool NothingRectObject(TGPtr<TGDB> db, const TGObject& object);
