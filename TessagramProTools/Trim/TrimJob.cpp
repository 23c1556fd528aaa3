/*
 * Calculates how objects change when they are trimmed or extended to an edge, and where they meet
 * it. For each object, the ends that the pick allows are found first, then one intersection is
 * chosen for each end, and then the end of a copy is moved there. The copies are collected as
 * changes for the caller to show or place. The functions that only return points use the same
 * paths and intersections, but move nothing.
 */
#include "TessagramProTools/Trim/TrimJob.h"

#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramProTools/Trim/MoveEnd.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Object/ObjectToPoly.h"

using T = TGObjectType;

namespace {

/// An end that can be moved, and the path on which it moves.
struct TrimEnd
{
    // For a whole line, arc or curve, the pick tells which end moves. For a polygon, the end has
    // to be named, since both ends may move.
    enum Kind { ofWhole, firstOfPolygon, lastOfPolygon };

    Lengthened way;
    Kind kind = ofWhole;
};

/// Intersections of two rectangles, or of a rectangle and an oval, are ignored.
bool CanMeet(const TGObject& a, const TGObject& b)
{
    const auto isPlain = [](const TGObject& object) {
        return IsRectangle(object) || object.WhatObjInSet(T::oval, T::rOval);
    };
    // Two ovals can still meet, and a line can meet a rectangle, since a line is not plain. The
    // order of the two objects makes no difference.
    return !(isPlain(a) && isPlain(b) && (IsRectangle(a) || IsRectangle(b)));
}

/// A corner belongs to two segments. An end that is picked there can only be moved to lines.
std::vector<TrimEnd> EndsOfPolygon(TGPtr<TGDB> db, const TGObject& polygon, TGPoint pick, bool toLine)
{
    const std::vector<int> legs = PickedLegs(db, polygon, pick);
    // A pick at a corner gives two segments, which is only accepted if the edge is straight.
    if (legs.empty() || (legs.size() > 1 && !toLine))
        return {};
    const TGPolygonRef corners = polygon.PolygonRef();
    // Segment n joins the corners n and n + 1.
    const auto leg = [&](int index) {
        return Lengthened({corners.GetPoint(index), corners.GetPoint(index + 1)});
    };
    std::vector<TrimEnd> ends;
    // If a polygon of three corners is picked at the middle one, the segments are 0 and 1, and
    // both ends are returned. A pick on an inner segment returns none. A polygon of two corners
    // would return its only segment twice, but CopyToTrim has made it a line before.
    if (legs.front() == 0)
        ends.push_back({leg(0), TrimEnd::firstOfPolygon});
    if (legs.back() == corners.LastIndex() - 1)
        ends.push_back({leg(legs.back()), TrimEnd::lastOfPolygon});
    return ends;
}

// Expects an object from CopyToTrim. An empty result means that the object stays unchanged.
std::vector<TrimEnd> EndsToMove(TGPtr<TGDB> db, const TGObject& object, TGPoint pick, bool toLine)
{
    if (object.WhatObjInSet(T::line, T::dimLine, T::arc, T::rtArc, T::dimArc))
        return {{Lengthened(db, object, pick)}};
    if (!object.WhatObjInSet(T::poly, T::smooth, T::bez) || object.Closed())
        return {};
    if (object.ObjectType() == T::poly)
        return EndsOfPolygon(db, object, pick, toLine);
    return {{Lengthened(db, object, pick)}};
}

/// A polygon with a single segment is treated as a line.
TGObject CopyToTrim(const TGObject& object)
{
    const bool isLine = object.ObjectType() == T::poly && !object.Closed() && object.PolygonRef().size() == 2;
    return isLine ? LineOfPolygon(object) : object.Copy();
}

/// `object` is a copy of an object in `list`.
EndMove MoveEnd(TGPtr<TGDB> db, const TGObjectList& list, TrimEnd::Kind end, TGPoint pick, const Crossing& to,
                TGObject& object)
{
    const StLayerOfList layer(db, list);
    // Polygon ends are handled first, since the cases below tell the objects apart by shape and
    // find the end by the pick.
    if (end != TrimEnd::ofWhole)
        return MovePolygonEnd(to.point, end == TrimEnd::firstOfPolygon, object);
    if (IsStraight(object))
        return MoveLineEnd(db, pick, to.point, object);
    return object.WhatObjInSet(T::smooth, T::bez) ? MoveCurveEnd(pick, to.onCurve, object)
                                                  : MoveArcEnd(db, pick, to.point, object);
}

/// Returns curves and round corners as fine polygons.
TGObject AsPath(const TGObject& object)
{
    // Much finer than a usual outline, since RunTogether compares points of these polygons at a
    // distance of only 0.006.
    constexpr double kFine = kOutlineTolerance / 16;
    return object.WhatObjInSet(T::rrect, T::smooth, T::bez) ? ObjectToPoly(object, kFine) : object;
}

/// Returns the intersections of the objects as they are drawn, with all sides and without extending them.
std::vector<TGPoint> Meetings(TGPtr<TGDB> db, const TGObject& a, const TGObject& b)
{
    constexpr double kOnePoint = 0.05; // a corner belongs to two sides
    // No pick is needed here, since Whole includes all sides.
    const Lengthened pathA = Lengthened(db, a, {}).Whole(), pathB = Lengthened(db, b, {}).Whole();
    std::vector<TGPoint> points;
    for (const Crossing& crossing : pathA.CrossingsWith(db, pathB)) {
        // The crossings may also lie on the extensions, so those that the drawn objects don't hold
        // are dropped. A guideline has no ends, so every crossing on it counts.
        const bool isDrawn = (a.ObjectType() == T::guideLine || pathA.Holds(crossing)) &&
                             (b.ObjectType() == T::guideLine || pathB.Holds(crossing));
        const auto isThere = [&](TGPoint point) { return EqualTPt(point, crossing.point, kOnePoint); };
        // A line through the corner of a rectangle crosses two sides there, but the point is
        // entered once.
        if (isDrawn && std::ranges::none_of(points, isThere))
            points.push_back(crossing.point);
    }
    return points;
}

/// Whether both leave the point in the same direction, and stay together for a while.
bool RunTogether(TGPtr<TGDB> db, const TGObject& a, const TGObject& b, TGPoint from)
{
    constexpr double kWhile = 2, kTogether = 0.006;
    // For two straight objects, or if one is elliptic, the answer is no without a closer look.
    if (IsElliptic(a) || IsElliptic(b) || (IsStraight(a) && IsStraight(b)))
        return false;
    // Finds where both objects leave a small rectangle around the point. If they leave it 0.004
    // apart, they run together. If they only cross, they leave it at clearly different points.
    TGObject around(T::rect);
    around.SetUnRtRect(TGRect(from, kWhile, kWhile));
    const std::vector<TGPoint> ofB = Meetings(db, b, around);
    return std::ranges::any_of(Meetings(db, a, around), [&](TGPoint point) {
        return std::ranges::any_of(ofB, [&](TGPoint other) { return LineLength(point, other) < kTogether; });
    });
}

// Counts moved ends, so a polygon adds two if both its ends move. An end that stays where it is
// adds nothing.
void Count(EndMove move, TrimObjList& results)
{
    results.nbrSnips += move == EndMove::shortened;
    results.nbrExtends += move == EndMove::lengthened;
}

} // namespace

