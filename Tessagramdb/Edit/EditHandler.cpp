#include "Tessagramdb/Edit/EditHandler.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGSelectionInfo.h"

std::shared_ptr<EditHandler> MakeDefaultEditHandler(TGPtr<TGDB> db)
{
    return std::make_shared<EditHandler>(db);
}

void SetEditObj(TGPtr<TGDB> db, const TGObjectSpec& object, std::shared_ptr<TGLayer> layer)
{
    if (const auto handler = db->TGEditHandler())
        handler->Reset(object, layer);
}

void FindAndSetEditObj(TGPtr<TGDB> db)
{
    TGSelectionInfo* selection = db->GetSelectionInfo();
    if (selection->Count() == 1)
        SetEditObj(db, selection->FirstObject(), selection->FirstLayer());
    else if (const auto handler = db->TGEditHandler())
        handler->Reset();
}
