#include "Tessagram/Window/TGCanvasScrollView.h"

#include "Platform/Input/Event.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QKeyEvent>
#include <QScrollBar>
#include <QSignalBlocker>
#include <QWheelEvent>

#include <algorithm>

namespace {

constexpr double kDesk = 24; // logical pixels that can be seen around the canvas
constexpr int kLine = 20;    // logical pixels

/// Where a wheel event that turns by these lines leads. Each event changes the zoom by a limited factor.
double MagnificationAfter(double magnification, double lines)
{
    constexpr double kLinesToDouble = 30;
    const double most = magnification < 1 ? 1.2 : 1.5;
    const double wanted = magnification + std::max(magnification, 1.0) * lines / kLinesToDouble;
    return std::clamp(wanted, magnification / most, magnification * most);
}

} // namespace

TGCanvasScrollView::TGCanvasScrollView(QWidget* parent)
    : QAbstractScrollArea(parent), mCanvas(new TGDrawingCanvas)
{
    setFrameShape(NoFrame);
    setFocusPolicy(Qt::NoFocus);
    setViewport(mCanvas);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOn);
    setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOn);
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
    mLimits = canvas;
    mMinMagnification = minMagnification;
    mMaxMagnification = std::max(minMagnification, maxMagnification);
}

/// The places that the corner can take in one direction.
TGCanvasScrollView::Range TGCanvasScrollView::rangeOf(double from, double to, double visible,
                                                      double magnification) const
{
    const double first = from - kDesk / magnification;
    const double last = to + (kDesk - visible) / magnification;
    const double middle = (first + last) / 2;
    return first <= last ? Range{first, last} : Range{middle, middle};
}

void TGCanvasScrollView::showView(const TGPoint& topLeft, double magnification)
{
    magnification = std::clamp(magnification, mMinMagnification, mMaxMagnification);
    const Range h = rangeOf(mLimits.left, mLimits.right, mCanvas->width(), magnification);
    const Range v = rangeOf(mLimits.top, mLimits.bottom, mCanvas->height(), magnification);
    mCanvas->setView({std::clamp(topLeft.h, h.first, h.last), std::clamp(topLeft.v, v.first, v.last)},
                     magnification);
    updateScrollBars();
    emit boundsDidChange();
}

void TGCanvasScrollView::setMagnification(double magnification, const QPointF& centeredAt)
{
    magnification = std::clamp(magnification, mMinMagnification, mMaxMagnification);
    const TGPoint fixed = mCanvas->topLeft() + TGPoint(centeredAt) / mCanvas->zoom();
    showView(fixed - TGPoint(centeredAt) / magnification, magnification);
}

void TGCanvasScrollView::scrollBy(const QPointF& distance)
{
    showView(mCanvas->topLeft() + TGPoint(distance) / magnification(), magnification());
}

void TGCanvasScrollView::updateScrollBars()
{
    const double zoom = magnification();
    const auto update = [&](QScrollBar* bar, const Range& range, int visible, double place) {
        const QSignalBlocker blocker(bar);
        bar->setRange(qRound(range.first * zoom), qRound(range.last * zoom));
        bar->setPageStep(visible);
        bar->setSingleStep(kLine);
        bar->setValue(qRound(place * zoom));
    };
    update(horizontalScrollBar(), rangeOf(mLimits.left, mLimits.right, mCanvas->width(), zoom),
           mCanvas->width(), mCanvas->topLeft().h);
    update(verticalScrollBar(), rangeOf(mLimits.top, mLimits.bottom, mCanvas->height(), zoom),
           mCanvas->height(), mCanvas->topLeft().v);
}

/// The canvas handles its events itself; only the wheel is for this view.
bool TGCanvasScrollView::viewportEvent(QEvent* event)
{
    if (event->type() == QEvent::Wheel) {
        wheelEvent(static_cast<QWheelEvent*>(event));
        return true;
    }
    if (event->type() == QEvent::Resize)
        showView(mCanvas->topLeft(), magnification());
    return false;
}

void TGCanvasScrollView::keyPressEvent(QKeyEvent* event)
{
    event->ignore();
}

void TGCanvasScrollView::wheelEvent(QWheelEvent* event)
{
    event->accept();
    const bool withAlt = event->modifiers() & Qt::AltModifier;
    QPointF lines = Platform::EventFrom(*event).wheel;
    if (withAlt == (TGUserDefaults::ScrollWheelBehavior() == 1)) {
        const double nearer = TGUserDefaults::InvertMouseZoom() ? -lines.y() : lines.y();
        if (nearer != 0)
            setMagnification(MagnificationAfter(magnification(), nearer), event->position());
        return;
    }
    if (event->modifiers() & Qt::ShiftModifier && lines.x() == 0)
        lines = lines.transposed();
    scrollBy(-lines * kLine);
}
