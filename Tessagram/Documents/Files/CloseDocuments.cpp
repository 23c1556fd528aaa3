#include "Tessagram/Documents/Files/CloseDocuments.h"

#include "BMUtilities/Alerts.h"
#include "Platform/Input/InputState.h"
#include "Platform/MainWindow.h"
#include "Platform/X11Windows.h"
#include "Tessagram/Documents/DocumentWindow.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/Files/SaveDocuments.h"
#include "Tessagram/Documents/TGDocument.h"
#include "Tessagram/EditTextWindow/EditTextWindow.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/LocalizedText.h"

#include <QApplication>
#include <QFileDialog>
#include <QMessageBox>
#include <QScopedValueRollback>

namespace {

/// Set while the windows close, after the user was asked about all documents.
bool gIsQuitting = false;

using Test = std::function<bool(const TGDocument&)>;

/// Asks from front to back. Returns false as soon as one document must stay open.
bool MayCloseAll(const Test& isAsked, bool canCancel = true)
{
    for (QWidget* window : Platform::MainWindow::FrontToBack()) {
        TGDocument* const document =
            FindDocument([window](const TGDocument& each) { return each.Window() == window; });
        if (document && isAsked(*document) && !MayClose(*document, canCancel))
            return false;
    }
    return true;
}

void QuitUnlessOneStays(const Test& isAsked)
{
    if (!MayCloseAll(isAsked))
        return;
    const QScopedValueRollback quitting(gIsQuitting, true);
    QApplication::quit(); // closes the windows before it returns
}

bool IsAny(const TGDocument&)
{
    return true;
}

} // namespace

bool MayClose(TGDocument& document, bool canCancel)
{
    if (gIsQuitting)
        return true;
    if (Platform::InputState::HeldButtons() != Qt::NoButton)
        return false; // a tool is running an event loop
    FinishTyping();
    TGDrawingToolBase::cancelToolInSession();
    if (!document.isEdited())
        return true;
    if (QWidget* const window = document.Window()) {
        // Shows the document that the question is about, also from another workspace. The question belongs to
        // the active window, and the desktop takes a moment to activate this one.
        BringToFront(*window);
        Platform::BringToFrontForUser(*window);
        QApplication::setActiveWindow(window);
    }
    const TGPtr<TGDBDocument> self(&document);
    do {
        const short answer = TGStandardAlert3(
            0, LocalizedText("Do you want to save the changes in “%1”?").arg(document.distinctName()),
            LocalizedText("Your changes will be lost if you don’t save them."), LocalizedText("Save"),
            LocalizedText("Don’t Save"), canCancel ? LocalizedText("Cancel") : QString());
        if (!self || answer == 2 || (answer == 1 && SaveDocument(document)))
            return true;
    } while (self && !canCancel);
    return false;
}

void CloseAllDocuments()
{
    for (QWidget* window = Platform::MainWindow::Current(); window && window->close();)
        window = Platform::MainWindow::Current();
}

void Quit()
{
    QuitUnlessOneStays(IsAny);
}

bool IsQuitting()
{
    return gIsQuitting;
}

bool IsAskingAboutChanges()
{
    const QWidget* const dialog = QApplication::activeModalWidget();
    const bool isAsking =
        qobject_cast<const QMessageBox*>(dialog) || qobject_cast<const QFileDialog*>(dialog);
    return isAsking && FindDocument(&TGDocument::isEdited);
}

bool HasUnsavedWork()
{
    if (EditTextWindow::runningController() || Platform::InputState::HeldButtons() != Qt::NoButton)
        return true; // the drawing gets it only after this event
    FinishTyping();
    TGDrawingToolBase::cancelToolInSession();
    return FindDocument(&TGDocument::isEdited);
}

bool PrepareToQuit(bool canCancel)
{
    if (EditTextWindow::runningController()) { // the drawing gets the text only after this event
        EditTextWindow::completeTextEditing([canCancel] { PrepareToQuit(canCancel); });
        return false;
    }
    if (!MayCloseAll(IsAny, canCancel))
        return false;
    for (TGDBDocument* each : TGDBDocument::OpenDocuments()) {
        if (auto* const document = dynamic_cast<TGDocument*>(each))
            document->giveChangesUp();
    }
    return true;
}

void QuitPrepared()
{
    QuitUnlessOneStays(&TGDocument::hasNewChanges);
}
