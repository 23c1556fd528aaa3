#include "Tessagramdb/Edit/ShowInfo.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGLayer.h"
#include "Tessagramdb/Edit/EditHandler.h"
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
    ShowInfo(db, object ? *object : TGObject(), layer);
}
