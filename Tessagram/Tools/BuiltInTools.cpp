/*
 * Collects the built-in tools as their static objects are constructed, and later gives each to its
 * palette item. Registering only stores a row; the factories run in BindBuiltInTools, which needs
 * the palette's items to exist.
 */
#include "Tessagram/Tools/BuiltInTools.h"

#include "QuorCommon/TGLog.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"

#include <vector>

namespace {

struct Row
{
    TGToolID id;
    quint32 capabilities;
    BuiltInTool::Factory factory;
};

std::vector<Row>& Rows()
{
    // Created at the first call, so registration works in whatever order the files' static objects
    // are constructed.
    static std::vector<Row> rows;
    return rows;
}

} // namespace

BuiltInTool::BuiltInTool(const TGToolID& id, quint32 capabilities, Factory factory)
{
    Rows().push_back({id, capabilities, std::move(factory)});
}

void BindBuiltInTools()
{
    for (const Row& row : Rows()) {
        const auto item = TGPickboard::GetToolByToolID(row.id);
        if (!item) {
            TGLogError("The palette has no item for the tool %s", qUtf8Printable(row.id.UUIDString()));
            continue;
        }
        item->SetDrawingTool(row.factory());
        item->SetCapabilities(row.capabilities);
    }
}
