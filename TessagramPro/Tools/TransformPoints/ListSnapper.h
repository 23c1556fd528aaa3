#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;
class TGObject;
class TGObjectList;

/// Snaps a point to end points, corners and nodes of objects that aren't in a drawing. From the front of the
/// list, uses the first point within the range of a handle, not the nearest.
class aListSnapper
{
public:
    aListSnapper(TGPtr<TGDB> db, const TGPoint& point);

    void SnapPoint(const TGPoint& candidate);
    void SnapToList(const TGObjectList& list);
    /// Doesn't change the point if nothing was found.
    bool SnappedPt(TGPoint& point) const;

private:
    void SnapToObject(const TGObject& object);
    void SnapToCurve(const TGObject& object);

    TGPoint mPoint;
    TGRect mBox;
    bool mSnapped = false;
};
