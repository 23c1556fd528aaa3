/*
 * Shows a drawing with its handles, snap guides and tool feedback, and converts between the
 * pointer and drawing coordinates. The drawing and the handles are cached in two pictures for the
 * view in mView. invalidate() marks parts of them as stale and schedules a repaint. paintEvent()
 * refreshes them for a limited time, puts the layers on top of each other, and schedules more
 * painting while anything is stale. completeInitializationWithDocument() starts listening to the
 * document, and documentIsDeallocating() lets go of it. Scrolling is only requested here, with the
 * signal scrollWanted.
 */
#include "Tessagram/Window/TGDrawingCanvas.h"

#include "BMUtilities/Cursors.h"
#include "Platform/Appearance.h"
#include "Platform/Graphics/GraphicsContext.h"
#include "Platform/Graphics/PicturesInView.h"
#include "Platform/Input/Cursor.h"
#include "Platform/Input/InputState.h"
#include "Platform/NotificationCenter.h"
#include "Platform/Pdf/PdfPage.h"
#include "QuorCommon/TGLog.h"
#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagram/Controls/Bars.h"
#include "Tessagram/Tools/ActiveTool.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagram/Window/FeedbackPicture.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/Drawing/CanvasLayerNotifications.h"
#include "Tessagramdb/Drawing/DrawAttributes.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QPaintEvent>
#include <QPainter>

#include <algorithm>
#include <chrono>

namespace {

constexpr std::chrono::milliseconds kAutoscrollPeriod(40);

/// The color around the sheet. Black lines that are drawn outside the sheet must be visible, even in dark
/// mode.
QColor DeskColor(const QWidget& canvas)
{
    const QColor window = canvas.palette().color(QPalette::Window);
    constexpr int kDarker = 118, kLighterWhenDark = 165; // percent
    return Platform::IsDarkMode() ? window.lighter(kLighterWhenDark) : window.darker(kDarker);
}

TGRect PieceInDrawing(const QImage& piece, const QPoint& corner, const CanvasView& view)
{
    return QRectF(QPointF(corner) / view.Scale(), QSizeF(piece.size()) / view.Scale());
}

} // namespace

// The picture of the handles is drawn over the drawing, so it must be transparent where there are
// none.
TGDrawingCanvas::TGDrawingCanvas(QWidget* parent)
    : QWidget(parent), mDrawing(Qt::white), mHandles(Qt::transparent)
{
    // Qt does not erase the background, so paintEvent() must fill whatever it is asked to paint.
    setAttribute(Qt::WA_OpaquePaintEvent);
    setMouseTracking(true);
    setAcceptDrops(true);
    setFocusPolicy(Qt::StrongFocus);
    setAccessibleName(WindowText("Drawing"));
    Platform::AddCanvasForCursor(*this);
    // Fires once for each start. followPointerOutside() starts it again while scrolling should go
    // on.
    mAutoscrollTimer.setSingleShot(true);
    connect(&mAutoscrollTimer, &QTimer::timeout, this, &TGDrawingCanvas::followPointerOutside);
    mResnapTimer.setSingleShot(true);
    connect(&mResnapTimer, &QTimer::timeout, this, &TGDrawingCanvas::snapAgain);
}

TGDrawingCanvas::~TGDrawingCanvas()
{
    if (mDocument)
        documentIsDeallocating();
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
    const auto invalidating = [this](unsigned layer) {
        return [this, layer](const Platform::Notification& notification) {
            invalidate(notification.info.value(QStringLiteral("invalidRect")).toRectF(), layer);
        };
    };
    observe(kInvalDrawingRectNotification, invalidating(kDrawingLayer));
    // Each start restarts the timer, so a burst of changes leads to one new snap.
    observe(kInvalDrawingRectNotification, [this](auto&) { mResnapTimer.start(); });
    observe(kInvalSelectionRectNotification, invalidating(kHandleLayer));
    mObservers.push_back(Platform::NotificationCenter::Default().Observe(
        Platform::kPdfPageRenderedNotification, [this](auto&) {
            // Emptied before the repaint, in which paintDrawing() collects the areas that are
            // still unsharp.
            invalidate(std::exchange(mUnsharp, {}), kDrawingLayer);
            update(); // a tool may show a PDF page, too
        }));
    observe(QStringLiteral("TGDBWillDeleteNotification"), [this](auto&) { documentIsDeallocating(); });
    invalDrawing();
}