TrimJob::TrimJob(TGPtr<TGDB> db, const TGObject& edge, TGPoint edgePick)
    : mDB(db), mEdge(edge), mEdgePick(edgePick), mWay(db, edge, edgePick)
{
}

// For a straight object, `all` includes every side of the edge. For a round one, only the picked
// side is used in any case.
std::vector<Crossing> TrimJob::CrossingsWith(const Lengthened& way, bool all) const
{
    return way.CrossingsWith(mDB, all && way.IsStraight() ? mWay.Whole() : mWay);
}

// Returns nothing if there is no intersection or the user chose none. The end then stays where it
// is.
std::optional<Crossing> TrimJob::ChosenCrossing(const Lengthened& way, TGPoint pick) const
{
    std::vector<Crossing> found = CrossingsWith(way, bool(mChoice));
    if (mCutsWhatCrosses && (mEdge.ObjectType() == T::rrect || !way.IsStraight() || !mWay.IsStraight())) {
        // Puts the crossings on the drawn edge first. `onEdge` is what partition returns, the
        // range of the others, so its begin is where the first group ends. With two of three
        // crossings on the edge, FirstFrom gets the first two.
        const auto onEdge =
            std::ranges::partition(found, [this](const Crossing& each) { return mWay.Holds(each); });
        // For an arc, only crossings on the drawn edge count, even if there are none. For other
        // edges, those on the extension remain if there are no others.
        if (mWay.IsArc() || onEdge.begin() != found.begin())
            found = way.FirstFrom(pick, {found.begin(), onEdge.begin()});
    }
    if (found.empty())
        return {};
    // The smallest element of an empty range is undefined, so the empty case has to be handled
    // above.
    if (!mChoice)
        return std::ranges::min(
            found, {}, [this](const Crossing& crossing) { return LineLength(crossing.point, mEdgePick); });
    // The points keep the order of `found`, so that the index that comes back also fits the
    // crossings.
    std::vector<TGPoint> points;
    for (const Crossing& crossing : found)
        points.push_back(crossing.point);
    const std::optional<size_t> chosen = mChoice(points);
    return chosen ? std::optional(found[*chosen]) : std::nullopt;
}

