/*
 * Finds where a perpendicular from a point meets an object, and moves the point where the foot has
 * to go elsewhere. PickPerpendicularObj chooses the object and has PerpendicularBase reduce it to
 * a simple base, which MakePerpendicular hands to the function for its kind. Ovals and arcs come
 * down to a search on an upright ellipse in FootOnEllipse. For Beziers, TangentWithNormal looks
 * for places whose normal runs through the point, and NearestPlace serves when there are none. The
 * foot passed in for a Bezier decides between several such places, so callers must keep it from
 * call to call.
 */
#include "Tessagramdb/Geometry/Perpendiculars.h"

#include "BMUtilities/SystemExtensions.h"
#include "QuorCommon/TGAngles.h"
#include "QuorCommon/Turns.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/CurveSegments.h"
#include "Tessagramdb/Geometry/NearestEdges.h"
#include "Tessagramdb/Geometry/ToBezier.h"
#include "Tessagramdb/Selection/PickedShape.h"
#include "Tessagramdb/Selection/TGPicking.h"
#include "Tessagramdb/Snap/TGSnapState.h"

using T = TGObjectType;

namespace {

enum class Side { nearest, farthest };

/// For an unrotated ellipse around (0, 0).
TGPoint FootOnEllipse(TGPoint p, double rh, double rv, Side side)
{
    // Mirroring p makes the circle case and the signs at the end point to the opposite side; the
    // search itself uses absolute values.
    if (side == Side::farthest)
        p = -p;
    if (rh == rv)
        return p.Null() ? TGPoint(rh, 0) : p.Normalized() * rh;

    // The nearest point lies in the quadrant of p, the farthest one in the opposite quadrant. Along the
    // quadrant, the distance first falls and then rises, or the reverse.
    const double sign = side == Side::farthest ? -1 : 1, h = sign * std::abs(p.h), v = sign * std::abs(p.v);
    // Halves the quarter turn until the digits of a double are used up. `slope` is half the
    // derivative of the squared distance by the angle. For radii 10 and 5 and p in the centre it
    // is -75 * sine * cosine, negative throughout, so `low` climbs to the quarter turn and the
    // nearest foot is (0, 5).
    double low = 0, high = kQuarterTurn;
    for (int bit = 0; bit < std::numeric_limits<double>::digits; ++bit) {
        const double middle = (low + high) / 2, sine = std::sin(middle), cosine = std::cos(middle);
        const double slope = (rv * rv - rh * rh) * sine * cosine + rh * h * sine - rv * v * cosine;
        (sign * slope < 0 ? low : high) = middle;
    }
    return {std::copysign(rh * std::cos(low), p.h), std::copysign(rv * std::sin(low), p.v)};
}

TGPoint FootOnEllipse(const TGPoint& p, const TGRect& ellipse, double rotation, Side side)
{
    // The point is turned into the upright frame of the ellipse, and the foot found there is
    // turned back.
    TGPoint offset = p - ellipse.MidPt();
    offset.Rotate(-rotation);
    offset = FootOnEllipse(offset, std::abs(ellipse.Width()) / 2, std::abs(ellipse.Height()) / 2, side);
    offset.Rotate(rotation);
    return ellipse.MidPt() + offset;
}

TGObject LineAlong(const std::optional<TGLine>& edge)
{
    if (!edge)
        return {};
    TGObject line(T::line);
    line.SetLine(*edge);
    return line;
}

/// Returns a line that starts at t and runs along the curve there, with the length 1.
TGLine TangentAt(const TGBezier& segment, double t)
{
    constexpr double kInside = 1e-9; // a handle that is on its node gives no direction at the node itself
    const double inner = std::clamp(t, kInside, 1 - kInside), rest = 1 - inner;
    TGPoint p0, p1, p2, p3;
    segment.Get(p0, p1, p2, p3);
    // This is a third of the derivative of the cubic; the factor does not matter, as the result is
    // normalized.
    const TGPoint along =
        (p1 - p0) * (rest * rest) + (p2 - p1) * (2 * rest * inner) + (p3 - p2) * (inner * inner);
    const TGPoint start = segment.TPt(t);
    return {start, start + along.Normalized()};
}

struct PlaceOnCurve
{
    TGBezier segment;
    double t = 0;
};

/// Returns at most the distance from the point to the segment, which is slow to find exactly.
double LeastDistance(const TGBezier& segment, const TGPoint& point)
{
    TGPoint p0, p1, p2, p3;
    segment.Get(p0, p1, p2, p3);
    // A cubic stays within the hull of its four points, so none of it is farther from p0 than the
    // farthest of them. If that is 10 and the point is 25 away from p0, the curve is at least 15
    // away. The result can be negative.
    return LineLength(point, p0) - std::max({LineLength(p0, p1), LineLength(p0, p2), LineLength(p0, p3)});
}

PlaceOnCurve NearestPlace(const TGObject& curve, const TGPoint& point)
{
    PlaceOnCurve nearest;
    double least = std::numeric_limits<double>::infinity(), nearestNode = least;
    // The first pass finds the nearest segment end. The curve is at least that close, so the
    // second pass can skip the slow search on segments whose least distance is greater.
    CBezierIterator segments(curve.PolygonRef());
    for (TGBezier segment; segments.Next(segment);)
        nearestNode = std::min(nearestNode, LineLength(point, segment.TPt(1)));
    segments.Reset();
    for (TGBezier segment; segments.Next(segment);) {
        if (LeastDistance(segment, point) > nearestNode + kCoincidence)
            continue;
        const double t = segment.FindTValue(point, 0, 0, 1);
        if (const double distance = LineLength(point, segment.TPt(t)); distance < least) {
            least = distance;
            nearest = {segment, t};
        }
    }
    return nearest;
}

/// Stands on the nearest end or corner if no line through p is perpendicular to the curve.
void PerpendicularToCurve(TGPoint& p, const TGObject& curve, TGPoint& foot)
{
    if (const std::optional<TGLine> tangent = TangentWithNormal(curve, foot, p)) {
        foot = tangent->p1;
        return;
    }
    // The foot stays at the nearest place and p slides parallel to the tangent until it stands
    // upright over it. With the foot at (0, 0), a tangent along h and p at (3, 4), p becomes (0,
    // 4).
    const TGLine tangent = TangentOfCurve(curve, p);
    foot = tangent.p1;
    p += foot - tangent.PerpendicularPt(p);
}

} // namespace

