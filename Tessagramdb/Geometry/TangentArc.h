#pragma once

#include "Tessagramdb/Geometry/TangentCircles.h"

/// The shorter arc between the points at which a circle touches two other circles.
struct TangentArc
{
    Circle circle;
    TGPoint onA;
    TGPoint onB;
    double start = 0; ///< an angle as in arc objects
    double sweep = 0;
};

/// The arcs that touch two circles on the sides on which they were picked. If both picks are on the same side
/// of the line through the centers, an arc touches both circles from outside or encloses both. Otherwise it
/// encloses one of them, and the circles must lie apart.
class TangentArcs
{
public:
    static constexpr double kLargestRadius = 3960;

    TangentArcs(const Circle& a, const Circle& b, const TGPoint& pickA, const TGPoint& pickB);

    /// The arc encloses neither circle, or the smaller one. A half circle bends toward the pointer.
    std::optional<TangentArc> WithRadius(double radius, const TGPoint& pointer) const;
    /// If no arc passes through the pointer, returns the tightest or the flattest one, whichever comes
    /// nearest.
    std::optional<TangentArc> Through(const TGPoint& pointer) const;

private:
    /// For each circle, 1 if the arc touches it from outside, -1 if the arc encloses it.
    struct Contact
    {
        double a;
        double b;
    };

    bool AnyExists() const;
    double SmallestRadius(Contact contact) const;
    std::optional<TangentArc> Construct(Contact contact, double radius, const TGPoint& pointer) const;
    std::vector<double> RadiiThrough(Contact contact, const TGPoint& pointer) const;

    Circle mA;
    Circle mB;
    double mDistance;
    double mSideOfA; ///< side of the line A–B on which A was picked, as the sign of a cross product
    bool mOnOneSide;
};
