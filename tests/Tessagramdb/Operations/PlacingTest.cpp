/*
 * Tests for placing the current symbol and for spreading points, symbols or the clipboard's
 * contents along a path. The fixture supplies a library whose one symbol is current; tests that
 * use a path put it into a scene first, place along it, and then read the members of the group
 * that was added last. Positions are worked out from the length of the path, so most expected
 * points follow from simple sums. Preferences and the clipboard are shared by the whole program,
 * so tests set what they depend on.
 */
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/DB/CurrentSymbol.h"
#include "Tessagramdb/Geometry/ArcSpan.h"
#include "Tessagramdb/Operations/ObjsOnPath.h"
#include "Tessagramdb/Operations/PlaceSymbols.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Scenes.h"
#include "Tessagramdb/Text/CreateTextObject.h"
#include "Tessagramdb/Text/TGText.h"
#include "Tessagramdb/ToolsInHand.h"

#include <QClipboard>
#include <QGuiApplication>

using T = TGObjectType;

namespace {

constexpr double kPi = std::numbers::pi;
constexpr PathPlacement kApart = PathPlacement::byDistance;

/// A library with a current symbol: a horizontal line of 20 units, made at 1 : 100, with the origin at its
/// start.
class Placing : public testing::Test
{
protected:
    Placing()
    {
        // The line starts exactly at the origin, so a symbol placed at a point has its line begin
        // at that point.
        TGSymbolDataRef door;
        door.SetName(u"Door"_qs);
        door.SetScale(100);
        door.SetOrigin({5, 7});
        door.List().Append(&library, LineShape({5, 7}, {25, 7}));
        library.AddSymbol(door);
        SetCurrentSymbol(&library, library.SymbolList()[0]);
    }
    ~Placing() override
    {
        // These preferences outlive a test. Without the reset, a test that switches one off would
        // change the results of the next.
        TGUserDefaults::ResetScaleSymbols();
        TGUserDefaults::ResetSymAsGroup();
    }

    static bool Place(Scene& scene, const ObjsOnPathOptions& options)
    {
        return PlaceObjsOnPath(scene[0], scene.db.CurrentList(), &scene.db, options);
    }
    // The placed objects come as one group at the end of the list.
    static std::vector<TGObject> Placed(Scene& scene)
    {
        return LiveObjects(scene.Objects().back().GroupList());
    }

    TGDB library;
};

} // namespace

TEST_F(Placing, AnInstanceHasItsTrueSizeAndBringsItsDefinitionOnlyWhenAsked)
{
    TGDB db;
    db.SetDefaultDrawingScale(50);
    // The symbol is made at 1 : 100 and the drawing is at 1 : 50, so its 20 units become 20 * 100
    // / 50 = 40. Without scaling, further down, they stay 20.
    EXPECT_EQ(MakeSymbol(&db, {100, 100}, false).Bounds(), TGRect(100, 100, 140, 100));
    EXPECT_EQ(db.SymbolList().size(), 0u);
    TGUserDefaults::SetScaleSymbols(false);
    const TGObject instance = MakeSymbol(&db, {100, 100}, true);
    EXPECT_EQ(instance.Bounds(), TGRect(100, 100, 120, 100));
    EXPECT_EQ(instance.SymbolData(), db.SymbolList()[0].SymbolData());
    // Placing must not move the current symbol itself, as it is used again for the next instance.
    EXPECT_EQ(CurrentSymbol().SymbolPt(), TGPoint());

    SetCurrentSymbol(nullptr, TGObject());
    EXPECT_TRUE(MakeSymbol(&db, {}, true).EmptyObject());
}

