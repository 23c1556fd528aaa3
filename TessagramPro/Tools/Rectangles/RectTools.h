#pragma once

#include "TessagramPro/Runtime/ToolModeRec.h"
#include "TessagramPro/Tools/Circles/RoundTools.h"

/// In mode 0, the tool draws from corner to corner, in mode 1 around a center line.
template <ToolModeRec& mode, typename ByCorners, typename ByCenterLine>
class DrawInMode
{
public:
    explicit DrawInMode(TGPtr<TGDB> db) : mDB(db) {}

    bool ToolDraw(TGPoint click) const
    {
        return mode.TheMode() == 0 ? ByCorners(mDB).ToolDraw(click) : ByCenterLine(mDB).ToolDraw(click);
    }

private:
    TGPtr<TGDB> mDB;
};
