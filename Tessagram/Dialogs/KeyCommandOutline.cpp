/*
 * Builds a tree of what can have a keyboard shortcut, and changes or describes the shortcuts of
 * one entry. loadCommandItems() collects menus, palettes and miscellaneous commands, then searches
 * that tree to find saved line weight commands that it doesn't contain yet. Each entry that isn't
 * a group carries a meaning, from which a key command can be made, and the existing key command or
 * null. The tree is a snapshot: SetShortcutsOfItem() changes the program's list but not the item,
 * so the tree must be loaded again to show a newly added command.
 */
#include "Tessagram/Dialogs/KeyCommandOutline.h"

#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Pickboard/TGPickboardController.h"
#include "Tessagramdb/Commands/KeyCommandList.h"
#include "Tessagramdb/Commands/TGMenuItem.h"
#include "Tessagramdb/Commands/XTNLMiscCommands.h"
#include "Tessagramdb/External/TGExternal.h"
#include "Tessagramdb/StringTable.h"

#include <QMenu>

namespace {

using Item = TGKeyCommandChildItem;
using Items = std::vector<Item>;

constexpr int kFirstMiscellaneous = 3; // the first type after tool and menu
// The loop in enumerateMiscellaneousCommands() runs over all numbers up to this one, so a type
// added after it is not listed until this changes.
constexpr int kLastMiscellaneous = int(TGCommandType::liveEyeDropper);

/// Lists the items of all submenus in one level. Each name contains the titles of its submenus.
void enumerateMenu(QMenu* menu, const QString& prefix, Items& rows)
{
    // Comes first so that the actions read below are the current ones.
    menuNeedsUpdate(menu);
    for (const QAction* const action : menu->actions()) {
        const auto* const item = dynamic_cast<const TGMenuItem*>(action);
        if (!item || item->Title().isEmpty())
            continue;
        const QString title = item->Title();
        // An item with a submenu adds only its title to the prefix and gets no row. "Left" in the
        // submenu "Align" becomes "Align > Left", but its key command is made and looked up with
        // the bare title "Left".
        if (item->menu())
            enumerateMenu(item->menu(), prefix + title + u" > "_qs, rows);
        else if (item->Command() != 0)
            rows.push_back({prefix + title, TGKeyCommand(item->Command(), title),
                            FindKeyCommandsMatchingMenuCommand(item->Command(), title)});
    }
}

Items Menus()
{
    Items menus;
    for (const QAction* const action : ApplicationMainMenu()->actions()) {
        // The reference from emplace_back() stays valid because `menus` doesn't grow while
        // enumerateMenu() fills the children.
        if (const auto* const item = dynamic_cast<const TGMenuItem*>(action); item && item->menu())
            enumerateMenu(item->menu(), {}, menus.emplace_back(Item{item->Title()}).children);
    }
    return menus;
}

Items enumerateToolsInPalette(TGPickboard& palette)
{
    Items rows;
    for (const TGPickboardItemRef& tool : palette.Tools()) {
        // The row shows the display name, while the key command keeps ToolName(). Items that are
        // no drawing tools are left out.
        if (tool->DrawingTool())
            rows.push_back({tool->ToolDisplayName(), TGKeyCommand(tool->ToolID(), tool->ToolName()),
                            FindKeyCommandsMatchingToolID(tool->ToolID())});
    }
    return rows;
}

Items Palettes()
{
    Items palettes;
    for (const TGPickboardWindow* const window : TGPickboardWindow::All()) {
        if (const auto palette = window->windowController().palette())
            palettes.push_back(
                {.name = window->windowTitle(), .children = enumerateToolsInPalette(*palette)});
    }
    return palettes;
}

/// Types that occur in files, but that nothing carries out.
constexpr TGCommandType kOnlyInFiles[] = {TGCommandType::repeatLast, TGCommandType::appleHiCommand,
                                          TGCommandType::toggleThroughOptions};

/// Commands that are in no menu, but can have a keyboard shortcut.
constexpr std::pair<TGMenuCommand, const char*> kOnlyByKey[] = {
    {cmdTurnObjectSnapOn, "Turn Object Snap On"},
    {cmdTurnObjectSnapOff, "Turn Object Snap Off"},
    {cmdTurnGridSnapOn, "Turn Grid Snap On"},
    {cmdTurnGridSnapOff, "Turn Grid Snap Off"},
    {cmdShowSidebar, "Show Sidebar"},
    {cmdHideSidebar, "Hide Sidebar"},
    {cmdDumpDrawingToConsole, "Write Drawing to Log"},
    {cmdDumpLayerSummaryToConsole, "Write Layers to Log"},
};

/// A command of a plug-in, or of the program itself.
Item ItemOf(const XTNLMiscCmmd& command)
{
    const TGUUID plugIn = command.external ? command.external->identifier() : TGUUID::Zero();
    const TGKeyCommand meaning(plugIn, command.value, command.name);
    // The first key command with the same type, name and value counts. Without one the row gets a
    // null reference, which means that it has no shortcut yet.
    const auto bound = std::ranges::find_if(gTGkeyCmmds, [&](const TGKeyCommandRef& each) {
        return each->Type() == TGCommandType::xtnlMisc && each->Name() == command.name &&
               each->UserValue() == command.value;
    });
    return {KeyCommandText(command.name), meaning, bound == gTGkeyCmmds.end() ? TGKeyCommandRef() : *bound};
}

Items enumerateMiscellaneousCommands()
{
    Items rows;
    for (int number = kFirstMiscellaneous; number <= kLastMiscellaneous; ++number) {
        const auto type = TGCommandType(number);
        const qint64 command = CommandOfKeyType(type);
        // A type whose command number is unknown to the program is skipped. Types without a
        // number, for which CommandOfKeyType() gives 0, are kept.
        if (std::ranges::count(kOnlyInFiles, type) > 0 || (command != 0 && !FindCommand(command)))
            continue;
        // This one type stands for a whole list of commands, so it is replaced by a row for each
        // of them.
        if (type == TGCommandType::xtnlMisc) {
            std::ranges::transform(gXMiscCmmdList, std::back_inserter(rows), ItemOf);
            continue;
        }
        rows.push_back(
            {TGStringFromECommandType(type), TGKeyCommand(type), FindKeyCommandsMatchingType(type)});
    }
    for (const auto& [number, text] : kOnlyByKey) {
        const QString name = KeyCommandText(text);
        rows.push_back({name, TGKeyCommand(number, name), FindKeyCommandsMatchingMenuCommand(number, name)});
    }
    // Sorted only now, so that the rows from all three sources mix. Capital letters come before
    // small ones.
    std::ranges::sort(rows, {}, &Item::name);
    return rows;
}

// Compares addresses, so only the very same key command counts, not an equal one. Groups have no
// command of their own and are searched through their children.
bool Shows(const Items& items, const TGKeyCommandRef& command)
{
    return std::ranges::any_of(items, [&](const Item& item) {
        return (item.command && &*item.command == &*command) || Shows(item.children, command);
    });
}

// Without these rows, a saved shortcut for a line weight that no menu offers would be in effect
// but not in the list. The row's meaning is a copy of the saved command.
Items OtherLineWeights(const Items& shown)
{
    Items rows;
    for (const TGKeyCommandRef& command : gTGkeyCmmds) {
        if (command->IsLineWeightCommand() && !Shows(shown, command))
            rows.push_back(
                {command->Name().isEmpty() ? KeyCommandText("Unnamed Line Weight") : command->Name(),
                 *command, command});
    }
    return rows;
}

} // namespace

