/*
 * Builds paths from moves, lines, curves, arcs and round rectangles, then measures, cuts, flattens
 * and stores them. Elements turns a path into letters so that its structure can be compared as a
 * string, and Lines builds the expected results. Positions along a path are fractions t of its
 * total length, from 0 to 1. On kSquare, with its perimeter of 40, t = 0.125 lies 5 units from the
 * start.
 */
#include "QuorCommon/TGBezier.h"
#include "QuorCommon/TGMatrix3x3.h"
#include "QuorCommon/TGPath.h"
#include "QuorCommon/TGPoly.h"

#include <gtest/gtest.h>

#include <QVariantMap>

#include <cmath>
#include <numbers>
#include <string>

namespace {

constexpr double kPi = std::numbers::pi;

void ExpectNear(const TGPoint& actual, const TGPoint& expected, double tolerance = 1e-9)
{
    EXPECT_NEAR(actual.h, expected.h, tolerance);
    EXPECT_NEAR(actual.v, expected.v, tolerance);
}

/// The path's elements as letters: m, l, c, z.
std::string Elements(const TGPath& path)
{
    std::string letters;
    path.ForAll([&](const TGPoint&) { letters += 'm'; }, [&](const TGPoint&) { letters += 'l'; },
                [&](const TGPoint&, const TGPoint&, const TGPoint&) { letters += 'c'; },
                [&] { letters += 'z'; });
    return letters;
}

// No MoveTo is needed: the first LineTo finds no current point and starts the subpath itself.
TGPath Lines(std::initializer_list<TGPoint> points, bool closed = false)
{
    TGPath path;
    for (const TGPoint& point : points)
        path.LineTo(point);
    if (closed)
        path.ClosePath();
    return path;
}

const TGPath kSquare = Lines({{0, 0}, {10, 0}, {10, 10}, {0, 10}}, true);

} // namespace

TEST(Path, KeepsOnlyElementsThatDraw)
{
    // Closing nothing adds nothing, the second move replaces the first, and the line and curve
    // that stay on (0, 0) are dropped. That leaves m, l and z.
    TGPath path;
    path.ClosePath();
    path.MoveTo({5, 5});
    path.MoveTo({0, 0});
    path.LineTo({0, 0});
    path.CurveTo({0, 0}, {0, 0}, {0, 0});
    path.LineTo({10, 0});
    path.ClosePath();
    // Right after a close empty() is true, although the path still holds its elements. The next
    // LineTo therefore begins a new subpath.
    EXPECT_TRUE(path.empty());
    path.LineTo({20, 20});
    path.LineTo({30, 20});
    EXPECT_EQ(Elements(path), "mlzml");
    EXPECT_TRUE(path.TestContents(TGPath::kHasLine));
    EXPECT_FALSE(path.TestContents(TGPath::kHasCurve));
    EXPECT_FALSE(path.TestContents(TGPath::ContentAttributes(3)));
}

TEST(Path, KeepsALoop)
{
    TGPath path;
    path.MoveTo({0, 0});
    // The curve ends where it starts, but its control points lie elsewhere, so it draws a loop and
    // must not be dropped as having no length.
    path.CurveTo({50, 0}, {0, 50}, {0, 0});
    EXPECT_TRUE(path.TestContents(TGPath::kHasCurve));
    EXPECT_GT(path.Length(), 30);
}

TEST(Path, BoundsHoldTheOrigin)
{
    EXPECT_EQ(Lines({{0, 0}, {100, 50}, {100, 20}}).Bounds(), TGRect(0, 0, 100, 50));
    TGPath moved = Lines({{0, 0}, {100, 50}});
    moved.Transform(TGMatrix3x3().Translate(-100, -50));
    // Here the end point lands on (0, 0), which has to count as a real point and not as an unset
    // one.
    EXPECT_EQ(moved.Bounds(), TGRect(-100, -50, 0, 0));
}

TEST(Path, AskingAnEmptyPathForItsBoundsAddsNoPoint)
{
    TGPath path;
    // If this call left a point at the origin behind, the later bounds would start at (0, 0)
    // instead of (10, 20).
    path.Bounds();
    path.MoveTo({10, 20});
    path.LineTo({30, 50});
    EXPECT_EQ(path.Bounds(), TGRect(10, 20, 30, 50));
}

