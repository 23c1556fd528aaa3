#pragma once

#include "QuorCommon/TGPoint.h"

#include <QPainterPath>
#include <QPolygonF>

/// Whole paths in one expression. Angles are degrees toward +y.
namespace IconShapes {

QPainterPath Polyline(const QPolygonF& points);
QPainterPath Polygon(const QPolygonF& corners);
/// From the first point through cubic curves: two control points and an end each.
QPainterPath Curves(const QPolygonF& points);
QPainterPath Closed(QPainterPath path);

QPainterPath Box(const QRectF& rect, double cornerRadius = 0);
QPainterPath Oval(const QRectF& rect);
QPainterPath Circle(TGPoint center, double radius);
QPainterPath Arc(TGPoint center, double radius, double start, double sweep);
QPainterPath Sector(TGPoint center, double radius, double start, double sweep);
/// The piece of a ray between two distances from its origin.
QPainterPath Ray(TGPoint origin, double degrees, double from, double to);

} // namespace IconShapes
