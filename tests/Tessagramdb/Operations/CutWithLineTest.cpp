/*
 * Checks how a straight cut parts lines, outlines, filled shapes, regions and bitmaps. CutWithLine
 * changes a drawing and can be undone, while PiecesOfCut only returns the pieces, so tests of
 * plain geometry need no Scene. Simple cases list the expected pieces in coordinates; where that
 * is impractical, invariants take over, such as an unchanged total length or exactly one piece
 * over each filled point. Several tests repeat their cases under the poses of kPoses, applying the
 * same pose to object and cut. The tests at the end cover what cutting relies on or resembles: arc
 * angles, crossings with a line, and putting pieces in the place of an object.
 */
#include "Tessagramdb/Operations/CutWithLine.h"

#include "../SampleObjects.h"
#include "../Scenes.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Dimensions/InformArea.h"
#include "Tessagramdb/Drawing/BitmapCapture.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Operations/CutArcs.h"
#include "Tessagramdb/Operations/CutAtFence.h"
#include "Tessagramdb/Operations/ObjectIntersections.h"
#include "Tessagramdb/Operations/ReplaceWithPieces.h"

#include <gmock/gmock.h>

using T = TGObjectType;
using testing::DoubleNear;
using testing::Pointwise;

namespace {

const TGObject kBox = BoxShape(T::rect, {0, 0, 100, 40});
// Arc angles count clockwise from the top, so the point at angle a has h = 50 sin a. A cut at h =
// 25 therefore meets the circle at 30 and 150 degrees, and leaves arcs that sweep 120 and 240
// degrees.
const TGObject kCircle = CircleShape({0, 0}, 50);
// Angles on an ellipse are those of the circle that it is squeezed from, not directions seen from
// the center. With a half width of 100, the cut at h = 50 is again at 30 degrees, although that
// point lies about 55 degrees from the top as seen from the center.
const TGRect kEllipse(-100, -40, 100, 40);

// The oval setting of 40 rounds each corner over 20 units. A line at h = 10 thus runs through two
// curved corners, and one at h = 20 through the nodes where curve and straight side meet, where a
// crossing could be counted for both segments.
TGObject RoundBox()
{
    TGObject box = BoxShape(T::rrect, {0, 0, 100, 60});
    box.SetOvalRad(40);
    return box;
}

// One path with two contours: an outline 400 long and a hole 80 long, from 40 to 60 in both
// directions. A cut at h = 20 misses the hole, one at h = 50 parts it.
TGObject Frame()
{
    TGPath path;
    path.RRect({0, 0, 100, 100}, 0);
    path.RRect({40, 40, 60, 60}, 0);
    TGObject frame(T::kPath);
    frame.SetPath(path);
    return frame;
}

} // namespace

