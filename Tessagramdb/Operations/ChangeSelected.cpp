/*
 * Applies a change to all objects that pass a test, layer by layer. The public functions differ in
 * the test, the permission and who opens the undo step, and share ChangeEach for the work. On each
 * layer, undo copies come first, then the changes under that layer's scale.
 */
#include "Tessagramdb/Operations/ChangeSelected.h"

#include "BMUtilities/SystemExtensions.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGGesture.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

/// Makes undo copies, except of objects that the current step has already created or copied.
template <typename Test>
void RecordInStep(const TGPtr<TGDB>& db, TGObjectList list, Test which)
{
    // Objects created in this step carry its number and are skipped.
    const long step = db->UndoRec().current;
    // The places are collected first, so the walk through the list is over before MakeUndoCopies
    // works on it.
    std::vector<unsigned long> places;
    for (TGListIterator objects(list, false, which); objects.Next();)
        if (!objects.Object()->Deleted() && objects.Object()->CreateNum() != step)
            places.push_back((unsigned long)objects.Spec().Index());
    list.MakeUndoCopies(db, places);
}

/// Returns whether there was any such object.
template <typename Test>
bool ChangeEach(const TGPtr<TGDB>& db, Test which, const ObjectChange& change)
{
    bool any = false;
    TGObjectList list(nullptr);
    for (TGLayerIterator layers(db, false, RequestedLayers); layers.Next(list);) {
        // Must precede the changes, or the copies would hold the new state.
        RecordInStep(db, list, which);
        const StLayerOfList layer(db, list);
        for (TGListIterator objects(list, false, which); objects.Next(); any = true) {
            change(objects.Spec());
            objects.Object()->SetChanged();
        }
    }
    return any;
}

template <typename Test>
bool ChangeInOneStep(const TGPtr<TGDB>& db, Test which, const std::function<bool()>& mayChange,
                     const ObjectChange& change)
{
    const TGGesture step(db);
    {
        const StWholeDimensions both(db);
        if (!mayChange())
            return false;
        // Marks the old area while the objects still have their old shape; ShowNewSelection
        // follows after the change.
        db->InvalSelection();
        if (!ChangeEach(db, which, change))
            return false;
    }
    // Runs after the block has ended the life of `both`, so the dual dimensions are no longer held
    // together.
    PartSelectedValues(db);
    ShowNewSelection(db);
    return true;
}

} // namespace

bool ChangeSelected(TGPtr<TGDB> db, const ObjectChange& change)
{
    if (!db || db->CountSelected() == 0) {
        BMU::TGSysBeep();
        return false;
    }
    const auto mayChange = [db] { return db->UnlockedOrModifyPermissionGranted(); };
    return ChangeInOneStep(db, &TGObject::SelectedObjectTest, mayChange, change);
}

bool ChangeSelected(TGPtr<TGDB> db, TGObjectTestFunction which, const ObjectChange& change)
{
    return ChangeInOneStep(
        db, which, [] { return true; }, change);
}

void ChangeSelectedInStep(TGPtr<TGDB> db, const ObjectChange& change)
{
    {
        const StWholeDimensions both(db);
        ChangeEach(db, &TGObject::SelectedObjectTest, change);
    }
    PartSelectedValues(db);
}
