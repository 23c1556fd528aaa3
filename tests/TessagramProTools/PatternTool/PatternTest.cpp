/*
 * Checks the brick patterns at two levels. The PatternBench tests give an outline to PatternJob
 * directly and measure the pieces, while the BricksTool tests click in a scene and look at which
 * shape is filled, what is left free and where the group lies among the other objects. Bricks()
 * finds that group on the current layer, and AreaOf adds up its pieces without the joints, so a
 * share of the outline's area tells whether it is well filled. The size of a brick depends on the
 * scale, so both fixtures begin at 1 : 50.
 */
#include "Harness/SavedDrawing.h"
#include "Platform/Defaults.h"
#include "TessagramPro/Geometry/ObjectEnds.h"
#include "TessagramPro/Operations/SplineObjects.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/ToolBench.h"
#include "TessagramProTools/PatternTool/PatternJob.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Operations/Attach.h"

#include <numbers>

using T = TGObjectType;

namespace {

double AreaOf(const TGObject& group)
{
    double area = 0;
    for (const TGObject& brick : group.GroupList())
        area += ObjectArea(&brick);
    return area;
}

/// A gable with a round window. The outline runs to the window and back.
std::vector<TGPoint> Gable()
{
    // The outline goes from the top of the gable at (200, 0) down to the window and returns to the
    // same point, so that one polygon can have a hole. Steps of 5 degrees from 0 to 72 close the
    // circle at (200, 120), where it began.
    std::vector<TGPoint> points{{0, 300}, {0, 150}, {200, 0}};
    for (int step = 0; step <= 72; ++step) {
        const double angle = step * std::numbers::pi / 36;
        points.push_back({200 + 40 * std::sin(angle), 160 - 40 * std::cos(angle)});
    }
    points.insert(points.end(), {{200, 0}, {400, 150}, {400, 300}, {0, 300}});
    return points;
}

TGUnitRecord OneToFifty()
{
    TGUnitRecord units(kMetres, 2);
    units.SetScale(50);
    return units;
}

class PatternBench : public ToolBench
{
protected:
    PatternBench() { db->SetDefaultUnits(OneToFifty()); }
};

class BricksTool : public ProceduralScenario
{
protected:
    BricksTool() { db->SetDefaultUnits(OneToFifty()); }

    TGObject Bricks() const
    {
        const Shapes objects = Objects();
        const auto bricks = std::ranges::find_if(objects, IsBrickwork);
        // An empty group stands for missing bricks, so a test then fails on a count or an area of
        // nothing.
        return bricks == objects.end() ? TGObject(T::grp) : *bricks;
    }
};

} // namespace

TEST_F(PatternBench, EveryPatternFillsItsOutlineAndNothingSticksOut)
{
    // The loop below takes its styles from the constant and uses them as an index, so the list
    // must be exactly as long.
    ASSERT_EQ(BrickPatterns().size(), kBrickPatterns);
    const TGPolygonRef outline(Gable());
    const double whole = PolyArea(outline);
    const double window = std::numbers::pi * 40 * 40;
    // The gable has 60000 + 30000 = 90000 and the round window about 5027, which leaves some
    // 84973. The window has 72 straight sides and is smaller than a true circle by about 6, well
    // within the 100.
    EXPECT_NEAR(whole, 400 * 150 + 200 * 150 - window, 100);
    for (int style = 0; style < kBrickPatterns; ++style) {
        const aFernPattern& pattern = BrickPatterns()[size_t(style)];
        double covered = 0;
        for (const aBrick& brick : pattern.bricks)
            covered += brick.width * brick.height;
        // The part of one repeat of the pattern that is brick and not joint. The filled outline
        // must have nearly the same share, so missing or doubled pieces would show.
        const double share = covered / (pattern.width * pattern.height);
        EXPECT_GT(share, 0.75) << pattern.name;
        EXPECT_LT(share, 1) << pattern.name << ": there are joints";

        PatternToolRec set;
        set.mPatternStyle = style;
        TGObject group;
        ASSERT_EQ(PatternJob(set).CreatePatternObj(db, {outline, {}}, group), PatternJob::Result::done);
        EXPECT_NEAR(AreaOf(group) / whole, share, 0.02) << pattern.name;
        for (const TGObject& brick : group.GroupList()) {
            const TGPoint middle = brick.Bounds().MidPt();
            ASSERT_TRUE(TGRect(-0.01, -0.01, 400.01, 300.01).Contains(brick.Bounds())) << pattern.name;
            // Only whole bricks are tested by their middle. Cut pieces are polygons, and their
            // bounds say little about where they lie.
            if (brick.ObjectType() == T::rect)
                ASSERT_GT(LineLength(middle, {200, 160}), 40) << pattern.name;
        }
    }
}

