/*
 * Plays clicks, drags and keystrokes to the tools that trim, break, cut and combine shapes, and
 * compares what then lies in the drawing with shapes worked out by hand. Many checks go through
 * Expect, which takes a scene, a tool, the input and the outcome. Where locking, undo, selection
 * or a remark matters, a test calls Given, Choose and Clicks itself, in that order. Given adds to
 * what is in the drawing, so a test that starts anew halfway calls db->Clear first. The tool
 * options are user defaults, which the fixture puts back when it is destroyed.
 */
#include "Harness/AlertAnswers.h"
#include "Tessagram/Tools/ToolScenario.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Text/CreateTextObject.h"

namespace {

using T = TGObjectType;

class CuttingTools : public ToolScenario
{
protected:
    // GoogleTest destroys the fixture after each test, also after a failed assertion, so an option
    // that was set halfway through doesn't reach the next test.
    ~CuttingTools() override
    {
        TGUserDefaults::SetTrimOptions(0);
        TGUserDefaults::SetFenceCutMode(0);
        TGUserDefaults::SetFenceCutCopyToClip(false);
    }

    // The two lines cross at (300, 200), where many of the expected cuts lie.
    const TGObject level = LineShape({100, 200}, {400, 200});
    const TGObject upright = LineShape({300, 100}, {300, 300});
};

TEST_F(CuttingTools, TrimKeepsTheClickedPart)
{
    // The first click, at 150, is left of the crossing at 300, so the stretch from 100 to 300
    // stays and the one up to 400 goes.
    const TGObject kept = LineShape({100, 200}, {300, 200});
    Expect({level, upright}, trimExtendLineToolID, {{150, 200}, {300, 130}}, {kept, upright});
    // The same clicks lengthen a line that ends at 200, short of the upright at 300: trimming and
    // extending differ just in where the line ended before.
    Expect({upright, LineShape({100, 200}, {200, 200})}, trimExtendLineToolID, {{150, 200}, {300, 130}},
           {kept, upright});
    // The click is 64 left of the centre and 48 above it, which is 80 away and so on the arc. The
    // upright meets the arc at its top, (300, 120), and of the sweep of 180 degrees the left 90
    // remain.
    Expect({ArcShape({300, 200}, 80, 270, 180), upright}, trimExtendArcToolID, {{236, 152}, {300, 150}},
           {ArcShape({300, 200}, 80, 270, 90), upright});
    // Parallel lines never meet, however far they are extended, so the scene must come back
    // unchanged and the remark tells why.
    const Shapes parallel = {level, LineShape({100, 250}, {400, 250})};
    Expect(parallel, trimExtendLineToolID, {{150, 200}, {150, 250}}, parallel);
    EXPECT_EQ(RemarkOfLastPress(), "Click a line, a circle or a straight side that the line can meet");
    Expect(parallel, trimExtendLineToolID, {TGPoint(500, 400)}, parallel);

    // With option 1 the second line is trimmed too. It was clicked at 130, above the crossing at
    // 200, so its upper part stays. Both orders of the scene are tried, as the outcome must not
    // depend on which line lies on top.
    TGUserDefaults::SetTrimOptions(1);
    for (const Shapes& scene : {Shapes{level, upright}, Shapes{upright, level}})
        Expect(scene, trimExtendLineToolID, {{150, 200}, {300, 130}},
               {kept, LineShape({300, 100}, {300, 200})});
}

TEST_F(CuttingTools, ALockedLineIsTrimmedOnlyWithLeaveAndIsUnlocked)
{
    Given({level, upright});
    db->CurrentList()[0].SetLocked(true);
    Choose(trimExtendLineToolID);
    // The answers are used in turn: the first pair of clicks meets "Cancel" and changes nothing,
    // the second meets "OK", trims the line and leaves it unlocked.
    const AlertAnswers answers({"Cancel", "OK"});
    Clicks({{150, 200}, {300, 130}});
    EXPECT_TRUE(SameShapes(Objects(), {level, upright}));
    Clicks({{150, 200}, {300, 130}});
    EXPECT_TRUE(SameShape(Objects()[0], LineShape({100, 200}, {300, 200})));
    EXPECT_FALSE(Objects()[0].Locked());
}

TEST_F(CuttingTools, MultiTrimKeepsTheSwipedPartsWhereverTheBoundaryIsClicked)
{
    // The slanted lines cross the level one at 150 and at 300. The last line, at 500, is out of
    // the swipe's reach and must come back as it was.
    const Shapes scene = {LineShape({100, 100}, {200, 300}), level, LineShape({250, 100}, {350, 300}),
                          LineShape({500, 100}, {500, 300})};
    // Both swipes pass the slanted lines above the level one, so the upper parts stay. The second
    // swipe ends 2 above the level line, close to the boundary without crossing it.
    const TGPoint above(330, 130), beside(388, 198);
    // The boundary is clicked left of both crossings, between them and right of them. The place of
    // that click must not decide which part stays; the swipe does.
    for (const auto& [end, boundary] :
         {std::pair(above, TGPoint(110, 200)), std::pair(above, TGPoint(220, 200)),
          std::pair(beside, TGPoint(390, 200))}) {
        Expect(scene, multiTrimExtendToolID,
               [&] {
                   Drag({80, 130}, end);
                   Click(boundary);
               },
               {LineShape({100, 100}, {150, 200}), level, LineShape({250, 100}, {300, 200}), scene[3]});
    }
}

TEST_F(CuttingTools, MultiTrimSaysWhenNoLineMeetsTheBoundary)
{
    // At the circle the line runs at a height of about 160, while the circle begins at 380, so
    // even an extended line would miss it.
    const Shapes apart = {CircleShape({300, 390}, 10), LineShape({200, 150}, {400, 170})};
    Expect(
        apart, multiTrimExtendToolID,
        [&] {
            Drag({300, 130}, {300, 190});
            Click({300, 400});
        },
        apart);
    EXPECT_EQ(RemarkOfLastPress(), "Nothing changed: the lines already end there, or can't meet that object");
}

TEST_F(CuttingTools, MultiTrimTakesAMemberOfAGroupAsBoundaryAndPassesOverLockedLines)
{
    // The boundary is to be a line inside a group, so the two lines are grouped before the others
    // are added. The group then is object 0, and the lines follow as 1 and 2.
    Given({level, LineShape({100, 350}, {400, 350})});
    db->SelectAll();
    db->GroupSelected();
    const TGObject locked = LineShape({200, 100}, {200, 300});
    Given({upright, locked});
    // The swipe at 130 crosses this line at 200 as well as the upright at 300. Since it is locked
    // it must keep its full length, while the upright is trimmed.
    db->CurrentList().LastObject()->SetLocked(true);
    Choose(multiTrimExtendToolID);
    Drag({80, 130}, {330, 130});
    Click({130, 200});
    // The next line reads objects 1 and 2, so the test has to stop here if there are fewer.
    ASSERT_EQ(Objects().size(), 3u);
    EXPECT_TRUE(SameShapes({Objects()[1], Objects()[2]}, {LineShape({300, 100}, {300, 200}), locked}));
}

TEST_F(CuttingTools, ALineCutsAndABreakTakesOut)
{
    Expect({level}, cutWithLineID, {{200, 100}, {200, 300}},
           {LineShape({100, 200}, {200, 200}), LineShape({200, 200}, {400, 200})});
    // A cut at 500 passes beyond the end of the line at 400 and leaves it in one piece.
    Expect({level}, cutWithLineID, {{500, 100}, {500, 300}}, {level});
    Expect({level}, breakToolID, {{150, 200}, {330, 200}},
           {LineShape({100, 200}, {150, 200}), LineShape({330, 200}, {400, 200})});
    // Two clicks on one spot split the line without a gap, so both parts have an end at 150.
    Expect({level}, breakToolID, {{150, 200}, {150, 200}},
           {LineShape({100, 200}, {150, 200}), LineShape({150, 200}, {400, 200})});
    // Each click falls on a crossing, so two lines lie under it. The level one is the only line
    // under both clicks, and that is the one to break.
    const TGObject left = LineShape({200, 100}, {200, 300}), right = LineShape({300, 100}, {300, 300});
    Expect({level, left, right}, breakToolID, {{200, 200}, {300, 200}},
           {LineShape({100, 200}, {200, 200}), LineShape({300, 200}, {400, 200}), left, right});
    const TGObject above = LineShape({180, 200}, {300, 200}); // on a longer line
    // The second click is 20 past the end of the upper line at 300, and that line loses its end.
    // With a click 50 past it, as in the next check, the longer line below is broken instead.
    Expect({level, above}, breakToolID, {{260, 200}, {320, 200}}, {level, LineShape({180, 200}, {260, 200})});
    Expect({level, above}, breakToolID, {{260, 200}, {350, 200}},
           {LineShape({100, 200}, {260, 200}), LineShape({350, 200}, {400, 200}), above});
    const TGObject box = BoxShape(T::rect, {180, 200, 300, 300}); // has no end that it could lose
    Expect({level, box}, breakToolID, {{260, 200}, {320, 200}},
           {LineShape({100, 200}, {260, 200}), LineShape({320, 200}, {400, 200}), box});
    // With Alt pressed between the clicks the stretch from 150 to 220 is what stays, and the rest
    // of the outline goes.
    Expect({BoxShape(T::rect, {100, 100, 400, 300})}, breakToolID,
           [&] {
               Click({150, 100});
               Key(Qt::Key_Alt);
               Click({220, 100});
           },
           {LineShape({150, 100}, {220, 100})});
}

TEST_F(CuttingTools, ABreakShowsASecondGapInAColoredRoom)
{
    // The outline starts at (100, 180) and ends at (100, 220), so the left wall has a gap already
    // and the shape is open although it is filled.
    TGObject room = PolyShape({{100, 180}, {100, 100}, {400, 100}, {400, 300}, {100, 300}, {100, 220}});
    room.SetFillPattern(kBlackPat());
    Given({room});
    Choose(breakToolID);
    Click({400, 180});
    Move({400, 240});
    // The picture is taken before the second click, so it shows the preview and not a finished
    // break. The point at 140 lies outside the gap from 180 to 240, the one at 210 inside it.
    const QImage seen = Seen();
    const auto isMarked = [&](const TGPoint& point) {
        return seen.pixelColor(At(point).toPoint()).red() > 200;
    };
    EXPECT_TRUE(isMarked({400, 140}));
    EXPECT_FALSE(isMarked({400, 210}));
}

TEST_F(CuttingTools, ALineThatCutsNothingSaysWhy)
{
    TGObject group(T::grp);
    group.GroupList().Append(nullptr, BoxShape(T::rect, {400, 300, 500, 400}));
    Given({group, BoxShape(T::rect, {100, 300, 200, 400}), level});
    db->CurrentList()[1].SetLocked(true);
    Choose(cutWithLineID);
    // The cuts run from 280 to 420, below the level line at 200, so each meets just one box: the
    // grouped one at 450 or the locked one at 150.
    for (const auto& [h, remark] : {std::pair(450, "It belongs to a group. Ungroup that first"),
                                    {150, "The object is locked. Unlock it first"}}) {
        Clicks({{double(h), 280}, {double(h), 420}});
        EXPECT_EQ(RemarkOfLastPress(), remark);
    }
    Clicks({{550, 280}, {550, 420}});
    EXPECT_EQ(RemarkOfLastPress(), "The line crosses nothing");
    // A cut that succeeds has to clear the remark of the one before. It splits the level line,
    // which makes four objects of three.
    Clicks({{200, 180}, {200, 220}});
    EXPECT_EQ(RemarkOfLastPress(), "");
    EXPECT_EQ(Objects().size(), 4u);
}

TEST_F(CuttingTools, AreasAreClippedCombinedAndIntersected)
{
    const TGObject a = BoxShape(T::rect, {100, 100, 300, 300}), b = BoxShape(T::rect, {200, 100, 400, 300});
    // The first click is on the left side of a, the second on the right side of b, so neither
    // falls where both shapes lie. For clipping the order counts: the first shape cuts the second
    // and stays whole.
    const std::vector<TGPoint> aThenB = {{100, 150}, {400, 150}};
    Expect({a, b}, clipToolID, aThenB, {a, BoxShape(T::rect, {300, 100, 400, 300})});
    Expect({a, b}, combineToolID, aThenB, {BoxShape(T::rect, {100, 100, 400, 300})});
    Expect({a, b}, intersectToolID, aThenB, {BoxShape(T::rect, {200, 100, 300, 300})});

    // A gap of 0.005 counts as touching and leaves no seam, whereas the gap of 50 below keeps the
    // shapes apart.
    const TGObject aHairAway = BoxShape(T::rect, {300.005, 100, 400, 300});
    Expect({a, aHairAway}, combineToolID, aThenB, {BoxShape(T::rect, {100, 100, 400, 300})});

    const Shapes apart = {a, BoxShape(T::rect, {350, 100, 400, 300})};
    Expect(apart, combineToolID, aThenB, apart);
    // The centres are 90 apart both ways, about 127 in a straight line, which is more than the two
    // radii of 60 together.
    const Shapes circles = {CircleShape({200, 200}, 60),
                            CircleShape({290, 290}, 60)}; // only their boxes overlap
    for (const TGToolID& tool : {clipToolID, combineToolID, intersectToolID}) {
        Expect(circles, tool, {{200, 140}, {290, 350}}, circles);
        EXPECT_EQ(RemarkOfLastPress(), "The shapes do not overlap");
    }
    const Shapes withoutOutline = {a, BoxShape(T::point, {200, 200, 200, 200})};
    Expect(withoutOutline, combineToolID, {{100, 150}, {200, 200}}, withoutOutline);
}

TEST_F(CuttingTools, WhatComesOfAShapeLiesWhereThatLay)
{
    const TGObject shape = BoxShape(T::rect, {100, 100, 300, 300}),
                   cover = BoxShape(T::rect, {250, 200, 400, 400}),
                   corner = BoxShape(T::rect, {80, 80, 150, 150});
    const TGPoint onShape(200, 100), onCorner(100, 80);
    // Clipping wants the cutter first, so its clicks are in the other order; in all three rows it
    // is the lowest object that changes. The result must stay below the cover, at index 0, and not
    // move to the top.
    for (const auto& [tool, first, second] : {std::tuple(clipToolID, onCorner, onShape),
                                              {combineToolID, onShape, onCorner},
                                              {intersectToolID, onShape, onCorner}}) {
        db->Clear();
        Given({shape, cover, corner});
        Choose(tool);
        Clicks({first, second});
        const Shapes after = Objects();
        // Clipping keeps its cutter and so leaves three objects, while the other two tools make
        // one shape of two.
        ASSERT_EQ(after.size(), tool == clipToolID ? 3u : 2u);
        EXPECT_FALSE(SameShape(after[0], shape));
        EXPECT_TRUE(after[0].Selected());
        EXPECT_TRUE(SameShape(after[1], cover));
    }
}

TEST_F(CuttingTools, AShapeWhollyInsideAnotherCutsNothingAndTheStripSaysWhy)
{
    const TGObject lake = BoxShape(T::rect, {100, 100, 300, 300});
    const struct
    {
        TGObject cutter;
        TGPoint click;
        bool cutsNothing;
    } cases[] = {
        {CircleShape({200, 200}, 30), {200, 170}, true},
        {CircleShape({300, 200}, 30), {330, 200}, false},
        {BoxShape(T::rect, {100, 150, 200, 250}), {200, 200}, false}, // inside, but touches the outline
    };
    for (const auto& [cutter, click, cutsNothing] : cases) {
        SCOPED_TRACE(&cutter - &cases[0].cutter);
        const QString remark = cutsNothing ? kCutsNoHole : QString();
        db->Clear();
        Given({lake, cutter});
        const quint64 before = UndoPlace();
        Choose(clipToolID);
        Click(click);
        // The remark must be there while the pointer merely rests on the second shape, and must
        // still be there after the click.
        Move({150, 300});
        EXPECT_EQ(ToolRemark(), remark);
        Click({150, 300});
        EXPECT_EQ(ToolRemark(), remark);
        // Where nothing is cut there must be no step to undo either, or Undo would seem to do
        // nothing.
        EXPECT_EQ(UndoPlace() == before, cutsNothing);
        EXPECT_EQ(SameShapes(Objects(), {lake, cutter}), cutsNothing);
        EXPECT_EQ(Objects().size(), 2u);
        Key(Qt::Key_Escape);
    }
}

TEST_F(CuttingTools, TheStripSaysWhatBecomesOfACourtAndWhatIsTaken)
{
    const TGObject bar = BoxShape(T::rect, {100, 100, 300, 140}),
                   apart = BoxShape(T::rect, {400, 100, 500, 200});
    // A shape like a U, open at the top. The bar covers its opening, and together they enclose a
    // court from 130 to 270 across and 140 to 250 down.
    const TGObject wings = PolyShape({{100, 120},
                                      {130, 120},
                                      {130, 250},
                                      {270, 250},
                                      {270, 120},
                                      {300, 120},
                                      {300, 300},
                                      {100, 300},
                                      {100, 120}});
    TGObject group(T::grp);
    group.GroupList().Append(nullptr, BoxShape(T::rect, {400, 300, 500, 400}));
    Given(
        {bar, wings, apart, group, LineShape({50, 400}, {90, 400}), BoxShape(T::rect, {430, 120, 470, 160})});
    const struct
    {
        TGToolID tool;
        TGPoint first, second;
        // The drawing is not set up anew between the rows, so the one that really combines shapes
        // has to come last.
        QString remark;
    } kCases[] = {
        {intersectToolID, {200, 100}, {400, 150}, u"The shapes do not overlap"_qs},
        {clipToolID, {400, 150}, {430, 140}, u"Nothing would be left"_qs},
        {intersectToolID, {200, 100}, {400, 350}, u"It belongs to a group. Ungroup that first"_qs},
        {intersectToolID, {70, 400}, {}, u"Works on rectangles, ovals, polygons and curves"_qs},
        {combineToolID,
         {200, 100},
         {200, 300},
         u"The space between the shapes is filled: a shape can't have a hole"_qs},
    };
    for (const auto& [tool, first, second, remark] : kCases) {
        Choose(tool);
        Click(first);
        // A line is refused at the first click, which ends the entry; a second click would then
        // begin a new one.
        if (InEntry())
            Click(second);
        EXPECT_EQ(RemarkOfLastPress(), remark);
    }
}

TEST_F(CuttingTools, ATextIsNotCombinedAway)
{
    TGObject text;
    CreateTextObject("Hall", 24, false, false, 0, {180, 200}, text);
    Given({BoxShape(T::rect, {100, 100, 300, 300}), text});
    const quint64 before = UndoPlace();
    Choose(combineToolID);
    Clicks({{100, 150}, text.Bounds().MidPt()});
    EXPECT_EQ(Objects().size(), 2u);
    EXPECT_EQ(UndoPlace(), before);
}

TEST_F(CuttingTools, AFenceCutsAndDeletesOneSide)
{
    // The upper edge of the fence, at 150, runs through the centre of the ring, so one half is
    // inside and the other outside.
    TGObject ring = CircleShape({250, 150}, 30);
    ring.SetFillPattern(kNonePat());
    // The short line at 500 is wholly outside the fence. It disappears when the inside is kept and
    // survives untouched when the outside is.
    const Shapes scene = {level, LineShape({500, 50}, {600, 60}), ring};
    const std::vector<TGPoint> corners = {{150, 150}, {330, 260}};
    const TGObject fence = BoxShape(T::rect, {150, 150, 330, 260});
    const Shapes inside = {LineShape({150, 200}, {330, 200}), ArcShape({250, 150}, 30, 90, 180), fence};
    Expect(scene, fenceCutToolID, corners, inside);
    Expect(scene, fenceCutToolID, {{330, 150}, {150, 260}}, inside);
    Expect(scene, fenceCutToolID, {{50, 400}, {50, 400}}, scene);

    // The fence is 180 by 110 points. The fields take centimetres here and work out the sum that
    // is typed: 180 / 72 * 2.54 is 6.35.
    const auto typed = [&] {
        Click(corners[0]);
        Move({200, 200});
        for (const char* const side : {"180 / 72 * 2.54", "110 / 72 * 2.54"}) {
            Key(Qt::Key_Tab);
            Type(side);
        }
        Key(Qt::Key_Return);
    };
    Expect(scene, fenceCutToolID, typed, inside);

    TGUserDefaults::SetFenceCutCopyToClip(true);
    db->Clear();
    Given(scene);
    // Copying takes nothing from the drawing, so a locked line needs no leave and must stay
    // locked.
    db->CurrentList()[0].SetLocked(true);
    Choose(fenceCutToolID);
    Clicks(corners);
    EXPECT_EQ(ToolRemark(), "Copied to the clipboard");
    EXPECT_TRUE(SameShapes(Objects(), scene));
    EXPECT_TRUE(Objects()[0].Locked());
    db->Clear();
    ASSERT_TRUE(PasteClip(db));
    // Only the total length is compared, so it doesn't matter where the paste lands.
    EXPECT_NEAR(TotalLength(Objects()), TotalLength(inside), 0.1);

    // Copying has to be off again, since with it the drawing would stay as it is and the second
    // mode would show no effect.
    TGUserDefaults::SetFenceCutCopyToClip(false);
    TGUserDefaults::SetFenceCutMode(1);
    Expect(scene, fenceCutToolID, corners,
           {LineShape({100, 200}, {150, 200}), LineShape({330, 200}, {400, 200}), scene[1],
            ArcShape({250, 150}, 30, 270, 180), fence});
}

} // namespace
