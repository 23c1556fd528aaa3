/*
 * Deletes objects or moves them to another list, as one undo step. Both functions return early for
 * no objects, so that no empty step is created, and call SetUndo before the first change. A move
 * inserts copies, deletes the sources and then adapts the copies to their new list.
 */
#include "TessagramPro/Operations/RemoveObjects.h"

#include "TessagramPro/Operations/CommitObjects.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

std::vector<TGObject*> Entries(const std::vector<TGObjectSpec>& objects)
{
    std::vector<TGObject*> entries;
    for (const TGObjectSpec& object : objects)
        entries.push_back(&object.List()[object.Index()]);
    return entries;
}

void Delete(TGPtr<TGDB> db, const std::vector<TGObject*>& entries)
{
    for (TGObject* const entry : entries) {
        db->InvalObject(entry);
        entry->VirtualDelete(db);
    }
    db->InvalSelectionInfo();
}

} // namespace

void DeleteObjects(TGPtr<TGDB> db, const std::vector<TGObjectSpec>& objects)
{
    if (objects.empty())
        return;
    db->SetUndo();
    Delete(db, Entries(objects));
}

void MoveToList(TGPtr<TGDB> db, const std::vector<TGObjectSpec>& objects, TGObjectList list,
                const std::function<void(TGObject&)>& change)
{
    if (objects.empty())
        return;
    db->SetUndo();
    const std::vector<TGObject*> sources = Entries(objects);
    const unsigned long first = list.size();
    // All copies get the old size as their position and so follow each other at the end: with 5
    // entries before, three objects become 5, 6 and 7, which the loop below relies on.
    list.InsertCopies(db, std::vector(sources.size(), first), sources);
    Delete(db, sources);

    bool lengthsChange = false;
    const StLayerOfList layer(db, list);
    for (size_t k = 0; k < objects.size(); ++k) {
        TGObject& moved = list[first + k];
        const TGObjectList& before = objects[k].List();
        RemeasureDimensions(moved, before, list);
        // The operator does not short-circuit, so each object is checked.
        lengthsChange |=
            LengthsChange(moved, db->EffectiveScaleForList(before), db->EffectiveScaleForList(list));
        // Runs before the object is selected and invalidated, so that its final state is drawn.
        if (change)
            change(moved);
        SelectCheckInval(db, &moved);
    }
    SayUntilNextPress(kLengthsHaveChanged, lengthsChange);
}
