#pragma once

#include "QuorCommon/TGLine.h"

#include <optional>

/// The direction from p to q, from 0 to 2π.
double AngleOfLine(TGPoint p, TGPoint q);

/// One of the four corners formed by two lines, which need not reach each other.
struct Corner
{
    /// The part of a line that bounds the corner.
    struct Leg
    {
        TGLine line;
        TGPoint keptEnd;
        double farthest; ///< distance from the vertex to the kept end
        double nearest;  ///< distance from the vertex to where the line begins; 0 if it reaches the vertex
    };

    /// Returns the corner that contains the pick; if the pick is on the border of two corners, the one with
    /// the longer leg. Returns nothing if the lines are parallel, or if one of them has no part on the pick's
    /// side of the other.
    static std::optional<Corner> At(const TGPoint& pick, const TGLine& first, const TGLine& second);

    double Direction(const Leg& leg) const { return AngleOfLine(vertex, leg.keptEnd); }
    TGPoint PointOn(const Leg& leg, double distance) const;

    TGPoint vertex;
    Leg first, second;
};
