#pragma once

#include "TessagramPro/Operations/ConversionClicks.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "Tessagramdb/DB/TGDB.h"

/// A press of a tool that draws circles or arcs. With Option and Shift it turns the clicked object into one.
template <typename Draw, bool (*Convert)(TGPtr<TGDB>, TGPoint)>
bool DrawOrConvert(TGPtr<TGDB> db, TGPoint click)
{
    switch (GetModKeys()) {
    case kNoModKeys:
    case kOptionOnly:
    case kCommandOnly:
        return Draw(db).ToolDraw(click);
    case kShiftOnly:
    case kShiftCommand:
        return FallOutOnShiftClick();
    case kShiftOption:
        return Convert(db, db->UnsnappedPt());
    default:
        return true;
    }
}

/// The cursor of such a tool.
void SetArcToolCursor2D();
