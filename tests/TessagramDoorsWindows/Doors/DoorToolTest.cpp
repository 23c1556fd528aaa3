#include "Harness/AlertAnswers.h"
#include "Tessagram/Inspectors/TGHorizontalInspectorView.h"
#include "TessagramDoorsWindows/DoorWindDRec.h"
#include "TessagramDoorsWindows/Doors/DoorDraw.h"
#include "TessagramDoorsWindows/WallScenario.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Runtime/TGTX9ToolAdapter.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGReferences.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QLineEdit>

#include <gmock/gmock.h>

namespace {

using enum TGObjectType;

class DoorTool : public WallScenario
{
protected:
    static constexpr double kWide = 50, kFromWall = 2 * 72 / kScale; // on paper

    DoorTool()
    {
        gDoorSet = {};
        gDoorSet.DoorWide = kWide * kScale;
        gDoorOptions = {};
        db->SetObjectSnap(false);
        Choose(kDoorToolID);
    }

    /// Whether there is one door, whose swing joins these two points.
    testing::AssertionResult Swings(TGPoint closed, TGPoint open) const
    {
        const Shapes doors = ObjectsOfKind(grp);
        if (doors.size() != 1)
            return testing::AssertionFailure() << doors.size() << " doors";
        const std::vector<TGPoint> swing = Outline(doors[0].GroupList()[0]);
        return SameShapes({LineShape(swing.front(), swing.back())}, {LineShape(closed, open)});
    }
};

TEST_F(DoorTool, CutsWallsOfAnyDirectionInOneStepAndSwingsTowardsThePointer)
{
    for (const double direction : {0, 90, 180, 270, 30, 135, 200, 359}) {
        for (const bool beyondFirstLine : {true, false}) {
            SCOPED_TRACE(testing::Message() << direction << " " << beyondFirstLine);
            angle = direction;
            GivenOnly({WallLine(0, kLength, 0), WallLine(kLength, 0, kThickness)});
            const quint64 before = UndoPlace();
            const double face = beyondFirstLine ? 0 : kThickness;
            const double swung = face + (beyondFirstLine ? -kWide : kWide);
            PlaceAt(100, swung);

            const double hinge = Reached(100, swung) - kWide / 2;
            EXPECT_FALSE(InEntry());
            EXPECT_TRUE(SameShapes(ObjectsOfKind(line), WallOpenBetween(hinge, hinge + kWide)));
            EXPECT_TRUE(Swings(OnWall(hinge + kWide, face), OnWall(hinge, swung)));
            Undo();
            EXPECT_EQ(UndoPlace(), before);
            EXPECT_TRUE(SameShapes(Objects(), Wall()));
        }
    }
}

TEST_F(DoorTool, TakesAWallOfAnyDirectionWhoseFacesAreAPixelOutOfTrue)
{
    for (const double direction : {0, 90, 180, 270, 30}) {
        angle = direction;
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
    Key(Qt::Key_Delete);
    const double hinge = Reached(100, -kWide) - kWide / 2;
    Shapes wall = WallOpenBetween(hinge, hinge + kWide);
    wall.resize(4); // the lines that close its ends came with the door
    EXPECT_TRUE(SameShapes(Objects(), wall));
}

TEST_F(DoorTool, LeavesAGapThatWallHealCloses)
{
    Given(Wall());
    PlaceAt(100, -kWide);
    db->UnselectAll();
    for (TGObject& object : db->CurrentList())
        object.SetSelected(object.ObjectType() == grp);
    Key(Qt::Key_Delete);
    Choose(wallHealToolID);
    Drag(OnWall(60, -10), OnWall(140, kThickness + 10));
    EXPECT_TRUE(SameShapes(Objects(), Wall()));
}

TEST_F(DoorTool, IsAsWideInAWallOfAnotherScaleAndLiesThere)
{
    Given(Wall());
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
    QVariantMap unchanged{{"DoorSetIsChanged", false}};
    SettingKeys key(SettingKeys::Reading, unchanged);
    DoorWindDRec().Keys(key);
    for (const auto& [units, width, shown] :
         {std::tuple(kMillimetres, Millimeters2Points(926), "926 mm"), {kInches, 36 * 72., "36\""}}) {
        db->SetDefaultUnits(TGUnitRecord(units, 0));
        Choose(selectionToolID);
        Choose(kDoorToolID);
        EXPECT_EQ(gDoorSet.DoorWide, width);
        const QWidget& strip = *window->toolSettingsController();
        EXPECT_EQ(strip.findChild<QLineEdit*>("mDoorWidthBtn")->text(), shown);
    }
    gDoorSet.DoorWide = 30 * 72;
    db->SetDefaultUnits(TGUnitRecord(kMillimetres, 0));
    Choose(selectionToolID);
    Choose(kDoorToolID);
    EXPECT_EQ(gDoorSet.DoorWide, 30 * 72) << "which was chosen";
}

TEST_F(DoorTool, KeepsItsDistanceFromTheEndAndIsHingedThere)
{
    SetScale(100); // the stub is shorter than 2 then
    Given(Wall());
    PlaceAt(230, -40);
    const double end = kLength - kFromWall / 2;
    EXPECT_TRUE(SameShapes(ObjectsOfKind(line), WallOpenBetween(end - kWide / 2, end)));
    EXPECT_TRUE(Swings(OnWall(end - kWide / 2, 0), OnWall(end, -kWide / 2)));
}

TEST_F(DoorTool, OptionChangesTheHandAndTheWallsMiddleKeepsTheSide)
{
    Given(Wall());
    ClickBothFaces();
    Move(OnWall(90, 60));
    Key(Qt::Key_Alt);
    Click(OnWall(100, -3));
    EXPECT_TRUE(Swings(OnWall(75, kThickness), OnWall(125, kThickness + kWide)));
}

TEST_F(DoorTool, WithShiftItPassesTheWallsEndAndLeavesOneStubALine)
{
    Given(Wall());
    ClickBothFaces();
    Hold(Qt::Key_Shift);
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
        const double fromEnd = kFromWall + kWide / 2;
        const double middle = pointer < kShort / 2 ? kShort - fromEnd : fromEnd;
        EXPECT_TRUE(Swings(OnWall(middle + kWide / 2, 0), OnWall(middle - kWide / 2, -kWide)));
    }
}

TEST_F(DoorTool, AQuickSecondClickIsTheOtherFaceOfAThinWall)
{
    Given(Wall());
    window->showView({0, 0}, 0.33);
    constexpr double kQuick = 0.05;
    const QPointF first = At(OnWall(100, 0)), second = At(OnWall(100, kThickness));
    player->Move(first).Press(first).After(0.2).Release(first).After(kQuick);
    player->Press(second).After(kQuick).Release(second).Run();
    Click(OnWall(100, -40));
    EXPECT_EQ(ObjectsOfKind(grp).size(), 1);
    EXPECT_EQ(Chosen(), kDoorToolID);
}

TEST_F(DoorTool, APlainOpeningLeavesOnlyTheWall)
{
    gDoorSet.DoorType = kNoDoor;
    gDoorSet.Frame = kPlainJamb;
    gDoorSet.Detail = kNoSill;
    Given(Wall());
    PlaceAt(100, -40);
    EXPECT_TRUE(SameShapes(Objects(), WallOpenBetween(75, 125)));
}

TEST_F(DoorTool, WhatIsNoWallChangesNothing)
{
    Given(Wall());
    PlaceAt(100, -40); // it must not come again

    const TGObject first = WallLine(0, 100, 0);
    const TGPoint onFirst = OnWall(30, 0), place = OnWall(60, -40);
    const Shapes others = {WallLine(120, 200, 0), WallLine(120, 200, 12),
                           LineShape(OnWall(0, 12), OnWall(100, 30))};
    for (const TGObject& other : others)
        Expect({first, other}, kDoorToolID, {onFirst, other.Line().MidPt(), place}, {first, other});
    Expect({first}, kDoorToolID, {onFirst, OnWall(60, 0), place}, {first});
    Expect({first}, kDoorToolID, {onFirst, OnWall(60, 80), place}, {first});
    Expect({first}, kDoorToolID, [&] { Click(onFirst), Key(Qt::Key_Return); }, {first});
}

TEST_F(DoorTool, FindsTheWallBehindADimensionAndBehindTheFillOfARoom)
{
    TGObject dimension(dimLine);
    dimension.SetLine({OnWall(0, 0), OnWall(kLength, 0)});
    TGObject fill = PolyShape({OnWall(0, kThickness), OnWall(kLength, kThickness), OnWall(kLength, 90),
                               OnWall(0, 90), OnWall(0, kThickness)});
    fill.SetFillPattern(kBlackPat());
    Given({Wall()[0], Wall()[1], dimension, fill});
    PlaceAt(100, -40);
    EXPECT_TRUE(SameShapes(ObjectsOfKind(line), WallOpenBetween(75, 125)));

    GivenOnly({dimension, Wall()[1]});
    PlaceAt(100, -40);
    EXPECT_TRUE(ObjectsOfKind(grp).empty());
}

TEST_F(DoorTool, TellsTheFacesOfAThinWallApart)
{
    Given({WallLine(0, kLength, 0), WallLine(0, kLength, 2)});
    Clicks({OnWall(30, 0), OnWall(60, 2), OnWall(100, -40)});
    EXPECT_TRUE(Swings(OnWall(125, 0), OnWall(75, -kWide)));
}

TEST_F(DoorTool, CoversWhateverIsNotJustTwoFreeLinesAndLeavesItWhole)
{
    const auto filled = [this](double from, double to, double low, double high) {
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
    TGObject throughPassage = PolyShape({OnWall(0, 0), OnWall(kLength, 0), OnWall(kLength, kThickness),
                                         OnWall(0, kThickness), OnWall(0, 90), OnWall(kLength + 40, 90),
                                         OnWall(kLength + 40, -90), OnWall(0, -90), OnWall(0, 0)});
    throughPassage.SetFillPattern(kBlackPat());
    const struct
    {
        const char* name;
        Shapes wall;
        bool hasLock = false, isCut = false;
    } walls[] = {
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
        db->CurrentList().LastObject()->SetLocked(hasLock);
        PlaceAt(100, -40);
        const Shapes groups = ObjectsOfKind(grp);
        ASSERT_FALSE(groups.empty());
        const Shapes door = LiveObjects(groups.back().GroupList());
        EXPECT_EQ(std::ranges::count_if(door, IsCover), isCut ? 0 : 1);
        Key(Qt::Key_Delete);
        EXPECT_EQ(SameShapes(Objects(), wall), !isCut);
    }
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
        EXPECT_EQ(objectsOn(1), current == 0 ? 3 : 2);
        EXPECT_EQ(objectsOn(current), current == 0 ? 0 : 1);
        if (current == 0)
            Undo();
    }

    db->SetObjectSnap(true);
    const auto lineBeginsAt = [this](TGPoint click) {
        Choose(lineToolID);
        Clicks({click, OnWall(60, -60)});
        const TGPoint start = Objects().back().Line().p1;
        Undo();
        return start;
    };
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
    wall.GroupList().Append(nullptr, BoxShape(rect, {start, OnWall(kLength, kThickness)}));
    const TGObject plan = Placed(wall);
    const auto own = db->AddLayer(), references = db->AddLayer(ReferencesLayerName());
    for (const auto& layer : {own, references})
        layer->SetEffectiveScale(kScale);
    references->LayerList().Append(db, plan);
    const auto doorsOn = [](const std::shared_ptr<TGLayer>& layer) {
        const Shapes objects = LiveObjects(layer->LayerList());
        return std::ranges::count(objects, grp, &TGObject::ObjectType);
    };
    db->SetCurrentLayerIndex(1);
    PlaceAt(100, -40);
    EXPECT_EQ(doorsOn(own), 1);
    Undo();
    db->SetCurrentLayerIndex(0); // over which the plan lies
    PlaceAt(100, -40);
    EXPECT_EQ(doorsOn(references), 1);
    Undo();
    EXPECT_EQ(RemarkOfLastPress(), QString());
    references->SetLocked(true);
    PlaceAt(100, -40);
    EXPECT_EQ(doorsOn(db->CurrentLayer()), 1);
    EXPECT_EQ(RemarkOfLastPress(), "The layer “References” is locked, so the opening is behind it");
}

TEST_F(DoorTool, TheSwingIsLighterThanTheWallAndAHiddenDoorIsDashed)
{
    for (const aDoorLineStyle style : {kToolDoorLines, kHiddenDoorLines}) {
        gDoorSet.LineStyle = style;
        GivenOnly(Wall());
        PlaceAt(100, -40);
        const Shapes members = LiveObjects(ObjectsOfKind(grp).at(0).GroupList());
        EXPECT_LT(members.at(0).PenSize(), Wall()[0].PenSize());
        for (const TGObject& member : members)
            EXPECT_EQ(member.Dashed(), style == kHiddenDoorLines);
    }
}

TEST_F(DoorTool, EveryKindLiesOnASlantedWallAsOnALevelOneInBothHandsAndOnBothSides)
{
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
        return LiveObjects(objects[0].GroupList());
    };
    for (const aDoorType type : {kHingedDoor, kBifoldDoor, kPocketDoor}) {
        for (const aDoorAngle open : {kOpen30, kOpen90, kOpen180}) {
            const aDoorSet set{.DoorType = type, .Frame = kBoxFrame, .TrimWall = false, .DoorAngle = open};
            const Shapes level = members(set, 0, false);
            for (const bool mirrored : {false, true}) {
                const Shapes slanted = members(set, 125, mirrored);
                Shapes turned;
                for (const TGObject& member : level) {
                    std::vector<TGPoint> points = Outline(member);
                    for (TGPoint& point : points) {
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

TEST_F(DoorTool, ADoorLargerThanThePageIsRefused)
{
    gDoorSet.DoorWide = 1501 * kScale;
    Given(Wall());
    AlertAnswers alerts({"OK"});
    ClickBothFaces();
    EXPECT_THAT(alerts.Texts(),
                testing::ElementsAre(testing::ResultOf([](const QString& text) { return text.trimmed(); },
                                                       "The door will be too large for the page.")));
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
    db->SetCurrentLayerIndex(0);
    PlaceAt(100, -40);
    EXPECT_TRUE(SameShapes(Objects(), WallOpenBetween(75, 125)));
    EXPECT_EQ(LiveObjects(doors->LayerList()).size(), 1u);
    TGUserDefaults::SetAllLayers(before);
}

TEST_F(DoorTool, FindsWallsBetweenGridLinesAndLeavesSwitchesAndPenAlone)
{
    const auto item = CurrentTool();
    constexpr unsigned kPenControls = 0xF;
    EXPECT_EQ(item->Capabilities() & kPenControls, kPenControls);
    item->SetPenColor(kRedColor());
    start = {304.5, 256.5};
    Given(Wall());
    db->SetGridSnap(true);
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
    Choose(selectionToolID);
    const auto item = TGPickboard::GetToolByToolID(kDoorToolID);
    const auto delegateTool = item->DrawingTool();
    item->SetDrawingTool(adapter.bridge());
    Choose(kDoorToolID);

    angle = 90;
    for (const bool dragged : {true, false}) {
        GivenOnly(Wall());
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
    Dragging(OnWall(30, 0), OnWall(40, kThickness)).Move(At(OnWall(100, -40)));
    Tapping(Qt::Key_Escape).Run();
    EXPECT_TRUE(SameShapes(Objects(), Wall()));

    Choose(selectionToolID);
    item->SetDrawingTool(delegateTool);
}

} // namespace
