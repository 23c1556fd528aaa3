/*
 * Undo and redo leave the objects in their lists and flip their deleted flags, guided by the step
 * numbers that each object carries. DoListChange applies UndoListChange or RedoListChange to the
 * objects that a step touched, list by list, and then repaints the changed area once. Other
 * functions use the same numbers to find steps that can't be undone at the moment, because their
 * layer is hidden or gone. The rest prepares copies for a new step, takes objects out of the
 * history and adapts its upper end to the preference.
 */
#include "Tessagramdb/Lists/TGUndoListChanges.h"

#include "Tessagramdb/DB/ChangedArea.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBImpl.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Lists/TGObjectSequence.h"
#include "Tessagramdb/Object/FetchAhead.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <algorithm>
#include <ranges>

std::vector<TGObjectList> ListsWithUndo(const TGDB& db)
{
    std::vector<TGObjectList> lists;
    if (const auto layers = db.Layers())
        for (const auto& layer : *layers)
            lists.push_back(layer->LayerList());
    lists.push_back(db.GuideLineList());
    // Callers dereference Sequence() without a test, so null lists must not get through.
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

bool UndoListChange(TGObject& object, long step)
{
    // For an object created in step 4 and deleted in step 7, undoing 7 shows and selects it,
    // undoing 4 hides it, and any other step returns false.
    if (CreatedIn(object, step)) {
        object.SetDeleted(true);
    } else if (DeletedIn(object, step)) {
        object.SetDeleted(false);
        object.Select();
    } else {
        return false;
    }
    return true;
}

bool RedoListChange(TGObject& object, long step)
{
    if (CreatedIn(object, step)) {
        // Objects that the step also deleted, such as a copy replaced by a second edit, stay deleted.
        if (object.DeleteNum() == step)
            return false;
        // An object for which OnlyCopied() holds reappears unselected.
        object.SetSelected(!object.OnlyCopied());
        object.SetDeleted(false);
    } else if (DeletedIn(object, step)) {
        // A hidden object must not remain selected.
        object.Deselect();
        object.SetDeleted(true);
    } else {
        return false;
    }
    return true;
}

void DoListChange(TGPtr<TGDB> db, long step, ListChange change)
{
    // The change functions select what reappears. Clearing the selection first leaves just the
    // objects of this step selected.
    db->UnselectAll(false);
    ChangedArea changed(db->Zoom());
    for (const TGObjectList& list : ListsWithUndo(*db)) {
        const TGObjectSequence& sequence = *list.Sequence();
        const std::vector<unsigned long> places = sequence.TouchedIn(step);
        // A lazy view: it looks up the sequence at each access and refers to `places`, which must
        // outlive it.
        const auto touched =
            places | std::views::transform([&](unsigned long place) { return sequence[place]; });
        for (std::size_t k = 0; k < places.size(); ++k) {
            FetchAhead(touched, k);
            if (!change(*touched[k], step))
                continue;
            changed.Add(sequence, places[k]);
            if (!IsShown(*touched[k])) // otherwise commands would change invisible objects, too
                touched[k]->Deselect();
        }
        // The objects of a list share a layer, so the first one answers for all. This has to
        // follow the loop, which may have selected them.
        if (!places.empty() && LockedLayerOf(*touched.front()))
            for (TGObject* const object : touched)
                object->Deselect();
    }
    db->InvalDrawingRect(changed.Rect());
}

bool StepChangedTheirNumber(const TGDB& db, long step)
{
    long added = 0;
    // The sum runs over the lists before it is compared with 0, so an object that moved from one
    // layer to another, +1 and -1, does not count as a change in number.
    for (const TGObjectList& list : ListsWithUndo(db))
        added += list.Sequence()->AddedIn(step);
    return added != 0;
}

std::shared_ptr<TGLayer> HiddenLayerOfStep(TGPtr<TGDB> db, long step)
{
    TGLayerIterator hidden(db, false, InvisibleLayers);
    for (std::shared_ptr<TGLayer> layer; hidden.Next(layer);) {
        const TGObjectList list = layer->LayerList();
        // These lists don't come from ListsWithUndo, so they can be null here.
        if (!list)
            continue;
        for (const unsigned long index : list.Sequence()->TouchedIn(step))
            if (CreatedIn(list[index], step) || DeletedIn(list[index], step))
                return layer;
    }
    return nullptr;
}

namespace {

/// Whether the step created an object that it did not delete again.
bool MadeAnyIn(const TGObjectList& list, long step)
{
    // An object that the step also deleted leaves nothing behind that undo could remove.
    return std::ranges::any_of(list.Sequence()->TouchedIn(step), [&](unsigned long place) {
        return CreatedIn(list[place], step) && list[place].DeleteNum() != step;
    });
}

} // namespace

void NoteStepsOffGoneLayer(TGDB& db, const TGObjectList& gone)
{
    // If step 6 moved an object from this layer to another, it deleted the object here and created
    // one there, so 6 is noted. A step that also left a new object on this layer is not. Steps
    // above the current one are not examined.
    for (long step = db.FindFirstUndo() + 1; step <= db.UndoRec().current; ++step)
        if (gone.Sequence()->TouchedAnyIn(step) && !MadeAnyIn(gone, step) &&
            std::ranges::any_of(ListsWithUndo(db),
                                [step](const TGObjectList& list) { return MadeAnyIn(list, step); }))
            db.Impl()->stepsOffGoneLayers.insert(step);
}

bool StepNeedsGoneLayer(const TGDB& db, long step)
{
    // A noted step matters just as long as the remaining lists still have objects of it.
    return db.Impl()->stepsOffGoneLayers.contains(step) && StepTouchedAny(db, step);
}

// Undo copies

void SetUndoOne(TGPtr<TGDB> db, TGObjectSpec object)
{
    // An invalid spec makes no copy. For a valid one the index is not negative, so the cast keeps
    // its value.
    if (object.Valid())
        object.List().MakeUndoCopies(db, {(unsigned long)object.Index()});
}

void DuplicateUndoUsingFilter(TGPtr<TGDB> db, TGObjectList list, TGObjectTest test)
{
    // The places are collected before the copies are made, so that the iterator does not walk a
    // list that is changing.
    std::vector<unsigned long> places;
    TGListIterator objects(list, false, test);
    while (objects.Next()) {
        const auto place = (unsigned long)objects.Spec().Index();
        if (!(list.Sequence()->Flags()[place] & TGObject::kDeleted)) // its copy would not be deleted
            places.push_back(place);
    }
    list.MakeUndoCopies(db, places);
}

void SetTextUndo(TGPtr<TGDB> db)
{
    db->SetFilteredUndo(&TGObject::SelectedTextTest, RequestedLayers);
}

// The end of the history

void ResetUndos(TGObjectSpec spec)
{
    TGObject& object = spec;
    // Members have numbers of their own, and groups can be nested, hence the recursion.
    if (object.WhatObjInSet(TGObjectType::grp, TGObjectType::xtnlGrp)) {
        const TGObjectList members = object.GroupList();
        for (unsigned long index = 0; index < members.size(); ++index)
            ResetUndos(TGObjectSpec(index, members));
    }
    // Steps from 1 upward match neither number, so undo and redo pass the object over.
    object.SetNumbers(0, -1);
}

void AdjustUndoNums(TGPtr<TGDB> db, long previousMaximum)
{
    const long maximum = TGUserDefaults::MaxUndos();
    const long more = maximum - previousMaximum;
    TGUndoRecord& undo = db->UndoRec();
    // Raising the maximum from 20 to 50 moves a top of 30 to 60. Lowering it from 50 to 20 with
    // top 60 and current step 35 gives 35 < 40, so the top falls to 30, or to the current or last
    // step if that is higher. With current step 45, the top stays at 60.
    if (more > 0 || undo.current < undo.top - maximum)
        undo.top = std::max({undo.top + more, undo.current, db->FindLastUndo()}); // no step is higher
}
