// The menu of the commands that plug-ins add.

#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagramdb/Commands/TGMenuHandler.h"
#include "Tessagramdb/Commands/TGMenuItem.h"

namespace {

void FillPlugInMenu(TGDrawingDocument& document, QMenu& menu)
{
    for (TGMenuHandler& handler : TGMenuHandler::All()) {
        if (!handler.IsOffered())
            continue;
        TGMenuItem* const item =
            AddMenuItem(menu, handler.Title(), handler.Command(),
                        [&handler, db = document.DB()] { handler.performWithExternalHandler(db); });
        item->SetHandler(&handler);
        item->setEnabled(handler.IsEnabled(document.DB()));
    }
}

const Commands kCommands{
    {.number = cmdXTNLMenu,
     .fill = FillPlugInMenu,
     .items = {TGMenuHandler::kFirstCommand, TGMenuHandler::kLastCommand},
     .exists = [] { return !TGMenuHandler::All().empty(); }},
};

} // namespace
