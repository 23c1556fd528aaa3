/*
 * Checks the tools that build new geometry from clicked outlines: fillet, chamfer, wall healing,
 * and parallel copies and lines at a distance. A test states a scene, the clicks and the expected
 * shapes, and in many cases also the remark by which the tool explains a result or its absence.
 * Distances and options are shared preferences that outlast a test, so they are set before the
 * clicks and most are put back afterwards. Many expected coordinates follow from simple right
 * triangles, and v grows downwards throughout.
 */
#include "Harness/AlertAnswers.h"
#include "Harness/Controls.h"
#include "Tessagram/Tools/Construct/OffsetOptions.h"
#include "Tessagram/Tools/ToolScenario.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Geometry/OffsetObjects.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Text/CreateTextObject.h"

#include <QCheckBox>

namespace {

using T = TGObjectType;

class CornerTools : public ToolScenario
{
protected:
    // With a fixed radius two clicks complete a fillet. The interactive mode would wait for a
    // third.
    CornerTools()
    {
        TGUserDefaults::SetFilletInteractive(false);
        TGUserDefaults::SetFilletRadius(40);
    }

    // The two lines cross at (200, 200) and run on beyond it, so there are four corners to choose
    // from.
    const TGObject level = LineShape({100, 200}, {400, 200});
    const TGObject upright = LineShape({200, 100}, {200, 400});
    // One click is left of the crossing and one above it, which names the upper left corner. The
    // clicked parts are the ones that remain.
    const std::vector<TGPoint> upperLeft = {{130, 200}, {200, 130}};
    const Shapes rounded = {LineShape({100, 200}, {160, 200}), LineShape({200, 100}, {200, 160}),
                            ArcShape({160, 160}, 40, 90, 90)};
};

TEST_F(CornerTools, TheCornerBetweenTheClickedPartsIsRounded)
{
    Expect({level, upright}, filletToolID, upperLeft, rounded);
    // These lines stop at 140, short of the corner, and are lengthened to the same points at 160.
    Expect({LineShape({100, 200}, {140, 200}), LineShape({200, 140}, {200, 100})}, filletToolID, upperLeft,
           rounded);
    const TGObject box = BoxShape(T::rect, {50, 50, 200, 200});
    // The sides of a box are not trimmed. The arc is added to the untouched box.
    Expect({box}, filletToolID, upperLeft, {box, rounded[2]});
    const Shapes parallel = {level, LineShape({100, 130}, {400, 130})};
    Expect(parallel, filletToolID, upperLeft, parallel);
    EXPECT_TRUE(ToolRemark().startsWith("Nothing fits there"));
}

// The clicked side of the box begins at 170, but an arc of radius 40 would have to touch it at
// 160. A free line would be lengthened for this, the side of a shape is not.
TEST_F(CornerTools, ASideOfAShapeIsNotExtendedToAFillet)
{
    const Shapes scene = {BoxShape(T::rect, {200, 170, 400, 200}), LineShape({100, 200}, {200, 200})};
    Expect(scene, filletToolID, {{130, 200}, {200, 180}}, scene);
    EXPECT_TRUE(ToolRemark().startsWith("Nothing fits there"));
}

TEST_F(CornerTools, OfCirclesTooTheCornerBetweenTheClickedPartsIsRounded)
{
    // With this option the clicked objects stay whole, so each case ends with the scene's two
    // objects plus the arc as the third.
    TGUserDefaults::SetFilletTrimOption(0);
    // The line passes through the centre of the circle and meets it at 100 and 300. The two half
    // circles cross at (300, 120) and (300, 280) and enclose a lens.
    const Shapes crossed = {CircleShape({300, 200}, 100), LineShape({300, 50}, {300, 350})},
                 overlapping = {ArcShape({240, 200}, 100, 0, 180), ArcShape({360, 200}, 100, 180, 180)};
    const struct
    {
        // A reference, so the scenes must outlive the table.
        const Shapes& scene;
        double radius;
        TGPoint first, second, centre;
    } cases[] = {
        {crossed, 18, {300, 160}, {360, 120}, {318, 120}},
        {crossed, 18, {300, 160}, {240, 120}, {282, 120}},
        {crossed, 18, {300, 240}, {360, 280}, {318, 280}},
        {crossed, 18, {300, 240}, {400, 200}, {318, 280}}, // as near to both corners
        {crossed, 18, {300, 160}, {400, 200}, {318, 120}},
        {crossed, 22, {300, 60}, {360, 120}, {322, 80}},
        {crossed, 22, {300, 60}, {240, 280}, {278, 80}},
        {overlapping, 25, {336, 172}, {264, 172}, {300, 155}},
        {overlapping, 25, {336, 228}, {264, 228}, {300, 245}},
    };
    for (const auto& [scene, radius, first, second, centre] : cases)
        for (const auto& clicks : {std::vector{first, second}, {second, first}}) {
            TGUserDefaults::SetFilletRadius(radius);
            db->Clear();
            Given(scene);
            Choose(filletToolID);
            Clicks(clicks);
            ASSERT_EQ(Objects().size(), 3u);
            // The rectangle of the full circle is used, because its middle is the arc's centre,
            // whereas the bounds of the arc cover just the drawn part.
            EXPECT_LT(LineLength(Objects()[2].UnRtRect().MidPt(), centre), 0.01);
        }
    // The fixture does not set this option, and tests such as the first one need trimming switched
    // on.
    TGUserDefaults::SetFilletTrimOption(2);
}

TEST_F(CornerTools, OnlyWhatIsDrawnInACornerIsSelectedAndSoDeleted)
{
    TGUserDefaults::SetChamferDist1(40);
    for (const TGToolID& tool : {filletToolID, chamferToolID}) {
        db->Clear();
        Given({level, upright});
        Choose(tool);
        Clicks(upperLeft);
        // Delete acts on the selection. The trimmed lines remain, which proves that the new arc or
        // chamfer alone was selected.
        Key(Qt::Key_Delete);
        EXPECT_TRUE(SameShapes(Objects(), {rounded[0], rounded[1]}));
    }
}

TEST_F(CornerTools, AFixedRadiusFitsOnEitherSideOfAClickedOutline)
{
    TGUserDefaults::SetFilletTrimOption(0);
    const Shapes scene{CircleShape({300, 200}, 60), LineShape({100, 290}, {500, 290})};
    Shapes result = scene;
    // The arc's centre is 40 above the line at 290, so at 250, and 60 + 40 = 100 from the middle
    // of the circle. That leaves the square root of 100² - 50², or 50 times the root of 3, for the
    // horizontal distance.
    result.push_back(ArcShape({300 + 50 * std::sqrt(3), 250}, 40, 180, 120));
    // These clicks are about 59.3 and 60.7 from the middle of the circle with radius 60, so one is
    // just inside and one just outside. A slightly inaccurate click must not push the arc to the
    // other side.
    for (const double h : {341.5, 343.5}) // on both sides of the circle
        Expect(scene, filletToolID, {{380, 290}, {h, 242.4}}, result);
    for (const double v : {289, 291}) // on both sides of the line
        Expect(scene, filletToolID, {{342.4, 242.4}, {380, v}}, result);
    TGUserDefaults::SetFilletTrimOption(2);
}

TEST_F(CornerTools, ThePointerSetsTheRadiusAndThePreviewChangesNothing)
{
    TGUserDefaults::SetFilletInteractive(true);
    Expect(
        {level, upright}, filletToolID,
        [&] {
            Clicks(upperLeft);
            Move({150, 170});
            EXPECT_TRUE(SameShapes(Objects(), {level, upright}));
            // The radius is the pointer's distance from the corner (200, 200): 32 across and 24 up
            // make 40. The earlier move shows a preview, and the objects must be the same until
            // this click.
            Click({168, 176});
        },
        rounded);
}

TEST_F(CornerTools, LinesInAGroupAreCutInACopyOfIt)
{
    Given({level, upright});
    db->SelectAll();
    db->GroupSelected();
    Choose(filletToolID);
    // The two clicked lines lie inside the group. They are trimmed there, while the arc becomes a
    // second object beside it.
    Clicks(upperLeft);
    ASSERT_EQ(Objects().size(), 2u);
    EXPECT_TRUE(SameShapes(LiveObjects(Objects()[0].GroupList()), {rounded[0], rounded[1]}));
    // The bounds have to be worked out afresh, because the uncut lines reached to 400.
    EXPECT_EQ(Objects()[0].Bounds(), TGRect(100, 100, 200, 200));
    Undo();
    // Undo brings back the full lines, which works because the trimming did not alter the original
    // group.
    EXPECT_TRUE(SameShapes(LiveObjects(Objects()[0].GroupList()), {level, upright}));
}

TEST_F(CornerTools, ALockedFigureDoesNotChangeAndSoRaisesNoQuestion)
{
    Given({BoxShape(T::rect, {50, 50, 200, 200})});
    db->CurrentList()[0].SetLocked(true);
    // No answer is prepared, because none should be needed: the box keeps its shape and the arc is
    // a new object.
    const AlertAnswers none;
    Choose(filletToolID);
    Clicks(upperLeft);
    EXPECT_EQ(Objects().size(), 2u);
}

TEST_F(CornerTools, AChamferCutsTheCornerOff)
{
    TGUserDefaults::SetChamferDist1(40);
    // A distance of 40 cuts both lines at 160, just as the fillet does, and joins the cuts with a
    // straight line.
    Expect({level, upright}, chamferToolID, upperLeft,
           {rounded[0], rounded[1], LineShape({160, 200}, {200, 160})});

    TGUserDefaults::SetChamferDist1(0);
    // With distance 0 the lines simply meet. One is cut back from 400 and the other lengthened
    // from 160, both to 200, and no third object appears.
    Expect({level, LineShape({200, 100}, {200, 160})}, chamferToolID, upperLeft,
           {LineShape({100, 200}, {200, 200}), LineShape({200, 100}, {200, 200})});

    TGUnitRecord withAzimuths = db->DefaultUnits();
    withAzimuths.SetAngleUnits(kAzimuth);
    db->SetDefaultUnits(withAzimuths);
    Choose(chamferToolID);
    player->Run();
    Enter(*window, "angleField", "30");
    // The chamfer angle lies between two lines and is no direction, so the typed 30 must stay 30
    // degrees when directions are shown as azimuths.
    EXPECT_NEAR(TGUserDefaults::ChamferAng(), DegToRad(30), 1e-9);
    TGUserDefaults::ResetChamferAng();
}

TEST_F(CornerTools, AResultThatNobodyCanSeeIsSaidToBeThere)
{
    // At scale 100 a length of 0.142 stands for 14.2 units, which is about 5 mm, but is drawn far
    // too small to see.
    db->SetEffectiveScale(100);
    for (const double length : {0.142, 14.2}) { // 5 and 500 mm
        TGUserDefaults::SetFilletRadius(length);
        TGUserDefaults::SetChamferDist1(length);
        TGUserDefaults::SetParOffsetAmt(length);
        TGUserDefaults::SetLineOffsetAmt(length);
        for (const TGToolID& tool : {filletToolID, chamferToolID, parallelOffsetToolID, offsetLineToolID}) {
            db->Clear();
            Given({level, upright});
            Choose(tool);
            Clicks(upperLeft);
            // The result is made in both cases. The remark is added when it is too small, so that
            // the user does not click again in vain.
            EXPECT_EQ(Objects().size(), 3u);
            EXPECT_EQ(ToolRemark().startsWith("The result can't be seen"), length < 1);
        }
    }
    TGUserDefaults::ResetParOffsetAmt();
    TGUserDefaults::ResetLineOffsetAmt();
}

TEST_F(CornerTools, TheJointOfTwoWallsIsHealed)
{
    // The upright lines stop at 190 and 210, one short of the wall's near face at 200 and one
    // beyond it, so healing has to lengthen the first and shorten the second.
    const Shapes walls = {LineShape({100, 200}, {400, 200}), LineShape({100, 220}, {400, 220}),
                          LineShape({200, 100}, {200, 190}), LineShape({220, 100}, {220, 210})};
    Expect(walls, wallHealToolID,
           [&] {
               Drag({180, 180}, {240, 240});
           },
           {LineShape({100, 200}, {200, 200}), LineShape({220, 200}, {400, 200}), walls[1],
            LineShape({200, 100}, {200, 200}), LineShape({220, 100}, {220, 200})});
    Expect(
        walls, wallHealToolID,
        [&] {
            // This frame takes in a piece of one face and no end of a wall, so nothing may change.
            Drag({300, 150}, {340, 210});
        },
        walls);
    // The new layer is the current one and is empty. The walls on the other layer must not be
    // healed through it.
    db->AddLayer();
    Drag({180, 180}, {240, 240});
    EXPECT_EQ(RemarkOfLastPress(), "The current layer has no walls inside");
}

// The fifth line caps the side wall at 190, so that it counts as finished and is left alone. The
// reason has to be given while the frame is still being drawn and must remain available after the
// release.
TEST_F(CornerTools, AClosedEndOfAWallIsNotHealedAndTheStripSaysWhy)
{
    const Shapes walls = {LineShape({100, 200}, {400, 200}), LineShape({100, 220}, {400, 220}),
                          LineShape({200, 100}, {200, 190}), LineShape({220, 100}, {220, 190}),
                          LineShape({200, 190}, {220, 190})};
    Expect(
        walls, wallHealToolID,
        [&] {
            Press({180, 180});
            Move({240, 240});
            EXPECT_TRUE(ToolRemark().startsWith("This end is closed"));
            Release({240, 240});
            EXPECT_TRUE(RemarkOfLastPress().startsWith("This end is closed"));
        },
        walls);
}

TEST_F(CornerTools, WhereWallsMeetFromBothSidesTheStripSaysHowTheyHeal)
{
    Shapes walls = {LineShape({100, 200}, {400, 200}), LineShape({100, 220}, {400, 220})};
    // For each h one line comes down from above to 190 and another, 40 further right, comes up
    // from below to 230. Together they form two side walls on opposite sides, and the frame takes
    // in the ends of both.
    for (const double h : {200, 220}) {
        walls.push_back(LineShape({h, 100}, {h, 190}));
        walls.push_back(LineShape({h + 40, 300}, {h + 40, 230}));
    }
    Expect(
        walls, wallHealToolID,
        [&] {
            Drag({180, 180}, {280, 240});
        },
        walls);
    EXPECT_EQ(RemarkOfLastPress(), "Drag a frame around one side of the wall at a time");
}

using OffsetTools = ToolScenario;

// The fixture is ToolScenario under another name, so no preferences are set in advance as they are
// for the corner tools. The ellipse gets a remark about its copy, while the circle, whose copy is
// plainly a circle, gets none.
TEST_F(OffsetTools, TheStripSaysThatAnEllipseStaysOne)
{
    Given({BoxShape(T::oval, {100, 100, 400, 160}), CircleShape({300, 300}, 50)});
    Choose(parallelOffsetToolID);
    for (const auto& [click, remark] :
         {std::pair(TGPoint(250, 100), "The copy is an ellipse, too"), {TGPoint(300, 250), ""}}) {
        Click(click);
        Move(click - TGPoint(0, 20));
        // The first sentence alone is compared, up to the full stop. An empty remark gives an
        // empty string here too.
        EXPECT_EQ(ToolRemark().section(u'.', 0, 0), remark);
        Key(Qt::Key_Escape);
        EXPECT_EQ(ToolRemark(), QString());
    }
}

TEST_F(OffsetTools, TheHoleOfARegionHasParallelsAndItsCutHasNone)
{
    TGUserDefaults::SetParOffsetAmt(10);
    TGUserDefaults::SetLineOffsetAmt(10);
    TGPolygonRef plate;
    // The second outline lies inside the first, so combining the two makes a hole from 160 to 240
    // in the plate.
    for (const TGRect& outline : {TGRect(100, 100, 300, 300), TGRect(160, 160, 240, 240)})
        CombinePolys(plate, TGPolygonRef(outline));
    const TGObject region = PolyShape(plate.Points());
    Given({region});
    Choose(parallelOffsetToolID);
    Clicks({{160, 200}, {170, 200}});
    ASSERT_EQ(Objects().size(), 2u);
    // The second click is inside the hole, 10 from its edge, which means away from the material.
    // The copy therefore grows by 10 outside, to 90 and 310, and its hole shrinks but still leaves
    // out the middle.
    EXPECT_EQ(Objects()[1].Bounds(), TGRect(90, 90, 310, 310));
    EXPECT_FALSE(Objects()[1].PolygonRef().Contains(TGPoint(200, 200)));
    // The left edge of the hole, 80 long, is moved 10 into the plate, from 160 to 150, and keeps
    // its length.
    Expect({region}, offsetLineToolID, {{160, 170}, {148, 150}}, {region, LineShape({150, 240}, {150, 160})});
    TGUserDefaults::ResetParOffsetAmt();
    TGUserDefaults::ResetLineOffsetAmt();
}

TEST_F(OffsetTools, TheCopyOfACurveIsFinerThanItsPreview)
{
    const TGPoint edge(100, 300), pointer(80, 300);
    Given({PolyShape({edge, edge, {100, 100}, {400, 100}, {400, 300}, {400, 500}, {100, 500}, edge, edge},
                     T::bez)});
    db->CurrentList()[0].SetClosed(true);
    // The reference copy is calculated directly, before the tool has added anything to the list.
    // The tool's final copy must match it and not the coarser preview.
    const TGObjectList exact =
        CreateParallelOffsetObjects(db, {0, db->CurrentList()}, pointer, 20, false, true, 1);
    TGUserDefaults::SetParOffsetAmt(20);
    Choose(parallelOffsetToolID);
    Clicks({edge, pointer});
    ASSERT_EQ(Objects().size(), 2u);
    EXPECT_TRUE(SameShapes({Objects()[1]}, {exact[0]}));
    TGUserDefaults::ResetParOffsetAmt();
}

TEST_F(OffsetTools, ACopyOfAnOpenOutlineRunsBesideAllOfIt)
{
    TGUserDefaults::SetParOffsetAmt(10);
    const TGObject bend = PolyShape({{100, 400}, {200, 400}, {200, 300}});
    // The pointer is 8 away but the copy stands at the set 10. Below the bend it runs outside, so
    // its corner moves out to (210, 410). Above the bend it runs inside, with the corner at (190,
    // 390).
    Expect({bend}, parallelOffsetToolID, {{150, 400}, {150, 408}},
           {bend, PolyShape({{100, 410}, {210, 410}, {210, 300}})});
    Expect({bend}, parallelOffsetToolID, {{150, 400}, {150, 392}},
           {bend, PolyShape({{100, 390}, {190, 390}, {190, 300}})});

    // The pointer is beyond a sharp corner, where it is on the inner side of one of the two edges.
    for (const TGObject& hook :
         {PolyShape({{100, 300}, {200, 300}, {120, 330}}), PolyShape({{120, 330}, {200, 300}, {100, 300}})}) {
        db->Clear();
        Given({hook});
        Choose(parallelOffsetToolID);
        Clicks({{150, 300}, {220, 302}});
        ASSERT_EQ(Objects().size(), 2u);
        // The corner is at (200, 300). The copy has to go round the outside of it and so must
        // reach at least (205, 295). A copy on the inner side would stay short of that.
        EXPECT_TRUE(Objects()[1].Bounds().Contains(hook.Bounds().TopRight() + TGPoint(5, -5)));
    }

    // The neck has a tighter bend than the copy can have.
    const TGObject knob = PolyShape({{100, 300},
                                     {100, 300},
                                     {260, 300},
                                     {120, 200},
                                     {200, 200},
                                     {280, 200},
                                     {140, 300},
                                     {300, 300},
                                     {300, 300}},
                                    T::bez);
    db->Clear();
    Given({knob});
    Choose(parallelOffsetToolID);
    const std::vector<TGPoint> points = BuildObjectPoly(&knob, kOutlineTolerance).Points();
    // The highest point is found on the flattened curve, so that the click surely hits the
    // outline. The second click, 8 above it, chooses the outer side.
    const TGPoint top = *std::ranges::min_element(points, {}, &TGPoint::v);
    Clicks({top, top - TGPoint(0, 8)});
    ASSERT_EQ(Objects().size(), 2u);
    const TGObject copy = Objects()[1];
    EXPECT_FALSE(copy.Closed());
    // The curve starts and ends level, so the ends of the copy lie straight above its ends by the
    // set 10. The margin allows for the flattening.
    EXPECT_LT(LineLength(copy.PolygonRef().front(), points.front() - TGPoint(0, 10)), 0.2);
    EXPECT_LT(LineLength(copy.PolygonRef().back(), points.back() - TGPoint(0, 10)), 0.2);
    for (const TGPoint& point : copy.PolygonRef().Points()) {
        TGLine edge;
        GetClosestEdge(point, PolyShape(points), edge);
        // Parts that would come too near in the narrow neck have to be cut out of the copy, so
        // every remaining point keeps its distance of 10, less a small tolerance.
        EXPECT_GT(LineLength(edge.NearestPt(point), point), 9.8);
    }
    TGUserDefaults::ResetParOffsetAmt();
}

TEST_F(OffsetTools, ATextHasNoParallelsAndNothingIsPrinted)
{
    TGObject text;
    CreateTextObject(u"Living room"_qs, 40, false, false, 0, {100, 100}, text);
    const TGPoint middle = text.Bounds().MidPt();
    // Standard error is collected from here and must be fetched again to end the capture. Clicking
    // a text must neither make a copy nor print a message.
    testing::internal::CaptureStderr();
    Expect({text}, parallelOffsetToolID, {middle, middle + TGPoint(0, 80)}, {text});
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "");
}

