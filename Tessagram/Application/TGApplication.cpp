#include "Tessagram/Application/TGApplication.h"

#include "Platform/Appearance.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Documents/TextCommands.h"
#include "Tessagram/Pickboard/OpenPickboard.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGKeyCommand.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/Commands/XTNLMiscCommands.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QIcon>
#include <QProxyStyle>

namespace {

using Event = Platform::Event;
using Type = TGCommandType;

bool ChooseTool(const TGToolID& tool, bool withOptions)
{
    const TGPickboardItemRef item = TGPickboard::GetToolByToolID(tool);
    if (!item)
        return false;
    TakeTool(item, withOptions);
    return true;
}

bool CarryOut(const TGKeyCommand& key, const Event& event)
{
    switch (key.Type()) {
    case Type::tool:
        return event.repeat || ChooseTool(key.ToolID(), event.modifiers & Event::Alt);
    case Type::menu:
        return PerformMenuKeyCommand(key);
    case Type::xtnlMisc:
        return PerformXTNLMiscCmmd(key);
    case Type::lastTool:
    case Type::editAllLayers:
        // These switch back and forth, so ignore repeats while the key is held.
        return event.repeat || PerformCommand(CommandOfKeyType(key.Type()));
    case Type::snapPercentOptions:
    case Type::snapDistOptions:
    case Type::snapOffsetOptions:
        return PerformCommand(CommandOfKeyType(key.Type()));
    default:
        return false;
    }
}

/// *Paste Text Style* and *Paste Options…* have the same shortcut. *Paste Options…* comes first and is always
/// enabled, so swap them while there is a text to paste to.
TGKeyCommandList CommandsOf(const Event& event)
{
    TGKeyCommandList commands = TGKeyCommand::CommandsMatchingEvent(event);
    auto* const document = dynamic_cast<TGDrawingDocument*>(FrontDocument());
    const auto runs = [](qint64 number) {
        return [number](const TGKeyCommandRef& each) { return each->MenuCommand() == number; };
    };
    const auto options = std::ranges::find_if(commands, runs(cmdPasteOptions));
    const auto style = std::find_if(options, commands.end(), runs(cmdTextPasteStyle));
    if (style != commands.end() && document && HasTextAtHand(*document))
        std::iter_swap(options, style);
    return commands;
}

class TipSwitch : public QObject
{
public:
    using QObject::QObject;

protected:
    bool eventFilter(QObject*, QEvent* event) override
    {
        return event->type() == QEvent::ToolTip && !TGUserDefaults::DisplayToolTips();
    }
};

/// The style of the desktop, without icons on the buttons of dialogs.
class StyleWithoutButtonIcons : public QProxyStyle
{
public:
    int styleHint(StyleHint hint, const QStyleOption* option, const QWidget* widget,
                  QStyleHintReturn* data) const override
    {
        return hint == SH_DialogButtonBox_ButtonsHaveIcons
                   ? false
                   : QProxyStyle::styleHint(hint, option, widget, data);
    }
};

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
    setStyle(new StyleWithoutButtonIcons);
    Platform::KeepHintsReadable();
    Platform::FollowScaleOfScreen();
    installEventFilter(new TipSwitch(this));
    // The native dialogs of some desktops replace files without asking, and open behind the drawing.
    setAttribute(Qt::AA_DontUseNativeDialogs);
    setAttribute(Qt::AA_CompressTabletEvents); // otherwise, large drawings fall seconds behind a pen
}

bool TGApplication::performKeyEquivalent(const Event& event)
{
    return event.type == Event::Type::KeyDown &&
           std::ranges::any_of(CommandsOf(event),
                               [&](const TGKeyCommandRef& key) { return CarryOut(*key, event); });
}
