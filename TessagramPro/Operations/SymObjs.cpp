/*
 * Prepares the first symbol of a library for repetition. GetSymObjR takes a copy of its contents,
 * finds the reference point, then scales and rotates about that point, so the point stays valid
 * through both steps. The library's own entry is not changed.
 */
#include "TessagramPro/Operations/SymObjs.h"

#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/RandomNumbers.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramPro/Runtime/ScopeSavers.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolLoop.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/PlaceSymbols.h"

using T = TGObjectType;

namespace {

bool CanBeRepeated(const TGObject& object)
{
    // Symbols are refused here as members. The library entry itself may be one, since ContentsOf
    // opens it instead of testing it.
    return object.NotEmptyObject() && !object.Deleted() && object.ObjectType() != T::user;
}

TGObject ContentsOf(const TGObject& entry)
{
    const bool isSymbol = entry.ObjectType() == T::user;
    if (!isSymbol && !HasMembers(entry))
        return entry.Copy();
    const TGObjectList members = isSymbol ? entry.SymList() : entry.GroupList();
    // A single member is returned without a group around it. If it cannot be repeated, the result
    // is empty, which GetSymObjR treats as nothing to repeat.
    if (members.size() == 1)
        return CanBeRepeated(members[0]) ? members[0].Copy() : TGObject();

    const TGObject group(T::grp);
    group.GroupData().SetData(isSymbol ? entry.SymbolData().Data() : entry.GroupData().Data());
    for (const TGObject& member : members)
        if (CanBeRepeated(member))
            SelectAppendObj(member.Copy(), group.GroupList());
    return group.GroupList().empty() ? TGObject() : group;
}

TGPoint ReferencePointOf(const TGObject& object)
{
    // The point must be the last member to count. A point elsewhere in the list is only part of
    // the contents, and the middle of the bounds is used.
    if (object.ObjectType() == T::grp && !object.GroupList().empty())
        if (const TGObjectSpec last = object.GroupList().LastObject(); last->ObjectType() == T::point)
            return last->DataPoint();
    return object.Bounds().MidPt();
}

} // namespace

void GetSymObjR(const TGPtr<TGDB>& library, bool randomRotation, TGObject& object, TGPoint& refPoint)
{
    const TGObjectList symbols = library->SymbolList();
    object = symbols && !symbols.empty() ? ContentsOf(symbols[0]) : TGObject();
    if (object.EmptyObject())
        return;

    refPoint = ReferencePointOf(object);
    // Only a symbol has a scale of its own; another entry counts as 1. The active drawing sets the
    // local scale, not the library.
    const double factor =
        ScaleToLocal(ActiveDrawingWindow(), symbols[0].ObjectType() == T::user ? symbols[0].SymScale() : 1);
    const ScaleTextSaver withText;
    ScaleTheObj(object, false, factor, factor, refPoint);
    // The range leaves out turns of less than 5 degrees either way, which would hardly show.
    if (randomRotation)
        RotateTheObj(library, &object, GetRandomR(5, 355), refPoint);
}

bool AskForSymbol(TGPtr<TGDB> db)
{
    SayWhereSymbolsAre();
    return GaspForUser(db, Fernworks::astonishedSymbol());
}