// Unfilled outlines fall into open strokes, without a line along the cut. A closed shape crossed
// twice gives two pieces, an open one three, because its two ends stay apart. One piece of a
// closed shape also runs on through the point where the outline starts, like the arc from 150
// degrees over the top to 30.
TEST(CutWithLine, LeavesThePiecesInPlaceAndOneUndoMendsThem)
{
    const struct
    {
        const char* name;
        // Object, cut and pieces are all written without a pose.
        TGObject object;
        TGLine cut;
        std::vector<TGObject> pieces;
    } cases[] = {
        {"line",
         LineShape({0, 0}, {100, 0}),
         {{40, -9}, {40, 0}},
         {LineShape({0, 0}, {40, 0}), LineShape({40, 0}, {100, 0})}},
        {"dimension line",
         LineShape({0, 0}, {100, 0}, T::dimLine),
         {{40, -9}, {40, 9}},
         {LineShape({0, 0}, {40, 0}), LineShape({40, 0}, {100, 0})}},
        {"rectangle",
         kBox,
         {{30, -9}, {30, 50}},
         {PolyShape({{30, 0}, {100, 0}, {100, 40}, {30, 40}}),
          PolyShape({{30, 40}, {0, 40}, {0, 0}, {30, 0}})}},
        {"diagonal through the first corner",
         kBox,
         {{-10, -4}, {110, 44}},
         {PolyShape({{0, 0}, {100, 0}, {100, 40}}), PolyShape({{100, 40}, {0, 40}, {0, 0}})}},
        {"open polygon",
         PolyShape({{0, 0}, {0, 50}, {50, 50}, {50, 0}}),
         {{-9, 20}, {60, 20}},
         {LineShape({0, 0}, {0, 20}), PolyShape({{0, 20}, {0, 50}, {50, 50}, {50, 20}}),
          LineShape({50, 20}, {50, 0})}},
        {"circle",
         kCircle,
         {{25, -60}, {25, 60}},
         {ArcShape({0, 0}, 50, 30, 120), ArcShape({0, 0}, 50, 150, 240)}},
        {"ellipse",
         BoxShape(T::oval, kEllipse),
         {{50, -60}, {50, 60}},
         {ArcShape(kEllipse, 30, 120), ArcShape(kEllipse, 150, 240)}},
        {"arc, twice",
         ArcShape({0, 0}, 50, 0, 180),
         {{25, -60}, {25, 60}},
         {ArcShape({0, 0}, 50, 0, 30), ArcShape({0, 0}, 50, 30, 120), ArcShape({0, 0}, 50, 150, 30)}},
        {"elliptic arc, at its start and once more",
         ArcShape(kEllipse, 0, 270),
         {{0, -60}, {0, 60}},
         {ArcShape(kEllipse, 0, 180), ArcShape(kEllipse, 180, 90)}},
    };
    // The bindings hold a copy of the case, which is why the line width can be set on the object
    // here.
    for (auto [name, object, cut, pieces] : cases) {
        // An unusual pen width shows below whether the pieces inherit the attributes of the
        // object.
        object.SetLineWidth(3);
        for (const Pose& pose : kPoses) {
            SCOPED_TRACE(name);
            // The scene gets the pose and the unposed object, and compares with unposed pieces.
            // The cut goes directly to the command, so it has to be posed by hand.
            Scene scene(pose, {object});
            CutWithLine(&scene.db, pose(cut));
            EXPECT_TRUE(scene.Shows(pieces));
            for (const TGObject& piece : scene.Objects())
                EXPECT_TRUE(piece.Selected() && piece.PenSize() == 3 && !piece.Closed());
            EXPECT_TRUE(scene.UndoRestores());
        }
    }
}

// The outlines combine to a square of 10000 with two holes of 400, and a separate island of 3000.
// The cut at h = 50 leaves 5000 - 400 = 4600 on each side. The one at h = 30 halves the first
// hole: 3000 - 200 = 2800 and 7000 - 200 - 400 = 6400. The island becomes a part of its own even
// though no cut touches it.
TEST(CutWithLine, ARegionFallsIntoClosedPartsWithTheirHoles)
{
    TGPolygonRef region;
    for (const TGRect& outline :
         {TGRect(0, 0, 100, 100), TGRect(20, 20, 40, 40), TGRect(60, 20, 80, 40), TGRect(120, 0, 150, 100)})
        CombinePolys(region, TGPolygonRef(outline));
    const TGObject plate = PolyShape(region.Points());
    const struct
    {
        TGLine cut;
        // Areas are in ascending order, because the areas found are sorted before the comparison.
        // The cut at h = 110 passes between square and island, and the one at v = 100 only runs
        // along their edges, so neither parts anything.
        std::vector<double> areas; ///< empty if the region stays whole
    } cases[] = {
        {{{50, -9}, {50, 110}}, {3000, 4600, 4600}},
        {{{30, -9}, {30, 110}}, {2800, 3000, 6400}},
        {{{110, -9}, {110, 110}}, {}},
        {{{-9, 100}, {160, 100}}, {}},
    };
    for (const Pose& pose : kPoses)
        for (const auto& [cut, areas] : cases) {
            std::vector<double> found;
            for (const TGObject& part : PiecesOfCut(pose(plate), pose(cut)).pieces) {
                EXPECT_TRUE(part.Closed());
                // Rounding removes the small errors that a pose brings in, so that whole numbers
                // can be compared exactly.
                found.push_back(std::round(ObjectArea(&part)));
            }
            std::ranges::sort(found);
            EXPECT_EQ(found, areas) << pose << cut.p1.h;
        }
}

