/*
 * Checks the plane geometry: angles, points, lines, ellipses, curves, polynomial roots and shears.
 * Many tests repeat a simple case in the poses of kPoses, so that a result which depends on the
 * direction of the axes fails. Where a result lies on a curve, it is measured against the
 * flattened outline with a small tolerance, or put back into the equation it should satisfy.
 * Several functions return their results through arguments, and some tests feed these on to the
 * next call, so the order of the lines matters.
 */
#include "TessagramPro/Geometry/AxonMatrices.h"
#include "TessagramPro/Geometry/BezCurve.h"
#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/ComplexMath.h"
#include "TessagramPro/Geometry/Crossings.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/Figures.h"
#include "TessagramPro/Geometry/LineAgainstObjects.h"
#include "TessagramPro/Geometry/NormalsAndTangents.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Geometry/PointLists.h"

using T = TGObjectType;

TEST(PlaneAngles, CountCounterClockwiseOnScreen)
{
    // The vertical axis grows downwards, so (0, -1) is up and gives 90. CalcAngle counts the other
    // way and gives 90 for down.
    EXPECT_EQ(GetAngle({}, {0, -1}), 90);
    // Two equal points have no direction; the answer is fixed at 270.
    EXPECT_EQ(GetAngle({}, {}), 270);
    EXPECT_EQ(CalcAngle({}, {0, 1}), 90);
    EXPECT_EQ(RadialPt({}, 270, 10), TGPoint(0, 10));
    TGPoint p(10, 3);
    RotatePtAbout(p, 90, {});
    EXPECT_EQ(p, TGPoint(3, -10));
    // GetDeltaAngle takes the shorter way and has a sign, while SwingAngle goes one way round:
    // from 10 to 350 they give -20 and 340.
    EXPECT_EQ(GetDeltaAngle(350, 10), 20);
    EXPECT_EQ(GetDeltaAngle(10, 350), -20);
    EXPECT_EQ(SwingAngle(10, 10), 0);
    EXPECT_EQ(SwingAngle(10, 350), 340);
    EXPECT_EQ(BisectAngle(350, 30), 10);
    // The arc runs from 10 back to 350 and so holds 355; the next one ends at 10 and leaves out
    // 15.
    EXPECT_TRUE(AnginArc(10, -20, 355));
    EXPECT_FALSE(AnginArc(350, 20, 15));
}

TEST(PlaneAngles, AnyNumberIsNormalised)
{
    // 360 itself is kept, while -360 becomes 0, and numbers that are not finite become 0.
    const double cases[][2] = {{360, 360}, {-360, 0}, {725, 5}, {-30, 330}, {INFINITY, 0}, {NAN, 0}};
    for (const auto& [angle, normal] : cases)
        EXPECT_EQ(Zeroto360(angle), normal);
    EXPECT_LE(Zeroto360(1e300), 360);
}

TEST(PlanePoints, GesturesAreJudgedInPixelsAndGeometryInUnits)
{
    TGDB db;
    db.SetZoom(8);
    EXPECT_TRUE(SimilarPt(&db, {}, {2, 2}));
    EXPECT_FALSE(SimilarPt(&db, {}, {2.0001, 0}));
    // At zoom 8 a distance of 0.25 is 2 pixels and 1.5 is 12.
    EXPECT_TRUE(SimilarOnScreen(&db, {}, {0.25, 0}));
    EXPECT_FALSE(SimilarOnScreen(&db, {}, {1.5, 0}));
    db.SetZoom(0.25);
    // Three units are just 0.75 pixels here, yet the points count as apart, so nearness in pixels
    // is not enough.
    EXPECT_FALSE(SimilarOnScreen(&db, {}, {3, 0}));
}

