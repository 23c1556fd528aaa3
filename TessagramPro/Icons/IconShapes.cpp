/*
 * Builds paths as return values, so that icons can nest them in a single drawing call. The
 * functions rest on each other: Polygon closes a Polyline, a Circle is an Oval, and a Sector
 * extends an Arc.
 */
#include "TessagramPro/Icons/IconShapes.h"

#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Icons/IconPaths.h"

namespace IconShapes {

QPainterPath Polyline(const QPolygonF& points)
{
    QPainterPath path;
    path.addPolygon(points);
    return path;
}

QPainterPath Polygon(const QPolygonF& corners)
{
    return Closed(Polyline(corners));
}

QPainterPath Curves(const QPolygonF& points)
{
    // There must be at least one point, because first() needs one.
    QPainterPath path(points.first());
    // Seven points give two curves, at i = 1 and 4. An eighth point would be ignored, since a
    // curve needs three more.
    for (qsizetype i = 1; i + 2 < points.size(); i += 3)
        path.cubicTo(points[i], points[i + 1], points[i + 2]);
    return path;
}

QPainterPath Closed(QPainterPath path)
{
    path.closeSubpath();
    return path;
}

QPainterPath Box(const QRectF& rect, double cornerRadius)
{
    QPainterPath path;
    path.addRoundedRect(rect, cornerRadius, cornerRadius);
    return path;
}

QPainterPath Oval(const QRectF& rect)
{
    QPainterPath path;
    path.addEllipse(rect);
    return path;
}

QPainterPath Circle(TGPoint center, double radius)
{
    return Oval({center.h - radius, center.v - radius, 2 * radius, 2 * radius});
}

QPainterPath Arc(TGPoint center, double radius, double start, double sweep)
{
    QPainterPath path;
    AddRelativeArc(path, center, radius, start, sweep);
    return path;
}

QPainterPath Sector(TGPoint center, double radius, double start, double sweep)
{
    QPainterPath path = Arc(center, radius, start, sweep);
    // Closing the path then adds the second straight side, from the center back to the start of
    // the arc.
    path.lineTo(center);
    return Closed(path);
}

QPainterPath Ray(TGPoint origin, double degrees, double from, double to)
{
    return Polyline({CalcRadialPt(origin, degrees, from), CalcRadialPt(origin, degrees, to)});
}

} // namespace IconShapes
