// A house at 1 : 50 gets doors, windows, colors, room numbers, a revision cloud and people.

#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Text/TGText.h"
#include "scenarios/Story.h"

#include <QAbstractButton>
#include <QTemporaryDir>

namespace {

using T = TGObjectType;

// Points on paper for one real millimetre: 900 mm come to 900 * 72 / 25.4 / 50, about 51 points.
constexpr double kMillimetre = 72 / 25.4 / 50;
constexpr double kHalfWall = 6;

/// The middle of an opening, on the center line of its wall, and the direction of the wall.
struct Place
{
    TGPoint middle, along;

    // Goes `distance` along the wall and `across` at right angles to it. `along` may have any
    // length but zero, such as {1, 1} for the slant. Positive `across` points into the house at
    // the outer walls and toward the hall at the partition: kInTheFront.At(0, 20) is (200, 380).
    TGPoint At(double distance, double across) const
    {
        const TGPoint unit = along.Normalized();
        return middle + unit * distance + TGPoint(-unit.v, unit.h) * across;
    }
    TGObject LineAcross(double distance) const
    {
        return LineShape(At(distance, -kHalfWall), At(distance, kHalfWall));
    }
};

const Place kInThePartition{{330, 250}, {0, 1}}, kInTheSlant{{550, 150}, {1, 1}},
    kInTheFront{{200, 400}, {-1, 0}}, kInTheBack{{200, 100}, {1, 0}}, kInTheSide{{600, 300}, {0, 1}};
constexpr TGPoint kHall(200, 250), kLounge(450, 300);

// The steps draw into one document, and later ones build on the walls, openings and balloons that
// earlier ones left, so their order in the test matters.
class FittingOutAHouse : public Story
{
protected:
    FittingOutAHouse()
    {
        db->SetEffectiveUnits__(TGUnitRecord(kMillimetres, 0));
        db->SetEffectiveScale(50);
        db->SetGridSnap(false);
    }

    Shapes All(T kind) const
    {
        Shapes objects = Objects();
        std::erase_if(objects, [kind](const TGObject& object) { return object.ObjectType() != kind; });
        return objects;
    }
    // Compares three things, since equal shapes alone would not reveal an entry that is still open
    // or a step added to the undo history.
    testing::AssertionResult ChangesNothing(const std::function<void()>& work)
    {
        const Shapes before = Objects();
        const quint64 place = UndoPlace();
        work();
        return testing::AssertionResult(!InEntry() && UndoPlace() == place && Identical(Objects(), before));
    }
    // The text is the last live object in the balloon's group; LeaderTip() relies on the leader
    // being the first.
    static QString Says(const TGObject& balloon)
    {
        return LiveObjects(balloon.GroupList()).back().TextData()->GetWorkingView().PlainText();
    }

    // Controls in Tool Settings.
    void Push(const char* outlet) { window->findChild<QAbstractButton*>(outlet)->click(); }
    void EnterWidth(double millimetres)
    {
        Keys({Qt::Key_Shift, Qt::Key_Backtab});
        Type(QString::number(millimetres));
        Key(Qt::Key_Return);
    }

    void DrawWalls()
    {
        db->ToolSettings().SetLeftOffset(kHalfWall);
        db->ToolSettings().SetRightOffset(kHalfWall);
        TGUserDefaults::SetParallelPlaceCenterPts(false);
        Step(parallelLineToolID, {{100, 100}, {500, 100}, {600, 200}, {600, 400}, {100, 400}, {100, 100}});
        Step(parallelLineToolID, [&] {
            // The partition runs between the inner faces of the back and front walls, from 106 to
            // 394. The outer walls end at their own starting point, but this run is open, so
            // Return ends it.
            Clicks({{330, 100 + kHalfWall}, {330, 400 - kHalfWall}});
            Key(Qt::Key_Return);
        });
    }

