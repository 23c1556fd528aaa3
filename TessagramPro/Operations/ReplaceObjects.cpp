/*
 * Works in two passes: the first marks the pieces and gathers them into one batch for each list,
 * the second sorts a batch by index and hands it over whole. Other objects are unselected before
 * the pieces are selected, or the pieces would lose their selection too.
 */
#include "TessagramPro/Operations/ReplaceObjects.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Operations/ReplaceWithPieces.h"

#include <algorithm>

namespace {

struct InOneList
{
    TGObjectList list;
    std::vector<Replacement> replacements;
};

} // namespace

bool ReplaceObjects(TGPtr<TGDB> db, std::vector<Successors> replaced, OtherSelection others)
{
    if (replaced.empty())
        return false;
    if (others == OtherSelection::goes)
        db->UnselectAll();
    db->SetUndo();

    std::vector<InOneList> lists;
    for (Successors& each : replaced) {
        for (TGObject& piece : each.pieces) {
            piece.Select();
            piece.SetChanged();
        }
        // Searches from the end, since the objects are usually sorted by list.
        auto home = std::ranges::find(lists.rbegin(), lists.rend(), each.object.List(), &InOneList::list);
        if (home == lists.rend()) {
            lists.push_back({each.object.List(), {}});
            // Appending to the vector can invalidate the iterator, so it is taken anew.
            home = lists.rbegin();
        }
        // The pieces are moved out, so `each` must not be used for them after this.
        home->replacements.push_back({(unsigned long)each.object.Index(), std::move(each.pieces)});
    }
    for (InOneList& each : lists) {
        std::ranges::sort(each.replacements, {}, &Replacement::index);
        ReplaceWithPieces(db, each.list, std::move(each.replacements));
    }
    return true;
}
