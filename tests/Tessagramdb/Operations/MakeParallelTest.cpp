/*
 * Checks the outlines that MakeSelectionParallel draws at a distance around connected lines and
 * polygons. The helper Outlines sets the distance to 9, selects everything, runs the command and
 * returns what was added; the tests compare this with rings worked out by hand. Lines count as a
 * network: where ends meet they share a corner, and each face of the network gets its own outline.
 * Further tests cover attributes, nearly touching ends, very sharp angles and layers of different
 * scale.
 */
#include "Tessagramdb/Operations/MakeParallel.h"

#include "Platform/Defaults.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Preferences/PreferredLength.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Scenes.h"

namespace {

/// Runs the command with a distance of 9, and returns the outlines that it adds.
std::vector<TGObject> Outlines(Scene& scene)
{
    const Platform::TemporaryDefault distance("TX10_ParPolyAmnt", 9.0);
    scene.db.SelectAll();
    MakeSelectionParallel(&scene.db);
    const std::vector<TGObject> all = scene.Objects();
    // The sources stay in the list and the new outlines follow them, so skipping as many objects
    // as there were before leaves only the outlines.
    return {all.begin() + std::ssize(scene.Before()), all.end()};
}

// Repeats the first corner at the end to close the polygon, so there must be at least one corner.
TGObject Ring(std::vector<TGPoint> corners)
{
    corners.push_back(corners.front());
    return PolyShape(corners);
}

// A closed polygon repeats its first point, so its last index equals its number of corners: a
// rectangle has five points and counts as 4.
int Corners(const std::vector<TGObject>& polygons)
{
    int corners = 0;
    for (const TGObject& polygon : polygons)
        corners += polygon.PolygonRef().LastIndex();
    return corners;
}

} // namespace

TEST(MakeParallel, OutlinesRunRoundEveryFaceOfTheNetwork)
{
    const TGObject line = LineShape({0, 0}, {100, 0});
    // The outline ends flush with the line, at 0 and 100, and doesn't extend beyond it by the
    // distance.
    const TGObject aroundLine = Ring({{0, -9}, {100, -9}, {100, 9}, {0, 9}});
    const TGObject aroundCorner = Ring({{0, -9}, {109, -9}, {109, 60}, {91, 60}, {91, 9}, {0, 9}});
    const std::pair<std::vector<TGObject>, std::vector<TGObject>> cases[] = {
        {{line}, {aroundLine}},
        {{line, LineShape({100, 0}, {0, 0}), LineShape({100, 0}, {100, 0.1})}, {aroundLine}},
        {{line, LineShape({100, 60}, {100, 0})}, {aroundCorner}},
        {{PolyShape({{0, 0}, {50, 0}, {100, 0}, {100, 60}})}, {aroundCorner}},
        {{line, LineShape({100, -50}, {100, 0}), LineShape({100, 0}, {100, 50})},
         {Ring({{0, -9}, {91, -9}, {91, -50}, {109, -50}, {109, 50}, {91, 50}, {91, 9}, {0, 9}})}},
        {{Ring({{0, 0}, {100, 0}, {100, 60}, {0, 60}})},
         {Ring({{-9, -9}, {109, -9}, {109, 69}, {-9, 69}}), Ring({{9, 9}, {91, 9}, {91, 51}, {9, 51}})}},
        // rooms that lie side by side
        {{Ring({{0, 0}, {100, 0}, {100, 100}, {0, 100}}), Ring({{100, 0}, {200, 0}, {200, 60}, {100, 60}}),
          Ring({{100, 60}, {200, 60}, {200, 140}, {100, 140}})},
         {Ring({{-9, -9}, {209, -9}, {209, 149}, {91, 149}, {91, 109}, {-9, 109}}),
          Ring({{9, 9}, {91, 9}, {91, 91}, {9, 91}}), Ring({{109, 9}, {191, 9}, {191, 51}, {109, 51}}),
          Ring({{109, 69}, {191, 69}, {191, 131}, {109, 131}})}},
        // a region of two squares, which are connected by a cut
        {{PolyShape({{0, 0},
                     {40, 0},
                     {40, 40},
                     {0, 40},
                     {0, 0},
                     {90, 90},
                     {130, 90},
                     {130, 130},
                     {90, 130},
                     {90, 90},
                     {0, 0}})},
         {Ring({{-9, -9}, {49, -9}, {49, 49}, {-9, 49}}), Ring({{9, 9}, {31, 9}, {31, 31}, {9, 31}}),
          Ring({{81, 81}, {139, 81}, {139, 139}, {81, 139}}),
          Ring({{99, 99}, {121, 99}, {121, 121}, {99, 121}})}},
    };
    for (const Pose& pose : kPoses)
        for (auto [sticks, expected] : cases) {
            Scene scene(pose, sticks);
            const std::vector<TGObject> outlines = Outlines(scene);
            // Works on the copy made by the loop, so the poses don't add up.
            std::ranges::transform(expected, expected.begin(), pose);
            ASSERT_TRUE(SameShapes(outlines, expected)) << pose;
            // Length and number of corners also rule out stretches drawn twice and needless points
            // within a straight side, such as one at {50, 0}.
            EXPECT_NEAR(TotalLength(outlines), TotalLength(expected), 1e-6);
            EXPECT_EQ(Corners(outlines), Corners(expected));
            EXPECT_TRUE(outlines[0].Selected() && outlines[0].Closed() && !outlines[0].Filled());
            EXPECT_TRUE(scene.UndoRestores());
        }
}

