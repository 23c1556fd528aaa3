/*
 * Finds the shape under a point, looking through groups, symbols and references to the member that
 * was hit. A pick leaves its details in globals such as gCurSelSpec and gCurrentPickedObject, so
 * PickedMember must read them before the next pick. The searches by kind narrow gSelDiscrim while
 * they pick, and go through the members of a group themselves if the shape that was hit is of
 * another kind.
 */
#include "Tessagramdb/Selection/PickedShape.h"

#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/TGSymbols.h"
#include "Tessagramdb/Selection/TGPicking.h"

#include <QScopedValueRollback>

using T = TGObjectType;

TGObject PickedShape(TGPtr<TGDB> db, const TGObject& picked)
{
    return picked.WhatObjInSet(T::grp, T::user, T::kRef) ? PickedMember(db, picked) : picked.Copy();
}

TGObject PickedMember(TGPtr<TGDB> db, const TGObject& picked)
{
    // The innermost object that was hit can be a symbol within a group.
    const TGObject& innermost =
        picked.ObjectType() != T::user && gCurSelSpec ? static_cast<TGObject&>(gCurSelSpec) : picked;
    // Only a symbol needs a further search for the member inside it. For other objects the pick
    // has already stored the member.
    if (innermost.ObjectType() != T::user)
        return gCurrentPickedObject.Copy();
    TGObject member;
    GetSelUserObject(db, innermost, member);
    return member;
}

bool PickObjectToSnapTo(TGPtr<TGDB> db, const TGPoint& point, TGObjectSpec& picked)
{
    return (db->SnapAllVisibleLayers() && PickOnLayers(db, point, SnappableLayers, picked)) ||
           PickObject(db, point, picked);
}

TGObject PickShapeToSnapTo(TGPtr<TGDB> db, const TGPoint& point)
{
    TGObjectSpec picked;
    return PickObjectToSnapTo(db, point, picked) ? PickedShape(db, picked) : TGObject();
}

namespace {

/// Returns the frontmost member of a group that the point hits and that is one of these kinds. Members of
/// other kinds do not hide it.
TGObject MemberOfKind(TGPtr<TGDB> db, const TGPoint& point, const TGObject& group,
                      const std::vector<TGObjectType>& kinds)
{
    if (group.ObjectType() != T::grp)
        return {};
    for (TGListIterator members(group.GroupList(), false, &TGObject::VisibleObjectTest); members.Prev();) {
        const TGObject& member = *members.Object();
        // The member's own kind is tested before its contents. The recursion below returns an
        // empty object for anything but a plain group, so it needs no test of its own.
        if (std::ranges::count(kinds, member.ObjectType()) && ObjectPick(db, point, &member))
            return member.Copy();
        if (const TGObject inner = MemberOfKind(db, point, member, kinds); inner.NotEmptyObject())
            return inner;
    }
    return {};
}

TGObject ShapeOfKind(TGPtr<TGDB> db, const TGPoint& point, const std::vector<TGObjectType>& kinds,
                     bool (*pick)(TGPtr<TGDB>, const TGPoint&, TGObjectSpec&))
{
    SelDiscrimT allowed = discrimAllOff;
    allowed.Add(kinds);
    // Groups and symbols must be allowed as well, or shapes inside them could not be reached.
    allowed.Add({T::grp, T::user});
    // Restores the global filter on each return, including a kind that the pick function adds on
    // its way.
    const QScopedValueRollback only(gSelDiscrim, allowed);
    TGObjectSpec picked;
    if (!pick(db, point, picked))
        return {};
    const TGObject shape = PickedShape(db, picked);
    // If lines are wanted and the pick hit a polygon in a group, the group is searched again for a
    // line at the same point. For a symbol this second search finds nothing.
    return std::ranges::count(kinds, shape.ObjectType()) ? shape : MemberOfKind(db, point, picked, kinds);
}

bool SurroundsAsKind(TGPtr<TGDB> db, const TGPoint& point, const TGObject& object,
                     const std::vector<TGObjectType>& kinds)
{
    if (object.ObjectType() == T::grp)
        return std::ranges::any_of(object.GroupList(), [&](const TGObject& member) {
            return member.VisibleObjectTest() && SurroundsAsKind(db, point, member, kinds);
        });
    if (!std::ranges::count(kinds, object.ObjectType()))
        return false;
    // The fill goes to a copy, so the drawing keeps its pattern while a point within the outline
    // can count as a hit.
    TGObject filled = object.Copy();
    filled.SetFillPattern(kBlackPat());
    return ObjectPick(db, point, &filled);
}

} // namespace

TGObject PickShapeOfKind(TGPtr<TGDB> db, const TGPoint& point, const std::vector<TGObjectType>& kinds)
{
    return ShapeOfKind(db, point, kinds, [](TGPtr<TGDB> in, const TGPoint& at, TGObjectSpec& picked) {
        return PickObject(in, at, picked);
    });
}

TGObject PickShapeOfKindToSnapTo(TGPtr<TGDB> db, const TGPoint& point, const std::vector<TGObjectType>& kinds)
{
    return ShapeOfKind(db, point, kinds, [](TGPtr<TGDB> in, const TGPoint& at, TGObjectSpec& picked) {
        if (PickObjectToSnapTo(in, at, picked))
            return true;
        // The added kind stays in the filter until ShapeOfKind restores it, so it also applies to
        // the rest of that search.
        gSelDiscrim.Add(T::kRef); // last, since a reference often covers the whole sheet
        return PickObjectToSnapTo(in, at, picked);
    });
}

bool LiesInShapeOfKind(TGPtr<TGDB> db, const TGPoint& point, const std::vector<TGObjectType>& kinds)
{
    TGObjectIterator objects(db, false, &TGObject::VisibleObjectTest, RequestedLayers);
    // A rectangle with both corners at the point limits the search to objects around it. Any match
    // will do, so the order does not matter.
    for (objects.Within(TGRect(point, point)); objects.Next();)
        if (SurroundsAsKind(db, point, *objects.Object(), kinds))
            return true;
    return false;
}
