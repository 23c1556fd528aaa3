#include "Tessagramdb/Commands/XTNLMiscCommands.h"

#include "Tessagramdb/Commands/TGKeyCommand.h"
#include "Tessagramdb/External/TGExternal.h"

#include <algorithm>

std::vector<XTNLMiscCmmd> gXMiscCmmdList;

void AddXTNLMiscCmmd(const QString& name, long value, XTNLMiscCmmd::Handler handler)
{
    gXMiscCmmdList.push_back({name, TGExternal::currentExternal(), value, handler});
}

bool PerformXTNLMiscCmmd(const TGKeyCommand& key)
{
    // The plug-in's identifier is not compared, since key commands of the previous version have none.
    const auto found = std::ranges::find_if(gXMiscCmmdList, [&](const XTNLMiscCmmd& each) {
        return each.name == key.Name() && each.value == key.UserValue();
    });
    if (found == gXMiscCmmdList.end())
        return false;
    const XTNLMiscCmmd command = *found; // the handler may register others
    const StExternalState current(command.external);
    return command.handler(command.name, command.value);
}
