/*
 * Constructs arcs that touch two circles, from a given radius or through a pointer. The
 * constructor reduces the two picks to a side of the line through the centers and to whether they
 * share it, which decides the contacts that are possible. WithRadius() and Through() both ask
 * AnyExists() first and then let Construct() build the arc. Through() gets its radii from
 * RadiiThrough() and keeps the arc nearest to the pointer.
 */
#include "Tessagramdb/Geometry/TangentArc.h"

#include "QuorCommon/TGAngles.h"
#include "QuorCommon/Turns.h"
#include "Tessagramdb/Geometry/ArcSpan.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr double kRounding = 1e-7;

/// A point and a radius combined.
struct Vector3
{
    double h, v, r;

    Vector3 operator+(const Vector3& other) const { return {h + other.h, v + other.v, r + other.r}; }
    Vector3 operator*(double factor) const { return {h * factor, v * factor, r * factor}; }
    Vector3 Cross(const Vector3& o) const
    {
        return {v * o.r - r * o.v, r * o.h - h * o.r, h * o.v - v * o.h};
    }
    double Dot(const Vector3& other) const { return h * other.h + v * other.v + r * other.r; }
    /// The power of a vector with itself is 0 for a circle through the origin.
    double Power(const Vector3& other) const { return h * other.h + v * other.v - r * other.r; }
};

bool Spans(const TangentArc& arc, const TGPoint& point)
{
    const double angle = FPtToFAngle(arc.circle.Box(), point);
    // The turn is measured in the direction of the sweep, so for a negative one the two angles
    // change places.
    return (arc.sweep > 0 ? TurnBetween(arc.start, angle) : TurnBetween(angle, arc.start)) <=
           std::abs(arc.sweep);
}

double DistanceFrom(const TangentArc& arc, const TGPoint& point)
{
    // The circle counts only where the arc runs. Elsewhere the nearest point of the arc is one of
    // its ends.
    if (Spans(arc, point))
        return std::abs(LineLength(arc.circle.centre, point) - arc.circle.radius);
    return std::min(LineLength(arc.onA, point), LineLength(arc.onB, point));
}

} // namespace

TangentArcs::TangentArcs(const Circle& a, const Circle& b, const TGPoint& pickA, const TGPoint& pickB)
    : mA(a), mB(b), mDistance(LineLength(a.centre, b.centre))
{
    const auto sideOf = [&](const TGPoint& pick) {
        // A pick exactly on the line through the centers counts as the positive side.
        return (b.centre - a.centre).Cross(pick - a.centre) < 0 ? -1.0 : 1.0;
    };
    mSideOfA = sideOf(pickA);
    mOnOneSide = mSideOfA == sideOf(pickB);
}

bool TangentArcs::AnyExists() const
{
    // With radii of 5 and 3, the centers must be more than 2 apart for picks on one side, and more
    // than 8 for picks on different sides. Since the distance must exceed a value that isn't
    // negative, Construct() never divides by a distance of 0.
    return mDistance > (mOnOneSide ? std::abs(mA.radius - mB.radius) : mA.radius + mB.radius);
}

double TangentArcs::SmallestRadius(Contact contact) const
{
    // The smallest circle has its center on the line through both centers. With radii of 5 and 3
    // at a distance of 20, it has a radius of 6 between the circles, 14 around both, and 9 around
    // the second alone. For overlapping circles the first can be negative.
    return (mDistance - contact.a * mA.radius - contact.b * mB.radius) / 2;
}

