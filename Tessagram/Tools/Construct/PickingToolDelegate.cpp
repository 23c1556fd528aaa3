/*
 * Routes the drawing phases of a tool to three virtual methods and supplies the helpers that its
 * derived tools share. createObjects() hands the caller whatever the method for the current phase
 * returns, and an empty list for a cancellation. Derived tools look up objects with pick(), show
 * them with highlighted() or showPoints(), and call mayChange() before they edit. That call can
 * ask the user something, so the entry may be over when it returns; a tool that gets false ends
 * with giveUp().
 */
#include "Tessagram/Tools/Construct/PickingToolDelegate.h"

#include "BMUtilities/SystemExtensions.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/ConstructionItems.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"

#include <algorithm>

SelDiscrimT Kinds(const std::vector<TGObjectType>& kinds)
{
    SelDiscrimT set = discrimAllOff;
    set.Add(kinds);
    return set;
}

SelDiscrimT AllKindsBut(const std::vector<TGObjectType>& kinds)
{
    SelDiscrimT set = discrimAllOn;
    set.Remove(kinds);
    return set;
}

TGObjectSpec MeasuredObject(TGPtr<TGDB> db, const std::vector<TGObjectSpec>& objects)
{
    if (objects.empty())
        return {};
    // The projection compares the list of each object with the current one, so the first match in
    // the given order wins.
    const auto here =
        std::ranges::find(objects, db->CurrentList(), [](auto& object) { return object.List(); });
    return here == objects.end() ? objects.front() : *here;
}

TGObjectList PickingToolDelegate::createObjects(TGDrawingPhase phase)
{
    switch (phase) {
    case TGDrawingPhase::beforeEditing:
        return createObjectsForPreEdit();
    case TGDrawingPhase::tracking:
        return createObjectsForTracking();
    case TGDrawingPhase::insertion:
        return createObjectsForInsertion();
    case TGDrawingPhase::cancellation:
        break;
    }
    return {};
}

Pick PickingToolDelegate::pick(size_t index, SelDiscrimT kinds) const
{
    // The place of the pointer is tried before the snapped one, so an object right under the
    // pointer wins over one that only snapping reaches.
    const auto [pointer, snapped] = pickPlaces(index);
    Pick hit{.at = pointer};
    if (PickObject(db(), pointer, hit.object, hit.inner, kinds))
        return hit;
    hit.at = snapped;
    // Equal places are not searched twice. A miss returns a new Pick, so nothing that the searches
    // wrote into hit gets out.
    return snapped != pointer && PickObject(db(), snapped, hit.object, hit.inner, kinds) ? hit : Pick();
}

TGObjectList PickingToolDelegate::highlighted(std::initializer_list<TGObjectSpec> objects) const
{
    TGObjectList list;
    for (const TGObjectSpec& object : objects) {
        if (object)
            list.Append(db(), object->CopyWithTrackingAttributes(db()->Zoom()));
    }
    return list;
}

void PickingToolDelegate::showPoints(const std::vector<TGPoint>& points) const
{
    for (const TGPoint& point : points)
        tool()->addConstructionItem(TGConstructionPoint(point));
}

bool PickingToolDelegate::mayChange(const std::vector<TGObjectSpec>& objects) const
{
    const auto isLocked = [](const TGObjectSpec& object) { return object && object->Locked(); };
    // The entry may have ended while the user was asked.
    if (!LayersUnlockedOrPermissionGranted(objects) || !tool()->inEditingSession())
        return false;
    // Nothing has been modified up to here, so a refusal at either question leaves the objects as
    // they were.
    if (std::ranges::none_of(objects, isLocked))
        return true;
    if (!OKToUnlock() || !tool()->inEditingSession())
        return false;
    for (const TGObjectSpec& object : objects) {
        // Tools that change members of a group copy and unlock the group themselves, since specs of members
        // don't follow the copy.
        if (!isLocked(object) || object->WhatObjInSet(TGObjectType::grp, TGObjectType::xtnlGrp))
            continue;
        // The undo copy has to come before the unlocking, or Undo could not bring the lock back.
        SetUndoOne(db(), object);
        object->SetLocked(false);
    }
    return true;
}

TGObjectList PickingToolDelegate::giveUp() const
{
    // The session may already have ended during a question to the user, and then there is nothing
    // to cancel.
    if (tool()->inEditingSession())
        tool()->cancelEditing();
    return {};
}

TGObjectList PickingToolDelegate::giveUpWithBeep() const
{
    BMU::TGSysBeep();
    return giveUp();
}