TEST_F(PatternBench, KeepsAllPiecesAndRefusesTooMany)
{
    // Two legs that are narrower than a brick, and a part that contains no corner of a brick.
    const TGPolygonRef comb(
        std::vector<TGPoint>{{0, 0}, {1, 0}, {1, 3}, {2, 3}, {2, 0}, {3, 0}, {3, 4}, {0, 4}, {0, 0}});
    TGObject group;
    PatternToolRec set;
    set.mPatternStyle = 15; // panels of 1.2 m: a single one covers everything
    PatternJob(set).CreatePatternObj(db, {comb, {}}, group);
    // The comb has 3 × 4 less a gap of 1 × 3, so 9. One panel covers it without joints, so the
    // whole area must come back and no leg may be lost.
    EXPECT_NEAR(AreaOf(group), PolyArea(comb), 1e-3);
    set.mPatternStyle = 0;
    const TGPolygonRef town(std::vector<TGPoint>{{0, 0}, {1e5, 0}, {1e5, 1e5}, {0, 0}});
    // Half of 1e5 × 1e5 is 5e9 square points. The job has to refuse this instead of drawing it.
    EXPECT_EQ(PatternJob(set).CreatePatternObj(db, {town, {}}, group), PatternJob::Result::tooMany);
    // A style of 25 is not taken and leaves 0, and a noise of 0 ends up as 90.
    set.Read({{"mPatternStyle", 25}, {"ColorNoiseMode", 1}, {"NoiseAmt", 0}});
    EXPECT_EQ(set.mPatternStyle, 0);
    EXPECT_EQ(set.NoiseAmt, 90);
}

TEST_F(BricksTool, FillsAShapeInOneStepAndLeavesIt)
{
    TGObject wall = BoxShape(T::rect, {100, 100, 500, 300});
    wall.SetFillPattern(kNonePat());
    Given({wall, LineShape({600, 100}, {600, 300})});
    Choose(fwPatternToolID);
    const quint64 before = UndoPlace();
    Click({300, 200});
    ASSERT_EQ(Objects().size(), 3);
    // The wall is second because the bricks went behind it: it has no fill and would otherwise be
    // covered at its outline.
    EXPECT_TRUE(SameShape(Objects()[1], wall));
    EXPECT_GT(Bricks().GroupList().size(), 1);
    Undo();
    // Neither a press that is cancelled nor a click on a bare line may add a step to undo.
    Pressing({300, 200}).KeyDown(Qt::Key_Escape).KeyUp(Qt::Key_Escape).Release(At({300, 200})).Run();
    Click({600, 200});
    EXPECT_EQ(UndoPlace(), before);
}

