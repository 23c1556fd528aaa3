#pragma once

class QMainWindow;

/// Gives the window the menus of the program.
void FillMainMenu(QMainWindow& window);
