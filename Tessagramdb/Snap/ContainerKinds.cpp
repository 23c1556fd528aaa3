/*
 * Finds snap points on objects that contain others. For vertices, surfaces and centers, the
 * Container functions pack the arguments into a SnapContest and let the members compete; a nested
 * container comes back here through its method table or OfferCentre. The members share the best
 * distance and the output point, so each one has to beat those before it. The remaining snaps work
 * on the member that was picked. Symbols are searched in the coordinates of their definition where
 * the scale allows it, and otherwise part by part as drawn. AppendCircles uses the same traversal
 * to collect circles.
 */
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGReferences.h"
#include "Tessagramdb/Object/TGSymbols.h"
#include "Tessagramdb/Selection/PickedShape.h"
#include "Tessagramdb/Snap/ModalSnaps.h"
#include "Tessagramdb/Snap/SnapCandidates.h"

#include <QScopedValueRollback>

using T = TGObjectType;

// Snaps to objects that contain others: groups, symbols, references, and the kinds of plug-ins. The
// procedures of plug-ins come first.

namespace {

// Vertices, surfaces and centers are those of all members.

enum class Feature { vertex, surface, centre };

void Ask(const TGPtr<TGDB>& db, const TGObject& object, Feature feature, SnapContest contest)
{
    // The contest is a copy, so each object gets its own target to work on, while the best
    // distance and the output point still belong to the caller.
    if (feature == Feature::centre)
        OfferCentre(db, object, contest);
    else if (feature == Feature::surface)
        FindSurfaceSnapObject(db, contest.target, contest.out, &object, contest.best, contest.rect);
    else
        FindSnapObject(db, contest.measure, contest.target, contest.out, &object, contest.best, contest.rect);
}

void AskMembers(const TGPtr<TGDB>& db, TGSnapObjects drawn, Feature feature, const SnapContest& contest)
{
    // The bricks have to be separated before the loop, which would otherwise treat them like the
    // other members.
    const TGSnapObjects bricks = TakeBricks(drawn);
    const double bestBefore = contest.best;
    for (const TGObject* member : drawn)
        Ask(db, *member, feature, contest);
    // Bricks are a second choice: they are asked only if no other member has improved the
    // distance. An exact comparison is enough, because an untouched value stays identical.
    if (contest.best == bestBefore)
        for (const TGObject* member : bricks)
            Ask(db, *member, feature, contest);
}

void SnapToGroup(const TGPtr<TGDB>& db, const TGObject& group, Feature feature, const SnapContest& contest)
{
    AskMembers(db, MembersNear(db, group, contest.rect), feature, contest);
}

void SnapToXTNLGrp(const TGPtr<TGDB>& db, const TGObject& object, Feature feature, const SnapContest& contest)
{
    // The procedures take the target by a reference that is not const, which the const contest
    // cannot provide.
    TGPoint target = contest.target;
    if (feature == Feature::centre) {
        if (ExternalProcedure(&object, &TGMethodTable::CenterSnap))
            return; // it is for a picked member only
    } else if (feature == Feature::surface) {
        // A procedure of the plug-in replaces the search through the members, even if it finds
        // nothing.
        if (const ExternalProcedure snap(&object, &TGMethodTable::SurfaceSnap); snap)
            return snap(db, target, contest.out, &object, contest.best, contest.rect);
    } else if (const ExternalProcedure snap(&object, &TGMethodTable::Snap); snap) {
        return snap(db, contest.measure, target, contest.out, &object, contest.best, contest.rect);
    }
    SnapToGroup(db, object, feature, contest);
}

void SnapToReference(const TGPtr<TGDB>& db, const TGObject& reference, Feature feature,
                     const SnapContest& contest)
{
    // Each list competes separately with its bricks: a hit in one list does not keep the bricks of
    // the next from being asked if that list brings no improvement.
    for (const TGObjectList& members : ShownContent(db, reference))
        AskMembers(db, ObjectsNear(db, members, contest.rect), feature, contest);
}

/// Calls `action` for each object of a definition, including the members of its groups.
template <typename Action>
void ForEachPart(const TGObjectList& definition, const Action& action, const TGObject* leftOut = nullptr)
{
    // Symbols and references inside the definition are not opened but handed to the action as they
    // are. The object to leave out applies to the direct members of one group only, so each level
    // determines its own.
    for (const TGObject& part : definition) {
        if (!IsShown(part) || &part == leftOut || IsCover(part))
            continue;
        if (part.WhatObjInSet(T::grp, T::xtnlGrp))
            ForEachPart(part.GroupList(), action, OutlineOfAttached(part));
        else
            action(part);
    }
}

bool ScalesEvenly(const TGObject& instance)
{
    // Mirrored symbols count as even, since only the absolute values are compared. The lower limit
    // matters because callers divide by the scale. The allowed difference is 0.0001 up to a scale
    // of 10000 and then grows with it: 0.002 at 200000.
    const double h = std::abs(instance.SymHScale()), v = std::abs(instance.SymVScale());
    return std::isfinite(h) && h > 1e-12 && std::abs(h - v) <= std::max(1e-4, 1e-8 * std::max(h, v));
}

/// Searches inside the definition of a symbol, without transforming its parts. This requires a scale that
/// keeps proportions. Returns false if the result is not certain.
bool SnapInDefinition(const TGPtr<TGDB>& db, const TGObject& instance, Feature feature,
                      const SnapContest& contest)
{
    const TGSymbolTransformer symbol(db, &instance);
    // Distances shrink by the scale on the way into the definition: a best distance of 6 at a
    // scale of 2 becomes 3. A scale of zero does no harm, because the result is used only after
    // the checks below.
    double best = contest.best / std::abs(instance.SymHScale());
    QTransform inward;
    // Distances along a single axis would refer to other directions once the symbol is rotated, so
    // only the full distance can be compared in the definition.
    if (contest.measure != kMeasureBoth || !ScalesEvenly(instance) || !symbol.InverseCTM(inward) ||
        !std::isfinite(best))
        return false;

    TGPoint found;
    const SnapContest inside{kMeasureBoth, inward.map(QPointF(contest.target)), found, best,
                             inward.mapRect(QRectF(contest.rect))};
    // The parts report their success in the provided snap type, so it is cleared to tell a new
    // result from an old one. The last snapped point is saved because the parts may set it in the
    // coordinates of the definition.
    const TGSnapType providedBefore = ProvidedSnapType();
    const TGPoint lastBefore = LastSnappedPt();
    SetProvidedSnapType(TGSnapType::none);
    {
        // The finders also read these globals, so they are converted like the target. The block
        // ends before the result is offered, which restores the drawing's values in time.
        QScopedValueRollback leftBehind(gDraggedFrom);
        if (gDraggedFrom)
            gDraggedFrom = inward.map(QPointF(*gDraggedFrom));
        QScopedValueRollback circles(gCirclesNear);
        // Radii are lengths and need only the scale, while centers need the whole transformation.
        for (Circle& circle : gCirclesNear)
            circle = {inward.map(QPointF(circle.centre)), circle.radius / std::abs(instance.SymHScale())};
        QScopedValueRollback guide(gGuideNear);
        if (gGuideNear)
            gGuideNear = {inward.map(QPointF(gGuideNear->p1)), inward.map(QPointF(gGuideNear->p2))};
        ForEachPart(symbol.List(), [&](const TGObject& part) { Ask(db, part, feature, inside); });
    }
    // Must be read before the earlier type is put back in the next line.
    const TGSnapType provided = ProvidedSnapType();
    SetProvidedSnapType(providedBefore);
    SetLastSnappedPt(lastBefore);
    // The converted rectangle covers at least the original one, so finding nothing in it is a
    // certain result.
    if (provided == TGSnapType::none)
        return true;

    // Inside the definition, the search rectangle of a rotated symbol is larger: the result may lie outside
    // the original rectangle.
    const TGPoint drawn = symbol.CTM().map(QPointF(found));
    // The result competes again in the drawing's coordinates, since the distance found inside the
    // definition has a different scale.
    contest.Offer(drawn, provided);
    return contest.rect.Contains(drawn);
}

void SnapToUser(const TGPtr<TGDB>& db, const TGObject& instance, Feature feature, const SnapContest& contest)
{
    if (SnapInDefinition(db, instance, feature, contest))
        return;
    // The slower way also works for uneven scales, because ShownPart supplies each part as it
    // appears in the drawing.
    ForEachPart(instance.SymList(),
                [&](const TGObject& part) { Ask(db, ShownPart(db, instance, part), feature, contest); });
}

bool HasVisibleMiddle(const TGObject& object)
{
    // Without this choice, OfferCentre would offer centers for objects whose middle users do not
    // see as a point, such as open polygons.
    return object.WhatObjInSet(T::oval, T::rOval, T::arc, T::rtArc, T::dimArc, T::rect, T::rtRect,
                               T::rrect) ||
           (object.ObjectType() == T::poly && object.Closed());
}

/// Leaves out arcs, since users who point beside an arc do not mean its center. The center of a door's arc,
/// for example, is at the corner of its wall.
std::optional<Circle> WholeCircleOf(const TGObject& object)
{
    return object.WhatObjInSet(T::oval, T::rOval) ? CircleOf(object) : std::nullopt;
}

// The other snaps use the member that was picked.

const TGObject* Address(const TGObject* object)
{
    return object;
}

const TGObject* Address(const TGObject& object)
{
    return &object;
}

/// `Object` is a pointer or a reference, as the slot of the method table requires.
template <auto slot, auto find, typename Object, typename... Arguments>
bool SnapToPickedMember(TGPtr<TGDB> db, Object object, Arguments... arguments)
{
    const TGObject* const container = Address(object);
    // As in SnapToXTNLGrp, the plug-in's own procedure takes precedence, and its answer is final.
    if (container->ObjectType() == T::xtnlGrp)
        if (const ExternalProcedure snap(container, slot); snap)
            return snap(db, object, arguments...);
    const TGObject member = PickedMember(db, *container);
    // Picking by a plug-in's own procedure does not tell the member.
    if (member.ObjectType() == container->ObjectType() || IsCover(member))
        return false;
    // The finders differ in their parameter type, so only the matching call may be compiled. The
    // member is a local copy and must not be kept beyond the call.
    if constexpr (std::is_pointer_v<Object>)
        return find(db, &member, arguments...);
    else
        return find(db, member, arguments...);
}

template <void (*snapTo)(const TGPtr<TGDB>&, const TGObject&, Feature, const SnapContest&)>
void Container(TGMethodTable& table)
{
    using Table = TGMethodTable;
    table.Snap = [](TGPtr<TGDB> db, short measure, TGPoint& target, TGPoint& out, const TGObject* object,
                    double& best, const TGRect& rect) {
        snapTo(db, *object, Feature::vertex, {measure, target, out, best, rect});
    };
    table.SurfaceSnap = [](TGPtr<TGDB> db, TGPoint& target, TGPoint& out, const TGObject* object,
                           double& best, const TGRect& rect) {
        // The surface slot has no measure. kMeasureBoth has to be filled in, because
        // SnapInDefinition would reject any other value and leave symbols to the slower search.
        snapTo(db, *object, Feature::surface, {kMeasureBoth, target, out, best, rect});
    };
    // The slot tells which procedure of a plug-in to look for, and the second argument is the
    // finder that is applied to the picked member in all other cases.
    table.CenterSnap = SnapToPickedMember<&Table::CenterSnap, CenterSnapObj>;
    table.EndPtSnap = SnapToPickedMember<&Table::EndPtSnap, FindEndPointSnap>;
    table.PercentSnap = SnapToPickedMember<&Table::PercentSnap, FindPercentSnap>;
    table.DistSnap = SnapToPickedMember<&Table::DistSnap, FindDistSnap>;
    table.OffsetSnap = SnapToPickedMember<&Table::OffsetSnap, FindOffsetSnap>;
}

const TGMethods groups({T::grp}, Container<SnapToGroup>);
const TGMethods externals({T::xtnlGrp}, Container<SnapToXTNLGrp>);
const TGMethods references({T::kRef}, Container<SnapToReference>);
const TGMethods symbols({T::user}, Container<SnapToUser>);

} // namespace

