#pragma once

#include <QTimer>

class QWidget;

/// Keeps the content of a window clear of palettes at its edges, wherever the window is. A palette in the
/// middle of the window was put there by the user, and may cover the drawing.
class RoomForPalette : public QObject
{
public:
    /// Owned by the window.
    explicit RoomForPalette(QWidget& window);

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    void update();
    void updateAfterMove();

    QWidget& mWindow;
    bool mIsMaximized = false;
    QTimer mStillTimer;   ///< runs since the window or a palette was moved
    QTimer mRepaintTimer; ///< some desktops go on showing the window with its old margins
};
