/*
 * Checks which radius a pointer position gives to a fillet between a line and a circle or between
 * two circles, and where the fillet of a given radius touches them. The tables ask for the radius
 * first and pass it on to build the fillet. A radius of 0 means that nothing fits at the pointer,
 * so those rows stop there.
 */
#include "TessagramPro/Tools/Corners/FilletCircles.h"

#include "TessagramPro/Geometry/PlaneRects.h"

#include <gtest/gtest.h>

namespace {

TEST(FilletCircles, FollowThePointerWithALineAndACircle)
{
    const TGRect circle = SetSquareRect({200, 200}, 100);
    const TGPoint centre(200, 200), above(270, 130);
    // The fillet's centre lies on the ray from the circle's centre through the pointer. For (320,
    // 170) that ray rises by 0.2425 per unit, so a centre r above the line and 100 + r away gives
    // r = 0.2425(100 + r), or 32.02. Inside the circle, 100 - r takes the place of 100 + r.
    struct
    {
        double line; ///< its vertical position
        TGPoint pick, pointer;
        double radius;
    } const rows[] = {
        {200, {350, 200}, {320, 170}, 32.02},                                // outside, where they cross
        {200, {250, 200}, {260, 170}, 30.9},                                 // inside
        {50, {200, 50}, {200, 80}, 25},                                      // between them
        {50, {200, 50}, {100, 90}, 43.68},    {50, {200, 50}, {200, 20}, 0}, // on the wrong side of the line
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.radius);
        const TGLine line({0, row.line}, {400, row.line});
        const double radius = GetLCFilletRad(line, circle, above, row.pointer);
        EXPECT_NEAR(radius, row.radius, 0.01);
        if (row.radius == 0)
            continue;
        const auto fillet = GetLCFillet(line, circle, row.pick, above, row.pointer, radius);
        ASSERT_TRUE(fillet);
        EXPECT_NEAR(LineLength(fillet->centre, fillet->touch1), radius, 1e-6);
        EXPECT_NEAR(LineLength(fillet->centre, fillet->touch2), radius, 1e-6);
        EXPECT_NEAR((fillet->centre - centre).Normalized().Dot((row.pointer - centre).Normalized()), 1, 1e-6);
    }
}

TEST(FilletCircles, RoundTheCornerAboveTwoCirclesThatTouch)
{
    const TGRect first = SetSquareRect({100, 100}, 10), second = SetSquareRect({120, 100}, 10);
    const auto fillet = GetCCFillet(first, second, {100, 90}, {120, 90}, {120, 90}, 8);
    ASSERT_TRUE(fillet);
    // The fillet's centre is 10 + 8 from both others, at (110, 85.033), and each touching point is
    // 10/18 of the way to it.
    EXPECT_NEAR(LineLength(fillet->touch1, TGPoint(105.556, 91.685)), 0, 0.001);
    EXPECT_NEAR(LineLength(fillet->touch2, TGPoint(114.444, 91.685)), 0, 0.001);
    EXPECT_EQ(fillet->corner, TGPoint(110, 100));
}

TEST(FilletCircles, FollowThePointerWithTwoCircles)
{
    const TGRect large = SetSquareRect({200, 200}, 100), beside = SetSquareRect({340, 200}, 60),
                 within = SetSquareRect({220, 200}, 30);
    // In the first row, the gap beside the small circle runs from 250 to 300, hence a radius of
    // 25. In the second, the pointer is inside the small circle. In the third, 81.99 puts the
    // centre at about (316.3, 60), level with the pointer.
    struct
    {
        TGRect second;
        TGPoint firstPick, secondPick, pointer;
        double radius;
    } const rows[] = {
        {within, {300, 200}, {250, 200}, {280, 200}, 25}, // in the large one, outside the small one
        {within, {300, 200}, {250, 200}, {220, 200}, 0},
        {beside, {200, 100}, {340, 140}, {285, 60}, 81.99}, // in the corner above both
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.radius);
        const double radius = GetCCFilletRad(large, row.second, row.firstPick, row.secondPick, row.pointer);
        EXPECT_NEAR(radius, row.radius, 0.01);
        if (row.radius == 0)
            continue;
        const auto fillet =
            GetCCFillet(large, row.second, row.firstPick, row.secondPick, row.pointer, radius);
        ASSERT_TRUE(fillet);
        EXPECT_NEAR(LineLength(fillet->centre, fillet->touch1), radius, 1e-6);
        EXPECT_NEAR(LineLength(fillet->centre, fillet->touch2), radius, 1e-6);
    }
}

} // namespace
