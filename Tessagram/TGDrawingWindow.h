#pragma once

#include <QMainWindow>

/// The window of one drawing. It frees itself when it closes.
class TGDrawingWindow : public QMainWindow
{
public:
    TGDrawingWindow();
};