TGLine TangentOfCurve(const TGObject& curve, const TGPoint& point)
{
    const PlaceOnCurve nearest = NearestPlace(curve, point);
    return TangentAt(nearest.segment, nearest.t);
}

TGObject PerpendicularBase(const TGObject& shape, const TGPoint& point)
{
    if (shape.WhatObjInSet(T::line, T::dimLine, T::arc, T::rtArc, T::dimArc, T::oval, T::rOval, T::guideLine))
        return shape;
    if (!shape.WhatObjInSet(T::smooth, T::bez, T::rrect))
        return LineAlong(NearestStraightEdge(point, shape));
    // Conversion to a Bezier changes the object, so it is done on a copy.
    TGObject curve = shape.Copy();
    if (shape.ObjectType() != T::bez)
        ObjToBezier(curve);
    TGLine side;
    TGPoint first, second;
    // If both handles lie on the line through the ends of the nearest segment, that segment is
    // straight and a plain line can stand in for the outline.
    NearestPlace(curve, point).segment.Get(side.p1, first, second, side.p2);
    const auto isOnSide = [&](const TGPoint& handle) {
        return SamePoint(side.PerpendicularPt(handle), handle);
    };
    return isOnSide(first) && isOnSide(second) ? LineAlong(side) : curve;
}

std::optional<TGLine> TangentWithNormal(const TGObject& curve, TGPoint near, TGPoint centre, double radius,
                                        TGPoint side)
{
    constexpr int kSteps = 32;
    constexpr double kRounding = 1e-4;
    std::optional<TGLine> nearest;
    CBezierIterator segments(curve.PolygonRef());
    for (TGBezier segment; segments.Next(segment);) {
        // How far the normal at t misses its goal, measured along the tangent: the centre or, with
        // a radius, the point where it touches the circle on the chosen side. If the centre is 3
        // ahead, the radius 3 and `side` lies behind the centre, this is 3 - 3 = 0, a hit.
        const auto miss = [&](double t) {
            const TGLine tangent = TangentAt(segment, t);
            const TGPoint along = tangent.Delta();
            return along.Dot(centre - tangent.p1) + std::copysign(radius, along.Dot(side - centre));
        };
        const auto offer = [&](double t) {
            const TGLine tangent = TangentAt(segment, t);
            // The sign of `miss` can also change in a jump, where the curve reverses at a cusp or
            // the radius changes its sign. Such a place is no zero and is refused here.
            if (std::abs(miss(t)) < kRounding &&
                (!nearest || LineLength(near, tangent.p1) < LineLength(near, nearest->p1)))
                nearest = tangent;
        };
        // A zero right at an end need not show as a change of sign, so both ends are offered by
        // themselves.
        offer(0);
        offer(1);
        bool isBelow = miss(0) < 0;
        for (int step = 0; step < kSteps; ++step) {
            double low = double(step) / kSteps, high = double(step + 1) / kSteps;
            // `rises` gets the sign at the start of the step, while isBelow takes the one at its
            // end and carries it into the next step. Only a change of sign is worth halving.
            const bool rises = std::exchange(isBelow, miss(high) < 0);
            if (rises == isBelow)
                continue;
            for (int bit = 0; bit < std::numeric_limits<double>::digits; ++bit) {
                const double middle = (low + high) / 2;
                ((miss(middle) < 0) == rises ? low : high) = middle;
            }
            offer(low);
        }
    }
    return nearest;
}

