#pragma once

#include "Tessagramdb/Geometry/TangentCircles.h"

/// The shorter way round a circle between the points at which it touches two others.
struct TangentArc
{
    Circle circle;
    TGPoint onA;
    TGPoint onB;
    double start = 0; ///< as arc objects count
    double sweep = 0;
};

/// The arcs that touch two circles on the sides on which they were picked. With both picks on one side of the
/// line through the centres, they touch both from outside or go round both; otherwise they go round one, and
/// the circles must lie apart.
class TangentArcs
{
public:
    static constexpr double kLargestRadius = 3960;

    TangentArcs(const Circle& a, const Circle& b, const TGPoint& pickA, const TGPoint& pickB);

    /// It goes round neither circle, or round the smaller one. Half a circle bends towards the pointer.
    std::optional<TangentArc> WithRadius(double radius, const TGPoint& pointer) const;
    /// Where none passes through the pointer, the tightest or the flattest, whichever comes nearest.
    std::optional<TangentArc> Through(const TGPoint& pointer) const;

private:
    /// For each circle 1 when the arc touches it from outside, -1 when it goes round it.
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
    double mSideOfA; ///< of the line from A's centre to B's, as the sign of a cross product
    bool mOnOneSide;
};