// Covers the refusals: locked objects and groups, a crossing only 0.005 from the end of a line, a
// cut along the line itself, a cut without length, cuts that merely reach the end of an open
// shape, one that stops 0.5 short of the circle, and objects without size or points. Each must
// leave the drawing as it was.
TEST(CutWithLine, LeavesAloneWhatItDoesNotPart)
{
    TGObject locked = LineShape({0, 0}, {100, 0});
    locked.SetLocked(true);
    TGObject group(T::grp);
    group.GroupList().Append(nullptr, kBox);
    const std::pair<TGObject, TGLine> cases[] = {
        {locked, {{40, -9}, {40, 9}}},
        {group, {{40, -9}, {40, 90}}},
        {LineShape({0, 0}, {100, 0}), {{99.995, -9}, {99.995, 9}}},
        {LineShape({0, 0}, {100, 0}), {{-9, 0}, {50, 0}}},
        {LineShape({0, 0}, {100, 0}), {{40, 0}, {40, 0}}},
        {PolyShape({{0, 0}, {0, 50}, {50, 50}}), {{50, 0}, {50, 90}}},
        {ArcShape({0, 0}, 50, 0, 90), {{0, -60}, {0, 0}}},
        {kCircle, {{0, -90}, {0, -50.5}}},
        {CircleShape({0, 0}, 0), {{0, -9}, {0, 9}}},
        {BoxShape(T::rect, {5, 5, 5, 5}), {{5, -9}, {5, 9}}},
        {TGObject(T::poly), {{0, -9}, {0, 9}}},
    };
    for (const auto& [object, cut] : cases)
        for (const Pose& pose : kPoses) {
            Scene scene(pose, {object});
            CutWithLine(&scene.db, pose(cut));
            EXPECT_TRUE(scene.Unchanged()) << int(object.ObjectType());
        }
}

// An open curve has one piece more than it has crossings, so the three crossings of the wave give
// four. A closed outline has as many pieces as crossings: a single crossing or a touch only opens
// it, which still counts as a result with one piece.
TEST(CutWithLine, GivesAsManyPiecesAsCrossingsCallFor)
{
    const TGObject wave = PolyShape({{0, -9}, {0, -9}, {30, 90}, {60, -90}, {90, 9}, {90, 9}}, T::bez);
    const std::tuple<TGObject, TGLine, std::size_t> cases[] = {
        {RoundBox(), {{10, -9}, {10, 70}}, 2},                                  // through two corners
        {RoundBox(), {{20, -9}, {20, 70}}, 2},                                  // through its first node
        {wave, {{-9, 0}, {99, 0}}, 4},         {kBox, {{30, -9}, {30, 20}}, 1}, // opened
        {kCircle, {{-60, 50}, {60, 50}}, 1},                                    // touched
        {Frame(), {{20, -9}, {20, 110}}, 3}, // the hole stays, without a seam to the outline
        {Frame(), {{50, -9}, {50, 110}}, 4},
    };
    for (const auto& [object, cut, count] : cases)
        for (const Pose& pose : kPoses) {
            const CutPieces result = PiecesOfCut(pose(object), pose(cut));
            EXPECT_EQ(result.pieces.size(), count) << pose;
            // The reported points must lie on the cut, whatever the number of pieces.
            for (const TGPoint& point : result.points)
                EXPECT_LT(pose(cut).Distance(point), 1e-6) << pose;
            // Cutting neither loses nor doubles any stretch of the outline. For the path the
            // length is written out as 400 + 80, the two contours alone, so a line joining the
            // hole to the outline would show up as extra length.
            EXPECT_NEAR(TotalLength(result.pieces),
                        object.ObjectType() == T::kPath ? 480 : TotalLength({object}), 0.5);
        }
}

