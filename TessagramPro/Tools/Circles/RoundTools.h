#pragma once

#include "TessagramPro/Operations/ConversionClicks.h"
#include "Tessagramdb/DB/TGDB.h"

/// A press of a tool that draws rectangles, circles or arcs. With Option and Shift it turns the clicked
/// object into one.
template <typename Draw, bool (*Convert)(TGPtr<TGDB>, TGPoint)>
bool DrawOrConvert(TGPtr<TGDB> db, TGPoint click)
{
    return DrawOrConvert([&] { return Draw(db).ToolDraw(click); },
                         [&] { return Convert(db, db->UnsnappedPt()); });
}
