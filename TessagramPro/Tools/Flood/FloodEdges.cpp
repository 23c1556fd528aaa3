/*
 * Turns the visible objects near a requested box into straight edges with half the pen size of
 * their object, and keeps them for the rest of the flood. Meeting gets an area from
 * NeighborhoodOf, which reads the drawing only if no earlier area contains the box. Gather then
 * goes down into groups and takes the edges from OutlineOf, which flattens an object with
 * StrokedPath. Edges are passed on as pointers into mOutlines, so an outline's edges must not
 * change once they are built. JoinEnds moves ends onto those found earlier, so the order of
 * reading affects the result.
 */
#include "TessagramPro/Tools/Flood/FloodEdges.h"

#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/PlaneRects.h"
#include "TessagramPro/Operations/ObjectFilters.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/HingedDoors.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"

using T = TGObjectType;

namespace {

constexpr double kThickestWall = 40 * 72; // a meter

/// Whether the members of a group bound a flood. Those of dimensions, texts and similar groups don't.
bool BoundsByMembers(const TGObject& object)
{
    // A spline is such a group too, but counts as one object, since StrokedPath flattens its first
    // member.
    if (object.ObjectType() == T::xtnlGrp)
        return !IsSplineID(&object);
    const TGGroupType kind = object.SpecialGroupKind();
    return object.ObjectType() == T::grp && (kind == TGGroupType::plain || kind == TGGroupType::attach);
}

} // namespace

void MakeBBox(TGPoint a, TGPoint b, double distance, TGRect& box)
{
    // The extra 1 gives even a level line with no pen width a box with some height. From (0, 0) to
    // (10, 0) with distance 2, the box runs from (-3, -3) to (13, 3).
    box.Set(a, b);
    box.Outset(distance + 1);
}

bool VisibleAttr(const TGObject& object)
{
    return (object.Dashed() || IsPainted(object)) && !IsCover(object);
}

bool AllFloodObjects(const TGObject* object)
{
    return object && VisibleAttr(*object);
}

bool AllFloodObjects(long index, const TGObjectList& list)
{
    return AllFloodObjects(ListEntry(index, list));
}

bool VisibleFloodObjects(const TGObject* object)
{
    return AllFloodObjects(object) && object->VisibleObjectTest();
}

bool VisibleFloodObjects(long index, const TGObjectList& list)
{
    return VisibleFloodObjects(ListEntry(index, list));
}

TGPolygonRef StrokedPath(const TGObject& object, double tolerance)
{
    // Must come before the tests of the object type, which would refuse a door that is a group.
    if (HingedLeaves(object) > 0)
        return Doorway(object);
    if (IsSplineID(&object))
        return object.GroupList().size() > 0 ? StrokedPath(object.GroupList()[0], tolerance) : TGPolygonRef();
    if (object.ObjectType() == T::line && TinyLine(object.Line().p1, object.Line().p2))
        return {};
    if (object.ObjectType() != T::line && !IsShape(object))
        return {};
    TGObject unfilled = object; // a filled arc would include its two radii
    if (IsElliptic(object))
        unfilled.SetFillPattern(kNonePat());
    return BuildObjectPoly(&unfilled, tolerance);
}

std::vector<const FloodEdge*> FloodEdges::Meeting(const TGRect& box)
{
    std::vector<const FloodEdge*> meeting;
    for (const auto& [edgeBox, edge] : NeighborhoodOf(box).edges) {
        if (NaiveSectCDRect(edgeBox, box))
            meeting.push_back(edge);
    }
    return meeting;
}

const FloodEdges::Neighborhood& FloodEdges::NeighborhoodOf(const TGRect& box)
{
    // An area that only overlaps the box is not enough, since edges outside it were never
    // gathered.
    for (const Neighborhood& known : mNeighborhoods) {
        if (known.area.Contains(box))
            return known;
    }
    Neighborhood& neighborhood = mNeighborhoods.emplace_back(Neighborhood{box, {}, {}});
    neighborhood.area.Outset(mMargin);
    // A margin of 100 enlarges the next readings by 100, 200 and 400. A margin of 0 stays 0.
    mMargin = std::min(mMargin * 2, kMaxCoordinate);

    neighborhood.reach = neighborhood.area;
    if (mDoors == FloodDoors::closed)
        neighborhood.reach.Outset(ScaleToLocal(mDB, kThickestWall));
    TGObjectIterator objects(mDB, false, VisibleFloodObjects, RequestedLayers);
    for (objects.Within(neighborhood.reach); objects.Prev();)
        Gather(objects.Spec(), objects.Spec().List(), neighborhood);
    return neighborhood;
}