// Tries 60 random cuts on each suitable sample. Pieces can't be listed here, so two properties are
// checked instead: the lengths add up to that of the whole, and no piece reaches across the cut.
TEST(CutWithLine, PiecesOfRandomCutsAreAsLongAsTheWholeAndLieOnOneSide)
{
    std::mt19937 random(1);
    for (const TGObject& sample : SampleObjects()) {
        if (!sample.WhatObjInSet(T::line, T::rect, T::rtRect, T::rrect, T::arc, T::rtArc, T::oval, T::rOval,
                                 T::smooth, T::bez, T::kPath))
            continue;
        int cuts = 0;
        for (int i = 0; i < 60; ++i) {
            const Pose& pose = kPoses[i % std::size(kPoses)];
            const TGObject whole = pose(sample);
            const TGPoint through = whole.Bounds().MidPt() + RandomPoint(random, 30);
            // The cut extends 500 to both sides of a point near the middle of the object.
            const TGPoint reach = RandomPoint(random).Normalized() * 500.0;
            const TGLine cut(through - reach, through + reach);
            const std::vector<TGObject> pieces = PiecesOfCut(whole, cut).pieces;
            if (pieces.empty())
                continue;
            ++cuts;
            SCOPED_TRACE(testing::Message() << "kind " << int(sample.ObjectType()) << ", cut " << i);
            EXPECT_NEAR(TotalLength(pieces), TotalLength({whole}), 0.5);
            for (const TGObject& piece : pieces) {
                double least = 0, most = 0;
                for (const TGPoint& point : Outline(piece)) {
                    // The cross product with the unit direction of the cut is the signed distance
                    // of the point from it. Both extremes start at zero, so the smaller of -least
                    // and most is how far the piece strays over the cut. A piece between -0.01 and
                    // 35 strays by 0.01 and passes.
                    least = std::min(least, reach.Normalized().Cross(point - through));
                    most = std::max(most, reach.Normalized().Cross(point - through));
                }
                EXPECT_LT(std::min(-least, most), 0.02);
            }
        }
        // Cuts that miss are skipped above, so without this the test could pass with nothing
        // checked.
        EXPECT_GT(cuts, 15);
    }
}

namespace {

TGObject Colored(TGObject shape)
{
    shape.SetFillPattern(kBlackPat());
    return shape;
}

/// Checks that the objects show the fill of the whole, each point of it once, and nowhere else. They must
/// also show its outline.
void ExpectFilledLike(const TGObject& whole, const std::vector<TGObject>& objects)
{
    // The first area is that of the whole, followed by those of the filled objects. A point inside
    // must therefore be counted twice, by the whole and by exactly one piece, and a point outside
    // not at all. A count of 3 would mean overlapping fills, a count of 1 inside the whole a gap.
    std::vector<TGPolygonRef> areas{BuildObjectPoly(&whole, 0.02)};
    for (const TGObject& object : objects)
        if (object.Filled())
            areas.push_back(BuildObjectPoly(&object, 0.02));
    std::mt19937 random(1);
    for (int i = 0; i < 50; ++i) {
        const TGPoint point = whole.Bounds().MidPt() + RandomPoint(random, 80);
        const auto isOnEdge = [&](const TGPolygonRef& area) {
            return DistanceTo(area.Points(), point) < 0.1;
        };
        // The areas are polygons that only approximate curves, so points within 0.1 of an edge
        // could fall on either side.
        if (std::ranges::any_of(areas, isOnEdge))
            continue;
        const auto count = std::ranges::count_if(areas, [&](auto& area) { return area.Contains(point); });
        ASSERT_EQ(count, areas[0].Contains(point) ? 2 : 0) << point.h << ", " << point.v;
    }
    const std::vector<TGPoint> outline = Outline(whole);
    // The step limits the check to ten midpoints at most. An outline of 25 points has a step of 3
    // and is checked at 1, 4, 7 and so on up to 22.
    for (std::size_t i = 1; i < outline.size(); i += outline.size() / 10 + 1) {
        const TGPoint point = (outline[i - 1] + outline[i]) / 2;
        ASSERT_TRUE(std::ranges::any_of(objects,
                                        [&](const TGObject& object) {
                                            // Objects without a pen don't count here, because they
                                            // may carry fill but show no outline.
                                            return object.PenPattern() &&
                                                   DistanceTo(Outline(object), point) < 0.05;
                                        }))
            << point.h << ", " << point.v;
    }
}

} // namespace

