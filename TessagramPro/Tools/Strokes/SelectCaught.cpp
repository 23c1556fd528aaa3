/*
 * Applies a set of caught objects to the selection and previews the outcome. SelectCaught changes
 * the selection, and ShowNextSelection draws what it would do for the same objects and mode, so
 * the two must stay in step. SelectionKeeper uses SelectedObjectsOf and SelectCaught to save a
 * selection and put it back.
 */
#include "TessagramPro/Tools/Strokes/SelectCaught.h"

#include "TessagramPro/Operations/FernSelection.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>

bool SelectableObjects(const TGObject* object)
{
    return AllVisNonRefObjs(object) && object->CanSelect();
}

CaughtObjects SelectedObjectsOf(TGPtr<TGDB> db)
{
    CaughtObjects selected;
    for (TGObjectIterator objects(db, false, &TGObject::SelectedObjectTest, VisibleLayers); objects.Next();)
        selected.push_back(objects.Spec());
    return selected;
}

void SelectCaught(TGPtr<TGDB> db, const CaughtObjects& objects, SelectBy how)
{
    // Deselecting has to come first, or it would undo the loop below.
    if (how == SelectBy::replacing)
        db->UnselectAll();
    for (const TGObjectSpec& object : objects) {
        // Only toggling can give false here, for an object that is selected already. An object
        // listed twice would be flipped back.
        object->SetSelected(how != SelectBy::toggling || !object->Selected());
        db->InvalObject(object);
    }
    db->InvalSelectionInfo();
}

void ShowNextSelection(TGPtr<TGDB> db, TGStrokeworks* env, const CaughtObjects& objects, SelectBy how)
{
    if (how != SelectBy::toggling)
        return ShowCaught(db, env, objects);
    // Toggling deselects the selected objects and selects the rest, so the two groups are drawn
    // differently.
    CaughtObjects dropped, added;
    std::ranges::partition_copy(objects, std::back_inserter(dropped), std::back_inserter(added),
                                [](const TGObjectSpec& object) { return object->Selected(); });
    // Objects that stay selected already show their handles.
    Draw(db, env, ShownOf(dropped), kUnHiliteDraw, false);
    ShowCaught(db, env, added);
}

void SetSelectingCursor(const QCursor& own)
{
    const ModKeys keys = GetModKeys();
    // The combinations with both Option and Command set no cursor at all here.
    if (keys == kShiftCommand || keys == kShiftOption)
        SetFallOutCursor(own);
    else if (keys != kOptionCommand && keys != kShiftOptionCommand)
        Platform::SetCursor(own);
}

SelectionKeeper::SelectionKeeper(TGPtr<TGDB> db) : mDB(db), mSelected(SelectedObjectsOf(db)) {}

SelectionKeeper::~SelectionKeeper()
{
    // KeepNewOne clears mDB, which turns this into a no-op.
    if (mDB)
        SelectCaught(mDB, mSelected, SelectBy::replacing);
}
