/*
 * Maps the segments of a button row to offset types and tool modes through pairs of reading and
 * writing functions.
 */
#include "TessagramPro/Docks/SegmentBinding.h"

#include "TessagramPro/Runtime/ToolModeRec.h"
#include "TessagramPro/Settings/ToolSettings.h"

SegmentBinding::SegmentBinding(aOffsetType& type)
    : SegmentBinding(Values(type, {kOffsetRight, kOffsetCentered, kOffsetLeft}))
{
}

SegmentBinding ToolMode(ToolModeRec& mode)
{
    // The subtraction is its own inverse: mode 1 gives segment 0, and segment 0 gives mode 1
    // again.
    return {[&mode] { return short(1 - mode.TheMode()); },
            [&mode](short segment) { mode.SetMode(short(1 - segment)); }};
}

SegmentBinding ToolModeStd(ToolModeRec& mode)
{
    return {[&mode] { return mode.TheMode(); }, [&mode](short segment) { mode.SetMode(segment); }};
}
