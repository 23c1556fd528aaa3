#pragma once

#include <QString>

#include <vector>

class QWidget;

/// The register of the drawing windows. The main one is what commands, palettes and inspectors act on: the
/// registered window that was active last, even while a palette, an inspector or another program has the
/// keyboard.
namespace Platform::MainWindow {

/// From now on the window takes its turn, until it closes.
void Register(QWidget& window);

/// From now on the window stays above the main one, whichever that is, but not above other programs.
void KeepAbove(QWidget& floating);

/// Null when no registered window is open.
QWidget* Current();

/// The open registered windows, the main one first.
std::vector<QWidget*> FrontToBack();

/// Posted on the default notification centre with the window as sender.
extern const QString kDidBecomeMainNotification;
extern const QString kDidResignMainNotification;

} // namespace Platform::MainWindow
