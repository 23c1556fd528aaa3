/*
 * Finds the circle of a fillet between two outlines, at least one of which is a polygon or a
 * flattened curve. The constructor settles the path and the side once, so that different radii can
 * be tried without flattening again. GetOutlineFillet offsets both paths by the radius with
 * Parallel, takes the points where the parallels cross as candidates, and has LegAt check them
 * against the outlines themselves. Of those that pass, the one nearest to `near` wins.
 */
#include "TessagramPro/Tools/Corners/FilletOutline.h"

#include "TessagramPro/Geometry/Crossings.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/LegPicking.h"
#include "TessagramPro/Tools/Offsets/ParOffSpec.h"
#include "Tessagramdb/Dimensions/MeasuredCircle.h"
#include "Tessagramdb/Object/ObjectToPoly.h"

namespace {

TGPoint NearestOn(const TGLine& segment, TGPoint p)
{
    // The lower bound avoids a division by zero for a segment without length: t is then 0, which
    // gives p1. For a point beyond an end, t may be 1.3, which the clamp turns into that end.
    const double t = (p - segment.p1).Dot(segment.Delta()) / std::max(segment.LengthSquared(), 1e-12);
    return segment.TPt(std::clamp(t, 0.0, 1.0));
}

} // namespace

FilletOutline::FilletOutline(TGPtr<TGDB> db, const CornerPick& pick, TGPoint otherPick)
{
    const TGObject& object = pick.Object();
    if (object.ObjectType() == TGObjectType::line) {
        mPath = object.Copy();
        mLeg = object.Line();
    } else {
        mPath = pick.Outline();
        TGPoint foot;
        PickLeg(db, pick.where, mPath, mLeg.p1, mLeg.p2, foot);
        // Seen from behind an ellipse or a rounded corner, the picked segment would show its inner side: use
        // a point outside instead.
        const bool isRound = IsElliptic(object) || RoundCornerAt(object, foot).NotEmptyObject();
        // Mirrors the middle of the shape through the foot: a middle at (0, 0) and a foot at (10,
        // 0) give (20, 0). A pick inside the shape is kept, so the arc can also lie inside.
        if (isRound && !mPath.PolygonRef().Contains(otherPick))
            otherPick = foot * 2 - object.UnRtRect().MidPt();
    }
    mSide = aDirection(GetDirection(mLeg.p1, mLeg.p2, otherPick));
}

TGObject FilletOutline::Parallel(double radius) const
{
    TGObject parallel;
    aParOffSpec(mSide, radius).SetParOffObj(mPath, true, true, parallel);
    return parallel;
}

// On a polygon, the strict comparison keeps the earlier of two segments that are equally near, as
// at a shared node. With fewer than two points, `point` stays where it was.
TGLine FilletOutline::LegAt(TGPoint& point) const
{
    if (IsLine()) {
        point = mLeg.PerpendicularPt(point);
        return mLeg;
    }
    const std::vector<TGPoint>& points = mPath.PolygonRef().Points();
    const TGPoint from = point;
    TGLine nearest;
    double least = std::numeric_limits<double>::max();
    for (size_t k = 1; k < points.size(); ++k) {
        const TGLine leg(points[k - 1], points[k]);
        const TGPoint place = NearestOn(leg, from);
        if (const double distance = LineLength(from, place); distance < least) {
            least = distance;
            point = place;
            nearest = leg;
        }
    }
    return nearest;
}

std::optional<FilletCircle> GetOutlineFillet(const FilletOutline& first, const FilletOutline& second,
                                             TGPoint near, double radius)
{
    // The negated test also refuses NaN.
    if (!(radius > 0))
        return {};
    const TGObject a = first.Parallel(radius), b = second.Parallel(radius);

    if (a.EmptyObject() || b.EmptyObject())
        return {};
    TGPolygonRef centres;
    if (first.IsLine())
        GetLinePolyInx(a.Line().p1, a.Line().p2, b, false, centres);
    else if (second.IsLine())
        GetLinePolyInx(b.Line().p1, b.Line().p2, a, false, centres);
    else
        GetPolyPolyInx(a, b, centres);

    // Not all intersections are centers of circles that touch both outlines: the parallels have corners, and
    // small errors where a curve was flattened.
    std::optional<FilletCircle> best;
    for (const TGPoint& centre : centres.Points()) {
        // The touch points start at the center because LegAt searches from the point it is given
        // and then overwrites it.
        FilletCircle fillet{centre, radius, centre, centre, {}};
        const TGLine leg1 = first.LegAt(fillet.touch1), leg2 = second.LegAt(fillet.touch2);
        const auto touches = [&](TGPoint touch) {
            return std::abs(LineLength(centre, touch) - radius) < 2 * kOutlineTolerance;
        };
        if (!touches(fillet.touch1) || !touches(fillet.touch2) ||
            (best && LineLength(near, best->centre) <= LineLength(near, centre)))
            continue;
        // Without an intersection, as for parallel sides, the corner is put opposite `near`: a
        // center at (5, 5) and `near` at (2, 5) give (8, 5).
        if (!Intersection(leg1.p1, leg1.p2, leg2.p1, leg2.p2, fillet.corner))
            fillet.corner = centre * 2 - near;
        best = fillet;
    }
    return best;
}
