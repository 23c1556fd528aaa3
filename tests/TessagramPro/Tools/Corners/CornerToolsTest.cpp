/*
 * Clicks pairs of lines with the fillet and chamfer tools and checks the corner that is drawn and
 * what is cut from the lines. The sizes and modes are global variables: the fixture sets them
 * before each test, a test changes them before it plays a gesture, and the destructor resets them.
 * Simple cases go through ExpectOfAll with a scene, a gesture and a result. Others fill the
 * drawing with Given, choose a tool, run the player and then look at Objects, often with an Undo
 * before the next round.
 */
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Corners/CornerSettings.h"
#include "TessagramPro/Tools/Offsets/DoubleLine.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/Operations/Attach.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QLabel>

using T = TGObjectType;

namespace {

// The two lines meet at (200, 200). Most tests cut this corner by 20, which leaves the ends at
// (180, 200) and (200, 180).
const TGObject kLevel = LineShape({100, 200}, {200, 200}), kUpright = LineShape({200, 200}, {200, 100});
// The first point is repeated at the end, which closes the outline.
const TGObject kPlate = PolyShape({{100, 100}, {300, 100}, {300, 200}, {100, 200}, {100, 100}});

class CornerTools : public ProceduralScenario
{
protected:
    // Both tools are chosen before the sizes are set, because their first use would overwrite
    // them. The scale of 1 makes a typed or stored size equal to the size on paper.
    CornerTools()
    {
        db->SetEffectiveScale(1);
        Choose(fwChamferToolID); // the first use sets sizes in the drawing's units
        Choose(fwFilletToolID);
        gFillet2DSettings = {};
        gFillet2DSettings.TheRadius = 20;
        // In mode 0 a fillet takes TheRadius as it is set. In mode 1 a third click or a typed
        // number gives the radius.
        gFillet2DTMode.SetMode(0);
        gChamfer2DSettings = {};
        gChamfer2DSettings.Length1 = 20;
        gChamfer2DSettings.Length2 = 40;
    }
    // The settings outlive the fixture, so without this a changed radius or mode would reach the
    // tests that run later.
    ~CornerTools() override
    {
        gFillet2DSettings = {};
        gFillet2DTMode.SetMode(0);
        gChamfer2DSettings = {};
    }