void TGDrawingCanvas::documentIsDeallocating()
{
    // Tools cancel first, while the document and the snap view are still there.
    for (TGDrawingToolBase* tool : toolsAtWork()) {
        if (tool->inEditingSession())
            tool->cancelEditing();
    }
    stopAutoscrolling();
    mObservers.clear();
    // Pointers from AddFWLayer() become invalid here.
    mFeedback.clear();
    mSnapView.reset();
    mDocument = nullptr;
}

// View

QSize TGDrawingCanvas::sizeInPixels() const
{
    // Rounded up to cover a partial pixel at the edge: 801 at a ratio of 1.5 gives 1202.
    return {int(std::ceil(width() * devicePixelRatioF())), int(std::ceil(height() * devicePixelRatioF()))};
}

void TGDrawingCanvas::setView(const TGPoint& topLeft, double zoom)
{
    if (topLeft == mView.topLeft && zoom == mView.zoom)
        return;
    mView.topLeft = topLeft;
    mView.zoom = zoom;
    mPaintingTime = kPaintingTime;
    update();
    // Deferred until control returns to the event loop, when the caller has finished with the
    // scroll bars. Nothing is called if the canvas is destroyed before.
    QTimer::singleShot(0, this, &TGDrawingCanvas::trackAgain);
}

TGRect TGDrawingCanvas::VisibleRect() const
{
    return QRectF(mView.topLeft, QSizeF(size()) / mView.zoom);
}

// Painting

void TGDrawingCanvas::invalidate(unsigned layerMask)
{
    if (layerMask & kDrawingLayer)
        mDrawing.InvalidateAll();
    if (layerMask & kHandleLayer)
        mHandles.InvalidateAll();
    // The snap layer has no cached picture, so a repaint is enough for it.
    update();
}

void TGDrawingCanvas::invalidate(const TGRect& rect, unsigned layerMask)
{
    if (rect.Null())
        return;
    if (layerMask & kDrawingLayer)
        updatePixels(mDrawing.Invalidate(rect, mView));
    if (layerMask & kHandleLayer) {
        mHandles.Invalidate(rect, mView);
        updatePixels(
            mDrawing.PixelsOf(rect, mView)); // there is no picture of handles before something is selected
    }
    if (layerMask & kSnapLayer)
        setNeedsDisplayInRect(rect);
}

void TGDrawingCanvas::toggleLayer(TGViewLayerMask layer)
{
    mHiddenLayers ^= layer;
    update();
}

void TGDrawingCanvas::setNeedsDisplayInRect(const TGRect& rect)
{
    constexpr double kOverhang = 3; // logical pixels, for antialiased edges and the thinnest line
    if (rect.Null())
        return;
    const QRectF place =
        QRectF(fromDrawing({rect.left, rect.top}), fromDrawing({rect.right, rect.bottom})).normalized();
    // Clipped before the conversion to int, which could overflow for places far outside the
    // canvas.
    update((place.adjusted(-kOverhang, -kOverhang, kOverhang, kOverhang) & QRectF(this->rect()))
               .toAlignedRect());
}

/// Schedules a repaint of device pixels in the coordinates of CanvasPicture.
void TGDrawingCanvas::updatePixels(const QRegion& pixels)
{
    // Logical pixels can be coarser, so the result is rounded outward: device pixels 101 to 103 at
    // a ratio of 2 are 50.5 to 51.5, and 50 to 52 are repainted.
    for (const QRectF rect : pixels.translated(-mView.Origin()))
        update(QRectF(rect.topLeft() / mView.pixelRatio, rect.size() / mView.pixelRatio).toAlignedRect());
}

