#include "Tessagramdb/Operations/Align.h"

#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Object/TGObject.h"

#include <optional>
#include <utility>
#include <vector>

namespace {

TGObjectIterator Selection(const TGPtr<TGDB>& db)
{
    return {db, false, &TGObject::SelectedObjectTest, RequestedLayers};
}

/// The halves of a dual dimension stay together.
TGRect AlignmentRect(const TGObjectSpec& object)
{
    TGRect rect = GetObjectAlignmentRect(object);
    if (const TGObjectSpec other = OtherOfPair(object.List(), object))
        rect |= GetObjectAlignmentRect(other);
    return rect;
}

TGRect ReferenceRect(const TGPtr<TGDB>& db)
{
    // Not the union of rectangles, which would leave out a point object at the origin.
    std::optional<TGRect> all;
    TGRect locked;
    unsigned long lockedCount = 0;
    for (TGObjectIterator selected = Selection(db); selected.Next();) {
        const TGRect rect = AlignmentRect(selected.Spec());
        if (!all)
            all = rect;
        all->Include(rect.TopLeft());
        all->Include(rect.BottomRight());
        if (selected.Object()->Locked()) {
            locked = rect;
            ++lockedCount;
        }
    }
    return lockedCount == 1 ? locked : all.value_or(TGRect());
}

TGPoint Move(long command, const TGRect& from, const TGRect& to)
{
    switch (command) {
    case cmdAlignLeft:
        return {to.left - from.left, 0};
    case cmdAlignCenter:
        return {to.MidPt().h - from.MidPt().h, 0};
    case cmdAlignRight:
        return {to.right - from.right, 0};
    case cmdAlignTop:
        return {0, to.top - from.top};
    case cmdAlignMiddle:
        return {0, to.MidPt().v - from.MidPt().v};
    case cmdAlignBottom:
        return {0, to.bottom - from.bottom};
    default:
        return {};
    }
}

} // namespace

TGRect GetObjectAlignmentRect(const TGObject& object)
{
    return object.Bounds();
}

TGPoint ObjExtentsCenterPt(const TGObject& object)
{
    return GetObjectAlignmentRect(object).MidPt();
}

void DoAlignObjSides(TGPtr<TGDB> db, long command)
{
    db->InvalSelection();
    const TGRect reference = ReferenceRect(db);
    std::vector<std::pair<TGObjectSpec, TGPoint>> moves;
    for (TGObjectIterator selected = Selection(db); selected.Next();)
        if (!selected.Object()->Locked())
            moves.emplace_back(selected.Spec(), Move(command, AlignmentRect(selected.Spec()), reference));
    for (const auto& [object, offset] : moves) {
        const StLayerOfList layer(db, object.List());
        object->Offset(db, offset);
    }
    db->InvalSelection();
}