TEST(Path, AnArcFollowsItsEllipse)
{
    const struct
    {
        double start, sweep;
        // Each curve spans at most 30 degrees, so a quarter turn takes three and 60 degrees take
        // two. A sweep of 1e9 gives no more curves than one full turn, and a sweep of zero or NaN
        // leaves just the move.
        const char* elements;
    } cases[] = {
        {0, kPi / 2, "mccc"}, {0, kPi / 3, "mcc"}, {1, -kPi / 2, "mccc"},     {0, 2 * kPi, "mcccccccccccc"},
        {3, 0, "m"},          {0, NAN, "m"},       {0, 1e9, "mcccccccccccc"},
    };
    for (const auto& [start, sweep, elements] : cases) {
        TGPath path;
        path.Arc({7, 3}, 200, 100, start, sweep);
        EXPECT_EQ(Elements(path), elements) << sweep;
        TGPoly polygon;
        path.Flatten(polygon);
        for (long i = 0; i <= long(polygon.LastIndex()); ++i) {
            const TGPoint offset = polygon.GetPt(i) - TGPoint(7, 3);
            // Dividing by the radii turns the ellipse into a unit circle, so each flattened point
            // must lie at distance 1.
            EXPECT_NEAR(std::hypot(offset.h / 200, offset.v / 100), 1, 0.001);
        }
    }
    TGPath path;
    path.Arc({0, 0}, 100, 0.5, 3);
    ExpectNear(path.TPt(0), {100 * std::cos(0.5), 100 * std::sin(0.5)});
    ExpectNear(path.TPt(1), {100 * std::cos(3.5), 100 * std::sin(3.5)});
    // Radius 100 times a sweep of 3 radians gives 300.
    EXPECT_NEAR(path.Length(), 300, 0.1);
}

TEST(Path, WhereAnArcLeavesItsCircleNobodyCanMeasureIt)
{
    constexpr double kMillimetre = 72 / 25.4;
    for (const double radius : {3.0, 120.0, 5000.0}) {
        TGPath paths[3];
        paths[0].Arc({0, 0}, radius * kMillimetre, -150 * kPi / 180, 80 * kPi / 180);
        paths[1].Arc({0, 0}, radius * kMillimetre, 0, -2 * kPi);
        const double side = radius * kMillimetre;
        // A corner size equal to the full side makes the round rectangle a circle of the same
        // radius.
        paths[2].RRect({-side, -side, side, side}, 2 * side);
        for (const TGPath& path : paths) {
            double farthest = 0;
            // ForAll passes a curve without its start point, so the end of the previous element is
            // remembered here.
            TGPoint from;
            const auto moveTo = [&from](const TGPoint& point) { from = point; };
            path.ForAll(
                moveTo, moveTo,
                [&](const TGPoint& control1, const TGPoint& control2, const TGPoint& to) {
                    for (double t = 0; t <= 1; t += 0.05) {
                        const TGPoint point = TGBezier(from, control1, control2, to).TPt(t);
                        farthest = std::max(farthest, std::abs(point.Length() - side));
                    }
                    from = to;
                },
                [] {});
            EXPECT_LT(farthest / kMillimetre, 0.0005) << radius;
        }
    }
}

TEST(Path, ARoundRectangleRoundsAtMostHalfItsShorterSide)
{
    const struct
    {
        // The corner size is a diameter: 10 rounds with radius 5, so the top edge runs from 5 to
        // 95. 1000 is cut to the height of 40, giving radius 20; the upright sides then have no
        // length and their two lines vanish.
        double cornerSize;
        const char* elements;
        double topFrom, topTo;
    } cases[] = {{0, "mllllz", 0, 100}, {10, "mlcclcclcclccz", 5, 95}, {1000, "mlcccclccccz", 20, 80}};
    for (const auto& [cornerSize, elements, topFrom, topTo] : cases) {
        TGPath path;
        path.RRect({0, 0, 100, 40}, cornerSize);
        EXPECT_EQ(Elements(path), elements);
        EXPECT_EQ(path.Bounds(), TGRect(0, 0, 100, 40));
        EXPECT_EQ(path.TPt(0), TGPoint(topFrom, 0));
        ExpectNear(path.TPt((topTo - topFrom) / path.Length()), {topTo, 0});
    }
}

TEST(Path, PositionsRunAlongTheLength)
{
    const struct
    {
        double t;
        TGPoint point;
    } cases[] = {{0, {0, 0}}, {0.125, {5, 0}}, {0.5, {10, 10}}, {0.875, {0, 5}}, {1, {0, 0}}};
    for (const auto& [t, point] : cases)
        ExpectNear(kSquare.TPt(t), point);
    // The nearest point on the outline is (0, 5), 35 units along: 35 / 40 = 0.875.
    EXPECT_NEAR(kSquare.FindTValue({-3, 5}), 0.875, 1e-12);

    const TGPath open = Lines({{0, 0}, {0.1, 0.7}, {3, 0.2}});
    EXPECT_EQ(open.TPt(1), TGPoint(3, 0.2));
    // A t just past 1, as rounding can produce, still gives the end point exactly.
    EXPECT_EQ(open.TPt(1 + 1e-15), TGPoint(3, 0.2));
    EXPECT_EQ(TGPath().TPt(0.5), TGPoint(0, 0));
    EXPECT_EQ(TGPath().FindTValue({1, 1}), 0);

    TGPath arc;
    arc.Arc({0, 0}, 100, 0, kPi);
    for (const double t : {0.1, 0.5, 0.77}) {
        ExpectNear(arc.TPt(t), {100 * std::cos(t * kPi), 100 * std::sin(t * kPi)}, 0.05);
        EXPECT_NEAR(arc.FindTValue(arc.TPt(t)), t, 1e-6);
    }
}