void TGDrawingCanvas::setRulerEcho(const TGRect& bounds)
{
    if (std::exchange(mRulerEcho, bounds) != bounds)
        emit rulerEchoChanged();
}

std::unique_ptr<TGStrokeworks> TGDrawingCanvas::surfaceOn(Platform::GraphicsContext& context,
                                                          const QPoint& corner) const
{
    // The surface refers to the context, which must therefore outlive it. The transform subtracts
    // `corner`, so callers draw in drawing coordinates.
    context.SetDrawsToScreen(true);
    context.Concat(ToLogicalPixels(mView, corner));
    context.MagnifyPatterns();
    return TGStrokeworks::Create(&context, mView.zoom, !db() || db()->WYSIWYG(),
                                 db() ? db()->MinimumThinLine() : 0.1);
}

void TGDrawingCanvas::redrawNow()
{
    // With everything refreshed first, the paint event that repaint() runs at once has nothing
    // left to put off.
    refresh(QDeadlineTimer::Forever);
    repaint();
}

QRegion TGDrawingCanvas::stale() const
{
    // Handles that are not shown must not keep paintEvent() asking for more painting.
    return hasHandles() ? mDrawing.Stale() + mHandles.Stale() : mDrawing.Stale();
}

/// Returns what was stale before.
QRegion TGDrawingCanvas::refresh(QDeadlineTimer deadline)
{
    // The window may have moved to a screen with another ratio. This must come before Show(),
    // which gets the whole view.
    mView.pixelRatio = devicePixelRatioF();
    if (const TGPtr<TGDB> drawing = db())
        mDrawing.SetBlank(EmptySheetColor(*drawing).WithAlpha(1).ToQColor(), drawing->CanvasRect(),
                          DeskColor(*this));
    mDrawing.Show(mView, sizeInPixels());
    if (hasHandles())
        mHandles.Show(mView, sizeInPixels());
    else
        mHandles.Clear();
    const QRegion before = stale();
    // redrawNow() has no deadline and needs the finished picture, so it never puts painting off.
    if (!deadline.isForever() && mDrawing.IsBetterPutOff(kPaintingTime))
        mDrawing.FillMissing();
    else
        mDrawing.Refresh([this](QImage& piece, const QPoint& corner) { paintDrawing(piece, corner); },
                         deadline);
    // Each piece of handles needs a search through all selected objects, so paint them in one piece, after
    // the drawing is complete. Outlines of selected objects take much longer, so they get the deadline.
    if (hasHandles() && mDrawing.Stale().isEmpty())
        mHandles.Refresh([this](QImage& piece, const QPoint& corner) { paintHandles(piece, corner); },
                         TGUserDefaults::HiliteSelection() ? deadline : QDeadlineTimer::Forever);
    else
        mHandles.FillMissing();
    return before;
}

void TGDrawingCanvas::paintDrawing(QImage& piece, const QPoint& corner)
{
    const TGPtr<TGDB> drawing = db();
    const TGRect rect = PieceInDrawing(piece, corner, mView);
    const TGRect canvas = drawing ? drawing->CanvasRect() : TGRect();
    if (!canvas.Contains(rect))
        piece.fill(DeskColor(*this));
    if (!drawing)
        return;

    Platform::GraphicsContext context(&piece, Platform::GraphicsContext::Axis::Down);
    const auto env = surfaceOn(context, corner);
    // One device pixel in drawing units, 0.5 at scale 2. It leaves room for what is drawn on the
    // right and bottom edges.
    const double pixel = 1 / mView.Scale();
    context.ClipToRect(TGRect(canvas.left, canvas.top, canvas.right + pixel, canvas.bottom + pixel));
    drawing->PreObjectDraw(env.get(), rect);
    const Platform::PdfStandIns standIns;
    const Platform::PicturesInView pictures(
        qHashMulti(0, quintptr(this), mView.topLeft.h, mView.topLeft.v, mView.Scale()));
    drawing->DrawDB(env.get(), &rect);
    // Mapped back to drawing units, so that the area can be invalidated after scrolling or
    // zooming, when the PDF page is ready.
    mUnsharp |= context.CTM().inverted().mapRect(standIns.Area());
    drawing->PostObjectDraw(env.get(), rect);
}

