/*
 * Computes where lines, polygons, ellipses and Bezier segments meet. GetLinePolyInx and
 * GetPolyPolyInx gather their hits first and pass them through AppendEachOnce, because two edges
 * can report the same corner. For ellipses, one is mapped to the unit circle, so that a line
 * becomes a chord and a second ellipse leads to a polynomial in one parameter; two round ones go
 * to IntersectCircles instead. GetFernBezXs returns curve parameters rather than points, and
 * StripMinTs and StripMaxTs depend on their ascending order.
 */
#include "TessagramPro/Geometry/Crossings.h"

#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/Polynomial.h"
#include "Tessagramdb/Geometry/Intersections.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

constexpr double kCirclesTouch = 0.001;
// Serves for lengths, for squared lengths on the unit circle and for curve parameters alike, so a
// change affects all three.
constexpr double kRounding = 1e-9;
constexpr double kReachBeyondSegment = 5;

void AppendEachOnce(const std::vector<TGPoint>& found, TGPolygonRef& points)
{
    // Each point is compared only with those before it in `found`, so the first of several equal
    // points stays. Points that were already in `points` are not compared.
    for (auto each = found.begin(); each != found.end(); ++each)
        if (std::none_of(found.begin(), each, [&](const TGPoint& p) { return AlmostEqualPt(p, *each); }))
            points.Append(*each);
}

/// An ellipse as the image of the unit circle.
struct Ellipse
{
    explicit Ellipse(const TGObject& oval)
        : centre(oval.UnRtRect().MidPt()), first(oval.UnRtRect().Width() / 2, 0),
          second(0, oval.UnRtRect().Height() / 2)
    {
        first.Rotate(oval.RotationAngle());
        second.Rotate(oval.RotationAngle());
    }

    // Must be ruled out before ToCircle or VectorToCircle is called, since both divide by the
    // squared length of each half axis.
    bool Flat() const { return first.Null() || second.Null(); }
    TGPoint FromCircle(const TGPoint& p) const { return centre + first * p.h + second * p.v; }
    TGPoint ToCircle(const TGPoint& p) const { return VectorToCircle(p - centre); }
    TGPoint VectorToCircle(const TGPoint& d) const
    {
        // Projecting on each axis separately works only because the axes are perpendicular. With
        // half axes of 4 and 2 and no rotation, (4, 2) becomes (16/16, 4/4) = (1, 1).
        return {d.Dot(first) / first.LengthSquared(), d.Dot(second) / second.LengthSquared()};
    }

    TGPoint centre;
    TGPoint first, second; ///< the half axes
};

/// Finds the intersections of two ellipses. Each half of `walked` is described by t, the tangent of half the
/// angle; the solutions are the points on the unit circle of `other`.
std::vector<TGPoint> EllipseCrossings(const Ellipse& walked, const Ellipse& other)
{
    // Each half ends at t = ±1, which is ±90°. Searching a little further keeps a crossing at the
    // joint from being lost to rounding; if both halves find it, AppendEachOnce drops the second.
    constexpr double kHalfAndOverlap = 1.1;
    const TGPoint centre = other.ToCircle(walked.centre);
    const Polynomial divisor{1, 0, 1};
    std::vector<TGPoint> found;
    for (const double half : {1, -1}) {
        const TGPoint u = other.VectorToCircle(walked.first) * half,
                      w = other.VectorToCircle(walked.second) * half;
        // With cos = (1 − t²)/(1 + t²) and sin = 2t/(1 + t²), these are the coordinates of the
        // walked point times 1 + t², constant term first. The point lies on the unit circle where
        // h² + v² equals the squared divisor.
        const Polynomial h{centre.h + u.h, 2 * w.h, centre.h - u.h},
            v{centre.v + u.v, 2 * w.v, centre.v - u.v};
        for (const double t :
             (h * h + v * v - divisor * divisor).Roots(-kHalfAndOverlap, kHalfAndOverlap, kRounding))
            found.push_back(walked.FromCircle(TGPoint(1 - t * t, 2 * t) * half / divisor(t)));
    }
    return found;
}

bool IsRound(const TGRect& ellipse)
{
    return std::abs(ellipse.Width() - ellipse.Height()) < kRounding;
}

} // namespace

void GetLinePolyInx(TGPoint a, TGPoint b, const TGObject& polygon, bool withinSegment, TGPolygonRef& points)
{
    if (!HasPointList(polygon))
        return;
    const TGPolygonRef outline = polygon.PolygonRef();
    std::vector<TGPoint> found;
    for (int leg = 0; leg < outline.LastIndex(); ++leg) {
        const auto [start, end] = outline.GetEdge(leg);
        TGPoint crossing;
        if (Intersection(a, b, start, end, crossing) && PtinLine(start, end, crossing) &&
            (!withinSegment || PtinLine(a, b, crossing)))
            found.push_back(crossing);
    }
    AppendEachOnce(found, points);
}

void GetPolyPolyInx(const TGObject& first, const TGObject& second, TGPolygonRef& points)
{
    std::vector<TGPoint> found;
    for (const PolyCombRec& crossing : PolyXPoly(first.PolygonRef(), second.PolygonRef()))
        found.push_back(crossing.crossPt);
    AppendEachOnce(found, points);
}

