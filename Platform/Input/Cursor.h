#pragma once

#include <QCursor>

class QWidget;

namespace Platform {

/// Makes a cursor from a picture. The hot spot is in device-independent pixels.
QCursor CursorWithPicture(const QPixmap& picture, QPoint hotSpot);

/// Sets the mouse cursor over the canvases. Palettes, fields and other widgets keep their own cursors.
void SetCursor(const QCursor& cursor);
QCursor CurrentCursor();

/// The canvas shows the current cursor from this call on.
void AddCanvasForCursor(QWidget& canvas);

} // namespace Platform
