#pragma once

#include "QuorCommon/TGPoint.h"
#include "TessagramPro/Geometry/Direction.h"

class TGObject;

/// Sets the sweep of an arc from the pointer. Remembers in which direction the pointer went around the
/// center, so that the sweep can exceed 180°. A delta is the plane angle from the start to a point, from −180
/// to 180 degrees. A sweep is positive clockwise.
class ArcSetter
{
public:
    /// Sets the shorter arc from `start` to the direction of `end`.
    ArcSetter(TGPoint centre, TGPoint start, TGPoint end, TGObject& arc);

    /// Ends the arc in the direction of the point.
    void SetTheArc(TGPoint point, TGObject& arc);

    // The two steps of SetTheArc, for a tool that rounds the delta in between.
    double GetArcDeltaAngle(TGPoint point, const TGObject& arc);
    double CalcArcAngle(double delta) const;

private:
    void GetArcDirection(double delta, double sweep, aDirection side);
    double DeltaOf(TGPoint point) const;

    TGPoint mCentre;
    double mStartAngle;
    aDirection mDirection;
    bool mWinds = true; ///< false after a full turn: the arc then shrinks again, and sweeps the other way
};
