// The commands of the application's windows as a whole, and About.

#include "BMUtilities/Alerts.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Application/TGApplication.h"
#include "Tessagram/Documents/DocumentWindow.h"
#include "Tessagram/Documents/TGDocument.h"
#include "Tessagram/Pickboard/OpenPickboard.h"
#include "Tessagramdb/Commands/TGMenuItem.h"
#include "Tessagramdb/LocalizedText.h"

#include <QPointer>

namespace {

void FillWindows(QMenu& menu)
{
    qint64 command = cmdFirstDocumentWindow;
    for (const TGDBDocument* const each : TGDBDocument::OpenDocuments()) {
        const auto* const document = dynamic_cast<const TGDocument*>(each);
        const QPointer<QWidget> window = document ? document->Window() : nullptr;
        if (!window || !window->isVisible())
            continue;
        const auto show = [window] {
            if (window)
                BringToFront(*window);
        };
        CheckMenuItem(*AddMenuItem(menu, document->distinctName(), command++, show),
                      document == FrontDocument());
    }
}

void About()
{
    TGStandardAlert1(1, u"%1 %2"_qs.arg(TGApplication::kName, TGApplication::kVersion),
                     LocalizedText(u"Plans, details and part drawings, at a scale and in real units."_qs),
                     LocalizedText(u"OK"_qs));
}

// clang-format off
const Commands kCommands(Commands::KeepingTheEntry, {
    {cmdMinimize, [](TGDocument& d) { d.Window()->showMinimized(); }},
    {cmdTogglePaletteOrientation, TurnPalette},
    {.number = cmdDocumentsItem, .fill = FillWindows, .items = {cmdFirstDocumentWindow, cmdLastDocumentWindow}},
    {cmdAboutTessagram, About},
});
// clang-format on

} // namespace
