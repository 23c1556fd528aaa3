/*
 * Collects the edges of a drawing once and then tells where they meet a given line. The
 * constructor walks over the visible objects, and Add sorts their shapes into straight legs,
 * ellipses and Bézier curves; guide lines get a list of their own. CrossingsWith only reads these
 * lists, so one instance can serve many lines.
 */
#include "TessagramProTools/Hatchet/HatchetEdges.h"

#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/Crossings.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Geometry/PlaneRects.h"
#include "TessagramPro/Operations/BezierShapes.h"
#include "TessagramPro/Operations/ObjectFilters.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Object/ObjectToPoly.h"

using T = TGObjectType;

namespace {

constexpr double kShortestInPixels[] = {4, 8, 16};

} // namespace

// The limit in pixels is divided by the zoom to get drawing units: medium at zoom 2 gives 8 / 2 =
// 4. ChopVision is the index, so its values must stay in step with kShortestInPixels.
HatchetEdges::HatchetEdges(TGPtr<TGDB> db, ChopChoice choice, ChopVision vision, const TGObject* onlyLine)
    : mView(db->ViewRect()), mProjects(choice == ChopChoice::crossingAndProjected),
      mShortest(kShortestInPixels[int(vision)] / db->Zoom())
{
    TGObjectIterator objects(db, false, AllVisNonRefObjs, VisibleLayers); // locked ones are edges, too
    // Edges in the view count because they may be extended to the line, and those in its bounds
    // because they may cross it outside the view.
    if (onlyLine)
        objects.Within(mView | onlyLine->Bounds());
    while (objects.Next())
        Add(*objects.Object());
    // Guide lines must stay last, as this return skips whatever follows.
    if (!db->GuidelinesVisible())
        return;
    for (const TGObject& guide : db->GuideLineList())
        if (!guide.Deleted() && guide.ObjectType() == T::guideLine)
            mGuides.push_back(guide.Line());
}

void HatchetEdges::Add(const TGObject& object)
{
    // A group adds no edge of its own. Its members pass the same filter as the top-level objects,
    // and the recursion resolves groups within groups.
    if (HasMembers(object)) {
        for (const TGObject& member : object.GroupList())
            if (AllVisNonRefObjs(&member))
                Add(member);
        return;
    }
    if (!IsPainted(object))
        return;
    switch (object.ObjectType()) {
    case T::line:
    case T::dimLine:
        mLegs.push_back(object.Line());
        return;
    case T::rect:
    case T::rtRect:
    case T::rrect:
        return AddLegs(BuildObjectPoly(&object, kOutlineTolerance));
    case T::poly:
        return AddLegs(object.PolygonRef());
    case T::rtArc:
    case T::arc:
    case T::oval:
    case T::rOval:
        mEllipses.push_back(object);
        return;
    case T::smooth: {
        TGObject path;
        BSplineToBezier(object, path);
        return AddBezier(path);
    }
    case T::bez:
        return AddBezier(object);
    default:
        return;
    }
}

void HatchetEdges::AddLegs(const TGPolygonRef& polygon)
{
    for (const TGPolygonRef& outline : OutlinesWithoutCuts(polygon)) {
        const std::vector<TGPoint>& points = outline.Points();
        // Starts at 1, so an outline with no point or one point adds nothing. Five points give
        // four legs; no leg is added from the last point back to the first.
        for (size_t index = 1; index < points.size(); ++index)
            mLegs.emplace_back(points[index - 1], points[index]);
    }
}

void HatchetEdges::AddBezier(const TGObject& path)
{
    for (const TGPolygonRef& points : CurvesWithoutCuts(path.PolygonRef())) {
        for (long segment = 0; segment <= LastSegmentIndex(points); ++segment) {
            Curve curve;
            GetBezPts(points, segment, curve.p0, curve.p1, curve.p2, curve.p3);
            // With both control points on the ends, the segment is straight. As a leg it can also
            // be extended, which curves never are.
            if (curve.p0 == curve.p1 && curve.p2 == curve.p3)
                mLegs.emplace_back(curve.p0, curve.p3);
            else
                mCurves.push_back(curve);
        }
    }
}

bool HatchetEdges::Projects(const TGLine& leg) const
{
    return mProjects && leg.Length() > mShortest &&
           (LineCrossesRect(leg.p1, leg.p2, mView) || mView.Contains(leg.p1));
}

std::vector<HatchetEdges::Crossing> HatchetEdges::CrossingsWith(TGPoint a, TGPoint b) const
{
    std::vector<Crossing> crossings;
    const TGPoint way = b - a;
    // Without a direction there is no place to compute, and add would divide by zero.
    if (way == TGPoint())
        return crossings;
    // Projects the point on a–b. With a = (0, 0) and b = (10, 0), the point (15, 0) gets 150 / 100
    // = 1.5, which is beyond b.
    const auto add = [&](TGPoint point, std::optional<TGLine> missing = {}) {
        crossings.push_back({(point - a).Dot(way) / way.LengthSquared(), missing});
    };
    TGPoint at;
    for (const TGLine& leg : mLegs) {
        if (!Intersection(a, b, leg.p1, leg.p2, at))
            continue;
        // An edge that stops short counts only if it may be extended, and the gap is measured from
        // its nearer end.
        if (PtinLine(leg.p1, leg.p2, at))
            add(at);
        else if (Projects(leg))
            add(at, TGLine(LineLength(at, leg.p1) < LineLength(at, leg.p2) ? leg.p1 : leg.p2, at));
    }
    // Guide lines have no ends, so every intersection counts and nothing is missing.
    for (const TGLine& guide : mGuides)
        if (Intersection(a, b, guide.p1, guide.p2, at))
            add(at);
    for (const TGObject& ellipse : mEllipses) {
        const TGPolygonRef points;
        IntLineNOval(a, b, ellipse, points);
        // When projecting, an arc counts as its whole ellipse if its bounds touch the view. The
        // shortest length is not applied here, and no missing part is reported.
        const bool isProjected = mProjects && NaiveSectCDRect(mView, ellipse.Bounds());
        for (const TGPoint& point : points.Points())
            if (isProjected || IsOnArc(point, ellipse))
                add(point);
    }
    for (const Curve& curve : mCurves) {
        // This is the index of the last place, not a count, hence the <= below. A cubic curve
        // meets a line in three places at most.
        short last;
        double places[3];
        GetFernBezXs(curve.p0, curve.p1, curve.p2, curve.p3, a, b, false, false, last, places);
        for (short index = 0; index <= last; ++index) {
            CalcBez(curve.p0, curve.p1, curve.p2, curve.p3, places[index], at);
            add(at);
        }
    }
    // The order is that of the stored edges, not of the places, so callers have to search for the
    // nearest one.
    return crossings;
}
