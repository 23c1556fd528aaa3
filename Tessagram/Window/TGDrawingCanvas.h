#pragma once

#include "Platform/Input/Event.h"
#include "Platform/NotificationCenter.h"
#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagram/Window/CanvasPicture.h"
#include "Tessagram/Window/CanvasView.h"
#include "Tessagram/Window/TGSnapLayer.h"
#include "Tessagram/Window/TGViewLayerMask.h"
#include "Tessagramdb/DB/TGDBApplication.h"

#include <QTimer>
#include <QWidget>

#include <chrono>
#include <memory>
#include <optional>
#include <vector>

class FeedbackPicture;
class QMenu;
class TGDB;
class TGDrawingToolBase;
class TGObjectSpec;

namespace Platform {
class GraphicsContext;
}

/// The widget that shows a drawing and receives the events that edit it. It is as large as the visible part
/// of the drawing; the scroll view around it chooses that part.
///
/// From bottom to top it shows the drawing, the handles of selected objects, the snap layer, and the feedback
/// of tools. The first two are cached images, so that feedback does not repaint them.
///
/// It owns no tool. It snaps each event and passes it to the active tool (CanvasEvents.cpp).
class TGDrawingCanvas : public QWidget, public TGDBCanvas
{
    Q_OBJECT

public:
    explicit TGDrawingCanvas(QWidget* parent = nullptr);
    ~TGDrawingCanvas() override;

    /// Call this once, when the window is complete. Until then, nothing is shown.
    void completeInitializationWithDocument(TGPtr<TGDBDocument> document);
    /// Null after the drawing is closed.
    TGPtr<TGDBDocument> document() const { return mDocument; }
    TGPtr<TGDB> db() const { return mDocument ? mDocument->DB() : nullptr; }

    const CanvasView& view() const { return mView; }
    double zoom() const { return mView.zoom; }
    TGPoint topLeft() const { return mView.topLeft; }
    /// Called by the scroll view, which keeps both arguments within their limits.
    void setView(const TGPoint& topLeft, double zoom);
    QSize sizeInPixels() const; ///< in device pixels

    TGPoint toDrawing(const QPointF& point) const { return mView.ToDrawing(point); }
    QPointF fromDrawing(const TGPoint& point) const { return mView.FromDrawing(point); }

    // These repaint before the event loop waits again. Large drawings are repainted in steps, and stay
    // usable.
    void invalDrawing() { invalidate(kAllLayers); }
    void invalHandles() { invalidate(kHandleLayer); }
    /// layerMask combines values of TGViewLayerMask.
    void invalidate(unsigned layerMask);
    void invalidate(const TGRect& rect, unsigned layerMask);
    /// Repaints only the feedback and the snap marks on top of the cached images.
    void setNeedsDisplayInRect(const TGRect& rect);
    /// Shows or hides the handles or the snap layer.
    void toggleLayer(TGViewLayerMask layer);
    /// Repaints everything that is stale at once, however long it takes. Only placed PDF pages may become
    /// sharp later.
    void redrawNow();
    /// The part that still has to be repainted, in the coordinates of CanvasPicture.
    QRegion stale() const;

    /// Returns a surface in drawing coordinates. `corner` is the device pixel at the top left of the context.
    std::unique_ptr<TGStrokeworks> surfaceOn(Platform::GraphicsContext& context, const QPoint& corner) const;

    /// The notifications of the canvas's layers have these two as senders.
    const CanvasPicture& handleLayer() const { return mHandles; }
    TGSnapLayer& snapView() { return mSnapView; }
    /// The rectangle that is marked on the rulers. Null if there is none.
    const TGRect& rulerEcho() const { return mRulerEcho; }
    void setRulerEcho(const TGRect& bounds);

    /// Connects the active tool to this canvas, and snaps the pointer. Returns null if there is no tool, or
    /// if an entry is in progress in another window.
    std::shared_ptr<TGDrawingToolBase> preparedToolForEvent(const Platform::Event& event);
    // The next three apply to the active tool, while it draws in this canvas.
    bool inEditingSession() const;
    void completeEditing();
    void cancelEditing();
    /// Call this if the pointer has moved without an event for the canvas, before the view changes.
    void notePointer(const Platform::Event& event) { mLastLocationEvent = event; }
    /// Updates the feedback although the pointer has not moved, after the view, a snap key or the tool has
    /// changed.
    void trackAgain();
    /// If the sidebar now covers the pointer, returns by how many logical pixels to scroll to show the current
    /// line. Until the pointer moves, it counts as moved with the drawing.
    TGPoint uncoverLine();
    /// Called if a tool has handled the release of the current press itself.
    void forgetPress() { mOwnsPress = false; }
    /// Handles a mouse or key event. Returns whether it was used.
    bool route(const Platform::Event& event);
    /// Offers a key first to the tool, then to the commands that control the tool. Called while the canvas
    /// has the keyboard focus.
    bool performKeyEquivalent(const Platform::Event& event);
    /// Returns whether the tool used the wheel event.
    bool scrollWheel(const Platform::Event& event);
    /// Takes the keyboard focus, unless a text is being edited.
    bool becomeFirstResponder();
    /// Selects the object under the pointer, and returns its context menu. Null during an entry.
    std::unique_ptr<QMenu> menuForEvent(const QContextMenuEvent& event);

