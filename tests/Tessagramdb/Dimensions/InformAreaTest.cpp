/*
 * Checks the areas and lengths that are worked out for shapes, paths, groups and bare polygons.
 * ObjectArea and ObjectPerimeter take whole objects and go by their type or, in an attached group,
 * by the members; PolyArea and PolyCrossesSelf take the points alone. Open shapes are closed for
 * their area but not for their length. Most tests are tables of objects with the results they must
 * give, within a tolerance that suits the test.
 */
#include "Tessagramdb/Dimensions/InformArea.h"

#include "Harness/WorkTimer.h"
#include "QuorCommon/TGMatrix3x3.h"
#include "QuorCommon/TGPolygonRef.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Object/TGObject.h"

#include <gtest/gtest.h>

#include <cmath>
#include <numbers>

namespace {

constexpr double pi = std::numbers::pi;

// Both rectangles get the same value, so a result does not depend on which of them is read.
TGObject Shape(TGObjectType type, const TGRect& rect)
{
    TGObject object(type);
    object.SetDataRect(rect);
    object.SetUnRtRect(rect);
    return object;
}

} // namespace

TEST(InformArea, MeasuresEveryShape)
{
    const TGRect wide(10, 20, 110, 70);
    TGObject rounded = Shape(TGObjectType::rrect, wide);
    // This is the full width of a corner's oval, so the radius is 10: the area is 5000 - (4 - pi)
    // * 100 = 4914.159 and the length 220 + 20 * pi = 282.832.
    rounded.SetOvalRad(20);
    TGObject quarter = Shape(TGObjectType::arc, {0, 0, 100, 100});
    // The area is that of the wedge, a quarter of the disc, but the length is the curve alone, 25
    // * pi = 78.540, without the two radii. The sign of the angle plays no part.
    quarter.SetArcAngle(-pi / 2);
    TGObject line(TGObjectType::line);
    line.SetLine({{1, 2}, {4, 6}});
    TGObject triangle(TGObjectType::poly);
    // The polygon is left open: its length is 30 + 50 = 80 without the closing side of 40, while
    // its area is that of the whole triangle.
    triangle.SetPolygonRef(TGPolygonRef({{0, 0}, {30, 0}, {0, 40}}));

    // Straight lines through (0, 0), (90, 0) and (90, 120), with three points for each node.
    TGObject bezier(TGObjectType::bez);
    bezier.SetPolygonRef(
        TGPolygonRef({{0, 0}, {0, 0}, {30, 0}, {60, 0}, {90, 0}, {90, 40}, {90, 80}, {90, 120}, {90, 120}}));
    TGObject withHole(TGObjectType::kPath);
    TGPath contours;
    // The inner square is a hole in the area, 10,000 - 900, yet its edge adds to the length, 400 +
    // 120.
    for (const TGRect& square : {TGRect(0, 0, 100, 100), TGRect(40, 40, 70, 70)})
        contours.RRect(square, 0);
    withHole.SetPath(contours);
    TGObject ellipticArc = Shape(TGObjectType::arc, {0, 0, 100, 50});
    ellipticArc.SetArcAngle(pi);

    const struct
    {
        TGObject object;
        double area;
        double perimeter;
    } rows[] = {
        {Shape(TGObjectType::rect, wide), 5000, 300},
        {Shape(TGObjectType::rtRect, wide), 5000, 300},
        {rounded, 4914.159, 282.832},
        {quarter, 1963.495, 78.540},
        {Shape(TGObjectType::oval, wide), 3926.991, 242.211},
        {Shape(TGObjectType::rOval, wide), 3926.991, 242.211},
        {line, 0, 5},
        {triangle, 600, 80},
        {bezier, 5400, 210},
        {withHole, 9100, 520},
        {ellipticArc, 1963.495, 121.106},
        {TGObject(TGObjectType::point), 0, 0},
        {TGObject(TGObjectType::empty), 0, 0},
    };
    for (const auto& [object, area, perimeter] : rows) {
        EXPECT_NEAR(ObjectArea(&object), area, 0.005) << int(object.ObjectType());
        EXPECT_NEAR(ObjectPerimeter(&object), perimeter, 0.005) << int(object.ObjectType());
    }
}