void GetYPolyInts(double v, const TGPolygonRef& outline, TGPolygonRef& points)
{
    for (int leg = 0, legs = outline.size(); leg < legs; ++leg) {
        const auto [start, end] = outline.GetEdge(leg);
        // A level edge has both ends on the same side and is skipped, so the division is never by
        // 0. From (0, 0) to (10, 20) with v = 5, the fraction is 0.25 and the crossing is at h =
        // 2.5.
        if ((start.v <= v) != (end.v <= v))
            points.Append(TGPoint(std::lerp(start.h, end.h, (v - start.v) / (end.v - start.v)), v));
    }
}

void IntLineNOval(TGPoint a, TGPoint b, const TGObject& oval, TGPolygonRef points)
{
    const Ellipse ellipse(oval);
    if (a == b || ellipse.Flat())
        return;
    const TGPoint start = ellipse.ToCircle(a), along = ellipse.VectorToCircle(b - a).Normalized();
    // The point of the line nearest to the centre of the unit circle. The crossings lie at equal
    // distances on both sides of it: if it is 0.6 from the centre, they are √(1 − 0.36) = 0.8
    // away.
    const TGPoint foot = start - along * start.Dot(along);
    const double halfChordSquared = 1 - foot.LengthSquared();
    if (halfChordSquared > kRounding)
        for (const double side : {-1, 1})
            points.Append(ellipse.FromCircle(foot + along * side * std::sqrt(halfChordSquared)));
    else if (halfChordSquared >= -kRounding)
        points.Append(ellipse.FromCircle(foot));
}

void IntOvalNOval(const TGObject& first, const TGObject& second, TGPolygonRef points)
{
    const Ellipse one(first), other(second);
    if (one.Flat() || other.Flat())
        return;
    if (!IsRound(first.UnRtRect()) || !IsRound(second.UnRtRect()))
        return AppendEachOnce(EllipseCrossings(one, other), points);

    unsigned long count;
    std::vector<TGPoint> found(2);
    IntersectCircles(first.UnRtRect(), second.UnRtRect(), count, found[0], found[1]);
    // Drops the entries that IntersectCircles has not filled, which would otherwise be appended as
    // points.
    found.resize(count);
    points.Append(found);
}

void IntersectCircles(TGRect first, TGRect second, unsigned long& count, TGPoint& out1, TGPoint& out2)
{
    const double r1 = first.Height() / 2, r2 = second.Height() / 2;
    const TGPoint apart = second.MidPt() - first.MidPt();
    // The outer gap is positive if the circles lie apart, the inner gap if one lies within the
    // other. Radii of 5 and 3 at a distance of 8.0005 give 0.0005 and −6.0005, which counts as
    // touching.
    const double outerGap = apart.Length() - (r1 + r2), innerGap = std::abs(r1 - r2) - apart.Length();
    // Concentric circles, including identical ones, are ruled out here, which also keeps
    // Normalized from getting a null vector.
    const bool mayMeet = r1 > 0 && r2 > 0 && apart.Length() > kRounding;
    if (!mayMeet || std::max(outerGap, innerGap) > kCirclesTouch) {
        count = 0;
    } else if (std::max(outerGap, innerGap) >= -kCirclesTouch) {
        // If the first circle touches the second from within, the contact is on the side facing
        // away from the second centre. Radii of 1 and 3 with centres at 0 and 2 touch at −1.
        const bool firstIsInside = innerGap > outerGap && r1 < r2;
        count = 1;
        out1 = first.MidPt() + apart.Normalized() * (firstIsInside ? -r1 : r1);
    } else {
        std::uint64_t two;
        CircleXCircle(first, second, two, out1, out2);
        count = 2;
    }
}

void GetFernBezXs(TGPoint p0, TGPoint p1, TGPoint p2, TGPoint p3, TGPoint a, TGPoint b, bool before,
                  bool after, short& last, double (&t)[3])
{
    // The signed distance from the line. It is linear in p, so the distances of the four control
    // points are themselves the control values of a cubic whose roots are the crossings.
    const auto aside = [&, along = (b - a).Normalized()](const TGPoint& p) { return along.Cross(p - a); };
    const Polynomial distance = Polynomial::OfBezier(aside(p0), aside(p1), aside(p2), aside(p3));
    last = -1;
    for (double root : distance.Roots(-kReachBeyondSegment, 1 + kReachBeyondSegment, kRounding)) {
        // An intersection at a node belongs only to the segment that ends there.
        if (std::abs(root - std::round(root)) < kRounding)
            root = std::round(root);
        const bool wanted = root <= 0 ? before && root > -kReachBeyondSegment
                                      : root <= 1 || (after && root < 1 + kReachBeyondSegment);
        // The check of `last` keeps the index within the three elements of t.
        if (wanted && last < 2)
            t[++last] = root;
    }
}

void StripMinTs(short& last, double (&t)[3])
{
    // Shifts the list down while its second entry is still negative: {−3, −1, 0.5} becomes {−1,
    // 0.5}.
    for (; last > 0 && t[1] < 0; --last)
        std::copy(t + 1, t + last + 1, t);
}

void StripMaxTs(short& last, double (&t)[3])
{
    // The entry before the last is tested, so the first one above 1 stays: {0.5, 2, 4} becomes
    // {0.5, 2}.
    while (last > 0 && t[last - 1] > 1)
        --last;
}