TEST(PlaneLines, CrossJoinAndGrowInEveryPose)
{
    for (const Pose& at : kPoses) {
        SCOPED_TRACE(at);
        const auto p = [&](double h, double v) { return at(TGPoint(h, v)); };
        TGPoint a, b;
        EXPECT_TRUE(LineCrossesLine(p(0, 0), p(10, 0), p(4, 0), p(7, 9), a)) << "a line that ends on another";
        EXPECT_TRUE(Near(a, p(4, 0)));
        EXPECT_FALSE(LineCrossesLine(p(0, 0), p(10, 0), p(4, 1), p(7, 9)));
        EXPECT_FALSE(Intersection(p(0, 0), p(10, 0), p(0, 1), p(7, 1), a));

        // The allowed distance from the first line lies between 0.04 and 0.05. The joined line
        // spans both, from -5 to 12, and its end is put back on the first line.
        EXPECT_FALSE(CanJoinLine(p(0, 0), p(10, 0), p(12, 0.05), p(20, 0), a, b));
        EXPECT_TRUE(CanJoinLine(p(0, 0), p(10, 0), p(12, 0.04), p(-5, 0), a, b));
        EXPECT_TRUE(Near(a, p(-5, 0)) && Near(b, p(12, 0)));
        GrowLine(a, b, p(-9, 0));
        // A point within the line leaves it as it is; the one before, at -9, moved the nearer end.
        GrowLine(a, b, p(3, 0));
        EXPECT_TRUE(Near(a, p(-9, 0)) && Near(b, p(12, 0)));

        // All three points lie 5 from the origin, by the 3-4-5 triangle. Three points in a row, as
        // below, have no circle.
        EXPECT_TRUE(Pt3CircleCtrRPt(p(5, 0), p(3, 4), p(-4, 3), a));
        EXPECT_TRUE(Near(a, p(0, 0)));
        EXPECT_FALSE(Pt3CircleCtrRPt(p(0, 0), p(3, 0), p(8, 0), a));
    }
}

TEST(PlaneRects, AreCutAlongADiagonalAndSplitByALine)
{
    const TGRect rect(0, 0, 40, 20);
    TGPoint first, second;
    ASSERT_TRUE(GotCutsOnRectSimple({60, -10}, {-20, 30}, rect, first, second));
    EXPECT_TRUE(Near(first, {40, 0}) && Near(second, {0, 20}));
    // The result is the larger of the distances 3 and 5, not the diagonal, and the point moves
    // along that axis alone.
    EXPECT_EQ(DistOutsideRect({-3, -5}, rect, first), 5);
    EXPECT_EQ(first, TGPoint(-3, 0));

    TGPolygonRef left, right;
    // The short line is extended across the whole rectangle, which it splits at v = 5.
    CalcDestRects({10, 5}, {20, 5}, rect, left, right);
    EXPECT_EQ(left.Bounds(), TGRect(0, 0, 40, 5));
    EXPECT_EQ(right.Bounds(), TGRect(0, 5, 40, 20));
}

TEST(ObjectAngles, LeadFromAPointOfAnEllipseBackToIt)
{
    const TGObject oval = Turned(BoxShape(T::oval, {0, 0, 100, 40}));
    for (const double angle : {10, 100, 200, 300}) {
        TGPoint point;
        CalcEllipticalPt(oval, angle, 50, true, point);
        EXPECT_LT(DistanceTo(Outline(oval), point), 0.02);
        // RtArcPointsDegR counts rotation the opposite way from GetRotAngle, hence the minus sign.
        EXPECT_TRUE(Near(point, RtArcPointsDegR(oval.UnRtRect(), -GetRotAngle(oval), angle)));
        EXPECT_NEAR(GetEllipticalAngle(point, oval), angle, 1e-9);
    }
}

TEST(ComplexMath, KeepsCloseRootsApart)
{
    Complex r1, r2;
    // The roots are 1000 plus and minus 3, since 1000 * 1000 - 999991 is 9; the larger comes
    // first.
    SolveQuadraticEquation(-2000, 999991, r1, r2);
    EXPECT_EQ(r1, 1003.0);
    EXPECT_EQ(r2, 997.0);
}

TEST(ComplexMath, RootsMultiplyOutToTheirEquation)
{
    const auto check = [](double a, double b, double c, double d) {
        Complex r[4];
        SolveQuarticEquation(a, b, c, d, r[0], r[1], r[2], r[3]);
        // Both sides are quartics with leading coefficient 1, so their difference is at most a
        // cubic. A cubic that vanishes at four different places is zero, so four samples are
        // enough.
        for (const double x : {-2.5, 0.0, 1.5, 3.5}) {
            const Complex product = (x - r[0]) * (x - r[1]) * (x - r[2]) * (x - r[3]);
            ASSERT_LT(std::abs(product - ((((x + a) * x + b) * x + c) * x + d)), 1e-5)
                << a << " " << b << " " << c << " " << d;
        }
    };
    for (int b = -60; b <= 60; ++b)
        for (int d = -60; d <= 60; ++d)
            check(0, b, 0, d);
    // Reads i as four digits to the base 13, which gives every combination of coefficients from -6
    // to 6.
    for (int i = 0; i < 13 * 13 * 13 * 13; ++i)
        check(i % 13 - 6, i / 13 % 13 - 6, i / 169 % 13 - 6, i / 2197 - 6);
}

