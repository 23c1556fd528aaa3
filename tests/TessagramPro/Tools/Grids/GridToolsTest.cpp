/*
 * Checks the line grids that tile floors and the tools that lay tiles or repeat objects over an
 * area. LineGrid is tested alone: how many pieces of its lines lie inside a polygon at any turn,
 * with holes and with unusable spacings. The tests on GridTools play a press inside an area and a
 * release at the point where the pattern is anchored. The results arrive as groups, so the tests
 * count the groups and their members. Options typed into the dialog outlast a tool, and several
 * tests restore them at the end.
 */
#include "Platform/Defaults.h"
#include "Tessagram/Inspectors/TGHorizontalInspectorView.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Operations/PolygonObjects.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Tools/Grids/LineGrid.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/CurrentSymbol.h"

using T = TGObjectType;

namespace {

TEST(LineGridTest, HasAsManyLinesAtEveryTurn)
{
    const TGObject floor = ClosedPolygon({{0, 0}, {100, 0}, {100, 60}, {40, 60}, {40, 100}, {0, 100}});
    for (int degrees = 0; degrees < 360; degrees += 15) {
        // The odd offset and the turn bring rounding into the coordinates, and lines along an edge
        // must still count.
        const Pose pose{-DegToRad(degrees), {1000.1, -2000.3}};
        double length = 0;
        // Anchored at a corner, and far outside.
        for (const TGPoint& anchor : {TGPoint(0, 0), TGPoint(-180, 2000)}) {
            // Both anchors give the same lines, because 2000 is a multiple of the spacing 20. They
            // lie at 0, 20, 40, 60, 80 and 100; the first four are 100 long and the last two 40.
            const std::vector<LineGrid::Piece> pieces =
                LineGrid(degrees, 20, pose(anchor)).PiecesInside(pose(floor).PolygonRef());
            EXPECT_EQ(pieces.size(), 6) << degrees;
            for (const LineGrid::Piece& piece : pieces)
                length += piece.to - piece.from;
        }
        EXPECT_NEAR(length, 2 * (4 * 100 + 2 * 40), 1e-6) << degrees;
    }
}

TEST(LineGridTest, RefusesSpacingsThatCannotBeUsed)
{
    const TGRect area(0, 0, 1000, 1000);
    // Zero, negative and undefined spacings give no grid, and 0.001 would need more than a million
    // lines here.
    for (const double spacing : {0.0, -5.0, 0.001, double(NAN)})
        EXPECT_FALSE(LineGrid(30, spacing, {}).CanFill(area)) << spacing;
    EXPECT_TRUE(LineGrid(30, 5000, {}).CanFill(area));
    // A spacing larger than the area is allowed but may leave it empty. Angles count
    // counterclockwise, so the line through (-100, -100) rises away from the area, and its
    // neighbours are 5000 away.
    EXPECT_TRUE(LineGrid(30, 5000, {-100, -100}).PiecesInside(TGPolygonRef(area, 0)).empty());
}

TEST(LineGridTest, RunsOnWhereTheOutlineGoesToAHole)
{
    const std::vector<TGPoint> hole{{150, 150}, {150, 250}, {250, 250}, {250, 150}, {150, 150}};
    std::vector<TGPoint> region{{100, 100}, {300, 100}, {300, 300}, {100, 300}, {100, 100}};
    region.insert(region.end(), hole.begin(), hole.end());
    // The outline leads from (100, 100) to the hole at (150, 150) and back along the same way. A
    // line at 130 crosses this connection and must stay in one piece, while a line at 200 is
    // interrupted by the hole itself.
    EXPECT_EQ(LineGrid(0, 1000, {200, 130}).PiecesInside(TGPolygonRef(region)).size(), 1);
    EXPECT_EQ(LineGrid(0, 1000, {200, 200}).PiecesInside(TGPolygonRef(region)).size(), 2);
}

class GridTools : public ProceduralScenario
{
protected:
    // The floor and the walls are among the objects as well, so only the groups made by the tool
    // are picked out.
    static Shapes GroupsIn(const Shapes& objects)
    {
        Shapes groups;
        std::ranges::copy_if(objects, std::back_inserter(groups),
                             [](const TGObject& object) { return object.ObjectType() == T::grp; });
        return groups;
    }
    static size_t SizeOf(const TGObject& group) { return LiveObjects(group.GroupList()).size(); }
    /// The options button is left of the help button.
    void SetInOptions(const std::function<void(QDialog&)>& change) { ChangeOptions(-14, change); }

