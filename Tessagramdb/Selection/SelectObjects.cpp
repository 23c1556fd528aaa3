/*
 * Sets and clears the selection flags of objects, one at a time or by rectangle. The functions
 * that take an index all go through SetSelect. SelectRect does not read the current mode, so its
 * caller has to pass the type.
 */
#include "Tessagramdb/Selection/SelectObjects.h"

#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/TGObject.h"

SelectionType gCurSelMode = SelectionType::enclosed;

void SetSelectMode(SelectionType mode)
{
    gCurSelMode = mode;
}

SelectionType CurrentSelectMode()
{
    return gCurSelMode;
}

void SelObject(TGObject* object)
{
    object->Select();
}

void SelObject(long index, TGObjectList list)
{
    SetSelect(index, list, true);
}

void SelObject(const TGObjectSpec& object)
{
    object->Select();
}

void DeSelObject(long index, TGObjectList list)
{
    SetSelect(index, list, false);
}

void DeSelObject(const TGObjectSpec& object)
{
    object->Deselect();
}

void SetSelect(long index, TGObjectList list, bool selected)
{
    // The index must be valid for the list: the cast would turn -1 into a huge number.
    list[(unsigned long)index].SetSelected(selected);
}

TGRect SelectRect(TGPtr<TGDB> db, bool toggle, SelectionType type, const TGRect& rect)
{
    TGRect changed;
    TGObjectIterator objects(db, false, &TGObject::VisibleObjectTest, UnlockedRequestedLayers);
    objects.Within(rect);
    while (objects.Next()) {
        TGObject& object = *objects.Object();
        // Without `toggle`, selected objects are skipped here, so the reversal below can only
        // select. With it, the same line also deselects.
        if (object.EmptyObject() || !object.CanSelect() || (object.Selected() && !toggle))
            continue;
        const TGRect extents = object.Extents(db);
        if ((type == SelectionType::enclosed && rect.Contains(extents)) ||
            (type == SelectionType::touching && NaiveSectTRect(extents, rect))) {
            object.SetSelected(!object.Selected());
            changed |= extents;
        }
    }
    return changed;
}
