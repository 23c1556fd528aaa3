#pragma once

#include "TessagramPro/Runtime/BaseTool.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QCursor>

#include <functional>

class FernEdit;

/// Places one object. It follows the pointer while the button is held, and stays where the button is released
/// or at typed coordinates. The object is a point, unless a subclass creates another.
class BasicPointDraw : public BaseTool
{
public:
    using BaseTool::BaseTool;

    bool ToolDraw(TGPoint click) override;

protected:
    /// Creates mOurObject at mFirstPt, and sets mObjPt.
    virtual void InitOurObject();
    /// Moves mOurObject to mCurPt.
    virtual void SetOurObject();
    virtual void DrawOurObject();
    virtual void PlaceOurObject();
    virtual void NewPointDrawMouse();
    virtual void SetupEditWindow(FernEdit& edit);
    virtual void ShowEditWindowInfo(FernEdit& edit);
    /// Lets the user type mCurPt. Returns false if the user cancels.
    virtual bool HandleEditWindowEdit(FernEdit& edit);
    virtual void HandleOurUnselect();
    virtual QCursor OurCursor() const;

    TGObject mOurObject;
    TGPoint mFirstPt; ///< the snapped click
    TGPoint mCurPt;
    TGPoint mObjPt; ///< the position of mOurObject
    bool mSelectionCleared = false;
};

/// Places the object that `make` creates for a point: the whole gesture of a tool that places objects with a
/// click or at typed coordinates. A tool that does nothing else sets ToolCard::drop instead.
bool DropObject(TGPtr<TGDB> db, TGPoint click, const std::function<TGObject(TGPoint)>& make);
