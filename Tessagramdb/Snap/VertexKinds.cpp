#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Object/PathObjects.h"
#include "Tessagramdb/Snap/SnapCandidates.h"
#include "Tessagramdb/Snap/SnapShapes.h"

using T = TGObjectType;

// The vertices of each kind. Their order decides ties.

namespace {

constexpr TGSnapType kVertex = TGSnapType::vertex;

/// Whether the center of a hole is preferred to this point, since the line is a center line of the hole. When
/// the whole drawing is in view, center lines end close beside the center. They may be drawn in pieces. A
/// line that only ends on the edge of the hole is not a center line.
bool GivesWayToCentre(const TGPoint& point, const TGLine& line, const SnapContest& contest)
{
    constexpr double kPixels = 6;
    if (gCirclesNear.empty() ||
        LineLength(point, contest.target) > LineLength(gCirclesNear.front().centre, contest.target))
        return false; // that center wins anyway, and there may be thousands of circles
    return std::ranges::any_of(gCirclesNear, [&](const Circle& circle) {
        const TGPoint& centre = circle.centre;
        return LineLength(point, centre) <= kPixels * PixelOfReach(contest.rect) &&
               SamePoint(line.PerpendicularPt(centre), centre) &&
               LineLength(line.NearestPt(centre), centre) < circle.radius - kCoincidence;
    });
}

/// The middle of a side that is hardly visible is left out, since nobody can aim at it.
void OfferMiddle(const TGLine& side, const SnapContest& contest)
{
    constexpr double kPixels = 6;
    if (side.Length() > kPixels * PixelOfReach(contest.rect))
        contest.Offer(side.MidPt(), kVertex);
}

void SnapToLine(const TGObject& object, const SnapContest& contest)
{
    const TGLine line = object.Line();
    for (const TGPoint& end : {line.p1, line.p2})
        if (!GivesWayToCentre(end, line, contest))
            contest.Offer(end, kVertex);
    if (!GivesWayToCentre(line.MidPt(), line, contest))
        OfferMiddle(line, contest);
}

/// Any point of a guide line can be snapped to. For an alignment, the guide line must run along the searched
/// band: one that crosses the band does so exactly at the target, and would beat every vertex without moving
/// the point.
void SnapToGuideLine(const TGObject& object, const SnapContest& contest)
{
    constexpr double kParallelWithin = 1e-9;
    const TGLine line = object.Line();
    const TGPoint direction = line.Delta().Normalized();
    if (contest.measure == kMeasureBoth ||
        std::abs(contest.measure == kMeasureH ? direction.h : direction.v) < kParallelWithin)
        contest.Offer(line.PerpendicularPt(contest.target), kVertex);
}

void SnapToRect(const TGObject& object, const SnapContest& contest)
{
    const auto corners = SnapCorners(object);
    for (const TGPoint& corner : corners)
        contest.Offer(corner, kVertex);
    for (std::size_t i = 0; i < corners.size(); ++i)
        OfferMiddle({corners[i], corners[(i + 1) % corners.size()]}, contest);
}

/// Whether a hole is drawn so small that nobody can aim at its edge. Many aim at its center.
bool IsDot(const SnapEllipse& ellipse, const SnapContest& contest)
{
    constexpr double kPixels = 3;
    const double radius = std::max(ellipse.rect.Width(), ellipse.rect.Height()) / 2;
    return radius <= kPixels * PixelOfReach(contest.rect);
}

void SnapToOval(const TGObject& object, const SnapContest& contest)
{
    const SnapEllipse ellipse(object);
    const TGPoint centre = ellipse.Centre();
    const bool centreIsNear = contest.measure == kMeasureBoth && contest.rect.Contains(centre);
    const double mostFromEdge = LineLength(centre, contest.target) / 2; // farther away, the center is meant
    if (!IsDot(ellipse, contest))
        for (const TGPoint& point : ellipse.Quadrants())
            if (!centreIsNear || LineLength(point, contest.target) < mostFromEdge)
                contest.Offer(point, kVertex);
    contest.Offer(centre, TGSnapType::center);
}

void SnapToRtArc(const TGObject& object, const SnapContest& contest)
{
    const TGLine chord = ArcChord(object);
    contest.Offer(chord.p1, kVertex);
    contest.Offer(chord.p2, kVertex);
    contest.Offer(SnapEllipse(object).Centre(), TGSnapType::center);
}

void SnapToArc(const TGObject& object, const SnapContest& contest)
{
    SnapToRtArc(object, contest);
    contest.Offer(SnapEllipse(object).At(object.StartAngle() + object.ArcAngle() / 2), kVertex);
}

void SnapToPoly(const TGObject& object, const SnapContest& contest)
{
    for (const TGPolygonRef& outline : OutlinesNear(object.PolygonRef(), contest.rect)) {
        const std::vector<TGPoint>& points = outline.Points();
        contest.Offer(points.front(), kVertex);
        for (std::size_t i = 1; i < points.size(); ++i)
            if (NaiveSectTRect(TGRect(points[i - 1], points[i]), contest.rect)) {
                contest.Offer(points[i], kVertex);
                OfferMiddle({points[i - 1], points[i]}, contest);
            }
    }
}

/// Only the ends of an open smooth polygon lie on its curve.
void SnapToSmooth(const TGObject& object, const SnapContest& contest)
{
    const TGPolygonRef polygon = object.PolygonRef();
    if (polygon.size() == 0 || polygon.front() == polygon.back())
        return;
    contest.Offer(polygon.front(), kVertex);
    contest.Offer(polygon.back(), kVertex);
}

void SnapToBezier(const TGObject& object, const SnapContest& contest)
{
    const TGPolygonRef polygon = object.PolygonRef();
    for (int node = 1; node < polygon.size(); node += 3)
        contest.Offer(polygon.GetPoint(node), kVertex);
}

void SnapToPath(const TGObject& object, const SnapContest& contest)
{
    if (TGObject curve; PathToObj(object.Path(), curve))
        SnapToBezier(curve, contest);
}

void SnapToPoint(const TGObject& object, const SnapContest& contest)
{
    contest.Offer(object.DataPoint(), kVertex);
}

template <void (*offer)(const TGObject&, const SnapContest&)>
void Vertices(TGMethodTable& table)
{
    table.Snap = [](TGPtr<TGDB>, short measure, TGPoint& target, TGPoint& out, const TGObject* object,
                    double& best, const TGRect& rect) {
        offer(*object, {measure, target, out, best, rect});
    };
}

const TGMethods lines({T::line, T::dimLine}, Vertices<SnapToLine>);
const TGMethods guideLines({T::guideLine}, Vertices<SnapToGuideLine>);
const TGMethods rects({T::rect, T::rtRect, T::rrect, T::kAdvText, T::pict, T::subscriber, T::publisher,
                       T::pdf},
                      Vertices<SnapToRect>);
const TGMethods ovals({T::oval, T::rOval}, Vertices<SnapToOval>);
const TGMethods arcs({T::arc, T::dimArc}, Vertices<SnapToArc>);
const TGMethods turnedArcs({T::rtArc}, Vertices<SnapToRtArc>);
const TGMethods polygons({T::poly}, Vertices<SnapToPoly>);
const TGMethods smooths({T::smooth}, Vertices<SnapToSmooth>);
const TGMethods beziers({T::bez}, Vertices<SnapToBezier>);
const TGMethods paths({T::kPath}, Vertices<SnapToPath>);
const TGMethods points({T::point}, Vertices<SnapToPoint>);

} // namespace
