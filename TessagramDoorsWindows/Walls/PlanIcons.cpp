/*
 * Turns strokes into paths, and paths into the segments of a button, which draw them with the
 * standard pen.
 */
#include "TessagramDoorsWindows/Walls/PlanIcons.h"

#include "TessagramPro/Icons/FernQuartzEnv.h"

namespace PlanIcons {

QPainterPath PathOf(const Strokes& strokes)
{
    QPainterPath path;
    // Each stroke begins a subpath of its own, so no line joins one to the next.
    for (const QPolygonF& stroke : strokes)
        path.addPolygon(stroke);
    return path;
}

QPolygonF Line(double x1, double y1, double x2, double y2)
{
    return QList{QPointF(x1, y1), QPointF(x2, y2)};
}

QPolygonF WallEnd(double from, double to, double halfThickness)
{
    return QPolygonF(
        {{from, -halfThickness}, {to, -halfThickness}, {to, halfThickness}, {from, halfThickness}});
}

QPolygonF Box(double left, double top, double width, double height)
{
    // QPolygonF repeats the first corner of a rectangle at the end, which closes the box.
    return QRectF(left, top, width, height);
}

SegmentedFace Icons(double below, std::initializer_list<std::pair<const char*, QPainterPath>> icons)
{
    std::vector<ButtonSegment> segments;
    // The path is copied into the function, because the list of icons can be gone when the button
    // is painted.
    for (const auto& [tip, path] : icons)
        segments.push_back(
            {QString::fromUtf8(tip), {}, [below, path = path](FernQuartzEnv env, const QRectF& cell) {
                 env.SetStdPenSize();
                 env.AddPath(path.translated(std::floor(cell.center().x()) + 0.5,
                                             std::floor(cell.center().y()) + below + 0.5));
                 env.Stroke();
             }});
    return ButtonFace(segments);
}

} // namespace PlanIcons
