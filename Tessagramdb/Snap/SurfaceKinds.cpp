/*
 * Gives each kind of object a function that offers points of its outline as surface snaps. Surface
 * wraps such a function into the SurfaceSnap entry of a method table, and the constants at the end
 * tie it to its kinds. Straight sides are measured by OfferFoot, curves and rectangles become
 * polygons first, and ovals and arcs are computed from their ellipse.
 */
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/PathObjects.h"
#include "Tessagramdb/Snap/SnapCandidates.h"
#include "Tessagramdb/Snap/SnapShapes.h"

using T = TGObjectType;

// The foot of the perpendicular from the target to the outline, for each kind.

namespace {

// How far the polygon of an outline may deviate from it.
constexpr double kCornerError = 0.0625;
constexpr double kCurveError = 0.15;

void OfferFoot(const TGLine& segment, const SnapContest& contest)
{
    // A foot beyond the end of the segment is not offered. For a segment from (0, 0) to (10, 0)
    // and a target at (12, 3), the foot is (12, 0) but the pinned point is (10, 0), so they
    // differ. What is offered is the pinned point, which cannot lie outside.
    const TGPoint foot = segment.PerpendicularPt(contest.target), nearest = segment.PinToLine(foot);
    if (SamePoint(foot, nearest)) // the foot may be outside by rounding
        contest.Offer(nearest, TGSnapType::surface);
}

void OfferFeet(const TGPolygonRef& polygon, const SnapContest& contest)
{
    for (const TGPolygonRef& outline : OutlinesNear(polygon, contest.rect))
        for (int i = 0; i < outline.LastIndex(); ++i)
            OfferFoot(outline.GetEdge(i), contest);
}

void SurfaceSnapLine(const TGObject& object, const SnapContest& contest)
{
    OfferFoot(object.Line(), contest);
}

void SurfaceSnapPoly(const TGObject& object, const SnapContest& contest)
{
    OfferFeet(object.PolygonRef(), contest);
}

void SurfaceSnapRect(const TGObject& object, const SnapContest& contest)
{
    OfferFeet(BuildObjectPoly(&object, kCornerError), contest);
}

void SurfaceSnapText(const TGObject& object, const SnapContest& contest)
{
    if (!gGuideNear) // its frame is invisible, so only the snap key finds it
        OfferFeet(TGPolygonRef(object.UnRtRect(), object.RotationAngle()), contest);
}

void SurfaceSnapCurve(const TGObject& object, const SnapContest& contest)
{
    // A curve whose bounds miss the search rectangle is dropped before its polygon is built.
    if (NaiveSectTRect(object.Bounds(), contest.rect))
        OfferFeet(BuildObjectPoly(&object, kCurveError), contest);
}

void SurfaceSnapPath(const TGObject& object, const SnapContest& contest)
{
    // Each contour is tested against its own bounds, so distant parts of a large path cost no
    // polygon.
    for (const TGObject& contour : PlainObjectsOf(object))
        SurfaceSnapCurve(contour, contest);
}

void SurfaceSnapOval(const TGObject& object, const SnapContest& contest)
{
    const SnapEllipse ellipse(object);
    if (!gGuideNear || !contest.rect.Contains(ellipse.Centre())) // otherwise, the center is meant
        contest.Offer(ellipse.Toward(contest.target), TGSnapType::surface);
}

void SurfaceSnapArc(const TGObject& object, const SnapContest& contest)
{
    const SnapEllipse ellipse(object);
    // SurfaceSnapOval knows nothing of where the arc starts and ends. Without this test, the
    // undrawn part of the ellipse would attract points too.
    if (InArcBounds(ellipse.rect, object.StartAngle(), object.ArcAngle(), ellipse.Upright(contest.target)))
        SurfaceSnapOval(object, contest);
}

template <void (*offer)(const TGObject&, const SnapContest&)>
void Surface(TGMethodTable& table)
{
    // The function is a template argument, so the lambda captures nothing. It returns nothing
    // either: the caller gets the result through the references that go into the contest.
    table.SurfaceSnap = [](TGPtr<TGDB>, TGPoint& target, TGPoint& out, const TGObject* object, double& best,
                           const TGRect& rect) {
        offer(*object, {kMeasureBoth, target, out, best, rect});
    };
}

const TGMethods lines({T::line, T::guideLine}, Surface<SurfaceSnapLine>);
const TGMethods rects({T::rect, T::publisher, T::rtRect, T::rrect}, Surface<SurfaceSnapRect>);
const TGMethods texts({T::kAdvText}, Surface<SurfaceSnapText>);
const TGMethods ovals({T::oval, T::rOval}, Surface<SurfaceSnapOval>);
const TGMethods arcs({T::arc, T::rtArc, T::dimArc}, Surface<SurfaceSnapArc>);
const TGMethods polygons({T::poly}, Surface<SurfaceSnapPoly>);
const TGMethods curves({T::smooth, T::bez}, Surface<SurfaceSnapCurve>);
const TGMethods paths({T::kPath}, Surface<SurfaceSnapPath>);

} // namespace
