#include "Tessagram/Pickboard/OpenPickboard.h"

#include "Tessagram/Tools/BuiltInTools.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboard.h"

namespace {

/// It is in no palette, but it becomes current like the others.
void ListPasteSpecialTool()
{
    const TGPickboardItemRef item = TGPasteSpecialToolRef();
    item->SetToolType(TGToolType::drawing);
    item->SetToolIndex(TGPickboard::GlobalToolList().size());
    TGPickboard::GlobalToolList().push_back(item);
}

} // namespace

void OpenPickboard()
{
    GetTGPickboard() = std::make_shared<TGPickboard>(TGPickboard::BuiltInDescription());
    ListPasteSpecialTool();
    BindBuiltInTools();
}