TGObjectList FloodEdges::LayerListOf(const FloodEdge& edge) const
{
    const auto outline = edge.IsBridge() ? mOutlines.end() : mOutlines.find(edge.object->operator->());
    return outline == mOutlines.end() ? TGObjectList() : outline->second.layerList;
}

void FloodEdges::Gather(const TGObjectSpec& object, const TGObjectList& layerList, Neighborhood& neighborhood)
{
    // A closed door is taken as a whole even if it is a group. Otherwise its members would bound
    // the flood instead of the doorway.
    const bool isClosedDoor = mDoors == FloodDoors::closed && Doorway(object).size() > 0;
    if (BoundsByMembers(object) && !isClosedDoor) {
        TGListIterator members(object->GroupList(), false, VisibleFloodObjects);
        for (members.Within(neighborhood.reach); members.Next();)
            Gather(members.Spec(), layerList, neighborhood);
        return;
    }
    for (const FloodEdge& edge : OutlineOf(object, layerList).edges) {
        TGRect box;
        MakeBBox(edge.start, edge.end, edge.halfPen, box);
        // Tests against the area, not the larger reach, which serves only to find doors whose
        // doorway may cross the area.
        if (NaiveSectCDRect(box, neighborhood.area))
            neighborhood.edges.emplace_back(box, &edge);
    }
}

void FloodEdges::JoinEnds(TGPolygonRef path, double halfPen)
{
    mWidestHalfPen = std::max(mWidestHalfPen, halfPen);
    // The map is sorted by h only, so this window must allow for the widest pen so far. With half
    // pens of 1 here and 3 at most, it looks 4 to each side, but an end with half a pen of 0.5
    // still joins only within 1.5.
    const double reach = halfPen + mWidestHalfPen;
    TGPoint &start = path.Points().front(), &end = path.Points().back();
    for (TGPoint* point : {&start, &end}) {
        const auto last = mFreeEnds.upper_bound(point->h + reach);
        for (auto other = mFreeEnds.lower_bound(point->h - reach); other != last; ++other) {
            const auto& [place, otherHalfPen] = other->second;
            if (LineLength(*point, place) <= halfPen + otherHalfPen) {
                *point = place;
                break;
            }
        }
    }
    // Added only after both ends were tested, so that the two ends of one object don't join each
    // other. They are stored where they were moved to, so later ends join at the same place.
    for (const TGPoint& point : {start, end})
        mFreeEnds.emplace(point.h, std::pair(point, halfPen));
}

const FloodEdges::Outline& FloodEdges::OutlineOf(const TGObjectSpec& object, const TGObjectList& layerList)
{
    // The entry is made before flattening, so an object without a path is remembered too. JoinEnds
    // must not run twice for an object, or its ends would meet their own earlier entries. The map
    // never moves its elements, which keeps the pointers to object and edges valid as it grows.
    const auto [place, isNew] = mOutlines.try_emplace(object.operator->(), Outline{object, layerList, {}});
    Outline& outline = place->second;
    if (!isNew)
        return outline;

    TGPolygonRef path = StrokedPath(object, kOutlineTolerance);
    if (path.size() < 2)
        return outline;
    const bool closed = path.Closed() || EssentiallyIdentical(path.front(), path.back());
    if (closed)
        path.Append(TGPoint(path.front()));
    else if (mEnds == FloodEnds::joined)
        JoinEnds(path, object->HalfPenSize());

    // A skipped point doesn't move the start, so tiny steps add up: from 0, a point at 0.0002 is
    // skipped, and one at 0.0004 makes an edge from 0. No edge is too short to have a direction.
    TGPoint start = path.front();
    for (const TGPoint& end : path.Points()) {
        if (EssentiallyIdentical(start, end))
            continue;
        outline.edges.push_back({start, end, false, false, object->HalfPenSize(), &outline.object});
        start = end;
    }
    if (!closed && !outline.edges.empty())
        outline.edges.front().extendStart = outline.edges.back().extendEnd = true;
    return outline;
}
