/*
 * Builds the window around a document's canvas and carries the view between drawing and canvas.
 * synchronizeScrollViewToDB() reads place and zoom from the drawing and hands them to showView(),
 * which paints them and writes them back to the drawing.
 */
#include "Tessagram/TGDrawingWindowController.h"

#include "Platform/MainWindow.h"
#include "Tessagram/MainMenu.h"
#include "Tessagram/TGDrawingCanvas.h"
#include "Tessagramdb/DB/TGDB.h"

#include <QCloseEvent>

TGDrawingWindowController::TGDrawingWindowController(TGPtr<TGDBDocument> document)
    : mDocument(document), mCanvas(new TGDrawingCanvas)
{
    setCentralWidget(mCanvas);
    resize(1200, 800);
    FillMainMenu(*this);
    mCanvas->completeInitializationWithDocument(document);
    synchronizeWindowTitleWithDocumentName();
    synchronizeScrollViewToDB();
    Platform::MainWindow::Register(*this);
}

TGDrawingWindowController::~TGDrawingWindowController() = default;

void TGDrawingWindowController::showView(const TGPoint& topLeft, double zoom)
{
    mCanvas->setView(topLeft, zoom);
    // setView() only schedules painting; this paints at once, before the drawing is told of the
    // new view.
    mCanvas->repaint();
    db()->SetZoom(zoom);
    db()->SetWindowPos(topLeft);
}

void TGDrawingWindowController::synchronizeScrollViewToDB()
{
    if (const TGPtr<TGDB> drawing = db())
        showView(drawing->GetWindowPos(), drawing->Zoom());
}

void TGDrawingWindowController::synchronizeWindowTitleWithDocumentName()
{
    // Qt replaces "[*]" with its mark while the window is set as modified, and otherwise hides it.
    setWindowTitle(mDocument->DisplayName() + "[*]");
}

void TGDrawingWindowController::invalRulerView() {}

void TGDrawingWindowController::invalCanvasView()
{
    // Several calls before the next paint event lead to one repaint.
    mCanvas->update();
}

void TGDrawingWindowController::invalHandleView()
{
    mCanvas->update();
}

void TGDrawingWindowController::invalSnapView()
{
    mCanvas->update();
}

void TGDrawingWindowController::makeCanvasFirstResponder()
{
    mCanvas->setFocus();
}

void TGDrawingWindowController::closeEvent(QCloseEvent* event)
{
    // Without a handler the window closes; a handler that returns false keeps it open.
    event->setAccepted(!mMayClose || mMayClose());
}