    /// Clicks one face of the wall and cancels, clicks both and cancels, then places the opening. The wall
    /// must lose exactly the width of the opening.
    void SetOpening(const TGToolID& tool, const char* button, double millimetres, const Place& place)
    {
        SCOPED_TRACE(button);
        Choose(tool);
        player->Run();
        // The tool has to be chosen before this, because Push() looks the button up by its object
        // name and findChild() returns null for a name that does not exist.
        Push(button);
        EnterWidth(millimetres);
        // The first two clicks are on the two faces, 10 points beside the middle. The third is
        // level with the middle, which is where the jambs checked below are centered.
        const std::vector<TGPoint> clicks{place.At(10, -kHalfWall), place.At(10, kHalfWall), place.At(0, 20)};
        for (const long made : {1, 2})
            EXPECT_TRUE(ChangesNothing([&] {
                Clicks({clicks.begin(), clicks.begin() + made});
                Key(Qt::Key_Escape);
            }));

        const double width = millimetres * kMillimetre, wallsBefore = TotalLength(All(T::line));
        const size_t openingsBefore = All(T::grp).size();
        Step(tool, clicks);
        const Shapes lines = All(T::line);
        ASSERT_EQ(All(T::grp).size(), openingsBefore + 1);
        // An opening takes its width out of both faces and adds two jambs of 12 points each. For
        // 900 mm that is -2 * 51.02 + 24, so the total drops by about 78 points. The door or
        // window is a group, so its own lines do not count here.
        EXPECT_NEAR(TotalLength(lines), wallsBefore - 2 * width + 4 * kHalfWall, 1e-6);
        EXPECT_TRUE(SameShapes({lines.end() - 2, lines.end()},
                               {place.LineAcross(-width / 2), place.LineAcross(width / 2)}, 1e-6));
    }

    // Later steps depend on these choices: the hinged door's swing stops the paint in the lounge,
    // the folding door in the front leaves the hall open, and the cloud goes round the door in the
    // slant.
    void SetDoorsAndWindows()
    {
        SetOpening(kDoorToolID, "mDoorTypeButton0", 900, kInThePartition);
        SetOpening(kDoorToolID, "mDoorTypeButton3", 1800, kInTheSlant);
        SetOpening(kDoorToolID, "mDoorTypeButton1", 1000, kInTheFront);
        SetOpening(kWindowToolID, "mSillBtn1", 1500, kInTheBack);
        SetOpening(kWindowToolID, "mSillBtn2", 1200, kInTheSide);
    }

    void FloodTheRooms()
    {
        Step(paintBucketToolID, {kLounge});
        const TGObject lounge = Objects().back();
        EXPECT_NEAR(lounge.Bounds().top, 100 + kHalfWall, 1e-6);
        EXPECT_NEAR(lounge.Bounds().bottom, 400 - kHalfWall, 1e-6);
        // The paint may pass through the partition at 330 up to the swing, but must not reach the
        // middle of the hall at 200.
        EXPECT_GT(lounge.Bounds().left, kHall.h) << "the hinged door holds it back";
        EXPECT_EQ(RemarkOfLastPress(), "The area stops at the swing of a door");
        EXPECT_TRUE(lounge.Filled());
        EXPECT_TRUE(lounge.PenPattern() == kNonePat()) << "a pen would draw over swings and sills";

        // The folding door leaves the hall open until a threshold is drawn.
        EXPECT_TRUE(ChangesNothing([&] { Click(kHall); }));
        // Half of the front door's 1000 mm, so the threshold joins the two jambs. It lies on the
        // outer face, which is why the paint reaches down to 406 and not just to the inner face at
        // 394.
        const double jamb = 500 * kMillimetre;
        Step(lineToolID, {kInTheFront.At(-jamb, -kHalfWall), kInTheFront.At(jamb, -kHalfWall)});
        Step(paintBucketToolID, {kHall});
        EXPECT_NEAR(Objects().back().Bounds().left, 100 + kHalfWall, 1e-6);
        EXPECT_NEAR(Objects().back().Bounds().bottom, 400 + kHalfWall, 1e-6);
    }

