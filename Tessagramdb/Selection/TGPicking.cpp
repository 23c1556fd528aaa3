/*
 * Finds the frontmost object under a point, either in the layers of a drawing or in a single list.
 * The PickObject functions end in PickObjMask, which tries the layers, then the guide lines, then
 * the last snapped point. PickOnWalk goes through the candidates, and PickOneObj compares boxes
 * before ObjectPick runs the pick procedure of the object's kind. Results come back in the spec
 * and also in globals, which later searches overwrite, so callers must read them before they pick
 * again.
 */
#include "Tessagramdb/Selection/TGPicking.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Object/ObjectVisibility.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Selection/TouchTests.h"
#include "Tessagramdb/Snap/SnapRecord.h"

#include <QScopedValueRollback>

#include <algorithm>
#include <stdexcept>

SelDiscrimT gSelDiscrim = discrimAllOn;
short gMask = 0;
TGObject gCurrentPickedObject;
std::vector<TGObject> gPickedSymbols;
TGObject gCurrSelObj;
TGObjectSpec gCurSelSpec;
std::shared_ptr<TGLayer> gLayerOfPickedObject;
bool gSnapIndOn = false;

// Each kind owns the bit at its code: code 3 gives 8. The unsigned comparison also rejects
// negative codes, and a shift by 64 or more would be undefined.
std::uint64_t SelDiscrimT::Bit(TGObjectType kind)
{
    if (std::uint32_t(kind) >= 64)
        throw std::out_of_range("No such kind of object can be picked");
    return std::uint64_t(1) << int(kind);
}

// If a kind throws, those before it in the list have already been added.
void SelDiscrimT::Add(const std::vector<TGObjectType>& kinds)
{
    for (const TGObjectType kind : kinds)
        Add(kind);
}

void SelDiscrimT::Remove(const std::vector<TGObjectType>& kinds)
{
    for (const TGObjectType kind : kinds)
        Remove(kind);
}

void GetSelDescrim(SelDiscrimT& kinds)
{
    kinds = gSelDiscrim;
}

void SetSelDescrim(SelDiscrimT kinds)
{
    gSelDiscrim = kinds;
}

bool EqualDescrim(SelDiscrimT a, SelDiscrimT b)
{
    return a == b;
}

void SetOneSelDescrim(TGObjectType kind)
{
    gSelDiscrim.Add(kind);
}

void ClearOneSelDescrim(TGObjectType kind)
{
    gSelDiscrim.Remove(kind);
}

bool OneSelDescrimOn(TGObjectType kind)
{
    return gSelDiscrim.Contains(kind);
}

// Neither a miss nor a hit in a plain list clears this, so it can still name the layer of an
// earlier pick.
std::shared_ptr<TGLayer> PickedObjectLayer()
{
    return gLayerOfPickedObject;
}

// The search

