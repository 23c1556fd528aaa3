#pragma once

#include "TessagramPro/Operations/ConversionClicks.h"
#include "Tessagramdb/DB/TGDB.h"

/// Handles a press of a tool that draws rectangles, circles or arcs. With Alt+Shift it converts the clicked
/// object instead.
template <typename Draw, bool (*Convert)(TGPtr<TGDB>, TGPoint)>
bool DrawOrConvert(TGPtr<TGDB> db, TGPoint click)
{
    return DrawOrConvert([&] { return Draw(db).ToolDraw(click); },
                         [&] { return Convert(db, db->UnsnappedPt()); });
}
