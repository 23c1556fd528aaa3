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
    // Rounding must not put a point in the start direction just behind it: the arc would become a full
    // circle.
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

/// The direction changes only when the pointer passes the start of the arc, while the arc is short or nearly
/// closed.
void ArcSetter::GetArcDirection(double delta, double sweep, aDirection side)
{
    // Both are positive in the current direction.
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
