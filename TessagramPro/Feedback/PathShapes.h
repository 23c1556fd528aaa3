#pragma once

#include "QuorCommon/TGPolygonRef.h"

#include <QPainterPath>
#include <QTransform>

class TGObject;

// Shapes for marks, icons, buttons and sample views.

// These draw a marker around the path's current position, which does not change.

void appendBezierPathWithCrossOfSize(QPainterPath& path, double arm);
void appendBezierPathWithHorizontalLineOfSize(QPainterPath& path, double arm);
void appendBezierPathWithXOfSize(QPainterPath& path, double arm);
void appendBezierPathWithDiamondOfSize(QPainterPath& path, double radius);
/// One corner points toward smaller y.
void appendBezierPathWithTriangleOfSize(QPainterPath& path, double radius);
void appendBezierPathWithCircleOfSize(QPainterPath& path, double diameter);
/// One corner points to the left.
void appendBezierPathWithRegularPolygonOfSize(QPainterPath& path, double radius, int sides);
/// The star that marks a snapped point.
void appendBezierPathWithExplodePt(QPainterPath& path);
/// A small pointer.
void appendBezierPathWithMoveArrow(QPainterPath& path);
/// The current position is the tip of the arrow.
void appendBezierPathWithArrowOfWidth(QPainterPath& path, double width, double halfHeight, bool toRight);
void appendBezierPathWithMouseOfSize(QPainterPath& path, double height);
/// The mouse with a double arrow, and the wheel for a mouse of that height.
void appendBezierPathWithScrollWheelIconOfSize(QPainterPath& path, double height);
void appendBezierPathWithScrollWheelOfSize(QPainterPath& path, double height);

QPainterPath CreateExplodePath(const TGPoint& center);
QPainterPath CreateBasicInteractiveArrow(const TGPoint& center);

// These do not use the path's current position.

/// The tip is at the origin and points to the left. `size` contains half the width as x, and the length as y.
void appendBezierPathWithCurvedArrow(QPainterPath& path, const QPointF& size, bool filled);
/// An emblem of four leaves, in the largest circle that fits.
void appendBezierPathWithReririrLogoInRect(QPainterPath& path, const QRectF& rect);
/// A disc of radius 1 with a piece missing.
QPainterPath CreateNibblePath(const QTransform& transform = {});
/// A squiggle from about x = -1 to 1.
QPainterPath CreateFreehandPath(const QTransform& transform = {});

// Outlines of polygons and objects.

/// Never closed. `offsetX` moves the first two points and the last one.
void appendBezierPathWithCFPolygonRef(QPainterPath& path, const TGPolygonRef& polygon, double offsetX = 0);
void appendBezierPathWithTGPoly(QPainterPath& path, const TGObject* polygon);
void appendBezierPathWithTGSmooth(QPainterPath& path, const TGObject* smooth);
void appendBezierPathWithTGBez(QPainterPath& path, const TGObject* bezier);
/// Draws a sector: the arc with lines to the center.
void appendBezierPathWithTGBezAndClose(QPainterPath& path, const TGObject* bezier, const TGPoint& center);

QPainterPath CreatePolygonPath(const TGPolygonRef& polygon);
/// These two never close the path.
QPainterPath CreateBSplinePath(const TGPolygonRef& controlPoints);
QPainterPath CreateBezierPath(const TGPolygonRef& nodes);
