/*
 * Tests placing windows in walls, both by clicking with the palette's tool and through its
 * procedural form. A test sets gWindSet, puts a wall into the drawing, clicks its two faces and
 * then the place for the window, and compares what is left of the wall lines and what the window's
 * group contains with shapes worked out from wall coordinates. These run along the wall first and
 * across it second, so the same expectation holds for a wall at any angle. Sizes in gWindSet are
 * real ones, while expected shapes are on paper, smaller by kScale.
 */
#include "Harness/AlertAnswers.h"
#include "TessagramDoorsWindows/WallScenario.h"
#include "TessagramDoorsWindows/Windows/WindowDraw.h"
#include "TessagramPro/Runtime/TGTX9ToolAdapter.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Object/TGGroups.h"

#include <QScopeGuard>

namespace {

using enum TGObjectType;

class WindowTool : public WallScenario
{
protected:
    // On paper
    static constexpr double kWide = 50, kInch = 72 / kScale, kFrame = 2 * kInch, kOverhang = 2 * kInch;

    WindowTool()
    {
        gWindSet = {};
        // Multiplied by the scale because the setting is a real width: it comes out as 50 on
        // paper.
        gWindSet.WindWide = kWide * kScale;
        db->SetObjectSnap(false);
        Choose(kWindowToolID);
    }

    /// The members of the only window.
    Shapes Members() const
    {
        const Shapes windows = ObjectsOfKind(grp);
        // With no group, or more than one, a bare line is returned instead. Members()[0] then
        // still exists, and the comparison fails as a normal test failure rather than by indexing
        // an empty list.
        return windows.size() == 1 ? LiveObjects(windows[0].GroupList()) : Shapes{TGObject(line)};
    }
    Shapes Glass() const
    {
        // Keeps every line among the members, so for an untrimmed wall the two end lines of the
        // window are included as well as the panes.
        Shapes lines = Members();
        std::erase_if(lines, [](const TGObject& member) { return member.ObjectType() != line; });
        return lines;
    }
    testing::AssertionResult SillCovers(double from, double to, double front, double back) const
    {
        // The box is closed by repeating its first corner. It is compared with the first member of
        // the group only, so the sill has to come first there.
        const TGObject box = PolyShape({OnWall(from, front), OnWall(to, front), OnWall(to, back),
                                        OnWall(from, back), OnWall(from, front)});
        return SameShapes({PolyShape(Outline(Members()[0]))}, {box});
    }
    /// Replaces the tool of the palette's item with the procedural tool until the result is destroyed.
    auto Procedural()
    {
        // The window tool is left before its drawing tool is swapped and chosen again afterwards,
        // so that the swap never happens under a tool in use. The guard follows the same order
        // backwards.
        Choose(selectionToolID);
        const auto item = TGPickboard::GetToolByToolID(kWindowToolID);
        const auto delegateTool = item->DrawingTool();
        item->SetDrawingTool(adapter.bridge());
        Choose(kWindowToolID);
        // The caller must keep this guard in a variable. If the result were dropped, the palette
        // would get its old tool back at once.
        return qScopeGuard([=] {
            Choose(selectionToolID);
            item->SetDrawingTool(delegateTool);
        });
    }

