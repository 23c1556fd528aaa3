/*
 * Turns scroll bars, wheel, pinching and middle-button drags into a top left corner and a zoom for
 * the canvas. Scrolling and zooming go through showView(), which applies the limits, and then
 * setView(), which moves the canvas, updates the scroll bars and emits boundsDidChange().
 * setView() also forgets the zoom target and the time of the last wheel zoom, so code that wants
 * to keep them stores them afterwards. During an editing session, a resize calls setView()
 * directly and widens the limits, so that the drawing stays in place.
 */
#include "Tessagram/Window/TGCanvasScrollView.h"

#include "Platform/Graphics/PaintInOneThread.h"
#include "Platform/Input/Event.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Commands/TGKeyCommand.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QKeyEvent>
#include <QScrollBar>
#include <QSignalBlocker>
#include <QWheelEvent>

#include <algorithm>

namespace {

constexpr double kDesk = 24; // logical pixels that are visible around the canvas
constexpr int kLine = 20;    // logical pixels

/// The zoom after a wheel event of this many lines. Limits the factor for each event.
double MagnificationAfter(double magnification, double lines)
{
    constexpr double kLinesToDouble = 30;
    const double most = magnification < 1 ? 1.2 : 1.5;
    // For example, 3 lines at zoom 2 give 2 + 2 * 3 / 30 = 2.2. Below 1 the step no longer shrinks
    // with the zoom: 10 lines at 0.5 ask for 0.83, which the limit of 1.2 reduces to 0.6.
    const double wanted = magnification + std::max(magnification, 1.0) * lines / kLinesToDouble;
    return std::clamp(wanted, magnification / most, magnification * most);
}

/// Both scroll bars are repainted with every scroll step, with dozens of translucent lines.
class ScrollBar : public QScrollBar
{
public:
    using QScrollBar::QScrollBar;

protected:
    void paintEvent(QPaintEvent* event) override
    {
        const Platform::PaintInOneThread quicker;
        QScrollBar::paintEvent(event);
    }
};

} // namespace

TGCanvasScrollView::TGCanvasScrollView(QWidget* parent)
    : QAbstractScrollArea(parent), mCanvas(new TGDrawingCanvas)
{
    setHorizontalScrollBar(new ScrollBar(Qt::Horizontal));
    setVerticalScrollBar(new ScrollBar(Qt::Vertical));
    setFrameShape(NoFrame);
    setFocusPolicy(Qt::NoFocus);
    setViewport(mCanvas);
    // setViewport() made the scroll area the focus proxy of the canvas. Without this line, the
    // scroll area would get the focus and also the policy set below.
    mCanvas->setFocusProxy(nullptr);
    mCanvas->setFocusPolicy(Qt::StrongFocus);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOn);
    setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOn);
    // The other direction keeps its exact position instead of the rounded value of its scroll bar.
    connect(horizontalScrollBar(), &QScrollBar::valueChanged, this, [this](int value) {
        showView({value / magnification(), mCanvas->topLeft().v}, magnification());
    });
    connect(verticalScrollBar(), &QScrollBar::valueChanged, this, [this](int value) {
        showView({mCanvas->topLeft().h, value / magnification()}, magnification());
    });
    connect(mCanvas, &TGDrawingCanvas::scrollWanted, this, &TGCanvasScrollView::scrollBy);
}

double TGCanvasScrollView::magnification() const
{
    return mCanvas->zoom();
}

void TGCanvasScrollView::setLimits(const TGRect& canvas, double minMagnification, double maxMagnification)
{
    mCanvasRect = mLimits = canvas;
    mMinMagnification = minMagnification;
    // std::clamp() needs a lower limit that is not above the upper one.
    mMaxMagnification = std::max(minMagnification, maxMagnification);
}

/// The possible positions of the top left corner in one direction.
TGCanvasScrollView::Range TGCanvasScrollView::rangeOf(double from, double to, double visible,
                                                      double magnification) const
{
    const double first = from - kDesk / magnification;
    const double last = to + (kDesk - visible) / magnification;
    // If the canvas is smaller than the view, the ends cross. A canvas from 0 to 100 in 400 pixels
    // at zoom 1 gives -24 and -276, and the middle, -150, leaves 150 pixels on both sides.
    const double middle = (first + last) / 2;
    return first <= last ? Range{first, last} : Range{middle, middle};
}

