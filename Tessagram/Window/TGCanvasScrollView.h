#pragma once

#include "Platform/Input/Event.h"
#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGRect.h"

#include <QAbstractScrollArea>

#include <optional>

class QNativeGestureEvent;
class TGDrawingCanvas;

/// The canvas with its scroll bars. It controls the visible part of the drawing, and the zoom. The wheel
/// scrolls, and zooms around the pointer with Alt, or vice versa if the user prefers that. Ctrl+wheel and
/// pinching always zoom, and the middle button drags the drawing.
class TGCanvasScrollView : public QAbstractScrollArea
{
    Q_OBJECT

public:
    explicit TGCanvasScrollView(QWidget* parent = nullptr);

    TGDrawingCanvas* documentView() const { return mCanvas; }

    /// Sets the area that can be scrolled and the limits of the zoom. The current view only changes with the
    /// next scroll or zoom.
    void setLimits(const TGRect& canvas, double minMagnification, double maxMagnification);

    double magnification() const;
    /// Shows this point of the drawing in the top left corner, or as near to it as the limits allow. A canvas
    /// smaller than the window is centered.
    void showView(const TGPoint& topLeft, double magnification);
    /// The point of the drawing in the top left corner. Before the first paint event, returns the point
    /// passed to showView(): the window changes its size during the layout, which must not move the drawing.
    TGPoint place() const;
    /// Keeps the point of the drawing at `centeredAt`, in logical pixels, in place. If the limits prevent
    /// that, further calls with the same `centeredAt` move back toward it, until the pointer moves or the
    /// view changes in another way.
    void setMagnification(double magnification, const QPointF& centeredAt);
    /// Scrolls by logical pixels, positive to the right and down.
    void scrollBy(const QPointF& distance);
    /// Whether this turn of the wheel zooms instead of scrolling.
    static bool zoomsWith(const Platform::Event& turn);
    void scrollWith(const Platform::Event& turn);

signals:
    /// Emitted when the scroll position, the size or the zoom has changed.
    void boundsDidChange();

protected:
    bool viewportEvent(QEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    /// Passes keys to the window: arrow keys move the selection, and scrolling is a key command. Page Up and
    /// Page Down scroll unless they are keys of other commands.
    void keyPressEvent(QKeyEvent* event) override;

private:
    struct Range
    {
        double first;
        double last;
    };
    Range rangeOf(double from, double to, double visible, double magnification) const;
    void setView(const TGPoint& topLeft, double magnification);
    void canvasDidResize();
    void updateScrollBars();
    bool pinch(const QNativeGestureEvent& event);
    bool followMiddleButton(const QMouseEvent& event);

    TGDrawingCanvas* const mCanvas;
    TGRect mCanvasRect;
    TGRect mLimits; ///< with what was in view when the sidebar opened, until the entry ends
    double mMinMagnification = 1;
    double mMaxMagnification = 1;
    bool mWasPainted = false;
    TGPoint mAskedFor;
    QPoint mCorner; ///< of the canvas in the window, at its last change of size
    struct ZoomTarget
    {
        QPointF pointer; ///< in logical pixels
        TGPoint place;   ///< in drawing coordinates
        bool IsAt(const QPointF& point) const;
    };
    std::optional<ZoomTarget> mZoomTarget;
    std::optional<double> mLastZoom; ///< time when the wheel last zoomed, unless the view has changed since
    struct Pinch
    {
        double start = 1;  ///< the zoom when the fingers came down
        double factor = 1; ///< Qt reports by how much this changes
    };
    Pinch mPinch;
    std::optional<QPointF> mGrabbed; ///< last pointer position of a middle-button drag, on the screen
};