TEST(BezCurve, FollowsATraceWhoseFirstPointIsRepeated)
{
    TGPolygonRef trace;
    // The loop appends (0, 0) again, so the first leg has no length and the start tangent can't be
    // taken from it alone.
    trace.Append(TGPoint(0, 0));
    for (int i = 0; i <= 40; ++i)
        trace.Append(TGPoint(5 * i, 30 * std::sin(i / 5.0)));
    for (const bool simple : {false, true}) {
        TGObject path;
        StartBez(path, {}, {});
        FitCubicBezCurve(simple, trace, 0, trace.LastIndex(), GetStartTangent(trace), GetEndTangent(trace),
                         0.25, path);
        EndBez(path, trace.back());
        EXPECT_LT(LastSegmentIndex(path.PolygonRef()), 25);
        const std::vector<TGPoint> outline = Outline(path);
        // The allowance is a little more than 0.5, the square root of the 0.25 given to the fit.
        for (const TGPoint& point : trace.Points())
            EXPECT_LT(DistanceTo(outline, point), 0.52);
    }
}

TEST(BezCurve, AppendsAHalfCircleOnEitherSide)
{
    for (const double sweep : {180, -180}) {
        TGObject path;
        StartBez(path, {20, 0}, {20, 0});
        AppendArcBez(sweep, {20, 0}, {-20, 0}, path);
        EndBez(path, {-20, 0});
        // ArcShape counts its sweep the opposite way from AppendArcBez, so the sign is turned.
        EXPECT_TRUE(SameShape(path, ArcShape({}, 20, 90, -sweep)));
    }
}

TEST(BezierPoints, ALegOfTheFormTellsItsPlaceOnThePath)
{
    const TGPolygonRef path = Wave().PolygonRef();
    TGPolygonRef form;
    GetBPoly(path, form);
    // The wave has two segments of 16 legs each, and 2 * 16 + 1 points bound them.
    ASSERT_EQ(form.size(), 33);
    long segment;
    double t;
    CalcLegT(form, 20, form.GetEdge(20).MidPt(), segment, t);
    EXPECT_EQ(segment, 1);
    // Leg 20 is the fifth of segment 1, counted from zero, so its middle lies at (20 - 16 + 0.5) /
    // 16.
    EXPECT_NEAR(t, 4.5 / 16, 1e-12);
}

TEST(PointLists, AClosedListBeginsElsewhereAndAnOpenOneStays)
{
    const TGPolygonRef closed({{0, 0}, {5, 0}, {5, 5}, {0, 0}}), open = Wave().PolygonRef();
    // The first point is repeated at the end, so a shift drops one copy and repeats the new first
    // point. The const covers the handle, not the points behind it.
    ShiftClosedPolyUp(closed);
    EXPECT_EQ(closed.Points(), (std::vector<TGPoint>{{5, 0}, {5, 5}, {0, 0}, {5, 0}}));
    ShiftClosedPolyDown(closed);
    EXPECT_EQ(closed.front(), TGPoint(0, 0));
    ShiftClosedBezUp(open);
    EXPECT_EQ(open.Points(), Wave().PolygonRef().Points());
}

TEST(Crossings, CirclesMissTouchOrCross)
{
    const struct
    {
        double h, radius;
        // In turn the circles are apart, touch from outside, cross, touch from inside, and lie one
        // in the other. Equal circles count as no crossing, and in the last case the first circle
        // touches the larger one from inside.
        unsigned long count;
    } cases[] = {{16, 5, 0}, {15, 5, 1}, {12, 5, 2}, {5, 5, 1}, {2, 5, 0}, {0, 10, 0}, {5, 15, 1}};
    for (const auto& each : cases) {
        unsigned long count;
        TGPoint points[2];
        IntersectCircles(SetSquareRect({}, 10), SetSquareRect({each.h, 0}, each.radius), count, points[0],
                         points[1]);
        ASSERT_EQ(count, each.count) << each.h;
        for (const TGPoint& point : std::span(points, count)) {
            EXPECT_NEAR(point.Length(), 10, 1e-9);
            EXPECT_NEAR(LineLength(point, {each.h, 0}), each.radius, 1e-9);
        }
    }
}