std::optional<TangentArc> TangentArcs::Construct(Contact contact, double radius, const TGPoint& pointer) const
{
    // The tolerance accepts the smallest radius itself despite rounding. The negated condition
    // also rejects a radius that is not a number.
    if (!(radius > 0 && radius > SmallestRadius(contact) - kRounding))
        return std::nullopt;
    // The center is an intersection of two circles around the given centers.
    const double toA = radius + contact.a * mA.radius;
    const double toB = radius + contact.b * mB.radius;
    // How far the center lies along the line from A to B. With the circles above and a radius of
    // 10, `toA` is 15 and `toB` 13, so this is 11.4 and `aside` about 9.75. The product replaces a
    // difference of squares, which would lose digits for large radii.
    const double ahead = (mDistance + (toA - toB) * (toA + toB) / mDistance) / 2;
    const bool isHalfCircle = radius < SmallestRadius(contact) + kRounding;
    const double aside = isHalfCircle ? 0 : std::sqrt(std::max((toA - ahead) * (toA + ahead), 0.0));
    const TGPoint along = (mB.centre - mA.centre) / mDistance;
    // An arc that encloses A touches it on the far side from its own center, so the factor for A
    // puts the center opposite the pick.
    const TGPoint centre =
        mA.centre + along * ahead + TGPoint(-along.v, along.h) * (aside * mSideOfA * contact.a);

    TangentArc arc{{centre, radius},
                   centre + (mA.centre - centre) * (radius / toA),
                   centre + (mB.centre - centre) * (radius / toB)};
    arc.start = FPtToFAngle(arc.circle.Box(), arc.onA);
    // The remainder lies between minus and plus a half turn, which selects the shorter arc.
    arc.sweep = std::remainder(FPtToFAngle(arc.circle.Box(), arc.onB) - arc.start, 2 * kPi);
    // Both halves are equally long, so rounding alone would decide the direction. The pointer
    // decides instead.
    if (isHalfCircle && !Spans(arc, pointer))
        arc.sweep = -arc.sweep;
    return arc;
}

std::optional<TangentArc> TangentArcs::WithRadius(double radius, const TGPoint& pointer) const
{
    if (!AnyExists())
        return std::nullopt;
    const Contact roundSmaller = mA.radius <= mB.radius ? Contact{-1, 1} : Contact{1, -1};
    return Construct(mOnOneSide ? Contact{1, 1} : roundSmaller, std::min(radius, kLargestRadius), pointer);
}

/// With the pointer as the origin, the condition that the arc touches a circle is a linear equation of its
/// center and radius. Both equations together describe a line, on which the condition that the arc passes
/// through the pointer is quadratic.
std::vector<double> TangentArcs::RadiiThrough(Contact contact, const TGPoint& pointer) const
{
    // The third component is the radius with the sign of the contact, so one equation serves for
    // touching from outside and for enclosing.
    const Vector3 a{mA.centre.h - pointer.h, mA.centre.v - pointer.v, contact.a * mA.radius};
    const Vector3 b{mB.centre.h - pointer.h, mB.centre.v - pointer.v, contact.b * mB.radius};
    // The direction of the line that satisfies both linear equations; `base` is a point on it.
    const Vector3 way = a.Cross(b);
    const Vector3 base = (b.Cross(way) * a.Power(a) + way.Cross(a) * b.Power(b)) * (0.5 / way.Dot(way));
    const double half = base.Power(way);
    const double root = std::sqrt(half * half - way.Power(way) * base.Power(base));
    // Adding the root with the sign of `half` avoids the difference of two nearly equal numbers.
    // The second solution follows from the product of both. If there is no real solution, the
    // results are not numbers and Through() skips them.
    const double larger = -(half + std::copysign(root, half));
    return {base.r + way.r * larger / way.Power(way), base.r + way.r * base.Power(base) / larger};
}

std::optional<TangentArc> TangentArcs::Through(const TGPoint& pointer) const
{
    if (!AnyExists())
        return std::nullopt;
    std::optional<TangentArc> best;
    for (const double a : {1, -1}) {
        const Contact contact{a, mOnOneSide ? a : -a};
        std::vector<double> radii = RadiiThrough(contact, pointer);
        // The smallest and the largest radius are candidates too, for a pointer that no arc
        // reaches. An arc through the pointer has a distance of about 0 and wins against them.
        radii.insert(radii.end(), {SmallestRadius(contact), kLargestRadius});
        for (const double radius : radii) {
            const std::optional<TangentArc> arc =
                radius <= kLargestRadius ? Construct(contact, radius, pointer) : std::nullopt;
            if (arc && (!best || DistanceFrom(*arc, pointer) < DistanceFrom(*best, pointer)))
                best = arc;
        }
    }
    return best;
}
