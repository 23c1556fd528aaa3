/*
 * Runs the set operations on polygon objects and checks the pieces they return. Each case gives an
 * operation, a second shape and the expected corners or areas, and runs in every pose of kPoses
 * with both shapes posed alike, so the outcome may not depend on how they lie. The results of each
 * run go into a new vector. The tests cover edges that almost coincide, the look and closure of
 * the results, and a first shape that already has a hole.
 */
#include "Tessagramdb/Geometry/ClipCombine.h"

#include "Tessagramdb/Scenes.h"

using T = TGObjectType;

TEST(ClipCombine, ACutterThatEndsAHairBeforeTheEdgeStillPartsTheShape)
{
    constexpr double kHair = 0.0003;
    const TGObject square = BoxShape(T::rect, {0, 0, 100, 100});
    // The square is 100 wide. A cutter that comes within 0.0003 of both edges leaves two pieces of
    // four corners, while one that stops at 90 leaves a bridge 10 high and so a single U with
    // eight corners.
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
            // The first point is repeated at the end, so the last index equals the number of
            // corners.
            std::vector<int> found;
            for (const TGObject& result : results)
                found.push_back(result.PolygonRef().LastIndex());
            EXPECT_EQ(found, corners) << pose << ' ' << other.top;
        }
}

TEST(ClipCombine, EachContourBecomesAClosedPolygonThatLooksLikeTheFirstObject)
{
    TGObject square = BoxShape(T::rect, {0, 0, 100, 100});
    square.SetLineWidth(4);
    const TGObject overlapping = PolyShape({{50, 50}, {130, 50}, {130, 130}, {50, 130}});
    // The squares overlap in 50 x 50 = 2500, so their union is 10000 + 6400 - 2500 = 13900. A hole
    // cut into the inside comes back as a polygon of its own: the circle of radius 10 gives about
    // 314 beside the full 10000. The areas stand in ascending order to match the sorted results.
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
            // A wrong count must stop the test here, because the loop below indexes the results by
            // the expected areas.
            ASSERT_EQ(results.size(), areas.size()) << pose;
            std::ranges::sort(results, {}, [](const TGObject& result) { return ObjectArea(&result); });
            for (std::size_t i = 0; i < areas.size(); ++i) {
                EXPECT_NEAR(ObjectArea(&results[i]), areas[i], 4);
                EXPECT_TRUE(results[i].Closed());
                EXPECT_EQ(results[i].PolygonRef().front(), results[i].PolygonRef().back());
                EXPECT_EQ(results[i].PenSize(), 4);
            }
        }
}

TEST(ClipCombine, ARingIsClippedWithoutItsSeam)
{
    // The seam to the hole runs from the upper left corner.
    const TGObject ring = PolyShape({{0, 0},
                                     {100, 0},
                                     {100, 100},
                                     {0, 100},
                                     {0, 0},
                                     {30, 30},
                                     {70, 30},
                                     {70, 70},
                                     {30, 70},
                                     {30, 30},
                                     {0, 0}});
    // The ring covers 10000 - 1600 = 8400. The second cutter covers 50 x 20 = 1000 of the square,
    // 400 of it in the hole, which leaves 7800. The third goes right across and leaves two halves
    // of 100 x 40 - 40 x 10 = 3600.
    const struct
    {
        TPolyOp operation;
        TGRect other;
        std::vector<double> areas;
    } cases[] = {
        {TPolyOp::Difference, {-10, -10, 20, 20}, {8000}}, // across the seam; the hole stays
        {TPolyOp::Difference, {-10, 40, 50, 60}, {7800}},
        {TPolyOp::Difference, {-10, 40, 110, 60}, {3600, 3600}},
        {TPolyOp::Intersection, {-10, -10, 50, 110}, {4200}},
        {TPolyOp::Union, {90, 0, 150, 100}, {13400}},
    };
    for (const Pose& pose : kPoses)
        for (const auto& [operation, other, areas] : cases) {
            std::vector<TGObject> results;
            PerformPolyObjectSetOperation(operation, pose(ring), pose(BoxShape(T::rect, other)), results);
            ASSERT_EQ(results.size(), areas.size()) << pose;
            for (std::size_t i = 0; i < areas.size(); ++i)
                EXPECT_NEAR(ObjectArea(&results[i]), areas[i], 1) << pose;
        }
}
