/*
 * Builds the paths of markers, icons and curves. Most marker functions define a shape around the
 * origin, scale it and place it at the path's current position, to which they then return, so
 * several markers can be stacked on one center. Callers must therefore move to the center first;
 * an empty path puts the marker at the origin. The curved arrow and the pinwheel ignore the
 * current position. The functions at the end convert the points of polygons, splines and Bézier
 * objects.
 */
#include "TessagramPro/Feedback/PathShapes.h"

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Icons/IconPaths.h"
#include "TessagramPro/Icons/IconShapes.h"
#include "Tessagramdb/Object/TGObject.h"

#include <numbers>

using IconShapes::Oval, IconShapes::Polygon;

namespace {

QPainterPath Lines(std::initializer_list<QPolygonF> strokes)
{
    QPainterPath shape;
    // Each polygon starts a subpath of its own, so the strokes are not connected.
    for (const QPolygonF& stroke : strokes)
        shape.addPolygon(stroke);
    return shape;
}

/// The shape must be centered at the origin.
void AppendMarker(QPainterPath& path, const QPainterPath& shape, double scale = 1)
{
    // Must be read before the shape is added, since that changes the current position. With the
    // center (20, 30) and scale 5, the shape's point (1, 0) lands at (25, 30).
    const QPointF center = path.currentPosition();
    path.addPath(QTransform(scale, 0, 0, scale, center.x(), center.y()).map(shape));
    path.moveTo(center);
}

/// Each curve goes from the center of one leg to the center of the next. An open spline starts and ends at
/// its end points.
QPainterPath Spline(const std::vector<TGPoint>& points, bool closed)
{
    // With fewer points there is no corner between two legs to round.
    if (points.size() < 3)
        return {};
    const auto middle = [&](std::size_t leg) { return (points[leg] + points[leg + 1]) / 2; };
    QPainterPath spline(closed ? middle(0) : points.front());
    // The corners are the control points. For four points of an open spline, the first curve runs
    // from point 0 to the middle of leg 1–2, and the second from there to point 3.
    for (std::size_t i = 1; i + 1 < points.size(); ++i)
        spline.quadTo(points[i], !closed && i + 2 == points.size() ? points.back() : middle(i));
    if (closed) {
        // Rounds the corner where the ends meet. A closed list must repeat its first point at the
        // end, otherwise the last corner would be skipped.
        spline.quadTo(points.front(), middle(0));
        spline.closeSubpath();
    }
    return spline;
}

} // namespace

void appendBezierPathWithCrossOfSize(QPainterPath& path, double arm)
{
    const QPointF center = path.currentPosition();
    AddPt(path, center, arm);
    path.moveTo(center);
}

void appendBezierPathWithHorizontalLineOfSize(QPainterPath& path, double arm)
{
    AppendMarker(path, Lines({QPolygonF{{-1, 0}, {1, 0}}}), arm);
}

void appendBezierPathWithXOfSize(QPainterPath& path, double arm)
{
    const QPointF center = path.currentPosition();
    AddCrossPt(path, center, arm);
    path.moveTo(center);
}

void appendBezierPathWithDiamondOfSize(QPainterPath& path, double radius)
{
    AppendMarker(path, Polygon({{0, -1}, {1, 0}, {0, 1}, {-1, 0}}), radius);
}

void appendBezierPathWithTriangleOfSize(QPainterPath& path, double radius)
{
    // The corners lie on a circle with this radius; 0.866 is half the square root of 3, which
    // makes the sides equal.
    AppendMarker(path, Polygon({{0, -1}, {0.866, 0.5}, {-0.866, 0.5}}), radius);
}

void appendBezierPathWithCircleOfSize(QPainterPath& path, double diameter)
{
    AppendMarker(path, Oval({-0.5, -0.5, 1, 1}), diameter);
}

