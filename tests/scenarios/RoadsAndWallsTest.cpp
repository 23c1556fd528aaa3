/*
 * Draws roads, walls, joists and track lanes at 1 : 50 and compares them with shapes computed from
 * the same real lengths. Coordinates are points on paper, while typed distances are millimeters of
 * the building, so kMillimetre converts between the two. The first scenario is one long history
 * that ends by undoing and redoing it. The later ones look at single tools, and read pen colors as
 * a string or check areas. The tools take their options from global settings, which therefore have
 * to be set before a gesture is played.
 */
#include "Harness/SavedDrawing.h"
#include "Story.h"
#include "Tessagram/Application/Commands.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Runtime/ToolServices.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Tools/Offsets/LinkedOffsets.h"
#include "TessagramPro/Tools/Offsets/OffsetSettings.h"
#include "Tessagramdb/Attributes/TGColor.h"

namespace {

using T = TGObjectType;

// A point is 1/72 inch, so 1000 mm of the building come to 1000 * 72 / 25.4 / 50 = 56.7 points.
constexpr double kMillimetre = 72 / 25.4 / 50; ///< on paper, at 1 : 50

/// A site plan in millimeters, drawn with advanced tools. These have their own event loop, so a whole gesture
/// is queued and played at once.
class RoadsAndWalls : public Story
{
protected:
    RoadsAndWalls()
    {
        db->SetEffectiveUnits__(TGUnitRecord(kMillimetres, 0));
        db->SetEffectiveScale(50);
        db->SetGridSnap(false);
    }

    // The text is typed before the button is released, so it reaches the tool in the middle of its
    // drag. Without a text this is a plain drag.
    void DragAndType(const TGPoint& from, const TGPoint& to, const QString& text = {})
    {
        player->Move(At(from)).Press(At(from)).Move(At((from + to) / 2)).Move(At(to));
        if (!text.isEmpty())
            player->KeyDown(Qt::Key_Tab)
                .KeyUp(Qt::Key_Tab)
                .Type(text)
                .KeyDown(Qt::Key_Return)
                .KeyUp(Qt::Key_Return);
        player->Release(At(to)).Run();
    }

    /// The axis of a road and its edges, two meters apart.
    static Shapes Road(const TGPoint& corner)
    {
        Shapes road;
        // The axis comes first, as in the group of a linked object. For a corner at (300, 150),
        // the edge at +1000 runs through (100, 93.3), (356.7, 93.3) and (356.7, 350): it moves up
        // along the level leg and to the right along the upright one.
        for (const double outward : {0, 1000, -1000}) {
            const double d = outward * kMillimetre;
            road.push_back(PolyShape({{100, corner.v - d}, corner + TGPoint(d, -d), {corner.h + d, 350}}));
        }
        return road;
    }
};

} // namespace

TEST_F(RoadsAndWalls, EdgesFollowTheirAxisAndWallsGrowFromTheirs)
{
    // This offset is in points at real size, not divided by the scale, and spans both edges: 2000
    // mm leave 1000 mm on either side of the axis.
    g2DParaPolySet = {.TheOffset = 2000 * 72 / 25.4, .Linked = true};
    Step(fwParallelPolygonToolID, [&] {
        for (const TGPoint corner :
             {TGPoint(100, 150), TGPoint(300, 150), TGPoint(300, 350), TGPoint(300, 350)})
            player->Move(At(corner)).Click(At(corner));
        player->Run();
    });
    const auto edges = [](const TGObject& linked) { return LiveObjects(linked.GroupList()); };
    EXPECT_TRUE(SameShapes(edges(Objects().at(0)), Road({300, 150})));

    const std::unique_ptr<TGDB> opened = SavedAndOpened(*db);
    TGObject kept = LiveObjects(opened->CurrentList()).at(0);
    // Just the axis is replaced. The edges can match the new corner only if the link to them has
    // survived the file and the rebuilding follows it.
    BaseOf(kept).SetPolygonRef(Road({260, 150})[0].PolygonRef());
    RebuildParaOffsetObj(kept);
    EXPECT_TRUE(SameShapes(edges(kept), Road({260, 150})));

    Step(selectionToolID, [&] {
        Keys({Qt::Key_Control, Qt::Key_R});
        Drag({300, 150}, {340, 150});
        // The end moves along with the corner, because Road() expects an upright second leg.
        Drag({300, 350}, {340, 350});
        Key(Qt::Key_Return);
    });
    EXPECT_TRUE(SameShapes(edges(Objects().at(0)), Road({340, 150})));

    // The road is still selected.
    Step(selectionToolID, [&] { ASSERT_TRUE(PerformCommand(cmdFlipHorizontal)); });
    TGObject flipped = Objects().at(0).Copy();
    const Shapes mirrored = edges(flipped);
    // The axis ran from 100 to 340; a smaller second point proves that the flip really took place
    // before its sides are compared.
    EXPECT_LT(mirrored[0].PolyPoints(1).h, mirrored[0].PolyPoints(0).h);
    RebuildParaOffsetObj(flipped);
    EXPECT_TRUE(SameShapes(edges(flipped), mirrored)) << "each edge stays on its side";

    gThicken2DSet = {};
    Step(lineToolID, {{450, 100}, {600, 100}});
    // The drag covers 40 points, but the typed 20 mm win: the wall is 1.13 points thick, on the
    // side to which the drag went.
    Step(fwThickenToolID, [&] { DragAndType({500, 100}, {500, 140}, "20"); });
    EXPECT_TRUE(Added({BoxShape(T::rect, {450, 100, 600, 100 + 20 * kMillimetre})}));

    Step(fwNeedleToolID, [&] {
        CurrentTool()->SetPenColor(kRedColor());
        player->Move(At({460, 99.5})).Click(At({460, 99.5})).Run();
    });
    EXPECT_EQ(Objects().back().PenColor(), kRedColor());

    UndoAndRedoEverything();
}

