#pragma once

#include "Platform/Input/Event.h"
#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGRect.h"

#include <QAbstractScrollArea>

#include <optional>

class QNativeGestureEvent;
class TGDrawingCanvas;

/// The canvas with its scroll bars. It decides which part of the drawing is seen, and how large: the wheel
/// scrolls, and with Alt it zooms about the pointer, or the other way round, as the user prefers. Ctrl with
/// the wheel always zooms, and so does pinching; the middle button drags the drawing.
class TGCanvasScrollView : public QAbstractScrollArea
{
    Q_OBJECT

public:
    explicit TGCanvasScrollView(QWidget* parent = nullptr);

    TGDrawingCanvas* documentView() const { return mCanvas; }

    /// The part of the drawing that can be scrolled over, and how far it can be zoomed. The view stays as it
    /// is until the next change.
    void setLimits(const TGRect& canvas, double minMagnification, double maxMagnification);

    double magnification() const;
    /// Shows the drawing's point in the top left corner, or as near to it as the limits allow. A canvas
    /// smaller than the window lies in its middle.
    void showView(const TGPoint& topLeft, double magnification);
    /// The point in the top left corner. Until the canvas is first painted it is the one that was asked for:
    /// the sizes that a window goes through while it is laid out must not move it.
    TGPoint place() const;
    /// What lies at the point, in logical pixels, stays there. Where the limits do not allow it, the next
    /// steps at this point lead back to it, until the pointer moves or the view changes otherwise.
    void setMagnification(double magnification, const QPointF& centeredAt);
    /// By logical pixels; positive to the right and down.
    void scrollBy(const QPointF& distance);
    /// Whether a turn of the wheel zooms; otherwise it scrolls.
    static bool zoomsWith(const Platform::Event& turn);
    void scrollWith(const Platform::Event& turn);

signals:
    /// Other scroll position, size or zoom.
    void boundsDidChange();

protected:
    bool viewportEvent(QEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    /// Every key is the window's: arrows move the selection, and what scrolls is a command.
    void keyPressEvent(QKeyEvent* event) override;

private:
    struct Range
    {
        double first;
        double last;
    };
    Range rangeOf(double from, double to, double visible, double magnification) const;
    void updateScrollBars();
    bool pinch(const QNativeGestureEvent& event);
    bool followMiddleButton(const QMouseEvent& event);

    TGDrawingCanvas* const mCanvas;
    TGRect mLimits;
    double mMinMagnification = 1;
    double mMaxMagnification = 1;
    bool mWasPainted = false;
    TGPoint mAskedFor;
    struct ZoomTarget
    {
        QPointF pointer; ///< in logical pixels
        TGPoint place;   ///< in the drawing
        bool IsAt(const QPointF& point) const;
    };
    std::optional<ZoomTarget> mZoomTarget;
    std::optional<double> mLastZoom; ///< when the wheel zoomed, unless the view has changed since
    std::optional<QPointF> mGrabbed; ///< where the middle button holds the drawing, on the desktop
};
