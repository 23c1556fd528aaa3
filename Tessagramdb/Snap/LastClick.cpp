/*
 * Records what an entry left at its last click and later tells whether it is still there.
 * NoteEndOfEntry keeps the click, the undo step and whether there was a corner; IsDeserted
 * compares them with the present undo position and a fresh search by HasCornerAt.
 */
#include "Tessagramdb/Snap/LastClick.h"

#include "Tessagramdb/DB/TGDBImpl.h"
#include "Tessagramdb/DB/TGGesture.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Snap/SnapCandidates.h"

#include <QScopeGuard>

bool HasCornerAt(const TGPtr<TGDB>& db, TGPoint place)
{
    const auto restore = qScopeGuard([type = ProvidedSnapType(), last = LastSnappedPt()] {
        SetProvidedSnapType(type); // the running search still needs these values
        SetLastSnappedPt(last);
    });
    const TGRect rect = SquareAround(place, kCoincidence);
    TGPoint corner;
    double best = kNothingFound;
    TGObjectList list(nullptr);
    for (TGLayerIterator layers(db, false, AllLayers); layers.Next(list);)
        for (const TGObject* object : ObjectsNear(db, list, rect))
            FindSnapObject(db, kMeasureBoth, place, corner, object, best, rect);
    return best != kNothingFound;
}

namespace {

long LastStepDone(const TGPtr<TGDB>& db)
{
    const std::optional<long> next = StepOfOpenGesture(*db);
    // While a gesture is open, its own step is not done yet, so the one before it counts.
    return next ? *next - 1 : db->UndoRec().current;
}

} // namespace

void NoteEndOfEntry(const TGPtr<TGDB>& db, bool hasChanged)
{
    const TGPoint click = db->LastClick();
    EndOfEntry& end = db->Impl()->endOfEntry;
    if (!hasChanged && end.click == click)
        return; // the entry may not have clicked at all
    // Dragging from the click counts as having had a corner there, so the click is deserted unless
    // another object has a vertex in that place.
    const bool wasDraggedAway = hasChanged && gDraggedFrom == click;
    end = {click, hasChanged ? LastStepDone(db) : 0, wasDraggedAway || HasCornerAt(db, click)};
}

bool IsDeserted(const TGPtr<TGDB>& db, const TGPoint& click)
{
    const EndOfEntry& end = db->Impl()->endOfEntry;
    return end.click == click && (LastStepDone(db) < end.step || (end.hasCorner && !HasCornerAt(db, click)));
}