namespace {

double Zoom(const TGPtr<TGDB>& db)
{
    return db ? db->Zoom() : 1;
}

/// Returns a square around the point, with a fixed size on the screen.
TGRect PickRect(const TGPtr<TGDB>& db, const TGPoint& point)
{
    // Dividing by the zoom keeps the size on the screen: at zoom 4 the half is 0.5, so the square
    // is 1 unit wide, which is 4 pixels, as at zoom 1.
    const double half = 2 / Zoom(db);
    return TGRect(point, half, half);
}

/// Hidden objects are excluded by the object's own test.
bool PickOneObj(const TGPtr<TGDB>& db, const TGPoint& point, const TGRect& pickRect, const TGObjectSpec& spec)
{
    const TGObject& object = spec;
    // Also calculates the bounds, and updates the box by which later searches skip the object.
    const TGRect extents = object.Extents(db);
    TGRect box = object.ObjectType() == TGObjectType::point ? extents : object.Bounds(db);
    box.Outset(PickAperture(db, &object));
    // The cheap box test comes first. It also keeps objects that are out of reach from changing
    // the globals that ObjectPick sets.
    return NaiveSectTRect(box, pickRect) && !object.Deleted() && ObjectPick(db, point, spec);
}

/// Searches from the front. The iterator stays on the object that was hit.
template <typename Walk>
bool PickOnWalk(Walk& objects, const TGPtr<TGDB>& db, const TGPoint& point, const TGRect& pickRect)
{
    // The boxes by which objects are skipped already include their pen widths.
    TGRect reach = pickRect;
    // With a slop of 4 at zoom 2, the reach extends 1 + 2 = 3 units from the point to each side.
    reach.Outset(TGUserDefaults::PickSlop() / Zoom(db));
    objects.Within(reach);
    // PickInLayers calls this again with the same iterator to continue behind the last hit, so the
    // walk must not start over here.
    while (objects.Prev())
        if (PickOneObj(db, point, pickRect, objects.Spec()))
            return true;
    return false;
}

bool PickInList(const TGPtr<TGDB>& db, const TGPoint& point, const TGRect& pickRect,
                const TGObjectList& members, TGObjectSpec& found)
{
    TGListIterator objects(members, false, &TGObject::VisibleObjectTest);
    if (!PickOnWalk(objects, db, point, pickRect))
        return false;
    // Set only after a hit, so after a miss the caller's spec still holds what it held before.
    found = objects.Spec();
    return true;
}

/// Returns the frontmost layer on which the point hits the reference. A reference lies on a layer of its own,
/// but its parts are shown with other layers.
unsigned long LayerShownAt(const TGPtr<TGDB>& db, const TGPoint& point, const TGObject& reference)
{
    const TGReferenceDataRef data = reference.ReferenceData();
    const TGObjectList content = data.ObjList();
    // Since an index must exceed this to count, 0 also stands for a reference that is hit on no
    // layer.
    unsigned long front = 0;
    for (unsigned long i = 0; i < content.size() && i < data.LayerNames().size(); ++i) {
        // The lists of parts and names may differ in length, hence both limits in the loop. The
        // index must be checked against LayerCount before GetLayer uses it.
        const unsigned long index = db->FindLayerIndex(data.LayerNames()[i]);
        if (index > front && index < db->LayerCount() && db->GetLayer(index)->Visible() &&
            PickMember(db, point, content[i].GroupList()))
            front = index;
    }
    return front;
}

bool PickInLayers(const TGPtr<TGDB>& db, const TGPoint& point, const TGRect& pickRect, TGLayerFilter layers,
                  TGObjectSpec& found)
{
    // ObjectPick fills gCurSelSpec only while it is empty, so the object of an earlier pick would
    // otherwise remain.
    gCurSelSpec.Reset();
    TGObjectIterator objects(db, false, gMask ? &TGObject::MaskObjectTest : &TGObject::VisibleObjectTest,
                             layers);
    if (!PickOnWalk(objects, db, point, pickRect))
        return false;
    found = objects.Spec();
    gLayerOfPickedObject = objects.CurrentIterationLayer();
    if (found->ObjectType() != TGObjectType::kRef)
        return true;

    // An object that is drawn over a reference is visible in front of it, so it comes first.
    unsigned long front = LayerShownAt(db, point, found);
    // The walk goes on behind the reference until it hits something that is not a reference. Say
    // the reference shows its part on layer 2: an object hit on layer 3 replaces it and ends the
    // loop, while another reference shown on layer 4 replaces it and the search continues.
    for (bool isReference = true; isReference && PickOnWalk(objects, db, point, pickRect);) {
        const std::shared_ptr<TGLayer> layer = objects.CurrentIterationLayer();
        isReference = objects.Object()->ObjectType() == TGObjectType::kRef;
        const unsigned long index =
            isReference ? LayerShownAt(db, point, *objects.Object()) : db->FindLayerIndex(layer->LayerID());
        // On equal layers the earlier hit stays, as it is in front.
        if (index <= front)
            continue;
        front = index;
        found = objects.Spec();
        gLayerOfPickedObject = layer;
    }
    // Testing the parts of references and the other candidates has changed the globals, so the
    // chosen object is picked once more from an empty gCurSelSpec.
    gCurSelSpec.Reset();
    return PickOneObj(db, point, pickRect, found); // sets the globals for this object again
}

TGObjectSpec NoObject(const TGPtr<TGDB>& db)
{
    // Needs a drawing, so PickObjMask and PickOnLayers must not be called with null, unlike
    // PickObjList.
    return TGObjectSpec(-1UL, db->CurrentList());
}

bool PicksSnappedPoint(const TGPtr<TGDB>& db)
{
    // A snap without a mark is never drawn, so gSnapIndOn can still be set for the previous mark.
    return db && gSnapIndOn && SnapPickOn() && db->LastSnap_().Drawable();
}

} // namespace

bool PickObjMask(TGPtr<TGDB> db, short mask, const TGPoint& point, TGObjectSpec& object)
{
    // The mask stays set after the return; PickOnLayers sets it to 0 for its own search.
    gMask = mask;
    object = NoObject(db);
    if (PickInLayers(db, point, PickRect(db, point), RequestedLayers, object))
        return true;
    if (TGUserDefaults::TrimToGuide() && db->GuidelinesVisible() &&
        PickObjList(db, point, db->GuideLineList(), object))
        return true;
    if (!PicksSnappedPoint(db))
        return false;
    const TGPoint snapped = db->LastSnap().snappedPt;
    // The rectangle has no size because the snapped point is exact; only the object's own aperture
    // gives any tolerance.
    return PickInLayers(db, snapped, TGRect(snapped, snapped), RequestedLayers, object);
}

bool PickObjMask(TGPtr<TGDB> db, short mask, const TGPoint& point, unsigned long& index, TGObjectList& list)
{
    TGObjectSpec object;
    const bool hit = PickObjMask(db, mask, point, object);
    // If nothing was found, this is -1UL, the highest value, so callers must check the result
    // before they use the index.
    index = (unsigned long)object.Index();
    list = object.List();
    return hit;
}

bool PickObject(TGPtr<TGDB> db, TGPoint point, TGObjectSpec& object)
{
    return PickObjMask(db, 0, point, object);
}

bool PickObject(TGPtr<TGDB> db, TGPoint point, unsigned long& index, TGObjectList& list)
{
    return PickObjMask(db, 0, point, index, list);
}

