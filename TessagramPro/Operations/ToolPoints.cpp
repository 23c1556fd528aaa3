/*
 * Adds crosses as point objects to a drawing, and keeps a separate stack of temporary snap
 * positions. Both kinds of crosses come from CrossAt, so they differ only in how they are put into
 * the drawing.
 */
#include "TessagramPro/Operations/ToolPoints.h"

#include "TessagramPro/Settings/ToolSettings.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/StoreObjects.h"

namespace {

constexpr TGPointStyle kCrossStyle = 1;

TGObject CrossAt(TGPoint where)
{
    TGObject cross;
    InitACrossPointObj(&cross);
    cross.SetDataPoint(where);
    return cross;
}

} // namespace

void AddPoint(TGPtr<TGDB> db, TGPoint where)
{
    SetObject(db, CrossAt(where));
}

void AddUnselPoint(TGPtr<TGDB> db, TGPoint where)
{
    // Appends to the current list directly, so the redraw of the new object is requested here.
    if (db)
        db->InvalObject(db->CurrentList().Append(db, CrossAt(where)));
}

bool VisibleSnapPoints(const TGObject* object)
{
    return !object->Deleted() && object->ObjectType() == TGObjectType::point &&
           object->PointStyle() == kCrossStyle;
}

void AddSnapPoint(TGPtr<TGDB> db, TGPoint where)
{
    if (db)
        db->TemporarySnapPoints().push_back(where);
}

void DeleteSnapPoint(TGPtr<TGDB> db)
{
    // Works as a stack: after adding A and B, this removes B. With an empty stack, nothing
    // happens.
    if (db && !db->TemporarySnapPoints().empty())
        db->TemporarySnapPoints().pop_back();
}
