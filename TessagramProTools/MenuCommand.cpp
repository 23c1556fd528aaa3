/*
 * Collects commands that register themselves on construction, and turns them into menu items in
 * InstallMenuCommands. The list holds plain pointers, so a command must exist before the
 * installation and must not be destroyed before it.
 */
#include "TessagramProTools/MenuCommand.h"

#include "TessagramProTools/PlugIn.h"
#include "Tessagramdb/Commands/TGMenuHandler.h"

#include <algorithm>
#include <vector>

namespace {

/// A function, since the first card may be constructed before the globals of this file.
std::vector<const MenuCommand*>& AllCommands()
{
    static std::vector<const MenuCommand*> commands;
    return commands;
}

} // namespace

MenuCommand::MenuCommand(const MenuCommandCard& card) : mCard(card)
{
    AllCommands().push_back(this);
}

void InstallMenuCommands()
{
    // Globals of different source files are constructed in no fixed order, so place decides.
    // Commands with equal places may come in either order.
    std::ranges::sort(AllCommands(), {}, [](const MenuCommand* command) { return command->Card().place; });
    for (const MenuCommand* const command : AllCommands()) {
        const MenuCommandCard& card = command->Card();
        TGMenuHandler& handler =
            TGMenuHandler::Add(GetLocalizedNSString(QString::fromUtf8(card.title)), card.run);
        if (card.isOfUse)
            handler.EnabledWhen(card.isOfUse);
        // Captures the pointer, not its value, so a later change of the setting counts.
        if (card.isOffered)
            handler.OfferedWhen([isOffered = card.isOffered] { return *isOffered; });
    }
}
