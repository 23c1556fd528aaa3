/*
 * Keeps angles, radii and diameters in step with the shapes they measure while those are moved or
 * reshaped. Note() copies the shapes near the measured points before the change. Follow() applies
 * the move to fresh copies of these, finds the side or circle that the dimension touched, and
 * updates the dimension from its state before and after. ShareOf() uses the same search with a
 * move that changes nothing, to see how much of the measured shapes is affected. Angles are
 * handled by SideAt() and FollowLegs(), the others by CircleOf() and FollowCircle().
 */
#include "Tessagramdb/Dimensions/MeasuredShapes.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/MeasuredCircle.h"
#include "Tessagramdb/Dimensions/ReshapeDimensions.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGSymbols.h"

#include <algorithm>
#include <array>

using T = TGObjectType;

namespace {

// ShareOf() passes this to the searches, which need a move. The shapes before and after are then
// the same.
const MeasuredShapes::Move kStays{[](TGObject&) {}, [](const TGPoint& point) { return point; }};

// For a radius, p1 is the centre and p2 is on the circle. For a diameter, both ends are on the
// circle. The part is taken by its index without a check, so the dimension must have passed
// Measure().
TGLine MeasuringLine(const TGObject& circleDimension)
{
    return circleDimension.GroupList()[kMeasuringPart].Line();
}

// The measuring part is an arc around the vertex, so the middle of its box is the vertex.
TGPoint VertexOf(const TGObject& angularDimension)
{
    return angularDimension.GroupList()[kMeasuringPart].UnRtRect().MidPt();
}

/// Returns the points at which the dimension touches the measured shapes.
std::vector<TGPoint> PointsOf(const TGObject& dimension)
{
    switch (dimension.SpecialGroupKind()) {
    case TGGroupType::radDim:
        return {MeasuringLine(dimension).p2};
    case TGGroupType::diamDim:
        return {MeasuringLine(dimension).p2, MeasuringLine(dimension).p1};
    default:
        const std::array<TGPoint, 2> points = PointsOnLegs(dimension);
        return {points.begin(), points.end()};
    }
}

/// Returns the area in which the measured side must be: witness lines, and arcs without them, start at up to
/// this distance.
TGRect AtMost(const TGPoint& point)
{
    // A negative setting counts as zero, so the area always extends at least the tolerance around
    // the point.
    const double gap = std::max(gDimSettings.WitShort(), 0.0) + kCoincidence;
    return TGRect(point, gap, gap);
}

// The vertex only has to be in line with the side, since a side may end before it, but the side
// itself must come near `onLeg`. With a gap of 4, the side from (10, 0) to (50, 0) is a leg for
// the vertex (0, 0) and the point (8, 0), because its nearest point (10, 0) is 2 away. Very short
// sides are excluded first, as they have no reliable direction.
bool IsLeg(const TGLine& side, const TGPoint& vertex, const TGPoint& onLeg)
{
    const auto liesInLine = [&side](const TGPoint& point) {
        return LineLength(side.PerpendicularPt(point), point) < kCoincidence;
    };
    return side.Length() > kCoincidence && liesInLine(vertex) && liesInLine(onLeg) &&
           AtMost(onLeg).Contains(side.NearestPt(onLeg));
}

/// Calls the action for each shape that the object shows, together with the same shape of its changed copy.
template <typename Action>
void ForShapes(const TGPtr<TGDB>& db, const TGObject& before, const TGObject& now, const Action& action)
{
    const bool hasParts = before.WhatObjInSet(T::user, T::grp, T::xtnlGrp);
    // If a group or symbol has become another kind of object, its old and new parts cannot be
    // paired.
    if (DimensionOrLeaderGrp(before) || (hasParts && before.ObjectType() != now.ObjectType()))
        return;
    if (before.ObjectType() == T::user) {
        const TGSymbolTransformer symbol(db, &before);
        // The same part of the definition is shown through the old and the new instance, so the
        // pair differs by the change of the instance.
        for (TGListIterator parts(symbol.List(), false, &TGObject::VisibleObjectTest); parts.Next();)
            ForShapes(db, ShownPart(db, before, *parts.Object()), ShownPart(db, now, *parts.Object()),
                      action);
    } else if (hasParts) {
        const TGObjectList members = before.GroupList(), changed = now.GroupList();
        // Members are paired by their position in the lists. The smaller count keeps the index
        // valid in both.
        for (unsigned long place = 0; place < std::min(members.size(), changed.size()); ++place)
            ForShapes(db, members[place], changed[place], action);
    } else {
        action(before, now);
    }
}

// The outline is built from the box and the rotation alone, so it has sharp corners. The one
// nearest to the rounding belongs to it.
TGPoint CornerAt(const TGObject& rectangle, const TGPoint& onRounding)
{
    const TGPolygonRef outline(rectangle.UnRtRect(), rectangle.RotationAngle());
    return *std::ranges::min_element(outline.Points(), {},
                                     [&](const TGPoint& point) { return LineLength(point, onRounding); });
}

/// Returns how far a corner moves. Its whole rounding moves with it, even if the rectangle becomes a polygon.
TGPoint WayOfCorner(const TGObject& before, const TGObject& now, const TGPoint& onRounding,
                    const MeasuredShapes::Move& move)
{
    // With an unchanged size, the way of the middle is taken. Otherwise the sharp corner is moved
    // as a point: if it goes from (100, 0) to (120, 0), the way is (20, 0).
    if (now.ObjectType() == T::rrect && SamePoint(now.UnRtRect().Size(), before.UnRtRect().Size()))
        return now.UnRtRect().MidPt() - before.UnRtRect().MidPt();
    const TGPoint corner = CornerAt(before, onRounding);
    return move.changePoint(corner) - corner;
}

// Looks into nested groups too, so that NoteShape() can leave out a group which it does not take
// apart but which has a dimension somewhere inside.
bool HoldsDimensions(const TGObject& object)
{
    if (!object.WhatObjInSet(T::grp, T::xtnlGrp))
        return false;
    const TGObjectList members = object.GroupList();
    return std::any_of(members.begin(), members.end(), [](const TGObject& member) {
        return DimensionOrLeaderGrp(member) || HoldsDimensions(member);
    });
}

} // namespace