TEST_F(BricksTool, AreAsLargeOnAShapeOfAnotherScaleAndLieThere)
{
    const Platform::TemporaryDefault allLayers("TX10_AllLayers", true);
    Given({BoxShape(T::rect, {100, 100, 500, 300})});
    Choose(fwPatternToolID);
    Click({300, 200});
    const size_t bricks = Bricks().GroupList().size();
    Undo();
    db->AddLayer();
    // The current layer now has another scale than the shape. If it counted, the bricks would be
    // five times as large and far fewer than before.
    db->SetEffectiveScale(10);
    for (const bool isGrouped : {false, true}) {
        if (isGrouped) {
            db->SetCurrentLayerIndex(0);
            db->SelectAll();
            db->GroupSelected();
            db->SetCurrentLayerIndex(1);
        }
        Click({300, 200});
        // The bricks must join the shape on its own layer and not land on the current one.
        EXPECT_TRUE(Objects().empty()) << isGrouped;
        db->SetCurrentLayerIndex(0);
        ASSERT_EQ(Objects().size(), 2) << isGrouped;
        EXPECT_EQ(Bricks().GroupList().size(), bricks) << isGrouped;
        Undo();
    }
}

TEST_F(BricksTool, KeepAWindowFreeThatLiesAcrossTwoFields)
{
    const TGRect window(250, 150, 350, 250);
    Given({BoxShape(T::rect, {100, 100, 300, 300}), BoxShape(T::rect, {300, 100, 500, 300}),
           BoxShape(T::rect, window)});
    Choose(fwPatternToolID);
    // Slightly smaller than the window, so that bricks that just touch its edge do not count as
    // lying in it.
    TGRect inside = window;
    inside.Inset(0.01);
    for (const double h : {150, 450}) {
        Click({h, 200});
        ASSERT_EQ(Objects().size(), 4);
        const TGObjectList bricks = Bricks().GroupList();
        EXPECT_GT(bricks.size(), 100);
        EXPECT_TRUE(std::ranges::none_of(bricks, [&](const TGObject& brick) {
            // Cut pieces are left out, because the bounds of a piece that goes round a corner can
            // reach into the window.
            return brick.ObjectType() == T::rect && NaiveSectTRect(brick.Bounds(), inside);
        }));
        // Each field is 200 × 200 and holds half the window, 50 × 100, so at most 35000 can be
        // covered.
        EXPECT_LT(AreaOf(Bricks()), 200 * 200 - 100 * 50);
        Undo();
    }
}

TEST_F(BricksTool, TakesTheShapeWithoutFillInFrontButNotTheFrameRoundAll)
{
    TGObject wall = BoxShape(T::rect, {100, 100, 500, 300});
    TGObject opening = BoxShape(T::rect, {200, 150, 300, 250}), frame = BoxShape(T::rect, {50, 50, 550, 350});
    wall.SetFillPattern(kWhitePat());
    opening.SetFillPattern(kNonePat());
    frame.SetFillPattern(kNonePat());
    TGObject path = PolyShape({{120, 120}, {480, 120}, {480, 280}}); // if closed, it would contain the click
    path.SetFillPattern(kNonePat());
    Given({wall, opening, frame, path});
    Choose(fwPatternToolID);
    // At (250, 200) the opening is in front of the wall and gets the bricks. At (400, 200) the
    // frame is in front too, but it goes round everything, so the wall gets them.
    for (const auto& [click, filled] : {std::pair(TGPoint(250, 200), opening), {TGPoint(400, 200), wall}}) {
        Click(click);
        ASSERT_EQ(Objects().size(), 5);
        const TGRect bricks = Bricks().Bounds(), area = filled.Bounds();
        // The bricks may end a little inside the edge, hence the tolerance.
        EXPECT_NEAR(bricks.Width(), area.Width(), 2);
        EXPECT_NEAR(bricks.Height(), area.Height(), 2);
        Undo();
    }
}