bool TGDrawingCanvas::hasHandles() const
{
    TGObjectSpec selected;
    return db() && !(mHiddenLayers & kHandleLayer) && db()->FirstSelectedObj(selected);
}

void TGDrawingCanvas::paintHandles(QImage& piece, const QPoint& corner) const
{
    // The caller has checked hasHandles(), so there is a document.
    Platform::GraphicsContext context(&piece, Platform::GraphicsContext::Axis::Down);
    const auto env = surfaceOn(context, corner);
    db()->DrawDBHandles(env.get(), PieceInDrawing(piece, corner, mView));
}

/// The tool with the current entry keeps showing its feedback while a live tool is used.
std::vector<TGDrawingToolBase*> TGDrawingCanvas::toolsAtWork() const
{
    std::vector tools{TGDrawingToolBase::toolInSession(), DrawingToolOf(activeTool()).get()};
    // If both are the same tool, it must not draw twice.
    if (tools.front() == tools.back())
        tools.pop_back();
    std::erase_if(tools, [this](const auto* tool) { return !tool || tool->canvas() != this; });
    return tools;
}

void TGDrawingCanvas::paintOverlay(QPainter& painter, const std::function<void(TGStrokeworks*)>& draw) const
{
    if (!db())
        return;
    // The painter may still be set to device pixels from showing a picture, while the surface
    // brings its own scale and offset.
    painter.resetTransform();
    Platform::GraphicsContext context(&painter);
    const StCurrentContext current(&context);
    const Platform::PdfStandIns standIns;
    draw(surfaceOn(context, mView.Origin()).get());
}

void TGDrawingCanvas::paintEvent(QPaintEvent* event)
{
    // This can refresh more than the event asks for. What is left over is scheduled at the end.
    const QRegion repainted = refresh(QDeadlineTimer(mPaintingTime));
    // Short steps keep scrolling and zooming responsive. Longer ones finish a large drawing sooner once the
    // view rests.
    mPaintingTime = stale().isEmpty() ? kPaintingTime : std::min(3 * mPaintingTime, kLongestPaintingTime);
    const QRect& asked = event->rect();
    const TGRect rect = QRectF(toDrawing(asked.topLeft()), QSizeF(asked.size()) / mView.zoom);
    const std::vector<TGDrawingToolBase*> tools = toolsAtWork();

    QPainter painter(this);
    // Align the pictures with device pixels, whatever the position of the widget in its window.
    const QTransform toDevice = painter.deviceTransform();
    // Qt applies the left transform first. An offset of 10.4 becomes 10 whole device pixels, and
    // the inverse then cancels the painter's own transform, so one image pixel falls on one screen
    // pixel.
    const QTransform toPixels =
        QTransform::fromTranslate(qRound(toDevice.dx()), qRound(toDevice.dy())) * toDevice.inverted();
    QRegion pixels;
    for (const QRectF part : event->region())
        pixels += QRectF(part.topLeft() * mView.pixelRatio, part.size() * mView.pixelRatio).toAlignedRect();
    // Cached pictures count pixels from the drawing's point (0, 0), not from the corner of the
    // canvas.
    pixels.translate(mView.Origin());
    const auto show = [&](const CanvasPicture& picture) {
        painter.setTransform(toPixels);
        painter.translate(-mView.Origin());
        for (const QRect& part : pixels)
            picture.Draw(painter, part);
    };

    const QVariantMap dirty{{u"dirtyRect"_qs, QRectF(rect)}};
    const auto announce = [&](const QString& name, const void* layer) {
        Platform::NotificationCenter::Default().Post(name, layer, dirty);
    };

    show(mDrawing);
    paintOverlay(painter, [&](TGStrokeworks* env) {
        // The address of the layer tells observers which one is meant. Without a document,
        // paintOverlay() draws nothing and nothing is posted.
        announce(DrawingCanvasLayerWillDrawNotification, &mHandles);
        for (TGDrawingToolBase* tool : tools)
            tool->preDrawRectHandleLayer(rect, env);
    });
    // A single tool that paints handles itself replaces the cached ones.
    if (hasHandles() && std::ranges::none_of(tools, &TGDrawingToolBase::paintsHandles))
        show(mHandles);
    paintOverlay(painter, [&](TGStrokeworks* env) {
        for (TGDrawingToolBase* tool : tools)
            tool->drawRectHandleLayer(rect, env);
        announce(DrawingCanvasLayerDidDrawNotification, &mHandles);
        announce(DrawingCanvasLayerWillDrawNotification, &mSnapView);
        for (TGDrawingToolBase* tool : tools)
            tool->preDrawRectSnapLayer(rect, env);
        // Hiding this layer hides the snaps, but the tools still draw into it.
        if (!(mHiddenLayers & kSnapLayer))
            mSnapView.draw(env);
        for (TGDrawingToolBase* tool : tools)
            tool->drawRectSnapLayer(rect, env);
        announce(DrawingCanvasLayerDidDrawNotification, &mSnapView);
    });
    // Feedback pictures count from the corner of the canvas, so the origin is not subtracted here.
    painter.setTransform(toPixels);
    for (const auto& picture : mFeedback)
        picture->Draw(painter, mView);

    // Two parts need another paint event: pixels refreshed outside the region of this event, and
    // pixels still stale. With both empty, painting comes to rest.
    updatePixels((repainted - pixels) + stale());
}

