/*
 * Runs one search from the request of the keys to the finished record. SearchFor chooses the
 * function for the requested kind; if it finds nothing, SnapByDefault tries what the drawing has
 * turned on. The searches report through the point, the global snap types and the drawing's last
 * snap, so SnapToObject sets the types before the search and collects the results after it.
 */
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/Perpendiculars.h"
#include "Tessagramdb/Geometry/Tangents.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Snap/PerpTanSnap.h"
#include "Tessagramdb/Snap/SnapRecord.h"
#include "Tessagramdb/Snap/SnapSearches.h"

#include <QScopedValueRollback>

namespace {

using Search = bool (*)(TGPtr<TGDB>, TGPoint&, TGSnapAbortContext*);

// Finds nothing, so that without a snap key the search goes on to the defaults.
bool NoSnap(TGPtr<TGDB>, TGPoint&, TGSnapAbortContext*)
{
    return false;
}

// Turns the grid on in its own copy of the units, so a held key works even if the drawing's grid
// snap is off. It cannot fail.
bool GridSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext*)
{
    TGUnitRecord units = db->DefaultUnits();
    units.SetGridSnap(true);
    point = units.GridPoint(point);
    SetProvidedSnapType(TGSnapType::grid);
    return true;
}

/// Indexed by TGSnapType.
constexpr Search kSearches[] = {NoSnap,           GridSnap,     BasicVertexSnap, SnapToAlignment,
                                IntersectionSnap, SurfaceSnap,  TangentSnap,     PerpendicularSnap,
                                CenterSnap,       EndPointSnap, PercentSnap,     SnapDist,
                                SnapOffset};

Search SearchFor(TGSnapType type)
{
    // Only the search is swapped. The requested type remains that of the key.
    if (gTGAction & kSwapTangentAndPerpendicular) {
        if (type == TGSnapType::tangent)
            return PerpendicularSnap;
        if (type == TGSnapType::perpendicular)
            return TangentSnap;
    }
    return kSearches[int(type)];
}

/// Whether the held key applies to the first point of a line, which has no direction yet that could be
/// perpendicular or tangent to anything. Once the line has begun there, it stays perpendicular or tangent.
bool BeginsOnObject(const TGPtr<TGDB>& db, const TGPoint& point)
{
    if (gTGAction & kEditingSession)
        return (TestSnap(TGSnapType::perpendicular) && gPerpTanSnap.PerpendicularSnap()) ||
               (TestSnap(TGSnapType::tangent) && gPerpTanSnap.TangentSnap());
    const StPickAtPoint atPoint;
    TGObject under;
    return PickPerpendicularObj(db, point, under) || PickTangentObj(db, point, under);
}

/// Snaps as the drawing does without a snap key.
void SnapByDefault(const TGPtr<TGDB>& db, TGPoint& point, TGSnapAbortContext* context)
{
    // A vertex takes precedence over the grid. While snapping is released, the point stays where
    // it is.
    if (SnapIsManuallyReleased() || (db->ObjectSnap() && BasicVertexSnap(db, point, context)))
        return;
    if (db->GridSnap())
        GridSnap(db, point, context);
}

} // namespace

void SnapToObject(TGPtr<TGDB> db, SnapRecord& record, TGSnapAbortContext* context)
{
    const QScopedValueRollback<std::uint8_t> searching(gTGAction, gTGAction | kSnapSearch);
    const TGSnapType requested = RequestedSnapTypeFromKeys();
    SetRequestedSnapType(requested);
    SetProvidedSnapType(requested);

    TGPoint point = record.unsnappedPt;
    const bool found = SearchFor(requested)(db, point, context);
    if (!found) {
        point = record.unsnappedPt; // a plug-in's procedure may have moved it
        SnapByDefault(db, point, context);
    }

    // True even if nothing was found. After an abort the record keeps its earlier points and
    // types.
    record.snapped = !(context && context->Aborted());
    if (!record.snapped)
        return;
    // Filled by SnapToAlignment during the search, so it must be read afterward. These fields are
    // copied for every kind of snap and only mean something if the provided type is alignment.
    const SnapRecord& aligned = db->LastSnap_();
    record.snappedPt = point;
    record.hSnap = aligned.hSnap;
    record.vSnap = aligned.vSnap;
    record.snappedH = aligned.snappedH;
    record.snappedV = aligned.snappedV;
    // Read back, since a search can change them. If the vertex key finds nothing and the grid
    // takes over, the requested type is vertex, the provided type is grid, and the key has missed
    // unless the line begins on an object.
    record.requestedType = RequestedSnapType();
    record.providedType = ProvidedSnapType();
    record.keyMissed = !found && requested != TGSnapType::none && !BeginsOnObject(db, record.unsnappedPt);
    SetLastSnappedPt(point);
}