    void NumberTheRooms()
    {
        Step(balloonTextToolID, {kHall});
        EXPECT_EQ(Says(Objects().back()), "1");
        // The button goes up after Escape, so the release must not place a balloon either. The
        // next balloon still says 2, which shows that the canceled one used up no number.
        EXPECT_TRUE(ChangesNothing([&] {
            Press(kLounge);
            Move({500, 260});
            Key(Qt::Key_Escape);
            Release({500, 260});
        }));
        // The drag starts at the tip of the leader and ends at the balloon.
        Step(balloonTextToolID, [&] { Drag(kLounge, {500, 260}); });
        EXPECT_EQ(Says(All(T::xtnlGrp).at(0)), "2");

        Step(selectionToolID, [&] { Drag(kLounge, {420, 340}); });
        EXPECT_EQ(LeaderTip(), TGPoint(420, 340));
    }
    TGPoint LeaderTip() const { return Outline(All(T::xtnlGrp).at(0).GroupList()[0]).front(); }

    void RingTheSlidingDoor()
    {
        const std::vector<TGPoint> corners{{480, 70}, {640, 70}, {640, 230}, {480, 230}, {480, 70}};
        Choose(cloudToolID);
        EXPECT_TRUE(ChangesNothing([&] {
            Clicks({corners[0], corners[1]});
            Key(Qt::Key_Escape);
        }));
        Step(cloudToolID, corners);
        const TGObject cloud = Objects().back();
        // The bulges may reach beyond the clicked corners, so the bounds are tested for containing
        // the box and not for equality.
        EXPECT_TRUE(cloud.Bounds().Contains(TGRect(480, 70, 640, 230)));
        EXPECT_FALSE(cloud.Filled());
    }

    void PutPeopleOnTheGround()
    {
        constexpr double kGround = 400;
        for (const double place : {660, 720}) {
            Step(kPeopleToolID, {{place, kGround}});
            const QRectF figure = Objects().back().PolygonRef().Bounds();
            EXPECT_NEAR(figure.bottom(), kGround, 1e-6);
            EXPECT_NEAR(figure.height() / kMillimetre, 1750, 150);
        }
    }

    void SaveAndOpenAgain()
    {
        // The folder is deleted with this object, so it has to outlive the opening of the file.
        const QTemporaryDir folder;
        const Shapes drawn = Objects();
        document->setFile(folder.filePath("house.tx10"), TessagramTranslator());
        Keys({Qt::Key_Control, Qt::Key_S});
        player.reset();
        CloseAll();
        Show(OpenDocument(folder.filePath("house.tx10")));
        EXPECT_TRUE(SameShapes(Objects(), drawn));

        Choose(selectionToolID);
        db->UnselectAll();
        Click({500, 260});
        // The leader has to remain editable after loading: its tip is picked up where
        // NumberTheRooms() left it.
        Drag({420, 340}, {400, 200});
        EXPECT_EQ(LeaderTip(), TGPoint(400, 200));
        EXPECT_TRUE(All(T::xtnlGrp).at(0).Bounds().Contains(TGPoint(500, 260))) << "the balloon stays";
    }
};

TEST_F(FittingOutAHouse, FromBareWallsToTheFileThatIsOpenedAgain)
{
    DrawWalls();
    // The ASSERT in SetOpening() leaves just that function, so without this macro the story would
    // go on with an opening missing.
    ASSERT_NO_FATAL_FAILURE(SetDoorsAndWindows());
    FloodTheRooms();
    NumberTheRooms();
    RingTheSlidingDoor();
    PutPeopleOnTheGround();
    ASSERT_NO_FATAL_FAILURE(UndoAndRedoEverything());
    SaveAndOpenAgain();
}

} // namespace
