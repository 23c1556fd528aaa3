/*
 * Supplies the pictures and names for the segmented buttons of the door options. Most plans start
 * from Opening, which draws the two wall ends, and add the strokes that tell one choice from
 * another. Since a segment's position is the stored value, new choices belong at the end, and
 * reordering a list would change the meaning of saved settings.
 */
#include "TessagramDoorsWindows/Doors/DoorButtons.h"

#include "TessagramDoorsWindows/Walls/PlanIcons.h"

using namespace PlanIcons;

namespace {

/// The two ends of a wall, and additional strokes.
QPainterPath Opening(const Strokes& strokes = {})
{
    // The wall lies between y = -1 and 2 and leaves a gap from x = -4 to 4; the strokes of the
    // callers are placed to fit these numbers.
    QPainterPath path = PathOf({QPolygonF({{-8.5, -1}, {-4, -1}, {-4, 2}, {-8.5, 2}}),
                                QPolygonF({{8.5, -1}, {4, -1}, {4, 2}, {8.5, 2}})});
    path.addPath(PathOf(strokes));
    return path;
}

// The sill starts and ends on the wall's face and is 12 wide, so it overlaps the wall by 2 on each
// side of the opening.
QPolygonF Sill(double face, double nose)
{
    return QPolygonF({{-6, face}, {-6, nose}, {6, nose}, {6, face}});
}

} // namespace

SegmentedFace DoorTypeBtn()
{
    QPainterPath hinged = Opening({Line(-4, -1, -4, -9)});
    // The arc continues from the tip of the leaf at (-4, -9). Its circle has the hinge (-4, -1) as
    // center and a radius of 8, so it ends at the other jamb, (4, -1).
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
    // For three panels, the middle box lies inside a box three times as wide, and its sides divide
    // that into panels of 5.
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
    // The step of 2 between y = -2 and 2 is the stop; without it, the same edge is a straight
    // line.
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