TEST_F(Placing, AGroupBearsTheNameAndSharesNothingWithTheDefinition)
{
    TGDB db;
    db.SetDefaultDrawingScale(50);
    TGObject group;
    // The origin (5, 7) lands on (100, 100), and the line gets twice as long.
    GetSymbol(&db, group, {100, 100});
    EXPECT_TRUE(Runs(group.GroupList()[0].Line(), {100, 100}, {140, 100}));
    // The name is stored with its length in front: a byte of 4, then the four letters.
    EXPECT_EQ(group.GroupData().Data(), QByteArray("\4Door"));
    EXPECT_TRUE(Runs(CurrentSymbol().SymList()[0].Line(), {5, 7}, {25, 7}));

    bool horizontally = true;
    // The flag is passed by reference and changes with each call. The first flip is horizontal, so
    // x becomes 180 - x and 100 goes to 80, 140 to 40. The second is vertical, which gives the
    // scale (2, -2), and leaves the flag true again.
    FlipSymbol(&db, {90, 0}, horizontally, group);
    EXPECT_TRUE(Runs(group.GroupList()[0].Line(), {80, 100}, {40, 100}));
    TGObject instance = MakeSymbol(&db, {}, false);
    FlipSymbol(&db, {90, 0}, horizontally, instance);
    EXPECT_EQ(TGPoint(instance.SymHScale(), instance.SymVScale()), TGPoint(2, -2));
    EXPECT_TRUE(horizontally);

    TGObject label;
    CreateTextObject(u"D1"_qs, 12, false, false, 0, {5, 7}, label);
    CurrentSymbol().SymList().Append(&library, label);
    GetSymbol(&db, group, {100, 100});
    // The size of texts follows the scale as well: 12 * 2 = 24.
    EXPECT_EQ(group.GroupList()[1].TextData()->TextSize(), 24);
}

// On an open path, a number of objects is spread from end to end, with number - 1 steps. On a
// closed one there are as many steps as objects, as the end is the start again.
TEST_F(Placing, PointsLieWhereTheirShareOfTheWayEnds)
{
    // The corner at (200, 0) is there twice, so one leg has no length. The whole way is 350, and
    // its half, 175, lies on the first leg.
    const TGObject bend = PolyShape({{0, 0}, {200, 0}, {200, 0}, {200, 150}});
    // The sides are 40, 30 and 50, together 120. At 80, the way is 10 units into the last side,
    // which is (32, 24); 120 would be the start again and is left out.
    const TGObject triangle = PolyShape({{0, 0}, {40, 0}, {40, 30}, {0, 0}});
    // An outer square of 400 and a hole of 240, joined by a line there and back that doesn't count
    // as way. Four objects are 160 apart: the third at 320 is 20 units up the left side, the
    // fourth at 480 is 80 units into the hole's outline.
    const TGObject region = PolyShape({{0, 0},
                                       {100, 0},
                                       {100, 100},
                                       {0, 100},
                                       {0, 0},
                                       {20, 20},
                                       {20, 80},
                                       {80, 80},
                                       {80, 20},
                                       {20, 20},
                                       {0, 0}});
    // Filled, but still an open path: two objects lie at the two ends of the curve, and the
    // straight edges of the filled area are not part of the way.
    TGObject filledBow = ArcShape({-50, -20, 50, 20}, 270, 180);
    filledBow.SetFillPattern(kBlackPat());
    const double radius = 180 / kPi; // with this radius, a degree is one unit long
    const struct
    {
        TGObject path;
        ObjsOnPathOptions options;
        std::vector<TGPoint> points;
    } cases[] = {
        {bend, {.number = 3}, {{0, 0}, {175, 0}, {200, 150}}},
        {bend, {.number = 1}, {{0, 0}}},
        {bend, {.number = 2, .offsetKind = PathOffset::beside, .offset = 5}, {{0, -5}, {205, 150}}},
        {bend, {.placement = kApart, .distance = 90}, {{0, 0}, {90, 0}, {180, 0}, {200, 70}}},
        {bend, {.placement = kApart, .distance = 175}, {{0, 0}, {175, 0}, {200, 150}}},
        {LineShape({}, {0.3, 0}), {.placement = kApart, .distance = 0.1}, {{}, {0.1, 0}, {0.2, 0}, {0.3, 0}}},
        {triangle, {.placement = kApart, .distance = 40}, {{0, 0}, {40, 0}, {32, 24}}},
        {triangle, {.number = 3}, {{0, 0}, {40, 0}, {32, 24}}},
        {filledBow, {.number = 2}, {{-50, 0}, {50, 0}}},
        {region, {.number = 4}, {{0, 0}, {100, 60}, {0, 80}, {40, 80}}},
        {ArcShape({}, 10, 90, -180), {.number = 3}, {{10, 0}, {0, -10}, {-10, 0}}},
        {ArcShape({}, radius, 90, 350),
         {.placement = kApart, .distance = 90},
         {Polar(radius, 0), Polar(radius, 90), Polar(radius, 180), Polar(radius, 270)}},
        {ArcShape({}, radius, 90, 90), {.placement = kApart, .distance = 90}, {{radius, 0}, {0, radius}}},
    };
    for (const Pose& pose : kPoses)
        for (const auto& [path, options, points] : cases) {
            Scene scene({pose.angle, pose.shift}, {path});
            ASSERT_TRUE(Place(scene, options));
            const std::vector<TGObject> placed = Placed(scene);
            // Stops here on a wrong number, as the loop below reads one placed object for each
            // expected point.
            ASSERT_EQ(placed.size(), points.size()) << pose;
            for (size_t i = 0; i < points.size(); ++i)
                EXPECT_TRUE(LiesAt(placed[i].DataPoint(), pose(points[i]), 1e-6)) << pose;
            EXPECT_EQ(scene.db.CountSelected(), 1u);
            EXPECT_TRUE(scene.UndoRestores());
        }
}

