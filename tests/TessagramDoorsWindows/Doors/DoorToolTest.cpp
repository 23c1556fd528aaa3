/*
 * Plays clicks, drags and keys to the door tool and compares the objects that are then in the
 * drawing. A test draws a wall, usually as two lines, picks its two faces, and then gives a place
 * that decides where the door goes and to which side it swings. The cut wall is expected as loose
 * lines, and the door itself as a group. Places are given along and across the wall and turned by
 * the angle that is set at the time, so a test sets the angle before it draws. The settings are
 * globals, which the fixture resets before the tool is chosen.
 */
#include "Harness/AlertAnswers.h"
#include "Harness/SavedDrawing.h"
#include "Tessagram/Inspectors/TGHorizontalInspectorView.h"
#include "TessagramDoorsWindows/DoorWindDRec.h"
#include "TessagramDoorsWindows/Doors/DoorDraw.h"
#include "TessagramDoorsWindows/WallScenario.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Runtime/TGTX9ToolAdapter.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Object/OwnPoints.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGReferences.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Text/TGText.h"

#include <QLineEdit>

#include <gmock/gmock.h>

namespace {

using enum TGObjectType;

class DoorTool : public WallScenario
{
protected:
    // DoorWide is a real width, so the fixture multiplies kWide by the scale. The distance from a
    // wall's end goes the other way: 144 real points divided by the scale.
    static constexpr double kWide = 50, kFromWall = 2 * 72 / kScale; // on paper

    DoorTool()
    {
        // These globals outlive a test, so each one starts by clearing what an earlier one has
        // left.
        gDoorSet = {};
        gDoorSet.DoorWide = kWide * kScale;
        gDoorOptions = {};
        // Clicks that miss a line by a little must count where they land, not where a snap would
        // pull them.
        db->SetObjectSnap(false);
        Choose(kDoorToolID);
    }

