/*
 * Finds the object under a point by walking a layer, a list or the guides, with a cheap test of
 * the extents before the exact one. PickInfoRec continues from the object on the layer into groups
 * and references, and keeps the outcome in mObject, mGroup, mLayerList and mInGroup, which belong
 * together and should be read after a successful search. The view and the tolerance are cached:
 * only the constructor and PickObjDeep refresh them, so a long-lived object that calls another
 * search first works with the earlier view.
 */
#include "TessagramPro/Operations/Picking.h"

#include "Platform/Defaults.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/PlaneRects.h"
#include "TessagramPro/Operations/LegPicking.h"
#include "TessagramPro/Operations/ObjectFilters.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Selection/TGPicking.h"

#include <QScopedValueRollback>

using enum TGObjectType;

namespace {

/// Returns the null list for an object without members.
TGObjectList MembersOf(const TGObject& object)
{
    if (HasMembers(object))
        return object.GroupList();
    return object.ObjectType() == kRef ? object.ReferenceData().ObjList() : TGObjectList(nullptr);
}

TGListIterator Shown(const TGObjectList& list)
{
    return {list, false, &TGObject::VisibleObjectTest};
}

TGObjectIterator Shown(const TGPtr<TGDB>& db, TGLayerFilter layers)
{
    return {db, false, &TGObject::VisibleObjectTest, layers};
}

} // namespace

PickInfoBase::PickInfoBase(TGPtr<TGDB> db) : mDB(db)
{
    FollowView();
}

void PickInfoBase::FollowView()
{
    mViewRect = mDB->ViewRect();
    // The slop only excludes distant objects. The objects' own tests are exact, and use pixels.
    const double zoom = mDB->Zoom();
    const double scaled = zoom * TGUserDefaults::PickSlop();
    // Takes the larger of two tolerances, so that it does not get too small at either end of the
    // zoom range. For a preference of 3, zoom 4 gives max(12, 0.75) = 12, and zoom 0.25 gives
    // max(4.75, 12) = 12.
    mSlop = std::max(scaled < 1 ? scaled + 4 : scaled, TGUserDefaults::PickSlop() / zoom);
}

bool PickInfoBase::IsNear(TGPoint where, const TGObject& object) const
{
    const TGRect extents = object.Extents();
    return !object.Deleted() && NaiveSectCDRect(extents, mViewRect) &&
           NaiveSectCDRect(extents, SetSquareRect(where, mSlop));
}

bool PickInfoBase::PickOneObject(TGPoint where, TGObjectSpec object) const
{
    return IsNear(where, object) && ObjectPick(mDB, where, object);
}

bool PickInfoBase::PickOneObject(TGPoint where, const TGObject* object) const
{
    return object && IsNear(where, *object) && ObjectPick(mDB, where, object);
}

// PickOneObject is virtual, so the test of a PickInfoRec takes effect in this walk too. The
// template is defined here and can therefore only be instantiated in this file.
template <typename Walk>
bool PickInfoBase::PickOnWalk(Walk objects, TGPoint where, TGObjectSpec& found) const
{
    objects.Within(SetSquareRect(where, mSlop));
    while (objects.Prev()) {
        if (PickOneObject(where, objects.Spec())) {
            found = objects.Spec();
            return true;
        }
    }
    return false;
}

bool PickInfoBase::PickOneObjS(TGPoint where, TGObjectSpec& found)
{
    return PickOnWalk(Shown(mDB, RequestedLayers), where, found);
}

bool PickInfoBase::PickAllObjS(TGPoint where, TGObjectSpec& found)
{
    // Tests each layer as if it were the current one. Changing the preference temporarily would send a
    // notification at every move of the pointer.
    const TGLayerFilter anyRequested = [](TGPtr<TGDB> db, const std::shared_ptr<TGLayer>& layer,
                                          unsigned long) {
        return RequestedLayers(db, layer, db->FindLayerIndex(layer->LayerID()));
    };
    return PickOnWalk(Shown(mDB, anyRequested), where, found);
}

bool PickInfoBase::SpecialPickOneObjS(TGPoint where, TGObjectSpec& found)
{
    return PickOnWalk(Shown(mDB, VisibleLayers), where, found);
}

bool PickInfoBase::PickSomething(TGPoint where)
{
    TGObjectSpec found;
    return PickOneObjS(where, found);
}

bool PickInfoRec::PickOneObject(TGPoint where, TGObjectSpec object) const
{
    // With a test, a group counts as hit only if an accepted member is hit, at any depth.
    // Otherwise a group in front, hit only at a rejected member, would hide accepted objects
    // behind it.
    if (!mIsTaken)
        return PickInfoBase::PickOneObject(where, object);
    if (const TGObjectList members = MembersOf(object)) {
        TGObjectSpec hit;
        return PickOnWalk(Shown(members), where, hit);
    }
    return mIsTaken(object) && PickInfoBase::PickOneObject(where, object);
}

bool PickInfoRec::PickObjDeep(TGPoint where)
{
    FollowView();
    if (!PickOneObjS(where, mObject))
        return false;
    EnterGroup(where);
    return true;
}

bool PickInfoRec::PickObjDeepSpecial(TGPoint where)
{
    if (!SpecialPickOneObjS(where, mObject))
        return false;
    EnterGroup(where);
    return true;
}