    // The room below is calculated from this value, so it has to be declared first.
    const double mTile = Millimeters2Points(25);
    /// An area of exactly 4 × 2 tiles.
    const TGRect mRoom{100, 100, 100 + 4 * mTile, 100 + 2 * mTile};
};

TEST_F(GridTools, AFloorIsTiledFromACorner)
{
    TGObject floor = BoxShape(T::rect, mRoom);
    floor.SetFillPattern(kWhitePat());
    Given({floor});
    Choose(fwGridLineToolID);
    const quint64 place = UndoPlace();
    Dragging({150, 120}, mRoom.TopLeft()).Run();
    const Shapes groups = GroupsIn(Objects());
    ASSERT_EQ(groups.size(), 2);
    // Four tiles in a row need five lines, and two need three, since the lines along the walls
    // count.
    EXPECT_EQ(SizeOf(groups[0]), 5);
    EXPECT_EQ(SizeOf(groups[1]), 3);
    Undo();
    EXPECT_EQ(UndoPlace(), place);

    // With the middle of a tile in the corner, there is one line less in each direction.
    Pressing({150, 120}).Move(At({130, 130}));
    // The two taps come between press and release, because Alt changes the anchor during a drag.
    for (int tap = 0; tap < 2; ++tap)
        Tapping(Qt::Key_Alt);
    Releasing(mRoom.TopLeft()).Run();
    const Shapes shifted = GroupsIn(Objects());
    ASSERT_EQ(shifted.size(), 2);
    // The lines now lie at half tiles: 0.5 to 3.5 across four tiles, and 0.5 and 1.5 across two.
    EXPECT_EQ(SizeOf(shifted[0]), 4);
    EXPECT_EQ(SizeOf(shifted[1]), 2);
    Undo();

    // Escape after a finished drag leaves the tiles alone, and Escape during a drag gives them up.
    // One step is therefore left, and a single Undo leads back to the start.
    Dragging({150, 120}, mRoom.TopLeft()), Tapping(Qt::Key_Escape).Run();
    Pressing({150, 120}).Move(At({130, 130})), Tapping(Qt::Key_Escape), Releasing({130, 130}).Run();
    Undo();
    EXPECT_EQ(UndoPlace(), place);
}

TEST_F(GridTools, TheFirstTilesAreAsLargeOnPaperAtEachScale)
{
    TGObject floor = BoxShape(T::rect, mRoom);
    floor.SetFillPattern(kWhitePat());
    Given({floor});
    for (const double scale : {100, 1}) {
        // Going through the Selection Tool means that the grid tool is chosen afresh after the
        // scale has changed.
        Choose(selectionToolID);
        db->SetEffectiveScale(scale);
        Choose(fwGridLineToolID);
        Dragging({150, 120}, mRoom.TopLeft()).Run();
        const Shapes groups = GroupsIn(Objects());
        ASSERT_EQ(groups.size(), 2) << scale;
        EXPECT_EQ(SizeOf(groups[0]), 5) << scale;
        EXPECT_EQ(SizeOf(groups[1]), 3) << scale;
        Undo();
    }
}

TEST_F(GridTools, TilesAreAsLargeOnAFloorOfAnotherScaleAndLieThere)
{
    const Platform::TemporaryDefault allLayers("TX10_AllLayers", true);
    TGObject floor = BoxShape(T::rect, mRoom);
    floor.SetFillPattern(kWhitePat());
    Given({floor});
    Choose(fwGridLineToolID);
    db->AddLayer();
    db->SetEffectiveScale(10);
    Dragging({150, 120}, mRoom.TopLeft()).Run();
    // The new layer stays empty, since the tiles go to the layer of the floor and use its scale.
    EXPECT_TRUE(Objects().empty());
    db->SetCurrentLayerIndex(0);
    const Shapes groups = GroupsIn(Objects());
    ASSERT_EQ(groups.size(), 2);
    EXPECT_EQ(SizeOf(groups[0]), 5);
    EXPECT_EQ(SizeOf(groups[1]), 3);
}

TEST_F(GridTools, ARoomOfLinesIsTiledAlongASlantedWall)
{
    // The walls cross. The room between them measures 100 × 50 mm.
    const Pose pose{std::atan2(3, 4), {250, 100}};
    const TGRect room(0, 0, 4 * mTile, 2 * mTile);
    const Shapes walls{pose(LineShape({-20, 0}, {room.right + 20, 0})),
                       pose(LineShape({0, -20}, {0, room.bottom + 20})),
                       pose(LineShape({-20, room.bottom}, {room.right + 20, room.bottom})),
                       pose(LineShape({room.right, -20}, {room.right, room.bottom + 20}))};
    Given(walls);
    Choose(fwGridLineToolID);
    // Alt and a click on a wall take over its direction for the tiles.
    player->KeyDown(Qt::Key_Alt), Clicking(pose({80, 0})).KeyUp(Qt::Key_Alt).Run();
    SetInOptions([&](QDialog& dialog) {
        Enter(dialog, u"Tiles along:Global"_qs, u"50 mm"_qs);
        Enter(dialog, u"mAcrossGlobal"_qs, u"25 mm"_qs);
        Pick(dialog, u"mGridTypeBtn"_qs, 1);
    });
    // A quick click returns to the Selection Tool. A press with a pause fills the room.
    player->Move(At(pose({100, 100})))
        .Press(At(pose({100, 100})))
        .After(0.03)
        .Release(At(pose({100, 100})))
        .Run();
    EXPECT_EQ(Objects().size(), 4);
    // The quick click has put the tool down, so it must be chosen again.
    Choose(fwGridLineToolID);
    Pressing(pose({100, 100})).After(0.02).Move(At(pose({90, 90}))); // drags immediately
    Releasing(pose({0, 0})).Run();
    const Shapes groups = GroupsIn(Objects());
    // This grid type has lines in one direction only, which makes one group. With 25 mm across a
    // room of 50 mm these are three rows.
    ASSERT_EQ(groups.size(), 1);
    Shapes lines;
    for (int row = 0; row <= 2; ++row)
        lines.push_back(pose(LineShape({0, row * mTile}, {room.right, row * mTile})));
    EXPECT_TRUE(SameShapes(LiveObjects(groups[0].GroupList()), lines, 1e-3));
    // Puts back tiles of 25 mm, lines in both directions and the angle 0, on which the other tests
    // rely.
    SetInOptions([&](QDialog& dialog) {
        Enter(dialog, u"Tiles along:Global"_qs, u"25 mm"_qs);
        Pick(dialog, u"mGridTypeBtn"_qs, 2);
        Enter(dialog, u"Angle:"_qs, u"0"_qs);
    });
}

TEST_F(GridTools, AClickIntoARoomLetsTheTilesFollowToTheNextClick)
{
    TGObject room = BoxShape(T::rect, mRoom);
    room.SetFillPattern(kNonePat());
    for (const bool quickClickPutsDown : {true, false}) {
        const Platform::TemporaryDefault preference("TX10_QuickClickToolFallOut", quickClickPutsDown);
        db->Clear();
        Given({room});
        Choose(fwGridLineToolID);
        // Where a quick click puts the tool down, the press has to last longer. Otherwise a short
        // one must do.
        Pressing({150, 140}).After(quickClickPutsDown ? 0.3 : 0.03).Release(At({150, 140}));
        player->Move(At({170, 150}));
        Clicking(mRoom.TopLeft()).Run();
        const Shapes groups = GroupsIn(Objects());
        ASSERT_EQ(groups.size(), 2) << quickClickPutsDown;
        EXPECT_EQ(SizeOf(groups[0]), 5) << quickClickPutsDown;
        EXPECT_EQ(SizeOf(groups[1]), 3) << quickClickPutsDown;
    }
}

TEST_F(GridTools, TilesLieBehindTheLineOfAnOutlineAndInFrontOfAFill)
{
    const TGObject table = LineShape({50, 90}, {50, 200});
    for (const bool isFilled : {false, true}) {
        db->Clear();
        TGObject floor = BoxShape(T::rect, mRoom);
        floor.SetFillPattern(isFilled ? kWhitePat() : kNonePat());
        Given({floor, table});
        Choose(fwGridLineToolID);
        Pressing({150, 120}).After(0.02).Move(At({130, 130}));
        Releasing(mRoom.TopLeft()).Run();
        const Shapes objects = Objects();
        ASSERT_EQ(objects.size(), 4);
        // Tiles in front of an outline would cover its line, and tiles behind a fill would not be
        // seen. The two groups therefore take places 0 and 1 or places 1 and 2.
        EXPECT_TRUE(SameShape(objects[isFilled ? 0 : 2], floor));
        EXPECT_TRUE(SameShape(objects[3], table));
        EXPECT_EQ(SizeOf(objects[isFilled ? 1 : 0]), 5);
    }
}

TEST_F(GridTools, TreesStandInRowsOverAnArea)
{
    // The legs of the triangle are 80 mm long, so rows 20 mm apart hold 5, 4, 3, 2 and 1 trees.
    // When every second row is shifted by 10 mm, the row of 60 mm has trees at 10, 30 and 50, and
    // the row of 20 mm has one at 10.
    const double step = Millimeters2Points(10);
    TGObject lawn = PolyShape({{200, 100}, {200 + 8 * step, 100}, {200, 100 + 8 * step}, {200, 100}});
    lawn.SetFillPattern(kWhitePat());
    Given({lawn});
    Choose(fwAreaPatterningToolID);
    const auto set = [&](int layout) {
        SetInOptions([=](QDialog& dialog) {
            Enter(dialog, u"Along the rows:"_qs, u"20 mm"_qs);
            Enter(dialog, u"From row to row:"_qs, u"20 mm"_qs);
            Enter(dialog, u"Shift:"_qs, u"10 mm"_qs);
            Pick(dialog, u"mPatDistrBtn"_qs, layout);
        });
    };
    // Trees on the edge count, too.
    for (const auto& [layout, trees] : {std::pair(0, 5 + 4 + 3 + 2 + 1), {1, 5 + 3 + 3 + 1 + 1}}) {
        set(layout);
        const quint64 place = UndoPlace();
        Dragging({220, 120}, {200, 100}).Run();
        const Shapes groups = GroupsIn(Objects());
        ASSERT_EQ(groups.size(), 1) << layout;
        EXPECT_EQ(SizeOf(groups[0]), trees) << layout;
        Undo();
        EXPECT_EQ(UndoPlace(), place);
    }
    set(0);
}

TEST_F(GridTools, TheStripSaysWhatIsMissing)
{
    TGObject lawn = BoxShape(T::rect, {200, 100, 600, 400});
    lawn.SetFillPattern(kWhitePat());
    Given({lawn});
    Choose(fwAreaPatterningToolID);
    for (const auto& [object, distance, remark] :
         {std::tuple(0, "0.001 mm", "Too many: increase the spacing"),
          {2, "20 mm", "Choose or create a symbol in the sidebar's Symbols tab"}}) {
        SetInOptions([&](QDialog& dialog) {
            Pick(dialog, u"mPatModeBtn"_qs, object);
            Enter(dialog, u"Along the rows:"_qs, distance);
        });
        Click({300, 200});
        EXPECT_EQ(window->toolSettingsController()->prompt(), remark);
    }
    // Neither refused click has added anything to the lawn.
    EXPECT_EQ(Objects().size(), 1);
    SetInOptions([&](QDialog& dialog) {
        Pick(dialog, u"mPatModeBtn"_qs, 0);
        Enter(dialog, u"Along the rows:"_qs, u"600 mm"_qs);
        Enter(dialog, u"From row to row:"_qs, u"600 mm"_qs);
    });
    Drag({300, 200}, {320, 220});
    EXPECT_TRUE(window->toolSettingsController()->prompt().startsWith("Only one fits"));
}

TEST_F(GridTools, TheSymbolOfTheMomentAndTheStampsObjectAreRepeated)
{
    const double step = Millimeters2Points(20);
    // Two steps by one give three places in each of two rows, six in all.
    TGObject lawn = BoxShape(T::rect, {200, 100, 200 + 2 * step, 100 + step});
    lawn.SetFillPattern(kWhitePat());
    const TGObject tree = CircleShape({100, 100}, 5);
    Given({lawn, tree, BoxShape(T::rect, {20, 300, 40, 320})});
    TGDB library;
    TGSymbolDataRef bush;
    bush.List().Append(&library, CircleShape({0, 0}, 8));
    library.AddSymbol(bush);
    SetCurrentSymbol(&library, library.SymbolList()[0]);

    Choose(fwAreaPatterningToolID);
    const auto choose = [&](int object) {
        SetInOptions([=](QDialog& dialog) {
            Pick(dialog, u"mPatModeBtn"_qs, object);
            Enter(dialog, u"Along the rows:"_qs, u"20 mm"_qs);
            Enter(dialog, u"From row to row:"_qs, u"20 mm"_qs);
        });
    };
    const auto fill = [&] {
        Dragging({220, 120}, {200, 100}).Run();
        const Shapes groups = GroupsIn(Objects());
        return groups.empty() ? Shapes() : LiveObjects(groups.back().GroupList());
    };
    choose(2);
    const Shapes bushes = fill();
    ASSERT_EQ(bushes.size(), 6);
    // The symbol comes from another library and is taken into the document's own list once, not
    // once for each bush.
    EXPECT_EQ(db->SymbolList().size(), 1);
    // The fourth object stands at the anchored corner, so the lower row comes first in the group.
    EXPECT_EQ(bushes[3].SymbolPt(), TGPoint(200, 100));
    Undo();

    // The first click picks up the tree.
    choose(1);
    Clicking({95, 100}).Run();
    const Shapes trees = fill();
    ASSERT_EQ(trees.size(), 6);
    // The tree was picked up at (95, 100), the left end of its circle, and this point is what is
    // placed on the corner.
    EXPECT_EQ(trees[3].Bounds().MidLeft(), TGPoint(200, 100));
    Undo();
    // Once an object has been picked up, a plain press lays out the pattern. Alt picks up another
    // object instead.
    player->KeyDown(Qt::Key_Alt), Clicking({20, 310}).KeyUp(Qt::Key_Alt).Run();
    EXPECT_EQ(fill().at(0).ObjectType(), T::rect);
    choose(0);
    // The library is a local variable, so the current symbol is cleared before the library goes
    // away.
    SetCurrentSymbol(nullptr, TGObject());
}

} // namespace
