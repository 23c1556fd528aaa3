#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObject;
class TGObjectSpec;

// The two ends of an open object, and whether it can be joined to others there.

/// Returns the path of a spline, and any other object itself.
const TGObject& JoinablePath(const TGObject& object);
/// Finds the ends of a line, arc, polygon, curve or spline. For other kinds, the points do not change.
void GetFirstLastPts(const TGObject& object, TGPoint& first, TGPoint& last);

/// Ends that are less than half a unit apart count as one point.
bool BelowMinimumJoinLength(double length);
bool AboveMinimumJoinLength(TGPoint a, TGPoint b);

/// Whether the object is a line, an arc, or an open polygon, curve or spline.
bool CanJoin(const TGObject& object);
bool CanJoin(const TGObjectSpec& object);
/// Whether the second object is not the first, and can be joined to it. A shape without a pen can't be joined
/// to one with a pen: it is the floor of a colored room, and its ends lie where the walls end.
bool CanJoinTwo(const TGObjectSpec& first, const TGObjectSpec& second);
/// For iterating over objects: the object must also be visible and unlocked.
bool AllJoinableObjs(const TGObject* object);
/// Finds the object under the point if it can be joined and its ends are apart.
bool PickGoodJoinObj(const TGPtr<TGDB>& db, TGPoint point, TGObjectSpec& picked, TGPoint& first,
                     TGPoint& last);
