#pragma once

#include <QCursor>

class QWidget;

namespace Platform {

/// Sets the mouse cursor over the canvases. Palettes, fields and other widgets keep their own cursors.
void SetCursor(const QCursor& cursor);
QCursor CurrentCursor();

/// The canvas shows the current cursor from this call on.
void AddCanvasForCursor(QWidget& canvas);

} // namespace Platform
