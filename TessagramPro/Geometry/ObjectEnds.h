#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObject;
class TGObjectSpec;

// The two ends of an open object, and what can be joined there.

/// Of a spline its path, of anything else the object itself.
const TGObject& JoinablePath(const TGObject& object);
/// Of a line, arc, polygon, curve or spline. Other kinds leave both points alone.
void GetFirstLastPts(const TGObject& object, TGPoint& first, TGPoint& last);

/// Ends that are less than half a unit apart are one.
bool BelowMinimumJoinLength(double length);
bool AboveMinimumJoinLength(TGPoint a, TGPoint b);

/// A line, an arc, or an open polygon, curve or spline.
bool CanJoin(const TGObject& object);
bool CanJoin(const TGObjectSpec& object);
/// Whether the second is another object, and can be joined.
bool CanJoinTwo(const TGObjectSpec& first, const TGObjectSpec& second);
/// A test for walks: visible and unlocked too.
bool AllJoinableObjs(const TGObject* object);
/// The object under the point, if it can be joined and its ends lie apart.
bool PickGoodJoinObj(const TGPtr<TGDB>& db, TGPoint point, TGObjectSpec& picked, TGPoint& first,
                     TGPoint& last);