bool MeasuredShapes::Measure(const TGObject& dimension)
{
    return IsWholeDimension(dimension, TGGroupType::angDim) || IsWholeCircleDimension(dimension);
}

void MeasuredShapes::Note(const TGPtr<TGDB>& db, const TGObject& object,
                          const std::function<bool(const TGObjectSpec&)>& mayChange)
{
    if (!Measure(object)) {
        if (object.WhatObjInSet(T::grp, T::xtnlGrp))
            for (const TGObject& member : object.GroupList())
                Note(db, member, mayChange);
        return;
    }
    for (const TGPoint& point : PointsOf(object)) {
        TGObjectIterator near(db, false, &TGObject::VisibleObjectTest, VisibleLayers);
        // The test is made once for the object found in the drawing, and its result holds for all
        // members that NoteShape() takes from it.
        for (near.Within(AtMost(point)); near.Next();)
            NoteShape(*near.Object(), AtMost(point), mayChange(near.Spec()));
    }
}

/// Notes the members of a group separately, since the group may also contain the dimension, which must not
/// follow its own change.
void MeasuredShapes::NoteShape(const TGObject& shape, const TGRect& area, bool mayChange)
{
    if (DimensionOrLeaderGrp(shape) || !shape.VisibleObjectTest() || !NaiveSectTRect(shape.Bounds(), area))
        return;
    if (shape.ObjectType() == T::grp && !IsBrickwork(shape)) {
        for (const TGObject& member : shape.GroupList())
            NoteShape(member, area, mayChange);
    } else if (!HoldsDimensions(shape) &&
               std::ranges::find(mObjects, &shape, &Noted::source) == mObjects.end()) {
        mObjects.push_back({&shape, shape.Copy(), mayChange});
    }
}

// The move is applied to a new copy for each noted shape, so one set of notes serves any number of
// searches and moves. Shapes are chosen by their bounds before the move, because the point is an
// old one too.
template <typename Action>
void MeasuredShapes::Search(const TGPtr<TGDB>& db, const TGPoint& point, const Move& move,
                            const Action& found) const
{
    bool isFound = false;
    for (const Noted& noted : mObjects) {
        if (isFound)
            return;
        if (!NaiveSectTRect(noted.object.Bounds(), AtMost(point)))
            continue;
        TGObject changed = noted.object.Copy();
        if (noted.mayChange)
            move.changeShape(changed);
        ForShapes(db, noted.object, changed, [&](const TGObject& before, const TGObject& now) {
            // ForShapes() cannot be stopped halfway. Once a part has matched, the check of
            // `isFound` keeps the remaining parts from replacing the result.
            isFound = isFound || found(before, now, noted.mayChange);
        });
    }
}

