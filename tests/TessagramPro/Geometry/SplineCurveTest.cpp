/*
 * Checks the splines drawn through a list of nodes, and the objects that store them. Settings
 * builds the record of options and Spline runs SplinePoly and returns the raw points, three for a
 * node: the handle before it, the node, and the handle after it. Node n therefore stands at index
 * 3n + 1, and the tests pick handles by that rule. The tests cover the length and direction of
 * handles, the effects at the ends, and reading the settings back from a stored object.
 */
#include "TessagramPro/Geometry/SplineCurve.h"
#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/Figures.h"
#include "TessagramPro/Operations/SplineObjects.h"

namespace {

constexpr qint32 kTypes[] = {kSkewSpline, kStdSpline, kSimpSpline};

aSplineRec Settings(qint32 type, qint32 ends = kFreeEnd, bool squeezed = false)
{
    aSplineRec settings;
    settings.SplineType = type;
    settings.EndEffect1 = settings.EndEffect2 = ends;
    settings.SqzCnrs = squeezed;
    return settings;
}

std::vector<TGPoint> Spline(const aSplineRec& settings, const std::vector<TGPoint>& nodes)
{
    TGObject path;
    SplinePoly(PolyShape(nodes), settings, path);
    return path.PolygonRef().Points();
}

} // namespace

TEST(SplineCurve, AStraightRunHasHandlesOfAThirdOfEachChord)
{
    for (const qint32 type : kTypes)
        for (const Pose& pose : kPoses) {
            const std::vector<TGPoint> points =
                Spline(Settings(type), {pose({0, 0}), pose({30, 0}), pose({90, 0}), pose({120, 0})});
            // The chords are 30, 60 and 30 long, so the handles are 10, 20 and 10: around the node
            // at 30 they stand at 20 and 50. The outer handles rest on the end nodes.
            const double along[] = {0, 0, 10, 20, 30, 50, 70, 90, 100, 110, 120, 120};
            ASSERT_EQ(points.size(), std::size(along));
            for (size_t i = 0; i < points.size(); ++i)
                EXPECT_TRUE(Near(points[i], pose({along[i], 0}))) << type << " " << pose << ", point " << i;
        }
}

TEST(SplineCurve, TurnsWithTheDrawing)
{
    const std::vector<TGPoint> contours[] = {
        {{0, 0}, {100, 0}, {50, 0.2}, {50, 100}}, // reverses immediately
        {{0, 0}, {100, 0}, {40, 0}, {40, 100}},
        {{0, 0}, {100, 0}, {-40, 0}, {40, 100}, {90, 60}},
        {{0, 0}, {100, 30}, {140, 160}, {20, 140}, {-30, 220}, {60, 230}},
        {{0, 0}, {100, 30}, {140, 160}, {20, 140}, {0, 0}}};
    for (const auto& contour : contours)
        for (const qint32 type : kTypes)
            for (const bool squeezed : {false, true}) {
                const std::vector<TGPoint> level = Spline(Settings(type, kMirrorEnd, squeezed), contour);
                for (const Pose& pose : kPoses) {
                    // Turning the nodes and then making the spline must give the same points as
                    // making the spline and then turning it.
                    std::vector<TGPoint> turned = contour;
                    std::ranges::for_each(turned, [&](TGPoint& point) { point = pose(point); });
                    turned = Spline(Settings(type, kMirrorEnd, squeezed), turned);
                    for (size_t i = 0; i < level.size(); ++i)
                        ASSERT_TRUE(Near(turned[i], pose(level[i]), 1e-4))
                            << "type " << type << ", " << pose << ", point " << i;
                }
            }
}

TEST(SplineCurve, PassesASquareAsACircle)
{
    const std::vector<TGPoint> points =
        Spline(Settings(kSimpSpline), {{100, 0}, {0, -100}, {-100, 0}, {0, 100}, {100, 0}});
    // The chord is 100 * sqrt(2), so the handle is about 55.23, the usual length for a quarter
    // circle of radius 100.
    const double handle = 0.390524 * 100 * std::numbers::sqrt2;
    EXPECT_TRUE(Near(points[2], {100, -handle}));
    EXPECT_TRUE(Near(points[3], {handle, -100}));
    // Index 12 is the handle before the closing node. It mirrors point 2, so the closed curve
    // passes its start without a corner.
    EXPECT_TRUE(Near(points[12], {100, handle}));
    // The first and last handles have no segment to shape, so they rest on the node.
    for (const int repeated : {0, 1, 13, 14})
        EXPECT_EQ(points[repeated], TGPoint(100, 0));
}

