/*
 * Works out where the leaves of a grouped door lie when closed and which part of the wall they
 * fill. ClosedLeaves takes the swings and leaves from the end of the group's part list and turns
 * each pair into a line from hinge to free end. Doorway uses those lines as a frame of reference,
 * in which it places the rectangle from DoorwayPlace.
 */
#include "Tessagramdb/Object/HingedDoors.h"

#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>
#include <cmath>
#include <ranges>

using T = TGObjectType;

namespace {

/// The swing, an arc or a straight line, connects the free end of the open leaf with that of the closed leaf.
TGLine ClosedLeaf(const TGObject& swing, const TGObject& leaf)
{
    // There must be at least one corner, since std::ranges::min and max need an element;
    // ClosedLeaves checks this before calling.
    const std::vector<TGPoint> corners = BuildObjectPoly(&leaf, kOutlineTolerance).Points();
    const bool isArc = swing.WhatObjInSet(T::arc, T::rtArc);
    TGPoint open, closed;
    isArc ? swing.GetArcPoints(open, closed) : swing.GetLinePts(open, closed);
    const auto distanceToLeaf = [&corners](const TGPoint& end) {
        const auto distance = [&end](const TGPoint& corner) { return (corner - end).Length(); };
        return std::ranges::min(corners | std::views::transform(distance));
    };
    // The end nearer to the leaf is the open one. With a thin leaf from (0,0) to (0,10) and a
    // swing between (10,0) and (0,10), the open end is (0,10), and the corner farthest from it,
    // (0,0), is the hinge.
    if (distanceToLeaf(closed) < distanceToLeaf(open))
        std::swap(open, closed);
    const auto fromOpen = [&open](const TGPoint& corner) { return (corner - open).Length(); };
    return {isArc ? swing.UnRtRect().MidPt() : std::ranges::max(corners, {}, fromOpen), closed};
}

} // namespace

std::vector<TGLine> ClosedLeaves(const TGObject& object)
{
    const unsigned long count = HingedLeaves(object);
    if (count == 0 || object.ObjectType() != T::grp || object.GroupList().size() < 2 * count)
        return {};
    const TGObjectList parts = object.GroupList();
    std::vector<TGLine> closed;
    // The list ends with all swings, then all leaves in the same order. With 7 parts and 2 leaves,
    // swings 3 and 4 belong to leaves 5 and 6. The size check above keeps the unsigned subtraction
    // from wrapping.
    for (unsigned long place = parts.size() - 2 * count; place < parts.size() - count; ++place) {
        const TGObject &swing = parts[place], &leaf = parts[place + count];
        if (!swing.WhatObjInSet(T::arc, T::rtArc, T::line) ||
            BuildObjectPoly(&leaf, kOutlineTolerance).size() == 0)
            return {};
        closed.push_back(ClosedLeaf(swing, leaf));
    }
    return closed;
}

TGPolygonRef Doorway(const TGObject& object)
{
    const std::vector<TGLine> leaves = ClosedLeaves(object);
    const TGRect opening = DoorwayPlace(object);
    const double area = opening.Width() * opening.Height();
    if (leaves.empty() || !(area > 0) || !std::isfinite(area)) // read from the file
        return {};
    const TGPoint hinge = leaves.front().p1;
    const TGPoint along = (leaves.size() > 1 ? leaves.back().p1 : leaves.front().p2) - hinge;
    const TGObjectList parts = object.GroupList();
    const TGPoint swing = parts[parts.size() - 2 * leaves.size()].Bounds().MidPt() - hinge;
    const TGPoint across = along.Cross(swing) < 0 ? TGPoint(-along.v, along.h) : TGPoint(along.v, -along.h);
    TGPolygonRef doorway(opening);
    // The rectangle is in units of along, and across has the same length. With along (3,0), a
    // corner at h = 1 lies 3 from the hinge.
    for (TGPoint& corner : doorway.Points())
        corner = hinge + along * corner.h + across * corner.v;
    doorway.InvalBounds();
    return doorway;
}
