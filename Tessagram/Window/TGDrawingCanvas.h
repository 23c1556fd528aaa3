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

/// The widget on which a drawing is shown and edited. It covers the visible part of the drawing; the scroll
/// view around it chooses which.
///
/// From bottom to top it shows the drawing, the handles of what is selected, the snap layer and the feedback
/// of tools. The first two are kept as pictures, so feedback over them costs no repainting.
///
/// It owns no tool: each event is snapped and handed to the active one (CanvasEvents.cpp).
class TGDrawingCanvas : public QWidget, public TGDBCanvas
{
    Q_OBJECT

public:
    explicit TGDrawingCanvas(QWidget* parent = nullptr);
    ~TGDrawingCanvas() override;

    /// Once, when the window is complete. Until then nothing is shown.
    void completeInitializationWithDocument(TGPtr<TGDBDocument> document);
    /// Null when the drawing is gone.
    TGPtr<TGDBDocument> document() const { return mDocument; }
    TGPtr<TGDB> db() const { return mDocument ? mDocument->DB() : nullptr; }

    const CanvasView& view() const { return mView; }
    double zoom() const { return mView.zoom; }
    TGPoint topLeft() const { return mView.topLeft; }
    /// For the scroll view, which keeps both within their limits.
    void setView(const TGPoint& topLeft, double zoom);
    QSize sizeInPixels() const; ///< of the device

    TGPoint toDrawing(const QPointF& point) const { return mView.ToDrawing(point); }
    QPointF fromDrawing(const TGPoint& point) const { return mView.FromDrawing(point); }

    // Repainted before the program waits for events again. In large drawings the view stays usable meanwhile.
    void invalDrawing() { invalidate(kAllLayers); }
    void invalHandles() { invalidate(kHandleLayer); }
    /// With a mask of TGViewLayerMask.
    void invalidate(unsigned layerMask);
    void invalidate(const TGRect& rect, unsigned layerMask);
    /// Only what lies over the kept pictures: feedback and snap marks.
    void setNeedsDisplayInRect(const TGRect& rect);
    /// Hides the handles or the snap layer, or shows them again.
    void toggleLayer(TGViewLayerMask layer);
    /// Paints whatever is still to be painted, however long that takes, and shows it. Only placed PDF pages
    /// may become sharp later.
    void redrawNow();
    /// What the last painting has left for the next ones, in device pixels of the drawing.
    QRegion stale() const;

    /// Draws in the drawing's coordinates on a context whose corner is this device pixel of the drawing.
    std::unique_ptr<TGStrokeworks> surfaceOn(Platform::GraphicsContext& context, const QPoint& corner) const;

    /// These two send the notifications of the canvas's layers.
    const CanvasPicture& handleLayer() const { return mHandles; }
    TGSnapLayer& snapView() { return mSnapView; }
    /// The rectangle that the rulers mark; null for none.
    const TGRect& rulerEcho() const { return mRulerEcho; }
    void setRulerEcho(const TGRect& bounds);

    /// The active tool, wired to this canvas, with the pointer snapped. Null when there is none, or while an
    /// entry is under way in another window.
    std::shared_ptr<TGDrawingToolBase> preparedToolForEvent(const Platform::Event& event);
    // Of the active tool.
    bool inEditingSession() const;
    void completeEditing();
    void cancelEditing();
    /// The pointer has not moved, but what it means has: the view, a snap key or the tool is another.
    void trackAgain();
    /// A tool has taken the release of the present press for itself.
    void forgetPress() { mOwnsPress = false; }
    /// Takes one event of the user's; true when it was used.
    bool route(const Platform::Event& event);
    /// The first station of a key while the canvas has the keyboard: the tool, then the commands that act on
    /// it.
    bool performKeyEquivalent(const Platform::Event& event);
    /// True when the tool has its own use for the wheel.
    bool scrollWheel(const Platform::Event& event);
    /// Takes the keyboard, unless a text is being edited.
    bool becomeFirstResponder();
    /// The menu for what lies under the pointer, which becomes selected. Null during an entry.
    std::unique_ptr<QMenu> menuForEvent(const QContextMenuEvent& event);

