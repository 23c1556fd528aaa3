#pragma once

#include "QuorCommon/TGLine.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ScopeSavers.h"
#include "Tessagramdb/Object/TGObject.h"

struct CornerPick
{
    explicit CornerPick(TGPtr<TGDB> db) : object(db) {}

    const TGObject& Object() const { return object.TheObjS(); }
    /// Whether a tool may change the object. Locked objects and members of groups can be picked, but must not
    /// change.
    bool MayChange() const;
    /// Draws the object highlighted, with its handles.
    void Show(TGPtr<TGDB> db, TGStrokeworks* env) const;

    /// Returns the outline as a polygon; for a spline, that of its path. Cached while the same object is
    /// picked.
    const TGObject& Outline() const;

    PickInfoRec object;
    TGPoint where;
    TGLine leg; ///< set by tools that pick lines and sides of shapes alike

private:
    mutable TGObject mOutline;
    mutable TGObjectSpec mOutlined;
};

/// The gesture of tools that work on two objects: pick one, then the other, with a preview of the result.
class PickTwoDraw : public BaseTool
{
public:
    explicit PickTwoDraw(TGPtr<TGDB> db) : BaseTool(db), mFirst(db), mSecond(db) {}

    bool ToolDraw(TGPoint click) final;

protected:
    /// Picks an object for the tool at pick.where. Returns false if there is none.
    virtual bool PickAt(CornerPick& pick) = 0;
    virtual bool IsAPair() const { return true; }
    virtual void DrawPick(TGStrokeworks* env, const CornerPick& pick) const { pick.Show(mDB, env); }
    /// Draws a preview of what a click on the second object would make.
    virtual void DrawResult(TGStrokeworks* env) const = 0;
    /// Returns whether something was placed.
    virtual bool Place() = 0;

    virtual void Scroll() { mLoop.Scroll(); }
    virtual void NextPoint() { mLoop.NewTGMouse(mSecond.where); }

    CornerPick mFirst;
    CornerPick mSecond;

private:
    void Draw();

    const SnapSetter mNoSnaps{false, false};
    bool mHasPair = false;
};
