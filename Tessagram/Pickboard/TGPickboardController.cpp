#include "Tessagram/Pickboard/TGPickboardController.h"

#include <cmath>

TGPickboardController::TGPickboardController(const TGUUID& palette) : mWindow(*this, palette.UUIDString())
{
    mWindow.show();
}

void TGPickboardController::setToolSize(const TGPoint& size)
{
    toolView()->setToolSize(QPointF(std::round(size.h), std::round(size.v)));
}
