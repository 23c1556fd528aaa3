/*
 * Finds the end points of open objects and decides which objects can be joined there. A spline is
 * a group, so CanJoin and GetFirstLastPts first go through JoinablePath and work on the Bezier
 * inside it. PickGoodJoinObj runs the whole chain for the object under a point: pick, CanJoin,
 * ends, length.
 */
#include "TessagramPro/Geometry/ObjectEnds.h"

#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/ObjectFilters.h"
#include "TessagramPro/Operations/Picking.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"

using T = TGObjectType;

namespace {

// A length of exactly 0.5 is long enough: one test uses <, the other >=.
constexpr double kMinimumJoinLength = 0.5;

} // namespace

const TGObject& JoinablePath(const TGObject& object)
{
    return IsSplineID(&object) && !object.GroupList().empty() ? object.GroupList()[0] : object;
}

void GetFirstLastPts(const TGObject& object, TGPoint& first, TGPoint& last)
{
    const TGObject& path = JoinablePath(object);
    if (path.ObjectType() == T::line)
        return path.GetLinePts(first, last);
    if (path.WhatObjInSet(T::rtArc, T::arc))
        return path.GetArcPoints(first, last);
    if (!HasPointList(path))
        return;

    const TGPolygonRef points = path.PolygonRef();
    // The outermost points of a Bezier are control points, so the curve starts at index 1 and ends
    // one before the last: with points 0 to 5, at 1 and 4.
    const int outerControl = path.ObjectType() == T::bez ? 1 : 0;
    if (points.size() <= outerControl)
        return;
    first = points.GetPoint(outerControl);
    last = points.GetPoint(points.LastIndex() - outerControl);
}

bool BelowMinimumJoinLength(double length)
{
    return length < kMinimumJoinLength;
}

bool AboveMinimumJoinLength(TGPoint a, TGPoint b)
{
    return LineLength(a, b) >= kMinimumJoinLength;
}

bool CanJoin(const TGObject& object)
{
    const TGObject& path = JoinablePath(object);
    return path.WhatObjInSet(T::line, T::rtArc, T::arc) || (HasPointList(path) && !path.Closed());
}

bool CanJoin(const TGObjectSpec& object)
{
    return object.Valid() && CanJoin(static_cast<TGObject&>(object));
}

bool CanJoinTwo(const TGObjectSpec& first, const TGObjectSpec& second)
{
    const auto hasPen = [](const TGObject& object) { return bool(JoinablePath(object).PenPattern()); };
    // The order matters: a shape with a pen rejects a second one without, but not the reverse.
    // Only `second` is tested with CanJoin here.
    return first != second && CanJoin(second) && (hasPen(*second) || !hasPen(*first));
}

bool AllJoinableObjs(const TGObject* object)
{
    return object && AllVisUnlockedNonRefObjs(object) && CanJoin(*object);
}

bool PickGoodJoinObj(const TGPtr<TGDB>& db, TGPoint point, TGObjectSpec& picked, TGPoint& first,
                     TGPoint& last)
{
    TGObjectSpec hit;
    if (!PickOneObjS(db, point, hit) || !CanJoin(hit))
        return false;
    // The ends are collected locally, so that the caller's arguments change only on success.
    TGLine ends;
    GetFirstLastPts(static_cast<TGObject&>(hit), ends.p1, ends.p2);
    if (!AboveMinimumJoinLength(ends.p1, ends.p2))
        return false;
    picked = hit;
    first = ends.p1;
    last = ends.p2;
    return true;
}
