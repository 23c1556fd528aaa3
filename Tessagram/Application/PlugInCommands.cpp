// The menus of the commands that plug-ins add.

#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Application/MenuItems.h"
#include "Tessagramdb/Commands/TGMenuHandler.h"
#include "Tessagramdb/Commands/TGMenuItem.h"

namespace {

using Place = TGMenuHandler::Place;

// The place is a template argument, so each instance is a plain function that the table below can
// name. Rows appear in the order of TGMenuHandler::All().
template <Place place>
void Fill(TGDrawingDocument& document, QMenu& menu)
{
    for (TGMenuHandler& handler : TGMenuHandler::All()) {
        if (handler.MenuPlace() != place || !handler.IsOffered())
            continue;
        // The row keeps the drawing for which the menu was filled, but only a reference to its
        // handler, which must therefore outlive the row.
        TGMenuItem* const item =
            AddMenuItem(menu, handler.Title(), handler.Command(),
                        [&handler, db = document.DB()] { handler.performWithExternalHandler(db); });
        item->SetHandler(&handler);
        item->setEnabled(handler.IsEnabled(document.DB()));
    }
}

// Looks at the place alone, not at IsOffered(), so this can be true while Fill() adds no row.
template <Place place>
bool HasAny()
{
    return std::ranges::any_of(TGMenuHandler::All(),
                               [](const TGMenuHandler& each) { return each.MenuPlace() == place; });
}

// Both submenus share one range of command numbers, because only MenuPlace() decides which of them
// shows a handler.
const Commands kCommands{
    {.number = kLayersOfNewObjectsSubmenu,
     .fill = Fill<Place::layers>,
     .items = {TGMenuHandler::kFirstCommand, TGMenuHandler::kLastCommand},
     .exists = HasAny<Place::layers>},
    {.number = cmdXTNLMenu,
     .fill = Fill<Place::plugIns>,
     .items = {TGMenuHandler::kFirstCommand, TGMenuHandler::kLastCommand},
     .exists = HasAny<Place::plugIns>},
};

} // namespace
