/*
 * Undoes and redoes changes to a drawing's lists by switching the deleted marks of objects.
 * Objects know the steps that created and deleted them. DoListChange() gathers the entries that a
 * step touched and hands them to UndoListChange() or RedoListChange(), which compare these numbers
 * with the step. Both read the step from the undo record, so the record must still have its old
 * position while they run.
 */
#include "Tessagramdb/DB/TGUndoListChanges.h"

#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGObjectSequence.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <algorithm>

std::vector<TGObjectList> ListsWithUndo(const TGDB& db)
{
    std::vector<TGObjectList> lists;
    if (const auto layers = db.Layers())
        for (const auto& layer : *layers)
            lists.push_back(layer->LayerList());
    lists.push_back(db.GuideLineList());
    // Dropped here, so that DoListChange() can ask each list for its sequence unchecked.
    std::erase_if(lists, [](const TGObjectList& list) { return !list; });
    return lists;
}

namespace {

bool CreatedIn(const TGObject& object, long step)
{
    return object.CreateNum() == step;
}

/// An object that was created and deleted in the same step counts as created in it.
bool DeletedIn(const TGObject& object, long step)
{
    return object.DeleteNum() == step && object.CreateNum() < step;
}

} // namespace

void UndoListChange(TGPtr<TGDB> db, const TGObjectSpec& spec, TGRect& changed)
{
    // If step 7 replaced one object by another, the first has the delete number 7 and the second
    // the create number 7. Undoing it brings back the first and hides the second.
    const long step = db->UndoRec().current;
    TGObject& object = spec;
    if (CreatedIn(object, step)) {
        object.SetDeleted(true);
    } else if (DeletedIn(object, step)) {
        object.SetDeleted(false);
        object.Select();
    } else {
        return;
    }
    changed |= object.PixelBounds(db->Zoom());
}

void RedoListChange(TGPtr<TGDB> db, const TGObjectSpec& spec, TGRect& changed)
{
    // The step to redo lies just above the current one: if current is 6, step 7 is redone.
    const long step = db->UndoRec().current + 1;
    TGObject& object = spec;
    if (CreatedIn(object, step)) {
        // What the step also deleted, say a copy that a second edit replaced, stays deleted.
        if (object.DeleteNum() == step)
            return;
        object.Select();
        object.SetDeleted(false);
    } else if (DeletedIn(object, step)) {
        object.Deselect();
        object.SetDeleted(true);
    } else {
        return;
    }
    changed |= object.PixelBounds(db->Zoom());
}

void DoListChange(TGPtr<TGDB> db, ListChange change)
{
    // Clears the old selection, so that the objects brought back by the step stand out as the new
    // one.
    db->UnselectAll(false);
    TGRect changed;
    const long step = db->UndoRec().current + (change == RedoListChange ? 1 : 0);
    for (const TGObjectList& list : ListsWithUndo(*db)) {
        // Kept in a local vector, because it is walked a second time after the changes.
        const std::vector<unsigned long> touched = list.Sequence()->TouchedIn(step);
        TGObjectSpec object(0, list);
        for (const unsigned long index : touched) {
            object.Index() = long(index);
            change(db, object, changed);
        }
        // The first touched entry answers for the whole list. Objects that the change has just
        // selected must not stay selected on a locked layer.
        if (!touched.empty() && LockedLayerOf(list[touched.front()]))
            for (const unsigned long index : touched)
                list[index].Deselect();
    }
    db->InvalDrawingRect(changed);
}

bool UndoVisible(TGPtr<TGDB> db, long step)
{
    // Only the invisible layers matter: one object that the step created or deleted there is
    // enough for the answer false.
    TGLayerIterator hidden(db, false, InvisibleLayers);
    for (TGObjectList list; hidden.Next(list);) {
        if (!list)
            continue;
        for (const unsigned long index : list.Sequence()->TouchedIn(step))
            if (CreatedIn(list[index], step) || DeletedIn(list[index], step))
                return false;
    }
    return true;
}

// Undo copies

void SetUndoOne(TGPtr<TGDB> db, TGObjectSpec object)
{
    if (object.Valid())
        object.List().MakeUndoCopies(db, {(unsigned long)object.Index()});
}

void DuplicateUndoUsingFilter(TGPtr<TGDB> db, TGObjectList list, TGObjectTest test)
{
    // The places are gathered first, so that the iterator has finished before the copies are made.
    std::vector<unsigned long> places;
    TGListIterator objects(list, false, test);
    while (objects.Next()) {
        const auto place = (unsigned long)objects.Spec().Index();
        if (!(list.Sequence()->Flags()[place] & TGObject::kDeleted)) // its copy would be alive
            places.push_back(place);
    }
    list.MakeUndoCopies(db, places);
}

void SetTextUndo(TGPtr<TGDB> db)
{
    db->SetFilteredUndo(&TGObject::SelectedTextTest, RequestedLayers);
}

// The history's end

void ResetUndos(TGObjectSpec spec)
{
    TGObject& object = spec;
    if (object.WhatObjInSet(TGObjectType::grp, TGObjectType::xtnlGrp)) {
        const TGObjectList members = object.GroupList();
        for (unsigned long index = 0; index < members.size(); ++index)
            ResetUndos(TGObjectSpec(index, members));
    }
    // Neither number matches a step from 1 upwards, so undo and redo pass the object by. Members
    // of groups were reset above.
    object.SetNumbers(0, -1);
}

void AdjustUndoNums(TGPtr<TGDB> db, long previousMaximum)
{
    const long maximum = TGUserDefaults::MaxUndos();
    const long more = maximum - previousMaximum;
    TGUndoRecord& undo = db->UndoRec();
    // Raising the maximum from 10 to 15 moves a top of 12 to 17. Lowering it from 20 to 10 with
    // top 20 changes nothing at current 15, but at current 5 top falls to 10, or less far if a
    // later step exists.
    if (more > 0 || undo.current < undo.top - maximum)
        undo.top = std::max({undo.top + more, undo.current, db->FindLastUndo()}); // no step lies above it
}