// Combines each shape with each set of three cuts. The cuts of a set add up in one scene, and
// after each of them the drawing is compared with the uncut shape, so damage by an earlier cut
// can't be hidden by a later one. The pose changes with every combination, which spreads the poses
// without multiplying the running time.
TEST(CutWithLine, WhatIsFilledStaysFilledHoweverOftenItIsCut)
{
    const TGObject shapes[] = {
        BoxShape(T::rect, {0, 0, 120, 80}),
        PolyShape({{0, 0}, {120, 0}, {120, 80}, {80, 80}, {80, 40}, {40, 40}, {40, 80}, {0, 80}, {0, 0}}),
        PolyShape({{0, 0}, {120, 0}, {120, 40}, {40, 40}, {40, 80}, {0, 80}, {0, 0}}),
        PolyShape({{0, 0}, {120, 0}, {120, 40}, {80, 40}, {80, 80}, {40, 80}, {40, 40}, {0, 40}, {0, 0}}),
        PolyShape({{0, 80}, {0, 0}, {120, 0}, {120, 80}}), // open
        CircleShape({60, 40}, 40),
        BoxShape(T::oval, {0, 0, 120, 80}),
        Colored(ArcShape({60, 40}, 40, 0, 180)),
        PolyShape({{0, 0}, {120, 0}, {120, 80}, {0, 80}, {0, 0}}, T::smooth),
        RoundBox(),
    };
    const std::vector<TGLine> cuts[] = {
        {{{60, -20}, {60, 100}}, {{-20, 40}, {140, 40}}, {{30, -20}, {30, 100}}},   // crosswise
        {{{-20, 60}, {140, 60}}, {{20, -20}, {20, 100}}, {{100, -20}, {100, 100}}}, // through both legs
        {{{0, 0}, {120, 80}}, {{0, 80}, {120, 0}}, {{-20, 20}, {140, 20}}},         // from corner to corner
        {{{0, 60}, {40, 40}}, {{40, 40}, {60, 0}}, {{80, 40}, {120, 60}}},          // to an inner corner
        {{{-20, 40}, {140, 40}}, {{-20, 80}, {140, 80}}, {{40, -20}, {40, 100}}},   // along walls
        {{{50, -20}, {50, 10}}, {{70, -20}, {70, 10}}, {{-20, 30}, {10, 30}}},      // short ones
        {{{20, 50}, {100, 50}}, {{20, 60}, {140, 60}}, {{60, -20}, {60, 100}}},     // from within
    };
    int number = 0;
    for (const TGObject& shape : shapes)
        for (const std::vector<TGLine>& lines : cuts) {
            const Pose& pose = kPoses[number++ % std::size(kPoses)];
            const TGObject whole = pose(Colored(shape));
            // The shape is already posed, so the scene must not pose it again.
            Scene scene({}, {whole});
            for (const TGLine& cut : lines) {
                SCOPED_TRACE(testing::Message() << "shape " << &shape - shapes << ", cuts " << &lines - cuts
                                                << "." << &cut - &lines[0] << ", " << pose);
                CutWithLine(&scene.db, pose(cut));
                ExpectFilledLike(whole, scene.Objects());
            }
            SCOPED_TRACE(testing::Message()
                         << "shape " << &shape - shapes << ", after cuts " << &lines - cuts << ", " << pose);
            const TGPoint middle = whole.Bounds().MidPt();
            // The fence starts in the middle of the shape, so that two of its sides cut through
            // what the lines have left. Unlike the cuts, it stays upright in every pose.
            CutAtFence(&scene.db, TGRect(middle, middle + TGPoint(200, 200)), FenceCutMode::cutOnly, false);
            ExpectFilledLike(whole, scene.Objects());
        }
}

// The first cut only opens the outline at h = 50. The second, at h = 70, separates the stretch
// between them as a plain line. The rest is open between {50, 0} and {70, 0}, but the straight
// line between its ends runs where the side was, so its fill still covers the whole room.
TEST(CutWithLine, TwoShortCutsTakeAPieceOutOfASideOfAColoredRoom)
{
    const TGObject room = Colored(BoxShape(T::rect, {0, 0, 120, 80}));
    Scene scene({}, {room});
    for (const double place : {50, 70})
        CutWithLine(&scene.db, {{place, -9}, {place, 9}});
    const TGObject piece = LineShape({50, 0}, {70, 0});
    EXPECT_TRUE(scene.Shows({piece, PolyShape({{70, 0}, {120, 0}, {120, 80}, {0, 80}, {0, 0}, {50, 0}})}));
    ExpectFilledLike(room, scene.Objects());
}

