/*
 * Turns the two parallel sides of a wall into drawing objects and fits the wall's ends into
 * existing lines. TrimTInt() finds where both sides cross a line, moves their end points there and
 * replaces the line with the parts outside the opening. The builders of lines, fills and outlines
 * walk both sides by the same index, so point i of one side must belong to the same corner as
 * point i of the other. Join the ends first, since the builders read the points that a join moves.
 */
#include "Tessagramdb/Operations/Walls.h"

#include "QuorCommon/ArcFunctions.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Intersections.h"
#include "Tessagramdb/Geometry/ParallelPoly.h"
#include "Tessagramdb/Geometry/Pieces.h"
#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/ReplaceWithPieces.h"
#include "Tessagramdb/Operations/StoreObjects.h"

#include <optional>

using T = TGObjectType;

// T joints

namespace {

/// The part of a line that a wall's end covers, in the line's direction.
using Opening = TGLine;

/// Moves the point `end` of both sides to the wall, along their segments from the point `before`.
std::optional<Opening> Join(const TGObjectSpec& wall, TGPolygonRef& first, TGPolygonRef& second, int end,
                            int before)
{
    if (!wall)
        return {};
    const TGLine line = wall->Line();
    const auto meets = [&](const TGPolygonRef& side, TGPoint& crossing) {
        // The crossing must lie between the ends of the wall line, give or take kCoincidence; one
        // on its extension doesn't count.
        return LineXLine({side.GetPoint(end), side.GetPoint(before)}, line, crossing) &&
               InFptBounds(line.p1, line.p2, crossing, kCoincidence);
    };
    TGPoint a, b;
    // Both crossings are found before a point moves, so a miss on one side leaves both sides as
    // they were.
    if (!meets(first, a) || !meets(second, b))
        return {};
    first.SetPoint(end, a);
    second.SetPoint(end, b);
    // Open() compares starts with starts and ends with ends, so an opening has to run along the
    // wall line: on a line from 0 to 10, crossings at 6 and 4 give the opening 4 to 6.
    return OutOfOrder(line.p1, line.p2, a, b) ? Opening(b, a) : Opening(a, b);
}

/// Replaces the wall with the parts outside two openings, which may overlap or be the same. They keep the
/// direction of the wall, which decides where doors are hinged.
void Open(const TGPtr<TGDB>& db, const TGObjectSpec& wall, Opening near, Opening far)
{
    const TGLine line = wall->Line();
    const auto beyond = [&line](const TGPoint& a, const TGPoint& b) {
        return OutOfOrder(line.p1, line.p2, a, b);
    };
    // From here on `near` starts first, which the piece before the openings and the gap between
    // them rely on.
    if (beyond(near.p1, far.p1))
        std::swap(near, far);
    Pieces rest(*wall);
    rest.AddLine(line.p1, near.p1);
    // The later end counts, as one opening may contain the other: 2 to 9 and 4 to 6 on a wall from
    // 0 to 10 leave 0 to 2 and 9 to 10.
    rest.AddLine(beyond(near.p2, far.p2) ? near.p2 : far.p2, line.p2);
    // Openings 2 to 4 and 6 to 8 leave the middle piece 4 to 6. The same opening passed twice
    // leaves none, since 2 doesn't come after 4.
    if (beyond(far.p1, near.p2))
        rest.AddLine(near.p2, far.p1);
    std::vector<TGObject> pieces = rest.Take();
    for (TGObject& piece : pieces)
        TakeOuterHeads({wall}, piece);
    ReplaceKeepingSelection(db, wall, std::move(pieces));
}

} // namespace

bool TrimTInt(TGPtr<TGDB> db, const TGObjectSpec& startWall, const TGObjectSpec& endWall, TGPolygonRef first,
              TGPolygonRef second)
{
    const int last = first.LastIndex();
    if (last < 1)
        return false;
    const std::optional<Opening> start = Join(startWall, first, second, 0, 1);
    // With two points, `before` is the point that the first join may have moved, but it moved
    // along this same segment's line, so the crossing stays the same.
    const std::optional<Opening> end = Join(endWall, first, second, last, last - 1);
    // Both openings in one line must be cut together, because the first Open() replaces the wall
    // object that a second one would need.
    if (start && end && startWall == endWall) {
        Open(db, startWall, *start, *end);
        return true;
    }
    if (start)
        Open(db, startWall, *start, *start);
    if (end)
        Open(db, endWall, *end, *end);
    return start || end;
}

// The wall itself

namespace {

void AppendIfSeen(const TGPtr<TGDB>& db, TGObjectList& list, const TGObject& object)
{
    // The test depends on the zoom, so the lists built with this can hold fewer objects than the
    // wall has segments.
    if (!EmptyObject(object, db->Zoom()))
        list.Append(db, object);
}

} // namespace