    // The position of an event in the drawing, without and with snapping.
    TGPoint dbPtFromEvent(const Platform::Event& event) const override;
    TGPoint dbSnappedPtFromEvent(const Platform::Event& event);
    TGPoint dbPt() const;
    TGPoint dbSnappedPt() const;
    bool canvasIsActive() const { return window()->focusWidget() == this; }

    /// Scrolls the drawing while the pointer is outside the canvas, if a button is held or whileMouseUp is
    /// true.
    void startAutoscrolling(bool whileMouseUp = true);
    void stopAutoscrolling();

    /// Places and selects the symbol that a TGSymbolDragItem names, in one undo step. Returns false if there
    /// is none.
    bool importSymbolObject(const QByteArray& propertyList, const TGPoint& location);

    // TGDBCanvas, called by the drawing.
    TGPoint PointerPosition() const override;
    TGRect VisibleRect() const override;
    void Autoscroll() override;
    void SetCursor(long id, bool onCustomBackground) override;
    TGCanvasLayerFW* AddFWLayer() override;
    void RemoveFWLayer(TGCanvasLayerFW* layer) override;

signals:
    /// Asks the view to scroll by this distance in logical pixels, to follow the pointer.
    void scrollWanted(const QPointF& distance);
    void snapTypeChanged(TGSnapType type);
    void rulerEchoChanged();
    // The user wants to type in the edit bar or in Tool Settings.
    void editWindowInvoked(bool inEditingSession);
    void toolSettingsViewInvoked();
    void coordinateEntryInvoked();

protected:
    bool event(QEvent* event) override;
    // The canvas looks the same with and without the keyboard focus. QWidget would repaint all of it.
    void focusInEvent(QFocusEvent*) override {}
    void focusOutEvent(QFocusEvent*) override {}
    void paintEvent(QPaintEvent* event) override;
    void changeEvent(QEvent* event) override;
    void contextMenuEvent(QContextMenuEvent* event) override;
    void dragEnterEvent(QDragEnterEvent* event) override;
    void dragMoveEvent(QDragMoveEvent* event) override;
    void dropEvent(QDropEvent* event) override;

private:
    void documentIsDeallocating();
    QRegion refresh(QDeadlineTimer deadline);
    void paintDrawing(QImage& piece, const QPoint& corner);
    void paintHandles(QImage& piece, const QPoint& corner) const;
    bool hasHandles() const;
    void paintOverlay(QPainter& painter, const std::function<void(TGStrokeworks*)>& draw) const;
    std::vector<TGDrawingToolBase*> toolsAtWork() const;
    void updatePixels(const QRegion& pixels);
    void followPointerOutside();
    void snapAgain();

    /// Same as preparedToolForEvent, but null if another widget has the keyboard focus.
    std::shared_ptr<TGDrawingToolBase> routedTool(const Platform::Event& event);
    bool mouseMoved(const Platform::Event& event);
    bool mouseDown(const Platform::Event& event);
    bool mouseUp(const Platform::Event& event);
    void doToolInitiationClick(const Platform::Event& event, const TGObjectSpec* selecting = nullptr);
    void mouseDownMultipleClick(const Platform::Event& event);
    void mouseDownWithShift(Platform::Event event);
    bool isQuickClick(const Platform::Event& release) const;
    bool lastPressNeedsReason() const;
    void explainVainClick() const;

    TGPtr<TGDBDocument> mDocument;
    CanvasView mView;
    CanvasPicture mDrawing;
    CanvasPicture mHandles;
    TGRect mUnsharp; ///< where PDF pages are still shown at a lower resolution
    TGSnapLayer mSnapView{*this};
    unsigned mHiddenLayers = 0;
    // The longest time for one paint event, so that a large drawing does not delay the next wheel event.
    static constexpr std::chrono::milliseconds kPaintingTime{12}, kLongestPaintingTime{100};
    std::chrono::milliseconds mPaintingTime = kPaintingTime;

    TGRect mRulerEcho;
    std::vector<std::unique_ptr<FeedbackPicture>> mFeedback;
    std::vector<Platform::NotificationObserver> mObservers;
    bool mAutoScrolling = false;
    bool mScrollWithMouseUp = false;
    QTimer mAutoscrollTimer;
    QTimer mResnapTimer;

    Platform::Event mLastLocationEvent;  ///< key events have no position, and use this one
    std::optional<TGPoint> mLastMovedTo; ///< tools are told only of moves to another snapped point
    struct Press
    {
        double time;
        TGPoint place;
        quint64 history;
        TGRect view;
        unsigned long staySelected; ///< how many objects stay selected if the Selection Tool hits nothing
        unsigned takenUp;           ///< how often tools had picked up an object
        bool beginsEntry;
    };
    Press pressAt(const Platform::Event& event, bool beginsEntry) const;
    std::optional<Press> mLastPress;
    bool mOwnsPress = false; ///< whether the active tool received the press of the button that is held
};
