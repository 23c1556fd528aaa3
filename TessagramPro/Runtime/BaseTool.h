#pragma once

#include "TessagramPro/Feedback/FernBuffer.h"
#include "TessagramPro/Runtime/ToolLoop.h"

class TGObject;

/// One use of a procedural tool. Its press procedure makes it on the stack and calls ToolDraw, which tracks
/// with mLoop, shows feedback in mBuffer, and places the result. Hover feedback is away meanwhile.
class BaseTool
{
public:
    explicit BaseTool(TGPtr<TGDB> db);
    virtual ~BaseTool();
    BaseTool(const BaseTool&) = delete;
    BaseTool& operator=(const BaseTool&) = delete;

    /// True when something was placed.
    virtual bool ToolDraw(TGPoint click) = 0;

    // A tool may work in a plane of its own; these lead from there into the drawing, and back.

    virtual void MapPoint(TGPoint&) const {}
    virtual void UnMapPoint(TGPoint&) const {}
    virtual void MapObject(TGObject&) const {}
    virtual void UnMapObject(TGObject&) const {}
    virtual void SetupDrawingEnvironment(const TGPoint& /*start*/) {}

protected:
    TGPtr<TGDB> mDB;
    FernBuffer mBuffer;
    ToolLoop mLoop;
    bool mWorking = true; ///< until something is placed

private:
    BaseTool* mOuterTool = nullptr;
};

/// A small cross, or with Shift the sign that a click would leave the tool.
void SetBasicDrawingToolCursor();
