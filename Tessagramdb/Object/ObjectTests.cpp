/*
 * Answers yes-or-no questions about an object: whether it can be picked, and whether it is
 * visible, selected or of a certain kind. The tests read the object's own flags and kind, and a
 * few also depend on state outside it, such as the picking mask, the point rectangle or the user's
 * defaults, which has to be set beforehand. One test also shows a message, which a flag limits to
 * a single time until it is armed again.
 */
#include "BMUtilities/Alerts.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Object/TGReferences.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Selection/SelectAdjoining.h"
#include "Tessagramdb/Selection/TGPicking.h"
#include "Tessagramdb/StringTable.h"

#include <algorithm>
#include <functional>
#include <utility>

using T = TGObjectType;

namespace {

bool gTellsOfReferences = true;

} // namespace

void TellOfNextReferenceLeftBehind()
{
    gTellsOfReferences = true;
}

bool TGObject::CanSelect() const
{
    constexpr int kKindsToPick = 64;
    if (Hidden() || EmptyObject() || int(mType) >= kKindsToPick)
        return false;

    // Groups that represent a dimension are treated like the dimension itself.
    T asked = mType;
    if (mType == T::grp) {
        switch (mGroupType) {
        case TGGroupType::linearDim:
        case TGGroupType::radDim:
        case TGGroupType::diamDim:
        case TGGroupType::leaderDim:
            asked = T::dimLine;
            break;
        case TGGroupType::angDim:
            asked = T::dimArc;
            break;
        default:
            break;
        }
    }
    // For a dimension group the filter for dimensions decides, not the one for groups.
    if (!OneSelDescrimOn(asked))
        return false;
    if (asked == T::dimLine || asked == T::dimArc)
        return !TGUserDefaults::HideDimensions();
    return asked != T::xtnlGrp || CanSelectXTNLGrp(this);
}

bool TGObject::AllObjectTest() const
{
    return true;
}

bool TGObject::HoldsHidden() const
{
    // An object that is hidden or has no members answers for itself. Otherwise one hidden member
    // at any depth is enough, and an empty group holds none.
    if (Hidden() || !WhatObjInSet(T::grp, T::xtnlGrp))
        return Hidden();
    const TGObjectList members = GroupList();
    return std::any_of(members.begin(), members.end(), std::mem_fn(&TGObject::HoldsHidden));
}

bool TGObject::VisibleObjectTest() const
{
    return !(mFlags & (kHidden | kDeleted));
}

bool TGObject::NotDeletedObjectTest() const
{
    // Hidden objects fail here as well, not just deleted ones.
    return VisibleObjectTest();
}

bool TGObject::InlineVisibleObjectTest() const
{
    return VisibleObjectTest();
}

bool TGObject::VisibleUnlockedObjectTest() const
{
    return !Locked() && IsShown(*this);
}

bool TGObject::SelectedObjectTest() const
{
    return Selected();
}

bool TGObject::SelectedLockedObjectTest() const
{
    return Selected() && Locked();
}

bool TGObject::SelectedTextTest() const
{
    return Selected() && mType == T::kAdvText;
}

bool TGObject::LineObjectTest() const
{
    return mType == T::line;
}

bool TGObject::GuidelineObjectTest() const
{
    return mType == T::guideLine;
}

bool TGObject::GroupObjectTest() const
{
    return mType == T::grp;
}

bool TGObject::UnpaintedHandlesTest() const
{
    // Of the two flags, the first must be set and the second clear, so stale handles of a deleted
    // object do not count.
    return (mFlags & (kHandlesStale | kDeleted)) == kHandlesStale;
}

bool TGObject::SelectedObjectsSkipRefsTest() const
{
    if (!Selected())
        return false;
    if (mType != T::kRef)
        return true;
    // The first selected reference shows the message and clears the flag, so the others in the
    // same pass stay silent. TellOfNextReferenceLeftBehind has to run before a later pass that
    // should tell again.
    if (std::exchange(gTellsOfReferences, false))
        Error(ReferenceText(u"References will not be copied to the clipboard."_qs));
    return false;
}

bool TGObject::MaskObjectTest() const
{
    return int(mType) == gMask;
}

bool TGObject::HasEndPointsTest() const
{
    return !Deleted() && WhatObjInSet(T::line, T::arc, T::poly, T::smooth, T::bez);
}

bool TGObject::CanAdjoinTest() const
{
    return HasEndPointsTest() && NaiveSectTRect(Bounds(), gPtRect);
}

bool TGObject::OpenBezierTest() const
{
    return Selected() && mType == T::bez && !Closed();
}

bool TGObject::LinesArcOpenPolyOpenSmooth() const
{
    return Selected() && (WhatObjInSet(T::line, T::arc) || (WhatObjInSet(T::poly, T::smooth) && !Closed()));
}
