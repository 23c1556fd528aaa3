/*
 * Checks the level lines that fill a polygon. They lie at offset + k * spacing for whole k, and
 * each is trimmed to the parts inside the polygon. The tests compare exact lines for small shapes,
 * limit a huge shape to its visible part, and expect an empty result where the input is not usable
 * or would give too many lines.
 */
#include "Tessagramdb/Geometry/FillScan.h"

#include <gmock/gmock.h>

#include <limits>

using testing::ElementsAreArray;

namespace {

constexpr double kInfinity = std::numeric_limits<double>::infinity();
constexpr double kNaN = std::numeric_limits<double>::quiet_NaN();

TGLine Level(double v, double from, double to)
{
    return {TGPoint(from, v), TGPoint(to, v)};
}

} // namespace

TEST(FillScan, LinesFillAPolygonEvenly)
{
    const TGPolygonRef square(TGRect(0, 0, 10, 10));
    const TGPolygonRef clamp({{0, 0}, {30, 0}, {30, 10}, {10, 10}, {10, 20}, {30, 20}, {30, 30}, {0, 30}});
    const TGPolygonRef diamond({{10, 0}, {20, 10}, {10, 20}, {0, 10}});
    // Only the offset's remainder by the spacing matters: -401 + 101 * 4 and 403 - 100 * 4 are
    // both 3. The triangle is hit at 0 and 5, but at 10 only in its tip, which gives no line.
    const struct
    {
        TGPolygonRef polygon;
        double spacing, offset;
        std::vector<TGLine> lines;
    } cases[] = {
        {square, 4, 0, {Level(0, 0, 10), Level(4, 0, 10), Level(8, 0, 10)}},
        {square, 4, 3, {Level(3, 0, 10), Level(7, 0, 10)}},
        {square, 4, -401, {Level(3, 0, 10), Level(7, 0, 10)}}, // the same lines
        {square, 4, 403, {Level(3, 0, 10), Level(7, 0, 10)}},
        {clamp, 10, 5, {Level(5, 0, 30), Level(15, 0, 10), Level(25, 0, 30)}},
        {diamond, 10, 0, {Level(10, 0, 20)}}, // nothing at the tips
        {TGPolygonRef({{0, 0}, {10, 0}, {10, 10}}), 5, 0, {Level(0, 0, 10), Level(5, 5, 10)}},
    };
    for (const auto& c : cases)
        EXPECT_THAT(CalcScrnFillLines(c.polygon, c.spacing, c.offset), ElementsAreArray(c.lines))
            << c.spacing << ", " << c.offset;
}

TEST(FillScan, WhatIsNotVisibleIsLeftOut)
{
    // The whole tower would take 250 million lines. The first visible one is 1 + 125,000,000 * 4 =
    // 500,000,001.
    const TGPolygonRef tower(TGRect(0, 0, 10, 1e9));
    const TGRect visible(0, 500'000'000, 10, 500'000'010);
    EXPECT_THAT(
        CalcScrnFillLines(tower, 4, 1, &visible),
        ElementsAreArray({Level(500'000'001, 0, 10), Level(500'000'005, 0, 10), Level(500'000'009, 0, 10)}));
}

TEST(FillScan, TooManyLinesAreNone)
{
    const TGPolygonRef square(TGRect(0, 0, 10'000, 10'000));
    // The first spacing would need 10^10 lines; the others allow no sensible count at all.
    for (const double spacing : {1e-6, 1e-300, 0.0, -1.0, kNaN, kInfinity})
        EXPECT_TRUE(CalcScrnFillLines(square, spacing, 0).empty()) << spacing;
    EXPECT_TRUE(CalcScrnFillLines(square, 1, kInfinity).empty());
    EXPECT_TRUE(CalcScrnFillLines(TGPolygonRef(), 1, 0).empty());

    // The number of levels is not the only limit: here 100,000 levels would each cross nearly
    // 100,000 sides.
    std::vector<TGPoint> comb;
    for (int tooth = 0; tooth < 100'000; ++tooth)
        comb.emplace_back(tooth, tooth % 2 * 10'000);
    EXPECT_TRUE(CalcScrnFillLines(TGPolygonRef(comb), 0.1, 0).empty());
}
