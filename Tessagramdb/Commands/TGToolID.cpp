/*
 * Finds a tool by its name in a hash that is filled from the tool table on the first call.
 */
#include "Tessagramdb/Commands/TGToolID.h"

#include <QHash>

std::optional<TGToolID> ToolIDForSymbolicName(const QString& name)
{
#define TOOL_ID(NAME, TEXT) {QStringLiteral(#NAME), NAME},
    static const QHash<QString, TGToolID> tools = {
#include "Tessagramdb/Commands/ToolIDTable.inc"
    };
#undef TOOL_ID
    const auto found = tools.constFind(name);
    return found == tools.cend() ? std::nullopt : std::optional(*found);
}
