#pragma once

#include "QuorCommon/TGPolygonRef.h"

#include <QPainterPath>
#include <QTransform>

class TGObject;

// Shapes for marks, icons, buttons and sample views.

// Markers round the path's current point, which is the current point afterwards again.

void appendBezierPathWithCrossOfSize(QPainterPath& path, double arm);
void appendBezierPathWithHorizontalLineOfSize(QPainterPath& path, double arm);
void appendBezierPathWithXOfSize(QPainterPath& path, double arm);
void appendBezierPathWithDiamondOfSize(QPainterPath& path, double radius);
/// A corner points to smaller y.
void appendBezierPathWithTriangleOfSize(QPainterPath& path, double radius);
void appendBezierPathWithCircleOfSize(QPainterPath& path, double diameter);
/// A corner points to the left.
void appendBezierPathWithRegularPolygonOfSize(QPainterPath& path, double radius, int sides);
/// The star of a snapped point.
void appendBezierPathWithExplodePt(QPainterPath& path);
/// A small pointer.
void appendBezierPathWithMoveArrow(QPainterPath& path);
/// The current point is its tip.
void appendBezierPathWithArrowOfWidth(QPainterPath& path, double width, double halfHeight, bool toRight);
void appendBezierPathWithMouseOfSize(QPainterPath& path, double height);
/// The mouse with a double arrow, and the wheel that fits a mouse of that height.
void appendBezierPathWithScrollWheelIconOfSize(QPainterPath& path, double height);
void appendBezierPathWithScrollWheelOfSize(QPainterPath& path, double height);

QPainterPath CreateExplodePath(const TGPoint& center);
QPainterPath CreateBasicInteractiveArrow(const TGPoint& center);

// Shapes of their own place.

/// With its tip at the origin, pointing to the left; `size` holds the half width as x and the length as y.
void appendBezierPathWithCurvedArrow(QPainterPath& path, const QPointF& size, bool filled);
/// An emblem of four pieces, in the largest circle that fits.
void appendBezierPathWithReririrLogoInRect(QPainterPath& path, const QRectF& rect);
/// A disc of radius 1 with a bite out of it.
QPainterPath CreateNibblePath(const QTransform& transform = {});
/// A squiggle from about x = -1 to 1.
QPainterPath CreateFreehandPath(const QTransform& transform = {});

// Outlines of polygons and objects.

/// Never closed. `offsetX` moves the first two points and the last.
void appendBezierPathWithCFPolygonRef(QPainterPath& path, const TGPolygonRef& polygon, double offsetX = 0);
void appendBezierPathWithTGPoly(QPainterPath& path, const TGObject* polygon);
void appendBezierPathWithTGSmooth(QPainterPath& path, const TGObject* smooth);
void appendBezierPathWithTGBez(QPainterPath& path, const TGObject* bezier);
/// A slice of pie.
void appendBezierPathWithTGBezAndClose(QPainterPath& path, const TGObject* bezier, const TGPoint& center);

QPainterPath CreatePolygonPath(const TGPolygonRef& polygon);
/// These two are never closed.
QPainterPath CreateBSplinePath(const TGPolygonRef& controlPoints);
QPainterPath CreateBezierPath(const TGPolygonRef& nodes);
