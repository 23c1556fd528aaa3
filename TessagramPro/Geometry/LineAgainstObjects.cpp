/*
 * Tests segments against objects and fits guide lines to the page. LineCrossesObj tries the cheap
 * tests first: lines directly, then the bounds, and only then an outline, while groups recurse
 * into their members. Outlines go through CrossingsWith to GetLinePolyInx, limited to the segment,
 * and GotPtOnObj uses the same path but needs the number of hits as well.
 */
#include "TessagramPro/Geometry/LineAgainstObjects.h"

#include "TessagramPro/Geometry/Crossings.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"

using T = TGObjectType;

namespace {

TGPolygonRef CrossingsWith(const TGPoint& a, const TGPoint& b, const TGPolygonRef& outline)
{
    TGObject polygon(T::poly);
    polygon.SetPolygonRef(outline);
    TGPolygonRef points;
    GetLinePolyInx(a, b, polygon, true, points);
    return points;
}

bool Crosses(const TGPoint& a, const TGPoint& b, const TGPolygonRef& outline)
{
    return CrossingsWith(a, b, outline).size() > 0;
}

/// Returns the outline without the two radii that close a filled arc.
TGPolygonRef BareOutline(TGObject object)
{
    object.SetFillPattern(kNonePat());
    return BuildObjectPoly(&object, kOutlineTolerance);
}

} // namespace

bool LineCrossesObj(TGPoint a, TGPoint b, const TGObject& object)
{
    if (object.WhatObjInSet(T::line, T::dimLine))
        return LineCrossesLine(a, b, object);
    // Called for every object whenever the pointer moves. Most objects are far away, and need no outline.
    TGRect reach(a, b);
    // A horizontal or vertical segment spans a rectangle without area. From (0, 5) to (10, 5),
    // this makes it reach from (−1, 4) to (11, 6).
    reach.Outset(1);
    if (!NaiveSectCDRect(reach, object.Bounds()))
        return false;

    if (IsShape(object))
        return Crosses(a, b, BuildObjectPoly(&object, kOutlineTolerance));
    if (object.ObjectType() == T::dimArc)
        return Crosses(a, b, BareOutline(object));
    if (object.ObjectType() == T::bits)
        return Crosses(a, b, TGPolygonRef(object.CropRect(), object.RotationAngle()));
    if (object.WhatObjInSet(T::user, T::vector, T::pict, T::kAdvText, T::toolText))
        return LineCrossesAnyObj(a, b, object);
    if (!HasMembers(object))
        return false;
    // Hidden members are skipped here, at every depth, but the visibility of the outermost object
    // is not tested.
    const TGObjectList members = object.GroupList();
    return std::any_of(members.begin(), members.end(), [&](const TGObject& member) {
        return member.VisibleObjectTest() && LineCrossesObj(a, b, member);
    });
}

bool LineCrossesLine(TGPoint a, TGPoint b, const TGObject& line)
{
    return LineCrossesLine(a, b, line.Line().p1, line.Line().p2);
}

bool LineCrossesPoly(TGPoint a, TGPoint b, const TGObject& polygon)
{
    return HasPointList(polygon) && Crosses(a, b, polygon.PolygonRef());
}

bool LineCrossesAnyObj(TGPoint a, TGPoint b, const TGObject& object)
{
    return LineCrossesRect(a, b, object.Bounds());
}

bool GotPtOnObj(TGPoint a, TGPoint b, const TGObject& object, TGPoint& at)
{
    if (object.WhatObjInSet(T::line, T::dimLine))
        return LineCrossesLine(a, b, object.Line().p1, object.Line().p2, at);
    if (!object.WhatObjInSet(T::rtArc, T::arc) && !HasPointList(object))
        return false;
    // A filled arc must not count its two closing radii, since a hit on one of them would spoil
    // the count of exactly one.
    const TGPolygonRef points = CrossingsWith(a, b, BareOutline(object));
    if (points.size() == 1)
        at = points.front();
    return points.size() == 1;
}

bool GoodIntersection(TGPoint p1, TGPoint p2, TGPoint p3, TGPoint p4, TGPoint& out)
{
    // `out` may be overwritten even if the result is false, because the crossing is computed
    // before it is tested against p3–p4.
    return Intersection(p1, p2, p3, p4, out) && PtinLine(p3, p4, out);
}

bool SetOurGuideLine(const TGPtr<TGDB>& db, TGPoint& a, TGPoint& b)
{
    const TGRect page(TGPoint(), db->DrawingSize());
    std::vector<TGPoint> met;
    // The last edge ends at GetPt(4), which has to be the first corner again. The points are found
    // in the order of the edges, so a and b may end up in the opposite order along the line.
    for (int edge = 0; edge < 4; ++edge)
        if (TGPoint point; GoodIntersection(a, b, page.GetPt(edge), page.GetPt(edge + 1), point))
            met.push_back(point);
    if (met.empty())
        return false;

    // Two edges meet in each corner, so both points may be the same corner.
    const TGPoint far =
        std::ranges::max(met, {}, [&](const TGPoint& p) { return LineMagnitude(met.front(), p); });
    if (AlmostEqualPt(met.front(), far))
        return false;
    a = met.front();
    b = far;
    return true;
}

// The flags must start out false. The point is stored before a flag changes, because haveFirst
// selects the target in both statements.
void ConsiderE(TGPoint point, TGPoint& first, TGPoint& second, bool& haveFirst, bool& haveSecond)
{
    (haveFirst ? second : first) = point;
    (haveFirst ? haveSecond : haveFirst) = true;
}

void ConstrainHOrV(bool slanted, TGPoint a, TGPoint b, TGPoint& p)
{
    // A level line with `slanted` false gives true != false and moves p; with `slanted` true, the
    // two are equal and p stays.
    if ((IsVertical(a, b) || IsHorizontal(a, b)) != slanted)
        p = FernPerpendicularPt(p, a, b);
}
