#pragma once

#include "Platform/Input/Event.h"
#include "Platform/NotificationCenter.h"
#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagram/Window/CanvasPicture.h"
#include "Tessagram/Window/CanvasView.h"
#include "Tessagram/Window/TGSnapLayer.h"
#include "Tessagramdb/DB/TGDBApplication.h"

#include <QWidget>

#include <memory>
#include <vector>

class FeedbackPicture;
class TGDB;

/// The widget on which a drawing is shown and edited. It covers the visible part of the drawing; the scroll
/// view around it chooses which.
///
/// From bottom to top it shows the drawing, the handles of what is selected, the snap layer and the feedback
/// of tools. The first two are kept as pictures, so feedback over them costs no repainting.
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
    void invalDrawing();
    void invalHandles();
    /// Paints whatever is still to be painted, however long that takes, and shows it.
    void redrawNow();

    TGSnapLayer& snapView() { return mSnapView; }

    /// The event's place in the drawing, as it is and as it snaps.
    TGPoint dbPtFromEvent(const Platform::Event& event) const;
    TGPoint dbSnappedPtFromEvent(const Platform::Event& event);
    TGPoint dbPt() const;
    TGPoint dbSnappedPt() const;
    bool canvasIsActive() const { return window()->focusWidget() == this; }

    /// While this is on, the drawing scrolls when the pointer leaves the canvas, with a button held or also
    /// without.
    void startAutoscrolling(bool whileMouseUp = true);
    void stopAutoscrolling();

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

protected:
    bool event(QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void changeEvent(QEvent* event) override;

private:
    void documentIsDeallocating();
    void refresh(QDeadlineTimer deadline);
    void paintDrawing(QImage& piece, const QPoint& corner) const;
    void paintHandles(QImage& piece, const QPoint& corner) const;
    bool hasHandles() const;
    void invalidate(CanvasPicture& picture, const Platform::Notification& notification);
    void trackMouse(const Platform::Event& event);

    TGPtr<TGDBDocument> mDocument;
    CanvasView mView;
    CanvasPicture mDrawing;
    CanvasPicture mHandles;
    TGSnapLayer mSnapView;
    std::vector<std::unique_ptr<FeedbackPicture>> mFeedback;
    std::vector<Platform::NotificationObserver> mObservers;
    bool mAutoScrolling = false;
    bool mScrollWithMouseUp = false;
};