TEST(CutWithLine, AColoredRoomKeepsItsDoorwayWhenItIsDivided)
{
    // The outline starts and ends at the left side and leaves a doorway from v = 40 to 60. Without
    // fill, the cut at v = 20 would give three strokes, as it crosses both sides of an open
    // outline. With fill, two objects are expected, one for each side.
    const TGObject room = Colored(PolyShape({{0, 60}, {0, 90}, {90, 90}, {90, 0}, {0, 0}, {0, 40}}));
    for (const TGLine& cut : {TGLine({-9, 20}, {99, 20}), TGLine({45, -9}, {45, 99}),
                              TGLine({-9, 50}, {99, 50}), TGLine({-9, 40}, {99, 40})})
        for (const Pose& pose : kPoses) {
            Scene scene(pose, {room});
            const auto expectAnOpening = [&](std::size_t count) {
                EXPECT_EQ(scene.Objects().size(), count) << pose;
                ExpectFilledLike(pose(room), scene.Objects());
                // Tests two places within the doorway. No part may draw an outline there, although
                // its fill ends along that line.
                for (const TGObject& part : scene.Objects())
                    for (const double place : {45, 55})
                        EXPECT_GT(DistanceTo(Outline(part), pose(TGPoint(0, place))), 1) << pose;
            };
            CutWithLine(&scene.db, pose(cut));
            expectAnOpening(2);
            const TGPoint corner = pose(TGPoint(30, 20));
            CutAtFence(&scene.db, {corner, corner + TGPoint(200, 200)}, FenceCutMode::cutOnly, false);
            // The number of parts after the fence is not fixed, so it is passed as found; this
            // call is about the fill and the doorway.
            expectAnOpening(scene.Objects().size());
        }
}

// Both cuts go through the center, and the quarters must still be arcs of 90 degrees and not
// polygons or curves.
TEST(CutWithLine, QuartersOfAColoredCircleKeepItsRadius)
{
    Scene scene({}, {Colored(kCircle)});
    CutWithLine(&scene.db, {{0, -60}, {0, 60}});
    CutWithLine(&scene.db, {{-60, 0}, {60, 0}});
    std::vector<TGObject> quarters;
    for (const double start : {0, 90, 180, 270})
        quarters.push_back(ArcShape({0, 0}, 50, start, 90));
    EXPECT_TRUE(scene.Shows(quarters));
    for (const TGObject& quarter : scene.Objects())
        EXPECT_EQ(quarter.ObjectType(), T::arc);
}

TEST(CutWithLine, PartsOfACircleCoverWhatTheyDidBeforeTheCut)
{
    // The area of a circular segment is r² (a - sin a) / 2. The cut at h = 25 is half a radius
    // from the center, so a is 120 degrees, or 2π/3, and its sine is the root of 0.75. That gives
    // about 1535 of the 7854 of the circle.
    const double whole = ObjectArea(&kCircle),
                 segment = 50 * 50 * (2 * std::numbers::pi / 3 - std::sqrt(0.75)) / 2;
    TGObject hatched = kCircle;
    hatched.SetFillPattern(kNonePat());
    hatched.SetHatch(TGSharedResource<TGHatchRecord>(TGHatchRecord()));
    for (const TGObject& circle : {Colored(kCircle), hatched}) {
        Scene scene({}, {circle});
        const auto areas = [&scene] {
            std::vector<double> found;
            for (const TGObject& part : scene.Objects())
                found.push_back(ObjectArea(&part));
            std::ranges::sort(found);
            return found;
        };
        CutWithLine(&scene.db, {{25, -60}, {25, 60}});
        EXPECT_THAT(areas(), Pointwise(DoubleNear(0.01), {segment, whole - segment}));
        for (const TGObject& part : scene.Objects())
            EXPECT_EQ(part.ObjectType(), circle.Hatch() ? T::arc : T::bez) << "arcs can get a diameter";
        CutWithLine(&scene.db, {{-60, 0}, {60, 0}}); // through the center
        // The second cut is the axis of symmetry of both parts, so each falls into equal halves of
        // about 768 and 3159.
        const double half = segment / 2, rest = (whole - segment) / 2;
        EXPECT_THAT(areas(), Pointwise(DoubleNear(0.01), {half, half, rest, rest}));
    }
}

// Without a line as argument, the command takes the selected lines. They cut each other as well as
// the circle: 2 + 2 halves and 4 quarters make 8 objects, and a single undo must bring back all
// three originals.
TEST(CutWithLine, TheCommandCutsWithEverySelectedLineInOneStep)
{
    std::vector<TGObject> objects{LineShape({-90, 0}, {90, 0}), LineShape({0, -90}, {0, 90}), kCircle};
    objects[0].Select();
    objects[1].Select();
    for (const Pose& pose : kPoses) {
        Scene scene(pose, objects);
        CutWithLine(&scene.db);
        EXPECT_EQ(scene.Objects().size(), 8u) << pose;
        EXPECT_NEAR(TotalLength(scene.Objects()), TotalLength(objects), 1e-6);
        EXPECT_TRUE(scene.UndoRestores());
    }
}

