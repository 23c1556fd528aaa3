/*
 * Checks the parallel copies of an object that a reference point, a step and a count ask for. The
 * reference decides the side and, depending on the mode, the distance too. Shapes with a simple
 * parallel are compared with the same shape built larger or smaller, while curves, regions and
 * open polygons are measured by area, length or distance from the source. Several tests repeat
 * this under each pose in kPoses, so the result must not depend on how the object lies.
 */
#include "Tessagramdb/Geometry/OffsetObjects.h"

#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Geometry/ToBezier.h"
#include "Tessagramdb/Scenes.h"

using T = TGObjectType;

namespace {

// Steps rounds the pointer's distance to a multiple of the step, oneStep takes the step itself and
// pointer takes the distance as it is. In each mode the pointer chooses the side.
enum class Mode { steps, oneStep, pointer };

// Puts the source alone into a list, since the call works on an object in a list, and hands back
// the copies. Mode::steps is the case where both flags are false.
std::vector<TGObject> Offset(const TGObject& source, TGPoint reference, double step, Mode mode,
                             unsigned long count)
{
    const TGObjectList list(nullptr, source);
    return LiveObjects(CreateParallelOffsetObjects(nullptr, list.FirstObject(), reference, step,
                                                   mode == Mode::pointer, mode == Mode::oneStep, count));
}

/// An object of each kind, enlarged by this distance.
std::vector<TGObject> Shapes(double grown)
{
    TGRect box(0, 0, 100, 60);
    box.Outset(grown);
    TGObject stadium = BoxShape(T::rrect, box);
    // The corner size follows the height of the grown box, so the ends stay half circles at any
    // distance.
    stadium.SetOvalRad(box.Height());
    // The copy of an oval is expected to be the oval of the grown box, though the true parallel of
    // an ellipse is not an ellipse. The second arc runs from 90 to 135 degrees, away from the
    // pointers above the box, so its distance must count from the whole circle.
    return {BoxShape(T::rect, box),
            BoxShape(T::oval, box),
            stadium,
            ArcShape(box, 300, 200),
            ArcShape({50, 30}, 30 + grown, 90, 45),
            CircleShape({50, 30}, 30 + grown),
            PolyShape({box.TopLeft(), box.TopRight(), box.BottomRight(), box.BottomLeft(), box.TopLeft()})};
}

} // namespace

TEST(OffsetObjects, CopiesLieOnThePointersSideAndEndWhereNoRoomIsLeft)
{
    for (const Pose& pose : kPoses)
        for (std::size_t kind = 0; kind < Shapes(0).size(); ++kind) {
            SCOPED_TRACE(testing::Message() << pose << ", shape " << kind);
            const auto grown = [&](double by) { return pose(Shapes(by)[kind]); };
            // The pointer is 11 outside, which rounds to one step of 12; the second copy lies at
            // twice that.
            EXPECT_TRUE(SameShapes(Offset(grown(0), pose(TGPoint(50, -11)), 12, Mode::steps, 2),
                                   {grown(12), grown(24)}));
            // Just inside the edge the copies shrink. The count is practically unlimited, but with
            // 30 from edge to middle there is room for 12 and 24 and not for 36, so two copies
            // must end the row.
            EXPECT_TRUE(SameShapes(Offset(grown(0), pose(TGPoint(50, 0.2)), 12, Mode::oneStep, ~0ul),
                                   {grown(-12), grown(-24)}));
            EXPECT_TRUE(
                SameShapes(Offset(grown(0), pose(TGPoint(50, -7)), 12, Mode::pointer, 1), {grown(7)}));
        }
}

TEST(OffsetObjects, ARegionIsSetOffRoundItsHolesToo)
{
    TGPolygonRef plate;
    for (const TGRect& outline : {TGRect(0, 0, 100, 100), TGRect(40, 40, 60, 60)})
        CombinePolys(plate, TGPolygonRef(outline));
    const struct
    {
        TGPoint pointer;
        double outer, hole; ///< the sides of the copy
    } cases[] = {{{45, 50}, 110, 10}, {{35, 50}, 90, 30}, {{50, -5}, 110, 10}, {{15, 15.5}, 70, 50}};
    // Distance counts from the nearest edge, and the hole is outside the material. At (45, 50) the
    // pointer is 5 into the hole, so the material grows: outer side 110, hole 10. At (15, 15.5) it
    // is 15 into the material, which gives 70 and 50, an area of 2400.
    for (const Pose& pose : kPoses) {
        const TGObject region = pose(PolyShape(plate.Points()));
        for (const auto& [pointer, outer, hole] : cases) {
            const std::vector<TGObject> copies = Offset(region, pose(pointer), 1, Mode::pointer, 1);
            ASSERT_EQ(copies.size(), 1u);
            EXPECT_NEAR(ObjectArea(&copies[0]), outer * outer - hole * hole, 1e-3) << pose << pointer.h;
        }
        // Growing by 12 would need a hole wider than 24, and it is 20 wide. No copy is made at
        // all, although the outer edge has room.
        EXPECT_TRUE(Offset(region, pose(TGPoint(50, 50)), 12, Mode::oneStep, 1).empty());
    }
}

TEST(OffsetObjects, ALineIsCopiedInWholeSteps)
{
    for (const Pose& pose : kPoses)
        for (const auto& [pointer, distance] : {std::pair{24.0, 20.0}, {3, 10}, {-26, -30}}) {
            const auto at = [&](double v) { return pose(LineShape({0, v}, {100, v})); };
            const auto copies = Offset(at(0), pose(TGPoint(140, pointer)), 10, Mode::steps, 2);
            ASSERT_TRUE(SameShapes(copies, {at(distance), at(2 * distance)})) << pose;
            EXPECT_TRUE(copies[0].Selected());
        }
}

