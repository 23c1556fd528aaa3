/*
 * Collects the objects near a point and decides which of the positions they offer wins. The
 * gathering functions filter lists by box, test, visibility and bounds, and SnapObjectsNear joins
 * guide lines, layers and references into one list. An object's own snap procedure is then run
 * with a point and a best distance that carry over from call to call, and SnapToPt replaces both
 * when a candidate is better. The nearest guide and the place a drag began, both globals, can rule
 * a candidate out.
 */
#include "Tessagramdb/Snap/SnapCandidates.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Lists/TGObjectSequence.h"
#include "Tessagramdb/Object/ObjectVisibility.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Object/TGReferences.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Snap/SnapRecord.h"

#include <algorithm>
#include <iterator>

std::vector<Circle> gCirclesNear;
std::optional<TGLine> gGuideNear;
TGObjectSpec gReshapedObject;

namespace {

// The object being reshaped counts even while it isn't shown. It is recognized by address, so a
// copy of it doesn't count.
bool IsSeen(const TGObject& object)
{
    return IsShown(object) || (gReshapedObject && &object == static_cast<TGObject*>(gReshapedObject));
}

/// References are visible even if their own layer is hidden: they are shown with the layers of their content.
void AppendReferencesOfHiddenLayer(TGPtr<TGDB> db, const TGRect& rect, TGSnapObjects& objects)
{
    const std::shared_ptr<TGLayer> layer = db->FindLayer(ReferencesLayerName());
    if (!layer || layer->Visible() || !layer->Snapable() || !db->SnapAllVisibleLayers())
        return;
    std::ranges::copy_if(ObjectsNear(db, layer->LayerList(), rect), std::back_inserter(objects),
                         [](const TGObject* object) { return object->ObjectType() == TGObjectType::kRef; });
}

} // namespace

// Drawing units per screen pixel: a reach 8 wide and 10 high with an aperture of 8 gives 8 / 2 / 8
// = 0.5.
double PixelOfReach(const TGRect& reach)
{
    return std::min(reach.Width(), reach.Height()) / 2 / TGUserDefaults::SnapAperture();
}

// With a pixel of 0.5, the old position is refused once it is more than 1.75 from the target.
bool IsLeftBehind(const TGPoint& candidate, const TGPoint& target, double pixel)
{
    constexpr double kStillThere = 3.5; // pixels: closer than that, the old position is meant
    return gDraggedFrom && SamePoint(candidate, *gDraggedFrom) &&
           LineLength(candidate, target) > kStillThere * pixel;
}

// A candidate on the guide is its own perpendicular foot and stays. Any other must be strictly
// nearer than the guide: if that is 3 away, a candidate at 3 gives way and one at 2.9 stays.
bool GivesWayToGuide(const TGPoint& candidate, const TGPoint& target)
{
    return gGuideNear && !SamePoint(gGuideNear->PerpendicularPt(candidate), candidate) &&
           LineLength(candidate, target) >= gGuideNear->Distance(target);
}

// The caller's initial best is the limit, since a candidate farther away than that changes
// nothing.
void SnapToPt(TGPtr<TGDB>, short measure, TGPoint candidate, const TGPoint& target, TGPoint& out,
              double& best, const TGRect& rect, TGSnapType type)
{
    if (!rect.Contains(candidate) ||
        (type == TGSnapType::vertex && measure == kMeasureBoth &&
         IsLeftBehind(candidate, target, PixelOfReach(rect))) ||
        GivesWayToGuide(candidate, target))
        return;
    const TGPoint apart = candidate - target;
    double distance = apart.Length();
    // When both axes are measured, the later of two equally near candidates wins.
    bool winsTie = true;
    if (measure != kMeasureBoth) {
        // Odd measures compare h only, so ties are common and the other axis settles them. With
        // the target at (0, 0), (3, 8) and (3, 2) are both 3 away, and (3, 2) wins in either
        // order.
        const auto along = measure % 2 ? &TGPoint::h : &TGPoint::v;
        const auto across = measure % 2 ? &TGPoint::v : &TGPoint::h;
        distance = std::abs(apart.*along);
        winsTie = std::abs(apart.*across) <= std::abs((LastSnappedPt() - target).*across);
    }
    if (distance < best || (distance == best && winsTie)) {
        out = candidate;
        best = distance;
        SetProvidedSnapType(type);
        // The next tie on a single axis is judged against this point.
        SetLastSnappedPt(candidate);
    }
}