// A bitmap is cut by the endless line through the two points, unlike outlines. The first three
// cuts all lie on h + v = 100, one of them very long and one entirely within the picture, and must
// give the same halves.
TEST(CutWithLine, ABitmapBecomesTwoThatEachShowOneSide)
{
    QImage image(20, 20, QImage::Format_ARGB32);
    image.fill(Qt::red);
    TGObject bitmap;
    CreateBitsObjFromImage(image, {0, 0, 100, 100}, bitmap);
    for (const TGLine& cut : {TGLine({100, 0}, {0, 100}), TGLine({-1e5, 1e5 + 100}, {1e5 + 100, -1e5}),
                              TGLine({60, 40}, {50, 50}), TGLine({52, 110}, {52, -10})}) {
        Scene scene({}, {bitmap});
        CutWithLine(&scene.db, cut);
        const std::vector<TGObject> halves = scene.Objects();
        ASSERT_EQ(halves.size(), 2u);
        // Pixels are 5 units wide, so the cut at h = 52 runs through column 10. Such a pixel is
        // shared by both halves, and their alphas must add up to that of the original, give or
        // take rounding.
        for (int column = 0; column < image.width(); ++column)
            EXPECT_NEAR(qAlpha(halves[0].Image().pixel(column, 7)) +
                            qAlpha(halves[1].Image().pixel(column, 7)),
                        255, 1);
        // Both halves keep the full bounds and are clear on the other side. The lower right half
        // comes first whichever way the cut runs: the first two cuts have opposite directions.
        for (const int half : {0, 1}) {
            EXPECT_EQ(halves[half].Bounds(), bitmap.Bounds());
            EXPECT_EQ(qAlpha(halves[half].Image().pixel(1, 1)), half ? 255 : 0);
            EXPECT_EQ(qAlpha(halves[half].Image().pixel(18, 18)), half ? 0 : 255);
        }
        EXPECT_TRUE(scene.UndoRestores());
    }
    // Neither line enters the picture, even if extended. One runs along its left edge, the other
    // passes v = 0 at h = 130.
    Scene scene({}, {bitmap});
    CutWithLine(&scene.db, {{0, -9}, {0, 110}});
    CutWithLine(&scene.db, {{150, 50}, {90, -100}});
    EXPECT_TRUE(scene.Unchanged());
}

TEST(CutWithLine, ABitmapIsCutByAtMostSixLinesAndNeverIntoAnEmptyPart)
{
    QImage image(70, 70, QImage::Format_ARGB32);
    image.fill(Qt::red);
    TGObject bitmap;
    CreateBitsObjFromImage(image, {0, 0, 100, 100}, bitmap);
    // One line gives two parts. With six, the last repeats the first, so five different lines give
    // six strips and the empty one between the equal lines is left out. Seven are too many: the
    // bitmap stays whole and a remark says so.
    for (const int count : {1, 6, 7}) {
        std::vector<TGObject> objects = {bitmap};
        for (int i = 0; i < count; ++i) {
            // The last line is along the first one.
            const double place = i > 0 && i + 1 == count ? 8 : 8 + i * 13;
            objects.push_back(LineShape({place, -9}, {place + 11, 109}));
            objects.back().Select();
        }
        Scene scene({}, objects);
        // Clears the remark of the previous round, which would otherwise be taken for one of this
        // command.
        SayUntilNextPress({});
        CutWithLine(&scene.db);
        const auto isBitmap = [](const TGObject& object) { return object.ObjectType() == T::bits; };
        EXPECT_EQ(std::ranges::count_if(scene.Objects(), isBitmap), count == 6 ? 6 : count == 1 ? 2 : 1);
        EXPECT_EQ(RemarkOfLastPress().isEmpty(), count <= 6);
    }
}

