/*
 * Small services that tools call for palette items, cursors, colors and hover feedback. Apart from
 * AddToolToPalette, which builds an item and hands it to a palette, they mostly pass the call on
 * to other modules.
 */
#include "TessagramPro/Runtime/ToolServices.h"

#include "QuorCommon/TGLog.h"
#include "TessagramPro/Feedback/TickleJob.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Runtime/TGTX9ToolAdapter.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/Forms/FormWidgets.h"

// Starts as true, so a count that a tool remembers is not relied on before the first check.
bool gCheckSelection = true;

TGPickboardItemRef AddToolToPalette(unsigned long position, TGToolID id, TGToolType type,
                                    const std::shared_ptr<TGPickboard>& palette, const QString& name, short)
{
    if (!palette) {
        TGLog("Null palette in AddToolToPalette");
        return nullptr;
    }
    TGToolAttr attributes;
    attributes.Attributes().SetPenPattern(kBlackPat()); // without a pen pattern, its objects would be
                                                        // invisible
    const auto item = std::make_shared<TGPickboardItem>(name, id, type, kToolIsProcedural, attributes);
    // The palette and the caller get the same item. AddToolToRow needs this to find the item again
    // in its groups.
    palette->AddTool(item, position);
    return item;
}

void CallCurrentToolDialog(TGPtr<TGDB>)
{
    // Without a current tool of this kind, the pointer is null and nothing happens.
    if (TGTX9ToolAdapter* adapter = TGTX9ToolAdapter::CurrentTX9Tool())
        adapter->runLegacyOptions();
}

void FernClearTickle(TGPtr<TGDB>)
{
    CleanUpGTickleBuffer();
}

void SpinBeachBall(aCursorInfo&)
{
    // The argument is not used, so callers need not keep any state between calls.
    Platform::SetCursor(Fernworks::watchCsr());
}

Platform::Color RGBtoNSColor(RGBColor color)
{
    return FernColor(color).GetNSColor();
}

RGBColor RGBfromColorWell(const ColorWell* well)
{
    return FernColor(well->Color()).RGB();
}

QMenu* InsertPopup(short)
{
    TGUnimplemented();
    return nullptr;
}

bool DoTrackPopUp(QMenu*, QPoint, short& item)
{
    TGUnimplemented();
    // Also set for callers that read the item without looking at the result.
    item = 0;
    return false;
}

void KillPopup(short, QMenu*)
{
    TGUnimplemented();
}
