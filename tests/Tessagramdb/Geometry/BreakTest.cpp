/*
 * Breaks shapes between two points and checks the pieces that remain, their style and the
 * original. Each test places an object in a scene, hands the scene's database, the object and the
 * points to BreakObject, and compares the live results with the expected shapes. Many do so under
 * every pose of a shared list, moving object, points and expectation alike, so that one table of
 * plain coordinates serves for all. Where a fill or hatch must survive the gap, the whole shape
 * comes first in the result and the broken outline follows without it.
 */
#include "Tessagramdb/Geometry/Break.h"

#include "../Scenes.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Geometry/ToBezier.h"
#include "Tessagramdb/Operations/CutWithLine.h"

using T = TGObjectType;

TEST(Break, TakesOutTheStretchBetweenTwoPointsAndLeavesTheDrawingAlone)
{
    const TGObject line = LineShape({0, 0}, {100, 0});
    const TGObject square = BoxShape(T::rect, {0, 0, 100, 100});
    const TGObject hook = PolyShape({{0, 0}, {50, 0}, {50, 50}});
    const TGObject circle = CircleShape({0, 0}, 50);
    const TGRect ellipse(-100, -40, 100, 40);
    const auto arc = [](double start, double sweep) { return ArcShape({0, 0}, 50, start, sweep); };
    // Degrees count clockwise from the top, as for the arcs, while GetArcPt starts at the right;
    // hence the 90 taken off. So at(0) is the top and at(90) the right.
    const auto at = [](double degrees) { return GetArcPt({-50, -50, 50, 50}, DegToRad(degrees - 90), 0); };
    // The points need not lie on the shape: (70, 1) and (20, -9) count as 70 and 20 on the line,
    // leaving 0 to 20 and 70 to 100. A point beyond an end removes everything up to that end. Two
    // equal points remove nothing but still open or divide the shape there.
    const struct
    {
        const char* name;
        TGObject object;
        TGPoint p1, p2;
        std::vector<TGObject> remains;
        // A closed shape has two ways from one point to the other. By default the shorter goes in
        // these cases: of the circle from 330 to 60 that is 90 degrees, and 270 remain. With true
        // the 90 remain.
        bool otherStretch = false;
    } cases[] = {
        {"line", line, {70, 1}, {20, -9}, {LineShape({0, 0}, {20, 0}), LineShape({70, 0}, {100, 0})}},
        {"line at a point",
         line,
         {30, 0},
         {30, 0},
         {LineShape({0, 0}, {30, 0}), LineShape({30, 0}, {100, 0})}},
        {"line, second point beyond", line, {30, 0}, {150, 0}, {LineShape({0, 0}, {30, 0})}},
        {"line, first point beyond", line, {102, 0}, {30, 0}, {LineShape({0, 0}, {30, 0})}},
        {"square", square, {50, 0}, {0, 50}, {PolyShape({{50, 0}, {100, 0}, {100, 100}, {0, 100}, {0, 50}})}},
        {"square, the other stretch",
         square,
         {50, 0},
         {0, 50},
         {PolyShape({{50, 0}, {0, 0}, {0, 50}})},
         true},
        {"square at corners",
         square,
         {0, 0},
         {100, 0},
         {PolyShape({{100, 0}, {100, 100}, {0, 100}, {0, 0}})}},
        {"square at a point", square, {50, 0}, {50, 0}, {square}},
        {"most of an open polygon",
         hook,
         {10, 0},
         {50, 40},
         {LineShape({0, 0}, {10, 0}), LineShape({50, 40}, {50, 50})}},
        {"the end of an open polygon", hook, {50, 60}, {50, 0}, {LineShape({0, 0}, {50, 0})}},
        {"arc", arc(300, 150), at(20), at(330), {arc(300, 30), arc(20, 70)}},
        {"most of an arc", arc(0, 300), at(10), at(280), {arc(0, 10), arc(280, 20)}},
        {"arc from its start at the top", arc(0, 90), at(0), at(30), {arc(30, 60)}},
        {"arc from near its start", arc(0, 90), at(0.3), at(30), {arc(30, 60)}},
        {"arc to beyond its end", arc(10, 80), at(40), at(120), {arc(10, 30)}},
        {"full turn from its seam", arc(45, 360), at(45), at(15), {arc(45, 330)}},
        {"elliptic arc",
         ArcShape(ellipse, 0, 270),
         {100, 0},
         {0, 40},
         {ArcShape(ellipse, 0, 90), ArcShape(ellipse, 180, 90)}},
        {"circle", circle, at(330), at(60), {arc(60, 270)}},
        {"circle, the other stretch", circle, at(330), at(60), {arc(330, 90)}, true},
        {"circle at a point", circle, at(20), at(20), {arc(20, 360)}},
        {"ellipse", BoxShape(T::oval, ellipse), {100, 0}, {0, 70}, {ArcShape(ellipse, 180, 270)}},
        {"a point", BoxShape(T::point, {}), {0, 0}, {1, 1}, {}},
    };
    for (auto [name, object, p1, p2, remains, otherStretch] : cases) {
        // An unusual width, to show that the pieces take over the style of the object.
        object.SetLineWidth(3);
        for (const Pose& pose : kPoses) {
            SCOPED_TRACE(testing::Message() << name << ", " << pose);
            Scene scene(pose, {object});
            const std::vector<TGObject> pieces =
                LiveObjects(BreakObject(&scene.db, scene[0], pose(p1), pose(p2), otherStretch));
            std::vector<TGObject> expected;
            std::ranges::transform(remains, std::back_inserter(expected), pose);
            EXPECT_TRUE(SameShapes(pieces, expected));
            // A length check as well as the comparison of shapes, as a stretch left twice or too
            // long would add to the total.
            EXPECT_NEAR(TotalLength(pieces), TotalLength(expected), 0.01);
            for (const TGObject& piece : pieces) {
                EXPECT_TRUE(piece.PenSize() == 3 && !piece.Closed());
                // A product below zero would mean that a piece sweeps against the direction of its
                // original.
                EXPECT_GE(piece.ArcAngle() * scene[0]->ArcAngle(), 0);
                // A break exactly at a corner must not leave that corner twice, which would make a
                // side of no length.
                const std::vector<TGPoint> points = piece.PolygonRef().Points();
                EXPECT_EQ(
                    std::ranges::adjacent_find(points, [](auto& a, auto& b) { return EqualTPt(a, b, 0.01); }),
                    points.end());
            }
            // The pieces are new objects; the one in the scene must be as it was.
            EXPECT_TRUE(scene.Unchanged());
        }
    }
}

