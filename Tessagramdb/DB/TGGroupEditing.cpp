/*
 * Groups and ungroups by inserting copies and virtually deleting the originals within the same
 * undo step. It also records on an object which group it was opened from, as an item in its object
 * data; an object without that item belongs to no open group.
 */
#include "Tessagramdb/DB/TGGroupEditing.h"

#include "BMUtilities/FourCharCode.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Files/TGCollection.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>
#include <cstring>

using T = TGObjectType;

// Grouping

void GroupSelectedList(TGObjectList list, bool& grouped)
{
    // The list is only changed after the walk has ended, so the iterator never meets the group or
    // the copies.
    std::vector<TGObject*> members;
    TGObjectSpec frontmost;
    TGListIterator selected(list, false, &TGObject::SelectedObjectTest);
    while (selected.Next()) {
        // These types stay out of the group. If nothing else is selected, the function returns
        // without touching `grouped`.
        if (selected.Object()->WhatObjInSet(T::subscriber, T::publisher, T::kRef)) {
            selected.Object()->Deselect();
            continue;
        }
        members.push_back(selected.Object());
        // Overwritten by each member, so the last one the walk finds remains.
        frontmost = selected.Spec();
    }
    if (members.empty())
        return;

    const TGPtr<TGDB> db = list.Owner().drawing;
    TGObject group(T::grp);
    TGObjectList copies = group.GroupList();
    copies.InsertCopies(db, std::vector<unsigned long>(members.size(), 0), members);
    // Only the group as a whole is to be selected, not what it contains.
    for (TGObject& member : copies)
        member.Deselect();
    group.Select();
    for (TGObject* member : members)
        member->VirtualDelete(db);
    // The index is asked for only now, since a spec follows entries that moved in the meantime.
    list.Insert(db, (unsigned long)frontmost.Index(), group);
    grouped = true;
}

void UngroupGroup(unsigned long index, TGObjectList list)
{
    TGObject& group = list[index];
    // If the group has such an outline, it is the first entry and is left behind. Otherwise the
    // pointer is null and matches no member.
    const TGObject* const unseen = HasUnseenOutline(group) ? &group.GroupList()[0] : nullptr;
    std::vector<TGObject*> members;
    for (TGObject& member : group.GroupList())
        if (&member != unseen && member.NotEmptyObject() && !member.Placeholder() && !member.Deleted())
            members.push_back(&member);

    const TGPtr<TGDB> db = list.Owner().drawing;
    // All copies go in at the group's own index. With the group at 5 and three members, they take
    // 5, 6 and 7, in the members' order. `group` refers to the object, not to its index, so it can
    // still be deleted afterwards.
    list.InsertCopies(db, std::vector<unsigned long>(members.size(), index), members);
    for (unsigned long k = 0; k < members.size(); ++k)
        list[index + k].Select();
    group.VirtualDelete(db);
}

// Open groups

namespace {

constexpr unsigned kOwnTag = FourCharCode("*Tgm");
constexpr int kOpenGroupItem = int(FourCharCode("GRPE"));

} // namespace

std::optional<TGUUID> OpenGroupOf(const TGObject& object)
{
    const std::shared_ptr<TGCollection> data = object.ObjectData();
    if (!data)
        return std::nullopt;
    TGUUID group = TGUUID::Zero();
    const QByteArray bytes = data->GetItem(kOwnTag, kOpenGroupItem);
    // An array of any other length counts as no group, which also keeps the copy below within its
    // bytes.
    if (bytes.size() != sizeof group)
        return std::nullopt;
    std::memcpy(static_cast<void*>(&group), bytes.constData(), sizeof group);
    return group;
}

void SetOpenGroup(TGObject& object, const std::optional<TGUUID>& group)
{
    if (group == OpenGroupOf(object))
        return;
    // Copies of an object share their object data, but only this object must change.
    const std::shared_ptr<TGCollection> shared = object.ObjectData();
    const auto own = shared ? std::make_shared<TGCollection>(*shared) : std::make_shared<TGCollection>();
    if (group)
        own->AddItem(kOwnTag, kOpenGroupItem, sizeof *group, &*group);
    else
        own->RemoveItem(kOwnTag, kOpenGroupItem);
    // A collection without items is stored as null, so that leaving a group leaves no empty data
    // behind.
    object.SetObjectData(own->CountItems() > 0 ? own : nullptr);
}
