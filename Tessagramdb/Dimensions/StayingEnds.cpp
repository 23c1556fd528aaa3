/*
 * Finds out which ends of dimensions must stay when the objects in a frame are moved. Note() first
 * determines how far the moving objects reach, then collects the ends of dimensions there and
 * compares them with the shapes around them. Each shape marks the ends that it meets as staying or
 * going, and the marks of all shapes add up. The ends that stay are stored by position, where
 * Hold() looks them up, so Note() must run before the move.
 */
#include "Tessagramdb/Dimensions/StayingEnds.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/CoordinateDimensions.h"
#include "Tessagramdb/Dimensions/ReshapeDimensions.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGReferences.h"
#include "Tessagramdb/Object/TGSymbols.h"

#include <algorithm>
#include <ranges>

using T = TGObjectType;

namespace {

struct End
{
    TGPoint measured, start; ///< `start` is that of the witness line, if there is one
    bool stays = false, goes = false;
};

/// Whether the object is a dimension or a group of dimensions.
bool IsDimension(const TGObject& object)
{
    // An empty group passes this test as well, and is then skipped like a dimension.
    return IsDimensionOrLeader(object) ||
           (object.ObjectType() == T::grp && std::ranges::all_of(object.GroupList(), IsDimension));
}

// A dimension line adds its two ends, and a witness line adds the point that it measures. Running
// dimensions add nothing.
void AddEnds(const TGObject& object, std::vector<End>& ends)
{
    const auto addWitness = [&ends](const TGObject& witness) {
        ends.push_back({MeasuredPoint(witness), witness.Line().p1});
    };
    if (IsBaselineDimension(object)) {
        addWitness(object);
    } else if (object.ObjectType() == T::dimLine && !IsRunningDimension(object)) {
        for (const TGPoint& end : {object.Line().p1, object.Line().p2})
            ends.push_back({end, end});
    } else if (object.ObjectType() == T::grp) {
        // In the group of a dimension, plain lines are its witness lines. In any other group they
        // are part of the drawing and add no ends.
        for (const TGObject& member : object.GroupList())
            DimensionGrp(object) && member.ObjectType() == T::line ? addWitness(member)
                                                                   : AddEnds(member, ends);
    }
}

// The sort in Note() and the search in EndsIn() must use this same key.
double Across(const End& end)
{
    return end.measured.h;
}

/// Returns the ends in the box or close to it. `ends` must be sorted from left to right.
auto EndsIn(std::vector<End>& ends, TGRect box)
{
    box.Outset(kOutlineTolerance);
    // The binary search limits the ends by their horizontal position, and the filter then checks
    // the whole box. The result refers to the elements of `ends`, so that a caller can mark them.
    return std::ranges::subrange(std::ranges::lower_bound(ends, box.left, {}, Across),
                                 std::ranges::upper_bound(ends, box.right, {}, Across)) |
           std::views::filter([box](const End& end) { return box.Contains(end.measured); });
}

/// Marks the ends of dimensions on a shape, or at its center, by whether the shape moves there.
struct Meeting
{
    using Moving = std::function<bool(const TGObject& part)>;

