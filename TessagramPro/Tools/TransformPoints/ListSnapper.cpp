/*
 * Searches objects for an end point, corner or node close to a given point. SnapToList goes from
 * the last object to the first and into groups, and offers candidates to SnapPoint, which keeps
 * the first one inside mBox. As mSnapped is never cleared, an instance serves one search.
 */
#include "TessagramPro/Tools/TransformPoints/ListSnapper.h"

#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/PlaneRects.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

using T = TGObjectType;

// Dividing by the zoom keeps the range equal on screen: a radius of 4 becomes 2 at zoom 2.
aListSnapper::aListSnapper(TGPtr<TGDB> db, const TGPoint& point)
    : mPoint(point), mBox(SetSquareRect(point, TGUserDefaults::SelectionHandleRadius() / db->Zoom()))
{
}

void aListSnapper::SnapPoint(const TGPoint& candidate)
{
    // Callers can offer all points of an object without checking, since those after the first hit
    // are ignored.
    if (mSnapped || !mBox.Contains(candidate))
        return;
    mPoint = candidate;
    mSnapped = true;
}

void aListSnapper::SnapToList(const TGObjectList& list)
{
    // The index is unsigned, so it is compared before it is decreased. Three objects give 2, 1, 0,
    // and an empty list gives none.
    for (unsigned long index = list.size(); index-- > 0 && !mSnapped;)
        SnapToObject(list[index]);
}

bool aListSnapper::SnappedPt(TGPoint& point) const
{
    if (mSnapped)
        point = mPoint;
    return mSnapped;
}

void aListSnapper::SnapToObject(const TGObject& object)
{
    if (HasMembers(object)) {
        SnapToList(object.GroupList());
    } else if (object.WhatObjInSet(T::line, T::dimLine)) {
        SnapPoint(object.Line().p1);
        SnapPoint(object.Line().p2);
    } else if (object.ObjectType() == T::rect) {
        for (const int corner : {0, 2, 1, 3})
            SnapPoint(object.Bounds().GetPt(corner));
    } else if (object.ObjectType() == T::point) {
        SnapPoint(object.DataPoint());
    } else if (NaiveSectCDRect(object.Bounds(), mBox)) {
        // Finding these points can mean building an outline, so the bounds are compared first.
        SnapToCurve(object);
    }
}

void aListSnapper::SnapToCurve(const TGObject& object)
{
    if (object.WhatObjInSet(T::rtArc, T::arc)) {
        TGPoint start, end;
        GetArcPtsR(object, start, end);
        SnapPoint(start);
        SnapPoint(end);
    } else if (object.ObjectType() == T::bez) {
        for (long node = 0; node <= LastNodeIndex(object.PolygonRef()); ++node)
            SnapPoint(BezNodePt(object.PolygonRef(), true, node));
    } else if (object.WhatObjInSet(T::rtRect, T::poly, T::smooth)) {
        const TGPolygonRef polygon =
            HasPointList(object) ? object.PolygonRef() : BuildObjectPoly(&object, kOutlineTolerance);
        for (const TGPoint& point : polygon.Points())
            SnapPoint(point);
    }
}
