#pragma once

#include "QuorCommon/TGPoint.h"

class TGObject;

/// Returns the turn from one angle to another in the direction of growing angles: from 0 to below a full
/// turn. If `to` lies behind `from` only by rounding, the turn is 0.
double TurnBetween(double from, double to);

/// Returns the arc angle of a point, as seen from the center of an arc or oval, rotated or not.
double ArcAngleOf(const TGObject& arc, const TGPoint& point);

/// For an arc that is being dragged: adjusts its new sweep by a full turn, so that it stays closest to the
/// previous one. Beyond a full turn, the sweep continues from a full turn in the other direction.
void CalcArcAngle(double previous, double& angle);
/// Moves an end that is less than an inch from the start to a distance of one inch, in the direction `angle`.
void CalcEndPt(double angle, TGPoint start, TGPoint& end);

/// The angles that an arc covers, whichever way it is drawn. A position on the arc is the angle from its low
/// end.
struct ArcSpan
{
    explicit ArcSpan(const TGObject& arc);

    /// Whether the arc reaches this arc angle. Both ends are included.
    bool Holds(double angle) const;
    /// Returns the position of an angle; for an angle outside the arc, that of the nearer end.
    double Position(double angle) const;

    double low;    ///< the start, or the end if the sweep is negative; from 0 to 2π
    double length; ///< never negative
};
