/*
 * Holds the global command list and searches it by event, shortcut, menu item, type or tool. Most
 * lookups go through FirstActive(), which returns the first match in list order, or null while
 * processing is disabled; list order therefore decides between commands that share a shortcut.
 * Functions with an output parameter pass the result through HandOut(). Loading and default
 * commands fill the same list, so references into it do not survive a reload.
 */
#include "Tessagramdb/Commands/KeyCommandList.h"

#include "QuorCommon/TGLog.h"

#include <algorithm>

TGKeyCommandList gTGkeyCmmds;

namespace {

// Shared by all lists. FindPaletteCommand() and CommandsMatchingShortcuts() do not look at it, so
// they also work while processing is disabled.
bool commandProcessingIsActive = true;

// Each entry is dereferenced for the test, so the list must not contain null references.
template <typename Test>
TGKeyCommandRef First(const TGKeyCommandList& list, Test fits)
{
    const auto found = std::ranges::find_if(list, [&](const TGKeyCommandRef& each) { return fits(*each); });
    return found == list.end() ? nullptr : *found;
}

template <typename Test>
TGKeyCommandRef FirstActive(const TGKeyCommandList& list, Test fits)
{
    return commandProcessingIsActive ? First(list, fits) : nullptr;
}

/// The digit or sign that a key types with Shift, as a shortcut without Shift. Null for all other keys.
TGShortcut SignTypedWithShift(const Platform::Event& event)
{
    using Platform::Event;
    const QChar typed = event.text.isEmpty() ? QChar() : event.text.front();
    // Letters are left out on purpose: they keep Shift as part of their shortcut, so Shift+A never
    // turns into plain A.
    const bool isSign = typed.isDigit() || typed.isPunct() || typed.isSymbol();
    // With Ctrl, the system does not report every sign. The text is then the one without Shift.
    const bool isKnown = event.text != event.plainText || !(event.modifiers & Event::Ctrl);
    // On the keypad, Shift is not what selects the sign, so such events get no second shortcut.
    const bool isShifted = event.modifiers & Event::Shift && !(event.modifiers & Event::Keypad);
    if (!event.IsKey() || !isShifted || !isSign || !isKnown)
        return {};
    // If Shift+7 types "/", this gives "/" without Shift, and Ctrl+Shift+7 gives Ctrl+"/" when the
    // system reports the sign. The cast before ~ keeps modifier bits above the lower 32 from being
    // cleared.
    return {ShortcutFromEvent(event).Modifiers() & ~quint64(Event::Shift), typed.unicode()};
}

// Leaves the result untouched if nothing was found, so callers must check the return value before
// using it.
bool HandOut(const TGKeyCommandRef& found, TGKeyCommandRef& result)
{
    if (found)
        result = found;
    return bool(found);
}

} // namespace

void AddUniqueKeyCommand(TGKeyCommandList& list, const TGKeyCommandRef& command)
{
    if (std::ranges::count(list, command) == 0)
        list.push_back(command);
    else
        TGLogInfo("Duplicate command not added. mItemName: %s", qUtf8Printable(command->Name()));
}

void RemoveCommand(const TGKeyCommandRef& command)
{
    // Erases the first equal entry at most, which is enough as long as commands are added through
    // AddUniqueKeyCommand().
    if (const auto found = std::ranges::find(gTGkeyCmmds, command); found != gTGkeyCmmds.end())
        gTGkeyCmmds.erase(found);
    else
        TGTrace("Did not removed command from list");
}

void TGKeyCommand::EnableCommandProcessing()
{
    commandProcessingIsActive = true;
}

void TGKeyCommand::DisableCommandProcessing()
{
    commandProcessingIsActive = false;
}

void TGKeyCommand::LoadDefaultKeyCommands()
{
    gTGkeyCmmds = DefaultKeyCommands();
}

