/*
 * Finds where lines, segments, circles, ellipses and polygons meet. Circle crossings are computed
 * as angles around a centre, while polygon crossings come from pairs of segments whose bounding
 * boxes overlap. An ellipse is handled by mapping it and the segment to a fixed circle and mapping
 * the results back. Most tests allow a small fixed margin, so near misses can count as contact.
 * Output points are meaningful only as far as the returned count or flag says so.
 */
#include "Tessagramdb/Geometry/Intersections.h"

#include "QuorCommon/TGAngles.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

namespace {

constexpr double kSegmentMargin = 3.0 / 256;
// A line may pass a circle at up to this distance outside the radius and still count as touching
// it.
constexpr double kNearMiss = 0.25;
// Two crossings of a line and a circle that are this close are counted as one.
constexpr double kTangentWithin = 0.5;
constexpr double kPolygonMargin = 0.001;
// LineXEllipse works on this circle, so the fixed margins in LineXCircle apply at its scale. For
// an ellipse with half axes of 1000, a near miss of 0.25 corresponds to 2.5.
const TGRect kNormalCircle(-100, -100, 100, 100);

TGRect BoxAround(const TGPoint& a, const TGPoint& b, double margin)
{
    // The margin gives the boxes of horizontal and vertical segments a thickness, so that rounding
    // does not push a crossing out of them.
    TGRect box(a, b);
    box.Outset(margin);
    return box;
}

TGPoint OnCircle(const TGPoint& centre, double radius, double angle)
{
    return centre + TGPoint(std::cos(angle), std::sin(angle)) * radius;
}

/// A segment of a polygon with its bounding box. Comparing boxes first avoids most intersection tests.
struct BoxedSegment
{
    TGLine line;
    TGRect box;

    bool Crosses(const BoxedSegment& other, TGPoint& crossing) const
    {
        // The lines are intersected without regard to their ends. A crossing on both lines that
        // also lies in both boxes is on both segments, within the margin.
        return NaiveSectTRect(box, other.box) && LineXLine(line, other.line, crossing) &&
               box.Contains(crossing) && other.box.Contains(crossing);
    }
};

std::vector<BoxedSegment> BoxedSegments(const TGPolygonRef& polygon)
{
    std::vector<BoxedSegment> segments;
    // Segment i runs from point i to point i + 1. The last point is not joined to the first, so a
    // closed polygon must repeat its first point.
    for (int i = 0; i + 1 < polygon.size(); ++i) {
        const TGPoint a = polygon.GetPoint(i), b = polygon.GetPoint(i + 1);
        segments.push_back({TGLine(a, b), BoxAround(a, b, kPolygonMargin)});
    }
    return segments;
}

} // namespace

bool InALine(const TGPoint& a, const TGPoint& b, const TGPoint& c)
{
    // The cross product is the distance of c from the line times the length of a-b, so longer
    // segments are judged more strictly. At a length of 100, c must be closer than 0.01.
    return std::abs((a - c).Cross(a - b)) < 1.0;
}

bool InALine(const TGPoint& a, const TGPoint& b, const TGPoint& c, bool within)
{
    return (!within || BoxAround(a, b, 1.0).Contains(c)) && InALine(a, b, c);
}

bool OnSameSide(const TGPoint& a, const TGPoint& b, const TGPoint& c, const TGPoint& d)
{
    // An end of the line belongs to neither side.
    if (d == a || d == b)
        return false;
    // Compares the directions from both points to their feet on the line. A point on the line has
    // a zero vector there and counts as being on the same side.
    return (PerpendicularPt(a, b, d) - d).Dot(PerpendicularPt(a, b, c) - c) >= 0;
}

bool OnSameSide(const TGLine& line, const TGPoint& c, const TGPoint& d)
{
    return OnSameSide(line.p1, line.p2, c, d);
}

TGPoint FindPerpendicularPt(const TGPoint& p, const TGPoint& a, const TGPoint& b, TGPoint& foot)
{
    return foot = PerpendicularPt(a, b, p);
}

bool HitTestScaled(const TGLine& line, const TGPoint& p, double tolerance)
{
    return line.HitTest(p, tolerance + 3.0);
}

bool LineXLine(const TGPoint& a1, const TGPoint& a2, const TGPoint& b1, const TGPoint& b2, TGPoint& crossing)
{
    return TGLine(a1, a2).Intersects(TGLine(b1, b2), crossing);
}

bool LineXLine(const TGLine& a, const TGLine& b, TGPoint& crossing)
{
    return a.Intersects(b, crossing);
}

bool LineSegXLineSeg(const TGLine& a, const TGLine& b, TGPoint& crossing)
{
    return a.SegmentsIntersect(b, crossing);
}

