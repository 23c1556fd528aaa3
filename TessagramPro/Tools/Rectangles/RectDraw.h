#pragma once

#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ScopeSavers.h"
#include "TessagramPro/Typing/FernEdit.h"

#include <QCursor>

/// Draws an upright rectangle from corner to corner, or from its centre after a press of Option. It is the
/// base of all tools that span a rectangle: they override the steps that they do otherwise.
class RectDraw : public BaseTool
{
public:
    using BaseTool::BaseTool;

    bool ToolDraw(TGPoint click) override;

protected:
    virtual void InitOurObject();
    /// After every change of the rectangle.
    virtual void AddExtraObjs() {}
    virtual void SetOurObject(bool fromCentre);
    /// One whole frame.
    virtual void DrawOurObject();
    /// Not called for a gesture that was cancelled, nor for a rectangle without a size.
    virtual void PlaceOurObject(bool unselected);

    virtual void SetUpOurEditWindow(FernEdit& edit) const;
    virtual void ShowOurRectInfo(double pressTime, FernEdit& edit) const;
    /// At every step; true when the user has asked for the edit bar and accepted what it held.
    virtual bool EditOurRectInfo(FernEdit& edit, TGPoint anchor, TGPoint corner, bool fromCentre,
                                 TGRect& typed);

    virtual QCursor SetCurCursor() const;
    /// Once a step while the button is held.
    virtual void UpdateCursorID(const QCursor&) const {}
    /// The next point while the button is held, and between the clicks.
    virtual void NewRectDrawMouse(bool& fromCentre, TGPoint& point);
    virtual void NewRectDrawMouse(TGPoint& point);
    virtual void HandleOurUnSelect(TGPoint anchor, TGPoint corner, bool& unselected) const;

    void SetTheRectObj(bool fromCentre);

    TGObject ourObject;
    bool shiftDown = false;
    TGPoint firstPt; ///< the anchor, or the centre
    TGPoint secondPt;

private:
    Typing Step(Phase phase, const QCursor& cursor, FernEdit& edit);

    bool mFromCentre = false;
    bool mUnselected = false;
};

/// A marquee: it does not snap, takes no typed values and leaves the selection alone. A subclass acts in
/// PlaceOurObject on the data rectangle of `ourObject`.
class RectSelectDraw : public RectDraw
{
public:
    using RectDraw::RectDraw;

    bool ToolDraw(TGPoint click) override;

protected:
    void DrawOurObject() override;
    void SetUpOurEditWindow(FernEdit&) const override {}
    void ShowOurRectInfo(double, FernEdit&) const override {}
    bool EditOurRectInfo(FernEdit&, TGPoint, TGPoint, bool, TGRect&) override { return false; }
    QCursor SetCurCursor() const override;
    void NewRectDrawMouse(bool&, TGPoint& point) override { mLoop.NewTGMouse(point); }
    void NewRectDrawMouse(TGPoint& point) override { mLoop.NewTGMouse(point); }
    void HandleOurUnSelect(TGPoint, TGPoint, bool&) const override {}

    SnapSetter mSnaps{false, false};
};
