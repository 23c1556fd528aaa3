#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;
class TGObject;
class TGObjectList;

/// Snaps a point to the ends, corners and nodes of objects that are in no drawing. The first one that lies
/// within a handle's reach wins, from the front of the list; not the nearest.
class aListSnapper
{
public:
    aListSnapper(TGPtr<TGDB> db, const TGPoint& point);

    void SnapPoint(const TGPoint& candidate);
    void SnapToList(const TGObjectList& list);
    /// Leaves the point alone when nothing was found.
    bool SnappedPt(TGPoint& point) const;

private:
    void SnapToObject(const TGObject& object);
    void SnapToCurve(const TGObject& object);

    TGPoint mPoint;
    TGRect mBox;
    bool mSnapped = false;
};