TEST(SplineCurve, ItsEndsFollowTheirEffect)
{
    const std::vector<TGPoint> nodes{{0, 0}, {100, 0}, {160, 70}, {150, 190}};
    for (const qint32 type : kTypes) {
        std::vector<TGPoint> points = Spline(Settings(type, kCornerEnd), nodes);
        for (const int onNode : {0, 2})
            EXPECT_EQ(points[onNode], nodes.front());
        for (const int onNode : {9, 11})
            EXPECT_EQ(points[onNode], nodes.back());

        points = Spline(Settings(type, kMirrorEnd), nodes);
        // The outer handle is the inner one reflected in the node.
        EXPECT_TRUE(Near(points[0], nodes.front() * 2 - points[2]));
        EXPECT_TRUE(Near(points[11], nodes.back() * 2 - points[9]));
        EXPECT_NE(points[0], points[1]);

        aSplineRec placed = Settings(type, kMirrorEnd);
        // Marks the outer handles as placed by hand, so SplineBezPts must keep them and turn the
        // inner ones to suit.
        placed.End1Changed = placed.End2Changed = true;
        TGPolygonRef path(points);
        path.SetPoint(0, {-30, -40});
        path.SetPoint(11, {150, 230});
        SplineBezPts(placed, path, false);
        EXPECT_EQ(path.front(), TGPoint(-30, -40));
        EXPECT_EQ(path.back(), TGPoint(150, 230));
        // The outer handle at (-30, -40) is 50 long, so the inner one must point the opposite way,
        // along (0.6, 0.8).
        EXPECT_TRUE(Near(path.GetPoint(2) / LineLength({}, path.GetPoint(2)), {0.6, 0.8}));
        // The outer handle lies straight below the node at (150, 190), so the inner one must lie
        // straight above it.
        EXPECT_NEAR(path.GetPoint(9).h, 150, 1e-6);
        EXPECT_LT(path.GetPoint(9).v, 190);
    }
}

TEST(SplineCurve, SqueezedHandlesAreShortAtAcuteCorners)
{
    const std::vector<TGPoint> nodes{{0, 0}, {200, 0}, {30, 20}, {190, 60}};
    const std::vector<TGPoint> points = Spline(Settings(kSimpSpline, kFreeEnd, true), nodes);
    // The length follows the distance between the neighbours, not the chord. The neighbours of
    // node 1 are about 36.06 apart, which gives 9.96, although the chord from node 0 is 200 long.
    EXPECT_NEAR(LineLength(points[3], nodes[1]), 0.552285 * LineLength(nodes[0], nodes[2]) / 2, 1e-6);
    EXPECT_NEAR(LineLength(points[6], nodes[2]), 0.552285 * LineLength(nodes[1], nodes[3]) / 2, 1e-6);
}

TEST(SplineObject, KeepsItsSettingsInItsKindAndCurve)
{
    const std::vector<TGPoint> nodes{{0, 0}, {100, 0}, {160, 70}, {150, 190}};
    for (const qint32 type : kTypes)
        for (const qint32 effect : {kFreeEnd, kCornerEnd, kMirrorEnd}) {
            const aSplineRec settings = Settings(type, effect, effect == kCornerEnd);
            TGObject spline;
            ConvertPolyToSpline(settings, PolyShape(nodes), spline);
            ASSERT_EQ(spline.ObjectType(), TGObjectType::xtnlGrp);
            // The length is given because the first byte is zero and would end the string. These
            // bytes vary with SqzCnrs alone, so the type and the end effects must be read back
            // from the rest of the object.
            EXPECT_EQ(spline.GroupData().Data(), QByteArray(settings.SqzCnrs ? "\0\x64" : "\0\0", 2));

            aSplineRec read;
            GetOldSpline(spline, read);
            EXPECT_EQ(read.SplineType, type);
            EXPECT_EQ(read.EndEffect1, effect);
            EXPECT_EQ(read.EndEffect2, effect);
            EXPECT_EQ(read.SqzCnrs, settings.SqzCnrs);
        }
}

TEST(SplineObject, OfTwoPointsIsStraight)
{
    const TGPoint a(40, 50), b(90, 70);
    // With two nodes the handles collapse onto them, which makes a straight line.
    EXPECT_EQ(Spline(Settings(kStdSpline), {a, b}), (std::vector{a, a, a, b, b, b}));

    TGObject untouched;
    // 7 is not one of kTypes, and the target must be left empty.
    ConvertPolyToSpline(Settings(7), PolyShape({a, b, {0, 0}}), untouched);
    EXPECT_TRUE(untouched.EmptyObject());
}