void TGDrawingCanvas::changeEvent(QEvent* event)
{
    // The color around the sheet comes from the palette and is stored in the cached picture.
    if (event->type() == QEvent::PaletteChange)
        invalDrawing();
    QWidget::changeEvent(event);
}

// The pointer

TGPoint TGDrawingCanvas::dbPtFromEvent(const Platform::Event& event) const
{
    return toDrawing(mapFromGlobal(event.devicePoint));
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

/// Keeps scrolling while the pointer rests outside the canvas.
void TGDrawingCanvas::followPointerOutside()
{
    // Each of these conditions ends the scrolling, because the timer is only started again after a
    // step.
    const bool isOutside = !rect().contains(mapFromGlobal(Platform::InputState::MousePoint()).toPoint());
    if (!mAutoScrolling || !isOutside || !(mOwnsPress || mScrollWithMouseUp) ||
        TGDBDelegate::Current()->InModal())
        return;
    Autoscroll();
    mAutoscrollTimer.start(kAutoscrollPeriod);
}

void TGDrawingCanvas::Autoscroll()
{
    const QPointF pointer = mapFromGlobal(Platform::InputState::MousePoint());
    const auto beyond = [](double place, double size) {
        return place < 0 ? place : std::max(0.0, place - size);
    };
    // With a width of 800, a pointer at -15 gives -15, at 400 gives 0 and at 830 gives 30. The
    // farther out the pointer is, the longer each step.
    const QPointF distance(beyond(pointer.x(), width()), beyond(pointer.y(), height()));
    if (!distance.isNull())
        emit scrollWanted(distance);
}

// Feedback pictures

TGCanvasLayerFW* TGDrawingCanvas::AddFWLayer()
{
    // The canvas owns the picture. The pointer stays the same when others are added or removed.
    return mFeedback.emplace_back(std::make_unique<FeedbackPicture>(*this)).get();
}

void TGDrawingCanvas::RemoveFWLayer(TGCanvasLayerFW* layer)
{
    // Removing destroys the picture, and its destructor repaints the place where it was.
    std::erase_if(mFeedback, [layer](const auto& picture) { return picture.get() == layer; });
}
