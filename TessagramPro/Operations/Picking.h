#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <functional>

class TGDB;
class TGObject;

/// Finds the frontmost object under a point, within the visible area. If nothing is hit, `found` does not
/// change.
class PickInfoBase
{
public:
    explicit PickInfoBase(TGPtr<TGDB> db);
    virtual ~PickInfoBase() = default;

    /// Whether the point hits this object.
    virtual bool PickOneObject(TGPoint where, TGObjectSpec object) const;
    virtual bool PickOneObject(TGPoint where, const TGObject* object) const;

    /// Searches the layers that commands work on.
    virtual bool PickOneObjS(TGPoint where, TGObjectSpec& found);
    /// Searches as if the preference for all layers were on.
    bool PickAllObjS(TGPoint where, TGObjectSpec& found);
    /// Searches all visible layers, also locked ones.
    bool SpecialPickOneObjS(TGPoint where, TGObjectSpec& found);
    bool PickSomething(TGPoint where);

protected:
    void FollowView();
    /// Searches the objects near the point, starting with the frontmost.
    template <typename Walk>
    bool PickOnWalk(Walk objects, TGPoint where, TGObjectSpec& found) const;

    TGPtr<TGDB> mDB;

private:
    bool IsNear(TGPoint where, const TGObject& object) const;

    TGRect mViewRect;
    double mSlop = 0;
};

/// Also finds guide lines, and the members of groups and references. Keeps the object that it found until the
/// next hit.
class PickInfoRec : public PickInfoBase
{
public:
    using Test = std::function<bool(const TGObject&)>;

    explicit PickInfoRec(TGPtr<TGDB> db) : PickInfoBase(db) {}

    using PickInfoBase::PickOneObject;
    bool PickOneObject(TGPoint where, TGObjectSpec object) const override;

    /// The first searches the layers that commands work on, the second all visible layers.
    bool PickObjDeep(TGPoint where);
    bool PickObjDeepSpecial(TGPoint where);
    /// Calls the first. If that finds nothing and has only searched the current layer, calls the second.
    bool PickAllObjDeep(TGPoint where);
    /// Ignores all objects that the tool does not accept, such as the center lines of a circle.
    bool PickAllObjDeep(TGPoint where, const Test& isTaken);
    bool PickGuide(TGPoint where);
    bool PickObjOrGuideDeep(TGPoint where) { return PickObjDeep(where) || PickGuide(where); }
    bool PickAllObjOrGuideDeep(TGPoint where) { return PickAllObjDeep(where) || PickGuide(where); }
    /// Bitmaps, pictures and placed PDFs do not count.
    bool PickAllObjOrGuideDeepNoBits(TGPoint where);

    /// Also finds the ends of the line, side or leg that was hit. Returns false for a curve, and at a corner.
    bool PickAllLinePtsDeep(TGPoint where, TGPoint& a, TGPoint& b);
    bool PickAllLinePtsDeepOrGuide(TGPoint where, TGPoint& a, TGPoint& b);

    /// The innermost object that was hit.
    TGObjectSpec TheObjS() const { return mObject; }
    void SetTheObjS(const TGObjectSpec& object) { mObject = object; }
    /// Whether the object must not be changed, because it is in a group or on a layer that commands do not
    /// work on.
    bool InGroup() const { return mInGroup; }
    void SetInGroup(bool inGroup) { mInGroup = inGroup; }
    /// The outermost group or reference of the last object that was found in one; empty if there was none.
    TGObjectSpec GrpObjS() const { return mGroup; }
    TGObject GrpObjSToObj() const;
    /// The object on the layer: the one that was hit, or the outermost group or reference that contains it.
    TGObjectSpec Outermost() const;
    /// The list of the layer that contains the object, even if the object is in a group.
    const TGObjectList& LayerList() const { return mLayerList; }

    /// With these, a tool can treat an object of its own as picked: the first object of a new list.
    void NewTheList();
    void AppendToList(const TGObject& object);
    /// Does nothing. The list is deleted with the last spec that refers to it.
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
/// For tools that change the object. Returns false if the frontmost object at the point is locked or a
/// reference.
bool PickUnlockedObjS(TGPtr<TGDB> db, TGPoint where, TGObjectSpec& found);
/// Whether twice the usual tolerance would have hit an object: the user aimed at it and missed.
bool ClickedNearSomething(TGPtr<TGDB> db, TGPoint where);
/// Returns whether the user aimed at something, and then also plays a sound. A press procedure that found
/// nothing must return this.
bool MissedPick(TGPtr<TGDB> db, TGPoint where);
