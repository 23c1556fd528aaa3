#pragma once

#include <QObject>

class QWidget;

/// Keeps the content of a window that fills the screen, or one half of it, clear of the palette. A palette in
/// the middle of the screen was put there by the user, and may cover the drawing.
class RoomForPalette : public QObject
{
public:
    /// Owned by the window.
    explicit RoomForPalette(QWidget& window);

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    void update();

    QWidget& mWindow;
};
