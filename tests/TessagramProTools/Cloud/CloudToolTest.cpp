/*
 * Drives the cloud tool with simulated clicks, drags, keys and typed values, and checks the cloud
 * that ends up in the drawing. Corner entry and dragging are judged by the points where scallops
 * meet, which Joins reads from the finished path; other cases feed a CloudInfoRec directly to test
 * the geometry without a mouse. The global g2DCloudSetting is shared by the tool, its popover and
 * the stored settings, so the fixture resets it before choosing the tool, and cases change it
 * before they enter points. UndoPlace, compared before and after, tells whether the drawing
 * history moved.
 */
#include "TessagramPro/Tools/Clouds/CloudTool.h"
#include "Tessagram/Application/Commands.h"
#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/ObjectEnds.h"
#include "TessagramPro/Operations/BezierShapes.h"
#include "TessagramPro/PaneScenario.h"
#include "TessagramPro/Tools/Clouds/CloudInfoRec.h"
#include "TessagramProTools/Cloud/CloudOptions.h"
#include "TessagramProTools/FernworksDRec.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"

namespace {

using Points = std::vector<TGPoint>;

// Five points for four sides of 200 units: the first corner is repeated at the end, so the same
// list serves as clicks that close the cloud and as the expected joints.
const Points kSquare = {{100, 100}, {300, 100}, {300, 300}, {100, 300}, {100, 100}};

class CloudTool : public PaneScenario<CloudDialog>
{
protected:
    CloudTool()
    {
        // The setting is global and would carry over from the preceding test. Object snap is off
        // so that corners land exactly where they are clicked.
        g2DCloudSetting = {};
        db->SetObjectSnap(false);
        Choose(fwCloudToolID);
    }

