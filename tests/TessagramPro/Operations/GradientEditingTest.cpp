/*
 * Checks the functions behind a gradient editor, which add, move, colour and delete stops, compare
 * gradients and find the ends of the line on which the stops are shown. WithStops builds a
 * gradient from places between 0 and 1, and Places reads them back. Stops are addressed by an
 * index that the functions also update, so the tests check the index along with the stops.
 */
#include "TessagramPro/Operations/GradientEditing.h"

#include <gmock/gmock.h>

#include <numbers>

namespace {

/// All stops are half transparent. The first is red, the others are blue.
TGGradientData WithStops(const std::vector<double>& places)
{
    TGGradientData gradient;
    gradient.Colors().clear();
    for (const double place : places) {
        const double red = gradient.Colors().empty();
        gradient.Colors().emplace_back(red, 0, 1 - red, 0.5, place);
    }
    return gradient;
}

std::vector<double> Places(const TGGradientData& gradient)
{
    std::vector<double> places;
    for (const TGGradientColor& stop : gradient.Colors())
        places.push_back(stop.Percent());
    return places;
}

void ExpectNear(const TGPoint& point, const TGPoint& expected)
{
    EXPECT_LT((point - expected).Length(), 1e-9) << point.h << ", " << point.v;
}

TEST(GradientEditing, ANewStopKeepsClearOfItsNeighbours)
{
    struct Case
    {
        std::vector<double> before;
        double place;
        std::vector<double> after;
        short index;
    };
    // A new stop needs 0.01 of room on either side and is moved to get it, so 0.401 beside 0.4
    // becomes 0.41. Between 0.495 and 0.51 there isn't enough room, and 0.005 leaves none before
    // it, so no stop is added. The index is then that of the nearest stop, or the first of two at
    // the same place.
    const Case cases[] = {
        {{0.49, 0.515}, 0.5, {0.49, 0.5, 0.515}, 1},
        {{0, 0.4, 1}, 0.401, {0, 0.4, 0.41, 1}, 2},
        {{0, 0.4, 1}, 0.399, {0, 0.39, 0.4, 1}, 1},
        {{0.495, 0.51}, 0.5, {0.495, 0.51}, 0},
        {{0.2, 1}, 0.195, {0.19, 0.2, 1}, 0},
        {{0.005, 1}, 0, {0.005, 1}, 0},
        {{0, 0.5}, 0.9, {0, 0.5, 0.9}, 2},
        {{0, 0.995}, 1, {0, 0.995}, 1},
        {{0.5, 0.5}, 0.5, {0.5, 0.5}, 0},
        {{}, 0.5, {}, 0},
    };
    for (const Case& test : cases) {
        TGGradientData gradient = WithStops(test.before);
        // The index goes in as the stop to copy and comes out as the new one. Stop 0 is the red
        // one.
        short index = 0;
        DuplicateColorPoint(gradient, index, test.place);
        EXPECT_THAT(Places(gradient), testing::Pointwise(testing::DoubleNear(1e-12), test.after));
        ASSERT_EQ(index, test.index) << test.place;
        // The copy must be red wherever it lands, even between blue stops.
        if (test.after.size() > test.before.size()) {
            EXPECT_EQ(gradient.Colors()[index].Color(), Platform::Colors::Red);
        }
    }
}

TEST(GradientEditing, StopsAreMovedColouredAndDeleted)
{
    TGGradientData gradient = WithStops({0.1, 0.4, 0.8});
    double low = 0, high = 0;
    // A stop can move as far as its neighbours, and the last one as far as 1.
    GetPercentLimits(gradient, 1, low, high);
    EXPECT_EQ(std::pair(low, high), std::pair(0.1, 0.8));
    GetPercentLimits(gradient, 2, low, high);
    EXPECT_EQ(std::pair(low, high), std::pair(0.4, 1.0));

    // These are the indexes just before and just after the three stops. None of the calls may
    // change anything.
    for (const short none : {-1, 3}) {
        SetGradientPercent(gradient, 0.5, none);
        SetGradientColor(gradient, KFernYellow(), none);
        short index = none;
        DeleteColorPoint(gradient, index);
    }
    EXPECT_EQ(gradient.Colors(), WithStops({0.1, 0.4, 0.8}).Colors());

    // The place 7 is out of range and ends up as 1.
    SetGradientPercent(gradient, 7, 2);
    SetGradientColor(gradient, KFernYellow(), 0);
    short index = 1;
    EXPECT_TRUE(CanDeletePoint(gradient));
    DeleteColorPoint(gradient, index);
    // After a deletion the index names the stop before the deleted one.
    EXPECT_EQ(index, 0);
    EXPECT_THAT(gradient.Colors(),
                testing::ElementsAre(TGGradientColor(1, 1, 0, 1, 0.1), TGGradientColor(0, 0, 1, 1, 1)));
    EXPECT_FALSE(CanDeletePoint(gradient));
}

TEST(GradientEditing, OnlyWhatIsSeenMakesADifference)
{
    TGGradientData a = WithStops({0, 1}), b = a;
    // Neither the start point nor the alpha of a stop counts while the gradients have their first
    // type.
    b.SetStart({0.3, 0.3});
    b.Colors()[0].SetAlpha(1);
    EXPECT_TRUE(SameGradient(a, b));
    EXPECT_FALSE(SameGradient(a, WithStops({0, 1, 1})));
    EXPECT_FALSE(SameGradient(a, WithStops({0, 0.9})));
    // Only the type changes here, so a difference that was ignored before now counts.
    a.SetType(kRadialGradient);
    b.SetType(kRadialGradient);
    EXPECT_FALSE(SameGradient(a, b));
}

TEST(GradientEditing, TheLineOfStopsRunsThroughTheMiddle)
{
    TGPoint a, b;
    TGRect box(10, 20, 110, 60);
    // The first point is a fraction of the box, and the line runs from there through the middle
    // (60, 40) to the edge. The fraction (0.25, 0.375) is (35, 35), and a slope of 5 / 25 leads to
    // (110, 50). From the middle itself there is no direction, so the line goes to the right.
    for (const auto& [where, end] : {std::pair<TGPoint, TGPoint>{{0.25, 0.375}, {110, 50}},
                                     {{0.625, 0.25}, {35, 60}},
                                     {{0.5, 0.9}, {60, 20}},
                                     {{0.5, 0.5}, {110, 40}}}) {
        GetRadialGradientABPoints(box, where, a, b);
        ExpectNear(a, {10 + 100 * where.h, 20 + 40 * where.v});
        ExpectNear(b, end);
    }
    // The box is changed too. From 100 by 40 it becomes a square of 100 about the same middle, so
    // v runs from -10 to 90.
    GetLinearGradientABPoints(box, std::numbers::pi / 2, a, b);
    ExpectNear(a, {60, 90});
    ExpectNear(b, {60, -10});
    ExpectNear(box.TopLeft(), {10, -10});
    ExpectNear(box.BottomRight(), {110, 90});

    TGGradientData gradient;
    // A point outside the unit square is drawn towards the middle until it reaches the edge. From
    // (1.5, -1.5) that is a quarter of the way out from (0.5, 0.5), so (0.75, 0), whereas limiting
    // each coordinate by itself would give (1, 0).
    for (const auto& [point, start] : {std::pair<TGPoint, TGPoint>{{-1, 0.5}, {0, 0.5}},
                                       {{0.5, 2}, {0.5, 1}},
                                       {{1.5, -1.5}, {0.75, 0}},
                                       {{0.2, 0.9}, {0.2, 0.9}}}) {
        ConstrainAndSetStartPt(gradient, point);
        ExpectNear(gradient.Start(), start);
        ExpectNear(gradient.End(), start);
    }
}

} // namespace
