// The functions of a drawing window that procedural tools use.

#include "Tessagram/Application/TGApplication.h"
#include "Tessagram/Inspectors/TGEditViewController.h"
#include "Tessagram/Window/Bars/PositionReadout.h"
#include "Tessagram/Window/TGCanvasScrollView.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagram/Window/TGDrawingWindowController.h"

QWidget& TGDrawingWindowController::toolCanvas() const
{
    return *drawingCanvas();
}

TGPoint TGDrawingWindowController::snapPointer(const Platform::Event& event)
{
    return drawingCanvas()->dbSnappedPtFromEvent(event);
}

void TGDrawingWindowController::forgetPress()
{
    drawingCanvas()->forgetPress();
}

void TGDrawingWindowController::performKeyCommand(const Platform::Event& key)
{
    TGApplication::performKeyEquivalent(key);
}

// The answer comes from a static function, so it does not depend on the state of this window.
bool TGDrawingWindowController::wheelZooms(const Platform::Event& turn) const
{
    return TGCanvasScrollView::zoomsWith(turn);
}

void TGDrawingWindowController::scrollWithWheel(const Platform::Event& turn)
{
    mDrawingScrollView->scrollWith(turn);
}

// If typing has already begun, invokeEditWindow is not called again, since it could ask for the
// tool's numbers a second time. It can also succeed by opening the fields or options of the tool
// instead of the edit bar.
bool TGDrawingWindowController::beginTyping()
{
    return isTyping() || invokeEditWindow();
}

bool TGDrawingWindowController::isTyping() const
{
    return EditWindowActive();
}

void TGDrawingWindowController::endTyping(bool accept)
{
    // The bar is the current one, not one looked up in this window. Without a bar there is nothing
    // to end.
    if (TGEditViewController* const bar = TGEditViewController::current())
        bar->finalizeEdit(accept);
}

void TGDrawingWindowController::showReadings(const std::vector<Reading>& readings)
{
    mPositionReadout->showReadings(readings);
}
