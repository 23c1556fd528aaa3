#pragma once

#include "TessagramPro/Runtime/BaseTool.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QCursor>

#include <functional>

class FernEdit;

/// Drops one object: it follows the pointer while the button is held, and stays where that is released or at
/// a typed place. It is a point, unless a subclass makes something else.
class BasicPointDraw : public BaseTool
{
public:
    using BaseTool::BaseTool;

    bool ToolDraw(TGPoint click) override;

protected:
    /// Makes mOurObject at mFirstPt, and sets mObjPt.
    virtual void InitOurObject();
    /// Brings it to mCurPt.
    virtual void SetOurObject();
    virtual void DrawOurObject();
    virtual void PlaceOurObject();
    virtual void NewPointDrawMouse();
    virtual void SetupEditWindow(FernEdit& edit);
    virtual void ShowEditWindowInfo(FernEdit& edit);
    /// Lets the user type mCurPt; false when that was cancelled.
    virtual bool HandleEditWindowEdit(FernEdit& edit);
    virtual void HandleOurUnselect();
    virtual QCursor OurCursor() const;

    TGObject mOurObject;
    TGPoint mFirstPt; ///< the snapped click
    TGPoint mCurPt;
    TGPoint mObjPt; ///< where mOurObject stands
    bool mSelectionCleared = false;
};

/// Drops the object that is made for the click: the whole gesture of a tool that stamps, with a place that can
/// be typed. A tool that does no more than this has it on its card.
bool DropObject(TGPtr<TGDB> db, TGPoint click, const std::function<TGObject(TGPoint)>& make);
