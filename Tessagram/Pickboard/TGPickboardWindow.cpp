#include "Tessagram/Pickboard/TGPickboardWindow.h"

#include "Platform/MainWindow.h"
#include "Tessagram/Pickboard/ToolWindowView.h"
#include "Tessagramdb/External/TGExternal.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QApplication>
#include <QMouseEvent>
#include <QPainter>
#include <QScreen>
#include <QTimer>
#include <QVBoxLayout>
#include <QWindow>

namespace {

constexpr int kMargin = 2;
constexpr int kGapToScreenEdge = 4;
constexpr double kLineOpacity = 0.25;
constexpr std::chrono::milliseconds kDesktopHasMovedIt(500); ///< after a change of screens

std::vector<TGPickboardWindow*> gWindows;

/// A stored position can be damaged, or on a screen that is not connected.
bool IsOnAScreen(const QRectF& frame)
{
    return frame.isValid() && std::ranges::any_of(QGuiApplication::screens(), [&](const QScreen* screen) {
               return QRectF(screen->geometry()).contains(frame.center());
           });
}

/// Qt keeps the size in device pixels when the scale of the screen changes, even if the widget has a fixed
/// size. Then makes room for all tools.
void FitToScreen(TGPickboardWindow& window)
{
    window.resize(window.sizeHint());
    if (window.isVisible())
        window.contentView()->fitInPlace();
}

/// After a change of scale, GNOME on Wayland keeps a window's size in device pixels until it is shown again.
void ShowAgain(QWidget& window)
{
    if (!window.isVisible())
        return;
    window.hide();
    window.show();
    if (!QApplication::activeWindow())
        window.lower(); // below the other program that is in front
}

void ReturnWhenScreensChange(TGPickboardWindow& window)
{
    auto* const desktopIsDone = new QTimer(&window);
    desktopIsDone->setSingleShot(true);
    desktopIsDone->setInterval(kDesktopHasMovedIt);
    desktopIsDone->callOnTimeout([&window, scale = window.devicePixelRatio()]() mutable {
        if (const double before = std::exchange(scale, window.devicePixelRatio()); scale != before)
            ShowAgain(window);
        FitToScreen(window);
        KeepOnScreen(window);
    });
    const auto returnSoon = [desktopIsDone] { desktopIsDone->start(); };
    const auto follow = [&window, returnSoon](const QScreen* screen) {
        QObject::connect(screen, &QScreen::availableGeometryChanged, &window, returnSoon);
    };
    std::ranges::for_each(QGuiApplication::screens(), follow);
    QObject::connect(qGuiApp, &QGuiApplication::screenAdded, &window, follow);
    QObject::connect(qGuiApp, &QGuiApplication::screenRemoved, &window, returnSoon);
    window.winId(); // creates the handle
    // The window is not moved then, since somebody may be dragging it.
    QObject::connect(window.windowHandle(), &QWindow::screenChanged, &window, [&window] {
        QTimer::singleShot(kDesktopHasMovedIt, &window, [&window] { FitToScreen(window); });
    });
}

void DrawGrip(QPainter& painter, const QRect& bar)
{
    constexpr int kHalfWidth = 10;
    const QPoint middle = bar.center();
    for (const int offset : {-1, 2})
        painter.drawLine(middle + QPoint(1 - kHalfWidth, offset), middle + QPoint(kHalfWidth, offset));
}

} // namespace

TGFloatWindow::TGFloatWindow(Qt::WindowFlags flags) : QWidget(nullptr, Qt::Tool | flags)
{
    Platform::MainWindow::KeepAbove(*this);
}

QString TGFloatWindow::description() const
{
    return QString::asprintf("<TGFloatWindow: %p>, title: ", static_cast<const void*>(this)) + windowTitle();
}

TGPickboardWindow::TGPickboardWindow(TGPickboardController& controller, const QString& uuid)
    : TGFloatWindow(Qt::FramelessWindowHint | Qt::WindowDoesNotAcceptFocus), mController(controller),
      mUUID(uuid), mToolView(new ToolWindowView)
{
    gWindows.push_back(this);
    setAttribute(Qt::WA_ShowWithoutActivating);
    setAttribute(Qt::WA_AlwaysShowToolTips);
    setWindowTitle(TGExternal::applicationBundle().Text(u"Tools"_qs));

    auto* const column = new QVBoxLayout(this);
    column->setSizeConstraint(QLayout::SetFixedSize);
    column->setContentsMargins(kMargin, gripHeight(), kMargin, 2 * kMargin);
    column->addWidget(mToolView);
    column->activate();
    restoreFrame();
    ReturnWhenScreensChange(*this);
}