TEST(Crossings, OfEllipsesLieOnBoth)
{
    const struct
    {
        TGRect other;
        int count;
    } cases[] = {{{-10, -40, 15, 40}, 4}, {{20, -5, 90, 9}, 2},    {{-20, -20, 20, 20}, 2},
                 {{50, -5, 90, 5}, 1},    {{-50, -20, 50, 20}, 0}, {{-5, -5, 9, 5}, 0}};
    for (const Pose& pose : kPoses) {
        const TGObject oval = pose(BoxShape(T::oval, {-50, -20, 50, 20}));
        for (const auto& each : cases) {
            const TGObject other = pose(BoxShape(T::oval, each.other));
            TGPolygonRef points;
            IntOvalNOval(oval, other, points);
            EXPECT_EQ(points.size(), each.count) << pose << ", " << each.other.left;
            for (const TGPoint& point : points.Points())
                EXPECT_LT(DistanceTo(Outline(oval), point) + DistanceTo(Outline(other), point), 0.03);
        }
        // The two points lie far to the right of the oval, so they stand for an endless line; at v
        // = 20 it just touches.
        for (const auto& [v, count] : {std::pair(19.9, 2), {20, 1}, {20.1, 0}}) {
            TGPolygonRef points;
            IntLineNOval(pose(TGPoint(200, v)), pose(TGPoint(210, v)), oval, points);
            EXPECT_EQ(points.size(), count) << pose;
        }
    }
}

TEST(Crossings, AnArchMeetsAParallelOfItsChord)
{
    for (const Pose& at : kPoses) {
        const auto p = [&](double h, double v) { return at(TGPoint(h, v)); };
        short last;
        double t[3];
        // The height of the arch is 120 * t * (1 - t), which is 22.5 at t = 0.25 and 0.75. The
        // result last is the index of the last crossing, so 1 means two.
        GetFernBezXs(p(0, 0), p(0, 40), p(90, 40), p(90, 0), p(0, 22.5), p(50, 22.5), false, false, last, t);
        ASSERT_EQ(last, 1) << at;
        EXPECT_NEAR(t[0], 0.25, 1e-9);
        EXPECT_NEAR(t[1], 0.75, 1e-9);
        GetFernBezXs(p(0, 0), p(0, 40), p(90, 40), p(90, 0), p(0, 0), p(50, 0), false, true, last, t);
        EXPECT_TRUE(last == 0 && t[0] == 1) << "the end counts, the start does not; " << at;
    }
}

TEST(Crossings, AVertexCountsOnceAndScanLinesComeInPairs)
{
    const TGObject diamond = PolyShape({{0, 10}, {10, 0}, {20, 10}, {10, 20}, {0, 10}});
    TGPolygonRef points;
    GetLinePolyInx({-5, 10}, {5, 10}, diamond, false, points);
    // The line is extended past (5, 10) and meets the corners at 0 and 20, each counted once
    // although two edges end there.
    EXPECT_EQ(points.size(), 2);
    for (const double v : {0, 5, 10, 20}) {
        TGPolygonRef scan;
        GetYPolyInts(v, diamond.PolygonRef(), scan);
        // An edge holds its upper end but not its lower one, so the top corner gives a pair, the
        // bottom corner none, and the side corners one point each.
        EXPECT_EQ(scan.size(), v == 20 ? 0 : 2);
    }
}