void TGCanvasScrollView::showView(const TGPoint& topLeft, double magnification)
{
    magnification = std::clamp(magnification, mMinMagnification, mMaxMagnification);
    mAskedFor = topLeft;
    // Once the entry has ended, the wider limits from canvasDidResize() are dropped.
    if (!mCanvas->inEditingSession())
        mLimits = mCanvasRect;
    const Range h = rangeOf(mLimits.left, mLimits.right, mCanvas->width(), magnification);
    const Range v = rangeOf(mLimits.top, mLimits.bottom, mCanvas->height(), magnification);
    setView({std::clamp(topLeft.h, h.first, h.last), std::clamp(topLeft.v, v.first, v.last)}, magnification);
}

void TGCanvasScrollView::setView(const TGPoint& topLeft, double magnification)
{
    mLastZoom.reset();
    mZoomTarget.reset();
    mCanvas->setView(topLeft, magnification);
    updateScrollBars();
    emit boundsDidChange();
}

/// While a tool draws, the drawing stays below the pointer, even if the new size or scrolling would center it
/// elsewhere: the pointer gives the direction of a line whose length is typed in the sidebar.
void TGCanvasScrollView::canvasDidResize()
{
    const QPoint corner = mCanvas->mapTo(window(), QPoint());
    // How far the canvas has moved in the window. The corner is stored even outside an entry, so
    // that the next difference is right.
    const TGPoint moved = QPointF(corner - std::exchange(mCorner, corner));
    if (!mCanvas->inEditingSession())
        return showView(place(), magnification());
    // Apart from uncoverLine(): if the canvas moves 200 pixels to the right at zoom 2, its corner
    // moves 100 units to the right in the drawing, and the drawing stays still on the screen.
    const TGPoint topLeft = mCanvas->topLeft() + (moved + mCanvas->uncoverLine()) / magnification();
    TGRect inView = QRectF(topLeft, QSizeF(mCanvas->size()) / magnification());
    // rangeOf() adds this margin again, so the limits reach just as far as the current view.
    inView.Inset(kDesk / magnification());
    mLimits = mCanvasRect | inView;
    setView(topLeft, magnification());
}

TGPoint TGCanvasScrollView::place() const
{
    return mWasPainted ? mCanvas->topLeft() : mAskedFor;
}

void TGCanvasScrollView::setMagnification(double magnification, const QPointF& centeredAt)
{
    magnification = std::clamp(magnification, mMinMagnification, mMaxMagnification);
    // While the pointer rests, the first target is kept, since a view moved by the limits has
    // other points below the pointer.
    const ZoomTarget target = mZoomTarget && mZoomTarget->IsAt(centeredAt)
                                  ? *mZoomTarget
                                  : ZoomTarget{centeredAt, mCanvas->toDrawing(centeredAt)};
    // With the place 60 below a pointer at 100, zoom 2 puts the left edge at 60 - 100 / 2 = 10.
    showView(target.place - TGPoint(target.pointer) / magnification, magnification);
    mZoomTarget = target;
}

/// Turning the wheel moves the mouse slightly.
bool TGCanvasScrollView::ZoomTarget::IsAt(const QPointF& point) const
{
    constexpr double kAtRest = 3;
    return (point - pointer).manhattanLength() <= kAtRest;
}

void TGCanvasScrollView::scrollBy(const QPointF& distance)
{
    showView(mCanvas->topLeft() + TGPoint(distance) / magnification(), magnification());
}

void TGCanvasScrollView::updateScrollBars()
{
    const double zoom = magnification();
    const auto inPixels = [zoom](double place) {
        constexpr double kMost = 1e9; // scroll bars use int, even for drawings of several miles
        return qRound(std::clamp(place * zoom, -kMost, kMost));
    };
    const auto update = [&](QScrollBar* bar, const Range& range, int visible, double place) {
        // Otherwise setValue() would call showView() with a rounded position.
        const QSignalBlocker blocker(bar);
        bar->setRange(inPixels(range.first), inPixels(range.last));
        bar->setPageStep(visible);
        bar->setSingleStep(kLine);
        bar->setValue(inPixels(place));
    };
    update(horizontalScrollBar(), rangeOf(mLimits.left, mLimits.right, mCanvas->width(), zoom),
           mCanvas->width(), mCanvas->topLeft().h);
    update(verticalScrollBar(), rangeOf(mLimits.top, mLimits.bottom, mCanvas->height(), zoom),
           mCanvas->height(), mCanvas->topLeft().v);
}

