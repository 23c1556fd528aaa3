/*
 * Decides which objects a tool may see or change while it iterates over a list. The tests build on
 * one another: those for selected objects add a condition to those for visible ones. The variants
 * with an index turn it into a pointer with ListEntry() and leave the decision to the variant with
 * a pointer, which rejects null, so an index outside the list is simply not accepted.
 */
#include "TessagramPro/Operations/ObjectFilters.h"

#include "TessagramPro/Geometry/ObjectKinds.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Object/TGObject.h"

const TGObject* ListEntry(long index, const TGObjectList& list)
{
    // The size is converted to long, because in an unsigned comparison a negative index would
    // become a huge one.
    return index >= 0 && index < long(list.size()) ? &list[index] : nullptr;
}

bool AllVisUnlockedObjects(const TGObject* object)
{
    return object && IsShown(*object) && ToolMayChange(*object);
}

bool AllVisUnlockedObjects(long index, const TGObjectList& list)
{
    return AllVisUnlockedObjects(ListEntry(index, list));
}

bool AllVisNonRefObjs(const TGObject* object)
{
    // Accepts locked objects too, so this is for looking at objects rather than for changing them.
    return object && IsShown(*object) && !IsReferenceObjS(object);
}

bool AllVisNonRefObjs(long index, const TGObjectList& list)
{
    return AllVisNonRefObjs(ListEntry(index, list));
}

bool AllVisUnlockedNonRefObjs(const TGObject* object)
{
    return AllVisNonRefObjs(object) && ToolMayChange(*object);
}

bool AllVisUnlockedNonRefObjs(long index, const TGObjectList& list)
{
    return AllVisUnlockedNonRefObjs(ListEntry(index, list));
}

bool SelectedUnlockedObjects(const TGObject* object)
{
    return object && object->Selected() && AllVisUnlockedObjects(object);
}

bool SelectedUnlockedObjects(long index, const TGObjectList& list)
{
    return SelectedUnlockedObjects(ListEntry(index, list));
}

bool SelectedUnlockedNonRefObjs(const TGObject* object)
{
    return object && object->Selected() && AllVisUnlockedNonRefObjs(object);
}

bool SelectedUnlockedNonRefObjs(long index, const TGObjectList& list)
{
    return SelectedUnlockedNonRefObjs(ListEntry(index, list));
}