    // Anything but exactly one object gives an empty TGObject, which Joins then reports as "no
    // path" instead of examining the wrong object.
    TGObject Cloud() const { return Objects().size() == 1 ? Objects()[0] : TGObject(); }
    /// Whether the scallops of the path meet exactly at these points. Each scallop has four segments.
    static testing::AssertionResult Joins(const TGObject& path, const Points& expected)
    {
        if (path.ObjectType() != TGObjectType::bez)
            return testing::AssertionFailure() << "no path";
        Points joints;
        // Nodes 0, 4, 8 and so on are the ends of scallops. The comparison includes the number of
        // joints, so a missing or surplus scallop fails as well as a displaced one.
        for (long node = 0; node <= LastNodeIndex(path.PolygonRef()); node += 4)
            joints.push_back(BezNodePt(path.PolygonRef(), true, node));
        if (std::ranges::equal(joints, expected,
                               [](TGPoint a, TGPoint b) { return LineLength(a, b) < 0.02; }))
            return testing::AssertionSuccess();
        return testing::AssertionFailure() << testing::PrintToString(joints);
    }
    /// Moves the mouse in steps of 10 units.
    void DragAlong(const Points& corners)
    {
        Press(corners.front());
        for (size_t index = 1; index < corners.size(); ++index) {
            const TGLine side(corners[index - 1], corners[index]);
            // Steps count from the start of each side, so a corner is passed exactly if its side
            // is a multiple of 10 long. A side of 59 units gives moves at 10 to 50, and the next
            // move already lies on the following side.
            for (double gone = 10; gone <= side.Length(); gone += 10)
                Move(side.p1 + side.Delta().Normalized() * gone);
        }
        Release(corners.back());
    }
};

TEST_F(CloudTool, AScallopRunsFromEndToEndOfItsChordThroughItsCusp)
{
    for (const bool shallow : {false, true}) {
        for (const bool flipped : {false, true}) {
            // The chord has length 100 along the unit vector (0.6, 0.8), and left is perpendicular
            // to it; flipping negates left, which puts the cusp on the other side. Unflipped and
            // not shallow, the cusp is (10 + 21.14 + 10.26, 20 + 28.19 - 7.70), about (41.41,
            // 40.49).
            const TGPoint from(10, 20), along(0.6, 0.8), left = TGPoint(0.8, -0.6) * (flipped ? -1 : 1);
            const TGPoint cusp = from + along * (shallow ? 35.68 : 35.24) + left * (shallow ? 9.56 : 12.83);
            CloudInfoRec cloud({.DoBeziers = false}, db);
            if (shallow)
                cloud.ToggleShallow();
            cloud.BuildArcList(flipped, from, from + along * 100);
            cloud.AddOurArcs();
            const TGObjectList arcs = cloud.GetObjToPlace().GroupList();
            ASSERT_EQ(arcs.size(), 2u);
            // The cusp is listed twice because the first arc ends there and the second begins
            // there. Comparing all four ends in order also fixes the direction of both arcs.
            const Points expected = {from, cusp, cusp, from + along * 100};
            Points ends(4);
            GetFirstLastPts(arcs[0], ends[0], ends[1]);
            GetFirstLastPts(arcs[1], ends[2], ends[3]);
            for (size_t index = 0; index < 4; ++index)
                EXPECT_LT(LineLength(ends[index], expected[index]), 0.02) << shallow << flipped << index;
        }
    }
}

TEST_F(CloudTool, RingsWhatIsClickedAroundInOneStepWhereverThePointerWanders)
{
    CurrentTool()->SetPenColor(kRedColor());
    Choose(selectionToolID);
    TGPickboard::SaveToolSettings(); // simulates a restart of the program
    // The tool is turned black between saving and restoring, so a red cloud at the end proves that
    // the color came from the saved settings.
    g2DCloudTNum->SetPenColor(kBlackColor());
    TGPickboard::RestoreToolSettings();
    Choose(fwCloudToolID);
    const quint64 before = UndoPlace();
    // The repeated last corner is left out, since the click at (101, 99) has to close the cloud.
    // After each corner the pointer strays to (400, 50), which must not add a point or bend a
    // side.
    for (const TGPoint& corner : Points(kSquare.begin(), kSquare.end() - 1)) {
        Click(corner);
        Move({400, 50});
    }
    Click({101, 99});
    EXPECT_FALSE(InEntry());
    // The joints are those of the square itself: the closing click was beside the first corner,
    // but the cloud ends on that corner and not at (101, 99).
    EXPECT_TRUE(Joins(Cloud(), kSquare));
    EXPECT_TRUE(Cloud().Closed());
    EXPECT_EQ(Outline(Cloud()).front(), Outline(Cloud()).back());
    EXPECT_LT(Cloud().Bounds().top, 50) << "it bulges outwards";
    EXPECT_EQ(Cloud().PenColor(), kRedColor());
    EXPECT_EQ(Cloud().FillPattern(), kNonePat());
    // One undo has to remove the entire cloud, although it was entered with five clicks.
    Undo();
    EXPECT_EQ(UndoPlace(), before);
}

TEST_F(CloudTool, ClosesBesideItsFirstCornerFromWhateverAngle)
{
    db->SetObjectSnap(true);
    Clicks({{100, 100}, {300, 100}, {300, 250}});
    Hold(Qt::Key_Shift);
    // The click is 5 units from the first corner (4 across, 3 down). It must close the cloud even
    // though Shift is held and object snap is on.
    Click({104, 103});
    LetGo(Qt::Key_Shift);
    EXPECT_FALSE(InEntry());
    EXPECT_TRUE(Cloud().Closed());
}

TEST_F(CloudTool, WhatIsTypedHoldsForOneCorner)
{
    TGUnitRecord units(kInches, 1);
    units.SetGridSnap(false);
    db->SetEffectiveUnits__(units);
    Click({100, 100});
    Move({250, 100});
    Key(Qt::Key_Tab);
    // Two inches are 144 units, so the next click, at (300, 100), sets the corner at 100 + 144 =
    // 244. The clicks after it count where they are made, which shows that the typed length is
    // used up.
    Type("2");
    Clicks({{300, 100}, {300, 300}, {100, 300}, {100, 100}});
    EXPECT_FALSE(InEntry());
    EXPECT_TRUE(Joins(Cloud(), {{100, 100}, {244, 100}, {300, 300}, {100, 300}, {100, 100}}));
}

TEST_F(CloudTool, SidesAreDividedAndADoubleClickLeavesTheCloudOpen)
{
    g2DCloudSetting.CloudType = kRepeatingCloud;
    Clicks({{100, 100}, {300, 100}});
    DoubleClick({300, 140});
    // The side of 200 units is divided into four equal scallops of 50, while the last side of 40
    // stays a single one. The double click both sets the corner at (300, 140) and ends the entry.
    EXPECT_TRUE(Joins(Cloud(), {{100, 100}, {150, 100}, {200, 100}, {250, 100}, {300, 100}, {300, 140}}));
    EXPECT_FALSE(Cloud().Closed());
}

TEST_F(CloudTool, UndoTakesBackOneCornerAndAnotherToolKeepsTheRest)
{
    Clicks({{100, 100}, {200, 100}, {300, 100}, {300, 300}});
    // During the entry, undo removes the corner at (300, 300) and not a finished object. Choosing
    // another tool then completes the cloud from the three corners that remain.
    PerformCommand(cmdUndo);
    Choose(selectionToolID);
    EXPECT_TRUE(Joins(Cloud(), {{100, 100}, {200, 100}, {300, 100}}));
}

TEST_F(CloudTool, AsArcsItIsOneGroup)
{
    g2DCloudSetting.DoBeziers = false;
    Clicks(kSquare);
    ASSERT_EQ(Cloud().ObjectType(), TGObjectType::grp);
    // Four sides with one scallop each, and two arcs to a scallop, make eight.
    EXPECT_EQ(Cloud().GroupList().size(), 8u);
    EXPECT_LT(Cloud().Bounds().top, 50);
    EXPECT_GT(Cloud().Bounds().bottom, 350);
}

TEST_F(CloudTool, ADragLaysScallopsAndClosesOnItsStart)
{
    g2DCloudSetting = {.CloudType = kFreehandCloud, .MdSize = 50};
    DragAlong({{100, 100}, {300, 100}});
    // Moves come every 10 units and the size is 50, yet the joints are 60 apart: a scallop ends at
    // the first move beyond 50, not at the one that is exactly 50 away. The remaining 20 units up
    // to the release become a short last scallop.
    EXPECT_TRUE(Joins(Cloud(), {{100, 100}, {160, 100}, {220, 100}, {280, 100}, {300, 100}}));
    EXPECT_LT(Cloud().Bounds().top, 90);
    Undo();

    // With Alt held for the drag, the scallops bulge downwards, to the other side of the same
    // line.
    Hold(Qt::Key_Alt);
    DragAlong({{100, 100}, {300, 100}});
    LetGo(Qt::Key_Alt);
    EXPECT_GT(Cloud().Bounds().bottom, 110);
    Undo();

    // The release is one unit from the start, which is near enough to close the cloud.
    DragAlong({{100, 100}, {160, 100}, {160, 160}, {101, 160}, {101, 100}});
    EXPECT_TRUE(Cloud().Closed());
}

TEST_F(CloudTool, WithoutAScallopNothingIsPlaced)
{
    const quint64 before = UndoPlace();
    for (const bool asPath : {true, false}) {
        for (const aCloudType type : {kRegularCloud, kFreehandCloud, kPenCloud}) {
            g2DCloudSetting = {.CloudType = type, .DoBeziers = asPath};
            Choose(fwCloudToolID);
            // Both clicks are on one point, so there is no length for a scallop. The entry must
            // end without an empty path or group being placed, for each type in both forms.
            Clicks({{100, 100}, {100, 100}});
            EXPECT_FALSE(InEntry());
        }
    }
    EXPECT_TRUE(Objects().empty());
    EXPECT_EQ(UndoPlace(), before);
}

TEST_F(CloudTool, TheSmallestSizeGivesABoundedCloud)
{
    CloudInfoRec cloud({.CloudType = kRepeatingCloud, .DoBeziers = false, .MdSize = 1e-9}, db);
    cloud.PolyToCloud(false, LineShape({0, 0}, {100, 0}));
    // At a size of 1e-9, a line of 100 units would take 1e11 scallops. The count stops at 1000 of
    // them, with two arcs each.
    EXPECT_EQ(cloud.GetObjToPlace().GroupList().size(), 2000u);
}

TEST_F(CloudTool, FollowsAPath)
{
    TGObject path;
    StartBez(path, {0, 0}, {0, 0});
    // Control points at the thirds of a straight line make the curve advance evenly, so distances
    // along it are easy to predict: two scallops of 60 and a remainder of 40.
    BezSegment(path, {160.0 / 3, 0}, {320.0 / 3, 0}, {160, 0});
    FinishBez(path, false);
    CloudInfoRec cloud({}, db);
    cloud.BezToCloud(path);
    cloud.PlaceCloud();
    EXPECT_TRUE(Joins(Cloud(), {{0, 0}, {60, 0}, {120, 0}, {160, 0}}));

    // Around a closed path, the cloud is closed, wherever its last scallop begins.
    for (double size = 100; size < 125; ++size) {
        TGObject square;
        StartBez(square, {0, 0}, {0, 0});
        TGPoint from;
        for (const TGPoint& to : {TGPoint(size, 0), {size, size}, {0, size}, {0, 0}})
            BezSegment(square, std::exchange(from, to), to, to);
        FinishBez(square, true);
        CloudInfoRec around({}, db);
        around.BezToCloud(square);
        EXPECT_TRUE(around.GetObjToPlace().Closed()) << size;
    }
}

TEST_F(CloudTool, ThePopoverEditsTheChosenSizeAndKeepsItsSetups)
{
    Open();
    EXPECT_FALSE(Control<QWidget>("mSizeBtn").isEnabled());
    EXPECT_FALSE(pane->findChild<QWidget*>("mCloudTypeBtn3"));
    for (const char* outlet : {"mCloudTypeBtn1", "mSizeBtn2", "mArcBezBtns0"})
        Control(outlet).click();
    // 25.4 millimeters are one inch, or 72 units. The 0 entered afterwards is refused and leaves
    // the 72 in place.
    for (const char* size : {"25.4", "0"})
        Enter("mSizeText", size);
    const aCloudSetting chosen = g2DCloudSetting;
    EXPECT_NEAR(chosen.LgSize, 72, 1e-9);
    // Just the large size may differ from the defaults 28 and 56. LgSize is compared with itself
    // here because the conversion is exact only to within the tolerance above.
    EXPECT_EQ(chosen, (aCloudSetting{{}, kRepeatingCloud, false, kLargeCloud, 28, 56, chosen.LgSize}));

    // The comma and the letters from two alphabets must survive being stored and listed again.
    const QString name = u"Łąka, большая"_qs;
    AddSetup("Large");
    AddSetup(name);
    g2DCloudSetting = {};
    Open();
    EXPECT_EQ(SetupItems().back()->text(), name);
    SetupItems().back()->trigger();
    EXPECT_EQ(g2DCloudSetting, chosen);
}

TEST_F(CloudTool, StoredValuesThatWouldBeRefusedChangeNothing)
{
    FernworksDRec store;
    store.Read({{"CloudSetting", QVariantMap{{"CloudType", 3}}}});
    // Each value is judged on its own: 3 and 0 are refused, while the 20 beside them in the same
    // map is taken.
    store.Read({{"CloudSetting", QVariantMap{{"CldSize", 3}, {"MdSize", 0}, {"SmSize", 20}}}});
    EXPECT_EQ(g2DCloudSetting, aCloudSetting{.SmSize = 20});
}

} // namespace