/// The canvas handles its own events. The wheel, pinching and the middle button are handled here.
bool TGCanvasScrollView::viewportEvent(QEvent* event)
{
    // This runs before the canvas gets the event. True keeps the event from the canvas, and false
    // passes it on.
    switch (event->type()) {
    case QEvent::Wheel:
        wheelEvent(static_cast<QWheelEvent*>(event));
        return true;
    case QEvent::NativeGesture:
        return pinch(*static_cast<QNativeGestureEvent*>(event));
    case QEvent::MouseMove:
        if (mZoomTarget && !mZoomTarget->IsAt(static_cast<QMouseEvent*>(event)->position()))
            mZoomTarget.reset();
        [[fallthrough]];
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonDblClick:
    case QEvent::MouseButtonRelease:
        return followMiddleButton(*static_cast<QMouseEvent*>(event));
    case QEvent::Resize:
        canvasDidResize();
        return false;
    case QEvent::Paint:
        mWasPainted = true;
        return false;
    default:
        return false;
    }
}

bool TGCanvasScrollView::pinch(const QNativeGestureEvent& event)
{
    if (event.gestureType() == Qt::BeginNativeGesture)
        mPinch = {magnification(), 1};
    if (event.gestureType() != Qt::ZoomNativeGesture)
        return false;
    // The sum is not limited. After pinching beyond a limit, the zoom stays there until the
    // fingers have come back as far.
    mPinch.factor += event.value();
    setMagnification(mPinch.start * mPinch.factor, event.position());
    return true;
}

bool TGCanvasScrollView::followMiddleButton(const QMouseEvent& event)
{
    const bool isHeld = event.buttons() & Qt::MiddleButton;
    const QPointF point = event.globalPosition();
    const std::optional<QPointF> before =
        std::exchange(mGrabbed, isHeld ? std::optional(point) : std::nullopt);
    if (before && isHeld) {
        const TGPoint view = mCanvas->topLeft();
        mCanvas->notePointer(Platform::EventFrom(event));
        scrollBy(*before - point);
        if (mCanvas->topLeft() == view) // at the end of the drawing, only the pointer moves
            mCanvas->trackAgain();
    }
    // The canvas still gets the other buttons while the middle button is held.
    return event.type() == QEvent::MouseMove ? isHeld : event.button() == Qt::MiddleButton;
}

void TGCanvasScrollView::keyPressEvent(QKeyEvent* event)
{
    const bool isUp = event->key() == Qt::Key_PageUp;
    if ((!isUp && event->key() != Qt::Key_PageDown) || event->modifiers() & ~Qt::KeypadModifier ||
        !TGKeyCommand::CommandsMatchingEvent(Platform::EventFrom(*event)).empty())
        return event->ignore();
    PerformCommand(isUp ? cmdPageUp : cmdPageDown);
}

void TGCanvasScrollView::wheelEvent(QWheelEvent* event)
{
    event->accept();
    const Platform::Event turn = Platform::EventFrom(*event);
    if (mCanvas->scrollWheel(turn))
        return;
    if (!zoomsWith(turn))
        return scrollWith(turn);
    const double nearer = TGUserDefaults::InvertMouseZoom() ? -turn.wheel.y() : turn.wheel.y();
    const double wanted =
        std::clamp(MagnificationAfter(magnification(), nearer), mMinMagnification, mMaxMagnification);
    // At a limit nothing changes, so no previous view is saved.
    if (wanted == magnification())
        return;
    constexpr double kPause = 1; // in seconds; without a pause, turns count as one change of the view
    // Turns at 0, 0.6 and 1.4 seconds are one change, since each pause is below 1 second.
    // Scrolling in between clears mLastZoom and starts a new one.
    const bool goesOn = mLastZoom && turn.time - *mLastZoom < kPause;
    if (const TGPtr<TGDB> db = mCanvas->db(); db && !goesOn)
        db->SavePreviousView();
    setMagnification(wanted, event->position());
    mLastZoom = turn.time;
}

bool TGCanvasScrollView::zoomsWith(const Platform::Event& turn)
{
    const bool withAlt = turn.modifiers & Platform::Event::Alt;
    // With the preference at 1, Alt zooms and a plain turn scrolls. With another value, a plain
    // turn zooms and Alt scrolls.
    return turn.modifiers & Platform::Event::Ctrl || withAlt == (TGUserDefaults::ScrollWheelBehavior() == 1);
}

void TGCanvasScrollView::scrollWith(const Platform::Event& turn)
{
    // If the wheel already reports a sideways turn, Shift must not swap it back.
    const bool isSideways = turn.modifiers & Platform::Event::Shift && turn.wheel.x() == 0;
    scrollBy(-(isSideways ? turn.wheel.transposed() : turn.wheel) * kLine);
}