// The layer's list and the group are saved first, because mObject is then replaced by the member.
// If no member is hit, mObject stays the group and mInGroup is false. For an object without
// members, mGroup keeps its earlier value.
void PickInfoRec::EnterGroup(TGPoint where)
{
    mLayerList = mObject.List();
    const TGObjectList members = MembersOf(mObject);
    if (members)
        mGroup = mObject;
    mInGroup = members && PickObjectInList(where, members, mObject);
}

// Writes to found only at the innermost level. If a nested group is hit but none of its members
// is, the search fails without trying objects further back.
bool PickInfoRec::PickObjectInList(TGPoint where, const TGObjectList& list, TGObjectSpec& found) const
{
    TGObjectSpec hit;
    if (!PickOnWalk(Shown(list), where, hit))
        return false;
    if (const TGObjectList members = MembersOf(hit))
        return PickObjectInList(where, members, found);
    found = hit;
    return true;
}

bool PickInfoRec::PickAllObjDeep(TGPoint where)
{
    if (PickObjDeep(where))
        return true;
    if (TGUserDefaults::AllLayers() || !PickObjDeepSpecial(where))
        return false;
    // An object on another layer counts as grouped, so that tools do not change it, even if it
    // lies directly on that layer. Outermost() therefore cannot rely on this flag alone.
    mInGroup = mInGroup || mObject.List() != mDB->CurrentList();
    return true;
}

bool PickInfoRec::PickAllObjDeep(TGPoint where, const Test& isTaken)
{
    // Restores the previous test on return, so that later searches are not filtered.
    const QScopedValueRollback only(mIsTaken, isTaken);
    return PickAllObjDeep(where);
}

bool PickInfoRec::PickGuide(TGPoint where)
{
    // Stays false even for a member of a group of guides, so Outermost() returns the guide itself
    // and not its group.
    mInGroup = false;
    mLayerList = mDB->GuideLineList();
    if (!mDB->GuidelinesVisible())
        return false;
    for (TGListIterator guides = Shown(mDB->GuideLineList()); guides.Next();) {
        const TGObjectSpec& guide = guides.Spec();
        if (guide->ObjectType() == grp && PickOnWalk(Shown(guide->GroupList()), where, mObject))
            return true;
        if (guide->ObjectType() == guideLine && PickOneObject(where, guide)) {
            mObject = guide;
            return true;
        }
    }
    return false;
}

bool PickInfoRec::PickAllObjOrGuideDeepNoBits(TGPoint where)
{
    // A picture does not end the search, as a guide at the same point still counts. Without one
    // the result is false, although mObject is then the picture.
    return (PickAllObjDeep(where) && !IsPicture(*mObject)) || PickGuide(where);
}

bool PickInfoRec::PickAllLinePtsDeep(TGPoint where, TGPoint& a, TGPoint& b)
{
    if (!PickAllObjDeep(where))
        return false;
    const TGObject& object = mObject;
    if (object.WhatObjInSet(rect, rtRect, rrect, poly))
        return PickRectOrPolyLinePts(mDB, object, where, a, b);
    if (object.WhatObjInSet(bits, pdf, kAdvText))
        return PickBitsPDForTextLinePts(mDB, object, where, a, b);
    if (!object.WhatObjInSet(line, dimLine))
        return false;
    object.GetLinePts(a, b);
    return true;
}

bool PickInfoRec::PickAllLinePtsDeepOrGuide(TGPoint where, TGPoint& a, TGPoint& b)
{
    if (PickAllLinePtsDeep(where, a, b))
        return true;
    if (!PickGuide(where))
        return false;
    mObject->GetLinePts(a, b);
    return true;
}

TGObject PickInfoRec::GrpObjSToObj() const
{
    return mGroup ? mGroup.List()[mGroup.Index()] : TGObject();
}

TGObjectSpec PickInfoRec::Outermost() const
{
    // Comparing the lists tells a real member from an object that is only on another layer. For
    // the latter, mGroup may be left over from an earlier hit.
    return mInGroup && mObject.List() != mLayerList ? mGroup : mObject;
}

void PickInfoRec::NewTheList()
{
    mObject.List() = TGObjectList();
}

void PickInfoRec::AppendToList(const TGObject& object)
{
    // Call NewTheList() first. Otherwise the object is added to the list of the last hit, which
    // may be a layer of the drawing, and index 0 refers to a different object.
    AppendObj(object, mObject.List());
    mObject.Index() = 0;
}

bool PickOneObjS(TGPtr<TGDB> db, TGPoint where, TGObjectSpec& found)
{
    return PickInfoBase(db).PickOneObjS(where, found);
}

bool PickUnlockedObjS(TGPtr<TGDB> db, TGPoint where, TGObjectSpec& found)
{
    return PickOneObjS(db, where, found) && AllVisUnlockedNonRefObjs(&*found);
}

bool ClickedNearSomething(TGPtr<TGDB> db, TGPoint where)
{
    // Must exist before the PickInfoBase, whose constructor reads the preference into its
    // tolerance.
    const Platform::TemporaryDefault wider(u"TX10_PickSlop"_qs, 2 * TGUserDefaults::PickSlop());
    return PickInfoBase(db).PickSomething(where);
}

bool MissedPick(TGPtr<TGDB> db, TGPoint where)
{
    const bool aimed = ClickedNearSomething(db, where);
    if (aimed)
        PlayMissedPickSnd();
    return aimed;
}
