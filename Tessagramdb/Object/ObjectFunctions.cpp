/*
 * Adds objects to lists, counts them and answers simple questions about their size and kind. The
 * insert calls end in the list's own Insert, with the active drawing window passed along. Both
 * counts rest on one recursive walk into groups, while the bounds functions go through the top
 * level of a list and leave out deleted objects.
 */
#include "Tessagramdb/Object/ObjectFunctions.h"

#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Lists/TGObjectSequence.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>

using T = TGObjectType;

void AppendObj(const TGObject& object, TGObjectList list)
{
    InsertObj(object, list.size(), list);
}

void InsertObj(const TGObject& object, unsigned long index, TGObjectList list)
{
    list.Insert(ActiveDrawingWindow(), index, object);
}

void InsertObj(const TGObject& object, const TGObjectSpec& place)
{
    InsertObj(object, (unsigned long)place.Index(), place.List());
}

namespace {

// Without deleted objects, a deleted group is skipped together with its members, since the walk
// does not enter it.
unsigned long Count(const TGObjectList& list, bool withDeleted)
{
    unsigned long count = 0;
    const auto add = [&](const TGObject& object) {
        ++count;
        if (object.WhatObjInSet(T::grp, T::xtnlGrp))
            count += Count(object.GroupList(), withDeleted);
    };
    if (withDeleted)
        std::ranges::for_each(list, add);
    else
        for (const unsigned long place : TGObjectSequence::LivePlaces(list.Sequence()))
            add(list[place]);
    return count;
}

} // namespace

unsigned long CountList(const TGObjectList& list)
{
    return Count(list, false);
}

unsigned long CountListDeleted(const TGObjectList& list)
{
    // Live members of a deleted group count as deleted here: such a group with two live members
    // gives 3 - 0 = 3.
    return Count(list, true) - Count(list, false);
}

unsigned long CalcListSelectNum(TGObjectList list)
{
    return list ? list.Sequence()->CountSelected() : 0;
}

void CompactArr(TGObjectList list)
{
    list.Compact();
}

TGRect TGListBounds(TGObjectList list)
{
    TGRect bounds;
    for (const TGObject& object : list)
        if (!object.Deleted())
            bounds |= object.Bounds();
    return bounds;
}

TGRect TGListPixelBounds(TGObjectList list, double zoom)
{
    TGRect bounds;
    for (const TGObject& object : list)
        if (object.NotEmptyObject() && !object.Deleted())
            bounds |= object.PixelBounds(zoom);
    return bounds;
}

TGRect CalcInvalRectOne(const TGObject& object, double zoom)
{
    return object.Extents() | object.PixelBounds(zoom);
}

bool EmptyObject(const TGObject& object, double zoom)
{
    // The limit shrinks as the zoom grows: 1/72 at zoom 1, 1/144 at zoom 2.
    const double smallest = 1.0 / 72 / zoom;
    const TGPoint size = object.Bounds().Size();
    switch (object.ObjectType()) {
    case T::empty:
        return true;
    case T::line:
    case T::dimLine:
    case T::poly:
    case T::smooth:
    case T::grp:
    case T::bez:
    case T::kPath:
        // A level line has no height but is still visible, so these kinds are empty just when both
        // sides are too small.
        return std::max(size.h, size.v) <= smallest;
    case T::oldText:
    case T::rect:
    case T::rtRect:
    case T::rrect:
    case T::rtArc:
    case T::arc:
    case T::oval:
    case T::rOval:
    case T::bits:
    case T::user:
    case T::regPoly:
    case T::dimArc:
        // A shape with an area vanishes as soon as one of its sides does.
        return std::min(size.h, size.v) <= smallest;
    default:
        return false;
    }
}

bool IsPicture(const TGObject& object)
{
    return object.WhatObjInSet(T::bits, T::pict, T::pdf);
}
