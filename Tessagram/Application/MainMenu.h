#pragma once

#include <QtGlobal>

class DocumentWindow;
class QAction;

/// Gives the window the menus of the program. Their commands, and their keys wherever in the window nobody
/// else wants them, go to the window's document; those that it cannot have are hidden.
void FillMainMenu(DocumentWindow& window);

/// The number of the item's command; 0, and logged, for an item that has none.
qint64 TGCommandFromMenuItem(const QAction* item);
