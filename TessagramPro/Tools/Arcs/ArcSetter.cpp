#include "TessagramPro/Tools/Arcs/ArcSetter.h"

#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectAngles.h"

namespace {

aDirection SideOf(double delta)
{
    return delta >= 0 ? kCounterclockwise : kClockwise;
}

} // namespace

ArcSetter::ArcSetter(TGPoint centre, TGPoint start, TGPoint end, TGObject& arc)
    : mCentre(centre), mStartAngle(GetAngle(centre, start)), mDirection(SideOf(DeltaOf(end)))
{
    const double radius = LineLength(centre, start);
    SetArcSangArcAngRectR(90 - mStartAngle, CalcArcAngle(DeltaOf(end)), {centre, radius, radius}, arc);
}

double ArcSetter::DeltaOf(TGPoint point) const
{
    // A point on the first ray must not come out a hair behind it: that would be a full turn.
    constexpr double kRounding = 1e-9;
    const double delta = GetDeltaAngle(mStartAngle, GetAngle(mCentre, point));
    return std::abs(delta) < kRounding ? 0 : delta;
}

void ArcSetter::SetTheArc(TGPoint point, TGObject& arc)
{
    SetArcAngle(CalcArcAngle(GetArcDeltaAngle(point, arc)), arc);
}

double ArcSetter::GetArcDeltaAngle(TGPoint point, const TGObject& arc)
{
    const double delta = DeltaOf(point);
    GetArcDirection(delta, GetArcAngle(arc), SideOf(delta));
    return delta;
}

double ArcSetter::CalcArcAngle(double delta) const
{
    return (mDirection == kCounterclockwise) == mWinds ? -Zeroto360(delta) : Zeroto360(-delta);
}

/// Something changes only where the pointer crosses the first ray with a short arc, or with one that is
/// nearly closed.
void ArcSetter::GetArcDirection(double delta, double sweep, aDirection side)
{
    // Both are positive in the present direction.
    const double ahead = mDirection == kCounterclockwise ? delta : -delta;
    const double swept = mDirection == kCounterclockwise ? -sweep : sweep;
    if (mWinds) {
        if (swept >= 0 && swept < 90 && ahead <= 0)
            mDirection = side;
        if (swept > 270 && ahead >= 0)
            mWinds = false;
    } else if (swept > -90 && swept < 0 && ahead >= 0) {
        mWinds = true;
        mDirection = side;
    }
}
