#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGRect.h"

#include <QPoint>
#include <QTransform>

#include <cmath>

/// The visible part of a drawing. `topLeft` is exact, but painting is aligned to whole device pixels, so that
/// the cached image can be moved without repainting.
struct CanvasView
{
    TGPoint topLeft;
    double zoom = 1;       ///< logical pixels for each drawing unit
    double pixelRatio = 1; ///< device pixels for each logical pixel

    double Scale() const { return zoom * pixelRatio; }
    /// The top left corner in device pixels, counted from the drawing's point (0, 0).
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

/// Converts from the drawing to logical pixels, relative to this corner, which is in device pixels of the
/// drawing.
inline QTransform ToLogicalPixels(const CanvasView& view, const QPoint& corner)
{
    return {view.zoom, 0, 0, view.zoom, -corner.x() / view.pixelRatio, -corner.y() / view.pixelRatio};
}
