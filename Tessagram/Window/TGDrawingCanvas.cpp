#include "Tessagram/Window/TGDrawingCanvas.h"

#include "BMUtilities/Cursors.h"
#include "Platform/Graphics/GraphicsContext.h"
#include "Platform/Input/Cursor.h"
#include "Platform/Input/InputState.h"
#include "QuorCommon/TGLog.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagram/Window/FeedbackPicture.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBConstants.h"

#include <QPaintEvent>
#include <QPainter>

#include <algorithm>
#include <chrono>

namespace {

// Of a large drawing no more is painted in one go, so that the next turn of the wheel is not kept waiting.
constexpr std::chrono::milliseconds kPaintingTime(10);

constexpr int kDeskShade = 118; // percent darker than the window

TGRect PieceInDrawing(const QImage& piece, const QPoint& corner, const CanvasView& view)
{
    return QRectF(QPointF(corner) / view.Scale(), QSizeF(piece.size()) / view.Scale());
}

} // namespace

TGDrawingCanvas::TGDrawingCanvas(QWidget* parent)
    : QWidget(parent), mDrawing(palette().color(QPalette::Base)), mHandles(Qt::transparent)
{
    setAttribute(Qt::WA_OpaquePaintEvent);
    setMouseTracking(true);
    setFocusPolicy(Qt::StrongFocus);
    Platform::AddCanvasForCursor(*this);
}

TGDrawingCanvas::~TGDrawingCanvas()
{
    TurnPtrsNull();
}

void TGDrawingCanvas::completeInitializationWithDocument(TGPtr<TGDBDocument> document)
{
    if (!document) {
        TGLogError("document must be set before initializing canvas");
        return;
    }
    mDocument = document;
    const void* const drawing = db()->DBValue();
    const auto observe = [&](const QString& name, auto handler) {
        mObservers.push_back(Platform::NotificationCenter::Default().Observe(name, drawing, handler));
    };
    using Platform::Notification;
    observe(kInvalDrawingRectNotification, [this](const Notification& n) { invalidate(mDrawing, n); });
    observe(kInvalSelectionRectNotification, [this](const Notification& n) { invalidate(mHandles, n); });
    observe(QStringLiteral("TGDBWillDeleteNotification"), [this](auto&) { documentIsDeallocating(); });
    invalDrawing();
}

void TGDrawingCanvas::documentIsDeallocating()
{
    stopAutoscrolling();
    mObservers.clear();
    mFeedback.clear();
    mSnapView.reset();
    mDocument = nullptr;
}

// View

QSize TGDrawingCanvas::sizeInPixels() const
{
    return {int(std::ceil(width() * devicePixelRatioF())), int(std::ceil(height() * devicePixelRatioF()))};
}

void TGDrawingCanvas::setView(const TGPoint& topLeft, double zoom)
{
    mView.topLeft = topLeft;
    mView.zoom = zoom;
    update();
}

TGRect TGDrawingCanvas::VisibleRect() const
{
    return QRectF(mView.topLeft, QSizeF(size()) / mView.zoom);
}

// Painting

void TGDrawingCanvas::invalDrawing()
{
    mDrawing.InvalidateAll();
    invalHandles();
}

void TGDrawingCanvas::invalHandles()
{
    mHandles.InvalidateAll();
    update();
}

void TGDrawingCanvas::invalidate(CanvasPicture& picture, const Platform::Notification& notification)
{
    const TGRect rect = notification.info.value(QStringLiteral("invalidRect")).toRectF();
    if (rect.Null())
        return;
    picture.Invalidate(rect, mView);
    update();
}

void TGDrawingCanvas::redrawNow()
{
    refresh(QDeadlineTimer::Forever);
    repaint();
}

void TGDrawingCanvas::refresh(QDeadlineTimer deadline)
{
    mView.pixelRatio = devicePixelRatioF();
    mDrawing.Show(mView, sizeInPixels());
    mHandles.Show(mView, sizeInPixels());
    mDrawing.Refresh([this](QImage& piece, const QPoint& corner) { paintDrawing(piece, corner); }, deadline);
    if (hasHandles())
        mHandles.Refresh([this](QImage& piece, const QPoint& corner) { paintHandles(piece, corner); },
                         deadline);
}

void TGDrawingCanvas::paintDrawing(QImage& piece, const QPoint& corner) const
{
    const TGPtr<TGDB> drawing = db();
    const TGRect rect = PieceInDrawing(piece, corner, mView);
    const TGRect canvas = drawing ? drawing->CanvasRect() : TGRect();
    if (!canvas.Contains(rect))
        piece.fill(palette().color(QPalette::Window).darker(kDeskShade));
    if (!drawing)
        return;

    Platform::GraphicsContext context(&piece, Platform::GraphicsContext::Axis::Down);
    context.SetDrawsToScreen(true);
    context.Concat(ToLogicalPixels(mView, corner));
    const double pixel = 1 / mView.Scale();
    context.ClipToRect(TGRect(canvas.left, canvas.top, canvas.right + pixel, canvas.bottom + pixel));
    const auto env =
        TGStrokeworks::Create(&context, mView.zoom, drawing->WYSIWYG(), drawing->MinimumThinLine());
    drawing->PreObjectDraw(env.get(), rect);
    drawing->DrawDB(env.get(), &rect);
    drawing->PostObjectDraw(env.get(), rect);
}

