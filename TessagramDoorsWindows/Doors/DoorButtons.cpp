#include "TessagramDoorsWindows/Doors/DoorButtons.h"

#include "TessagramPro/Icons/FernQuartzEnv.h"

namespace {

/// The points of an icon count from its centre, with y downwards.
using Strokes = std::vector<QPolygonF>;

QPainterPath PathOf(const Strokes& strokes)
{
    QPainterPath path;
    for (const QPolygonF& stroke : strokes)
        path.addPolygon(stroke);
    return path;
}

/// The two ends of a wall, and more.
QPainterPath Opening(const Strokes& strokes = {})
{
    QPainterPath path = PathOf({QPolygonF({{-8.5, -1}, {-4, -1}, {-4, 2}, {-8.5, 2}}),
                                QPolygonF({{8.5, -1}, {4, -1}, {4, 2}, {8.5, 2}})});
    path.addPath(PathOf(strokes));
    return path;
}

QPolygonF Line(double x1, double y1, double x2, double y2)
{
    return QList{QPointF(x1, y1), QPointF(x2, y2)};
}

/// Three sides of a box, open to the left.
QPolygonF WallEnd(double from, double to, double halfThickness)
{
    return QPolygonF(
        {{from, -halfThickness}, {to, -halfThickness}, {to, halfThickness}, {from, halfThickness}});
}

QPolygonF Sill(double face, double nose)
{
    return QPolygonF({{-6, face}, {-6, nose}, {6, nose}, {6, face}});
}

QPolygonF Box(double left, double top, double width, double height)
{
    return QRectF(left, top, width, height);
}

/// The centre of each icon is that of a pixel, so far below the cell's middle.
SegmentedFace Icons(double below, std::initializer_list<std::pair<const char*, QPainterPath>> icons)
{
    std::vector<ButtonSegment> segments;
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

} // namespace

SegmentedFace DoorTypeBtn()
{
    QPainterPath hinged = Opening({Line(-4, -1, -4, -9)});
    hinged.arcTo(QRectF(-12, -9, 16, 16), 90, -90);
    return Icons(3, {{"Hinged Door", hinged},
                     {"Bifold Door", Opening({QPolygonF({{-4, -1}, {-1, -4}, {2, -1}})})},
                     {"Pocket Door", Opening({Line(-6.5, 0, 1.5, 0), Line(-6.5, 1, 1.5, 1)})},
                     {"Sliding Door", Opening({Line(-4, 1, 0.5, 1), Line(-0.5, 0, 4, 0)})},
                     {"Overhead Door", Opening({Line(-5.5, -2, 5.5, -2)})},
                     {"Opening without a Door", Opening()}});
}

SegmentedFace NumberDoorsBtn()
{
    return Icons(0, {{"One Leaf", PathOf({Box(-3, -4, 5, 8)})},
                     {"Two Leaves", PathOf({Box(-5, -4, 5, 7), Box(0, -4, 5, 7)})},
                     {"Three Sliding Panels", PathOf({Box(-3, -4, 5, 7), Box(-8, -4, 15, 7)})}});
}

SegmentedFace JambBtn()
{
    return Icons(-1,
                 {{"Plain Jamb", PathOf({WallEnd(-7.5, 2, 3)})},
                  {"Plain Frame", PathOf({WallEnd(-7.5, 2, 3), Line(-1, -3, -1, 3)})},
                  {"Box Frame", PathOf({Line(-7.5, -3, -1, -3), Line(-7.5, 3, -1, 3), Box(-1, -4, 3, 8)})},
                  {"Wrap-Around Frame", PathOf({WallEnd(-7.5, 1, 3), WallEnd(-1.5, 2, 4)})}});
}

SegmentedFace StopBtn()
{
    const QPolygonF stepped({{0, 5.5}, {0, 2}, {2, 2}, {2, -2}, {0, -2}, {0, -5.5}});
    return Icons(-1, {{"No Stop", PathOf({Line(0, 5.5, 0, -5.5)})}, {"Door Stop", PathOf({stepped})}});
}

SegmentedFace OpeningBtn()
{
    return Icons(-1, {{"No Sill", Opening()},
                      {"Sill on the Door's Side", Opening({Sill(-1, -3)})},
                      {"Sill on the Other Side", Opening({Sill(2, 4)})},
                      {"Flush on Both Sides", Opening({Line(-4, -1, 4, -1), Line(-4, 2, 4, 2)})}});
}

SegmentedFace AngleBtn()
{
    return Icons(-1, {{"Open 30°", PathOf({Line(-6.5, -3.5, 6.5, 3.5)})},
                      {"Open 45°", PathOf({Line(-4.5, -4.5, 4.5, 4.5)})},
                      {"Open 90°", PathOf({Line(0, -4.5, 0, 4.5)})},
                      {"Open 180°", PathOf({Line(-4.5, 0, 4.5, 0)})}});
}
