/*
 * Opens a palette's window, or leaves it hidden, and rounds cell sizes before the view gets them.
 */
#include "Tessagram/Pickboard/TGPickboardController.h"

#include <cmath>

TGPickboardController::TGPickboardController(const TGUUID& palette, bool isOpen)
    : mWindow(*this, palette.UUIDString())
{
    mWindow.setVisible(isOpen);
}

void TGPickboardController::setToolSize(const TGPoint& size)
{
    toolView()->setToolSize(QPointF(std::round(size.h), std::round(size.v)));
}
