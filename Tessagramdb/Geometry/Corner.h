#pragma once

#include "QuorCommon/TGLine.h"

#include <optional>

/// The direction from p to q, from 0 to 2π.
double AngleOfLine(TGPoint p, TGPoint q);

/// One of the four corners of two lines, which need not reach each other.
struct Corner
{
    /// The part of a line that bounds the corner.
    struct Leg
    {
        TGLine line;
        TGPoint keptEnd;
        double farthest; ///< from the vertex to the kept end
        double nearest;  ///< from the vertex to where the line begins; 0 when it reaches the vertex
    };

    /// The corner in which the pick lies; of two that it lies between, the one with the longer leg. None when
    /// the lines are parallel, or one of them has nothing on the pick's side of the other.
    static std::optional<Corner> At(const TGPoint& pick, const TGLine& first, const TGLine& second);

    double Direction(const Leg& leg) const { return AngleOfLine(vertex, leg.keptEnd); }
    TGPoint PointOn(const Leg& leg, double distance) const;

    TGPoint vertex;
    Leg first, second;
};