void TrimJob::TrimObject(const TGObjectSpec& object, TGPoint pick, TrimObjList& results) const
{
    TrimAt(object, pick, results);
}

std::optional<Crossing> TrimJob::TrimAt(const TGObjectSpec& object, TGPoint pick, TrimObjList& results) const
{
    if (!CanMeet(*object, mEdge))
        return {};
    TGObject trimmed = CopyToTrim(*object);
    std::optional<Crossing> last;
    bool changed = false;
    // The ends are found before the first one is moved, so moving it doesn't change the path of
    // the second.
    for (const TrimEnd& end : EndsToMove(mDB, trimmed, pick, IsStraight(mEdge))) {
        const std::optional<Crossing> crossing = ChosenCrossing(end.way, pick);
        if (!crossing)
            continue;
        // Returning here skips the entry in `trims`, so the object stays as it is.
        if (end.kind == TrimEnd::lastOfPolygon && trimmed.ObjectType() != T::poly)
            return last; // both legs meet the edge at their corner, so either of them could be removed
        const EndMove move = MoveEnd(mDB, object.List(), end.kind, pick, *crossing, trimmed);
        Count(move, results);
        changed = changed || move != EndMove::none;
        results.inxPoly.push_back(crossing->point);
        last = crossing;
    }
    // Both ends of a polygon were moved in the same copy, so the object gets a single entry.
    if (changed)
        results.trims.push_back({object, {trimmed}});
    return last;
}

void TrimJob::TrimBoth(const TGObjectSpec& object, TGPoint pick, const TGObjectSpec& edge,
                       TrimObjList& results) const
{
    // The object goes first, since its intersection is where the edge must end too. If it has
    // none, the edge stays as well. If both are the same object, a second entry for it must not be
    // added.
    const std::optional<Crossing> crossing = TrimAt(object, pick, results);
    // The edge stays unchanged if the chosen intersection may be on another segment than the picked one.
    if (!crossing || edge == object || (mChoice && mEdge.ObjectType() == T::poly))
        return;
    TGObject trimmed = CopyToTrim(*edge);
    // The edge is changed at the point where it was picked. At a corner of a polygon it would be
    // unclear which segment to move, so no end is accepted there.
    const std::vector<TrimEnd> ends = EndsToMove(mDB, trimmed, mEdgePick, false);
    if (ends.size() != 1)
        return;
    const EndMove move = MoveEnd(mDB, edge.List(), ends[0].kind, mEdgePick, *crossing, trimmed);
    Count(move, results);
    if (move != EndMove::none)
        results.trims.push_back({edge, {trimmed}});
}

std::optional<TGPoint> TrimJob::InxPoint(const TGObject& object, TGPoint pick) const
{
    if (!CanMeet(object, mEdge))
        return {};
    const Lengthened way(mDB, object, pick);
    // If the user chooses, all sides of the object are offered, but only for a straight edge.
    const bool anySide = mChoice && IsStraight(mEdge);
    const std::optional<Crossing> crossing = ChosenCrossing(anySide ? way.Whole() : way, pick);
    return crossing ? std::optional(crossing->point) : std::nullopt;
}

std::vector<TGPoint> TrimJob::AllInxPoints(const TGObject& object, TGPoint pick) const
{
    const TGObject path = AsPath(object), edge = AsPath(mEdge);
    const auto runTogether = [&](TGPoint point) { return RunTogether(mDB, path, edge, point); };
    // A line that lies on the other object may have no single intersection with it, so its
    // midpoint is tested.
    const auto isOnOther = [&](const TGObject& line) {
        return IsStraight(line) && runTogether(line.Line().MidPt());
    };
    std::vector<TGPoint> points = Meetings(mDB, path, edge);
    // If they meet as drawn, or one lies on the other, this is the final answer, even if no point
    // is left after the shared stretches are removed. Extending them would add intersections that
    // nobody sees.
    if (!points.empty() || isOnOther(path) || isOnOther(edge)) {
        std::erase_if(points, runTogether);
        return points;
    }
    // Tested only now, so that two rectangles that cross as drawn still return their points.
    if (!CanMeet(object, mEdge))
        return {};
    const Lengthened way(mDB, object, pick);
    for (const Crossing& crossing : CrossingsWith(IsStraight(mEdge) ? way.Whole() : way, true))
        points.push_back(crossing.point);
    return points;
}
