#pragma once

#include "QuorCommon/TGPoint.h"
#include "TessagramPro/Geometry/Direction.h"

class TGObject;

/// Turns the pointer into the sweep of an arc, and remembers which way it winds about the centre, so that the
/// sweep can grow beyond half a turn. A delta is the plane angle from the start to a point, −180 to 180; a
/// sweep counts clockwise.
class ArcSetter
{
public:
    /// Makes the arc run from `start` to the direction of `end`, the short way.
    ArcSetter(TGPoint centre, TGPoint start, TGPoint end, TGObject& arc);

    /// Lets the arc end in the direction of the point.
    void SetTheArc(TGPoint point, TGObject& arc);

    // Its two steps, for a tool that rounds the delta between them.
    double GetArcDeltaAngle(TGPoint point, const TGObject& arc);
    double CalcArcAngle(double delta) const;

private:
    void GetArcDirection(double delta, double sweep, aDirection side);
    double DeltaOf(TGPoint point) const;

    TGPoint mCentre;
    double mStartAngle;
    aDirection mDirection;
    bool mWinds = true; ///< false after a full turn, when going on unwinds the arc from the other side
};
