#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <functional>

class TGDB;
class TGObject;

/// Finds the frontmost object under a point, among those in view. A miss leaves the spec as it was.
class PickInfoBase
{
public:
    explicit PickInfoBase(TGPtr<TGDB> db);
    virtual ~PickInfoBase() = default;

    /// Whether the point hits this object.
    virtual bool PickOneObject(TGPoint where, TGObjectSpec object) const;
    virtual bool PickOneObject(TGPoint where, const TGObject* object) const;

    /// On the layers that commands reach.
    virtual bool PickOneObjS(TGPoint where, TGObjectSpec& found);
    /// The same as if the preference for all layers were on.
    bool PickAllObjS(TGPoint where, TGObjectSpec& found);
    /// On all visible layers, locked ones too.
    bool SpecialPickOneObjS(TGPoint where, TGObjectSpec& found);
    bool PickSomething(TGPoint where);

protected:
    void FollowView();
    /// From the front, among the objects of a walk that lie near the point.
    template <typename Walk>
    bool PickOnWalk(Walk objects, TGPoint where, TGObjectSpec& found) const;

    TGPtr<TGDB> mDB;

private:
    bool IsNear(TGPoint where, const TGObject& object) const;

    TGRect mViewRect;
    double mSlop = 0;
};

/// Picks into groups and references, and guide lines too, and keeps what it found until the next hit.
class PickInfoRec : public PickInfoBase
{
public:
    using Test = std::function<bool(const TGObject&)>;

    explicit PickInfoRec(TGPtr<TGDB> db) : PickInfoBase(db) {}

    using PickInfoBase::PickOneObject;
    bool PickOneObject(TGPoint where, TGObjectSpec object) const override;

    /// On the layers that commands reach; on all visible layers.
    bool PickObjDeep(TGPoint where);
    bool PickObjDeepSpecial(TGPoint where);
    /// The first, then the second where only the current layer was searched.
    bool PickAllObjDeep(TGPoint where);
    /// Looks through all that the tool does not take, such as the center lines of a circle.
    bool PickAllObjDeep(TGPoint where, const Test& isTaken);
    bool PickGuide(TGPoint where);
    bool PickObjOrGuideDeep(TGPoint where) { return PickObjDeep(where) || PickGuide(where); }
    bool PickAllObjOrGuideDeep(TGPoint where) { return PickAllObjDeep(where) || PickGuide(where); }
    /// Bitmaps, pictures and placed PDFs do not count.
    bool PickAllObjOrGuideDeepNoBits(TGPoint where);

    /// Also gives the ends of the line, side or leg that was hit; false for a curve, and at a corner.
    bool PickAllLinePtsDeep(TGPoint where, TGPoint& a, TGPoint& b);
    bool PickAllLinePtsDeepOrGuide(TGPoint where, TGPoint& a, TGPoint& b);

    /// The innermost object that was hit.
    TGObjectSpec TheObjS() const { return mObject; }
    void SetTheObjS(const TGObjectSpec& object) { mObject = object; }
    /// It is no object to change: it lies in a group, or on a layer that commands do not reach.
    bool InGroup() const { return mInGroup; }
    void SetInGroup(bool inGroup) { mInGroup = inGroup; }
    /// The outermost group or reference that was entered last; an empty object when there was none.
    TGObjectSpec GrpObjS() const { return mGroup; }
    TGObject GrpObjSToObj() const;
    /// That of the layer on which the hit object lies, also when it is the member of a group.
    const TGObjectList& LayerList() const { return mLayerList; }

    /// A tool can pass off an object of its own as picked: in a new list, of which the first object counts.
    void NewTheList();
    void AppendToList(const TGObject& object);
    /// The list goes with the last spec of it.
    void RecoverTheList() {}

private:
    void EnterGroup(TGPoint where);
    bool PickObjectInList(TGPoint where, const TGObjectList& list, TGObjectSpec& found) const;

    TGObjectSpec mObject;
    TGObjectSpec mGroup;
    TGObjectList mLayerList;
    Test mIsTaken; ///< null for everything
    bool mInGroup = false;
};

bool PickOneObjS(TGPtr<TGDB> db, TGPoint where, TGObjectSpec& found);
/// For tools that change it: false when the frontmost object at the point is locked or a reference.
bool PickUnlockedObjS(TGPtr<TGDB> db, TGPoint where, TGObjectSpec& found);
/// Whether twice the usual tolerance would have hit an object: the user aimed at it and missed.
bool ClickedNearSomething(TGPtr<TGDB> db, TGPoint where);
/// What a press that found nothing gives back: whether the user aimed at something. Then it is heard too.
bool MissedPick(TGPtr<TGDB> db, TGPoint where);