Items loadCommandItems()
{
    Items groups{{.name = KeyCommandText("Menus"), .children = Menus()},
                 {.name = KeyCommandText("Tools"), .children = Palettes()},
                 {.name = KeyCommandText("Miscellaneous"), .children = enumerateMiscellaneousCommands()}};
    // Needs the three finished groups to compare with. Those are present even when empty, but this
    // one only if it has rows.
    if (Items weights = OtherLineWeights(groups); !weights.empty())
        groups.push_back(
            {.name = KeyCommandText("Other Saved Line Weight Shortcuts"), .children = std::move(weights)});
    return groups;
}

void SetShortcutsOfItem(const Item& item, const std::vector<TGShortcut>& shortcuts)
{
    // An existing key command is changed in place; otherwise a new one is made from the meaning.
    // The item must not be a group, which has neither.
    const TGKeyCommandRef command = item.command ? item.command : TGKeyCommandRef(*item.meaning);
    command->SetShortcuts(shortcuts);
    // RemoveCommand() can get a command that was never in the list, and AddCommand() one that is
    // already there, so both have to cope with that.
    if (shortcuts.empty())
        RemoveCommand(command);
    else
        AddCommand(command);
}

QString ShortcutsText(const TGKeyCommandRef& command)
{
    if (!command)
        return {};
    // The command itself is one of the matches, so only a second one means that the shortcuts are
    // shared.
    const bool isShared = TGKeyCommand::CommandsMatchingShortcuts(command->Shortcuts()).size() > 1;
    QStringList texts;
    for (const TGShortcut& shortcut : command->Shortcuts()) {
        // Null shortcuts are left out, so a command that has no others gives an empty text.
        if (!shortcut.Null())
            texts << (isShared ? shortcut.Text() + u" ⚠"_qs : shortcut.Text());
    }
    return texts.join(u", "_qs);
}
