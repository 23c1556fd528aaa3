#pragma once

#include "QuorCommon/TGPoint.h"

class TGObject;

/// How far one turns from one angle to another in the sense of growing angles: from 0 to below a full turn.
/// An angle that lies behind only by rounding is reached at once.
double TurnBetween(double from, double to);

/// The arc angle at which an arc or oval, turned or not, sees the point.
double ArcAngleOf(const TGObject& arc, const TGPoint& point);

/// While an arc is dragged: the new sweep is taken the way that lies nearest to the previous one. Beyond a
/// full turn it goes on from the opposite full turn.
void CalcArcAngle(double previous, double& angle);
/// An end that is less than an inch from the start moves out to an inch, in that direction.
void CalcEndPt(double angle, TGPoint start, TGPoint& end);

/// The angles that an arc covers, whichever way it is drawn. A position on it is the angle from its low end.
struct ArcSpan
{
    explicit ArcSpan(const TGObject& arc);

    /// Whether the arc reaches that arc angle, both ends included.
    bool Holds(double angle) const;
    /// Of an angle that it does not reach, that of the nearer end.
    double Position(double angle) const;

    double low;    ///< the start, or the end where the sweep is negative; from 0 to 2π
    double length; ///< never negative
};