void OfferCentre(const TGPtr<TGDB>& db, const TGObject& object, const SnapContest& contest)
{
    switch (object.ObjectType()) {
    case T::grp:
        // Ask calls this function for each member, so centers are found through any depth of
        // nesting. Only the default case offers a point.
        return SnapToGroup(db, object, Feature::centre, contest);
    case T::xtnlGrp:
        return SnapToXTNLGrp(db, object, Feature::centre, contest);
    case T::kRef:
        return SnapToReference(db, object, Feature::centre, contest);
    case T::user:
        return SnapToUser(db, object, Feature::centre, contest);
    default:
        if (TGPoint centre; HasVisibleMiddle(object) && CenterSnapObj(db, &object, centre))
            contest.Offer(centre, TGSnapType::center);
    }
}

void AppendCircles(const TGPtr<TGDB>& db, const TGObject& object, const TGRect& rect,
                   std::vector<Circle>& circles)
{
    const auto appendAll = [&](const TGObjectList& members) {
        // The rectangle here only narrows the search. A circle near it is still left out if its
        // center is outside.
        for (const TGObject* member : ObjectsNear(db, members, rect))
            AppendCircles(db, *member, rect, circles);
    };
    if (object.WhatObjInSet(T::grp, T::xtnlGrp)) {
        appendAll(object.GroupList());
    } else if (object.ObjectType() == T::kRef) {
        std::ranges::for_each(ShownContent(db, object), appendAll);
    } else if (object.ObjectType() == T::user) {
        if (!ScalesEvenly(object))
            return; // its circles are ellipses
        const TGSymbolTransformer symbol(db, &object);
        ForEachPart(symbol.List(), [&](const TGObject& part) {
            if (part.ObjectType() == T::user) {
                // A nested symbol is first placed in the drawing and then examined by its own
                // call, which checks the combined scale again.
                AppendCircles(db, ShownPart(db, object, part), rect, circles);
            } else if (const auto circle = WholeCircleOf(part)) {
                // The definition is in other coordinates than the rectangle, so the center is
                // converted before it is compared. A radius of 3 at a scale of -2 becomes 6.
                const TGPoint centre = symbol.CTM().map(QPointF(circle->centre));
                if (rect.Contains(centre))
                    circles.push_back({centre, circle->radius * std::abs(object.SymHScale())});
            }
        });
    } else if (const auto circle = WholeCircleOf(object); circle && rect.Contains(circle->centre)) {
        // Circles are added to those the caller already has; the list is neither cleared nor
        // searched for duplicates.
        circles.push_back(*circle);
    }
}