// The copy takes over the attributes of the room and lies above it. When filled it covers the
// original and its area, so it shows its own. Unfilled, both areas would be readable together.
TEST_F(OffsetTools, ACopyTellsItsAreaOnlyIfItHidesThatOfTheOriginal)
{
    TGUserDefaults::SetParOffsetGetObjAttr(true);
    TGObject room = BoxShape(T::rect, {100, 100, 300, 200});
    room.SetLiveArea(TGSharedResource<TGLiveArea>(TGLiveArea()));
    for (const bool isFilled : {false, true}) {
        room.SetFillPattern(isFilled ? kBlackPat() : kNonePat());
        db->Clear();
        Given({room});
        Choose(parallelOffsetToolID);
        Clicks({{200, 100}, {200, 80}});
        ASSERT_EQ(Objects().size(), 2u);
        EXPECT_EQ(bool(Objects()[1].LiveArea()), isFilled);
    }
    TGUserDefaults::ResetParOffsetGetObjAttr();
}

// The line takes over attributes from an area that has a fill but no pen. Taken literally it would
// be invisible, so it gets a solid pen, and the shadow is left off.
TEST_F(OffsetTools, ALineAlongAFilledAreaIsSeen)
{
    TGUserDefaults::SetLineOffsetGetObjAttr(true);
    TGObject area = BoxShape(T::rect, {100, 100, 300, 200});
    area.SetFillPattern(kBlackPat());
    area.SetPenPattern(kNonePat());
    area.SetShadow(TGSharedResource<TGShadow>(TGShadow()));
    Given({area});
    Choose(offsetLineToolID);
    Clicks({{200, 100}, {200, 80}});
    ASSERT_EQ(Objects().size(), 2u);
    EXPECT_EQ(Objects()[1].PenPattern(), kBlackPat());
    EXPECT_FALSE(Objects()[1].Shadow());
    TGUserDefaults::ResetLineOffsetGetObjAttr();
}

