#pragma once

#include "QuorCommon/TGPoint.h"

#include <QPainterPath>
#include <QPolygonF>

/// Complete paths in a single expression. Angles are in degrees toward +y.
namespace IconShapes {

QPainterPath Polyline(const QPolygonF& points);
QPainterPath Polygon(const QPolygonF& corners);
/// Cubic curves that start at the first point. Each adds two control points and an end point.
QPainterPath Curves(const QPolygonF& points);
QPainterPath Closed(QPainterPath path);

QPainterPath Box(const QRectF& rect, double cornerRadius = 0);
QPainterPath Oval(const QRectF& rect);
QPainterPath Circle(TGPoint center, double radius);
QPainterPath Arc(TGPoint center, double radius, double start, double sweep);
QPainterPath Sector(TGPoint center, double radius, double start, double sweep);
/// The part of a ray between two distances from its origin.
QPainterPath Ray(TGPoint origin, double degrees, double from, double to);

} // namespace IconShapes
