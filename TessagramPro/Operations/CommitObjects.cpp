/*
 * Stores finished objects in the drawing's lists, and keeps their bounds, selection and repainting
 * in step with that. SetTheObject and the functions that fill a given list run CheckObjectBounds
 * before they store an object, so that a group arrives with its members selected and measured.
 * PlaceDrawnObjects opens an undo step itself, whereas the others leave that to the caller.
 */
#include "TessagramPro/Operations/CommitObjects.h"

#include "TessagramPro/Geometry/ObjectKinds.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGGroupEditing.h"
#include "Tessagramdb/DB/TGProcedural.h"
#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/StoreObjects.h"

namespace {

// An object without members gives a list made from a null pointer, so that callers can loop over
// the result without testing the kind.
TGObjectList MembersOf(const TGObject& object)
{
    return HasMembers(object) ? object.GroupList() : TGObjectList(nullptr);
}

// Works from the innermost members outward, because a group's bounds depend on theirs. The results
// of Bounds() and Extents() are dropped, as the calls are made only to recalculate them after
// SetChanged().
void Refresh(TGObject& object)
{
    for (TGObject& member : MembersOf(object))
        Refresh(member);
    object.SetChanged();
    object.Bounds();
    object.Extents();
}

/// A group counts as filled if one of its visible members is.
bool IsFilled(const TGObject& object)
{
    // Hidden members are skipped at each level of nesting, and a group without members counts as
    // not filled.
    const auto isSeenAndFilled = [](const TGObject& member) {
        return member.VisibleObjectTest() && IsFilled(member);
    };
    return HasMembers(object) ? std::ranges::any_of(object.GroupList(), isSeenAndFilled) : object.Filled();
}

} // namespace

void SetTheObject(TGPtr<TGDB> db, TGObject object)
{
    CheckObjectBounds(object);
    SetObject(db, object);
}

bool PlaceDrawnObject(TGPtr<TGDB> db, const TGObject& object, bool selectionIsCleared)
{
    return PlaceDrawnObjects(db, {object}, selectionIsCleared);
}

bool PlaceDrawnObjects(TGPtr<TGDB> db, const std::vector<TGObject>& objects, bool selectionIsCleared)
{
    // Objects that are too small to see are drawn by mistake, unless they are parts of something larger.
    if (std::ranges::all_of(objects,
                            [&db](const TGObject& object) { return EmptyObject(object, db->Zoom()); })) {
        // An empty vector also gets here, since all_of is true for it. The loop stops at the first
        // object for which SayIfFlat returns true, so that several flat ones do not each cause a
        // message.
        for (const TGObject& object : objects)
            if (SayIfFlat(object))
                break;
        return false;
    }
    if (!selectionIsCleared)
        db->UnselectAll();
    db->SetUndo();
    // One object of visible size brings the whole set here, so tiny ones are stored with it. This
    // test does not depend on the zoom.
    for (const TGObject& object : objects)
        if (object.NotEmptyObject())
            SetTheObject(db, object.Copy());
    return true;
}

void SetObjectInList(TGObject object, TGPtr<TGDB> db, TGObjectList list)
{
    CheckObjectBounds(object);
    SetObject(db, list, object);
}

void InsertBeside(const TGObject& source, const TGObject& object, TGPtr<TGDB> db, TGObjectList list,
                  unsigned long place)
{
    // The open group and the selection must be set on the object in the list, which Insert
    // returns, and not on the parameter.
    TGObject* const inserted = list.Insert(db, place, object);
    SetOpenGroup(*inserted, OpenGroupOf(source));
    SelectCheckInval(db, inserted);
}

void SetObjectsInOutline(const std::vector<TGObject>& objects, TGPtr<TGDB> db, TGObjectList list,
                         const TGObjectSpec& outline)
{
    if (!outline || outline.List() != list) {
        for (const TGObject& object : objects)
            SetObjectInList(object, db, list);
        return;
    }
    const TGObject& source = *outline;
    // Higher places lie further in front. With a filled outline at 4 and brickwork at 5 and 6, the
    // objects start at 7. With an unfilled one they start at 4, and push the outline forward.
    auto place = (unsigned long)outline.Index();
    if (IsFilled(source))
        do // in front of brickwork that is already there
            ++place;
        while (place < list.size() && IsBrickwork(list[place]));
    for (TGObject object : objects) {
        CheckObjectBounds(object);
        InsertBeside(source, object, db, list, place++);
    }
}

void InsertBeforeObjS(const TGObject& object, const TGObjectSpec& place)
{
    InsertObj(object, place);
}

void CheckObjectBounds(const TGObjectSpec& object)
{
    // Skips the TGObject& overload, so the selection of members stays as it is.
    Refresh(object);
}

void CheckObjectBounds(TGObject& object)
{
    for (TGObject& member : MembersOf(object))
        member.Select();
    Refresh(object);
}

void CheckObjectBounds(TGObject* object)
{
    if (object)
        CheckObjectBounds(*object);
}

void SelectCheckInval(TGPtr<TGDB> db, TGObject* object)
{
    if (!object)
        return;
    object->Select();
    object->SetChanged();
    object->Bounds();
    db->InvalObject(object);
    db->InvalSelectionInfo();
}

void CheckInvalNoSelect(TGPtr<TGDB> db, TGObject* object)
{
    // The object itself is not selected, but the direct members of a group are.
    CheckObjectBounds(object);
    if (object)
        db->InvalObject(object);
}

void ForceRedraw(TGPtr<TGDB> db)
{
    db->RedrawNow();
}
