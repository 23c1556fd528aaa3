/*
 * Finds the leg of an object that lies under or nearest to a point, working on outlines made of
 * straight legs. The PickLeg family turns the object into a polygon, runs PickPolyLeg() on its
 * outlines through PickLegEnds(), and keeps the nearest result, so it can return a leg that is far
 * away. The two functions that return bool go through PickOnlySide() instead, and demand exactly
 * one hit. Both ways rest on MyTestLine(), which turns a tolerance in pixels into drawing units
 * with the zoom of the database.
 */
#include "TessagramPro/Operations/LegPicking.h"

#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectEnds.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/ObjectMeasures.h"
#include "TessagramPro/Operations/PolygonObjects.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"

#include <limits>

namespace {

// Added to the tolerance in pixels before the division by the zoom, so it feels the same at any
// magnification.
constexpr double kSparePixels = 2;

TGPoint NearestOnLeg(TGPoint a, TGPoint b, TGPoint where)
{
    // The dot product is compared with 0 and the squared length, which tells without a division
    // whether the foot lies between the ends. For the leg (0, 0)–(10, 0), the point (4, 3) gives
    // 40 of 100 and the foot (4, 0), while (12, 3) gives 120 and returns b. A leg without length
    // gives 0 and returns a, so PerpendicularPt() isn't asked for a line through two equal points.
    const TGPoint along = b - a;
    const double reach = (where - a).Dot(along);
    if (reach <= 0)
        return a;
    return reach >= along.LengthSquared() ? b : PerpendicularPt(a, b, where);
}

void PickLegEnds(TGPtr<TGDB> db, TGPoint where, const TGObject& polygon, TGPoint& a, TGPoint& b,
                 TGPoint& foot)
{
    double least = std::numeric_limits<double>::infinity();
    for (const TGPolygonRef& points : OutlinesRoundArea(polygon.PolygonRef())) {
        // The copy keeps the attributes of the polygon, from which PickPolyLeg() takes the pen
        // width for its tolerance.
        TGObject outline = polygon.Copy();
        outline.SetPolygonRef(points);
        long leg = 0;
        TGPoint nearest;
        PickPolyLeg(db, where, outline, leg, nearest);
        // With equal distances, the earlier outline wins.
        if (const double distance = LineLength(where, nearest); distance < least) {
            least = distance;
            foot = nearest;
            // An outline of one point has no second end to read, so both ends become that point.
            a = points.size() > 1 ? points.GetPoint(int(leg)) : foot;
            b = points.size() > 1 ? points.GetPoint(int(leg) + 1) : foot;
        }
    }
}

// Leaves `a` and `b` as they are unless exactly one side is hit. Only consecutive points form a
// side, so a closing side counts only if the outline repeats its first point at the end.
bool PickOnlySide(TGPtr<TGDB> db, const std::vector<TGPoint>& outline, double tolerance, TGPoint where,
                  TGPoint& a, TGPoint& b)
{
    std::vector<TGLine> hit;
    for (std::size_t i = 1; i < outline.size(); ++i) {
        if (MyTestLine(db, outline[i - 1], outline[i], where, tolerance))
            hit.emplace_back(outline[i - 1], outline[i]);
    }
    if (hit.size() != 1)
        return false;
    a = hit.front().p1;
    b = hit.front().p2;
    return true;
}

} // namespace

double GetTestPenWidth(TGPtr<TGDB> db, const TGAttributeRec& attributes)
{
    return attributes.HalfPenSize() * db->Zoom();
}

bool MyTestLine(TGPtr<TGDB> db, TGPoint a, TGPoint b, TGPoint where, double tolerance)
{
    // With a tolerance of 1 pixel and a zoom of 2, this is (1 + 2) / 2 = 1.5 drawing units.
    const double reach = (tolerance + kSparePixels) / db->Zoom();
    if (IsHorizontal(a, b) || IsVertical(a, b))
        return NaiveSectCDRect(TGRect(a, b), SetSquareRect(where, reach));
    return LineLength(where, NearestOnLeg(a, b, where)) <= reach;
}

