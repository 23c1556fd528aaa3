/*
 * Checks that RestrictedPt moves a point onto the nearest allowed direction from an anchor.
 */
#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/DB/TGDB.h"

#include <gtest/gtest.h>

TEST(Restrict, KeepsTheLargerOffsetOnTheNearestDirection)
{
    const TGDB db;
    // The point lies at about 24 degrees, so 30 is nearest, and v becomes 100 * tan(30°) = 57.735.
    const TGPoint point = db.RestrictedPt({0, 0}, {100, 45});
    EXPECT_EQ(point.h, 100);
    EXPECT_NEAR(point.v, 57.735, 0.001);
}

TEST(Restrict, TheAxesAreExactUnderWhateverAngleTheyAreListed)
{
    TGDB db;
    db.SetConstrainAngles({DegToRad(90), DegToRad(180), DegToRad(270), 0, 0, 0, 0, 0, DegToRad(15)});
    const TGPoint anchor(0.1, 0.7);
    int inexact = 0;
    // At most 3.2 degrees off an axis, less than halfway to 15, so the axis wins and must be met
    // exactly.
    for (const double along : {-731.3, -90.1, 100.0, 512.9})
        for (double aside = -5; aside <= 5; aside += 0.13) {
            inexact += db.RestrictedPt(anchor, anchor + TGPoint(aside, along)).h != anchor.h;
            inexact += db.RestrictedPt(anchor, anchor + TGPoint(along, aside)).v != anchor.v;
        }
    EXPECT_EQ(inexact, 0);
}
