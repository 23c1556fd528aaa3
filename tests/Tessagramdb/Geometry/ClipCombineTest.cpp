#include "Tessagramdb/Geometry/ClipCombine.h"

#include "Tessagramdb/Geometry/CurveSegments.h"
#include "Tessagramdb/Scenes.h"

#include <numbers>

using T = TGObjectType;

TEST(ClipCombine, ACutterThatEndsAHairBeforeTheEdgeStillPartsTheShape)
{
    constexpr double kHair = 0.0003;
    const TGObject square = BoxShape(T::rect, {0, 0, 100, 100});
    const struct
    {
        TPolyOp operation;
        TGRect other;
        std::vector<int> corners; ///< of each result
    } cases[] = {
        {TPolyOp::Difference, {40, -10, 60, 100 - kHair}, {4, 4}},
        {TPolyOp::Difference, {40, kHair, 60, 100 - kHair}, {4, 4}},
        {TPolyOp::Difference, {40, 0, 60, 100}, {4, 4}},
        {TPolyOp::Difference, {40, 100 - kHair, 60, 150}, {4}}, // it only touches
        {TPolyOp::Difference, {40, 100 + kHair, 60, 150}, {4}},
        {TPolyOp::Difference, {40, -10, 60, 90}, {8}},
        {TPolyOp::Union, {40, kHair, 60, 100 - kHair}, {4}},
    };
    for (const Pose& pose : kPoses)
        for (const auto& [operation, other, corners] : cases) {
            std::vector<TGObject> results;
            PerformPolyObjectSetOperation(operation, pose(square), pose(BoxShape(T::rect, other)), results);
            std::vector<int> found;
            for (const TGObject& result : results)
                found.push_back(result.PolygonRef().LastIndex());
            EXPECT_EQ(found, corners) << pose << ' ' << other.top;
        }
}

TEST(ClipCombine, CurvesStayCurvesAndMeasureWhatTheyDid)
{
    const TGObject circle = CircleShape({50, 50}, 9);
    TGObject smooth = PolyShape({{0, 0}, {30, 0}, {30, 30}, {0, 30}, {0, 0}});
    smooth.SetObjectType(T::smooth);
    TGObject rounded = BoxShape(T::rrect, {0, 0, 90, 40});
    rounded.SetOvalRad(16);
    const struct
    {
        TPolyOp operation;
        TGObject first, second;
        TGRect bounds;
        double area;
    } cases[] = {
        {TPolyOp::Union, circle, BoxShape(T::rect, {50, 45, 100, 55}), {41, 41, 100, 59}, 0},
        {TPolyOp::Intersection,
         circle,
         BoxShape(T::rect, {0, 0, 50, 100}),
         {41, 41, 50, 59},
         40.5 * std::numbers::pi},
        {TPolyOp::Difference,
         BoxShape(T::rect, {20, 20, 50, 80}),
         circle,
         {20, 20, 50, 80},
         1800 - 40.5 * std::numbers::pi},
        {TPolyOp::Union, circle, CircleShape({59, 50}, 9), {41, 41, 68, 59}, 0},
        {TPolyOp::Union, smooth, BoxShape(T::rect, {10, 10, 60, 20}), {0, 0, 60, 30}, 0},
        {TPolyOp::Difference, rounded, BoxShape(T::rect, {-9, -9, 45, 49}), {45, 0, 90, 40}, 0},
    };
    for (const auto& [operation, first, second, bounds, area] : cases) {
        SCOPED_TRACE(int(&operation - &cases[0].operation));
        std::vector<TGObject> results;
        ASSERT_TRUE(PerformPolyObjectSetOperation(operation, first, second, results));
        ASSERT_EQ(results.size(), 1u);
        EXPECT_EQ(results[0].ObjectType(), T::bez);
        EXPECT_LT(results[0].PolygonRef().size(), 60) << "a few curves, not many sides";
        for (int corner : {0, 2})
            EXPECT_LT(LineLength(results[0].Bounds().GetPt(corner), bounds.GetPt(corner)), 1e-3);
        if (area > 0)
            EXPECT_NEAR(ObjectArea(&results[0]), area, 0.01);
    }
}

TEST(ClipCombine, StraightSidesStayInTheirPlacesWhereCurvesEnd)
{
    constexpr double kExact = 1e-6;
    const TGObject circle = CircleShape({150, 50}, 30), box = BoxShape(T::rect, {125, 10, 175, 50});
    std::vector<TGObject> results;
    ASSERT_TRUE(PerformPolyObjectSetOperation(TPolyOp::Intersection, circle, box, results));
    ASSERT_EQ(results.size(), 1u);
    CBezierIterator sides(results[0].PolygonRef());
    int straight = 0;
    for (TGBezier side; sides.Next(side);) {
        if (!side.Straight()) {
            EXPECT_NEAR(LineLength(side.TPt(0), {150, 50}), 30, 1e-3);
            continue;
        }
        ++straight;
        const TGPoint a = side.TPt(0), b = side.TPt(1);
        EXPECT_TRUE(std::abs(a.h - b.h) < kExact || std::abs(a.v - b.v) < kExact);
    }
    EXPECT_EQ(straight, 3);
    EXPECT_NEAR(results[0].Bounds().Width(), 50, kExact);
}

TEST(ClipCombine, EachContourBecomesAClosedPolygonThatLooksLikeTheFirstObject)
{
    TGObject square = BoxShape(T::rect, {0, 0, 100, 100});
    square.SetLineWidth(4);
    const TGObject overlapping = PolyShape({{50, 50}, {130, 50}, {130, 130}, {50, 130}});
    const struct
    {
        TPolyOp operation;
        TGObject other;
        std::vector<double> areas;
    } cases[] = {
        {TPolyOp::Union, overlapping, {13900}},
        {TPolyOp::Intersection, overlapping, {2500}},
        {TPolyOp::Difference, overlapping, {7500}},
        {TPolyOp::ExclusiveOr, BoxShape(T::rect, {200, 0, 210, 10}), {100, 10000}},
        {TPolyOp::Difference, CircleShape({50, 50}, 10), {314, 10000}},
        {TPolyOp::Intersection, CircleShape({250, 50}, 10), {}},
        {TPolyOp::Difference, square, {}},
        {TPolyOp::Union, TGObject(T::point), {10000}},
        {TPolyOp::Intersection, TGObject(T::grp), {}},
    };
    for (const Pose& pose : kPoses)
        for (const auto& [operation, other, areas] : cases) {
            std::vector<TGObject> results;
            EXPECT_EQ(PerformPolyObjectSetOperation(operation, pose(square), pose(other), results),
                      !areas.empty());
            ASSERT_EQ(results.size(), areas.size()) << pose;
            std::ranges::sort(results, {}, [](const TGObject& result) { return ObjectArea(&result); });
            for (std::size_t i = 0; i < areas.size(); ++i) {
                EXPECT_NEAR(ObjectArea(&results[i]), areas[i], 4);
                EXPECT_TRUE(results[i].Closed());
                EXPECT_EQ(Outline(results[i]).front(), Outline(results[i]).back());
                EXPECT_EQ(results[i].PenSize(), 4);
            }
        }
}