namespace {

class JoistsAndLooks : public ProceduralScenario
{
protected:
    /// Shows `x` for each object with a red pen, and `-` for others, from back to front.
    std::string Red() const
    {
        std::string red;
        for (const TGObject& object : Objects())
            red += object.PenColor() == kRedColor() ? 'x' : '-';
        return red;
    }
    /// Checks the red pens after `work`, which must be a single undo step, and undoes it.
    void ExpectRed(const std::string& red, const std::function<void()>& work)
    {
        // `work` may merely queue its events, so they are played before the pens are read. If it
        // left two undo steps, the single Undo() would not bring back these objects.
        const Shapes before = Objects();
        work();
        player->Run();
        EXPECT_EQ(Red(), red);
        Undo();
        EXPECT_TRUE(Identical(Objects(), before));
    }
};

} // namespace

TEST_F(JoistsAndLooks, JoistsAreRuledAtAPitchAndTakeTheLookOfOthers)
{
    constexpr double kLines = -40, kGuides = -17, kGear = 11;
    constexpr double kPitch = 400 * kMillimetre;
    db->SetEffectiveUnits__(TGUnitRecord(kMillimetres, 0));
    db->SetEffectiveScale(50);
    Given({LineShape({100, 400}, {400, 400})});

    Choose(fwOffsetRepeatToolID);
    ChangeOptions(kGear, [](QDialog& dialog) { Enter(dialog, {}, "400"); });
    Clicking(OnDock(kLines)).Run();
    // Four and a half pitches have room for four copies, which makes five objects with the
    // original. The last lies 4 * 22.7 = 90.7 points above it.
    Drag({200, 400}, {200, 400 - 4.5 * kPitch});
    ASSERT_EQ(Objects().size(), 5u);
    EXPECT_TRUE(SameShape(Objects()[4], LineShape({100, 400 - 4 * kPitch}, {400, 400 - 4 * kPitch})));

    Clicking(OnDock(kGuides)).Run();
    Drag({200, 400}, {200, 400 + 2.5 * kPitch});
    EXPECT_EQ(LiveObjects(db->GuideLineList()).size(), 2u);
    EXPECT_EQ(Objects().size(), 5u);

    db->CurrentList()[4].SetPenColor(kRedColor());
    const auto at = [](int joist) { return TGPoint(300, 400 - joist * kPitch); };
    const TGPoint between(0, kPitch / 2);
    Choose(fwNeedleToolID);
    player->KeyDown(Qt::Key_Alt);
    Clicking(at(4)).KeyUp(Qt::Key_Alt).Run();
    ExpectRed("-x--x", [&] { Clicking(at(1)); });
    // The drag runs from 1.5 to 3.5 pitches and crosses joists 2 and 3. Joist 4 was red before,
    // and joist 1 has been undone.
    ExpectRed("--xxx", [&] { Dragging(at(2) + between, at(4) + between); });
    ExpectRed("-xxxx", [&] {
        player->KeyDown(Qt::Key_Shift);
        Clicking(at(1)).KeyUp(Qt::Key_Shift);
    });
}

TEST_F(JoistsAndLooks, ATrackHasLanesAtTheTypedDistance)
{
    constexpr double kRadius = 50, kLane = 1200 * kMillimetre;
    db->SetEffectiveUnits__(TGUnitRecord(kMillimetres, 0));
    db->SetEffectiveScale(50);
    Given({LineShape({200, 150}, {400, 150}), ArcShape({400, 200}, kRadius, 0, 180),
           LineShape({400, 250}, {200, 250}), ArcShape({200, 200}, kRadius, 180, 180)});
    db->SelectAll();
    ASSERT_TRUE(PerformCommand(cmdAttach));

    Choose(fwParallelOffsetToolID);
    gParaOff2DTMode.SetMode(1);
    player->Do([this] { CallCurrentToolDialog(db); }).Do([] {
        Enter(OpenDialog(), u"Distance:Global"_qs, "1200");
        Enter(OpenDialog(), u"Number:"_qs, "2");
        OpenDialog().accept();
    });
    player->Run();
    Drag({300, 150}, {300, 140});
    const Shapes lanes = Objects();
    ASSERT_EQ(lanes.size(), 3u);
    for (const size_t lane : {0, 1}) {
        // The outermost lane comes first: 50 + 2 * 68 = 186 points, then 118, and the track itself
        // is last. A lane's area is that of a full circle and of a box 200 long and two radii
        // wide.
        const double radius = kRadius + double(2 - lane) * kLane;
        EXPECT_TRUE(lanes[lane].Closed());
        EXPECT_NEAR(ObjectArea(&lanes[lane]) / (std::numbers::pi * radius * radius + 2 * radius * 200), 1,
                    0.005);
    }
    gParaOff2DTMode.SetMode(1);
    gParaOff2DSet = {};
}
