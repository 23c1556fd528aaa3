/*
 * Feeds the edit bar. An object goes to the drawing's own handler, a bare line to a handler that
 * the caller supplies, and without a handler nothing happens.
 */
#include "Tessagramdb/Edit/ShowInfo.h"

#include "QuorCommon/TGLog.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Edit/TGEditHandler.h"
#include "Tessagramdb/Layers/TGLayer.h"
#include "Tessagramdb/Object/TGObject.h"

void ShowInfo(TGPtr<TGDB> db, const TGObject& object, std::shared_ptr<TGLayer> layer)
{
    const std::shared_ptr<EditHandler> handler = db->EditHandler();
    if (!handler)
        return;
    handler->Reset(object, layer);
    handler->SetScale(layer ? layer->EffectiveScale() : db->EffectiveScale());
    handler->Flush();
}

void ShowInfo(TGPtr<TGDB> db, const TGObject* object, std::shared_ptr<TGLayer> layer)
{
    // Both branches yield a temporary that ends with this statement, so a handler has to copy the
    // object, as TGEditHandler::Reset() does.
    ShowInfo(db, object ? *object : TGObject(), layer);
}

void CalcPLineEdit(TGPtr<TGDB> db, std::shared_ptr<TGEditHandler> handler, TGLine line, TGObjectList list)
{
    if (!handler)
        return;
    handler->SetPLine(line.p1, line.p2);
    handler->SetScale(db->EffectiveScaleForList(list));
    handler->SetLabels();
}

void ShowPosition(TGPtr<TGDB>) {}

void FilletEditInfo(TGPtr<TGDB>, double)
{
    TGUnimplemented();
}

void OffsetEditInfo(TGPtr<TGDB>, double)
{
    TGUnimplemented();
}
