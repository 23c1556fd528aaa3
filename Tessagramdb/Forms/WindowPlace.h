#pragma once

class QString;
class QWidget;

/// Centers a window over the drawing. It stays in front of the drawing's window, which does not own it, since
/// that may be closed earlier.
void CenterWindow(QWidget& window);
/// The same, but uses the last position of the window with this name, if it is on a screen.
void PlaceWindow(QWidget& window, const QString& name);
void RememberWindowPlace(const QWidget& window, const QString& name);
