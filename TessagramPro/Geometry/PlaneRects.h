#pragma once

#include "QuorCommon/TGRect.h"

class QTransform;
class TGPolygonRef;

// Functions for unrotated rectangles, and for circles given by their bounding squares. Unlike the members of
// TGRect, they treat the null rectangle as the point (0, 0).

void TruncateRect(TGRect& rect);
void CDRectCenter(const TGRect& rect, TGPoint& centre, double& halfWidth, double& halfHeight);
void RRect2RPt(const TGRect& rect, TGPoint& topLeft, TGPoint& bottomRight);

constexpr TGRect SetSquareRect(const TGPoint& centre, double radius)
{
    return {centre.h - radius, centre.v - radius, centre.h + radius, centre.v + radius};
}
constexpr void GetSquareRect(TGRect& rect, TGPoint centre, double radius)
{
    rect = SetSquareRect(centre, radius);
}
/// The circle with the diameter a–b.
TGRect PtsToCircleRect(const TGPoint& a, const TGPoint& b);
bool PointInCircle(const TGRect& circle, const TGPoint& p);
/// Whether width and height differ by less than 0.003. Only then are center and radius set.
bool IsCircle(const TGRect& rect, TGPoint& centre, double& radius);

/// Edges count as inside.
constexpr bool NaiveSectCDRect(const TGRect& a, const TGRect& b)
{
    return b.right >= a.left && a.right >= b.left && b.bottom >= a.top && a.bottom >= b.top;
}
constexpr bool RRectHasRPt(TGRect rect, TGPoint p)
{
    return rect.Contains(p);
}
constexpr bool RRectsNest(TGRect outer, TGRect inner)
{
    return outer.Contains(inner);
}

void UnionCDRect(TGRect a, TGRect b, TGRect& out);
constexpr void GrowRRect(const TGPoint& p, TGRect& rect)
{
    rect.Include(p);
}
/// a at t = 1, b at t = 0.
constexpr TGRect BlendRects(const TGRect& a, const TGRect& b, double t)
{
    return b + (a - b) * t;
}
/// Limits the diameter of a rounded rectangle's corners to 0 … its shorter side.
void LimitRndRectOvalRad(const TGRect& rect, double& ovalRad);
/// Returns the rectangle between the transformed top left and bottom right corners.
TGRect ApplyTransform(const TGRect& rect, const QTransform& transform);

/// Return the distance to the nearest side, and set `foot` to the nearest point on it. Diagonally outside a
/// corner, the larger of the horizontal and the vertical distance counts, and `foot` is on the extension of
/// that side.
double DistInsideRect(const TGPoint& p, const TGRect& rect, TGPoint& foot);
double DistOutsideRect(const TGPoint& p, const TGRect& rect, TGPoint& foot);

/// Divides the plane along the line a–b. Appends two closed rectangles that share a side on this line, and
/// cover `rect` to the left and to the right of it.
void CalcDestRects(const TGPoint& a, const TGPoint& b, const TGRect& rect, TGPolygonRef& left,
                   TGPolygonRef& right);

constexpr TGRect MakeCDRect(const QRectF& rect)
{
    return {rect.left(), rect.top(), rect.right(), rect.bottom()};
}
/// Returns a rectangle of the same size, with its top left corner at the origin.
constexpr TGRect NSRectToCDRect(const QRectF& rect)
{
    return {0, 0, rect.width(), rect.height()};
}
constexpr QPointF NSMidPt(const QRectF& rect)
{
    return rect.center();
}

/// Rectangles by center and size.
constexpr QRectF OvalNSRect(double x, double y, double width, double height)
{
    return {x - width / 2, y - height / 2, width, height};
}
constexpr QRectF SquareNSRect(double x, double y, double side)
{
    return OvalNSRect(x, y, side, side);
}
constexpr QRectF AtOrigin(const TGRect& rect)
{
    return OvalNSRect(0, 0, rect.Width(), rect.Height());
}
constexpr QRectF CenterOnNSPoint(const QPointF& centre, double width, double height)
{
    return OvalNSRect(centre.x(), centre.y(), width, height);
}
/// Return a rectangle with its corner at the center of a pixel, for a crisp frame.
QRectF CenterOnPt(TGPoint centre, double width, double height);
QRectF CenterOnNSPt(const QPointF& centre, double width, double height);