// The result tells whether the object has a snap procedure, not whether it snapped; that shows
// only in out and best.
bool FindSnapObject(TGPtr<TGDB> db, short measure, TGPoint& target, TGPoint& out, const TGObject* object,
                    double& best, const TGRect& rect)
{
    const auto snap = object->SnapProc();
    if (snap)
        snap(db, measure, target, out, object, best, rect);
    return snap;
}

bool FindSurfaceSnapObject(TGPtr<TGDB> db, TGPoint& target, TGPoint& out, const TGObject* object,
                           double& best, const TGRect& rect)
{
    const auto snap = object->SurfaceSnapProc();
    if (snap)
        snap(db, target, out, object, best, rect);
    return snap;
}

// Zooms below 1 count as 1, so 8 on screen becomes 2 at zoom 4 but stays 8 at zoom 0.5.
double SnapReach(TGPtr<TGDB> db, double onScreen)
{
    return db ? onScreen / std::max(db->Zoom(), 1.0) : onScreen;
}

TGRect ReachOfVertices(const TGPtr<TGDB>& db, const TGPoint& target)
{
    return SquareAround(target, TGUserDefaults::SnapAperture() / db->Zoom());
}

void AppendObjectsNear(TGPtr<TGDB> db, const TGObjectList& list, const TGRect& rect, TGSnapObjects& objects,
                       TGObjectTest test)
{
    const auto box = TGObjectSequence::Box::Around(rect);
    const TGObjectSequence::Box* const boxes = list ? list.Sequence()->Boxes().data() : nullptr;
    for (const unsigned long place : TGObjectSequence::LivePlaces(list.Sequence())) {
        // Distant objects are dropped by their stored box alone, before the object itself is
        // looked up.
        if (!boxes[place].Touches(box))
            continue;
        const TGObject& object = list[place];
        if (test && !(object.*test)())
            continue;
        object.Extents(db); // updates its box in the list, by which later searches skip it
        if (IsSeen(object) && NaiveSectTRect(object.Bounds(db) | FrameBeyondBounds(object), rect))
            objects.push_back(&object);
    }
}

TGSnapObjects ObjectsNear(TGPtr<TGDB> db, const TGObjectList& list, const TGRect& rect)
{
    TGSnapObjects objects;
    AppendObjectsNear(db, list, rect, objects);
    return objects;
}

TGSnapObjects MembersNear(TGPtr<TGDB> db, const TGObject& group, const TGRect& rect)
{
    TGSnapObjects members = ObjectsNear(db, group.GroupList(), rect);
    // Nested groups stay single entries here, because only the group's own list is searched.
    std::erase(members, OutlineOfAttached(group));
    std::erase_if(members, [](const TGObject* member) { return IsCover(*member); });
    return members;
}

TGSnapObjects GuideLinesNear(TGPtr<TGDB> db, const TGRect& rect)
{
    TGSnapObjects guides;
    if (!db->GuidelinesVisible())
        return guides;
    // A group among the guides is replaced by those of its members that are near.
    for (const TGObject* object : ObjectsNear(db, db->GuideLineList(), rect))
        if (object->ObjectType() == TGObjectType::grp)
            AppendObjectsNear(db, object->GroupList(), rect, guides);
        else
            guides.push_back(object);
    return guides;
}

// The test applies to objects on layers only; guide lines and references are added without it. The
// pointers don't own the objects.
TGSnapObjects SnapObjectsNear(TGPtr<TGDB> db, const TGRect& rect, TGSnapAbortContext* context,
                              TGObjectTest test)
{
    if (!db || (context && context->Aborted()))
        return {};
    TGSnapObjects objects = GuideLinesNear(db, rect);
    TGObjectList list(nullptr);
    for (TGLayerIterator layers(db, false, SnappableLayers); layers.Next(list);)
        AppendObjectsNear(db, list, rect, objects, test);
    AppendReferencesOfHiddenLayer(db, rect, objects);
    if (context)
        context->Postpone();
    return objects;
}

TGSnapObjects TakeBricks(TGSnapObjects& objects)
{
    const auto isOther = [](const TGObject* object) { return !IsBrickwork(*object); };
    // The partition returns the range of bricks, so its begin is where they start. Both parts keep
    // their order: A, brick 1, B, brick 2 leaves A, B and returns brick 1, brick 2.
    const auto first = std::ranges::stable_partition(objects, isOther).begin();
    const TGSnapObjects bricks(first, objects.end());
    objects.erase(first, objects.end());
    return bricks;
}

bool GivesUp(TGSnapAbortContext* context)
{
    return context && context->ShouldAbort();
}