    /// Whether there is exactly one door, and its swing connects these two points.
    testing::AssertionResult Swings(TGPoint closed, TGPoint open) const
    {
        const Shapes doors = ObjectsOfKind(grp);
        if (doors.size() != 1)
            return testing::AssertionFailure() << doors.size() << " doors";
        const TGObjectList parts = doors[0].GroupList();
        // Takes the first arc in the group, so this suits only doors that have one. The arc is
        // compared by its chord, from its first point to its last; which way it bulges is not
        // checked.
        const std::vector<TGPoint> swing = Outline(*std::ranges::find(parts, arc, &TGObject::ObjectType));
        return SameShapes({LineShape(swing.front(), swing.back())}, {LineShape(closed, open)});
    }
};

TEST_F(DoorTool, CutsWallsOfAnyDirectionInOneStepAndSwingsTowardsThePointer)
{
    for (const double direction : {0, 90, 180, 270, 30, 135, 200, 359}) {
        for (const bool beyondFirstLine : {true, false}) {
            SCOPED_TRACE(testing::Message() << direction << " " << beyondFirstLine);
            angle = direction;
            // The second face is drawn from the far end back, so the faces run in opposite
            // directions.
            GivenOnly({WallLine(0, kLength, 0), WallLine(kLength, 0, kThickness)});
            const quint64 before = UndoPlace();
            // The door lies in the face on the pointer's side. Beyond the first line it swings
            // from 0 to -50, and beyond the second from kThickness to kThickness + 50.
            const double face = beyondFirstLine ? 0 : kThickness;
            const double swung = face + (beyondFirstLine ? -kWide : kWide);
            PlaceAt(100, swung);

            // The hinge is at the lower end of the opening. With the middle at 100 the opening
            // runs from 75 to 125, and the swing goes from the closed end at 125 to the open end
            // above the hinge at 75.
            const double hinge = Reached(100, swung) - kWide / 2;
            EXPECT_FALSE(InEntry());
            EXPECT_TRUE(SameShapes(ObjectsOfKind(line), WallOpenBetween(hinge, hinge + kWide)));
            EXPECT_TRUE(Swings(OnWall(hinge + kWide, face), OnWall(hinge, swung)));
            // A single undo has to bring back both the wall and the earlier place in the undo
            // history, which shows that cutting and placing are one step.
            Undo();
            EXPECT_EQ(UndoPlace(), before);
            EXPECT_TRUE(SameShapes(Objects(), Wall()));
        }
    }
}

TEST_F(DoorTool, IsHingedAtTheSameEndBeyondAnOpening)
{
    constexpr double kNarrow = 30;
    gDoorSet.DoorWide = kNarrow * kScale;
    for (const double direction : {0, 180, 270}) {
        angle = direction;
        GivenOnly(Wall());
        // The first opening must leave no group, because Swings accepts only one in the drawing.
        // It cuts the wall from 60 to 90.
        gDoorSet.DoorType = kNoDoor;
        PlaceAt(75, -kNarrow);
        gDoorSet.DoorType = kHingedDoor;
        // The clicks at 110 and 120 pick the pieces beyond that opening. The door at 150 reaches
        // from 135 to 165 and is still hinged at its lower end.
        Clicks({OnWall(110, 0), OnWall(120, kThickness), OnWall(150, -kNarrow)});
        EXPECT_TRUE(Swings(OnWall(165, 0), OnWall(135, -kNarrow))) << direction;
    }
}

TEST_F(DoorTool, OpensAWallThatIsJustAsWide)
{
    for (const double direction : {0, 90, 180}) {
        angle = direction;
        // The first face runs from 75 to 125, exactly as wide as the door, so it disappears and
        // leaves no stubs.
        GivenOnly({WallLine(75, 75 + kWide, 0), WallLine(0, kLength, kThickness)});
        // The pointer at 104 would put the door at 79 to 129. It has to be held at 75 to 125, the
        // only place where it fits.
        Clicks({OnWall(90, 0), OnWall(90, kThickness), OnWall(104, -kWide)}); // not in its middle
        EXPECT_TRUE(SameShapes(ObjectsOfKind(line),
                               {WallLine(0, 75, kThickness), WallLine(kLength, 75 + kWide, kThickness),
                                LineAcross(75), LineAcross(75 + kWide)}))
            << direction;
    }
}

TEST_F(DoorTool, TakesAWallOfAnyDirectionWhoseFacesAreAPixelOutOfTrue)
{
    for (const double direction : {0, 90, 180, 270, 30}) {
        angle = direction;
        // The first face drifts by 0.15 over its length, so the faces are not quite parallel. The
        // comparison below allows 0.3, twice that.
        GivenOnly({LineShape(OnWall(0, 0), OnWall(kLength, 0.15)), WallLine(kLength, 0, kThickness)});
        PlaceAt(100, -kWide);
        EXPECT_EQ(ObjectsOfKind(grp).size(), 1) << direction;
        const double hinge = Reached(100, -kWide) - kWide / 2;
        EXPECT_TRUE(SameShapes(ObjectsOfKind(line), WallOpenBetween(hinge, hinge + kWide), 0.3)) << direction;
    }
}

TEST_F(DoorTool, IsDeletedWithoutTheWallThatItCut)
{
    Given(Wall());
    PlaceAt(100, -kWide);
    // Nothing is selected by hand here: after placing, the door and the lines at the opening's
    // ends are what Delete removes. The cut itself stays.
    Key(Qt::Key_Delete);
    const double hinge = Reached(100, -kWide) - kWide / 2;
    Shapes wall = WallOpenBetween(hinge, hinge + kWide);
    wall.resize(4); // without the lines at the ends, which belong to the door
    EXPECT_TRUE(SameShapes(Objects(), wall));
}

TEST_F(DoorTool, LeavesAGapThatWallHealCloses)
{
    for (const aDoorFrame frame : {kPlainJamb, kPlainFrame, kBoxFrame, kWrapFrame}) {
        gDoorSet.Frame = frame;
        GivenOnly(Wall());
        Choose(kDoorToolID);
        PlaceAt(100, -kWide);
        db->UnselectAll();
        // Selects only the door's group, so that the lines at the ends of the opening stay behind
        // and healing has to remove them as well.
        for (TGObject& object : db->CurrentList())
            object.SetSelected(object.ObjectType() == grp);
        Key(Qt::Key_Delete);
        Choose(wallHealToolID);
        // The frame from 60 to 140 holds the whole gap from 75 to 125, with the ends of all four
        // pieces.
        Drag(OnWall(60, -10), OnWall(140, kThickness + 10));
        EXPECT_TRUE(SameShapes(Objects(), Wall())) << frame;
    }
}

TEST_F(DoorTool, KeepsItsWidthIfOneJambOfItsOpeningIsMovedWhichIsSaid)
{
    for (const bool trims : {true, false})
        for (const double from : {110., 150.}) {
            // A trimmed opening runs from 75 to 125. A frame that begins at 110 catches only the
            // jamb at 125, and one that begins at 150 catches neither. An untrimmed wall has no
            // jamb lines, so nothing is said about it.
            gDoorSet.TrimWall = trims;
            GivenOnly(Wall());
            Choose(kDoorToolID);
            PlaceAt(100, -kWide);
            db->UnselectAll();
            Choose(fwMovePointsToolID);
            Dragging(OnWall(from, -20), OnWall(kLength + 20, 30));
            // The first drag only frames the points; this one moves them by 10.
            Dragging({600, 400}, {610, 400}).Run();
            EXPECT_EQ(RemarkOfLastPress().startsWith("A door keeps its width"), trims && from == 110);
        }
}

TEST_F(DoorTool, IsAsWideInAWallOfAnotherScaleAndLiesThere)
{
    Given(Wall());
    // The layer from which the door is placed must not affect its size. It has to be 50 wide on
    // paper in the wall's own scale.
    PlaceFromOtherLayerAt(100, -kWide);
    const double hinge = Reached(100, -kWide) - kWide / 2;
    EXPECT_TRUE(SameShapes(ObjectsOfKind(line), WallOpenBetween(hinge, hinge + kWide)));
    EXPECT_TRUE(Swings(OnWall(hinge + kWide, 0), OnWall(hinge, -kWide)));
}

TEST_F(DoorTool, IsAsWideAsTypedWhileItFollowsThePointer)
{
    ExpectTypedWidthsHold();
}

TEST_F(DoorTool, BeginsWithAStandardWidthOfTheDrawingsUnits)
{
    gDoorSet = {};
    // Reads the flag back as false, so that the settings count as untouched and the tool may
    // choose a width of its own.
    QVariantMap unchanged{{"DoorSetIsChanged", false}};
    SettingKeys key(SettingKeys::Reading, unchanged);
    DoorWindDRec().Keys(key);
    for (const auto& [units, width, shown] :
         {std::tuple(kMillimetres, Millimeters2Points(926), "926 mm"), {kInches, 36 * 72., "36\""}}) {
        db->SetDefaultUnits(TGUnitRecord(units, 0));
        // The tool has to be left and chosen again, because it sets the standard width when it is
        // chosen.
        Choose(selectionToolID);
        Choose(kDoorToolID);
        EXPECT_EQ(gDoorSet.DoorWide, width);
        const QWidget& strip = *window->toolSettingsController();
        EXPECT_EQ(strip.findChild<QLineEdit*>("mDoorWidthBtn")->text(), shown);
    }
    // A width of 2160 points, or 30 inches, is not the standard one and has to outlast the change
    // to millimetres.
    gDoorSet.DoorWide = 30 * 72;
    db->SetDefaultUnits(TGUnitRecord(kMillimetres, 0));
    Choose(selectionToolID);
    Choose(kDoorToolID);
    EXPECT_EQ(gDoorSet.DoorWide, 30 * 72) << "which was chosen";
}

TEST_F(DoorTool, KeepsItsDistanceFromTheEndAndIsHingedThere)
{
    SetScale(100); // makes the remaining piece of wall shorter than 2 units
    Given(Wall());
    PlaceAt(230, -40);
    // The door and its distance from the end are both half as large on paper here, which fits a
    // kScale of 50: 25 instead of 50, and 1.44 instead of 2.88.
    const double end = kLength - kFromWall / 2;
    EXPECT_TRUE(SameShapes(ObjectsOfKind(line), WallOpenBetween(end - kWide / 2, end)));
    // Near this end the hinge changes over to the end's side, so the door closes at its lower end.
    EXPECT_TRUE(Swings(OnWall(end - kWide / 2, 0), OnWall(end, -kWide / 2)));
}

TEST_F(DoorTool, OptionChangesTheHandAndTheWallsMiddleKeepsTheSide)
{
    Given(Wall());
    ClickBothFaces();
    // Puts the pointer on the second face's side, which the last click then has to keep.
    Move(OnWall(90, 60));
    Key(Qt::Key_Alt);
    // The click is only 3 beyond the first face, too near the wall to change the side. Without
    // Option the hinge would be at 75; now it is at 125.
    Click(OnWall(100, -3));
    EXPECT_TRUE(Swings(OnWall(75, kThickness), OnWall(125, kThickness + kWide)));
}

TEST_F(DoorTool, WithShiftItPassesTheWallsEndAndLeavesOneStubALine)
{
    Given(Wall());
    ClickBothFaces();
    Hold(Qt::Key_Shift);
    // Without Shift the door would be held back from the wall's end. With it the opening runs from
    // 165 to 215, past the end, so each face keeps one piece and both cross lines are still drawn.
    Click(OnWall(190, -37));
    LetGo(Qt::Key_Shift);
    EXPECT_TRUE(SameShapes(ObjectsOfKind(line), {WallLine(0, 165, 0), WallLine(0, 165, kThickness),
                                                 LineAcross(165), LineAcross(215)}));
}

TEST_F(DoorTool, InAPieceThatIsTooShortShiftHoldsItNextToThePointer)
{
    constexpr double kShort = 44;
    for (const double pointer : {5, 40}) {
        GivenOnly({WallLine(0, kShort, 0), WallLine(0, kShort, kThickness)});
        ClickBothFaces();
        Hold(Qt::Key_Shift);
        Click(OnWall(pointer, -37));
        LetGo(Qt::Key_Shift);
        // The piece of 44 is shorter than the door, which therefore keeps its distance from one
        // end and sticks out at the other. With a kScale of 50, fromEnd is 27.88. A pointer at 5
        // gives a middle of 16.12, so the door reaches from -8.88 to 41.12, which is 2.88 short of
        // the far end.
        const double fromEnd = kFromWall + kWide / 2;
        const double middle = pointer < kShort / 2 ? kShort - fromEnd : fromEnd;
        EXPECT_TRUE(Swings(OnWall(middle + kWide / 2, 0), OnWall(middle - kWide / 2, -kWide)));
    }
}

TEST_F(DoorTool, AQuickSecondClickIsTheOtherFaceOfAThinWall)
{
    Given(Wall());
    // Zoomed out, the two faces are so close on the screen that two quick clicks could pass for a
    // double click.
    window->showView({0, 0}, 0.33);
    constexpr double kQuick = 0.05;
    const QPointF first = At(OnWall(100, 0)), second = At(OnWall(100, kThickness));
    // Played step by step because the timing matters: 0.05 seconds lie between the first release
    // and the second press.
    player->Move(first).Press(first).After(0.2).Release(first).After(kQuick);
    player->Press(second).After(kQuick).Release(second).Run();
    Click(OnWall(100, -40));
    EXPECT_EQ(ObjectsOfKind(grp).size(), 1);
    // The second click must not have been taken as a sign to leave the tool.
    EXPECT_EQ(Chosen(), kDoorToolID);
}

TEST_F(DoorTool, APlainOpeningLeavesOnlyTheWall)
{
    gDoorSet.DoorType = kNoDoor;
    gDoorSet.Frame = kPlainJamb;
    gDoorSet.Detail = kNoSill;
    Given(Wall());
    PlaceAt(100, -40);
    // Compares all objects, not just the lines, so an empty group would be noticed too.
    EXPECT_TRUE(SameShapes(Objects(), WallOpenBetween(75, 125)));
}

TEST_F(DoorTool, WhatIsNoWallChangesNothing)
{
    Given(Wall());
    // Gives the tool a valid placement to remember, which the failed attempts below might
    // otherwise repeat unnoticed.
    PlaceAt(100, -40); // this door must not be placed again

    const TGObject first = WallLine(0, 100, 0);
    const TGPoint onFirst = OnWall(30, 0), place = OnWall(60, -40);
    // The first two run beside the face but share no stretch with it, as they begin at 120 where
    // it ends at 100. The third overlaps it but slants from 12 to 30.
    const Shapes others = {WallLine(120, 200, 0), WallLine(120, 200, 12),
                           LineShape(OnWall(0, 12), OnWall(100, 30))};
    for (const TGObject& other : others)
        Expect({first, other}, kDoorToolID, {onFirst, other.Line().MidPt(), place}, {first, other});
    // The second click falls on the same line, then on empty paper, and at last Return ends the
    // entry after one click.
    Expect({first}, kDoorToolID, {onFirst, OnWall(60, 0), place}, {first});
    Expect({first}, kDoorToolID, {onFirst, OnWall(60, 80), place}, {first});
    Expect({first}, kDoorToolID, [&] { Click(onFirst), Key(Qt::Key_Return); }, {first});
}

TEST_F(DoorTool, SaysWhichLineAClickHasMissed)
{
    Given(Wall());
    for (const TGToolID& tool : {kDoorToolID, kWindowToolID}) {
        Choose(tool);
        // Midway between the faces is too far from both.
        Click(OnWall(30, kThickness / 2));
        EXPECT_EQ(RemarkOfLastPress(), "Click one of the wall's straight lines, not between them");
        // The second click is 6 beyond the far face and misses. Clicks that are 4 off still count
        // in TellsTheFacesOfAThinWallApart, so the reach lies between the two.
        Clicks({OnWall(30, 0), OnWall(60, kThickness + 6)});
        EXPECT_EQ(RemarkOfLastPress(), "The second click has to be on the other line of the wall");
        // A missed second click ends the entry, so the next attempt starts again with the first
        // face.
        EXPECT_FALSE(InEntry());
        PlaceAt(100, -40);
        EXPECT_EQ(RemarkOfLastPress(), "");
        EXPECT_EQ(ObjectsOfKind(grp).size(), 1);
        // Brings back the whole wall for the next tool.
        Undo();
    }
}

TEST_F(DoorTool, FindsTheWallBehindADimensionAndBehindTheFillOfARoom)
{
    TGObject dimension(dimLine);
    dimension.SetLine({OnWall(0, 0), OnWall(kLength, 0)});
    TGObject fill = PolyShape({OnWall(0, kThickness), OnWall(kLength, kThickness), OnWall(kLength, 90),
                               OnWall(0, 90), OnWall(0, kThickness)});
    fill.SetFillPattern(kBlackPat());
    // The dimension lies along the first face and the fill's edge along the second, both later in
    // the list than the lines and so in front of them.
    Given({Wall()[0], Wall()[1], dimension, fill});
    PlaceAt(100, -40);
    EXPECT_TRUE(SameShapes(ObjectsOfKind(line), WallOpenBetween(75, 125)));

    // With the first face gone, the dimension is the only thing there, and it must not serve as a
    // face.
    GivenOnly({dimension, Wall()[1]});
    PlaceAt(100, -40);
    EXPECT_TRUE(ObjectsOfKind(grp).empty());
}

TEST_F(DoorTool, TellsTheFacesOfAThinWallApart)
{
    Given({WallLine(0, kLength, 0), WallLine(0, kLength, 2)});
    // The faces are 2 apart, so each click is within reach of both lines and the nearer one has to
    // win.
    Clicks({OnWall(30, 0), OnWall(60, 2), OnWall(100, -40)});
    EXPECT_TRUE(Swings(OnWall(125, 0), OnWall(75, -kWide)));

    GivenOnly(Wall());
    Clicks({OnWall(30, -4), OnWall(60, kThickness + 4), OnWall(100, -40)}); // clicked in haste
    EXPECT_EQ(ObjectsOfKind(grp).size(), 1);
}

TEST_F(DoorTool, CoversWhateverIsNotJustTwoFreeLinesAndLeavesItWhole)
{
    const auto filled = [this](double from, double to, double low, double high) {
        // The first point is repeated at the end to close the outline.
        TGObject shape = PolyShape(
            {OnWall(from, low), OnWall(to, low), OnWall(to, high), OnWall(from, high), OnWall(from, low)});
        shape.SetFillPattern(kBlackPat());
        return shape;
    };
    TGObject group(grp);
    for (const TGObject& face : Wall())
        group.GroupList().Append(nullptr, face);
    const TGObject fill = filled(0, kLength, 0, kThickness), floor = filled(0, kLength, kThickness, 90),
                   slab = filled(-20, kLength + 20, -20, 90);
    // This outline wraps round the wall: it follows both faces, leaves the wall itself free, and
    // joins the two sides through a strip of 40 beyond the wall's end.
    TGObject throughPassage = PolyShape({OnWall(0, 0), OnWall(kLength, 0), OnWall(kLength, kThickness),
                                         OnWall(0, kThickness), OnWall(0, 90), OnWall(kLength + 40, 90),
                                         OnWall(kLength + 40, -90), OnWall(0, -90), OnWall(0, 0)});
    throughPassage.SetFillPattern(kBlackPat());
    // Each piece is 45 long and the door is 50 wide, so it fits into none of them.
    Shapes pieces;
    for (double end = 0; end < kLength; end += 0.9 * kWide)
        for (const double across : {0., kThickness})
            pieces.push_back(WallLine(end, end + 0.9 * kWide, across));
    const struct
    {
        // isCut marks the walls whose fills are only floors, so that the lines can be cut as
        // usual. The others have to be covered and left as they are.
        const char* name;
        Shapes wall;
        bool hasLock = false, isCut = false;
    } walls[] = {
        {"pieces that are shorter than the door, as in a round wall", pieces},
        {"a polygon", {fill}},
        {"lines with a fill", {fill, Wall()[0], Wall()[1]}},
        {"one locked face", Wall(), true},
        {"a group", {group}},
        {"a floor that ends at the wall, on a slab", {slab, floor, Wall()[0], Wall()[1]}, false, true},
        {"a floor that runs through a passage", {throughPassage, Wall()[0], Wall()[1]}, false, true},
    };
    for (const auto& [name, wall, hasLock, isCut] : walls) {
        SCOPED_TRACE(name);
        GivenOnly(wall);
        // Locks the object added last, which matters only for the case with one locked face.
        db->CurrentList().LastObject()->SetLocked(hasLock);
        PlaceAt(100, -40);
        // The door is the last group, because in one case the wall itself is a group as well.
        const Shapes groups = ObjectsOfKind(grp);
        ASSERT_FALSE(groups.empty());
        const Shapes door = LiveObjects(groups.back().GroupList());
        EXPECT_EQ(std::ranges::count_if(door, IsCover), isCut ? 0 : 1);
        Key(Qt::Key_Delete);
        // Deleting the door uncovers a wall that was left whole, but does not mend one that was
        // cut.
        EXPECT_EQ(SameShapes(Objects(), wall), !isCut);
    }
    GivenOnly(pieces);
    // With a kScale of 50, 20 inches are 28.8 on paper. Round 22 that is from 7.6 to 36.4, inside
    // the first piece of 45, so the wall is cut and needs no cover.
    PlaceAt(22, -40, "20\"");
    EXPECT_EQ(std::ranges::count_if(ObjectsOfKind(grp).at(0).GroupList(), IsCover), 0) << "it fits in there";
}

TEST_F(DoorTool, ACoverLiesInFrontOfItsWallAndAttractsNoLine)
{
    const Platform::TemporaryDefault allLayers("TX10_AllLayers", true);
    gDoorSet.TrimWall = false;
    db->AddLayer();
    SetScale(kScale);
    Given(Wall());
    db->AddLayer();
    SetScale(kScale);
    const auto objectsOn = [this](unsigned long layer) {
        return LiveObjects(db->GetLayer(layer)->LayerList()).size();
    };
    for (const unsigned long current : {0, 2}) {
        db->SetCurrentLayerIndex(current);
        PlaceAt(100, -40);
        // The wall is on layer 1. From layer 0, which lies behind it, the door has to move to the
        // wall's layer, making three objects there. From layer 2 it can stay on the current layer.
        EXPECT_EQ(objectsOn(1), current == 0 ? 3 : 2);
        EXPECT_EQ(objectsOn(current), current == 0 ? 0 : 1);
        if (current == 0)
            Undo();
    }

    db->SetObjectSnap(true);
    // Draws a line and reports where its first end landed, then removes it, so each call finds the
    // same drawing.
    const auto lineBeginsAt = [this](TGPoint click) {
        Choose(lineToolID);
        Clicks({click, OnWall(60, -60)});
        const TGPoint start = Objects().back().Line().p1;
        Undo();
        return start;
    };
    // The click is 1 beside the opening's corner and has to snap to it, although the wall has no
    // point there.
    EXPECT_EQ(lineBeginsAt(OnWall(76, -1)), OnWall(75, 0));
    Hold(Qt::Key_5, "5");
    EXPECT_EQ(lineBeginsAt(OnWall(110, -3)), OnWall(110, -3)) << "not in the middle of the cover's edge";
    LetGo(Qt::Key_5);
    db->UnselectAll();
    db->CurrentList()[0].Select();
    db->CreateSymbolFromSelection();
    ASSERT_EQ(Objects().at(0).ObjectType(), user);
    EXPECT_EQ(lineBeginsAt(OnWall(76, -2)), OnWall(75, 0)) << "in a symbol, too";
}

TEST_F(DoorTool, InAPlacedPlanItGoesByTheLayerWithWhichTheWallShows)
{
    const Platform::TemporaryDefault allLayers("TX10_AllLayers", true);
    TGObject wall(grp);
    // The wall is a box inside a group inside a placed plan, so there are no loose lines to cut.
    wall.GroupList().Append(nullptr, BoxShape(rect, {start, OnWall(kLength, kThickness)}));
    const TGObject plan = Placed(wall);
    const auto own = db->AddLayer(), references = db->AddLayer(ReferencesLayerName());
    for (const auto& layer : {own, references})
        layer->SetEffectiveScale(kScale);
    references->LayerList().Append(db, plan);
    // Counts only groups of the layer itself. The plan is not counted, so 1 means the door.
    const auto doorsOn = [](const std::shared_ptr<TGLayer>& layer) {
        const Shapes objects = LiveObjects(layer->LayerList());
        return std::ranges::count(objects, grp, &TGObject::ObjectType);
    };
    db->SetCurrentLayerIndex(1);
    PlaceAt(100, -40);
    EXPECT_EQ(doorsOn(own), 1);
    Undo();
    db->SetCurrentLayerIndex(0); // the plan is above this layer
    PlaceAt(100, -40);
    EXPECT_EQ(doorsOn(references), 1);
    Undo();
    EXPECT_EQ(RemarkOfLastPress(), QString());
    // Now the door cannot go where the wall shows. It has to stay on the current layer, and the
    // remark has to give the reason.
    references->SetLocked(true);
    PlaceAt(100, -40);
    EXPECT_EQ(doorsOn(db->CurrentLayer()), 1);
    EXPECT_EQ(RemarkOfLastPress(),
              "The opening is behind the wall, because the layer “References” is locked");
}

TEST_F(DoorTool, TheSwingIsLighterThanTheWallAndAHiddenDoorIsDashed)
{
    for (const aDoorLineStyle style : {kToolDoorLines, kHiddenDoorLines}) {
        gDoorSet.LineStyle = style;
        GivenOnly(Wall());
        PlaceAt(100, -40);
        const Shapes members = LiveObjects(ObjectsOfKind(grp).at(0).GroupList());
        EXPECT_LT(members.at(0).PenSize(), Wall()[0].PenSize());
        // The dashes have to reach every member of the group, not just the swing.
        for (const TGObject& member : members)
            EXPECT_EQ(member.Dashed(), style == kHiddenDoorLines);
    }
}

TEST_F(DoorTool, ItsJambsAreAsPaleAsTheWall)
{
    Shapes wall = Wall();
    for (TGObject& face : wall)
        face.SetPenAlpha(0.25);
    Given(wall);
    PlaceAt(100, -40);
    // Covers the remaining pieces as well as the new cross lines. 0.25 is exact in binary, so no
    // tolerance is needed.
    for (const TGObject& object : ObjectsOfKind(line))
        EXPECT_EQ(object.PenAlpha(), 0.25);
}

TEST_F(DoorTool, EveryKindLiesOnASlantedWallAsOnALevelOneInBothHandsAndOnBothSides)
{
    // Builds a door with DoorJob, without the tool. It also sets the fixture's angle, and that
    // stays set for the caller.
    const auto members = [this](const aDoorSet& set, double direction, bool mirrored) {
        angle = direction;
        DoorFlipRec flip(WallLine(0, kLength, 0).Line(), WallLine(0, kLength, kThickness).Line());
        flip.MoveTo(flip.Along(OnWall(100, 0)), OnWall(100, mirrored ? 60 : -60));
        flip.FlipRt = mirrored;
        DoorJob job;
        job.Set(db, set);
        job.SetWall(kThickness, TGObject(line));
        TGObjectList objects;
        job.GetDoorStuff(flip, objects);
        // With TrimWall off the first object is the door's group.
        return LiveObjects(objects[0].GroupList());
    };
    for (const aDoorType type : {kHingedDoor, kBifoldDoor, kPocketDoor}) {
        for (const aDoorAngle open : {kOpen30, kOpen90, kOpen180}) {
            const aDoorSet set{.DoorType = type, .Frame = kBoxFrame, .TrimWall = false, .DoorAngle = open};
            // The level door is the model. Its points are start plus the distances along and
            // across, because the angle is 0 at this moment.
            const Shapes level = members(set, 0, false);
            for (const bool mirrored : {false, true}) {
                // Has to run before the points are turned, because OnWall below uses the angle of
                // 125 that this call leaves behind.
                const Shapes slanted = members(set, 125, mirrored);
                Shapes turned;
                for (const TGObject& member : level) {
                    std::vector<TGPoint> points = Outline(member);
                    for (TGPoint& point : points) {
                        // Changing both the hand and the side equals half a turn about the wall's
                        // centre. A level point at 75 along and 0 across then lies at kLength - 75
                        // along and kThickness across.
                        const TGPoint place =
                            mirrored ? start + TGPoint(kLength, kThickness) - point : point - start;
                        point = OnWall(place.h, place.v);
                    }
                    turned.push_back(PolyShape(points));
                }
                EXPECT_TRUE(SameShapes(slanted, turned)) << type << ' ' << open << ' ' << mirrored;
            }
        }
    }
}

TEST_F(DoorTool, AHingedDoorGoesWholeWithItsHingeOrStays)
{
    // A frame reaches 10 to each side of its place, too little to hold both the hinge and a place
    // 25 away.
    constexpr TGPoint kReach(10, 10), kBy(40, 0);
    const aDoorSet doors[] = {{},
                              {.NbrDoors = 2},
                              {.DoorThick = 0, .Frame = kBoxFrame, .DoorAngle = kOpen30},
                              {.DoorThick = 0, .TrimWall = false, .Existing = true},
                              {.NbrDoors = 2, .Existing = true, .DoorAngle = kOpen45}};
    const auto doorIn = [](const TGDB& drawing) {
        const Shapes objects = LiveObjects(drawing.CurrentList());
        return *std::ranges::find(objects, grp, &TGObject::ObjectType);
    };
    for (const TGToolID& tool : {kMovePointsToolID, fwMovePointsToolID})
        for (const aDoorSet& door : doors)
            for (const auto& [direction, beside] : {std::pair(0, -kWide), {200, kWide}}) {
                SCOPED_TRACE(testing::Message() << &door - doors << ' ' << direction);
                gDoorSet = door;
                // Comes after the assignment, which would otherwise replace the width.
                gDoorSet.DoorWide = kWide * kScale;
                angle = direction;
                GivenOnly(Wall());
                Choose(kDoorToolID);
                PlaceAt(100, beside);
                // Copied, so that moving the door does not move what it is compared with.
                const Shapes before = LiveObjects(doorIn(*db).Copy().GroupList());
                // The door offers a single point for moving, and still does after saving and
                // opening.
                EXPECT_EQ(OwnPoints(doorIn(*SavedAndOpened(*db))).size(), 1);

                const double middle = Reached(100, beside), face = beside < 0 ? 0 : kThickness;
                // With two leaves the point is in the middle of the opening, otherwise at its
                // lower end: 100 or 75 for a middle of 100.
                const double hinge = door.NbrDoors > 1 ? middle : middle - kWide / 2;
                // The order matters. The first frame must leave the door in place, so the second
                // can still be compared with the same starting position.
                for (const double framed : {hinge + kWide / 2, hinge}) {
                    const TGPoint place = OnWall(framed, face);
                    Choose(tool);
                    Dragging(place - kReach, place + kReach);
                    Dragging({600, 50}, TGPoint(600, 50) + kBy).Run();
                    Shapes expected;
                    for (const TGObject& part : before) {
                        expected.push_back(part.Copy());
                        // The whole door moves by 40 or not at all; a part that stayed behind
                        // would show as a difference.
                        expected.back().Offset(db, framed == hinge ? kBy : TGPoint());
                    }
                    EXPECT_TRUE(SameShapes(LiveObjects(doorIn(*db).GroupList()), expected)) << framed - hinge;
                }
            }
}

TEST_F(DoorTool, IsDistortedWithTheWallRoundIt)
{
    Given(Wall());
    PlaceAt(100, -40);
    Choose(fwDistortPointsToolID);
    Dragging(OnWall(-20, -80), OnWall(kLength + 20, 30));
    // Pulls the right side from kLength to twice that, so the door, 50 wide before, has to measure
    // 100.
    Dragging(OnWall(kLength, kThickness / 2), OnWall(2 * kLength, kThickness / 2));
    Tapping(Qt::Key_Return).Run();
    EXPECT_NEAR(ObjectsOfKind(grp).at(0).Bounds().Width(), 2 * kWide, 1);
}

TEST_F(DoorTool, CountsAsClosedWhereAnAreaLabelIsClickedIntoARoom)
{
    constexpr double kDeep = 100;
    const auto labels = [this] {
        QStringList texts;
        ChooseNamed("Area Label");
        Click(OnDock(-12)); // the paint bucket
        // One click in each room, 20 from the wall. For a single door hinged at 75, the click at
        // 100 is about 32 from the hinge and so within the swing of 50 on the door's side.
        for (const double across : {-20., kThickness + 20}) {
            Click(OnWall(100, across));
            texts += Objects().back().TextData()->GetText();
            Undo();
        }
        Click(OnDock(-36));
        return texts;
    };
    for (const double direction : {0, 200})
        for (const double beside : {-kWide, kWide})
            for (const short leaves : {1, 2}) {
                SCOPED_TRACE(testing::Message() << direction << ' ' << beside << ' ' << leaves);
                angle = direction;
                Shapes rooms = Wall();
                // Each room is 100 deep and closed by a far line and two side lines, with a face
                // of the wall as its fourth side.
                for (const auto& [face, end] : {std::pair(0., -kDeep), {kThickness, kThickness + kDeep}}) {
                    rooms.push_back(WallLine(0, kLength, end));
                    for (const double along : {0., kLength})
                        rooms.push_back(LineShape(OnWall(along, face), OnWall(along, end)));
                }
                GivenOnly(rooms);
                // Measured while the wall is still whole. With the door in it, a fill that got
                // through the opening or stopped at the swing would change the texts.
                const QStringList before = labels();
                gDoorSet.NbrDoors = leaves;
                // Measuring has chosen another tool.
                Choose(kDoorToolID);
                PlaceAt(100, beside);
                EXPECT_EQ(labels(), before);
            }
}

TEST_F(DoorTool, ADoorLargerThanThePageIsRefused)
{
    gDoorSet.DoorWide = 1501 * kScale;
    Given(Wall());
    // The answer has to be ready before the clicks that bring up the alert.
    AlertAnswers alerts({"OK"});
    ClickBothFaces();
    EXPECT_THAT(alerts.Texts(),
                testing::ElementsAre(testing::ResultOf([](const QString& text) { return text.trimmed(); },
                                                       "The door will be too large for the page.")));
    // The refusal comes with the second face already, before a place is given, and ends the entry.
    EXPECT_FALSE(InEntry());
    EXPECT_TRUE(SameShapes(Objects(), Wall()));
}

TEST_F(DoorTool, UntrimmedWallsStayWhole)
{
    gDoorSet.TrimWall = false;
    Given(Wall());
    PlaceAt(100, -40);
    EXPECT_TRUE(SameShapes(ObjectsOfKind(line), Wall()));
    EXPECT_EQ(ObjectsOfKind(grp).size(), 1u);
}

TEST_F(DoorTool, ATrimmedDoorGoesToItsLayerAndTheWallsEndsStayWithTheWall)
{
    const bool before = TGUserDefaults::AllLayers();
    TGUserDefaults::SetAllLayers(true);
    gDoorOptions = {true, "Doors"};
    Given(Wall());
    const auto doors = db->AddLayer("Doors");
    // Adding a layer may change the current one, and the door has to be placed from the wall's
    // layer for the options to send it elsewhere.
    db->SetCurrentLayerIndex(0);
    PlaceAt(100, -40);
    // The cross lines at 75 and 125 stay on the wall's layer; only the group goes to the other
    // one.
    EXPECT_TRUE(SameShapes(Objects(), WallOpenBetween(75, 125)));
    EXPECT_EQ(LiveObjects(doors->LayerList()).size(), 1u);
    // The preference is global. Only EXPECT is used above, so a failed check still gets to this
    // line.
    TGUserDefaults::SetAllLayers(before);
}

TEST_F(DoorTool, FindsWallsBetweenGridLinesAndLeavesSwitchesAndPenAlone)
{
    const auto item = CurrentTool();
    constexpr unsigned kPenControls = 0xF;
    EXPECT_EQ(item->Capabilities() & kPenControls, kPenControls);
    item->SetPenColor(kRedColor());
    // Half units put the wall off the whole ones, so a click rounded to a grid could miss it.
    start = {304.5, 256.5};
    Given(Wall());
    db->SetGridSnap(true);
    // Chooses the tool again with the grid already on, to see that it neither turns it off nor
    // needs it off.
    Choose(selectionToolID);
    Choose(kDoorToolID);
    EXPECT_TRUE(db->GridSnap());
    PlaceAt(100, -40);
    ASSERT_EQ(ObjectsOfKind(grp).size(), 1u);
    EXPECT_EQ(ObjectsOfKind(grp)[0].GroupList()[1].PenColor(), kRedColor());
    item->SetPenColor(kBlackColor());
}

TEST_F(DoorTool, TheProceduralFormPlacesTheSameDoor)
{
    TGTX9ToolAdapter adapter(
        {.draw = [](TGPtr<TGDB> db, TGPoint click) { return DoorDraw(db, gDoorSet, {}).ToolDraw(click); }});
    // The tool is left first, so that choosing it again starts the exchanged form.
    Choose(selectionToolID);
    const auto item = TGPickboard::GetToolByToolID(kDoorToolID);
    const auto delegateTool = item->DrawingTool();
    item->SetDrawingTool(adapter.bridge());
    Choose(kDoorToolID);

    angle = 90;
    for (const bool dragged : {true, false}) {
        GivenOnly(Wall());
        // The faces can be given by one drag from the first to the second or by two clicks. The
        // steps are queued and run together with the click that places the door, because ToolDraw
        // is handed only the first point.
        if (dragged)
            Dragging(OnWall(30, 0), OnWall(40, kThickness));
        else
            Clicking(OnWall(30, 0)), Clicking(OnWall(40, kThickness));
        Clicking(OnWall(100, -40)).Run();
        EXPECT_TRUE(SameShapes(ObjectsOfKind(line), WallOpenBetween(75, 125)));
        EXPECT_TRUE(Swings(OnWall(125, 0), OnWall(75, -kWide)));
        Undo();
        EXPECT_TRUE(SameShapes(Objects(), Wall()));
    }
    // Escape comes when both faces are known and the door already follows the pointer, and must
    // leave nothing behind.
    Dragging(OnWall(30, 0), OnWall(40, kThickness)).Move(At(OnWall(100, -40)));
    Tapping(Qt::Key_Escape).Run();
    EXPECT_TRUE(SameShapes(Objects(), Wall()));

    Choose(selectionToolID);
    // The adapter ends with this test, so the tool must not keep its bridge.
    item->SetDrawingTool(delegateTool);
}

} // namespace
