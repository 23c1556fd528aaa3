#include "Tessagramdb/Dimensions/StayingEnds.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/CoordinateDimensions.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/ReshapeDimensions.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/OwnPoints.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGReferences.h"
#include "Tessagramdb/Object/TGSymbols.h"

#include <algorithm>
#include <ranges>

using T = TGObjectType;

namespace {

struct End
{
    TGPoint measured, start; ///< of its witness line, if it has one
    bool isOnStaying = false, isOnMoving = false;
};

/// Or a group of them.
bool IsDimension(const TGObject& object)
{
    if (DimensionOrLeaderGrp(object) || object.WhatObjInSet(T::dimLine, T::dimArc))
        return true;
    return object.ObjectType() == T::grp && std::ranges::all_of(object.GroupList(), IsDimension);
}

void AddEnds(const TGObject& object, std::vector<End>& ends)
{
    const auto add = [&ends](const TGObject& witness) {
        ends.push_back({MeasuredPoint(witness), witness.Line().p1});
    };
    if (IsBaselineDimension(object)) {
        add(object);
    } else if (object.ObjectType() == T::dimLine && !IsRunningDimension(object)) {
        ends.push_back({object.Line().p1, object.Line().p1});
        ends.push_back({object.Line().p2, object.Line().p2});
    } else if (IsWholeDimension(object, TGGroupType::linearDim)) {
        const TGObjectList parts = object.GroupList();
        const TGLine line = parts[kMeasuringPart].Line();
        for (const DimensionPart part : {kFirstWitnessPart, kSecondWitnessPart}) {
            const TGPoint end = part == kFirstWitnessPart ? line.p1 : line.p2;
            parts[part].NotEmptyObject() ? add(parts[part]) : ends.push_back({end, end});
        }
    } else if (object.ObjectType() == T::grp && !DimensionOrLeaderGrp(object)) {
        for (const TGObject& member : object.GroupList())
            AddEnds(member, ends);
    }
}

/// Tells the ends that lie on the shape whether it stays there.
class Shapes
{
public:
    Shapes(const TGPtr<TGDB>& db, const StayingEnds::Move& move, std::vector<End>& ends)
        : mDB(db), mMove(move), mEnds(ends)
    {
        std::ranges::sort(ends, {}, Across);
    }

    void Look(const TGObject& shape, bool mayChange)
    {
        if (!shape.VisibleObjectTest() || IsDimension(shape) || !IsNearAnEnd(shape.Bounds()))
            return;
        if (shape.ObjectType() == T::grp && !IsBrickwork(shape) && OwnPoints(shape).empty() &&
            !LeadingPart(shape)) {
            for (const TGObject& member : shape.GroupList())
                Look(member, mayChange);
        } else if (mayChange && shape.WhatObjInSet(T::line, T::rect, T::rtRect, T::poly)) {
            Meet(shape, [this](const TGLine& side, const TGPoint& end) {
                if (SamePoint(end, side.p1) || SamePoint(end, side.p2))
                    return mMove.takesPoint(SamePoint(end, side.p1) ? side.p1 : side.p2);
                return mMove.takesPoint(side.p1) || mMove.takesPoint(side.p2);
            });
        } else {
            LookAtParts(shape, mayChange && mMove.takes(shape));
        }
    }

private:
    static double Across(const End& end) { return end.measured.h; }

    /// Those in the box, or close to it.
    auto EndsAt(TGRect box) const
    {
        box.Outset(kOutlineTolerance);
        return std::ranges::subrange(std::ranges::lower_bound(mEnds, box.left, {}, Across),
                                     std::ranges::upper_bound(mEnds, box.right, {}, Across)) |
               std::views::filter([box](const End& end) { return box.Contains(end.measured); });
    }
    bool IsNearAnEnd(const TGRect& bounds) const { return !EndsAt(bounds).empty(); }

    /// All of them move, or none.
    void LookAtParts(const TGObject& object, bool moves)
    {
        if (object.ObjectType() == T::user) {
            const TGObjectList definition = object.SymList();
            for (TGListIterator parts(definition, false, &TGObject::VisibleObjectTest); parts.Next();)
                LookAtParts(ShownPart(mDB, object, *parts.Object()), moves);
        } else if (object.ObjectType() == T::kRef) {
            for (const TGObjectList& list : ShownContent(mDB, object))
                for (TGListIterator parts(list, false, &TGObject::VisibleObjectTest); parts.Next();)
                    if (IsNearAnEnd(parts.Object()->Bounds()))
                        LookAtParts(*parts.Object(), moves);
        } else if (object.WhatObjInSet(T::grp, T::xtnlGrp)) {
            for (const TGObject& member : object.GroupList())
                LookAtParts(member, moves);
        } else {
            Meet(object, [moves](const TGLine&, const TGPoint&) { return moves; });
        }
    }

    template <typename Moves>
    void Meet(const TGObject& shape, const Moves& moves)
    {
        const bool isStraight = shape.WhatObjInSet(T::line, T::rect, T::rtRect, T::poly);
        const TGPolygonRef outline = BuildObjectPoly(&shape, kOutlineTolerance);
        for (int corner = 1; corner < outline.size(); ++corner) {
            const TGLine side(outline.GetPoint(corner - 1), outline.GetPoint(corner));
            for (End& end : EndsAt(side.Bounds()))
                if (side.HitTest(end.measured, isStraight ? kCoincidence : kOutlineTolerance))
                    (moves(side, end.measured) ? end.isOnMoving : end.isOnStaying) = true;
        }
    }

    TGPtr<TGDB> mDB;
    const StayingEnds::Move& mMove;
    std::vector<End>& mEnds;
};

} // namespace

void StayingEnds::Note(const TGPtr<TGDB>& db, TGRect area, const Move& move)
{
    *this = {};
    area.Outset(std::max(db->DimensionSetup().WitShort(), 0.0));
    std::vector<End> ends;
    TGObjectIterator dimensions(db, false, &TGObject::VisibleObjectTest, VisibleLayers);
    for (dimensions.Within(area); dimensions.Next();)
        AddEnds(*dimensions.Object(), ends);
    std::erase_if(
        ends, [&](const End& end) { return !move.takesPoint(end.measured) && !move.takesPoint(end.start); });
    if (ends.empty())
        return;

    Shapes shapes(db, move, ends);
    TGObjectIterator near(db, false, &TGObject::VisibleObjectTest, VisibleLayers);
    for (near.Within(area); near.Next();)
        shapes.Look(*near.Object(), move.mayChange(near.Spec()));
    std::erase_if(ends, [](const End& end) { return end.isOnMoving || !end.isOnStaying; });

    const auto moves = [&] {
        TGObjectIterator others(db, false, &TGObject::VisibleObjectTest, VisibleLayers);
        for (others.Within(area); others.Next();)
            if (!IsDimension(*others.Object()) && move.mayChange(others.Spec()) &&
                move.takes(*others.Object()))
                return true;
        return false;
    };
    if (ends.empty() || !moves())
        return;
    for (const End& end : ends) {
        for (const TGPoint& point : {end.measured, end.start}) {
            mPlaces.Add(point, mPoints.size());
            mPoints.push_back(point);
        }
    }
}

bool StayingEnds::Hold(const TGPoint& point) const
{
    return !mPoints.empty() &&
           mPlaces.First({point}, [&](std::size_t number) { return SamePoint(mPoints[number], point); });
}