    void ClickingAll(const std::vector<TGPoint>& points)
    {
        for (const TGPoint& point : points)
            Clicking(point);
    }
};

TEST_F(CornerTools, RoundTheCornerOfEachPair)
{
    // The arc starts at its rightmost point (200, 180) and turns 90 clockwise to (180, 200),
    // exactly where the shortened lines end.
    const TGObject rounded = ArcShape({180, 180}, 20, 90, 90);
    const TGObject shortLevel = LineShape({100, 200}, {180, 200}),
                   shortUpright = LineShape({200, 180}, {200, 100});
    const TGObject circle = CircleShape({400, 200}, 60), beside = CircleShape({500, 200}, 60);
    TGObject rounding = BoxShape(T::rrect, {100, 100, 300, 200});
    rounding.SetOvalRad(60);
    // Single lines are shortened, while closed shapes stay whole and only get the arc beside them.
    // For the line under the circle, the centre of the fillet is 20 above the line and 60 + 20
    // from the centre of the circle, so it lies √(80² - 40²) = 69.28 to the right. Between the two
    // circles it is 50 from either in x, hence √(80² - 50²) = 62.45 above their centres.
    struct
    {
        Shapes scene;
        std::vector<TGPoint> clicks;
        Shapes result;
    } const rows[] = {
        {{kLevel, kUpright}, {{150, 200}, {200, 150}}, {shortLevel, shortUpright, rounded}},
        {{kPlate}, {{250, 200}, {300, 150}}, {kPlate, ArcShape({280, 180}, 20, 90, 90)}},
        // The line touches the circle from below at (400, 260), so there is room for a fillet on either side.
        {{LineShape({400, 260}, {600, 260}), circle},
         {{590, 260}, {450, 233}},
         {LineShape({469.2820323, 260}, {600, 260}), circle, ArcShape({469.28203, 240}, 20, 180, 120)}},
        {{circle, beside},
         {{400, 140}, {500, 140}},
         {circle, beside, ArcShape({450, 137.55}, 20, 141.32, 77.36)}},
        // Beside a plate, at the height of its upper side.
        {{BoxShape(T::rect, {100, 100, 260, 300}), LineShape({300, 100}, {400, 100})},
         {{260, 250}, {350, 100}},
         {BoxShape(T::rect, {100, 100, 260, 300}), LineShape({280, 100}, {400, 100}),
          ArcShape({280, 120}, 20, 270, 90)}},
        {{BoxShape(T::rect, {100, 100, 200, 300}), BoxShape(T::rect, {200, 200, 400, 300})},
         {{200, 150}, {300, 200}},
         {BoxShape(T::rect, {100, 100, 200, 300}), BoxShape(T::rect, {200, 200, 400, 300}),
          ArcShape({220, 180}, 20, 180, 90)}},
        // The rounded corner is clicked from behind.
        {{rounding, LineShape({290, 160}, {290, 400})},
         {{291.2, 108.8}, {290, 300}},
         {rounding, LineShape({290, 200.0177746}, {290, 400}), ArcShape({310, 200}, 20, 270, 36.87)}},
        // The fillet doesn't fit.
        {{LineShape({190, 200}, {200, 200}), kUpright},
         {{195, 200}, {200, 150}},
         {LineShape({190, 200}, {200, 200}), kUpright}},
    };
    for (const auto& row : rows) {
        // The number in a failure message is the index of the row.
        SCOPED_TRACE(&row - rows);
        ExpectOfAll(
            row.scene, fwFilletToolID, [&] { ClickingAll(row.clicks); }, row.result);
    }
}

TEST_F(CornerTools, TheSecondCornerOfARoundOrPointedEndUsesUpTheLineBetweenThem)
{
    // Except at 0, the corners have no whole coordinates, so what is left of the line between them
    // may be a tiny length instead of exactly zero.
    for (const double angle : {0.0, 0.3, 2.0, 4.1}) {
        const Pose at{angle, {400, 300}};
        const auto line = [&](TGPoint from, TGPoint to) { return LineShape(at(from), at(to)); };
        // The short side is 40 long, and each corner takes 20 of it.
        const Shapes wall{line({0, 0}, {100, 0}), line({100, 0}, {100, 40}), line({0, 40}, {100, 40})};
        for (const TGToolID& tool : {fwFilletToolID, fwChamferToolID}) {
            db->Clear();
            Given(wall);
            Choose(tool);
            // The first corner uses up the short side from 0 to 20, so the last click, at 30,
            // still finds the rest of it.
            ClickingAll({at({50, 0}), at({100, 10}), at({50, 40}), at({100, 30})});
            player->Run();
            const Shapes objects = Objects();
            // Left are the two long sides and the two corners; the short side is gone.
            ASSERT_EQ(objects.size(), 4u) << angle;
            EXPECT_TRUE(SameShape(objects[0], line({0, 0}, {80, 0})));
            EXPECT_TRUE(SameShape(objects[1], line({0, 40}, {80, 40})));
            // Each corner is an undo step of its own, so this takes back only the second one and
            // brings back the rest of the short side.
            Undo();
            EXPECT_EQ(Objects().size(), 4u) << "three sides and the first corner";
        }
    }
}

TEST_F(CornerTools, TheSecondLineMayHaveLainOutsideTheWindow)
{
    const TGPoint scrolled(1000, 0);
    Given({LineShape({100, 200}, {1300, 200}), LineShape({1300, 200}, {1300, 100})});
    Choose(fwFilletToolID);
    // The view is scrolled between the two clicks, as a queued step. The tool must therefore
    // remember the first line by its place in the drawing and not in the window.
    Clicking({150, 200}).Do([&] { window->showView(scrolled, 1); });
    // After scrolling by 1000, the point (1300, 150) of the drawing is found at (300, 150).
    Clicking(TGPoint(1300, 150) - scrolled).Run();
    EXPECT_EQ(Objects().size(), 3u);
}

TEST_F(CornerTools, LeaveArrowheadsAtTheOuterEndsAlone)
{
    TGUserDefaults::SetFilletInteractive(false);
    Shapes arrows{kLevel, kUpright};
    // Both lines get arrowheads at both ends, also at the corner, where they must vanish when the
    // lines are cut.
    for (TGObject& line : arrows) {
        line.SetArrowAtStart(true);
        line.SetArrowAtEnd(true);
    }
    for (const TGToolID& tool : {fwFilletToolID, fwChamferToolID, filletToolID, chamferToolID}) {
        SCOPED_TRACE(TGPickboard::GetToolByToolID(tool)->ToolName().toStdString());
        db->Clear();
        Given(arrows);
        Choose(tool);
        ClickingAll({{150, 200}, {200, 150}});
        player->Run();
        ASSERT_EQ(Objects().size(), 3u);
        for (const TGObject& object : Objects()) {
            // An arc has no line to ask for, so it gets an empty one, whose ends match neither
            // outer end. The bevel is a line but doesn't reach them either, so no arrowheads are
            // expected on either kind of corner.
            const TGLine line = object.ObjectType() == T::line ? object.Line() : TGLine();
            EXPECT_EQ(object.ArrowAtStart(), line.p1 == kLevel.Line().p1);
            EXPECT_EQ(object.ArrowAtEnd(), line.p2 == kUpright.Line().p2);
        }
    }
}

TEST_F(CornerTools, AFilletLeavesLinkedLinesWhole)
{
    TGUserDefaults::SetFilletInteractive(false);
    // The trim option is a user preference and not part of the fixture, so it is put back at the
    // end.
    const int usual = TGUserDefaults::FilletTrimOption();
    // The double line lies 10 to either side of kLevel. Its upper half is at y = 190, the same
    // height as the line of the area below, so one click position serves for both.
    const TGObject duct = DoubleLine{kOffsetCentered, 20}.Linked(kLevel);
    Given({LineShape({100, 190}, {200, 190}), ArcShape({100, 240}, 50, 180, 180)});
    db->SelectAll();
    AttachSelected(db, true);
    const TGObject area = Objects().at(0);
    area.GroupList()[0].SetFillPattern(kBlackPat());
    for (const TGObject& linked : {duct, area})
        for (const int trimOption : {1, 2}) {
            TGUserDefaults::SetFilletTrimOption(trimOption);
            db->Clear();
            Given({linked, kUpright});
            Choose(filletToolID);
            ClickingAll({{150, 190}, {200, 150}});
            player->Run();
            EXPECT_TRUE(SameShapes(LiveObjects(Objects()[0].GroupList()), LiveObjects(linked.GroupList())));
            // The lone line is still cut; only the members of the linked group are left as they
            // were.
            EXPECT_FALSE(SameShape(Objects()[1], kUpright));
        }
    TGUserDefaults::SetFilletTrimOption(usual);
}

TEST_F(CornerTools, WhatIsDrawnAtAFilledShapeIsOnlyABlackLine)
{
    // If the corner were cut out of the shape, the bevel would become part of its outline, and
    // there would be no separate line to look at.
    gChamfer2DSettings.TrimItems = false;
    TGUserDefaults::SetFilletInteractive(false);
    TGObject room = BoxShape(T::rect, {100, 100, 300, 200}),
             bay = PolyShape({{100, 100}, {300, 100}, {300, 200}});
    // The shapes have everything that a new line must not take over. With their missing pen, the
    // line would not even be visible.
    for (TGObject* shape : {&room, &bay}) {
        shape->SetLiveArea(TGSharedResource<TGLiveArea>(TGLiveArea()));
        shape->SetShadow(TGSharedResource<TGShadow>(TGShadow()));
        shape->SetFillPattern(kBlackPat());
        shape->SetPenPattern(kNonePat());
    }
    const auto corner = [&] { ClickingAll({{150, 100}, {300, 150}}); };
    // The drag starts near the open end of bay at (300, 200).
    const auto onwards = [&] { Dragging({300, 195}, {250, 250}); };
    struct
    {
        TGToolID tool;
        TGObject shape;
        std::function<void()> gesture;
    } const rows[] = {{fwFilletToolID, room, corner},
                      {filletToolID, room, corner},
                      {fwChamferToolID, room, corner},
                      {fwExtensionArcToolID, bay, onwards},
                      {fwJoggleToolID, bay, onwards}};
    for (const auto& row : rows) {
        SCOPED_TRACE(&row - rows);
        db->Clear();
        Given({row.shape});
        Choose(row.tool);
        row.gesture();
        player->Run();
        const Shapes objects = Objects();
        ASSERT_GT(objects.size(), 1u);
        for (const TGObject& object : objects) {
            // The type tells the shape from what was added, as the tools add only arcs and lines.
            const bool isShape = object.WhatObjInSet(T::rect, T::poly);
            EXPECT_EQ(bool(object.LiveArea()), isShape);
            EXPECT_EQ(bool(object.Shadow()), isShape);
            EXPECT_EQ(bool(object.FillPattern()), isShape);
            EXPECT_EQ(bool(object.PenPattern()), !isShape);
        }
    }
}

TEST_F(CornerTools, TheRadiusFollowsThePointerOrIsTyped)
{
    gFillet2DTMode.SetMode(1);
    const Shapes scene{kLevel, kUpright};
    // Builds the expected scene for any radius: both lines lose that length at (200, 200), and the
    // arc touches their new ends.
    const auto rounded = [](double radius) {
        return Shapes{LineShape({100, 200}, {200 - radius, 200}), LineShape({200, 200 - radius}, {200, 100}),
                      ArcShape({200 - radius, 200 - radius}, radius, 90, 90)};
    };
    ExpectOfAll(
        scene, fwFilletToolID,
        [&] {
            // The third click is 40 from the corner in x and 5 in y, and the larger distance
            // becomes the radius.
            Clicking({150, 200}), Clicking({200, 150}), Clicking({160, 195});
        },
        rounded(40));
    ExpectOfAll(
        scene, fwFilletToolID,
        [&] {
            // The typed 1 means a centimetre, or 28.35 points, and takes precedence over the
            // pointer, which stands at 40.
            Clicking({150, 200}), Clicking({200, 150}), player->Move(At({160, 195})), Typing({"1"});
        },
        rounded(72 / 2.54));
    ExpectOfAll(
        scene, fwFilletToolID,
        [&] {
            Clicking({150, 200}), Clicking({200, 150}), Tapping(Qt::Key_Escape);
        },
        scene);
    // Beyond the end of the shorter side, the radius stays as large as that side.
    ExpectOfAll({kPlate}, fwFilletToolID,
                [&] {
                    Clicking({250, 200}), Clicking({300, 150}), Clicking({150, 190});
                },
                {kPlate, ArcShape({200, 100}, 100, 90, 90)});
    // If the sides don't meet, there is no radius to set, and the next click starts a new pair.
    ExpectOfAll({kPlate}, fwFilletToolID,
                [&] {
                    ClickingAll({{250, 200}, {250, 100}, {250, 200}, {300, 150}, {260, 190}});
                },
                {kPlate, ArcShape({260, 160}, 40, 90, 90)});
}

TEST_F(CornerTools, OnlyATapOnShiftAloneChangesTheMode)
{
    constexpr double kQuick = 0.05;
    const TGPoint place(160, 195);
    Given({kLevel, kUpright});
    Choose(fwFilletToolID);
    gFillet2DTMode.SetMode(1);
    // Shift goes down before the click and comes up after it. All pauses are as short as in a real
    // tap, so only the click in between tells the two apart.
    Clicking({150, 200}), Clicking({200, 150}), player->Move(At(place)).KeyDown(Qt::Key_Shift);
    player->After(kQuick).Press(At(place)).After(kQuick).Release(At(place)).After(kQuick);
    player->KeyUp(Qt::Key_Shift).Run();
    Move({400, 300});
    EXPECT_EQ(Objects().size(), 3);
    EXPECT_EQ(gFillet2DTMode.TheMode(), 1) << "Shift was for the click";
    // These events go to a label in the same window and not to the drawing, so the tool must also
    // notice clicks that it doesn't receive itself.
    EventPlayer sidebar(*window->findChild<QLabel*>());
    sidebar.KeyDown(Qt::Key_Shift).After(kQuick).Press({}).After(kQuick).Release({}).After(kQuick);
    sidebar.KeyUp(Qt::Key_Shift).Run();
    Move({410, 300});
    EXPECT_EQ(gFillet2DTMode.TheMode(), 1) << "and here for a click elsewhere";
    // Nothing happens between down and up this time, so the mode changes from 1 to 0.
    player->KeyDown(Qt::Key_Shift).After(kQuick).KeyUp(Qt::Key_Shift).Run();
    Move({400, 300});
    EXPECT_EQ(gFillet2DTMode.TheMode(), 0);
}

TEST_F(CornerTools, BevelCorners)
{
    // By angle, a length of 20 on the first side gives 20 on the other as well. By two lengths,
    // the side clicked first gets 20 and the second 40, which puts the cut of the plate at (120,
    // 100) and (100, 140). In the outline with a hole, the corner occurs three times, and the way
    // to the hole and back must move to the new point (100, 120) too.
    struct
    {
        bool byAngle, trims;
        Shapes scene;
        std::vector<TGPoint> clicks;
        Shapes result;
    } const rows[] = {
        {true,
         true,
         {kLevel, kUpright},
         {{150, 200}, {200, 150}},
         {LineShape({100, 200}, {180, 200}), LineShape({200, 180}, {200, 100}),
          LineShape({180, 200}, {200, 180})}},
        {false,
         true,
         {kPlate},
         {{150, 100}, {100, 150}},
         {PolyShape({{120, 100}, {300, 100}, {300, 200}, {100, 200}, {100, 140}, {120, 100}})}},
        {false, false, {kPlate}, {{150, 100}, {100, 150}}, {kPlate, LineShape({120, 100}, {100, 140})}},
        // At the corner from which the outline runs to the hole.
        {true,
         true,
         {PolyShape({{100, 100},
                     {300, 100},
                     {300, 200},
                     {100, 200},
                     {100, 100},
                     {150, 140},
                     {150, 160},
                     {180, 160},
                     {180, 140},
                     {150, 140},
                     {100, 100}})},
         {{250, 100}, {100, 180}},
         {PolyShape({{100, 120},
                     {120, 100},
                     {300, 100},
                     {300, 200},
                     {100, 200},
                     {100, 120},
                     {150, 140},
                     {150, 160},
                     {180, 160},
                     {180, 140},
                     {150, 140},
                     {100, 120}})}},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(&row - rows);
        // Both switches must be set before the gesture is played, since the tool reads them from
        // the global settings.
        gChamfer2DSettings.LgtAndAng = row.byAngle;
        gChamfer2DSettings.TrimItems = row.trims;
        ExpectOfAll(
            row.scene, fwChamferToolID, [&] { ClickingAll(row.clicks); }, row.result);
    }
}

TEST_F(CornerTools, LinesThatAreNotCutMayBeShorterThanTheCorner)
{
    gFillet2DSettings.TrimItems = gChamfer2DSettings.TrimItems = false;
    // The stub is only 10 long and the corner needs 20. With trimming on, the same pair is left
    // without a fillet; here the corner simply starts beyond the end of the stub.
    const TGObject stub = LineShape({190, 200}, {200, 200});
    for (const auto& [tool, corner] : {std::pair(fwFilletToolID, ArcShape({180, 180}, 20, 90, 90)),
                                       {fwChamferToolID, LineShape({180, 200}, {200, 180})}})
        ExpectOfAll({stub, kUpright}, tool,
                    [&] {
                        ClickingAll({{195, 200}, {200, 150}});
                    },
                    {stub, kUpright, corner});
}

TEST_F(CornerTools, AStrokeAcrossTwoLinesStandsForAClickOnEach)
{
    const auto stroke = [this] {
        // The way to (200, 190) crosses the level line at x = 192.5 and ends on the upright one,
        // so the level line counts as clicked first.
        Pressing({170, 230}).After(0.3).Move(At({170, 230})).Move(At({200, 190}));
        Releasing({230, 170});
    };
    // Both lines run 5 past the corner. These ends must go as well, so the results are the same as
    // for lines that just meet.
    const Shapes scene{LineShape({100, 200}, {205, 200}), LineShape({200, 205}, {200, 100})};
    const Shapes cut{LineShape({100, 200}, {180, 200}), LineShape({200, 180}, {200, 100})};
    Shapes rounded = cut, beveled = cut;
    rounded.push_back(ArcShape({180, 180}, 20, 90, 90));
    beveled.push_back(LineShape({180, 200}, {200, 180}));
    ExpectOfAll(scene, fwFilletToolID, stroke, rounded);
    ExpectOfAll(scene, fwChamferToolID, stroke, beveled);
}

TEST_F(CornerTools, AltClickTakesTheRadiusOfACircle)
{
    Given({CircleShape({300, 200}, 10), BoxShape(T::oval, {100, 100, 200, 150})});
    // At scale 4, the circle of radius 10 on paper stands for a real radius of 40, and both values
    // are set.
    db->SetEffectiveScale(4);
    const quint64 before = UndoPlace();
    Choose(fwFilletToolID);
    FindToolCard(fwFilletToolID)->mode->SetMode(1);
    // The second place is on an oval, which has no single radius, so the values from the circle
    // must still be there.
    for (const TGPoint& place : {TGPoint(310, 200), TGPoint(150, 100)}) {
        player->KeyDown(Qt::Key_Alt);
        Clicking(place);
        player->KeyUp(Qt::Key_Alt).Run();
        EXPECT_NEAR(gFillet2DSettings.TheRadius, 40, 1e-9);
        EXPECT_NEAR(gFillet2DSettings.OnPRadius, 10, 1e-9);
        EXPECT_EQ(FindToolCard(fwFilletToolID)->mode->TheMode(), 0) << "who takes a radius means it";
    }
    // Taking over a radius changes only the settings and leaves no undo step.
    EXPECT_EQ(UndoPlace(), before);
}

TEST_F(CornerTools, AltShowsNothingOfWhatAPlainClickWouldDo)
{
    Given({kLevel});
    for (const TGToolID& tool : {fwFilletToolID, fwExtensionArcToolID}) {
        Choose(tool);
        const auto highlightsTheLine = [&] {
            // The part that is compared lies at the far end of the line, so what is drawn near the
            // pointer itself can't be taken for a highlight.
            const QRect end(At({105, 195}).toPoint(), QSize(20, 10));
            // The pointer first goes away from the line, which gives the plain picture to compare
            // with.
            Move({150, 300});
            const QImage plain = Seen().copy(end);
            Move({180, 200});
            return Seen().copy(end) != plain;
        };
        EXPECT_TRUE(highlightsTheLine());
        Hold(Qt::Key_Alt);
        EXPECT_FALSE(highlightsTheLine());
        LetGo(Qt::Key_Alt);
    }
}

TEST_F(CornerTools, LeaveLockedLinesAlone)
{
    Given({kLevel, kUpright});
    // The object added last is kUpright, so one line of the pair is locked and the other is free.
    db->CurrentList().LastObject()->SetLocked(true);
    for (const TGToolID& tool : {fwFilletToolID, fwChamferToolID}) {
        Choose(tool);
        ClickingAll({{150, 200}, {200, 150}}), player->Run();
        // The corner is drawn all the same, and the free line is cut while the locked one keeps
        // its length.
        ASSERT_EQ(Objects().size(), 3);
        EXPECT_TRUE(std::ranges::any_of(Objects(), [](const TGObject& o) { return SameShape(o, kUpright); }));
        EXPECT_FALSE(std::ranges::any_of(Objects(), [](const TGObject& o) { return SameShape(o, kLevel); }));
        // This brings the free line back to its full length for the second tool.
        Undo();
    }
}

} // namespace