TEST(LineAgainstObjects, OnlyTheOutlineCounts)
{
    const TGObject box = BoxShape(T::rect, {0, 0, 40, 40});
    EXPECT_TRUE(LineCrossesObj({-5, 20}, {20, 20}, box));
    EXPECT_FALSE(LineCrossesObj({5, 20}, {20, 20}, box));
    for (const bool isHidden : {false, true}) {
        TGObject group(T::grp);
        group.GroupList().Append(nullptr, box)->SetHidden(isHidden);
        EXPECT_EQ(LineCrossesObj({-5, 20}, {20, 20}, group), !isHidden);
    }
    TGPoint at;
    // This line meets the upper half circle twice, at about 19.4 on either side, and yields no
    // point; the next one meets it once, at the top.
    EXPECT_FALSE(GotPtOnObj({-30, -5}, {30, -5}, ArcShape({}, 20, -90, 180), at));
    EXPECT_TRUE(GotPtOnObj({0, 5}, {0, -30}, ArcShape({}, 20, -90, 180), at));
    EXPECT_TRUE(Near(at, {0, -20}, 0.07));
}

TEST(LineAgainstObjects, AGuideLineThroughACornerSpansThePage)
{
    TGDB db;
    TGPoint a = db.DrawingSize() * 0.25, b = db.DrawingSize() * 0.5;
    SetOurGuideLine(&db, a, b);
    EXPECT_TRUE(Near(a, {}) && Near(b, db.DrawingSize()));
}

TEST(NormalsAndTangents, ARestingControlIsNoAnswer)
{
    TGPoint foot;
    double t;
    // The controls rest on the ends, so the derivative is zero there, and a search could take an
    // end for a foot. The true foot would be at 70, past the end.
    EXPECT_FALSE(FoundNormalToBezPts({0, 0}, {0, 0}, {50, 0}, {50, 0}, {70, 9}, {50, 0}, foot, t));
    EXPECT_TRUE(FoundNormalToBezPts({0, 0}, {0, 0}, {50, 0}, {50, 0}, {10, 9}, {0, 0}, foot, t));
    EXPECT_TRUE(Near(foot, {10, 0}));
}

TEST(NormalsAndTangents, TheHintChoosesTheSide)
{
    const TGObject oval = Turned(BoxShape(T::oval, {0, 0, 100, 40}));
    for (const auto& [curve, hint] :
         {std::pair(oval, TGPoint(60, -40)), {oval, {10, 90}}, {Wave(), {40, -40}}, {Wave(), {120, 40}}}) {
        const TGPoint from(curve.ObjectType() == T::rOval ? 250 : -60, -10);
        TGPoint touch = hint;
        SetTang2Line(hint, from, touch, curve);
        const TGLine sight(from, curve.Bounds().MidPt());
        EXPECT_EQ(sight.HalfSpace(touch), sight.HalfSpace(hint));
        const std::vector<TGPoint> outline = Outline(curve, 0.001);
        // A line that crossed the curve instead of touching it would leave the outline within half
        // a unit on either side.
        const TGPoint along = (touch - from).Normalized() * 0.5;
        EXPECT_LT(DistanceTo(outline, touch + along) + DistanceTo(outline, touch - along), 0.05);
    }
}

TEST(AxonMatrices, AnEllipseFollowsTheShearOfItsPoints)
{
    const double shears[][2] = {{0, 0}, {30, 10}, {-20, 40}};
    for (const auto& [x, y] : shears) {
        for (double rotation = -180; rotation <= 180; rotation += 22.5) {
            aTransMatrix matrix, inverse;
            DoSetUpShearMatrix(true, x, y, matrix, inverse);
            double rx = 20, ry = 10, turned = rotation;
            ShearEllipse(x, y, true, false, rx, ry, turned);
            for (const double angle : {0, 50, 100}) {
                TGPoint p = RtArcPointsDegR({-20, -10, 20, 10}, rotation, angle);
                matrix.Scale(p);
                matrix.Shear(p);
                // ShearEllipse has replaced the radii and the rotation. Turned back by that
                // rotation and divided by those radii, a sheared point must lie on the unit
                // circle.
                RotatePtAbout(p, -turned, {});
                EXPECT_NEAR((p / TGPoint(rx, ry)).Length(), 1, 1e-9) << rotation;
            }
        }
    }
    aTransMatrix matrix, inverse;
    DoSetUpShearMatrix(false, 45, 45, matrix, inverse);
    // Shears of 45 degrees on both axes can flatten the plane to a line, which has no inverse, so
    // the entry just has to stay bounded; NaN would fail as well.
    EXPECT_LT(std::abs(inverse.m00), 1e7);
}