TEST_F(Placing, OnACircleNothingLiesOnTheFirst)
{
    // The circumference is 360, so a fifth object at 360 would cover the first.
    Scene circle({}, {CircleShape({}, 180 / kPi)});
    Place(circle, {.placement = kApart, .distance = 90});
    EXPECT_EQ(Placed(circle).size(), 4u);
}

TEST_F(Placing, SymbolsTurnWithThePath)
{
    TGUserDefaults::SetScaleSymbols(false);
    Scene circle({}, {CircleShape({}, 50)});
    // The circle begins at its rightmost point and runs clockwise. There the path leads down, so
    // the symbol's line does too; the fourth symbol sits at the top, where it leads right.
    Place(circle, {.source = PathSource::symbol, .number = 4, .turn = true});
    EXPECT_TRUE(Runs(Placed(circle)[0].GroupList()[0].Line(), {50, 0}, {50, 20}));
    EXPECT_TRUE(Runs(Placed(circle)[3].GroupList()[0].Line(), {0, -50}, {20, -50}));

    // From here on the symbols are placed as instances, which have an angle of their own to
    // compare.
    TGUserDefaults::SetSymAsGroup(false);
    // The first and last points are doubled, and a leg without length has no direction. The angles
    // must come from the real legs: down for the first symbol, and left for the corner, which
    // takes the leg that begins there, and for the end.
    Scene bend({}, {PolyShape({{0, 0}, {0, 0}, {0, 100}, {-100, 100}, {-100, 100}})});
    Place(bend, {.source = PathSource::symbol, .number = 3, .turn = true});
    const double angles[] = {kPi / 2, kPi, kPi};
    for (size_t i = 0; i < 3; ++i)
        EXPECT_NEAR(Placed(bend)[i].SymbolAngle(), angles[i], 1e-9);
    // Three instances share one definition, which is added once.
    EXPECT_EQ(bend.db.SymbolList().size(), 1u);

    constexpr int kSteps = 30;
    // A length that has no exact binary value, so sums along the stairs pick up rounding errors. A
    // symbol that is meant for a corner may come out a trace before it and must still take the
    // direction of the next leg.
    constexpr double kCentimetre = 720 / 25.4;
    std::vector<TGPoint> corners = {{0, 0}};
    for (int step = 0; step < kSteps; ++step)
        corners.push_back(corners.back() + (step % 2 ? TGPoint(-kCentimetre, 0) : TGPoint(0, kCentimetre)));
    Scene stairs({}, {PolyShape(corners)});
    Place(stairs, {.source = PathSource::symbol, .number = kSteps + 1, .turn = true});
    // One symbol falls on each corner. The last is not checked, as no leg begins there.
    for (size_t i = 0; i < kSteps; ++i)
        EXPECT_NEAR(Placed(stairs)[i].SymbolAngle(), i % 2 ? kPi : kPi / 2, 1e-9) << i;
}

