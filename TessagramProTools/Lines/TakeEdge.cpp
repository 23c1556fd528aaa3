/*
 * Picks the edge under a click, highlights it until the button is released, then hands it to the
 * caller's function.
 */
#include "TessagramProTools/Lines/TakeEdge.h"

#include "TessagramPro/Feedback/FernBuffer.h"
#include "TessagramPro/Feedback/LegHighlights.h"
#include "TessagramPro/Operations/ConversionClicks.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "Tessagramdb/Layers/StLayerOfList.h"

bool TakeEdge(TGPtr<TGDB> db, TGPoint where, const std::function<void(const TGLine&)>& take)
{
    PickInfoRec pick(db);
    TGLine edge;
    if (!pick.PickAllLinePtsDeep(where, edge.p1, edge.p2))
        return MissedPick(db, where);
    PlayPickSound();
    CountTakenUp();
    FernBuffer buffer(db);
    buffer.Show([&](TGStrokeworks* env) { HiliteLinePts(db, env, edge.p1, edge.p2, pick); });
    DelayTillMouseUp();
    // The database can go away during the wait. The click still counts as handled, but `take`
    // isn't called.
    if (!db)
        return true;
    // Must exist before the call and until it returns, because its scope sets the layer for
    // `take`.
    const StLayerOfList layer(db, pick.Outermost().List());
    take(edge);
    return true;
}

void SetTakeOrConvertCursor()
{
    // Alt+Shift falls through to the other cursor, which covers converting.
    if (GetModKeys() == kOptionOnly)
        Platform::SetCursor(Fernworks::pickleFork());
    else
        SetDrawOrConvertCursor();
}
