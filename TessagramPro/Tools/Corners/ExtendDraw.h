#pragma once

#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ToolModeRec.h"
#include "TessagramPro/Tools/Corners/OpenEnd.h"

/// Press near the end of an open object and lead arcs on from there.
class ExtendDraw : public BaseTool
{
public:
    bool ToolDraw(TGPoint click) final;

protected:
    ExtendDraw(TGPtr<TGDB> db, ToolModeRec& mode, bool asOnePath)
        : BaseTool(db), mFrom(db), mMode(mode), mAsOnePath(asOnePath)
    {
    }

    /// Makes mArcs, or none. The snapped pointer is mPointer.
    virtual void FollowPointer() = 0;
    virtual void NextPoint() = 0;
    virtual void SetUpEdit() = 0;
    virtual void ShowValues() = 0;
    /// Also makes the arcs.
    virtual bool EditValues() = 0;
    virtual void DrawMore(TGStrokeworks*) const {}

    /// Only the last one ends with the arrowhead that the object has there.
    TGObject NewArc(bool isLast = true) const;

    OpenEnd mFrom;
    ToolModeRec& mMode;
    TGPoint mPointer;
    std::vector<TGObject> mArcs;
    /// What the arcs end on while tangent snapping is on; an empty object without one.
    TGObject mTarget;

private:
    void PickTarget();
    void Draw();

    const bool mAsOnePath;
};

/// Highlights what such a tool can begin with.
void ShowExtendable(TGPtr<TGDB> db, TGStrokeworks* env);
void SetExtendCursor();