void appendBezierPathWithRegularPolygonOfSize(QPainterPath& path, double radius, int sides)
{
    QPolygonF corners;
    for (int i = 0; i < sides; ++i) {
        // The first corner is on the left. Four sides give (-1, 0), (0, 1), (1, 0) and (0, -1).
        const double angle = 2 * std::numbers::pi * i / sides;
        corners << QPointF(-std::cos(angle), std::sin(angle));
    }
    AppendMarker(path, Polygon(corners), radius);
}

void appendBezierPathWithExplodePt(QPainterPath& path)
{
    appendBezierPathWithCrossOfSize(path, 4);
    appendBezierPathWithXOfSize(path, 2);
}

void appendBezierPathWithMoveArrow(QPainterPath& path)
{
    AppendMarker(path, CreateBasicInteractiveArrow({}));
}

void appendBezierPathWithArrowOfWidth(QPainterPath& path, double width, double halfHeight, bool toRight)
{
    // The tip, not the middle, is at the current position, and the body extends away from the
    // direction of the arrow.
    const double back = toRight ? -width : width;
    AppendMarker(path, Polygon({{0, 0}, {back, -halfHeight}, {back, halfHeight}}));
}

void appendBezierPathWithMouseOfSize(QPainterPath& path, double height)
{
    AppendMarker(path, Oval({-0.36, -0.5, 0.72, 1}), height);
}

void appendBezierPathWithScrollWheelIconOfSize(QPainterPath& path, double height)
{
    appendBezierPathWithMouseOfSize(path, height);
    // The same scale as for the mouse makes the dividing line end exactly on the sides of the
    // oval.
    AppendMarker(path,
                 Lines({{{-0.36, 0}, {0.36, 0}},
                        {{0, 0.38}, {0, 0.1}},
                        {{-0.08, 0.3}, {0, 0.38}, {0.08, 0.3}},
                        {{-0.08, 0.18}, {0, 0.1}, {0.08, 0.18}}}),
                 height);
}

void appendBezierPathWithScrollWheelOfSize(QPainterPath& path, double height)
{
    // Deliberately off center: for a height of 20, the wheel extends from -1 to 7 vertically.
    AppendMarker(path, Oval({-0.1, -0.05, 0.2, 0.4}), height);
}

QPainterPath CreateExplodePath(const TGPoint& center)
{
    QPainterPath star(center);
    appendBezierPathWithExplodePt(star);
    return star;
}

QPainterPath CreateBasicInteractiveArrow(const TGPoint& center)
{
    return Polygon({{-3, -4}, {4, 3}, {0, 3}, {-3, 6}}).translated(center);
}

void appendBezierPathWithCurvedArrow(QPainterPath& path, const QPointF& size, bool filled)
{
    QPainterPath arrow({1, 1});
    arrow.cubicTo(0.77, 0.46, 0.34, 0.12, 0, 0);
    arrow.cubicTo(0.34, -0.12, 0.77, -0.46, 1, -1);
    // The filled form gets a back edge that bends inward to 0.9; otherwise the arrow stays an open
    // line through its tip.
    if (filled) {
        arrow.cubicTo(0.92, -0.58, 0.9, -0.35, 0.9, 0);
        arrow.cubicTo(0.9, 0.35, 0.92, 0.58, 1, 1);
        arrow.closeSubpath();
    }
    // The components are swapped: a size of (4, 10) gives an arrow 10 long that reaches 4 to
    // either side of its axis. The tip is at the origin.
    path.addPath(QTransform::fromScale(size.y(), size.x()).map(arrow));
}

void appendBezierPathWithReririrLogoInRect(QPainterPath& path, const QRectF& rect)
{
    // Four leaves of a pinwheel that each touch the circle.
    QPainterPath leaf({0.08, 0});
    leaf.lineTo(1, 0);
    leaf.cubicTo(0.9, 0.6, 0.3, 0.6, 0.08, 0);
    // Half the shorter side keeps the figure round and centered: a rectangle of 40 by 20 gives a
    // radius of 10.
    const double radius = std::min(rect.width(), rect.height()) / 2;
    const QTransform place(radius, 0, 0, radius, rect.center().x(), rect.center().y());
    // Each rotation starts from a fresh copy of the placement and turns the leaf about its own
    // origin before it is scaled and moved.
    for (const double angle : {0, 90, 180, 270})
        path.addPath(QTransform(place).rotate(angle).map(leaf));
}

