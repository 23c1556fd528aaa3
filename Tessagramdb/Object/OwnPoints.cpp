/*
 * Moves objects by a few characteristic points, using a table of functions for each kind. Find()
 * chooses the table: an external group brings its own through its method table, and other objects
 * get one of the constants defined here. The public functions check both the table and the entry
 * they need, so a kind may leave entries null, and the call then has no effect or returns an empty
 * result.
 */
#include "Tessagramdb/Object/OwnPoints.h"

#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Object/HingedDoors.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGMethodTable.h"
#include "Tessagramdb/Object/TGObject.h"

using T = TGObjectType;

const TGOwnPoints kItsMiddle{[](const TGObject& object) { return std::vector{object.Bounds().MidPt()}; },
                             nullptr};

namespace {

// The number of points that don't move with the text. The last segment of a leader with several segments is a
// landing, which stays beside the text.

size_t FreePoints(const std::vector<TGPoint>& leader)
{
    constexpr size_t kLanding = 2;
    // A leader with 4 points has 2 free ones, and one with 2 points has 1. The leader must not be
    // empty, or the subtraction would wrap around. Find() accepts only leaders with at least 2
    // points.
    return leader.size() > kLanding ? leader.size() - kLanding : leader.size() - 1;
}

std::vector<TGPoint> LinePoints(const TGObject& leader)
{
    return leader.ObjectType() == T::line ? std::vector{leader.Line().p1, leader.Line().p2}
                                          : leader.PolygonRef().Points();
}

std::vector<TGPoint> PointsOfLeader(const TGObject& group)
{
    const TGObjectList parts = group.GroupList();
    std::vector<TGPoint> points = LinePoints(parts[kLeaderLinePart]);
    // Drops the points that move with the text and puts the center of the text in their place, so
    // a leader with 4 points has 3 own points.
    points.resize(FreePoints(points));
    points.push_back(parts[kLeaderTextPart].Bounds().MidPt());
    return points;
}

void PlaceLeader(TGPtr<TGDB> db, TGObject& group, const std::vector<TGPoint>& points)
{
    const TGObjectList parts = group.GroupList();
    // The list is a copy, but it shares its members with the group, so changes through these
    // references reach the group.
    TGObject &leader = parts[kLeaderLinePart], &text = parts[kLeaderTextPart];
    const TGPoint by = points.back() - text.Bounds().MidPt();
    std::vector<TGPoint> line = LinePoints(leader);
    const size_t free = FreePoints(line);
    // Free points take their new positions, and the rest shift with the text. If the text's center
    // goes from (50, 20) to (60, 20), the landing moves by (10, 0) and keeps its shape.
    for (size_t index = 0; index < line.size(); ++index)
        line[index] = index < free ? points[index] : line[index] + by;
    if (leader.ObjectType() == T::line)
        leader.SetLinePts(line[0], line[1]);
    else
        leader.SetPolygonRef(TGPolygonRef(line));
    text.Offset(db, by);
}

constexpr TGOwnPoints kLeaderPoints{PointsOfLeader, PlaceLeader};

/// A door is moved by its hinge, and a door with two leaves by the center between their hinges.
std::vector<TGPoint> HingeOfDoor(const TGObject& door)
{
    const std::vector<TGLine> leaves = ClosedLeaves(door);
    // With a single leaf, front and back are the same, and the middle is the hinge itself.
    return leaves.empty() ? std::vector<TGPoint>()
                          : std::vector{TGLine(leaves.front().p1, leaves.back().p1).MidPt()};
}

constexpr TGOwnPoints kHinge{HingeOfDoor, nullptr};

const TGOwnPoints* Find(const TGObject& object)
{
    // External groups are decided here alone and never reach the tests below.
    if (object.ObjectType() == T::xtnlGrp) {
        const TGMethodTable* const methods = object.MethodTableForXTNLObject();
        return methods ? methods->OwnPoints : nullptr;
    }
    if (IsOnePiece(object))
        return &kItsMiddle;
    if (HingedLeaves(object) > 0)
        return &kHinge;
    // The order matters: the group must be known to be a whole leader before its parts are
    // accessed by index.
    const bool isLeader = IsWholeDimension(object, TGGroupType::leaderDim) &&
                          object.GroupList()[kLeaderLinePart].WhatObjInSet(T::line, T::poly, T::smooth) &&
                          LinePoints(object.GroupList()[kLeaderLinePart]).size() >= 2;
    return isLeader ? &kLeaderPoints : nullptr;
}

} // namespace

std::vector<TGPoint> OwnPoints(const TGObject& object)
{
    const TGOwnPoints* const own = Find(object);
    return own && own->of ? own->of(object) : std::vector<TGPoint>();
}

void PlaceOwnPoints(TGPtr<TGDB> db, TGObject& object, const std::vector<TGPoint>& points)
{
    const TGOwnPoints* const own = Find(object);
    if (!own || !own->of || points.empty())
        return;
    if (own->place)
        own->place(db, object, points);
    else
        object.Offset(db, points.front() - own->of(object).front());
    object.SetChanged();
}

TGObject* LeadingPart(const TGObject& object)
{
    const TGOwnPoints* const own = Find(object);
    return own && own->leadingPart ? own->leadingPart(object) : nullptr;
}

void FollowLeadingPart(TGObject& object)
{
    if (const TGOwnPoints* const own = Find(object); own && own->followIt)
        own->followIt(object);
}

void SettleMirrored(TGObject& object)
{
    if (const TGOwnPoints* const own = Find(object); own && own->settleMirrored)
        own->settleMirrored(object);
}
