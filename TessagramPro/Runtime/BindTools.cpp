#include "TessagramPro/Runtime/BindTools.h"

#include "Tessagramdb/Commands/TGPickboard.h"

namespace {

/// Keeps the object until the program ends. The list is never destroyed, since the palette's items point to
/// these objects until the very end.
void Keep(std::shared_ptr<void> part)
{
    static auto* const kept = new std::vector<std::shared_ptr<void>>;
    kept->push_back(std::move(part));
}

TGPickboardItemRef Bind(const TGToolID& id, std::shared_ptr<TGTool> tool, unsigned capabilities)
{
    const TGPickboardItemRef item = TGPickboard::GetToolByToolID(id);
    if (item) {
        item->SetDrawingTool(std::move(tool));
        item->SetCapabilities(capabilities);
    }
    return item;
}

} // namespace

TGPickboardItemRef BindTool(const TGToolID& id, const ToolProcedures& procedures, unsigned capabilities)
{
    const auto adapter = std::make_shared<TGTX9ToolAdapter>(procedures);
    Keep(adapter);
    return Bind(id, adapter->bridge(), capabilities);
}

TGPickboardItemRef BindTool(const TGToolID& id, std::unique_ptr<CTGDrawingToolDelegate> delegate,
                            unsigned capabilities)
{
    const auto tool = std::make_shared<CTGDrawingTool>(delegate.get());
    Keep(std::move(delegate));
    Keep(tool);
    return Bind(id, tool->bridge(), capabilities);
}