QPainterPath CreateNibblePath(const QTransform& transform)
{
    QPainterPath disc({-0.128, 0.058});
    disc.lineTo(-0.121, 0.058);
    disc.cubicTo(-0.06, 0.058, -0.01, 0.015, -0.003, -0.042);
    // Runs straight out to the rim. The following curves go around to the other side of the gap,
    // and closing the path completes the missing wedge.
    disc.cubicTo(-0.277, -0.216, -0.552, -0.389, -0.826, -0.563);
    disc.cubicTo(-0.550, -0.968, -0.025, -1.113, 0.42, -0.907);
    disc.cubicTo(0.864, -0.701, 1.094, -0.206, 0.964, 0.266);
    disc.cubicTo(0.834, 0.738, 0.382, 1.045, -0.105, 0.994);
    disc.cubicTo(-0.592, 0.943, -0.969, 0.548, -0.998, 0.059);
    disc.closeSubpath();
    return transform.map(disc);
}

QPainterPath CreateFreehandPath(const QTransform& transform)
{
    QPainterPath squiggle({-0.939, -0.06});
    squiggle.cubicTo(-0.8, 0.5, -0.5, 0.85, -0.36, 0.6);
    squiggle.cubicTo(-0.22, 0.35, -0.45, -0.55, -0.15, -0.6);
    squiggle.cubicTo(0.15, -0.65, 0.15, 0.35, 0.4, 0.3);
    squiggle.cubicTo(0.65, 0.25, 0.55, -0.45, 0.863, -0.41);
    return transform.map(squiggle);
}

void appendBezierPathWithCFPolygonRef(QPainterPath& path, const TGPolygonRef& polygon, double offsetX)
{
    QPolygonF points;
    // Only the first two points and the last are shifted. In a rectangle of five points, this
    // moves the first side and leaves the opposite one in place.
    for (int i = 0; i < polygon.size(); ++i)
        points << polygon.GetPoint(i) + TGPoint(i < 2 || i == polygon.LastIndex() ? offsetX : 0, 0);
    path.addPolygon(points);
}

void appendBezierPathWithTGPoly(QPainterPath& path, const TGObject* polygon)
{
    path.addPath(CreatePolygonPath(polygon->PolygonRef()));
}

void appendBezierPathWithTGSmooth(QPainterPath& path, const TGObject* smooth)
{
    path.addPath(Spline(smooth->PolygonRef().Points(), smooth->Closed()));
}

void appendBezierPathWithTGBez(QPainterPath& path, const TGObject* bezier)
{
    path.addPath(CreateBezierPath(bezier->PolygonRef(), bezier->Closed()));
}

void appendBezierPathWithTGBezAndClose(QPainterPath& path, const TGObject* bezier, const TGPoint& center)
{
    QPainterPath slice = CreateBezierPath(bezier->PolygonRef());
    // Adding a line to an empty path would start it at the origin and produce a stray line.
    if (slice.isEmpty())
        return;
    // The line to the center and the closing line back to the start make the curve a slice.
    slice.lineTo(center);
    slice.closeSubpath();
    path.addPath(slice);
}

QPainterPath CreatePolygonPath(const TGPolygonRef& polygon)
{
    QPainterPath path;
    appendBezierPathWithCFPolygonRef(path, polygon);
    if (polygon.Closed())
        path.closeSubpath();
    return path;
}

QPainterPath CreateBSplinePath(const TGPolygonRef& controlPoints)
{
    // Always open, so the curve begins and ends exactly at the outer control points.
    return Spline(controlPoints.Points(), false);
}

QPainterPath CreateBezierPath(const TGPolygonRef& nodes)
{
    return CreateBezierPath(nodes, false);
}
