#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGRect.h"

#include <QPoint>
#include <QTransform>

#include <cmath>

/// Where a drawing lies on the screen. The drawing's point in the top left corner is exact; what is painted
/// lies at whole device pixels, so that it can be moved without being painted anew.
struct CanvasView
{
    TGPoint topLeft;
    double zoom = 1;       ///< logical pixels that a drawing unit measures
    double pixelRatio = 1; ///< device pixels in a logical one

    double Scale() const { return zoom * pixelRatio; }
    /// Device pixels from the drawing's point (0, 0) to the corner.
    QPoint Origin() const
    {
        return {int(std::lround(topLeft.h * Scale())), int(std::lround(topLeft.v * Scale()))};
    }
    TGPoint ToDrawing(const QPointF& point) const
    {
        return TGPoint(QPointF(Origin()) + point * pixelRatio) / Scale();
    }
    QPointF FromDrawing(const TGPoint& point) const
    {
        return (QPointF(point * Scale()) - QPointF(Origin())) / pixelRatio;
    }
    bool operator==(const CanvasView&) const = default;
};

/// From the drawing to logical pixels that are counted from this device pixel of it.
inline QTransform ToLogicalPixels(const CanvasView& view, const QPoint& corner)
{
    return {view.zoom, 0, 0, view.zoom, -corner.x() / view.pixelRatio, -corner.y() / view.pixelRatio};
}