TEST_F(Placing, TheClipboardIsCentredAndItsWidthCanWidenTheSteps)
{
    Scene source({}, {BoxShape(T::rect, {500, 500, 528, 510})});
    source.db.SelectAll();
    ASSERT_TRUE(Copy(&source.db));
    Scene scene({}, {LineShape({0, 0}, {150, 0})});
    // With the width added, a step is 72 + 28 = 100, so boxes are centred at 0 and 100, and 200 is
    // beyond the line's end.
    Place(scene, {.source = PathSource::clipboard, .placement = kApart, .distance = 72, .addWidth = true});
    EXPECT_TRUE(SameShapes(Placed(scene),
                           {BoxShape(T::rect, {-14, -5, 14, 5}), BoxShape(T::rect, {86, -5, 114, 5})}));
}

TEST_F(Placing, LettersFromTheClipboardLieOnThePath)
{
    QGuiApplication::clipboard()->setText("Tram");
    Scene scene({}, {LineShape({0, 0}, {400, 0})});
    scene.db.SetViewRect({0, 0, 800, 600});
    Place(scene, {.source = PathSource::clipboard, .number = 2});
    const TGRect first = Placed(scene)[0].Bounds(), second = Placed(scene)[1].Bounds();
    EXPECT_TRUE(LiesAt(first.MidPt(), {0, 0}, 1e-6) && LiesAt(second.MidPt(), {400, 0}, 1e-6));
    // The text has to have a box of about its own width, not one that is as wide as the view.
    EXPECT_LT(first.Width(), 100);
}

TEST_F(Placing, ADimensionFromTheClipboardHasTheScaleOfThePath)
{
    TGObject dimension = LineShape({0, 0}, {72, 0}, T::dimLine);
    dimension.SetUnits(-kInches);
    dimension.SetDimText("^1^");
    Scene source({}, {dimension});
    source.db.SelectAll();
    ASSERT_TRUE(Copy(&source.db));
    Scene scene({}, {LineShape({0, 0}, {150, 0})});
    scene.db.SetEffectiveScale(20);
    Place(scene, {.source = PathSource::clipboard, .number = 1});
    // 72 units are one inch on paper. At a scale of 20 that stands for 20 inches, so the text is
    // worked out again for the drawing it is placed in.
    EXPECT_EQ(Placed(scene)[0].DimText(), "^20^");
}

TEST_F(Placing, WhatCannotBePlacedLeavesTheDrawingAsItWas)
{
    SetCurrentSymbol(nullptr, TGObject());
    const TGObject line = LineShape({0, 0}, {150, 0});
    // No current symbol, no objects, no distance, a distance that would ask for 150 / 1e-12 =
    // 1.5e14 objects, a path without length, and an object that is no path. In each case the call
    // has to refuse before it changes the drawing or the selection.
    const std::pair<TGObject, ObjsOnPathOptions> cases[] = {
        {line, {.source = PathSource::symbol}},       {line, {.number = 0}},
        {line, {.placement = kApart, .distance = 0}}, {line, {.placement = kApart, .distance = 1e-12}},
        {LineShape({}, {}), {.placement = kApart}},   {TGObject(T::point), {}},
    };
    for (const auto& [path, options] : cases) {
        Scene scene({}, {path});
        scene.db.SelectAll();
        EXPECT_FALSE(Place(scene, options));
        EXPECT_TRUE(scene.Unchanged());
        EXPECT_EQ(scene.db.CountSelected(), 1u);
    }
}

// The angle is corrected in place, so the loop works on copies. From 0.1 to 6.2 the drag has
// passed the start backwards, and a full turn comes off: about -0.083. From 6.0 to 0.2 it has gone
// past a full turn, and the sweep becomes about -6.083, nearly a whole turn the other way. From 1
// to 2 nothing changes.
TEST(DraggingAnArc, TheSweepGoesOnWithoutAJump)
{
    for (auto [previous, angle, expected] :
         {std::array{0.1, 6.2, 6.2 - 2 * kPi}, {6.0, 0.2, 0.2 - 2 * kPi}, {1, 2, 2}}) {
        CalcArcAngle(previous, angle);
        EXPECT_NEAR(angle, expected, 1e-12);
    }
}
