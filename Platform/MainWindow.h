#pragma once

#include <QString>

#include <vector>

class QWidget;

/// Keeps track of the drawing windows. Commands, palettes and inspectors work on the main window: the
/// registered window that was active last, even while a palette, an inspector or another program has the
/// keyboard focus.
namespace Platform::MainWindow {

/// The window can become the main window until it closes.
void Register(QWidget& window);

/// Keeps a floating window above the main window, whichever that is, but not above other programs.
void KeepAbove(QWidget& floating);

/// The main window. Null if no registered window is open.
QWidget* Current();

/// All open registered windows, the main window first.
std::vector<QWidget*> FrontToBack();

/// Posted on the default notification center with the window as sender.
extern const QString kDidBecomeMainNotification;
extern const QString kDidResignMainNotification;

} // namespace Platform::MainWindow
