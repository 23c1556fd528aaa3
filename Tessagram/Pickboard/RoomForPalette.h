#pragma once

#include <QObject>

class QWidget;

/// While its window fills the screen, keeps what is in it from lying under the palette. A palette that stands
/// in the middle of the screen was put there, and covers what it covers.
class RoomForPalette : public QObject
{
public:
    /// Lives as long as the window.
    explicit RoomForPalette(QWidget& window);

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    void update();

    QWidget& mWindow;
};
