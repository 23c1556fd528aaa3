#include "Tessagram/Pickboard/RoomForPalette.h"

#include "Tessagram/Pickboard/OpenPickboard.h"
#include "Tessagram/Pickboard/TGPickboardController.h"

#include <QEvent>
#include <QScreen>
#include <QWidget>

namespace {

/// How far the window extends beyond that part of the screen on each side.
QMargins Outside(const QRect& window, const QRect& room)
{
    return {std::max(0, room.left() - window.left()), std::max(0, room.top() - window.top()),
            std::max(0, window.right() - room.right()), std::max(0, window.bottom() - room.bottom())};
}

/// Whether the window is on one half of the screen, which desktops don't report.
bool FillsHalf(const QWidget& window)
{
    const QRect frame = window.frameGeometry(), room = window.screen()->availableGeometry();
    return (frame.left() == room.left() || frame.right() == room.right()) &&
           frame.height() >= room.height() * 9 / 10;
}

/// The margins that the window must leave free. Null unless the palette is at an edge of the window.
QMargins MarginsFor(const QWidget& window)
{
    const bool fills = window.isMaximized() || window.isFullScreen() || FillsHalf(window);
    const QRect palette = PaletteStrip();
    if (!fills || !palette.intersects(window.geometry()))
        return {};
    const QMargins margins = Outside(window.geometry(), RoomBesidePalette(*window.screen()));
    const QSize widest = palette.size() * 3 / 2;
    const bool isAtEdge = margins.left() + margins.right() <= widest.width() &&
                          margins.top() + margins.bottom() <= widest.height();
    return isAtEdge ? margins : QMargins();
}

} // namespace

RoomForPalette::RoomForPalette(QWidget& window) : QObject(&window), mWindow(window)
{
    window.installEventFilter(this);
    for (TGPickboardWindow* palette : TGPickboardWindow::All())
        palette->installEventFilter(this);
}

bool RoomForPalette::eventFilter(QObject*, QEvent* event)
{
    switch (event->type()) {
    case QEvent::Show:
    case QEvent::Hide:
    case QEvent::Move:
    case QEvent::Resize:
    case QEvent::WindowStateChange:
        // The desktop sends the position, the size and the state separately.
        QMetaObject::invokeMethod(this, &RoomForPalette::update, Qt::QueuedConnection);
        break;
    default:
        break;
    }
    return false;
}

void RoomForPalette::update()
{
    if (const QMargins margins = MarginsFor(mWindow); margins != mWindow.contentsMargins())
        mWindow.setContentsMargins(margins);
}