TEST_F(BricksTool, FillTheInnermostOfTheShapesWithoutFillAndElseTheFrontmost)
{
    const TGRect inner(200, 150, 300, 250), room(100, 100, 400, 300), across(250, 120, 500, 200),
        sheet(50, 50, 550, 350);
    Choose(fwPatternToolID);
    const auto filled = [&](const std::vector<TGRect>& boxes, const TGPoint& click) {
        db->Clear();
        // Set again after Clear, because the size of the bricks depends on the scale.
        db->SetDefaultUnits(OneToFifty());
        TGObject path =
            PolyShape({{120, 120}, {380, 120}, {380, 280}}); // if closed, it would contain the click
        path.SetFillPattern(kNonePat());
        Given({path});
        // The boxes are drawn in the order of the list, so a later one is in front of an earlier
        // one.
        for (const TGRect& box : boxes) {
            TGObject shape = BoxShape(T::rect, box);
            shape.SetFillPattern(kNonePat());
            Given({shape});
        }
        Click(click);
        return Bricks().Bounds();
    };
    const auto isAbout = [](const TGRect& a, const TGRect& b) {
        return EqualTPt(a.TopLeft(), b.TopLeft(), 2.0) && EqualTPt(a.BottomRight(), b.BottomRight(), 2.0);
    };
    const TGPoint inRoom(350, 250), inInner(220, 220), inBoth(350, 150);
    // The room lies inside the sheet and wins, whichever of them is in front.
    EXPECT_TRUE(isAbout(filled({room, sheet}, inRoom), room));
    EXPECT_TRUE(isAbout(filled({sheet, room}, inRoom), room));
    EXPECT_TRUE(isAbout(filled({inner, sheet, room}, inInner), inner));
    // Neither of these two contains the other, so the order decides: with the list turned round,
    // the other one is filled.
    EXPECT_TRUE(isAbout(filled({across, room, sheet}, inBoth), room));
    EXPECT_TRUE(isAbout(filled({room, across}, inBoth), across));
}

TEST_F(BricksTool, FillASpline)
{
    const auto spline = [](const TGRect& box) {
        TGObject shape;
        // The conversion gives a group with the spline as its first part, so the fill is taken
        // away from that part and not from the group.
        ConvertPolyToSpline({}, PolyShape(TGPolygonRef(box, 0).Points()), shape);
        shape.GroupList()[0].SetFillPattern(kNonePat());
        return shape;
    };
    const auto areaOf = [](const TGObject& shape) { return ObjectArea(&JoinablePath(shape)); };
    const TGObject terrace = spline({100, 100, 500, 300});
    Choose(fwPatternToolID);
    Given({terrace});
    Click({150, 200});
    // The bricks are compared with the area of the curve itself, not of the box it was made from.
    // About 0.82 is the share of brick without joints.
    EXPECT_NEAR(AreaOf(Bricks()) / areaOf(terrace), 0.82, 0.03);
}

TEST_F(BricksTool, LeaveSingleShapesFreeAndLieUnderGroupedFurniture)
{
    const TGObject floor = BoxShape(T::rect, {100, 100, 500, 300});
    const TGObject pillar = BoxShape(T::rect, {250, 150, 350, 250});
    Choose(fwPatternToolID);
    const Platform::TemporaryDefault allLayers("TX10_AllLayers", true);
    const auto tiled = [&](const Shapes& scene, bool fromLayerInFront = false) {
        db->Clear();
        db->SetDefaultUnits(OneToFifty());
        Given(scene);
        // The click then comes from an empty layer in front of the scene. Bricks() reads the
        // current layer, so an area other than 0 also shows that the bricks came onto it.
        if (fromLayerInFront)
            db->AddLayer();
        Click({150, 200});
        return AreaOf(Bricks());
    };
    // These two areas are the measure for the cases below: the floor filled completely, and the
    // floor with the pillar left out.
    const double whole = tiled({floor}), around = tiled({floor, pillar});
    EXPECT_LT(around, 400 * 200 - 100 * 100);
    EXPECT_NEAR(tiled({GroupOf({floor}), pillar}), around, 1);
    // Furniture in a group of its own can lie on top of the bricks, so the floor is filled below
    // it as well.
    EXPECT_NEAR(tiled({floor, GroupOf({pillar, pillar})}), whole, 1);
    // But in front of the furniture, bricks would hide it.
    EXPECT_NEAR(tiled({GroupOf({floor, GroupOf({pillar, pillar})})}), around, 1);
    EXPECT_NEAR(tiled({floor, GroupOf({pillar, pillar})}, true), around, 1);
}