TGObject AddWallLine(TGPtr<TGDB>, TGPoint from, TGPoint to)
{
    return NewToolLine(from, to);
}

TGObjectList AddStdWallLines(TGPtr<TGDB> db, TGPolygonRef first, TGPolygonRef second, long startIndex,
                             long endIndex, bool noCaps, bool startCap, bool endCap)
{
    constexpr long kNoWall = -1;
    TGObjectList lines;
    const int last = first.LastIndex();
    const auto add = [&](const TGPoint& from, const TGPoint& to) {
        AppendIfSeen(db, lines, AddWallLine(db, from, to));
    };
    const auto addSide = [&](const TGPolygonRef& side) {
        for (int i = 0; i < last; ++i)
            add(side.GetPoint(i), side.GetPoint(i + 1));
    };
    addSide(first);
    // Two sides of three points with both caps give 2 + 1 + 2 + 1 = 6 lines. `noCaps` overrides
    // both cap flags.
    if (!noCaps && startCap && startIndex == kNoWall)
        add(first.GetPoint(0), second.GetPoint(0));
    addSide(second);
    if (!noCaps && endCap && endIndex == kNoWall)
        add(second.GetPoint(last), first.GetPoint(last));
    return lines;
}

TGObjectList AddStdWallFill(TGPtr<TGDB> db, TGPolygonRef first, TGPolygonRef second)
{
    TGObjectList fills;
    for (int i = 0; i < first.LastIndex(); ++i) {
        TGObject fill = NewToolObject(T::poly);
        // The corners go around the segment, out along one side and back along the other, so that
        // the outline doesn't cross itself; the fifth point repeats the first.
        fill.SetPolygonRef(TGPolygonRef({first.GetPoint(i), second.GetPoint(i), second.GetPoint(i + 1),
                                         first.GetPoint(i + 1), first.GetPoint(i)}));
        fill.SetClosed(true);
        // A pen would draw the edges shared by neighboring segments across the wall.
        fill.SetPenPattern(kNonePat());
        AppendIfSeen(db, fills, fill);
    }
    return fills;
}

TGObjectList AddCenterLineVertexPts(TGPtr<TGDB> db, TGPolygonRef first, TGPolygonRef second, bool skipLast)
{
    TGObjectList points;
    if (first.Bounds().Size().Null())
        return points;
    for (int i = 0; i < first.size() - (skipLast ? 1 : 0); ++i) {
        TGObject point = NewToolObject(T::point);
        point.SetDataPoint(MidPt(first.GetPoint(i), second.GetPoint(i)));
        points.Append(db, point);
    }
    return points;
}

void AddStdPolyWalls(TGPolygonRef first, TGPolygonRef second, TGObject& polygon)
{
    TGPolygonRef outline;
    // Sides of two points give 2 + 2 + 1 = 5 outline points. With fewer than two, the polygon
    // object gets an empty outline.
    if (second.size() > 1) {
        outline.Append(second.Points());
        for (int i = second.LastIndex(); i >= 0; --i)
            outline.Append(first.GetPoint(i));
        outline.Append(second.front());
    }
    polygon.SetPolygonRef(outline);
    polygon.SetClosed(true);
}

TGObjectList AddWallLines(TGPtr<TGDB> db, TGPolygonRef centre, double distance)
{
    TGObjectList lines;
    if (centre.size() < 2)
        return lines;
    const TGPoint start = centre.front();
    // This has to come before the polygon is closed: with three points, closing overwrites point 2
    // and the cross product would become 0.
    const bool turnsRight = (centre.GetPoint(1) - start).Cross(centre.GetPoint(2) - start) > 0;
    centre.SetPoint(centre.LastIndex(), start);

    std::vector<TGLine> sides(std::size_t(centre.LastIndex()));
    for (int i = 0; i < centre.LastIndex(); ++i)
        FindParLine(centre.GetEdge(i), sides[i], turnsRight ? distance : -distance);
    for (std::size_t i = 0; i < sides.size(); ++i) {
        // The modulo pairs the last side with the first. `next` is a reference, so its mitered
        // start is kept when its other end has its turn.
        TGLine& next = sides[(i + 1) % sides.size()];
        MiterLines(sides[i].p1, sides[i].p2, next.p1, next.p2);
    }
    for (const TGLine& side : sides)
        lines.Append(db, AddWallLine(db, side.p1, side.p2));
    db->InvalSelection();
    return lines;
}

void FrameFPoly(TGStrokeworks* env, const TGPolygonRef& polygon)
{
    env->StrokePoly(polygon.Copy()); // drawing stores a path in the polygon
}