MeasuredShapes::Side MeasuredShapes::SideAt(const TGPtr<TGDB>& db, const TGPoint& vertex,
                                            const TGPoint& onLeg, const Move& move) const
{
    // This is the result if no shape has such a side: the leg is then given by the dimension's own
    // points, and both follow the move.
    Side side{{vertex, onLeg}, {move.changePoint(vertex), move.changePoint(onLeg)}, true};
    Search(db, onLeg, move, [&](const TGObject& before, const TGObject& now, bool mayChange) {
        const TGPolygonRef outline = BuildObjectPoly(&before, kOutlineTolerance),
                           changed = BuildObjectPoly(&now, kOutlineTolerance);
        // Sides are paired by their position in the two outlines. If the number of points has
        // changed, the pairing would be wrong, so the shape is passed over.
        for (int end = 1; end < outline.size() && outline.size() == changed.size(); ++end)
            if (const TGLine edge(outline.GetPoint(end - 1), outline.GetPoint(end));
                IsLeg(edge, vertex, onLeg)) {
                side = {edge, {changed.GetPoint(end - 1), changed.GetPoint(end)}, mayChange};
                return true;
            }
        return false;
    });
    return side;
}

std::optional<MeasuredShapes::Circle>
MeasuredShapes::CircleOf(const TGPtr<TGDB>& db, const TGObject& dimension, const Move& move) const
{
    const TGLine line = MeasuringLine(dimension);
    const TGPoint centre = dimension.SpecialGroupKind() == TGGroupType::diamDim ? line.MidPt() : line.p1;
    std::optional<Circle> circle;
    // An arc may reach only one end of a diameter, so the other end is tried if the first finds
    // nothing.
    for (const TGPoint& point : PointsOf(dimension)) {
        if (!circle)
            Search(db, point, move, [&](const TGObject& before, const TGObject& now, bool mayChange) {
                if (IsCircleThrough(before, centre, point))
                    circle = {before, now, mayChange};
                return circle.has_value();
            });
    }
    return circle;
}

MeasuredShapes::Share MeasuredShapes::ShareOf(const TGPtr<TGDB>& db, const TGObject& dimension,
                                              const std::function<bool(const TGPoint&)>& isIn) const
{
    std::vector<TGPoint> points;
    std::size_t staying = 0;
    // The ends of a whole side count, not the points where the dimension touches it. A side that
    // may not change adds no points, but it is remembered because it rules out `all`.
    const auto add = [&](const TGLine& ends, bool mayChange) {
        if (mayChange)
            points.insert(points.end(), {ends.p1, ends.p2});
        else
            ++staying;
    };
    if (!IsWholeCircleDimension(dimension)) {
        for (const TGPoint& point : PointsOf(dimension)) {
            const Side side = SideAt(db, VertexOf(dimension), point, kStays);
            add(side.before, side.mayChange);
        }
    } else if (const std::optional<Circle> circle = CircleOf(db, dimension, kStays); !circle) {
        add(MeasuringLine(dimension), true);
    } else if (circle->before.WhatObjInSet(T::arc, T::rtArc)) {
        TGLine ends;
        circle->before.GetArcPoints(ends.p1, ends.p2);
        add(ends, circle->mayChange);
    } else if (circle->before.ObjectType() == T::rrect) {
        const TGPoint corner = CornerAt(circle->before, MeasuringLine(dimension).p2);
        // A rounding is represented by its sharp corner, so both ends are the same point and are
        // inside or outside together.
        add({corner, corner}, circle->mayChange);
    } else {
        // A full circle has no ends that could be tested, so `isIn` is not asked.
        return circle->mayChange ? Share::all : Share::none;
    }
    const auto inside = std::size_t(std::ranges::count_if(points, isIn));
    // An angle on two changeable sides has four points: four inside give `all`, three give `some`.
    // If one side may not change, there are only two points, and even with both inside the result
    // is `some`.
    return inside == 0 ? Share::none : inside == points.size() && staying == 0 ? Share::all : Share::some;
}