TEST(Break, OfARegionTheNearestOutlineIsBrokenAndAllElseStays)
{
    TGPolygonRef corners;
    const TGRect outer(0, 0, 90, 90), hole(30, 30, 60, 60);
    // Both outlines go into one polygon, a square of 90 with a hole of 30 in its middle.
    for (const TGRect& outline : {outer, hole})
        CombinePolys(corners, TGPolygonRef(outline));
    TGObject region = PolyShape(corners.Points()), filled = region.Copy(), curved = region.Copy();
    filled.SetFillPattern(kBlackPat());
    PolygonToBezier(&curved);
    // The outer outline after the break, running from 40 the long way round to 50.
    const TGObject broken = PolyShape({{40, 0}, {0, 0}, {0, 90}, {90, 90}, {90, 0}, {50, 0}});
    for (const TGObject& object : {region, filled, curved})
        for (const Pose& pose : kPoses) {
            Scene scene(pose, {object});
            const std::vector<TGObject> pieces =
                LiveObjects(BreakObject(&scene.db, scene[0], pose({40, 1}), pose({50, 1}), false));
            std::vector<TGObject> expected{pose(broken), pose(PolyShape(TGPolygonRef(hole).Points()))};
            // Both points are 1 away from the outer outline and 29 from the hole, so the hole
            // stays whole as a piece of its own. A filled region adds a third object, the unbroken
            // region that carries the fill.
            if (object.FillPattern())
                expected.push_back(pose(filled));
            EXPECT_TRUE(SameShapes(pieces, expected)) << pose;
        }
}

