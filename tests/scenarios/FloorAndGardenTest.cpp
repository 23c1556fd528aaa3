/*
 * Draws with four tools on a house plan turned by 30 degrees and compares the results with
 * positions computed through the same pose. InHouse() turns millimetres in the house into points
 * on paper, for the pointer as well as for the expected lines. The three given shapes stay in
 * place while tiles, trees, an opening and a mark are added in turn. Each addition is one undo
 * step, so four undos have to lead back to the start.
 */
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/ProceduralScenario.h"
#include "Tessagramdb/Attributes/TGPattern.h"

using T = TGObjectType;

namespace {

constexpr double kMillimetre = 72 / 25.4 / 50; ///< on paper, at 1 : 50

/// The plan of a small rotated house, in millimeters.
class FloorAndGarden : public ProceduralScenario
{
protected:
    FloorAndGarden()
    {
        db->SetEffectiveUnits__(TGUnitRecord(kMillimetres, 0));
        db->SetEffectiveScale(50);
    }

    TGPoint InHouse(double along, double across) const
    {
        return mHouse(TGPoint(along, across) * kMillimetre);
    }
    static TGObject White(TGObject shape)
    {
        shape.SetFillPattern(kWhitePat());
        return shape;
    }
    TGObject Newest() const { return Objects().back(); }

    const Pose mHouse{DegToRad(-30), {100, 300}};
};

TEST_F(FloorAndGarden, TilesTreesAnOpeningAndTheMiddleOfAWall)
{
    const TGObject floor = White(
        PolyShape({InHouse(0, 0), InHouse(3000, 0), InHouse(3000, 2400), InHouse(0, 2400), InHouse(0, 0)}));
    const TGObject lawn = White(BoxShape(T::oval, {450, 100, 650, 400}));
    Given(
        {floor, lawn, mHouse(LineShape(TGPoint(0, -240) * kMillimetre, TGPoint(3000, -240) * kMillimetre))});
    const quint64 before = UndoPlace();

    // The tiles are aligned with the first wall. The first tile is in the corner of that wall, to which the
    // pointer snaps.
    Choose(fwGridLineToolID);
    player->KeyDown(Qt::Key_Alt), Clicking(InHouse(1400, 0)).KeyUp(Qt::Key_Alt).Run();
    ChangeOptions(-14, [](QDialog& dialog) {
        Enter(dialog, u"Tiles along:Global"_qs, u"300"_qs);
        Enter(dialog, u"mAcrossGlobal"_qs, u"600"_qs);
    });
    Dragging(InHouse(1000, 1000), InHouse(0, 0) + TGPoint(2, 1)).Run();
    const Shapes tiled = Objects();
    // Three given shapes and two groups of joints. The groups are expected right after the floor,
    // at 1 and 2, and so beneath the lawn and the wall.
    ASSERT_EQ(tiled.size(), 5);
    Shapes across, along;
    // Both edges count: 3000 / 300 + 1 gives 11 lines across, and 2400 / 600 + 1 gives 5 along.
    for (double place = 0; place <= 3000; place += 300)
        across.push_back(LineShape(InHouse(place, 0), InHouse(place, 2400)));
    for (double place = 0; place <= 2400; place += 600)
        along.push_back(LineShape(InHouse(0, place), InHouse(3000, place)));
    EXPECT_TRUE(SameShapes(LiveObjects(tiled[1].GroupList()), across));
    EXPECT_TRUE(SameShapes(LiveObjects(tiled[2].GroupList()), along));

    // Fruit trees in a triangular grid, all of them on the lawn.
    Choose(fwAreaPatterningToolID);
    ChangeOptions(-14, [](QDialog& dialog) {
        Enter(dialog, u"Along the rows:"_qs, u"800"_qs);
        Pick(dialog, u"mPatDistrBtn"_qs, 2);
    });
    Dragging({550, 200}, {550, 250}).Run();
    const Shapes trees = LiveObjects(Newest().GroupList());
    EXPECT_EQ(trees.size(), 2 + 3 + 4 + 5 + 4 + 3 + 2);
    // Dividing by the half axes 100 and 150 turns the oval into a unit circle, so a squared length
    // of at most 1 means that the tree's middle is on the lawn.
    for (const TGObject& tree : trees)
        EXPECT_LE(((tree.Bounds().MidPt() - TGPoint(550, 250)) / TGPoint(100, 150)).LengthSquared(), 1);

    // An opening with its diagonals, and a mark in the middle of the wall.
    Choose(fwRectangleToolID);
    Clicking(OnDock(34)), Dragging({60, 30}, {120, 80}), Clicking(OnDock(-12)).Run();
    EXPECT_EQ(LiveObjects(Newest().GroupList()).size(), 3);

    Choose(TGToolID(TGUUID::Literal("e08cd1a3-9d7d-45be-a3f8-b14eb55a04cc")));
    Dragging(InHouse(1500, 0), InHouse(1500, -240)).Run();
    const TGLine mark = Newest().Line();
    EXPECT_LT(LineLength((mark.p1 + mark.p2) / 2, InHouse(1500, -120)), 0.7);
    // The angle also fixes which end comes first: the same mark drawn backward would give 30.
    EXPECT_NEAR(GetAngle(mark.p1, mark.p2), 210, 0.01);

    for (int step = 0; step < 4; ++step)
        Undo();
    EXPECT_EQ(UndoPlace(), before);
    EXPECT_EQ(Objects().size(), 3);
}

} // namespace