// Note() must have run before the change, and the dimension must have passed Measure(). The scale
// is only used for radii and diameters, whose length may be measured again.
MeasuredShapes::Outcome MeasuredShapes::Follow(const TGPtr<TGDB>& db, TGObject& dimension, const Move& move,
                                               double scale) const
{
    return IsWholeCircleDimension(dimension) ? FollowCircle(db, dimension, move, scale)
                                             : FollowLegs(db, dimension, move);
}

MeasuredShapes::Outcome MeasuredShapes::FollowLegs(const TGPtr<TGDB>& db, TGObject& dimension,
                                                   const Move& move) const
{
    const TGPoint vertex = VertexOf(dimension);
    const std::vector<TGPoint> onLegs = PointsOf(dimension);
    const Side first = SideAt(db, vertex, onLegs[0], move), second = SideAt(db, vertex, onLegs[1], move);
    if (first.now == first.before && second.now == second.before)
        return Outcome::stays;
    // If all four ends go the same way, the angle is unchanged and the dimension is only shifted.
    // Ends that go from (0, 0) and (50, 0) to (10, 5) and (60, 5) share the way (10, 5). In other
    // cases, SetLegs() fits it to the new sides.
    const TGPoint way = first.now.p1 - first.before.p1;
    const auto goesThatWay = [&way](const Side& side) {
        return SamePoint(side.now.p1, side.before.p1 + way) && SamePoint(side.now.p2, side.before.p2 + way);
    };
    if (goesThatWay(first) && goesThatWay(second))
        dimension.Offset(db, way);
    else if (!SetLegs(db, dimension, {first.before, second.before}, {first.now, second.now}))
        return Outcome::isLost;
    return Outcome::follows;
}

MeasuredShapes::Outcome MeasuredShapes::FollowCircle(const TGPtr<TGDB>& db, TGObject& dimension,
                                                     const Move& move, double scale) const
{
    TGObject& part = dimension.GroupList()[kMeasuringPart];
    const TGLine line = part.Line();
    TGLine measured(move.changePoint(line.p1), move.changePoint(line.p2));
    const std::optional<Circle> circle = CircleOf(db, dimension, move);
    if (circle && circle->before.ObjectType() == T::rrect) {
        const TGPoint way = WayOfCorner(circle->before, circle->now, line.p2, move);
        // The line is shifted as a whole, so its length and direction stay.
        measured = line + way;
    } else if (circle) {
        const TGRect before = circle->before.UnRtRect(), now = circle->now.UnRtRect();
        const TGPoint growth = now.Size() / before.Size();
        // Both directions must grow equally. A box that goes from 20 by 20 to 30 by 30 grows by
        // 1.5, but with 30 by 20 the comparison is between (30, 30) and (30, 20), and the measure
        // is lost.
        if (!SamePoint(TGPoint(growth.h, growth.h) * before.Size(), growth * before.Size()))
            return Outcome::isLost; // it is no longer a circle
        const auto onCircle = [&](const TGPoint& point) {
            // The distance from the old centre is scaled and added to the new one. With a growth
            // of 1.5 and a centre that goes from (0, 0) to (5, 0), the point (10, 0) becomes (20,
            // 0).
            return now.MidPt() + (point - before.MidPt()) * growth.h;
        };
        measured = {onCircle(line.p1), onCircle(line.p2)};
    } else if (measured.p1 == line.p1 || measured.p2 == line.p2) {
        return Outcome::stays;
    }
    const TGPoint way = measured.p2 - line.p2;
    if (SamePoint(measured.p1, line.p1) && SamePoint(measured.p2, line.p2))
        return Outcome::stays;
    // The whole dimension is shifted first, so that its other parts go along with p2. If p1 took
    // another way, the line is then set to its final ends, which replaces the shifted ones, and is
    // measured again.
    dimension.Offset(db, way);
    if (SamePoint(measured.p1, line.p1 + way))
        return Outcome::follows;
    part.SetLine(measured);
    DimLine(db, part, scale);
    dimension.SetChanged();
    return Outcome::follows;
}