    // Static because the draw function below captures nothing and so cannot reach a member of the
    // fixture. It is kept apart from gWindSet so that a test can let the two differ.
    static inline aWindSet sBegunWith;
    TGTX9ToolAdapter adapter{
        {.draw = [](TGPtr<TGDB> db, TGPoint click) { return WindowDraw(db, sBegunWith, {}).ToolDraw(click); },
         .activate = [](bool) {},
         .hover = UpdateWindowTool}};
};

TEST_F(WindowTool, IsAsWideInAWallOfAnotherScaleAndLiesThere)
{
    Given(Wall());
    PlaceFromOtherLayerAt(100, -kWide);
    // The window is centred on the point reached, so its near end lies half a width, 25 on paper,
    // before it.
    const double end = Reached(100, -kWide) - kWide / 2;
    EXPECT_TRUE(SameShapes(ObjectsOfKind(line), WallOpenBetween(end, end + kWide)));
    EXPECT_TRUE(SillCovers(end, end + kWide, 0, kThickness));
}

TEST_F(WindowTool, IsAsWideAsTypedWhileItFollowsThePointer)
{
    ExpectTypedWidthsHold();
}

TEST_F(WindowTool, ATypedWidthThatCannotBeBuiltEndsThePlacement)
{
    Given(Wall());
    PlaceAt(100, -40, "1\""); // narrower than its frame
    // Puts the starting width back, so that the second case does not depend on what the first one
    // left in the settings.
    gWindSet.WindWide = kWide * kScale;
    AlertAnswers alerts({"OK"});
    PlaceAt(100, -40, "999999\"");
    EXPECT_EQ(alerts.Texts().size(), 1);
    EXPECT_FALSE(InEntry());
    EXPECT_TRUE(SameShapes(Objects(), Wall()));
}

TEST_F(WindowTool, CutsWallsOfAnyDirectionInOneStepWithItsSillTowardsThePointer)
{
    gWindSet.SillType = kProjectedSill;
    gWindSet.DoSetback = true;
    for (const double direction : {0, 90, 180, 270, 30, 135, 200, 359}) {
        for (const bool beyondFirstLine : {true, false}) {
            SCOPED_TRACE(testing::Message() << direction << " " << beyondFirstLine);
            angle = direction;
            GivenOnly({WallLine(0, kLength, 0), WallLine(kLength, 0, kThickness)});
            const quint64 before = UndoPlace();
            // Measures depth from the face nearer the pointer. A depth of -40 is thus 40 outside
            // the wall on either side: -40 itself, or kThickness + 40 when the pointer is beyond
            // the other face.
            const auto inward = [=](double depth) { return beyondFirstLine ? depth : kThickness - depth; };
            PlaceAt(100, inward(-40));

            const double from = Reached(100, inward(-40)) - kWide / 2, to = from + kWide;
            EXPECT_FALSE(InEntry());
            EXPECT_TRUE(SameShapes(ObjectsOfKind(line), WallOpenBetween(from, to)));
            EXPECT_TRUE(SameShapes(Glass(), {WallLine(from + kFrame, to - kFrame, inward(3 * kInch))}));
            EXPECT_TRUE(SillCovers(from, to, inward(-kOverhang), inward(5 * kInch)));
            // A single undo must take back the group and the cuts in both faces together.
            Undo();
            EXPECT_EQ(UndoPlace(), before);
            EXPECT_TRUE(SameShapes(Objects(), Wall()));
        }
    }
}

TEST_F(WindowTool, AnArrowOfTheWallStaysAtItsEnd)
{
    for (const bool atStart : {true, false}) {
        Shapes wall = Wall();
        wall[0].SetArrowAtStart(atStart);
        wall[0].SetArrowAtEnd(!atStart);
        GivenOnly(wall);
        PlaceAt(100, -40);
        int heads = 0;
        for (const TGObject& piece : ObjectsOfKind(line)) {
            // Adds up the heads over all pieces. A cut that copied the arrow to both pieces would
            // give 2, one that lost it 0.
            heads += piece.ArrowAtStart() + piece.ArrowAtEnd();
            if (piece.ArrowAtStart())
                EXPECT_EQ(piece.Line().p1, OnWall(atStart ? 0 : kLength, 0));
        }
        EXPECT_EQ(heads, 1);
    }
}

TEST_F(WindowTool, KeepsItsDistanceFromTheEndUnlessShiftIsHeld)
{
    Given(Wall());
    PlaceAt(230, -40);
    // Centred on 230 the window would reach from 205 to 255. It is pushed back until it ends two
    // inches before 200, keeping its width of 50.
    EXPECT_TRUE(SameShapes(ObjectsOfKind(line), WallOpenBetween(150 - 2 * kInch, 200 - 2 * kInch)));

    GivenOnly(Wall());
    ClickBothFaces();
    Hold(Qt::Key_Shift);
    Click(OnWall(174, -37));
    LetGo(Qt::Key_Shift);
    // With Shift the window stays where it was clicked: 174 - 25 = 149 and 174 + 25 = 199.
    EXPECT_TRUE(SameShapes(ObjectsOfKind(line), WallOpenBetween(149, 199)));
}

TEST_F(WindowTool, CutsWhatContinuesTheWallButNotWhatLiesAlongIt)
{
    const TGObject counter = WallLine(60, 160, 0), speck = WallLine(-0.005, 0, 0);
    // The first face is made of three lines and the second of two. An opening from 75 to 125
    // shortens the line that ends at 85, removes the one from 85 to 95 and moves the end at 95 to
    // 125. On the other face both lines lose the parts that meet at 110. The counter overlaps the
    // first face and the speck only touches its end, so neither may change.
    GivenOnly({counter, speck, WallLine(0, 85, 0), WallLine(85, 95, 0), WallLine(kLength, 95, 0),
               WallLine(0, 110, kThickness), WallLine(110, kLength, kThickness)});
    ClickBothFaces();
    Hold(Qt::Key_Shift);
    Click(OnWall(100, -37));
    LetGo(Qt::Key_Shift);
    Shapes expected = WallOpenBetween(75, 125);
    expected.insert(expected.end(), {counter, speck});
    EXPECT_TRUE(SameShapes(ObjectsOfKind(line), expected));
}

TEST_F(WindowTool, OptionMovesAProjectedSillToTheOtherFace)
{
    gWindSet.SillType = kProjectedSill;
    Given(Wall());
    ClickBothFaces();
    Move(OnWall(90, -40));
    // Pressed between the move and the click, while the window still follows the pointer. The sill
    // then projects beyond the far face although the pointer stays on the near side.
    Key(Qt::Key_Alt);
    Click(OnWall(100, -40));
    EXPECT_TRUE(SillCovers(75, 125, 0, kThickness + kOverhang));
}

TEST_F(WindowTool, AnInteractiveWindowFillsTheOverlapWithMorePanesTowardsAnEnd)
{
    gWindSet.Intrctive = true;
    gWindSet.WindWide = 1e6; // must have no effect
    start.h += 0.001;        // so that a click can almost hit an end
    // The middle of the 160 that both faces share gives one pane, and the count grows towards
    // either end. A click beyond the end, at -20, gives one again.
    const std::pair<double, size_t> cases[] = {{80, 1}, {40, 3}, {141, 7}, {160, 13}, {-20, 1}};
    for (const auto& [along, panes] : cases) {
        GivenOnly({WallLine(0, 160, 0), WallLine(0, kLength, kThickness)});
        PlaceAt(along, -40);
        // One pitch is a pane plus one frame. For three panes it is (160 - kFrame) / 3: the first
        // pane runs from kFrame to one pitch, the next from there plus kFrame to two pitches, and
        // the last ends kFrame before 160.
        const double pitch = (160 - kFrame) / double(panes);
        Shapes glass;
        for (size_t pane = 0; pane < panes; ++pane)
            glass.push_back(
                WallLine(kFrame + pitch * double(pane), pitch * double(pane + 1), kThickness / 2));
        EXPECT_TRUE(SameShapes(Glass(), glass)) << along;
        // The shorter face has become part of the window altogether. Of the longer one only the
        // piece past 160 remains, and a line closes the wall at each end of the overlap.
        EXPECT_TRUE(SameShapes(ObjectsOfKind(line),
                               {WallLine(kLength, 160, kThickness), LineAcross(0), LineAcross(160)}));
    }
    GivenOnly(Wall());
    PlaceAt(100, -40);
    Shapes closedWall = Wall();
    closedWall.insert(closedWall.end(), {LineAcross(0), LineAcross(kLength)});
    EXPECT_TRUE(SameShapes(ObjectsOfKind(line), closedWall)) << "whose faces are those of the window";
}

TEST_F(WindowTool, PanesAreSixInchesWideWhereTheyCanBe)
{
    struct Case
    {
        double span;
        short asked, panes;
        double width;
    };
    WindowJob job;
    job.Set(db, {});
    // The frame takes two inches at both ends and between panes. Five panes in 36 would be (36 -
    // 12) / 5 = 4.8 wide, so four of (36 - 10) / 4 = 6.5 are made. In 34, four panes are exactly 6
    // and are allowed. In 8 not even one pane reaches 6, but one of 4 remains. The cases are
    // copied because CalcPanes writes the reduced count back into asked.
    for (Case each : {Case{36, 1, 1, 32}, {36, 5, 4, 6.5}, {34, 4, 4, 6}, {8, 3, 1, 4}}) {
        double width = 0;
        job.CalcPanes(each.span * kInch, each.asked, width);
        EXPECT_EQ(each.asked, each.panes);
        EXPECT_NEAR(width, each.width * kInch, 1e-9);
    }
}

TEST_F(WindowTool, WindowsThatAreAllFrameOrLargerThanThePageAreRefused)
{
    Given(Wall());
    // The two sides of the frame meet exactly, which leaves a glass width of zero. This refusal is
    // read as a remark, the one for the page below as an alert.
    gWindSet.WindWide = 2 * gWindSet.FrameWide;
    ClickBothFaces();
    EXPECT_FALSE(InEntry());
    EXPECT_TRUE(RemarkOfLastPress().startsWith("The frame leaves no room for glass"));

    gWindSet.WindWide = 1501 * kScale;
    AlertAnswers alerts({"OK"});
    ClickBothFaces();
    ASSERT_EQ(alerts.Texts().size(), 1);
    EXPECT_EQ(alerts.Texts()[0].trimmed(), "The window will be too large for the page.");
    EXPECT_FALSE(InEntry());
    EXPECT_TRUE(SameShapes(Objects(), Wall()));
}

TEST_F(WindowTool, AnUntrimmedWallStaysWholeAndTheWindowHasItsEnds)
{
    gWindSet.TrimWall = false;
    gWindSet.PaneType = kDoublePane;
    Given(Wall());
    PlaceAt(100, -40);
    EXPECT_TRUE(SameShapes(ObjectsOfKind(line), Wall()));
    const auto sheet = [this](double off) {
        return WallLine(75 + kFrame, 125 - kFrame, kThickness / 2 + off);
    };
    // The wall has no cut ends here, so the window brings its own lines across at 75 and 125. The
    // two panes lie half an inch to either side of the middle of the wall.
    EXPECT_TRUE(SameShapes(Glass(), {LineAcross(75), LineAcross(125), sheet(-kInch / 2), sheet(kInch / 2)}));
}

TEST_F(WindowTool, CoversAFilledWall)
{
    TGObject fill = PolyShape(
        {OnWall(0, 0), OnWall(kLength, 0), OnWall(kLength, kThickness), OnWall(0, kThickness), OnWall(0, 0)});
    fill.SetFillPattern(kBlackPat());
    const Shapes wall = {fill, Wall()[0], Wall()[1]};
    Given(wall);
    PlaceAt(100, -40);
    EXPECT_TRUE(IsCover(ObjectsOfKind(grp).at(0).GroupList()[0]));
    Key(Qt::Key_Delete);
    // Deleting the window has to close the wall again: the fill and both faces must be as they
    // were, not cut with a gap.
    EXPECT_TRUE(SameShapes(Objects(), wall));
}

TEST_F(WindowTool, TheProceduralFormPlacesTheSameWindowAndTabTakesTheLiveSettings)
{
    const auto procedural = Procedural();
    angle = 90;
    gWindSet.SillType = kProjectedSill;
    sBegunWith = gWindSet;
    Given(Wall());
    Dragging(OnWall(30, 0), OnWall(40, kThickness)).Move(At(OnWall(90, -40)));
    Tapping(Qt::Key_Alt);
    Clicking(OnWall(100, -40)).Run();
    EXPECT_TRUE(SameShapes(ObjectsOfKind(line), WallOpenBetween(75, 125)));
    EXPECT_TRUE(SillCovers(75, 125, 0, kThickness + kOverhang));
    Undo();
    EXPECT_TRUE(SameShapes(Objects(), Wall()));

    // Only the live settings are doubled, so the tool still begins with the old width of 50. Tab
    // must bring in the new one, which gives an opening of 100, from 50 to 150.
    gWindSet.WindWide *= 2;
    Dragging(OnWall(30, 0), OnWall(40, kThickness)).Move(At(OnWall(90, -40)));
    Tapping(Qt::Key_Tab);
    Clicking(OnWall(100, -40)).Run();
    EXPECT_TRUE(SameShapes(ObjectsOfKind(line), WallOpenBetween(50, 150)));
    EXPECT_EQ(gWindSet, sBegunWith);
}

TEST_F(WindowTool, TheProceduralFormDoesNotCutForAnInteractiveWindow)
{
    const auto procedural = Procedural();
    sBegunWith = {.Intrctive = true};
    const TGObject shorter = WallLine(0, 160, 0);
    Given({shorter, Wall()[1]});
    Dragging(OnWall(30, 0), OnWall(40, kThickness));
    Clicking(OnWall(40, -40)).Run();
    EXPECT_EQ(Glass().size(), 3u);
    // The same place gives three panes as with the clicked tool, but the longer face stays whole
    // here instead of keeping only its piece past 160.
    EXPECT_TRUE(SameShapes(ObjectsOfKind(line), {shorter, Wall()[1], LineAcross(0), LineAcross(160)}));
}

TEST_F(WindowTool, HoverMarksTheEndsOnASlantedWall)
{
    angle = 30;
    Given(Wall());
    const auto marksEnd = [this] {
        const auto end = [this] {
            // A patch of 13 by 13 pixels around the wall's point 125, where one end of the
            // narrower window will be.
            return Seen().copy(QRect(At(OnWall(125, 0)).toPoint() - QPoint(6, 6), QSize(13, 13)));
        };
        // The first picture is taken with a window of 100 around 102, whose ends at 52 and 152 are
        // far from the patch. The second, of 50 around 100, ends at 75 and 125, so only then can a
        // mark change the patch.
        gWindSet.WindWide = 2 * kWide * kScale;
        Move(OnWall(102, 0));
        const QImage unmarked = end();
        gWindSet.WindWide = kWide * kScale;
        Move(OnWall(100, 0));
        return end() != unmarked;
    };
    gWindSet.Intrctive = true; // no balloon
    EXPECT_TRUE(marksEnd());
    const auto procedural = Procedural();
    EXPECT_TRUE(marksEnd());
}

} // namespace