TEST(MakeParallel, OutlinesAreDrawnWithThePenOfTheirSource)
{
    TGObject cut = Ring({{0, 0}, {100, 0}, {100, 60}});
    TGAttributeRec look = cut.Attributes();
    look.SetPenColor(kRedColor());
    // So thin a pen shows whether the size is taken over exactly. The fill, in contrast, must not
    // be.
    look.SetPenSize(0.03);
    look.SetFillPattern(kWhitePat());
    cut.SetAttributes(look);
    Scene scene({}, {cut});
    for (const TGObject& outline : Outlines(scene)) {
        EXPECT_EQ(outline.PenColor(), cut.PenColor());
        EXPECT_EQ(outline.PenSize(), cut.PenSize());
        EXPECT_FALSE(outline.Filled());
    }
}

TEST(MakeParallel, EndsThatJustMissEachOtherAreOneVertex)
{
    // The three ends near {100, 0} are up to 0.02 apart. Treated as separate, they would give
    // three outlines instead of one around the junction.
    Scene scene({}, {LineShape({0, 0}, {100, 0.01}), LineShape({100, -0.01}, {200, -0.009}),
                     LineShape({100, 0}, {100, 50})});
    EXPECT_TRUE(SameShapes(
        Outlines(scene),
        {Ring({{0, -9}, {200, -9}, {200, 9}, {109, 9}, {109, 50}, {91, 50}, {91, 9}, {0, 9}})}, 0.02));
}

TEST(MakeParallel, LinesOneDegreeApartComeToAnEnd)
{
    // Between the lines, the parallels would meet only 9 / tan(0.5°), or about 1031, from the
    // corner, far beyond the ends at 100. The outline must close without running out there. All
    // directions are tried, as rounding differs with each.
    for (int degrees = 0; degrees < 360; ++degrees) {
        TGPoint end(100, 0);
        end.Rotate(DegToRad(1));
        Scene scene({DegToRad(degrees)}, {LineShape({0, 0}, {100, 0}), LineShape({0, 0}, end)});
        int points = 0;
        for (const TGObject& outline : Outlines(scene))
            points += outline.PolygonRef().size();
        EXPECT_TRUE(points >= 6 && points <= 10) << degrees << ": " << points;
    }
}

TEST(MakeParallel, TheDistanceIsAsLongOnEveryLayer)
{
    Scene scene({}, {LineShape({0, 0}, {100, 0})});
    // Must be fetched before the new layer is added, since that becomes the current one.
    const TGObjectList detail = scene.db.CurrentList();
    scene.db.SetEffectiveScale(5);
    scene.db.AddLayer();
    scene.db.SetEffectiveScale(50);
    TGObjectList plan = scene.db.CurrentList();
    plan.Append(&scene.db, LineShape({0, 300}, {100, 300}));
    scene.db.SelectAll();
    // Typed at a scale of 50, a distance of 2 stands for 100 in reality, which is 20 on the layer
    // at scale 5. The outline is twice the distance high, hence 40 and 4.
    PREFERRED_LENGTH(ParPolyAmnt).Type(&scene.db, 2);
    MakeSelectionParallel(&scene.db);
    EXPECT_NEAR(detail[1].Bounds().Height(), 40, 1e-9);
    EXPECT_NEAR(plan[1].Bounds().Height(), 4, 1e-9);
    // Typing has changed the stored preferences, which would otherwise reach later tests.
    TGUserDefaults::ResetParPolyAmnt();
    TGUserDefaults::ResetParPolyAmntScale();
}

TEST(MakeParallel, WhatLiesBetweenOrBeforeTakesNothingFromTheOthers)
{
    const std::vector<TGObject> shapes = {
        LineShape({0, 0}, {100, 0}), BoxShape(TGObjectType::rect, {200, 200, 300, 300}),
        CircleShape({0, 500}, 10), LineShape({0, 800}, {100, 800}), CircleShape({0, 900}, 10)};
    for (const Pose& pose : kPoses) {
        Scene scene(pose, shapes);
        // Each line has one outline and the rectangle two, inside and outside. The circles get
        // none, and must not disturb the objects before and after them.
        EXPECT_EQ(Outlines(scene).size(), 1 + 2 + 1) << pose;
    }
}
