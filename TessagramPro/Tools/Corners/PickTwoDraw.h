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
    /// Anything may be measured; what is locked or lies in a group stays as it is.
    bool MayChange() const;
    /// Highlighted, with its handles.
    void Show(TGPtr<TGDB> db, TGStrokeworks* env) const;

    /// As a polygon; of a spline that of its path. Made once while the same object is picked.
    const TGObject& Outline() const;

    PickInfoRec object;
    TGPoint where;
    TGLine leg; ///< for a tool that picks lines and sides alike

private:
    mutable TGObject mOutline;
    mutable TGObjectSpec mOutlined;
};

/// The gesture of tools that work between two things: pick one, then the other, and see at once what comes of
/// them.
class PickTwoDraw : public BaseTool
{
public:
    explicit PickTwoDraw(TGPtr<TGDB> db) : BaseTool(db), mFirst(db), mSecond(db) {}

    bool ToolDraw(TGPoint click) final;

protected:
    /// Whether something for the tool lies at pick.where.
    virtual bool PickAt(CornerPick& pick) = 0;
    virtual bool IsAPair() const { return true; }
    virtual void DrawPick(TGStrokeworks* env, const CornerPick& pick) const { pick.Show(mDB, env); }
    /// What a click on the second would make.
    virtual void DrawResult(TGStrokeworks* env) const = 0;
    /// True when it has placed something.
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