TEST(Break, ARegionKeepsItsFillItsAreaAndItsShadowOnce)
{
    TGPolygonRef corners;
    for (const TGRect& outline : {TGRect(0, 0, 90, 90), TGRect(30, 30, 60, 60)})
        CombinePolys(corners, TGPolygonRef(outline));
    TGObject region = PolyShape(corners.Points());
    region.SetFillPattern(kBlackPat());
    region.SetLiveArea(TGSharedResource<TGLiveArea>(TGLiveArea()));
    region.SetShadow(TGSharedResource<TGShadow>(TGShadow()));
    // With a pen there are three objects: the region, its opened outer outline and the hole.
    // Without one only the region is left.
    for (const bool hasPen : {true, false}) {
        region.SetPenPattern(hasPen ? kBlackPat() : kNonePat());
        Scene scene({}, {region});
        const std::vector<TGObject> pieces =
            LiveObjects(BreakObject(&scene.db, scene[0], {40, 0}, {50, 0}, false));
        ASSERT_EQ(pieces.size(), hasPen ? 3u : 1u) << "an outline that is not seen has no pieces";
        EXPECT_TRUE(SameShape(pieces[0], region));
        // Were the fill, area or shadow on the outlines too, it would appear or count more than
        // once.
        for (const TGObject& piece : pieces)
            for (const bool hasIt : {bool(piece.FillPattern()), bool(piece.LiveArea()), bool(piece.Shadow())})
                EXPECT_EQ(hasIt, &piece == &pieces[0]);
    }
}

TEST(Break, AColoredRoomKeepsItsFloorAndItsAreaHoweverManyDoorwaysItHas)
{
    // With a doorway in its left side
    TGObject room = PolyShape({{0, 60}, {0, 90}, {90, 90}, {90, 0}, {0, 0}, {0, 40}});
    room.SetFillPattern(kBlackPat());
    room.SetLiveArea(TGSharedResource<TGLiveArea>(TGLiveArea()));
    for (const bool hasPen : {true, false}) {
        room.SetPenPattern(hasPen ? kBlackPat() : kNonePat());
        Scene scene({}, {room});
        // The outline is already open on the left, so a second gap on the right parts it in two.
        // With the floor that makes three objects, or the floor alone without a pen.
        std::vector<TGObject> pieces =
            LiveObjects(BreakObject(&scene.db, scene[0], {90, 40}, {90, 60}, false));
        ASSERT_EQ(pieces.size(), hasPen ? 3u : 1u);
        EXPECT_TRUE(SameShape(pieces[0], room));
        EXPECT_TRUE(pieces[0].Filled() && pieces[0].LiveArea());
        for (std::size_t wall = 1; wall < pieces.size(); ++wall)
            EXPECT_FALSE(pieces[wall].Filled() || pieces[wall].LiveArea());
    }
    // A wall 9 thick with an opening from 40 to 50 in one side; the break opens the other side
    // right across from it. Two filled parts of 40 by 9 remain and the 10 by 9 between them goes.
    // The doorways of the room above also face each other, but 90 apart, and there the floor stays
    // whole.
    TGObject wall = PolyShape({{50, 0}, {90, 0}, {90, 9}, {0, 9}, {0, 0}, {40, 0}});
    wall.SetFillPattern(kBlackPat());
    Scene scene({}, {wall});
    for (const TGObject& part : LiveObjects(BreakObject(&scene.db, scene[0], {40, 9}, {50, 9}, false)))
        EXPECT_NEAR(ObjectArea(&part), 40 * 9, 1e-6) << "an opening divides it";
}

TEST(Break, AHatchedSectionWithAFlatStaysHatched)
{
    TGObject section = ArcShape({0, 0}, 50, 0, 270);
    section.SetHatch(TGSharedResource<TGHatchRecord>(TGHatchRecord()));
    Scene scene({}, {section});
    const std::vector<TGObject> pieces =
        LiveObjects(BreakObject(&scene.db, scene[0], {50, 0}, {0, 50}, false));
    // The whole hatched section, then the arcs from 0 to 90 and from 180 to 270 degrees, which
    // must not be hatched again.
    ASSERT_EQ(pieces.size(), 3u);
    EXPECT_TRUE(SameShape(pieces[0], section));
    for (const TGObject& piece : pieces)
        EXPECT_EQ(bool(piece.Hatch()), &piece == &pieces[0]);

    section.SetArcAngle(DegToRad(360)); // a disc that was opened at the top
    // The seam is at the top and the break at a single point at the bottom, so the disc falls into
    // two halves. Here each half carries both hatch and outline, with no separate object for the
    // hatch.
    Scene disc({}, {section});
    for (const TGObject& half : LiveObjects(BreakObject(&disc.db, disc[0], {0, 50}, {0, 50}, false)))
        EXPECT_TRUE(half.Hatch() && half.PenPattern());

    // With a fill besides the hatch no whole section is kept: just the two arcs come back, not
    // three objects.
    scene[0]->SetFillPattern(kBlackPat());
    EXPECT_EQ(BreakObject(&scene.db, scene[0], {50, 0}, {0, 50}, false).size(), 2u)
        << "a fill leaves the gap";
}

