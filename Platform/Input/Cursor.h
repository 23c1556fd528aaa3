#pragma once

#include <QCursor>

class QWidget;

namespace Platform {

/// The pointer's picture over the canvases. Palettes, fields and other widgets keep their own.
void SetCursor(const QCursor& cursor);
QCursor CurrentCursor();

/// From now on the widget shows the current cursor.
void AddCanvasForCursor(QWidget& canvas);

} // namespace Platform