TEST_F(BricksTool, FillAWallWithARoundTop)
{
    Given({LineShape({450, 250}, {450, 350}), LineShape({450, 350}, {150, 350}),
           LineShape({150, 350}, {150, 250}), ArcShape({300, 250}, 150, 270, 180)});
    for (TGObject& part : db->CurrentList())
        part.Select();
    // Joins the three lines and the arc into one shape. It works on what is selected, so the parts
    // are selected first.
    AttachSelected(db, true);
    // The straight part is 300 × 100, and the top is half a circle with a radius of 150. Both are
    // written with 150 taken out.
    const double wall = 150 * (2 * 100 + std::numbers::pi * 150 / 2);
    Choose(fwPatternToolID);
    // The first two places are inside the wall, the second close under the arc. The last two are
    // on the outline: the top of the arc at 250 - 150 = 100, and the left side.
    for (const TGPoint& click : {TGPoint(200, 300), {300, 110}, {300, 100}, {150, 300}}) {
        Click(click);
        EXPECT_NEAR(AreaOf(Bricks()) / wall, 0.82, 0.03) << click.h;
        Undo();
    }
}

TEST_F(BricksTool, FillTheShapeBehindALineThatIsClicked)
{
    TGObject wall = BoxShape(T::rect, {100, 100, 500, 300});
    wall.SetFillPattern(kWhitePat());
    const TGObject line = LineShape({50, 200}, {550, 200});
    // The line is there twice, alone and in a group, and both are in front of the wall where the
    // click goes.
    Given({wall, line, GroupOf({line})});
    Choose(fwPatternToolID);
    Click({300, 200});
    EXPECT_NEAR(Bricks().Bounds().Width(), 400, 2);
}

TEST_F(BricksTool, LetTheEdgeOfTheirShapeBeMeasuredWhereItIsRound)
{
    const TGRect pool(100, 100, 500, 300);
    Given({BoxShape(T::oval, pool)});
    Choose(fwPatternToolID);
    Click({300, 200});
    ASSERT_EQ(Objects().size(), 2);
    const auto expectOwnPoints = [&] {
        // These are the four points where the oval touches its box. The corners of cut bricks lie
        // close by, and the pointer must still snap to the point of the oval, also when both are
        // in a group.
        for (const TGPoint& end : {pool.MidLeft(), pool.TopMid(), pool.MidRight(), pool.BottomMid()})
            for (const TGPoint& beside : {TGPoint(1, 3), TGPoint(-3, 1), TGPoint(-1, -3)})
                EXPECT_EQ(db->SnapOrGridPt(end + beside), end) << beside.h;
    };
    expectOwnPoints();
    db->SelectAll();
    db->GroupSelected();
    expectOwnPoints();
    // Takes back the grouping, since Bricks() looks at whole objects and would not find bricks
    // inside a group.
    Undo();

    double farthest = 0;
    for (const TGObject& brick : Bricks().GroupList())
        if (brick.ObjectType() == T::poly)
            for (const TGPoint& corner : brick.PolygonRef().Points()) {
                // Scales the oval to a circle with a radius of 1, so that a corner on the edge has
                // a length of 1. The shortfall from 1 is then how far a cut runs inside the curve.
                const TGPoint round = (corner - pool.MidPt()) / TGPoint(200, 100);
                if (round.Length() > 0.9999) // the others are not on a cut
                    farthest = std::max(farthest, 1 - round.Length());
            }
    EXPECT_LT(farthest, 1e-5); // a hundredth of a millimeter
}

