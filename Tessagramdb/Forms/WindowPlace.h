#pragma once

class QString;
class QWidget;

/// Puts a window where the one of that name was left or, when that is on no screen, over the drawing. It
/// stays in front of the drawing's window without being owned by it, since that may close meanwhile.
void PlaceWindow(QWidget& window, const QString& name);
void RememberWindowPlace(const QWidget& window, const QString& name);
