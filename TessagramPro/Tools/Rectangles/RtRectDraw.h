#pragma once

#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ScopeSavers.h"
#include "TessagramPro/Typing/FernEdit.h"

#include <QCursor>

/// Draws a rectangle at any angle: two points set the direction of one side, a third point the opposite
/// corner. Alt makes the first point the center, until the first side is set. This is the base class of all
/// tools that draw such a rectangle. They override the steps that differ.
class RtRectDraw : public BaseTool
{
public:
    using BaseTool::BaseTool;

    bool ToolDraw(TGPoint click) override;

protected:
    // The first side

    virtual void SetUpOurEditWindow(FernEdit& edit) const;
    virtual void ShowOurLineInfo(FernEdit& edit, TGPoint start, TGPoint end) const;
    /// Called when the user types in the edit bar. Returns false if editing was canceled.
    virtual bool EditOurLineInfo(FernEdit& edit, TGPoint start, TGPoint& end);
    /// Get the second point: the first function while the button is held, the second between clicks.
    virtual void GetNewLineMouse() { mLoop.NewTGMouseOS(fromCentre, shiftDown, secondPt); }
    virtual void GetNewLineMouse2() { mLoop.NewTGMouseS(shiftDown, secondPt); }
    virtual void DrawALine(TGStrokeworks* env, TGPoint start, TGPoint end);

    // The rectangle

    /// Called when the first side is set. If it is horizontal or vertical, uses the unrotated kind.
    virtual void InitOurObject() { InitOurObject(TGObjectType::rect, TGObjectType::rtRect); }
    void InitOurObject(TGObjectType upright, TGObjectType turned);
    /// Called after each change of the rectangle.
    virtual void AddExtraObjs() {}
    virtual void SetOurRectOvalObj(TGPoint first, TGPoint second, TGPoint third);
    void SetOurObject();

    virtual void ResetOurEditWindow(FernEdit& edit) const;
    virtual void ShowOurRectInfo(FernEdit& edit) const;
    /// Called when the user types in the edit bar. The points are in the coordinates of the rectangle, in
    /// which its sides are horizontal and vertical.
    virtual bool EditOurRectPts(FernEdit& edit, TGPoint first, TGPoint second, TGPoint& third) const;
    virtual void GetNewRectMouse3() { mLoop.NewTGMouseS(shiftDown, thirdPt); }

    /// Draws all feedback.
    virtual void DrawOurObject();
    /// Not called if drawing was canceled, or if the rectangle would be invisible.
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

/// A marquee at any angle. It doesn't snap, has no edit bar, and doesn't change the selection. Subclasses
/// override PlaceOurObject to use `ourObject`.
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
    void InitOurObject() override
    {
        shiftDown = false; // Shift only constrains the first side
        RtRectDraw::InitOurObject();
    }
    void ResetOurEditWindow(FernEdit&) const override {}
    void ShowOurRectInfo(FernEdit&) const override {}
    bool EditOurRectPts(FernEdit&, TGPoint, TGPoint, TGPoint&) const override { return false; }
    void GetNewRectMouse3() override { mLoop.NewTGMouse(thirdPt); }
    void DrawOurObject() override;
    void HandleOurUnSelect(TGPoint, TGPoint, bool&) const override {}
    QCursor SetCurCursor() const override;

    SnapSetter mSnaps{false, false};
};

/// Sets the size of a rotated rectangle or oval from two opposite corners, or from its center and a corner.
void GetRotatedRect(TGPoint corner, TGPoint opposite, bool fromCentre, TGObject& object);
/// Whether the rectangle or oval is at most two pixels wide or high.
bool NothingRectObject(TGPtr<TGDB> db, const TGObject& object);
