/*
 * Moves the unlocked selected objects in one direction until an edge or the center of each
 * rectangle meets that of a common reference rectangle. DoAlignObjSides() first fixes the
 * reference and the joint rectangles of dual dimensions, then offsets each object by the
 * difference that Move() computes. This order matters: a reference measured during the moves would
 * shift along with the objects.
 */
#include "Tessagramdb/Operations/Align.h"

#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/ChangeSelected.h"

#include <optional>
#include <unordered_map>

namespace {

TGObjectIterator Selection(const TGPtr<TGDB>& db)
{
    return {db, false, &TGObject::SelectedObjectTest, RequestedLayers};
}

/// The rectangles of the selected objects. Both halves of a dual dimension share one, so they stay together.
class AlignmentRects
{
public:
    explicit AlignmentRects(const TGPtr<TGDB>& db)
    {
        // Stored for both halves before anything moves. A union computed at each lookup would be
        // measured for the second half after the first had moved, and the two would get different
        // offsets.
        for (const auto& [first, second] : SelectedPairs(db))
            mWhole[first] = mWhole[second] = GetObjectAlignmentRect(first) | GetObjectAlignmentRect(second);
    }
    TGRect operator[](const TGObject& object) const
    {
        const auto whole = mWhole.find(&object);
        return whole == mWhole.end() ? GetObjectAlignmentRect(object) : whole->second;
    }

private:
    std::unordered_map<const TGObject*, TGRect> mWhole;
};

// A locked object only wins if it is the only one. With two or more, the extent of the whole
// selection counts, as it does with none.
TGRect ReferenceRect(const TGPtr<TGDB>& db, const AlignmentRects& rects)
{
    // Not a union of rectangles, which would ignore a point object at the origin.
    std::optional<TGRect> all;
    TGRect locked;
    unsigned long lockedCount = 0;
    for (TGObjectIterator selected = Selection(db); selected.Next();) {
        const TGRect rect = rects[*selected.Object()];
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

// For example, with an object from 10 to 30 and a reference from 0 to 100, cmdAlignLeft gives -10,
// cmdAlignCenter 50 - 20 = 30 and cmdAlignRight 70.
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
    const AlignmentRects rects(db);
    const TGRect reference = ReferenceRect(db, rects);
    ChangeSelectedInStep(db, [&](TGObject& object) {
        if (!object.Locked())
            object.Offset(db, Move(command, rects[object], reference));
    });
    db->InvalSelection();
}
