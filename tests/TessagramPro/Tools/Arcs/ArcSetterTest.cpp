/*
 * Moves a pointer round a centre and checks the arc that ArcSetter makes of each position. The
 * setter carries the angle on from one call to the next, so the positions must be given in order.
 */
#include "TessagramPro/Tools/Arcs/ArcSetter.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "Tessagramdb/Object/TGObject.h"

#include <gtest/gtest.h>

TEST(ArcSetter, FollowsThePointerRoundAndUnwindsAfterAFullTurn)
{
    // The pointer's angle from the first ray, and the resulting angle of the arc in the same direction.
    const std::pair<double, double> walk[] = {
        {10, 10},    {-10, -10},  {20, 20},   {120, 120}, {200, 200}, {350, 350},
        {370, -350}, {500, -220}, {710, -10}, {730, 10},  {710, -10}, {720, 0},
    };
    const TGPoint centre(40, 70);
    for (const double sense : {1, -1}) {
        const auto at = [&](double angle) { return RadialPt(centre, 25 + sense * angle, 50); };
        TGObject arc(TGObjectType::arc);
        ArcSetter setter(centre, at(0), at(0), arc);
        EXPECT_NEAR(GetStartAngle(arc), 65, 1e-9);
        EXPECT_NEAR(arc.UnRtRect().Width(), 100, 1e-9);
        // A pointer at 370 is where it was at 10, yet the arc is -350 instead of 10. From there it
        // shrinks to 0 at 720.
        for (const auto& [pointer, angle] : walk) {
            setter.SetTheArc(at(pointer), arc);
            EXPECT_NEAR(GetArcAngle(arc), -sense * angle, 1e-9) << sense * pointer;
        }
    }
}