    void Meet(const TGObject& shape, const Moving& moving)
    {
        // Dimensions do not hold the ends of others. A shape without an end in its bounds is
        // dropped here, before its outline is built.
        if (!shape.VisibleObjectTest() || IsDimension(shape) || EndsIn(ends, shape.Bounds()).empty())
            return;
        // For symbols and references: their parts cannot move separately, so the question is
        // always about the whole shape.
        const auto asAll = [&](const TGObject&) { return moving(shape); };
        if (shape.WhatObjInSet(T::grp, T::xtnlGrp)) {
            // A member moves only if its group does too. With nested groups, the conditions of all
            // levels add up.
            for (const TGObject& member : shape.GroupList())
                Meet(member, [&](const TGObject& part) { return moving(shape) && moving(part); });
        } else if (shape.ObjectType() == T::user) {
            for (const TGObject& part : shape.SymList())
                Meet(ShownPart(db, shape, part), asAll);
        } else if (shape.ObjectType() == T::kRef) {
            for (const TGObjectList& list : ShownContent(db, shape))
                for (const TGObject& part : list)
                    Meet(part, asAll);
        } else if (const TGPolygonRef outline = BuildObjectPoly(&shape, kOutlineTolerance);
                   outline.size() > 0) {
            // The center is treated as a side of no length. It moves with the shape as a whole,
            // even if the shape is a polygon whose corners could move separately.
            const TGPoint middle = shape.Bounds().MidPt();
            MeetSide({middle, middle}, shape, asAll);
            for (int corner = 1; corner < outline.size(); ++corner)
                MeetSide({outline.GetPoint(corner - 1), outline.GetPoint(corner)}, shape, moving);
        }
    }

    void MeetSide(const TGLine& side, const TGObject& shape, const Moving& moving)
    {
        for (End& end : EndsIn(ends, side.Bounds())) {
            if (!side.HitTest(end.measured, kOutlineTolerance))
                continue;
            TGObject part = shape;
            if (shape.WhatObjInSet(T::line, T::poly)) { // its corners can move separately
                const TGPoint& at = end.measured;
                part = TGObject(T::line);
                // An end at a corner depends on that corner alone, so a line of no length is
                // tested there. An end between the corners depends on the whole side.
                part.SetLine(SamePoint(at, side.p1) || SamePoint(at, side.p2) ? TGLine(at, at) : side);
            }
            const bool moves = moving(part);
            end.stays |= !moves;
            // Going counts only in the frame. If one of two walls that meet at an end moves and
            // the other stays, the end gets both marks in the frame and goes along; outside the
            // frame it is just marked as staying.
            end.goes |= moves && frame.Contains(end.measured);
        }
    }

    TGPtr<TGDB> db;
    TGRect frame;
    std::vector<End>& ends;
};

} // namespace

void StayingEnds::Note(const TGPtr<TGDB>& db, const TGRect& frame, const Moving& moving)
{
    *this = {};
    const auto forEach = [&db](const TGRect& area, const auto& action) {
        TGObjectIterator objects(db, false, &TGObject::VisibleObjectTest, VisibleLayers);
        for (objects.Within(area); objects.Next();)
            action(objects.Spec());
    };
    // The bounds of everything that moves, except dimensions. If it remains empty, nothing is
    // stored and Hold() returns false for any point.
    TGRect reach;
    forEach(frame, [&](const TGObjectSpec& object) {
        if (!IsDimension(*object) && moving(object, *object))
            reach |= object->Bounds();
    });
    if (reach.Null())
        return;

    reach |= frame;
    // A witness line can start at this distance from the point that it measures, so dimensions
    // just outside must be found too.
    reach.Outset(std::max(db->DimensionSetup().WitShort(), 0.0));
    std::vector<End> ends;
    forEach(reach, [&](const TGObjectSpec& object) { AddEnds(*object, ends); });
    // EndsIn() needs this order. The marks that are set afterwards do not change it.
    std::ranges::sort(ends, {}, Across);
    forEach(reach, [&](const TGObjectSpec& object) {
        Meeting{db, frame, ends}.Meet(*object, [&](const TGObject& part) { return moving(object, part); });
    });
    for (const End& end : ends) {
        // Both points are stored because callers may ask with either one.
        if (end.stays && !end.goes)
            for (const TGPoint& point : {end.measured, end.start}) {
                mPlaces.Add(point, mPoints.size());
                mPoints.push_back(point);
            }
    }
}

bool StayingEnds::Hold(const TGPoint& point) const
{
    // The index finds the points nearby, and SamePoint() makes the decision.
    return !mPoints.empty() &&
           mPlaces.First({point}, [&](std::size_t number) { return SamePoint(mPoints[number], point); });
}