void PickPolyLeg(TGPtr<TGDB> db, TGPoint where, const TGObject& polygon, long& leg, TGPoint& foot)
{
    const TGPolygonRef points = polygon.PolygonRef();
    const double tolerance = GetTestPenWidth(db, polygon.Attributes());
    leg = 0;
    // The first point is the distance to beat, and remains the answer if no leg is hit or comes
    // nearer.
    foot = points.GetPoint(0);
    for (int i = 0; i < points.LastIndex(); ++i) {
        const TGPoint a = points.GetPoint(i), b = points.GetPoint(i + 1);
        const TGPoint nearest = NearestOnLeg(a, b, where);
        const bool hit = MyTestLine(db, a, b, where, tolerance);
        // A hit wins even if an earlier leg was nearer, and ends the search. Without a hit, the
        // comparison is strict, so of two legs that are equally near, the earlier one stays.
        // PickLegFacing() settles that case differently.
        if (hit || LineLength(where, nearest) < LineLength(where, foot)) {
            leg = i;
            foot = nearest;
        }
        if (hit)
            return;
    }
}

void PickLeg(TGPtr<TGDB> db, TGPoint where, const TGObject& path, TGPoint& a, TGPoint& b, TGPoint& foot)
{
    if (IsSplineID(&path))
        PickSpline(db, where, path, a, b, foot);
    else
        PickLegEnds(db, where, PenPath(path), a, b, foot);
}

void PickLegFacing(TGPtr<TGDB> db, TGPoint where, const TGObject& path, TGPoint& a, TGPoint& b, TGPoint& foot)
{
    PickLeg(db, where, path, a, b, foot);
    const auto distanceOff = [where](TGPoint from, TGPoint to) {
        // The cross product with a unit vector is the distance from the endless line through the
        // leg, not from the leg itself.
        return std::abs((to - from).Normalized().Cross(where - from));
    };
    for (const TGPolygonRef& points : OutlinesRoundArea(PenPath(JoinablePath(path)).PolygonRef())) {
        for (int leg = 0; leg < points.LastIndex(); ++leg) {
            const TGPoint from = points.GetPoint(leg), to = points.GetPoint(leg + 1);
            // Beyond a corner, NearestOnLeg() returns the shared end itself for both legs, so the
            // exact comparison finds them. With the legs (-10, 0)–(0, 0) and (0, 0)–(0, 10) and
            // the point (3, -1), both have the foot (0, 0), but the lines are 1 and 3 away, so the
            // second leg is returned.
            if (NearestOnLeg(from, to, where) == foot && distanceOff(from, to) > distanceOff(a, b)) {
                a = from;
                b = to;
            }
        }
    }
}

void PickBSpline(TGPtr<TGDB> db, TGPoint where, const TGObject& curve, TGPoint& a, TGPoint& b, TGPoint& foot)
{
    PickLegEnds(db, where, BSplineToPoly(curve), a, b, foot);
}

void PickBez(TGPtr<TGDB> db, TGPoint where, const TGObject& curve, TGPoint& a, TGPoint& b, TGPoint& foot)
{
    PickLegEnds(db, where, PenPath(curve), a, b, foot);
}

void PickSpline(TGPtr<TGDB> db, TGPoint where, const TGObject& spline, TGPoint& a, TGPoint& b, TGPoint& foot)
{
    // Only the first member of the group is searched. An empty group returns the point itself as
    // leg and foot, which makes the distance zero.
    const TGObjectList members = spline.GroupList();
    if (members.empty())
        a = b = foot = where;
    else
        PickBez(db, where, members[0], a, b, foot);
}

bool PickRectOrPolyLinePts(TGPtr<TGDB> db, const TGObject& object, TGPoint where, TGPoint& a, TGPoint& b)
{
    const TGObject polygon = PenPath(object);
    return PickOnlySide(db, polygon.PolygonRef().Points(), GetTestPenWidth(db, polygon.Attributes()), where,
                        a, b);
}

bool PickBitsPDForTextLinePts(TGPtr<TGDB> db, const TGObject& object, TGPoint where, TGPoint& a, TGPoint& b)
{
    using enum TGObjectType;
    if (!object.WhatObjInSet(bits, pdf, kAdvText))
        return false;
    const TGPolygonRef outline(VisibleFrame(object), object.RotationAngle());
    // The frame is turned with the object, so a slanted side is tested where it is seen. There is
    // no pen width here: the fixed tolerance of 1 makes a reach of 3 pixels with the spare ones.
    return PickOnlySide(db, outline.Points(), 1, where, a, b);
}