TEST_F(BricksTool, MoveTogetherOrStay)
{
    const TGRect wall(100, 100, 500, 300);
    const struct
    {
        // A frame from 470 to 510 holds just the right edge of the wall, which ends at 500. One
        // from 90 holds the whole wall with its bricks.
        double frameLeft;
        bool isGrouped;
    } cases[] = {{470, false}, {470, true}, {90, false}};
    for (const TGToolID& tool : {fwMovePointsToolID, kMovePointsToolID})
        for (const auto& [frameLeft, isGrouped] : cases) {
            db->Clear();
            db->SetDefaultUnits(OneToFifty());
            Given({BoxShape(T::rect, wall)});
            Choose(fwPatternToolID);
            Click({300, 200});
            ASSERT_EQ(Objects().size(), 2);
            // The group must still be known as brickwork after saving and opening.
            EXPECT_TRUE(IsBrickwork(SavedAndOpened(*db)->CurrentList()[1]));
            // A copy, because the drag changes the group itself.
            const TGObject before = Objects()[1].Copy();
            if (isGrouped) {
                db->SelectAll();
                db->GroupSelected();
            }
            Choose(tool);
            // The first drag draws the frame, and the second, outside the shapes, moves what was
            // in it.
            Dragging({frameLeft, 90}, {510, 310});
            Dragging({600, 350}, {640, 350}).Run();

            const Shapes after = isGrouped ? LiveObjects(Objects()[0].GroupList()) : Objects();
            // Read from the wall's right edge, which moves in every case. The bricks are compared
            // with this shift and not with 40, so a snap does not matter.
            const double shift = after[0].Bounds().right - wall.right;
            EXPECT_NEAR(shift, 40, 1); // the drag may snap
            const bool areAllIn = frameLeft < wall.left;
            const TGObjectList bricks = before.GroupList(), bricksAfter = after[1].GroupList();
            for (size_t index = 0; index < bricks.size(); ++index) {
                TGObject brick = bricks[index].Copy();
                // If the frame held everything, the bricks go along with the wall. If only an edge
                // was moved, they stay exactly where they were, and a remark says so.
                brick.Offset(db, {areAllIn ? shift : 0, 0});
                ASSERT_TRUE(SameShape(bricksAfter[index], brick));
            }
            EXPECT_EQ(RemarkOfLastPress(),
                      areAllIn ? "" : "Bricks and tiles stay as they are: delete them, then draw new ones");
        }
}

TEST_F(BricksTool, LieDirectlyBehindAnOutlineAndDirectlyInFrontOfAFilledOne)
{
    const TGObject crossing = LineShape({50, 200}, {550, 200});
    for (const bool isFilled : {false, true})
        for (const bool isGrouped : {false, true}) {
            SCOPED_TRACE(testing::Message() << isFilled << isGrouped);
            db->Clear();
            db->SetDefaultUnits(OneToFifty());
            TGObject wall = BoxShape(T::rect, {100, 100, 500, 300});
            wall.SetFillPattern(isFilled ? kWhitePat() : kNonePat());
            Given({crossing, isGrouped ? GroupOf({wall}) : wall, crossing});
            Choose(fwPatternToolID);
            for (size_t laid = 1; laid <= 2; ++laid) { // the second click is on the outline, in front
                // The place (300, 170) is inside the wall and away from the crossing lines at 200.
                // The other one is on the wall's left edge.
                Click(laid == 1 ? TGPoint(300, 170) : TGPoint(100, 170));
                const Shapes objects = Objects();
                ASSERT_EQ(objects.size(), 3 + laid);
                // The scene is a line, the wall and a line, at 0 to 2. Behind an outline the
                // bricks come to 1 and push the wall to 2, and a second layer of them comes to 2,
                // again directly behind it. In front of a filled wall they come to 2.
                const size_t place = isFilled ? 1 + laid : laid;
                EXPECT_TRUE(IsBrickwork(objects[place]));
                EXPECT_TRUE(objects[place].Selected());
                // The upper line must stay in front, so the bricks are put next to the wall and
                // not on top of the drawing.
                EXPECT_TRUE(SameShape(objects.back(), crossing));
                EXPECT_EQ(RemarkOfLastPress().startsWith("The bricks cover half the outline"), isFilled);
                if (isFilled)
                    break;
            }
        }
}