bool PickObject(TGPtr<TGDB> db, TGPoint point, TGObjectSpec& outer, TGObjectSpec& inner)
{
    if (!PickObject(db, point, outer))
        return false;
    // gCurSelSpec can be empty after a hit, because ObjectPick does not record covers.
    inner = gCurSelSpec ? gCurSelSpec : outer;
    return true;
}

bool PickObject(TGPtr<TGDB> db, TGPoint point, TGObjectSpec& outer, TGObjectSpec& inner, SelDiscrimT kinds)
{
    // The old kinds return when this goes out of scope, even if the pick throws.
    const QScopedValueRollback only(gSelDiscrim, kinds);
    return PickObject(db, point, outer, inner);
}

bool PickObject(TGPtr<TGDB> db, TGPoint point, TGObjectSpec& object, SelDiscrimT kinds)
{
    TGObjectSpec inner;
    return PickObject(db, point, object, inner, kinds);
}

bool CanPickFirst(TGPtr<TGDB> db, TGPoint point, SelDiscrimT kinds)
{
    TGObjectSpec object;
    // Because discrimAllOff selects the current kinds, it cannot be used here to ask for no kinds
    // at all.
    return PickObject(db, point, object, kinds == discrimAllOff ? gSelDiscrim : kinds);
}

bool PickOnLayers(TGPtr<TGDB> db, const TGPoint& point, TGLayerFilter layers, TGObjectSpec& object)
{
    gMask = 0;
    object = NoObject(db);
    return PickInLayers(db, point, PickRect(db, point), layers, object);
}

TGObjectSpec FindObject(TGPtr<TGDB> db, const TGPoint& point, const TGRect& frame, TGLayerFilter layers)
{
    if (TGObjectSpec object; PickOnLayers(db, point, layers, object))
        return object;
    TGObjectIterator objects(db, false, &TGObject::VisibleObjectTest, layers);
    // Next runs from the back, opposite to the Prev of a pick, so the rearmost match is returned.
    // The pick globals do not describe an object found this way.
    for (objects.Within(frame); objects.Next();)
        if (frame.Contains(objects.Object()->Bounds()) || ObjTouchesRect(objects.Object(), frame, false))
            return objects.Spec();
    return {};
}

bool PickObjList(TGPtr<TGDB> db, TGPoint point, TGObjectList list, TGObjectSpec& object)
{
    gCurSelSpec.Reset();
    if (PickInList(db, point, PickRect(db, point), list, object))
        return true;
    if (!PicksSnappedPoint(db))
        return false;
    const TGPoint snapped = db->LastSnap().snappedPt;
    return PickInList(db, snapped, TGRect(snapped, snapped), list, object);
}

bool PickMember(TGPtr<TGDB> db, const TGPoint& point, const TGObjectList& members)
{
    // Only the kinds are widened. gCurSelSpec is deliberately not reset: when a group's pick
    // procedure searches its members through this, the member recorded must survive until the
    // group itself is recorded.
    const QScopedValueRollback all(gSelDiscrim, discrimAllOn);
    TGObjectSpec member;
    return PickInList(db, point, PickRect(db, point), members, member);
}

// One object

bool ObjectPick(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    if (!object->CanSelect() || IsTooSmallToSee(*object, Zoom(db)))
        return false;
    // Set before the pick procedure runs, so that the procedure can replace it with the member
    // that it hits.
    gCurrentPickedObject = *object;
    gPickedSymbols.clear();
    const auto pick = object->PickProc();
    if (!pick || !pick(db, point, object))
        return false;
    // Set after the procedure: picks of members inside it write this too, and the outermost object
    // must be the last to do so.
    gCurrSelObj = *object;
    return true;
}

bool ObjectPick(TGPtr<TGDB> db, const TGPoint& point, const TGObjectSpec& object)
{
    // The casts choose the overload for a pointer. Passing the spec itself would call this
    // function again without end.
    if (!ObjectPick(db, point, static_cast<const TGObject*>(static_cast<TGObject*>(object))))
        return false;
    // A member was hit before. But what covers a wall is invisible, so its group is meant.
    if (!gCurSelSpec && !IsCover(*object))
        gCurSelSpec = object;
    return true;
}

// With a slop of 3, a half pen of 4 and zoom 2, the result is 1.5 + 4 = 5.5 in WYSIWYG mode.
// Otherwise pens keep their width in pixels when enlarged, and it is 1.5 + 2 = 3.5. At zoom 1 or
// less the pen is not divided.
double PickAperture(TGPtr<TGDB> db, const TGObject* object)
{
    const double zoom = Zoom(db);
    const bool widthsInPixels = db && !db->WYSIWYG() && zoom > 1;
    return TGUserDefaults::PickSlop() / zoom + object->HalfPenSize() / (widthsInPixels ? zoom : 1);
}

bool CanSelectObject(const TGObject* object)
{
    return object->CanSelect();
}

bool CanSelectXTNLGrp(const TGObject* object)
{
    const ExternalProcedure canSelect(object, &TGMethodTable::CanSelect);
    // A plug-in without this method leaves its objects selectable.
    return !canSelect || canSelect(object);
}