TGKeyCommandList TGKeyCommand::CommandsMatchingEvent(const Platform::Event& event)
{
    TGKeyCommandList matches;
    // On many keyboards, digits and some signs need Shift.
    for (const TGShortcut& pressed : {ShortcutFromEvent(event), SignTypedWithShift(event)}) {
        // The shortcut as pressed has priority: the variant without Shift is tried only if the
        // first found nothing. A null shortcut ends the search, since it would otherwise match
        // commands by their empty entries.
        if (!commandProcessingIsActive || pressed.Null() || !matches.empty())
            break;
        // A command is inserted once per matching shortcut: not at all for none, and twice if it
        // lists the same shortcut twice.
        for (const TGKeyCommandRef& command : gTGkeyCmmds)
            matches.insert(matches.end(), std::ranges::count(command->mShortcuts, pressed), command);
    }
    return matches;
}

bool TGKeyCommand::FindCommand(const Platform::Event& event, TGKeyCommandRef& command)
{
    return HandOut(
        FirstActive(gTGkeyCmmds, [&](const TGKeyCommand& each) { return each.MatchesEvent(event); }),
        command);
}

TGKeyCommandList TGKeyCommand::CommandsMatchingShortcuts(const std::vector<TGShortcut>& shortcuts)
{
    // Null entries are skipped, or two commands without a key would count as sharing one. Unlike
    // CommandsMatchingEvent(), this adds a command once, however many of its shortcuts match.
    const auto isWanted = [&](const TGShortcut& own) {
        return !own.Null() && std::ranges::count(shortcuts, own) > 0;
    };
    TGKeyCommandList matches;
    for (const TGKeyCommandRef& command : gTGkeyCmmds) {
        if (std::ranges::any_of(command->mShortcuts, isWanted))
            matches.push_back(command);
    }
    return matches;
}

bool TGKeyCommand::FindPaletteCommand(const QString& toolName, TGKeyCommandRef& command)
{
    const auto fits = [&](const TGKeyCommand& each) {
        return each.Type() == TGCommandType::tool && each.Name() == toolName;
    };
    return HandOut(First(gTGkeyCmmds, fits), command);
}

TGKeyCommandRef FindKeyCommandsMatchingMenuCommand(qint64 command, const QString& title)
{
    return FirstActive(gTGkeyCmmds,
                       [&](const TGKeyCommand& each) { return each.MatchesMenuItem(command, title); });
}

TGKeyCommandRef FindKeyCommandsMatchingType(TGCommandType type)
{
    return FirstActive(gTGkeyCmmds, [&](const TGKeyCommand& each) { return each.Type() == type; });
}

TGKeyCommandRef FindKeyCommandsMatchingToolID(const TGToolID& tool)
{
    return FirstActive(gTGkeyCmmds, [&](const TGKeyCommand& each) {
        return each.Type() == TGCommandType::tool && each.ToolID() == tool;
    });
}

bool CommandListContainsCommandType(const TGKeyCommandList& list, TGCommandType lowest, TGCommandType highest,
                                    TGKeyCommandRef& command)
{
    const auto fits = [&](const TGKeyCommand& each) {
        // Both ends belong to the range, which lets the overload for a single type pass it as
        // lowest and highest.
        return each.Type() >= lowest && each.Type() <= highest;
    };
    return HandOut(FirstActive(list, fits), command);
}

bool CommandListContainsCommandType(const TGKeyCommandList& list, TGCommandType type,
                                    TGKeyCommandRef& command)
{
    return CommandListContainsCommandType(list, type, type, command);
}

QString KeyTextOf(const TGKeyCommandRef& command)
{
    // The conditional yields a temporary vector, which the loop keeps alive until it ends. A null
    // command gives an empty one, so nothing is dereferenced. Entries without a character are
    // passed over in favour of a later one.
    for (const TGShortcut& shortcut : command ? command->Shortcuts() : std::vector<TGShortcut>()) {
        if (shortcut.Character() != kNoCharacter)
            return shortcut.Text();
    }
    return {};
}