TEST(InformArea, CurvesAreMeasuredToTheDigitsThatAreShown)
{
    const auto ovals = [](const std::vector<TGRect>& boxes, double turn = 0) {
        TGPath path;
        for (const TGRect& box : boxes) {
            // The arc starts at angle 0, the right end of the oval, so the path has to be there
            // first.
            path.MoveTo({box.right, box.MidPt().v});
            path.Arc(box.MidPt(), box.Width() / 2, box.Height() / 2, 0, 2 * pi);
            path.ClosePath();
        }
        path.Transform(TGMatrix3x3().Rotate(turn, {7, 3}));
        TGObject object(TGObjectType::kPath);
        object.SetPath(path);
        return object;
    };
    const auto nodes = [](TGObjectType kind, const std::vector<TGPoint>& points) {
        TGObject object(kind);
        object.SetPolygonRef(TGPolygonRef(points));
        return object;
    };
    const TGRect circle({0, 0}, 36, 36);
    // The lens is what two circles of radius 36 share when their centers are 36 apart, about 1592.
    // The path counts it in neither circle, so it is taken off twice.
    const double lens = 36 * 36 * (2 * pi / 3 - std::sqrt(3) / 2), oval = 242.211205513;
    // The parabola reaches half the height of its middle point, so its area is 2/3 * 100 * 30 =
    // 2000. The band leaves out the seam from (0, 0) to (20, 20), which is run through twice: 360
    // + 200 = 560.
    const struct
    {
        const char* what;
        TGObject object;
        double area;
        double perimeter;
    } rows[] = {
        {"a circle that became a path", ovals({circle}), 36 * 36 * pi, 72 * pi},
        {"so did a turned oval", ovals({{0, 0, 100, 50}}, 0.3), 1250 * pi, oval},
        {"a ring", ovals({circle, {{0, 0}, 12, 12}}), (36 * 36 - 12 * 12) * pi, 96 * pi},
        {"what two circles do not share", ovals({circle, circle + TGPoint(36, 0)}),
         2 * 36 * 36 * pi - 2 * lens, 144 * pi},
        {"a cubic that is no arc",
         nodes(TGObjectType::bez, {{0, 0}, {0, 0}, {0, 60}, {40, 100}, {100, 100}, {100, 100}}), 3060,
         159.218539},
        {"a parabola", nodes(TGObjectType::smooth, {{0, 0}, {50, 60}, {100, 0}}), 2000, 120.434711},
        {"a band, of which the seam is no edge",
         nodes(TGObjectType::poly, {{0, 0},
                                    {90, 0},
                                    {90, 90},
                                    {0, 90},
                                    {0, 0},
                                    {20, 20},
                                    {20, 70},
                                    {70, 70},
                                    {70, 20},
                                    {20, 20},
                                    {0, 0}}),
         90 * 90 - 50 * 50, 560},
    };
    for (const auto& [what, object, area, perimeter] : rows) {
        EXPECT_NEAR(ObjectArea(&object), area, 5e-5) << what;
        EXPECT_NEAR(ObjectPerimeter(&object), perimeter, 5e-5) << what;
    }
}

TEST(InformArea, CornersCountAsLargeAsTheyAreDrawn)
{
    TGObject slot = Shape(TGObjectType::rrect, {0, 0, 100, 10});
    // This asks for a corner radius of 20, but the slot is only 10 high, so the radius is held to
    // 5 and each end is a half disc.
    slot.SetOvalRad(40);
    EXPECT_NEAR(ObjectArea(&slot), 90 * 10 + 25 * pi, 1e-9);
    EXPECT_NEAR(ObjectPerimeter(&slot), 2 * 90 + 10 * pi, 1e-9);
}

