#pragma once

#include <QMainWindow>

/// The window of one drawing: menus, title, and the question before it closes. Its controller fills it.
class TGDrawingWindow : public QMainWindow
{
public:
    TGDrawingWindow();
};