bool LineSegsIntersect(const TGPoint& a1, const TGPoint& a2, const TGPoint& b1, const TGPoint& b2,
                       TGPoint& crossing)
{
    // The boxes carry a margin, so segments that end just short of each other can still intersect
    // here.
    const BoxedSegment a{TGLine(a1, a2), BoxAround(a1, a2, kSegmentMargin)};
    const BoxedSegment b{TGLine(b1, b2), BoxAround(b1, b2, kSegmentMargin)};
    return a.Crosses(b, crossing);
}

std::uint64_t LineXCircle(const TGRect& circle, const TGPoint& a, const TGPoint& b, TGPoint& out1,
                          TGPoint& out2, bool segmentOnly)
{
    const TGPoint centre = circle.MidPt();
    const double radius = circle.Height() / 2;
    const TGPoint foot = PerpendicularPt(a, b, centre);
    // If the foot coincides with the centre, there is no direction from one to the other, and the
    // line's own direction is used below.
    const bool throughCentre = EqualTPt(centre, foot, 0.0001);
    const double distance = throughCentre ? 0 : LineLength(centre, foot);
    if (distance - kNearMiss > radius)
        return 0;

    if (throughCentre) {
        const double direction = ArcTan(b, a);
        out1 = OnCircle(centre, radius, direction);
        out2 = OnCircle(centre, radius, direction + std::numbers::pi);
    } else {
        const double toFoot = ArcTan(foot, centre);
        // Half the angle between the two crossings, seen from the centre. With radius 5 and
        // distance 3 its cosine is 0.6, which puts each crossing 4 away from the foot.
        const double spread = ArcCos(distance / radius);
        out1 = OnCircle(centre, radius, toFoot + spread);
        out2 = OnCircle(centre, radius, toFoot - spread);
    }

    if (segmentOnly) {
        const TGRect box = BoxAround(a, b, 1.0);
        const bool has1 = box.Contains(out1), has2 = box.Contains(out2);
        // A single crossing within the segment is handed over in out1.
        if (!has1 && has2)
            std::swap(out1, out2);
        if (!has1 || !has2)
            return has1 || has2;
    }
    // Both points are set even if they count as one.
    return EqualTPt(out1, out2, kTangentWithin) ? 1 : 2;
}

std::uint64_t LineXEllipse(const TGRect& ellipse, const TGPoint& a, const TGPoint& b, TGPoint& out1,
                           TGPoint& out2)
{
    TGPoint onCircleA = a, onCircleB = b;
    onCircleA.Map(ellipse, kNormalCircle);
    onCircleB.Map(ellipse, kNormalCircle);
    // The mapping keeps straight lines straight, so crossings with the circle correspond to those
    // with the ellipse. Only the segment between a and b counts.
    const std::uint64_t count = LineXCircle(kNormalCircle, onCircleA, onCircleB, out1, out2, true);
    if (count != 0) {
        out1.Map(kNormalCircle, ellipse);
        out2.Map(kNormalCircle, ellipse);
    }
    return count;
}

void CircleXCircle(const TGRect& circle1, const TGRect& circle2, std::uint64_t& count, TGPoint& out1,
                   TGPoint& out2)
{
    count = 0;
    // Overlapping rectangles do not prove that the circles meet. CircleCrossings therefore checks
    // the points against the second circle.
    if (!NaiveSectTRect(circle1, circle2))
        return;

    const TGPoint centre1 = circle1.MidPt(), centre2 = circle2.MidPt();
    const double r1 = circle1.Height() / 2, r2 = circle2.Height() / 2;
    const double distance = LineLength(centre1, centre2);
    const double direction = ArcTan(centre2, centre1);
    const bool touching = distance == r1 + r2;
    // Concentric circles have no direction toward each other.
    const bool concentric = distance < 1e-9;
    // The law of cosines gives the angle between the centre line and a crossing. With both radii 5
    // and distance 6 the cosine is 36 / 60 = 0.6, so the crossings lie 3 along that line and 4 to
    // either side. Concentric circles would divide by zero.
    const double spread =
        touching || concentric ? 0 : ArcCos((r1 * r1 + distance * distance - r2 * r2) / (2 * r1 * distance));
    count = touching ? 1 : 2;
    out1 = OnCircle(centre1, r1, direction + spread);
    out2 = OnCircle(centre1, r1, direction - spread);
}

std::vector<TGPoint> CircleCrossings(const TGRect& circle1, const TGRect& circle2, double tolerance)
{
    const TGPoint centre1 = circle1.MidPt(), centre2 = circle2.MidPt();
    if (EqualTPt(centre1, centre2, kSegmentMargin))
        return {};
    std::uint64_t count;
    std::vector<TGPoint> points(2);
    CircleXCircle(circle1, circle2, count, points[0], points[1]);
    // Because of rounding, the rectangles of circles that touch side by side may not overlap.
    if (count == 0)
        points[0] = OnCircle(centre1, circle1.Height() / 2, ArcTan(centre2, centre1));
    points.resize(std::max<std::uint64_t>(count, 1));
    // The candidates lie on the first circle by construction, so only their distance from the
    // second needs checking. The negated comparison also removes points that are not numbers.
    std::erase_if(points, [&](const TGPoint& point) {
        return !(std::abs(LineLength(point, centre2) - circle2.Height() / 2) <= tolerance);
    });
    return points;
}

