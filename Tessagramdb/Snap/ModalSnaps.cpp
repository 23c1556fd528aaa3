/*
 * Runs the snaps that first pick an object and then ask its kind for a point. The functions that
 * take an abort context do the picking; the Find functions and CenterSnapObj fetch the procedure
 * from the object and call it. Center and end snaps also search around the pointer, so they can
 * succeed without a pick.
 */
#include "Tessagramdb/Snap/ModalSnaps.h"

#include "BMUtilities/SystemExtensions.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Selection/TGPicking.h"
#include "Tessagramdb/Snap/SnapSearches.h"
#include "Tessagramdb/Snap/TGSnapState.h"

#include <limits>

// While these are null, ModalDistSnap and ModalOffsetSnap do nothing and the stored amounts apply.
void (*gDistSnapDialog)() = nullptr;
void (*gOffsetSnapDialog)() = nullptr;

namespace {

/// Includes layers that cannot be snapped to, since their objects cover those behind them.
bool LayersInReach(TGPtr<TGDB> db, const std::shared_ptr<TGLayer>& layer, unsigned long currentLayer)
{
    return layer->Visible() && (layer == db->GetLayer(currentLayer) || db->SnapAllVisibleLayers());
}

bool PickOnSnappableLayer(const TGPtr<TGDB>& db, const TGPoint& point, TGObjectSpec& object)
{
    // PickedObjectLayer tells about the latest pick, so it has to come second. An object on a
    // layer without snapping makes the pick fail instead of giving way to one behind it.
    return PickOnLayers(db, point, LayersInReach, object) && PickedObjectLayer()->Snapable();
}

/// Picks at the point itself, not at the last snapped point.
bool PickGuideLine(const TGPtr<TGDB>& db, const TGPoint& point, TGObjectSpec& object)
{
    // Needs a name: an unnamed temporary would be gone before PickObjList runs.
    const StPickAtPoint atPoint;
    return db->GuidelinesVisible() && PickObjList(db, point, db->GuideLineList(), object);
}

} // namespace

bool FindPickObj(TGPtr<TGDB> db, const TGPoint& point, TGObjectSpec& object)
{
    return PickGuideLine(db, point, object) || PickOnSnappableLayer(db, point, object);
}

bool CenterSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context)
{
    TGObjectSpec object;
    // A failed NearCenterSnap leaves the point unchanged, so the pick still happens at the
    // original place.
    return NearCenterSnap(db, point, context) ||
           (FindPickObj(db, point, object) && CenterSnapObj(db, object, point));
}

bool EndPointSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context)
{
    // NearPictureCornerSnap may move the point, but the pick and the distances below refer to
    // where it was.
    const TGPoint target = point;
    const bool isNearPicture = NearPictureCornerSnap(db, point, context);
    TGObjectSpec object;
    if (!PickOnSnappableLayer(db, target, object)) // guide lines have no ends
        return isNearPicture;
    constexpr double kMargin = 2;
    TGRect rect = object->Bounds(db);
    // The corners of a rotated rectangle with round corners can lie outside its bounds.
    rect.Outset(kMargin + std::max(rect.Width(), rect.Height()));
    double best = std::numeric_limits<double>::max();
    TGPoint end = target;
    const bool hasEnd = FindEndPointSnap(db, object, end, best, rect);
    // With a picture corner 5 away, an end has to be nearer than 5 to win. A kind without ends
    // leaves `best` at its maximum, so the corner stays.
    if (!isNearPicture || best < LineLength(point, target))
        point = end;
    return hasEnd || isNearPicture;
}

bool PercentSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext*)
{
    TGObjectSpec object;
    return FindPickObj(db, point, object) && FindPercentSnap(db, object, point);
}

bool SnapDist(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext*)
{
    TGObjectSpec object;
    if (!FindPickObj(db, point, object))
        return false;
    // Comes after the pick, so the dialog opens only if an object was hit, and before
    // FindDistSnap, whose procedures then read the amount just entered.
    if (BMU::KeyIsDown(BMU::kOptionKey))
        ModalDistSnap();
    return FindDistSnap(db, object, point);
}

bool SnapOffset(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext*)
{
    TGObjectSpec object;
    if (!FindPickObj(db, point, object))
        return false;
    // The same order as in SnapDist, for the same reasons.
    if (BMU::KeyIsDown(BMU::kOptionKey))
        ModalOffsetSnap();
    return FindOffsetSnap(db, object, point);
}

void ModalDistSnap()
{
    if (gDistSnapDialog)
        gDistSnapDialog();
}

void ModalOffsetSnap()
{
    if (gOffsetSnapDialog)
        gOffsetSnapDialog();
}

bool CenterSnapObj(TGPtr<TGDB> db, const TGObject* object, TGPoint& point)
{
    const auto snap = object->CenterSnapProc();
    return snap && snap(db, object, point);
}

bool FindPercentSnap(TGPtr<TGDB> db, const TGObject* object, TGPoint& point)
{
    const auto snap = object->PercentSnapProc();
    return snap && snap(db, object, point);
}

bool FindDistSnap(TGPtr<TGDB> db, const TGObject* object, TGPoint& point)
{
    const auto snap = object->DistSnapProc();
    return snap && snap(db, object, point);
}

bool FindOffsetSnap(TGPtr<TGDB> db, const TGObject& object, TGPoint& point)
{
    const auto snap = object.OffsetSnapProc();
    return snap && snap(db, object, point);
}

bool FindEndPointSnap(TGPtr<TGDB> db, const TGObject* object, TGPoint& point, double& best,
                      const TGRect& rect)
{
    const auto snap = object->EndPtSnapProc();
    // Without a procedure, `best` stays unchanged too, which is how EndPointSnap can tell.
    return !snap || snap(db, object, point, best, rect);
}
