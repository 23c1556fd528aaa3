/*
 * Sets up a main window with a plain background area and the menus; it deletes itself when closed,
 * so create it with new.
 */
#include "Tessagram/TGDrawingWindow.h"

#include "Platform/MainWindow.h"
#include "Tessagram/MainMenu.h"

TGDrawingWindow::TGDrawingWindow()
{
    setAttribute(Qt::WA_DeleteOnClose);
    setWindowTitle("Untitled");
    resize(1200, 800);

    auto* const canvas = new QWidget;
    canvas->setBackgroundRole(QPalette::Base);
    canvas->setAutoFillBackground(true);
    setCentralWidget(canvas);

    FillMainMenu(*this);
    Platform::MainWindow::Register(*this);
}