void FindTangentsToCircle(const TGPoint& centre, const TGPoint& p, double radius, TGPoint& out1,
                          TGPoint& out2)
{
    const double distance = LineLength(p, centre);
    // Centre, tangent point and p form a triangle with its right angle at the tangent point. With
    // radius 3 and distance 5 the cosine is 0.6. If p is not outside the circle, both results are
    // the same point in its direction.
    const double spread = distance > radius ? ArcCos(radius / distance) : 0;
    const double direction = ArcTan(p, centre);
    out1 = OnCircle(centre, radius, direction + spread);
    out2 = OnCircle(centre, radius, direction - spread);
}

bool PolyLinesIntersect(const TGPolygonRef& a, const TGPolygonRef& b, int i, int j, TGPoint& crossing)
{
    // Tests the lines through both segments, not just the segments themselves. Points i + 1 and j
    // + 1 must exist.
    return LineXLine(a.GetPoint(i), a.GetPoint(i + 1), b.GetPoint(j), b.GetPoint(j + 1), crossing);
}

std::vector<PolyCombRec> PolyXPoly(const TGPolygonRef& a, const TGPolygonRef& b, bool selfCrossings)
{
    // The outer loop uses the polygon with fewer points. Its segments are compared with the bounds of the
    // other.
    const bool swapped = b.size() < a.size();
    const std::vector<BoxedSegment> outer = BoxedSegments(swapped ? b : a);
    const std::vector<BoxedSegment> inner = BoxedSegments(swapped ? a : b);
    const TGRect innerBounds = (swapped ? a : b).Bounds();

    std::vector<PolyCombRec> table;
    for (std::size_t i = 0; i < outer.size(); ++i) {
        if (!NaiveSectTRect(outer[i].box, innerBounds))
            continue;
        for (std::size_t j = 0; j < inner.size(); ++j) {
            TGPoint crossing;
            // Undoes the swap, so that segA refers to a and segB to b. The records follow the
            // outer polygon's segments and are not sorted along them.
            if (outer[i].Crosses(inner[j], crossing))
                table.push_back({crossing, std::int64_t(swapped ? j : i), std::int64_t(swapped ? i : j)});
        }
    }
    if (selfCrossings) {
        LCrossPoly(table, a, &PolyCombRec::segA);
        LCrossPoly(table, b, &PolyCombRec::segB);
    }
    return table;
}

void LCrossPoly(std::vector<PolyCombRec>& table, const TGPolygonRef& polygon,
                std::int64_t PolyCombRec::*segment)
{
    const std::vector<BoxedSegment> segments = BoxedSegments(polygon);
    for (std::size_t i = 0; i < segments.size(); ++i) {
        // Starts two segments further on because adjacent segments share a point, which would
        // count as a crossing.
        for (std::size_t j = i + 2; j < segments.size(); ++j) {
            PolyCombRec record;
            // A closed polygon meets itself at its first point, which is no intersection.
            if (!segments[i].Crosses(segments[j], record.crossPt) ||
                EqualTPt(record.crossPt, polygon.GetPoint(0), kPolygonMargin))
                continue;
            // Each crossing is recorded once for either segment, so that it can be found from
            // both. Only the field passed by the caller is set.
            for (const std::size_t index : {i, j}) {
                record.*segment = std::int64_t(index);
                table.push_back(record);
            }
        }
    }
}

bool OutOfOrder(const TGPoint& p0, const TGPoint& p1, const TGPoint& a, const TGPoint& b)
{
    const TGPoint direction = p1 - p0;
    // Comparing the coordinate in which the line extends further gives the order along it without
    // a projection, and works for vertical lines too.
    const double TGPoint::*axis = std::abs(direction.h) > std::abs(direction.v) ? &TGPoint::h : &TGPoint::v;
    // Equal coordinates are not out of order, which makes this usable as a strict comparison for
    // sorting.
    return direction.*axis > 0 ? a.*axis > b.*axis : b.*axis > a.*axis;
}

void SortLinePts(const TGPoint& p0, const TGPoint& p1, std::span<TGPoint> points)
{
    // The arguments are exchanged: a comes before b exactly when the order b, a would be wrong.
    std::sort(points.begin(), points.end(),
              [&](const TGPoint& a, const TGPoint& b) { return OutOfOrder(p0, p1, b, a); });
}
