#pragma once

class QString;
class QWidget;

/// Puts a window over the drawing. It stays in front of the drawing's window without being owned by it, since
/// that may close meanwhile.
void CenterWindow(QWidget& window);
/// The same, but where the one of that name was left, if that is on a screen.
void PlaceWindow(QWidget& window, const QString& name);
void RememberWindowPlace(const QWidget& window, const QString& name);