bool TGDrawingCanvas::hasHandles() const
{
    TGObjectSpec selected;
    return db() && db()->FirstSelectedObj(selected);
}

void TGDrawingCanvas::paintHandles(QImage& piece, const QPoint& corner) const
{
    Platform::GraphicsContext context(&piece, Platform::GraphicsContext::Axis::Down);
    context.SetDrawsToScreen(true);
    context.Concat(ToLogicalPixels(mView, corner));
    const auto env = TGStrokeworks::Create(&context, mView.zoom, db()->WYSIWYG(), db()->MinimumThinLine());
    db()->DrawDBHandles(env.get(), PieceInDrawing(piece, corner, mView));
}

void TGDrawingCanvas::paintEvent(QPaintEvent* event)
{
    refresh(QDeadlineTimer(kPaintingTime));
    const bool withHandles = hasHandles();

    QPainter painter(this);
    // The pictures lie pixel on pixel, wherever the widget stands in its window.
    const QTransform toDevice = painter.deviceTransform();
    const QPoint corner(qRound(toDevice.dx()), qRound(toDevice.dy()));
    const QPoint origin = mView.Origin();
    painter.setTransform(QTransform::fromTranslate(corner.x(), corner.y()) * toDevice.inverted());
    const QTransform toPixels = painter.transform();
    painter.translate(-origin);
    for (const QRect& rect : event->region()) {
        const QRectF inPixels(QPointF(rect.topLeft()) * mView.pixelRatio,
                              QSizeF(rect.size()) * mView.pixelRatio);
        const QRect part = inPixels.toAlignedRect().translated(origin);
        mDrawing.Draw(painter, part);
        if (withHandles)
            mHandles.Draw(painter, part);
    }

    painter.resetTransform();
    if (!mSnapView.isEmpty()) {
        Platform::GraphicsContext context(&painter);
        context.Concat(ToLogicalPixels(mView, origin));
        const auto env =
            TGStrokeworks::Create(&context, mView.zoom, db()->WYSIWYG(), db()->MinimumThinLine());
        mSnapView.draw(env.get());
    }

    painter.setTransform(toPixels);
    for (const auto& picture : mFeedback)
        picture->Draw(painter, mView);

    if (!mDrawing.Stale().isEmpty() || (withHandles && !mHandles.Stale().isEmpty()))
        update();
}

void TGDrawingCanvas::changeEvent(QEvent* event)
{
    if (event->type() == QEvent::PaletteChange) {
        mDrawing.SetBlank(palette().color(QPalette::Base));
        invalDrawing();
    }
    QWidget::changeEvent(event);
}

// Events

bool TGDrawingCanvas::event(QEvent* event)
{
    const Platform::Event record = Platform::EventFrom(*event);
    if (record.IsMouse())
        trackMouse(record);
    return QWidget::event(event);
}

void TGDrawingCanvas::trackMouse(const Platform::Event& event)
{
    if (mAutoScrolling && (mScrollWithMouseUp || Platform::InputState::HeldButtons() & Qt::LeftButton) &&
        !TGDBDelegate::Current()->InModal())
        Autoscroll();
    dbSnappedPtFromEvent(event);
}

TGPoint TGDrawingCanvas::dbPtFromEvent(const Platform::Event& event) const
{
    return toDrawing(mapFromGlobal(event.devicePoint));
}

TGPoint TGDrawingCanvas::dbSnappedPtFromEvent(const Platform::Event& event)
{
    const TGPoint point = dbPtFromEvent(event);
    return db() ? db()->SnapOrGridPt(point) : point;
}

TGPoint TGDrawingCanvas::dbPt() const
{
    return db() ? db()->UnsnappedPt() : TGPoint();
}

TGPoint TGDrawingCanvas::dbSnappedPt() const
{
    return db() ? db()->SnappedPt() : TGPoint();
}

TGPoint TGDrawingCanvas::PointerPosition() const
{
    return toDrawing(mapFromGlobal(Platform::InputState::MousePoint()));
}

void TGDrawingCanvas::SetCursor(long id, bool onCustomBackground)
{
    SetIDCursor(id, onCustomBackground);
}

// Scrolling after the pointer

void TGDrawingCanvas::startAutoscrolling(bool whileMouseUp)
{
    mAutoScrolling = true;
    mScrollWithMouseUp = whileMouseUp;
}

void TGDrawingCanvas::stopAutoscrolling()
{
    mAutoScrolling = mScrollWithMouseUp = false;
}

void TGDrawingCanvas::Autoscroll()
{
    const QPointF pointer = mapFromGlobal(Platform::InputState::MousePoint());
    const auto beyond = [](double place, double size) {
        return place < 0 ? place : std::max(0.0, place - size);
    };
    const QPointF distance(beyond(pointer.x(), width()), beyond(pointer.y(), height()));
    if (!distance.isNull())
        emit scrollWanted(distance);
}

// Feedback pictures

TGCanvasLayerFW* TGDrawingCanvas::AddFWLayer()
{
    return mFeedback.emplace_back(std::make_unique<FeedbackPicture>(*this)).get();
}

void TGDrawingCanvas::RemoveFWLayer(TGCanvasLayerFW* layer)
{
    std::erase_if(mFeedback, [layer](const auto& picture) { return picture.get() == layer; });
    update();
}
