/*
 * Sets up a document's window with its menus, title and palette room, and decides whether a close
 * request goes through. Running text editing is ended first, then a held mouse button refuses the
 * request, and only after that is the owner's close handler asked.
 */
#include "Tessagram/Documents/DocumentWindow.h"

#include "Platform/Input/InputState.h"
#include "Platform/MainWindow.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Documents/TGDocument.h"
#include "Tessagram/EditTextWindow/EditTextWindow.h"
#include "Tessagram/Pickboard/RoomForPalette.h"

#include <QCloseEvent>

DocumentWindow::DocumentWindow(TGPtr<TGDBDocument> document) : mDocument(document)
{
    FillMainMenu(*this);
    synchronizeWindowTitleWithDocumentName();
    Platform::MainWindow::Register(*this);
    new RoomForPalette(*this);
}

void DocumentWindow::synchronizeWindowTitleWithDocumentName()
{
    // Without a TGDocument, which includes a null document, the title stays as it is.
    const auto* const document = dynamic_cast<const TGDocument*>(mDocument.Get());
    if (!document)
        return;
    setWindowTitle(document->distinctName() + "[*]");
    setWindowFilePath(document->filePath()); // also used by plug-ins
}

void DocumentWindow::closeEvent(QCloseEvent* event)
{
    if (EditTextWindow::runningController()) {
        // The callback may run after the window is gone, hence the QPointer. This request is
        // dropped, and close() starts a new one.
        EditTextWindow::interruptTextEditing([self = QPointer(this)] {
            if (self)
                self->close();
        });
        return event->ignore();
    }
    // A tool that is tracking the pointer uses the drawing, and must finish first.
    const bool isTracking = Platform::InputState::HeldButtons() != Qt::NoButton;
    // While a button is held, the handler isn't called, so no question appears. Without a handler
    // the window closes.
    event->setAccepted(!isTracking && (!mMayClose || mMayClose()));
}

void BringToFront(QWidget& window)
{
    window.setWindowState(window.windowState() & ~Qt::WindowMinimized);
    window.raise();
    window.activateWindow();
}
