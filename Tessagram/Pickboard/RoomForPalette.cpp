#include "Tessagram/Pickboard/RoomForPalette.h"

#include "Platform/Input/InputState.h"
#include "Platform/X11Windows.h"
#include "Tessagram/Pickboard/OpenPickboard.h"
#include "Tessagram/Pickboard/TGPickboardWindow.h"

#include <QEvent>
#include <QLayout>
#include <QScreen>
#include <QWindow>

#include <utility>

namespace {

constexpr std::chrono::milliseconds kStoodStill(200);

/// The margins that keep the content of a window clear of the palettes. Null if these are farther inside the
/// window than their own width, or if less than half of it would remain.
QMargins MarginsFor(const QRect& window)
{
    const QRect palettes = PaletteStrip();
    if (!Platform::KnowsPlacesOfWindows() || !palettes.intersects(window))
        return {};
    const QRect room = RoomBesidePalette(window);
    const QSize taken = window.size() - room.size();
    const QSize most = (2 * palettes.size()).boundedTo(window.size() / 2); // the palettes and their distance
    if (taken.width() > most.width() || taken.height() > most.height())
        return {};
    return {room.left() - window.left(), room.top() - window.top(), window.right() - room.right(),
            window.bottom() - room.bottom()};
}

/// The place on the screen. When the desktop resizes a window, the widget learns its new position later.
QRect PlaceOf(const QWidget& window)
{
    return window.windowHandle() ? window.windowHandle()->geometry() : window.geometry();
}

QSize LeastSize(const QWidget& window, const QMargins& margins)
{
    return window.minimumSizeHint().shrunkBy(window.contentsMargins()).grownBy(margins);
}

/// Whether the window can leave room for the palettes without growing.
bool FitsBesidePalette(const QWidget& window)
{
    const QSize least = LeastSize(window, MarginsFor(PlaceOf(window)));
    return least.boundedTo(window.size()) == least;
}

/// Whether these margins would make a small window grow past the left edge of the screen.
bool GrowsTooFar(const QWidget& window, const QMargins& margins)
{
    return margins.right() > 0 && PlaceOf(window).right() - LeastSize(window, margins).width() <
                                      window.screen()->availableGeometry().left();
}

} // namespace

RoomForPalette::RoomForPalette(QWidget& window) : QObject(&window), mWindow(window)
{
    mStillTimer.setSingleShot(true);
    connect(&mStillTimer, &QTimer::timeout, this, &RoomForPalette::updateAfterMove);
    mRepaintTimer.setSingleShot(true);
    connect(&mRepaintTimer, &QTimer::timeout, &window, qOverload<>(&QWidget::update));
    window.installEventFilter(this);
    for (TGPickboardWindow* palette : TGPickboardWindow::All())
        palette->installEventFilter(this);
}

bool RoomForPalette::eventFilter(QObject* watched, QEvent* event)
{
    switch (event->type()) {
    case QEvent::Resize:
        if (watched == &mWindow && event->spontaneous() && FitsBesidePalette(mWindow))
            update(); // before the window is painted in its new size
        [[fallthrough]];
    case QEvent::Show:
    case QEvent::Hide:
        // Often, the position changes just after the size.
        QMetaObject::invokeMethod(this, &RoomForPalette::update, Qt::QueuedConnection);
        break;
    case QEvent::Move:
    case QEvent::WindowStateChange: // some desktops restore the size later
        mStillTimer.start(kStoodStill);
        break;
    default:
        break;
    }
    return false;
}

/// While the user drags the window or a palette, the content stays where it is.
void RoomForPalette::updateAfterMove()
{
    if (Platform::InputState::HeldButtons() == Qt::NoButton)
        update();
    else
        mStillTimer.start(kStoodStill);
}

void RoomForPalette::update()
{
    QMargins margins = MarginsFor(PlaceOf(mWindow));
    if (GrowsTooFar(mWindow, margins))
        margins = {};
    const bool wasMaximized = std::exchange(mIsMaximized, mWindow.isMaximized());
    if (margins == mWindow.contentsMargins() && mIsMaximized == wasMaximized)
        return;
    const QRect before = mWindow.geometry();
    mWindow.setContentsMargins(margins);
    // Margins are part of the minimum size, with which some desktops refuse to restore a small window.
    constexpr QSize kAny(1, 1), kOfContent(0, 0);
    mWindow.setMinimumSize(mIsMaximized ? kAny : kOfContent);
    mWindow.layout()->activate(); // a small window becomes larger
    QRect after = mWindow.geometry();
    if (margins.right() + margins.bottom() > 0 && after.size() != before.size()) {
        after.moveBottomRight(before.bottomRight()); // the palettes stay at its edge
        mWindow.setGeometry(after);
    }
    mRepaintTimer.start(kStoodStill);
}
