/*
 * Works out the closed position of a door's leaves from the parts of its group. The group ends
 * with the swings, followed by as many leaves in the same order, and ClosedLeaf combines each
 * pair.
 */
#include "Tessagramdb/Object/DoorLeaves.h"

#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>
#include <ranges>

using T = TGObjectType;

namespace {

/// The swing runs from the leaf's free end to where that end lies when the door is closed: as an arc, or as a
/// straight line.
TGLine ClosedLeaf(const TGObject& swing, const TGObject& leaf)
{
    const std::vector<TGPoint> corners = BuildObjectPoly(&leaf, kOutlineTolerance).Points();
    const bool isArc = swing.WhatObjInSet(T::arc, T::rtArc);
    TGPoint open, closed;
    isArc ? swing.GetArcPoints(open, closed) : swing.GetLinePts(open, closed);
    const auto distanceToLeaf = [&corners](const TGPoint& end) {
        const auto distance = [&end](const TGPoint& corner) { return (corner - end).Length(); };
        return std::ranges::min(corners | std::views::transform(distance));
    };
    // The end of the swing that is nearer to a corner of the leaf is the open one.
    if (distanceToLeaf(closed) < distanceToLeaf(open))
        std::swap(open, closed);
    const auto fromOpen = [&open](const TGPoint& corner) { return (corner - open).Length(); };
    // The hinge is the centre of an arc. For a straight swing it is the leaf's corner farthest
    // from the open end: with a leaf from (0, 0) to (0, 90) and a swing from there to (90, 0), the
    // hinge is (0, 0).
    return {isArc ? swing.UnRtRect().MidPt() : std::ranges::max(corners, {}, fromOpen), closed};
}

} // namespace

std::vector<TGLine> ClosedLeaves(const TGObject& object)
{
    const unsigned long count = HingedLeaves(object);
    // The size test also keeps the subtraction below from wrapping around.
    if (count == 0 || object.ObjectType() != T::grp || object.GroupList().size() < 2 * count)
        return {};
    const TGObjectList parts = object.GroupList();
    std::vector<TGLine> closed;
    // With 2 leaves and 7 parts, the swings are at 3 and 4, their leaves at 5 and 6.
    for (unsigned long place = parts.size() - 2 * count; place < parts.size() - count; ++place) {
        const TGObject &swing = parts[place], &leaf = parts[place + count];
        // One unsuitable part discards the whole door. ClosedLeaf also needs at least one corner,
        // since the minimum of an empty range is undefined.
        if (!swing.WhatObjInSet(T::arc, T::rtArc, T::line) ||
            BuildObjectPoly(&leaf, kOutlineTolerance).size() == 0)
            return {};
        closed.push_back(ClosedLeaf(swing, leaf));
    }
    return closed;
}
