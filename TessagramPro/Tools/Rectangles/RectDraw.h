#pragma once

#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ScopeSavers.h"
#include "TessagramPro/Typing/FernEdit.h"
#include "Tessagramdb/Operations/StoreObjects.h"

#include <QCursor>

/// Draws an unrotated rectangle from corner to corner. Alt switches to drawing from the center. This is the
/// base class of all tools that draw a rectangle. They override the steps that differ.
class RectDraw : public BaseTool
{
public:
    using BaseTool::BaseTool;

    bool ToolDraw(TGPoint click) override;

protected:
    virtual void InitOurObject();
    /// Called after each change of the rectangle.
    virtual void AddExtraObjs() {}
    virtual void SetOurObject(bool fromCentre);
    /// Draws all feedback.
    virtual void DrawOurObject();
    /// Not called if drawing was canceled, or if the rectangle has no size.
    virtual void PlaceOurObject(bool unselected);
    /// Why nothing was drawn if the rectangle has no width or no height.
    virtual QString WhyFlat() const { return kOnOneLine; }

    virtual void SetUpOurEditWindow(FernEdit& edit) const;
    virtual void ShowOurRectInfo(double pressTime, FernEdit& edit) const;
    /// Called at each step. Returns true if the user typed in the edit bar, and accepted the values.
    virtual bool EditOurRectInfo(FernEdit& edit, TGPoint anchor, TGPoint corner, bool fromCentre,
                                 TGRect& typed);

    virtual QCursor SetCurCursor() const;
    /// Called in each step while the button is held.
    virtual void UpdateCursorID(const QCursor&) const {}
    /// Get the next point: the first while the button is held, the second between clicks.
    virtual void NewRectDrawMouse(bool& fromCentre, TGPoint& point);
    virtual void NewRectDrawMouse(TGPoint& point);
    virtual void HandleOurUnSelect(TGPoint anchor, TGPoint corner, bool& unselected) const;

    void SetTheRectObj(bool fromCentre);

    TGObject ourObject;
    bool shiftDown = false;
    TGPoint firstPt; ///< the anchor, or the center
    TGPoint secondPt;

private:
    Typing Step(Phase phase, const QCursor& cursor, FernEdit& edit);

    bool mFromCentre = false;
    bool mUnselected = false;
};

/// A marquee. It doesn't snap, has no edit bar, and doesn't change the selection. Subclasses override
/// PlaceOurObject to use the data rectangle of `ourObject`.
class RectSelectDraw : public RectDraw
{
public:
    using RectDraw::RectDraw;

    bool ToolDraw(TGPoint click) override;

protected:
    void DrawOurObject() override;
    QString WhyFlat() const override
    {
        return u"First drag a frame around the objects, from corner to corner"_qs;
    }
    void SetUpOurEditWindow(FernEdit&) const override {}
    void ShowOurRectInfo(double, FernEdit&) const override {}
    bool EditOurRectInfo(FernEdit&, TGPoint, TGPoint, bool, TGRect&) override { return false; }
    QCursor SetCurCursor() const override;
    void NewRectDrawMouse(bool&, TGPoint& point) override { mLoop.NewTGMouse(point); }
    void NewRectDrawMouse(TGPoint& point) override { mLoop.NewTGMouse(point); }
    void HandleOurUnSelect(TGPoint, TGPoint, bool&) const override {}

    SnapSetter mSnaps{false, false};
};