    /// The event's place in the drawing, as it is and as it snaps.
    TGPoint dbPtFromEvent(const Platform::Event& event) const override;
    TGPoint dbSnappedPtFromEvent(const Platform::Event& event);
    TGPoint dbPt() const;
    TGPoint dbSnappedPt() const;
    bool canvasIsActive() const { return window()->focusWidget() == this; }

    /// While this is on, the drawing scrolls when the pointer leaves the canvas, with a button held or also
    /// without.
    void startAutoscrolling(bool whileMouseUp = true);
    void stopAutoscrolling();

    /// Places what a TGSymbolDragItem names, selected, in one undo step. False when it names nothing.
    bool importSymbolObject(const QByteArray& propertyList, const TGPoint& location);

    // What the drawing asks of it.
    TGPoint PointerPosition() const override;
    TGRect VisibleRect() const override;
    void Autoscroll() override;
    void SetCursor(long id, bool onCustomBackground) override;
    TGCanvasLayerFW* AddFWLayer() override;
    void RemoveFWLayer(TGCanvasLayerFW* layer) override;

signals:
    /// By this many logical pixels the view should move to follow the pointer.
    void scrollWanted(const QPointF& distance);
    void snapTypeChanged(TGSnapType type);
    void rulerEchoChanged();
    /// The user wants to type in the edit bar, or in the strip of the tool's options.
    void editWindowInvoked(bool inEditingSession);
    void toolSettingsViewInvoked();
    void coordinateEntryInvoked();

protected:
    bool event(QEvent* event) override;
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

    /// The prepared tool, unless the keyboard is elsewhere.
    std::shared_ptr<TGDrawingToolBase> routedTool(const Platform::Event& event);
    bool mouseMoved(const Platform::Event& event);
    bool mouseDown(const Platform::Event& event);
    bool mouseUp(const Platform::Event& event);
    void doToolInitiationClick(const Platform::Event& event, const TGObjectSpec* selecting = nullptr);
    void mouseDownMultipleClick(const Platform::Event& event);
    bool isQuickClick(const Platform::Event& release) const;
    void explainVainClick() const;

    TGPtr<TGDBDocument> mDocument;
    CanvasView mView;
    CanvasPicture mDrawing;
    CanvasPicture mHandles;
    TGRect mUnsharp; ///< where PDF pages wait for a better rendering
    TGSnapLayer mSnapView{*this};
    unsigned mHiddenLayers = 0;
    /// Of a large drawing no more is painted in one go, so that the next turn of the wheel is not kept
    /// waiting.
    static constexpr std::chrono::milliseconds kPaintingTime{12}, kLongestPaintingTime{100};
    std::chrono::milliseconds mPaintingTime = kPaintingTime;

    TGRect mRulerEcho;
    std::vector<std::unique_ptr<FeedbackPicture>> mFeedback;
    std::vector<Platform::NotificationObserver> mObservers;
    bool mAutoScrolling = false;
    bool mScrollWithMouseUp = false;
    QTimer mAutoscrollTimer;
    QTimer mResnapTimer;

    Platform::Event mLastLocationEvent;  ///< keys are snapped at its place
    std::optional<TGPoint> mLastMovedTo; ///< tools hear of a movement only when it leads to another point
    struct Press
    {
        double time;
        TGPoint place;
        quint64 history;
        TGRect view;
        unsigned long staySelected; ///< when the arrow hits nothing
        unsigned takenUp;           ///< so many objects, by tools that hold one
        bool beginsEntry;
    };
    Press pressAt(const Platform::Event& event, bool beginsEntry) const;
    std::optional<Press> mLastPress;
    bool mOwnsPress = false; ///< the tool got the press of the button that is held
};
