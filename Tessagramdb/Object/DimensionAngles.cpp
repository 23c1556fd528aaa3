/*
 * Turns the direction of a line or an arc's text into a readable angle.
 */
#include "Tessagramdb/Object/DimensionAngles.h"

#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

double ReadingAngle(double angle)
{
    PinAngleToPeriod(angle, std::numbers::pi / 2);
    // Tested after pinning, so that nearly horizontal lines drawn leftwards give 0, too.
    return std::abs(angle) < DegToRad(1) ? 0 : angle;
}

} // namespace

double GetDimTextAngle(unsigned short flags, const TGLine& line)
{
    // rotatedText is a bit number, not a mask; the shift comes before the &.
    const bool alongLine = flags >> TGDimensionDataRef::rotatedText & 1;
    return alongLine ? ReadingAngle(line.Angle()) : 0;
}

double FindDATextAngle(const TGObject& dimension)
{
    // The direction from the arc's centre to its text; a quarter turn makes it the tangent.
    const TGPoint outwards = dimension.TextRect().MidPt() - dimension.UnRtRect().MidPt();
    return ReadingAngle(outwards.Angle() + std::numbers::pi / 2);
}
