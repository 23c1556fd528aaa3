#include "Tessagram/Application/TGApplication.h"

#include "Platform/Appearance.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Pickboard/OpenPickboard.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGKeyCommand.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/Commands/XTNLMiscCommands.h"
#include "Tessagramdb/Forms/FormPane.h"

#include <QIcon>

namespace {

using Event = Platform::Event;
using Type = TGCommandType;

bool ChooseTool(const TGToolID& tool, bool withOptions)
{
    const TGPickboardItemRef item = TGPickboard::GetToolByToolID(tool);
    if (!item)
        return false;
    SetCurrentTool(item);
    ReturnKeyboardToCanvas();
    if (withOptions)
        OpenToolOptions(tool);
    return true;
}

bool CarryOut(const TGKeyCommand& key, const Event& event)
{
    switch (key.Type()) {
    case Type::tool:
        return ChooseTool(key.ToolID(), event.modifiers & Event::Alt);
    case Type::menu:
        return PerformMenuKeyCommand(key);
    case Type::xtnlMisc:
        return PerformXTNLMiscCmmd(key);
    case Type::lastTool:
    case Type::editAllLayers:
        // Held down, these would swing to and fro.
        return event.repeat || PerformCommand(CommandOfKeyType(key.Type()));
    case Type::snapPercentOptions:
    case Type::snapDistOptions:
    case Type::snapOffsetOptions:
        return PerformCommand(CommandOfKeyType(key.Type()));
    default:
        return false;
    }
}

const Commands kCommands{
    {cmdLastTool, [] { SetCurrentTool(PreviousTool()); }, [] { return bool(PreviousTool()); }},
};

} // namespace

TGApplication::TGApplication(int& argc, char** argv) : QApplication(argc, argv)
{
    setApplicationName(kName);
    setApplicationVersion(kVersion);
    setDesktopFileName(u"tessagram"_qs);
    setWindowIcon(QIcon(u":/Tessagram/Tessagram.svg"_qs));
    Platform::KeepHintsReadable();
}

bool TGApplication::performKeyEquivalent(const Event& event)
{
    return event.type == Event::Type::KeyDown &&
           std::ranges::any_of(TGKeyCommand::CommandsMatchingEvent(event),
                               [&](const TGKeyCommandRef& key) { return CarryOut(*key, event); });
}