TEST_F(OffsetTools, TheDistancesThatWereUsedLastAreAsLongOnEveryLayer)
{
    QStringList offered;
    const auto showOptions = [&] {
        // The first step opens the dialog and the second works in it while it is open: it notes
        // the offered distances and then closes the dialog, without which the first could not
        // return.
        player->Do([] { DoRunParallelOffsetDialog(true); }).Do([&] {
            const auto& distances = Find<QComboBox>(OpenDialog(), u"mOffsetAmt"_qs);
            offered.clear();
            for (int place = 0; place < distances.count(); ++place)
                offered << distances.itemText(place);
            OpenDialog().reject();
        });
        player->Run();
    };
    db->SetEffectiveScale(5);
    for (const double inches : {7, 3}) {
        // At scale 5 a real length of 7 inches is 7 * 72 / 5 = 100.8 units on the drawing. The
        // list shows the real lengths with the latest first, so 3 inches (7.62 cm) precedes 7
        // inches (17.78 cm).
        kParallelOffsetOptions.offset.Type(db, inches * 72 / 5);
        showOptions();
    }
    const QStringList before = offered;
    EXPECT_EQ(before, QStringList({u"7.62 cm"_qs, u"17.78 cm"_qs}));
    db->AddLayer();
    // The same entries are expected at scale 1. Distances remembered in drawing units would now
    // read a fifth as long.
    db->SetEffectiveScale(1);
    showOptions();
    EXPECT_EQ(offered, before);
    TGUserDefaults::ResetParOffsetAmt();
    TGUserDefaults::ResetParOffsetAmtScale();
}

