/*
 * Adds lines, arcs and small marks to paths, and builds the transforms that place them. The
 * variants with a transform map the points before they enter the path, so one path can mix parts
 * with different transforms.
 */
#include "TessagramPro/Icons/IconPaths.h"

QTransform TranslateRotate(TGPoint point, double degrees)
{
    // Qt applies the rotation first, although it is written last. With 90 degrees and the point
    // (5, 5), (1, 0) becomes (5, 6).
    return QTransform::fromTranslate(point.h, point.v).rotate(degrees);
}

QTransform TranslateScale(TGPoint point, double sx, double sy)
{
    return TranslateScale(point.h, point.v, sx, sy);
}

QTransform TranslateScale(double tx, double ty, double sx, double sy)
{
    return {sx, 0, 0, sy, tx, ty};
}

void MoveToPt(QPainterPath& path, TGPoint point)
{
    path.moveTo(point);
}

void MoveToPt(QPainterPath& path, const QTransform* transform, TGPoint point)
{
    path.moveTo(TransformOrIdentity(transform).map(QPointF(point)));
}

void AddLineToPt(QPainterPath& path, TGPoint point)
{
    path.lineTo(point);
}

void AddLineToPt(QPainterPath& path, const QTransform* transform, TGPoint point)
{
    path.lineTo(TransformOrIdentity(transform).map(QPointF(point)));
}

void DrawPathLine(QPainterPath& path, TGPoint from, TGPoint to)
{
    path.moveTo(from);
    path.lineTo(to);
}

void AddRelativeArc(QPainterPath& path, TGPoint center, double radius, double start, double sweep)
{
    AddRelativeArc(path, nullptr, center, radius, start, sweep);
}

void AddRelativeArc(QPainterPath& path, const QTransform* transform, TGPoint center, double radius,
                    double start, double sweep)
{
    const QRectF square(center.h - radius, center.v - radius, 2 * radius, 2 * radius);
    QPainterPath arc;
    arc.arcMoveTo(square, -start); // Qt measures angles toward −y
    // Both signs are flipped, so a start of 0 and a sweep of 90 run from +x to +y.
    arc.arcTo(square, -start, -sweep);
    // The arc is mapped as a whole, so uneven scaling makes it elliptical.
    arc = TransformOrIdentity(transform).map(arc);
    if (path.elementCount() == 0) {
        // A line added to an empty path would start at (0, 0), so the arc becomes the path
        // instead.
        path = arc;
    } else if (!arc.isEmpty()) {
        path.lineTo(arc.elementAt(0)); // without this line, connectPath would drop a subpath that only has
                                       // its first point
        path.connectPath(arc);
    }
}

void AddPt(QPainterPath& path, TGPoint center, double size)
{
    for (const TGPoint arm : {TGPoint(size, 0), TGPoint(0, size)})
        DrawPathLine(path, center - arm, center + arm);
}

void AddCrossPt(QPainterPath& path, TGPoint center, double size)
{
    // `size` counts along x and y, not along the diagonal: with 3, each line is about 8.5 long.
    for (const TGPoint arm : {TGPoint(size, -size), TGPoint(size, size)})
        DrawPathLine(path, center - arm, center + arm);
}
