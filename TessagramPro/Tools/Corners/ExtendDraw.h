#pragma once

#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ToolModeRec.h"
#include "TessagramPro/Tools/Corners/OpenEnd.h"

/// Extends an open object with arcs, from the end nearer to the press.
class ExtendDraw : public BaseTool
{
public:
    bool ToolDraw(TGPoint click) final;

protected:
    ExtendDraw(TGPtr<TGDB> db, ToolModeRec& mode, bool asOnePath)
        : BaseTool(db), mFrom(db), mMode(mode), mAsOnePath(asOnePath)
    {
    }

    /// Updates mArcs for mPointer, the snapped pointer. Leaves mArcs empty if no arc fits.
    virtual void FollowPointer() = 0;
    virtual void NextPoint() = 0;
    virtual void SetUpEdit() = 0;
    virtual void ShowValues() = 0;
    /// Also updates mArcs.
    virtual bool EditValues() = 0;
    virtual void DrawMore(TGStrokeworks*) const {}

    /// Returns an arc with the look of the object. Only the last arc gets the arrowhead that the object has
    /// at this end.
    TGObject NewArc(bool isLast = true) const;

    OpenEnd mFrom;
    ToolModeRec& mMode;
    TGPoint mPointer;
    std::vector<TGObject> mArcs;
    /// The object that the arcs touch while snapping to tangents is on, or an empty object.
    TGObject mTarget;

private:
    void PickTarget();
    void Draw();

    const bool mAsOnePath;
};

/// Highlights the object under the pointer if arcs can extend it.
void ShowExtendable(TGPtr<TGDB> db, TGStrokeworks* env);
void SetExtendCursor();
