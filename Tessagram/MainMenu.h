#pragma once

#include <QtGlobal>

class QAction;
class QKeyEvent;
class QMainWindow;

/// Gives the window the menus of the program. Their commands, and their keys wherever in the window nobody
/// else wants them, go to the document that the window shows.
void FillMainMenu(QMainWindow& window);

/// The number of the item's command; 0, and logged, for an item that has none.
qint64 TGCommandFromMenuItem(const QAction* item);