TEST(Break, WhatRemainsOfACurveAndWhatGoesMakeTheWhole)
{
    TGObject rounded = BoxShape(T::rrect, {-50, -30, 50, 30});
    rounded.SetOvalRad(40);
    // The curves cover open and closed ones: the wave and the depth line have two ends, while the
    // island returns to its first point.
    const TGObject wave = PolyShape({{-50, 0}, {-50, 0}, {-20, 90}, {20, -90}, {50, 0}, {50, 0}}, T::bez);
    const TGObject depthLine = PolyShape({{-50, 0}, {-20, 90}, {20, -90}, {50, 0}}, T::smooth);
    const TGObject island = PolyShape({{-50, 0}, {-20, 90}, {50, 0}, {20, -90}, {-50, 0}}, T::smooth);
    // A fixed seed gives the same points in every run, so a failure can be repeated.
    std::mt19937 random(1);
    for (const TGObject& object : {rounded, wave, depthLine, island})
        for (const Pose& pose : kPoses) {
            Scene scene(pose, {object});
            const TGPoint p1 = pose(RandomPoint(random, 50)), p2 = pose(RandomPoint(random, 50));
            // Breaks the same object twice at the same points, which works because breaking leaves
            // the scene's object in place. What one call removes the other must leave, so the two
            // lengths add up to the whole, for open curves too.
            const auto length = [&](bool other) {
                return TotalLength(LiveObjects(BreakObject(&scene.db, scene[0], p1, p2, other)));
            };
            EXPECT_NEAR(length(false) + length(true), TotalLength({object}), 1e-3) << pose;
        }
}

TEST(Break, ArrowheadsThatAClosedShapeNeverShowedDoNotAppear)
{
    TGObject plate = PolyShape({{0, 0}, {50, 0}, {50, 50}, {0, 0}});
    // A closed shape has no ends, so its arrowhead flags have no effect. The break gives it ends,
    // and flags copied to the pieces would suddenly show.
    plate.SetClosed(true);
    plate.SetArrowAtStart(true);
    plate.SetArrowAtEnd(true);
    Scene scene({}, {plate});
    for (const TGObject& piece : LiveObjects(BreakObject(&scene.db, scene[0], {20, 0}, {30, 0}, false)))
        EXPECT_FALSE(piece.ArrowAtStart() || piece.ArrowAtEnd());
}

TEST(Break, AndACutLeaveArrowheadsAtTheOuterEndsAlone)
{
    for (const Pose& pose : kPoses) {
        for (TGObject arrow : {LineShape({-50, 0}, {50, 0}), ArcShape({0, 0}, 50, 270, 180),
                               PolyShape({{-50, 20}, {-50, 0}, {50, 0}, {50, 20}})}) {
            SCOPED_TRACE(testing::Message() << int(arrow.ObjectType()) << ", " << pose);
            arrow.SetArrowAtStart(true);
            arrow.SetArrowAtEnd(true);
            Scene scene(pose, {arrow});
            // Halfway along each shape. The arc runs from 270 over the top to 90, so its middle is
            // at (0, -50); the line and the polygon have theirs at (0, 0).
            const TGPoint middle = pose({0, arrow.ObjectType() == T::arc ? -50. : 0.});
            // The cutting line runs along x = 0 from -70 to 10 and so meets each of the shapes at
            // that same middle. Break and cut can therefore share the checks.
            for (const std::vector<TGObject>& pieces :
                 {LiveObjects(BreakObject(&scene.db, scene[0], middle, middle, false)),
                  PiecesOfCut(scene[0], pose(TGLine({0, -70}, {0, 10}))).pieces}) {
                ASSERT_EQ(pieces.size(), 2u);
                for (const TGObject& piece : pieces) {
                    const std::vector<TGPoint> way = Outline(piece);
                    // The ends that meet in the middle are new and must be bare. Judging by
                    // distance from it works whichever piece comes first and whichever way it
                    // runs.
                    EXPECT_EQ(piece.ArrowAtStart(), LineLength(way.front(), middle) > 1);
                    EXPECT_EQ(piece.ArrowAtEnd(), LineLength(way.back(), middle) > 1);
                }
            }
        }
    }
}