TEST(CutWithLine, TheHalvesOfABitmapKeepTheFillUnderItsClearParts)
{
    QImage image(20, 20, QImage::Format_ARGB32);
    image.fill(Qt::transparent);
    TGObject bitmap;
    CreateBitsObjFromImage(image, {0, 0, 100, 100}, bitmap);
    bitmap.SetFillPattern(kBlackPat());
    bitmap.SetFillColor(kRedColor());
    bitmap.SetFillAlpha(0.5);
    Scene scene({}, {bitmap});
    CutWithLine(&scene.db, {{52, 110}, {52, -10}});
    const std::vector<TGObject> halves = scene.Objects();
    ASSERT_EQ(halves.size(), 2u);
    // The fill moves into the pixels: clear ones become opaque red on the side that the half
    // shows. The alpha of 0.5 stays an attribute of the object and is not worked into the pixels
    // as well. As both halves have the full bounds, a remaining fill pattern would paint over the
    // other half.
    for (const int half : {0, 1}) {
        EXPECT_EQ(halves[half].Image().pixel(half ? 2 : 18, 7), QColor(Qt::red).rgba());
        EXPECT_EQ(qAlpha(halves[half].Image().pixel(half ? 18 : 2, 7)), 0);
        EXPECT_FALSE(halves[half].FillPattern()) << "it would cover the other one";
        EXPECT_EQ(halves[half].FillAlpha(), 0.5);
    }
}

TEST(CutArcs, KeepTheirDirectionAndOnRequestOnlyTheLongerPiece)
{
    // Runs backward from 120 degrees to 0. The points only give directions from the center, so {9,
    // 0} cuts at 90 degrees although it is not on the arc. The pieces sweep 30 and 90 degrees, and
    // the longer one is that between 90 and 0.
    const TGObject arc = ArcShape({0, 0}, 50, 120, -120);
    for (const TGObject& piece : CutArcPieces(arc, {9, 0}, {9, 0}, false))
        EXPECT_LT(piece.ArcAngle(), 0);
    EXPECT_TRUE(SameShapes(CutArcPieces(arc, {9, 0}, {9, 0}, true), {ArcShape({0, 0}, 50, 0, 90)}));

    double angles[4];
    // The second point lies a hair before the start of the arc at 90 degrees. It must count as the
    // start, not as almost a full turn later, and the angles come in the order of the arc, not in
    // that of the points.
    GetCutArcAngles(ArcShape({0, 0}, 50, 90, 120), {0, 9}, {9, -1e-12}, angles);
    EXPECT_NEAR(RadToDeg(angles[1]), 90, 1e-6);
    EXPECT_NEAR(RadToDeg(angles[2]), 180, 1e-6);

    // Less than a degree apart, on both sides of the top.
    EXPECT_EQ(CutEllipsePieces(kCircle, {0.2, -50}, {-0.1, -50}).size(), 1u);
}

TEST(LineIntersectsObject, FindsEachCrossingOnceAlsoInGroups)
{
    TGObject group(T::grp);
    for (const TGObject& member : {RoundBox(), LineShape({0, 80}, {50, 80})})
        group.GroupList().Append(nullptr, member);
    // The box is crossed twice and the line below it once. At h = 20 the cut passes through nodes
    // of the box, where neighboring segments share the crossing.
    for (const double h : {10.0, 20.0}) {
        std::vector<TGPoint> points;
        LineIntersectsObject({{h, -9}, {h, 99}}, group, points);
        EXPECT_EQ(points.size(), 3u);
    }
}

TEST(ReplaceWithPieces, KeepsLocksAndOtherSpecsFollow)
{
    TGObject locked = kCircle;
    locked.SetLocked(true);
    Scene scene({}, {kBox, locked, RoundBox()});
    // Taken before the replacement, to see what they refer to afterward. The first piece takes
    // over the object itself, including its lock, and the spec of the last object must still find
    // it after pieces have been added.
    const TGObjectSpec box = scene[0], circle = scene[1], last = scene[2];
    const TGObject first = LineShape({0, 0}, {1, 1}), other = LineShape({1, 1}, {2, 2});
    ReplaceWithPieces(&scene.db, scene.db.CurrentList(), {{0, {first, other, other}}, {1, {first, other}}});
    EXPECT_TRUE(SameShape(box, first) && !box->Locked());
    EXPECT_TRUE(SameShape(circle, first) && circle->Locked());
    EXPECT_EQ(last->ObjectType(), T::rrect);
    EXPECT_TRUE(scene.UndoRestores());
}
