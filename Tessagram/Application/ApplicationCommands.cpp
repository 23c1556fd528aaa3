// The commands of the application's windows as a whole, and About.

#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Application/TGApplication.h"
#include "Tessagram/Documents/DocumentWindow.h"
#include "Tessagram/Documents/TGDocument.h"
#include "Tessagram/Pickboard/OpenPickboard.h"
#include "Tessagramdb/Commands/TGMenuItem.h"
#include "Tessagramdb/LocalizedText.h"

#include <QMessageBox>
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
    constexpr int kIconSize = 128;
    QMessageBox about(QApplication::activeWindow());
    about.setIconPixmap(QApplication::windowIcon().pixmap(kIconSize));
    const QString purpose =
        LocalizedText(u"Plans, details and part drawings, at a scale and in real units."_qs);
    about.setText(u"<h2>%1 %2</h2><p style='white-space: pre'>%3</p>"_qs.arg(
        TGApplication::kName, TGApplication::kVersion, purpose));
    about.exec();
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