TEST(OffsetObjects, CurvesAndOpenPolygonsGiveClosedPolygons)
{
    const TGObject sources[] = {
        PolyShape({{0, 0}, {100, 0}}),
        PolyShape({{0, 0}, {100, 0}, {100, 100}}),
        PolyShape({{0, 0}, {100, 0}, {100, 100}, {0, 100}, {0, 0}}, T::smooth),
        PolyShape({{0, 0}, {0, 0}, {30, 80}, {70, 80}, {100, 0}, {100, 0}}, T::bez),
    };
    for (const TGObject& source : sources) {
        const std::vector<TGObject> copies = Offset(source, {50, -30}, 10, Mode::oneStep, 1);
        ASSERT_EQ(copies.size(), 1u);
        const TGPolygonRef outline = copies[0].PolygonRef();
        EXPECT_TRUE(copies[0].ObjectType() == T::poly && outline.Closed());
        EXPECT_EQ(outline.front(), outline.back());
        // The outline runs round both sides of the source, so each source point has to lie inside
        // it and 10 from its edge, with some slack for arcs made of straight pieces.
        for (const TGPoint& point : Outline(source, 1)) {
            EXPECT_TRUE(outline.Contains(point));
            EXPECT_NEAR(DistanceTo(outline.Points(), point), 10, 0.07);
        }
    }
}

TEST(OffsetObjects, ACurveThatCrossesItsWayBackHasAPlainParallel)
{
    // The curve crosses the straight line between its ends at (75, 0), which makes two lobes.
    // Shrinking leaves one piece per lobe, and growing joins them into one outline.
    const TGObject wave = PolyShape({{0, 0}, {0, 0}, {50, 120}, {100, -120}, {150, 0}, {150, 0}}, T::bez);
    for (const TGPoint& side : {TGPoint(40, 10), TGPoint(-30, -90)}) {
        const std::vector<TGObject> copies = Offset(wave, side, 5, Mode::oneStep, 1);
        ASSERT_EQ(copies.size(), side.h > 0 ? 2u : 1u);
        for (const TGObject& copy : copies) {
            EXPECT_FALSE(PolyCrossesSelf(copy.PolygonRef()));
            // The limit on the length catches loops that run over the same stretch again.
            EXPECT_LT(TotalLength({copy}), 450);
        }
    }
}

TEST(OffsetObjects, TheParallelOfACurveLooksLikeACurve)
{
    TGObject circle = CircleShape({0, 0}, 40);
    OvalToBezier(circle);
    const std::vector<TGObject> copies = Offset(circle, {0, -90}, 42.5, Mode::oneStep, 1);
    ASSERT_EQ(copies.size(), 1u);
    constexpr double kTenthOfAMillimetre = 0.28;
    const std::vector<TGPoint> points = copies[0].PolygonRef().Points();
    for (std::size_t i = 1; i < points.size(); ++i) {
        // 40 plus the step of 42.5 is 82.5; the pointer, 50 away, gives the side alone. Testing
        // the middle of each edge as well keeps the edges short, since a long chord would sink
        // below the circle.
        EXPECT_NEAR(points[i].Length(), 82.5, kTenthOfAMillimetre);
        EXPECT_NEAR(MidPt(points[i - 1], points[i]).Length(), 82.5, kTenthOfAMillimetre);
    }
}

TEST(OffsetObjects, TheParallelOfATightBendHasNoPeak)
{
    const TGObject hairpin = PolyShape({{0, 0}, {0, 0}, {150, 0}, {150, 20}, {0, 20}, {0, 20}}, T::bez);
    const std::vector<TGObject> copies = Offset(hairpin, {50, -30}, 30, Mode::oneStep, 1);
    ASSERT_EQ(copies.size(), 1u);
    const std::vector<TGPoint> curve = Outline(hairpin), points = copies[0].PolygonRef().Points();
    // The bend is far tighter than the distance of 30, so edges pushed out singly would meet in a
    // spike. Each point near the bend is therefore held to the distance from the curve.
    for (const TGPoint& point : points)
        if (point.h > 50)                                               // the closing side has real corners
            EXPECT_NEAR(DistanceTo(curve, point), 30, 0.28) << point.h; // a tenth of a millimeter
    EXPECT_LT(points.size(), 60u) << "each drag computes and paints them again";
}

TEST(OffsetObjects, BadInputGivesNoCopies)
{
    const TGObject line = LineShape({0, 0}, {100, 0});
    // A step must be a positive finite number, here for a line, a rectangle and a polygon alike.
    for (const TGObject& source : {line, Shapes(0).front(), Shapes(0).back()})
        for (const double step : {0.0, -5.0, double(NAN), double(INFINITY)})
            EXPECT_TRUE(Offset(source, {50, -20}, step, Mode::steps, 3).empty());
    // A pointer on the extension of the line is on neither side of it, so there is no direction to
    // copy to.
    EXPECT_TRUE(Offset(line, {150, 0}, 5, Mode::steps, 3).empty());
    // Sources without any extent, and a group without members, give nothing to set off.
    for (const TGObject& source : {LineShape({5, 5}, {5, 5}), PolyShape({{5, 5}, {5, 5}}), TGObject(T::grp)})
        EXPECT_TRUE(Offset(source, {50, -20}, 5, Mode::steps, 3).empty());
}