TEST(InformArea, OnlyAttachedGroupsHaveAnOutline)
{
    TGObject square(TGObjectType::poly);
    square.SetPolygonRef(TGPolygonRef({{0, 0}, {10, 0}, {10, 10}, {0, 10}, {0, 0}}));
    TGObject group(TGObjectType::grp);
    group.GroupList().Append(nullptr, square);
    group.GroupList().Append(nullptr, square);
    EXPECT_EQ(ObjectArea(&group), 0);
    EXPECT_EQ(ObjectPerimeter(&group), 0);
    group.SetSpecialGroupKind(TGGroupType::attach);
    EXPECT_EQ(ObjectArea(&group), 100);
    EXPECT_EQ(ObjectPerimeter(&group), 40) << "the outline and its pieces are one way round";

    TGObject halfDisc(TGObjectType::grp);
    halfDisc.SetSpecialGroupKind(TGGroupType::attach);
    TGObject roughly(TGObjectType::poly), diameter(TGObjectType::line);
    // This outline has an area of only 3500, against 1250 * pi = 3927 for the arc and line that
    // follow it, so the result tells which of them was measured.
    roughly.SetPolygonRef(TGPolygonRef({{0, -50}, {35, -35}, {50, 0}, {35, 35}, {0, 50}, {0, -50}}));
    diameter.SetLine({{0, -50}, {0, 50}});
    TGObject half = Shape(TGObjectType::arc, {-50, -50, 50, 50});
    half.SetArcAngle(pi);
    for (const TGObject& member : {roughly, diameter, half})
        halfDisc.GroupList().Append(nullptr, member);
    EXPECT_NEAR(ObjectArea(&halfDisc), 1250 * pi, 1e-6) << "the pieces, not their flattened outline";

    // A plug-in can measure its own kind of object.
    const TGUUID kind;
    static TGMethodTable* const methods = CreateMethodTable();
    // Only Area is supplied, so the length still comes from the square in the group.
    methods->Area = [](const TGObject*) { return 7.0; };
    AddXTNLObject(kind, nullptr, methods);
    TGObject external(TGObjectType::xtnlGrp, kind);
    external.GroupList().Append(nullptr, square);
    external.SetSpecialGroupKind(TGGroupType::attach);
    EXPECT_EQ(ObjectArea(&external), 7);
    EXPECT_EQ(ObjectPerimeter(&external), 40);
}

TEST(InformArea, PolygonsThatCrossThemselvesHaveTheAreaOfTheirRegions)
{
    // The signed areas of the two lobes cancel out, so they must be added by size: 2500 + 2500.
    // Points that are repeated or that close the polygon are no crossings.
    const struct
    {
        std::vector<TGPoint> points;
        bool crosses;
        double area;
    } rows[] = {
        {{{0, 0}, {100, 100}, {100, 0}, {0, 100}}, true, 5000},                        // two lobes
        {{{0, 0}, {100, 0}, {100, 100}, {0, 100}, {0, 0}}, false, 10'000},             // closed
        {{{0, 0}, {0, 0}, {100, 0}, {100, 100}, {100, 100}, {0, 100}}, false, 10'000}, // doubled points
        {{{0, 0}, {100, 0}, {100, 1}, {1, 1}, {1, 100}, {0, 100}}, false, 199}, // thin legs, hard to estimate
        {{{0, 0}, {100, 0}, {50, 80}}, false, 4000},
        {{{0, 0}, {100, 0}}, false, 0},
        {{{5, 5}}, false, 0},
        {{}, false, 0},
    };
    for (const auto& [points, crosses, area] : rows) {
        EXPECT_EQ(PolyCrossesSelf(TGPolygonRef(points)), crosses) << area;
        EXPECT_NEAR(PolyArea(TGPolygonRef(points)), area, 1e-5);
    }
}

TEST(InformArea, OutlinesOfManyPointsAreMeasuredAtOnce)
{
    constexpr int kPoints = 50'000;
    std::vector<TGPoint> coast, wave; // each runs to its end, and back beside itself
    std::vector<TGPoint> basin{{0.1, 480}, {5000, 480}, {5000, 0}}; // breaking waves on a short side
    for (int i = 0; i < 2 * kPoints; ++i) {
        const double angle = 6 * (i < kPoints ? i : 2 * kPoints - 1 - i) / double(kPoints);
        // The way back repeats the ripple of the way out, one unit further in, so the strip stays
        // 1 wide: 6 * 399.5 for the coast and, at a tenth of that width, 480 * 0.1 for the wave.
        const double radius = (i < kPoints ? 400 : 399) + 0.3 * std::sin(400 * angle);
        coast.emplace_back(radius * std::cos(angle), radius * std::sin(angle));
        wave.emplace_back(80 * angle, radius / 10);
        const double turn = i * pi / 100;
        // The ripple moves v by up to 0.0094 a step and the climb by only 0.0048, so the line
        // keeps turning back.
        basin.emplace_back(0.1 * std::cos(turn), 240.0 * i / kPoints + 0.15 * std::sin(2 * turn));
    }
    for (const auto& [points, area] : {std::pair(&coast, 6 * 399.5), {&wave, 48.0}, {&basin, 5000 * 480.0}}) {
        const WorkTimer timer;
        EXPECT_NEAR(PolyArea(TGPolygonRef(*points)), area, 1);
        // With 100,000 sides, comparing each with every other would take about five billion steps.
        EXPECT_LT(timer.Milliseconds(), 3000);
    }
}