TEST_F(OffsetTools, CopiesStandAtOneStepOrAtWholeOnesOrWithShiftAtThePointer)
{
    TGUserDefaults::SetParOffsetAmt(18);
    TGUserDefaults::SetLineOffsetAmt(18);
    const TGObject box = BoxShape(T::rect, {100, 100, 300, 200});
    // The pointer is 20 away and the step is 18, so the copy stands at 18 on every side: 82 to 318
    // and 82 to 218.
    Expect({box}, parallelOffsetToolID, {{200, 100}, {200, 80}},
           {box, BoxShape(T::rect, {82, 82, 318, 218})});
    Expect({box}, offsetLineToolID, {{200, 100}, {200, 120}}, {box, LineShape({100, 118}, {300, 118})});
    Expect({box}, offsetLineToolID, {TGPoint(500, 400)}, {box});
    // The pointer snaps to the middle of the edge, which is on neither side.
    Expect({box}, offsetLineToolID, {{150, 100}, {200, 104}}, {box, LineShape({100, 118}, {300, 118})});
    Expect({box}, parallelOffsetToolID, {{150, 100}, {200, 96}},
           {box, BoxShape(T::rect, {82, 82, 318, 218})});
    db->SetGridSnap(true);
    const TGObject line = LineShape({100, 103}, {300, 103}); // between two rows of the grid
    // The pointer is 2 above or below the line. Snapped to a row of the grid it could end up on
    // the wrong side, so the side must follow the true pointer position.
    for (const double side : {-1, 1})
        Expect({line}, offsetLineToolID, {{150, 103}, {160, 103 + 2 * side}},
               {line, LineShape({100, 103 + 18 * side}, {300, 103 + 18 * side})});
    db->SetGridSnap(false);

    Expect({box}, offsetLineToolID,
           [&] {
               Click({200, 100});
               Key(Qt::Key_Tab);
               // Half an inch is 36 units. It replaces the step of 18, so the click 35 above the
               // edge puts the line at 100 - 36 = 64.
               Type("1/2\"");
               Key(Qt::Key_Return);
               Click({200, 65});
           },
           {box, LineShape({100, 64}, {300, 64})});

    const std::vector<TGPoint> farOff = {{200, 100}, {200, 30}};
    // The typed 36 is still set. The pointer is 70 away, but one step is allowed, which gives 64
    // again. With the box unticked the nearest whole number of steps is two, so the line stands at
    // 28.
    Expect({box}, offsetLineToolID, farOff, {box, LineShape({100, 64}, {300, 64})});
    window->findChild<QCheckBox*>("singleIncrement")->click();
    Expect({box}, offsetLineToolID, farOff, {box, LineShape({100, 28}, {300, 28})});
    // The parallel tool has a setting of its own and a step of 18, so it still stands one step
    // off. The checkbox is then clicked for this tool, and 70 becomes four steps, 72.
    Expect({box}, parallelOffsetToolID, farOff, {box, BoxShape(T::rect, {82, 82, 318, 218})});
    window->findChild<QCheckBox*>("singleIncrement")->click();
    Expect({box}, parallelOffsetToolID, farOff, {box, BoxShape(T::rect, {28, 28, 372, 272})});
    TGUserDefaults::ResetLineSingleGridAmt();
    TGUserDefaults::ResetParSingleGridAmt();

    TGUserDefaults::SetLineObjNum(2);
    // While Shift is down the distance is that of the pointer, here 20, instead of a multiple of
    // the step. Two lines are asked for, so the second follows 20 further on.
    Hold(Qt::Key_Shift);
    Expect({box}, offsetLineToolID, {{200, 100}, {210, 80}},
           {box, LineShape({100, 80}, {300, 80}), LineShape({100, 60}, {300, 60})});
    TGObject slot = BoxShape(T::rrect, {100, 100, 300, 140}); // its corners are larger than its height allows
    slot.SetOvalRad(80);
    TGObject around = BoxShape(T::rrect, {70, 70, 330, 170}); // 30 from its round ends
    around.SetOvalRad(100);
    // The height of 40 limits the corners to radius 20, so the right end is centred at (280, 120).
    // The pointer is 40 across and 30 up from there, a distance of 50, which is 30 outside. The
    // copy's ends get radius 50.
    Expect({slot}, parallelOffsetToolID, {{200, 100}, {320, 90}}, {slot, around});
    // The round ends take 20 from each side, so the straight part that is copied runs from 120 to
    // 280.
    Expect({slot}, offsetLineToolID, {{200, 100}, {210, 80}},
           {slot, LineShape({120, 80}, {280, 80}), LineShape({120, 60}, {280, 60})});
    // The tool is left while Shift is still down, so it does not see the key go up. The free
    // distance that Shift switched on must end all the same.
    Choose(lineToolID);
    LetGo(Qt::Key_Shift);
    EXPECT_FALSE(TGUserDefaults::LineObjInteractive());
}

} // namespace