TGPickboardWindow::~TGPickboardWindow()
{
    std::erase(gWindows, this);
}

const std::vector<TGPickboardWindow*>& TGPickboardWindow::All()
{
    return gWindows;
}

void TGPickboardWindow::orderFront()
{
    if (isHidden())
        restoreFrame();
    show();
    raise();
}

void TGPickboardWindow::saveFrame() const
{
    if (isHidden())
        return; // it may never have been shown, and has no position
    TGUserDefaults::SetWindowRect(mUUID, QRectF(mToolView->unpoppedRect()));
}

void TGPickboardWindow::restoreFrame()
{
    const QRectF saved = TGUserDefaults::GetWindowRect(mUUID);
    if (IsOnAScreen(saved))
        move(saved.topLeft().toPoint());
    else
        takeFreePlace();
}

void TGPickboardWindow::takeFreePlace()
{
    const TGPickboardWindow& first = *All().front(); // the application's palette
    const QRect room = first.screen()->availableGeometry();
    const auto isAtRight = [&](const TGPickboardWindow& other) {
        return &other != this && other.isVisible() && other.x() > room.center().x();
    };
    if (isAtRight(first) && first.geometry().right() + width() > room.right()) {
        int left = first.x();
        for (const TGPickboardWindow* const other : All())
            left = isAtRight(*other) ? std::min(left, other->x()) : left;
        return move(left - kGapToScreenEdge - width(), first.y());
    }
    // The desktop may have moved palettes in the corner, to keep them clear of its bars.
    constexpr QSize kCorner(100, 100);
    QRect place(screen()->availableGeometry().topLeft() + QPoint(kGapToScreenEdge, kGapToScreenEdge),
                size().expandedTo(kCorner));
    std::vector<TGPickboardWindow*> palettes = All();
    std::ranges::sort(palettes, {}, &QWidget::x);
    for (const TGPickboardWindow* const other : palettes) {
        const QRect frame = other->contentView()->unpoppedRect();
        if (other != this && other->isVisible() && frame.intersects(place))
            place.moveLeft(frame.right() + 1 + kGapToScreenEdge);
    }
    move(place.topLeft());
}

int TGPickboardWindow::gripHeight() const
{
    return fontMetrics().height() + 2 * kMargin;
}

bool TGPickboardWindow::event(QEvent* event)
{
    if (event->type() == QEvent::WindowTitleChange)
        update(0, 0, width(), gripHeight());
    return TGFloatWindow::event(event);
}

void TGPickboardWindow::hideEvent(QHideEvent*)
{
    TGUserDefaults::SetWindowRect(mUUID, QRectF(mToolView->unpoppedRect()));
}

void TGPickboardWindow::paintEvent(QPaintEvent*)
{
    const QRect bar(0, 0, width(), gripHeight());
    QPainter painter(this);
    painter.setPen(palette().color(QPalette::Active, QPalette::WindowText));
    if (mToolView->isPopped()) {
        const QRect line = bar.adjusted(4 * kMargin, 0, -kMargin, 0);
        painter.drawText(line, Qt::AlignVCenter,
                         fontMetrics().elidedText(windowTitle(), Qt::ElideRight, line.width()));
    }
    painter.setOpacity(kLineOpacity);
    if (!mToolView->isPopped())
        DrawGrip(painter, bar);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.drawRect(QRectF(rect()).adjusted(0.5, 0.5, -0.5, -0.5));
}

void TGPickboardWindow::mousePressEvent(QMouseEvent* event)
{
    mPressed = event->button() == Qt::LeftButton ? std::optional(event->position()) : std::nullopt;
}

/// Lets the desktop move the window. Called only once, and only for a drag: if the button is already up, as
/// after a tap, the window would follow the pointer until the next click.
void TGPickboardWindow::mouseMoveEvent(QMouseEvent* event)
{
    if (!(event->buttons() & Qt::LeftButton) || !mPressed)
        return;
    const QPoint way = (event->position() - *mPressed).toPoint();
    if (way.manhattanLength() < QApplication::startDragDistance())
        return;
    mPressed.reset();
    move(pos() + way);
    windowHandle()->startSystemMove();
}

void KeepOnScreen(QWidget& window)
{
    const QScreen* const under = QGuiApplication::screenAt(window.pos());
    const QRect room = (under ? under : window.screen())->availableGeometry();
    QRect frame = window.frameGeometry();
    frame.moveRight(std::min(frame.right(), room.right()));
    frame.moveLeft(std::max(frame.left(), room.left()));
    frame.moveBottom(std::min(frame.bottom(), room.bottom()));
    frame.moveTop(std::max(frame.top(), room.top()));
    if (frame.topLeft() != window.pos())
        window.move(frame.topLeft());
}