void PerpendicularToLine(TGPoint start, TGPoint end, TGPoint& p, TGPoint& foot, bool clamp)
{
    const TGPoint free = p, onLine = PerpendicularPt(start, end, free);
    // Seen from a point between the ends, they lie in opposite directions and the product is
    // negative. For a line from (0, 0) to (10, 0) and p at (12, 5) it is 12 * 2 = 24, so with
    // `clamp` the foot becomes (10, 0) and p (10, 5).
    const bool misses = (onLine - start).Dot(onLine - end) > 0;
    if (!clamp || !misses) {
        foot = onLine;
        return;
    }
    foot = LineLength(onLine, start) < LineLength(onLine, end) ? start : end;
    p = foot + (free - onLine);
}

void FindPerpendicularArcPt(TGPoint& foot, TGPoint p, TGRect ellipse, double rotation)
{
    foot = FootOnEllipse(p, ellipse, rotation, Side::nearest);
}

TGPoint FarthestArcPt(TGPoint p, TGRect ellipse, double rotation)
{
    return FootOnEllipse(p, ellipse, rotation, Side::farthest);
}

void PerpendicularToOval(TGPoint p, TGRect ellipse, TGPoint& foot)
{
    FindPerpendicularArcPt(foot, p, ellipse, 0);
}

void PerpendicularToRtOval(TGPoint p, const TGObject& oval, TGPoint& foot)
{
    FindPerpendicularArcPt(foot, p, oval.UnRtRect(), oval.RotationAngle());
}

void PerpendicularToArc(TGPoint& p, TGRect ellipse, double start, double sweep, TGPoint& foot, bool clamp)
{
    PerpendicularToOval(p, ellipse, foot);
    if (!clamp || InArcBounds(ellipse, start, sweep, foot))
        return;
    const TGPoint first = GetArcPt(ellipse, start - kQuarterTurn, 0);
    const TGPoint last = GetArcPt(ellipse, start + sweep - kQuarterTurn, 0);
    // The end nearer to the unclamped foot is taken. Then p goes onto the ray from the centre
    // through that end and keeps its distance from the centre.
    foot = LineLength(foot, first) < LineLength(foot, last) ? first : last;
    const TGPoint centre = ellipse.MidPt();
    p = centre + (foot - centre).Normalized() * LineLength(centre, p);
}

void PerpendicularToRtArc(TGPoint& p, const TGObject& arc, TGPoint& foot, bool clamp)
{
    const TGRect ellipse = arc.UnRtRect();
    TGPoint upright = p;
    CalcUnRotArcPt(upright, ellipse, arc.RotationAngle());
    TGPoint moved = upright;
    PerpendicularToArc(moved, ellipse, arc.StartAngle(), arc.ArcAngle(), foot, clamp);
    foot.Rotate(arc.RotationAngle(), ellipse.MidPt());
    // An unmoved p is left as it was, since turning it there and back would add rounding errors.
    if (moved == upright)
        return;
    p = moved;
    p.Rotate(arc.RotationAngle(), ellipse.MidPt());
}

void MakePerpendicular(TGPoint& foot, TGPoint& p, const TGObject& object)
{
    // With Shift held, the foot may lie on the extension of a line or plain arc.
    const bool clamp = !BMU::KeyIsDown(BMU::kShiftKey);
    switch (object.ObjectType()) {
    case T::line:
    case T::dimLine:
    case T::guideLine:
        return PerpendicularToLine(object.Line().p1, object.Line().p2, p, foot, clamp);
    case T::rtArc:
        return PerpendicularToRtArc(p, object, foot, true);
    case T::arc:
    case T::dimArc:
        return PerpendicularToArc(p, object.UnRtRect(), object.StartAngle(), object.ArcAngle(), foot, clamp);
    case T::oval:
        return PerpendicularToOval(p, object.Bounds(), foot);
    case T::rOval:
        return PerpendicularToRtOval(p, object, foot);
    case T::bez:
        return PerpendicularToCurve(p, object, foot);
    default:
        return;
    }
}

bool PickPerpendicularObj(TGPtr<TGDB> db, TGPoint point, TGObject& out)
{
    // Clearing `out` first leaves an empty object on the early return.
    out = TGObject();
    if (!TestSnap(TGSnapType::perpendicular))
        return false;
    TGObjectSpec guide;
    // A visible guideline at the point goes before any shape; `guide` is read only if one was hit.
    const bool onGuide = db->GuidelinesVisible() && PickObjList(db, point, db->GuideLineList(), guide);
    out = PerpendicularBase(onGuide ? PickedShape(db, guide) : PickShapeToSnapTo(db, point), point);
    return out.NotEmptyObject();
}