TEST(Path, IsCutWithoutLosingAPoint)
{
    const TGPath open = Lines({{0, 0}, {10, 0}, {10, 10}});
    TGPath a, b;
    EXPECT_EQ(open.Divide(0.25, a, b), TGPoint(5, 0));
    EXPECT_EQ(a, Lines({{0, 0}, {5, 0}}));
    EXPECT_EQ(b, Lines({{5, 0}, {10, 0}, {10, 10}}));

    a.clear(), b.clear();
    // Cutting a closed path once only opens it: a runs from the cut all the way round to the cut
    // again, and b stays empty.
    kSquare.Divide(0.125, a, b);
    EXPECT_EQ(a, Lines({{5, 0}, {10, 0}, {10, 10}, {0, 10}, {0, 0}, {5, 0}}));
    EXPECT_EQ(b, TGPath());

    a.clear(), b.clear();
    // Removes the stretch from 5 to 15 units. What is left of a closed path is one piece that
    // passes through the start point.
    kSquare.RemoveTRange(0.125, 0.375, a, b);
    EXPECT_EQ(a, Lines({{10, 5}, {10, 10}, {0, 10}, {0, 0}, {5, 0}}));
    EXPECT_EQ(b, TGPath());

    a.clear(), b.clear();
    // With the first t larger than the second on an open path, the two ends are removed and the
    // middle is kept.
    open.RemoveTRange(0.75, 0.25, a, b);
    EXPECT_EQ(a, Lines({{5, 0}, {10, 0}, {10, 5}}));
    EXPECT_EQ(b, TGPath());

    // Both parts of a divided arc have the right length, and meet at the cut.
    TGPath arc;
    arc.Arc({0, 0}, 100, 0, kPi);
    a.clear(), b.clear();
    const TGPoint cut = arc.Divide(0.3, a, b);
    ExpectNear(a.TPt(1), cut);
    ExpectNear(b.TPt(0), cut);
    EXPECT_NEAR(a.Length(), 0.3 * arc.Length(), 0.01);
    EXPECT_NEAR(b.Length(), 0.7 * arc.Length(), 0.01);

    // Subpaths are joined with a straight line.
    TGPath parts = Lines({{0, 0}, {10, 0}});
    parts.MoveTo({20, 5});
    parts.CurveTo({25, 0}, {30, 0}, {35, 5});
    TGPath joined;
    parts.GetTRange(0, 1, joined);
    // The second l is the join from (10, 0) to (20, 5), in place of the move.
    EXPECT_EQ(Elements(joined), "mllc");
    EXPECT_EQ(joined.Bounds(), parts.Bounds());
}

TEST(Path, FlattensAndIsVisited)
{
    TGPoly polygon;
    kSquare.Flatten(polygon);
    EXPECT_TRUE(polygon.Closed());
    // Four points, as the start is not repeated at the end; Closed() carries that fact.
    EXPECT_EQ(polygon.LastIndex(), 3);

    struct Segments : TGPathActions
    {
        // During a callback GetCurrentPt() is still the start of the segment. It moves on
        // afterwards, and returns to the start point after a close.
        void LineTo(const TGPoint& point) override { length += LineLength(GetCurrentPt(), point); }
        void ClosePath() override { length += LineLength(GetCurrentPt(), GetStartPt()); }
        double length = 0;
    } segments;
    kSquare.ForAll(segments);
    EXPECT_EQ(segments.length, 40);
    EXPECT_EQ(segments.GetCurrentPt(), TGPoint(0, 0));
}

TEST(Path, SurvivesADictionaryAndADamagedOne)
{
    TGPath path = Lines({{1, 2}, {3, 4}});
    path.CurveTo({5, 6}, {7, 8}, {9, 10});
    path.ClosePath();
    QVariantMap dictionary = path.Dictionary();
    const TGPath read(dictionary);
    EXPECT_EQ(read, path);
    EXPECT_TRUE(read.empty());
    EXPECT_EQ(read.Bounds(), TGRect(1, 2, 9, 10));

    QVariantList points = dictionary[TGPath::pathPointsKey].toList();
    points.removeLast();
    dictionary[TGPath::pathPointsKey] = points;
    // The curve lacks its third point, so it and the close after it are dropped while the line
    // before it is kept.
    EXPECT_EQ(TGPath(dictionary), Lines({{1, 2}, {3, 4}}));
    dictionary.remove(TGPath::pathPointsKey);
    EXPECT_EQ(Elements(TGPath(dictionary)), "");
}
