/*
 * Plays mouse and key events with the area label tool and checks the text that it leaves in the
 * drawing. The fixture measures in inches at scale 1, where 72 points make an inch, so the
 * expected sizes follow from the coordinates. A label comes either from dragging a rectangle or,
 * after UseDock(-12), from clicking a shape or a room enclosed by walls. Written() then reads the
 * last object, so a test has to call it before it adds or undoes anything else.
 */
#include "Tessagram/Inspectors/TGHorizontalInspectorView.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/ToolBench.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Layers/TGLayer.h"
#include "Tessagramdb/Operations/Attach.h"
#include "Tessagramdb/Text/TGText.h"

using T = TGObjectType;

namespace {

class AreaLabel : public ProceduralScenario
{
protected:
    AreaLabel()
    {
        TGUnitRecord units(kInches, 2);
        units.SetScale(1);
        db->SetDefaultUnits(units);
        Choose(TGUUID::Literal("7d2f8e0a-9a3c-4d6e-8b1f-2c5a7e9b3d61"));
    }
    // The chosen tool would otherwise stay chosen after the fixture is gone.
    ~AreaLabel() override { Choose(selectionToolID); }

    QString Written() const { return Objects().back().TextData()->GetText(); }
    void UseDock(double pixels) { player->Click(At(OnDock(pixels))).Run(); }
};

} // namespace

TEST_F(AreaLabel, WritesSizeAndAreaIntoARectangle)
{
    // The rectangle is 144 by 216 points, which is 2 by 3 inches, and 6 / 144 square feet is
    // 0.0417. The one Undo must bring the history back to this place, so the label may not take
    // more than one step.
    const quint64 before = UndoPlace();
    Drag({100, 100}, {244, 316});
    ASSERT_EQ(Objects().size(), 1) << "the rectangle is only a guide";
    EXPECT_EQ(Written(), "2\" x 3\"\n0.0417 Sq ft");
    EXPECT_LT(LineLength(Objects()[0].Bounds().MidPt(), {172, 208}), 5);
    Undo();
    EXPECT_EQ(UndoPlace(), before);
}

TEST_F(AreaLabel, ARectangleCountsAtTheCurrentLayersScaleAsTheStripSays)
{
    db->AddLayer();
    db->SetEffectiveScale(10);
    // The same drag as at scale 1, now ten times as long on each side.
    Drag({100, 100}, {244, 316});
    EXPECT_TRUE(Written().startsWith("20\" x 30\"")) << qPrintable(Written());
    EXPECT_TRUE(window->toolSettingsController()->prompt().startsWith("Measured at 1 : 10. "));
}

/// Alt draws a rotated rectangle, but never places its center on the first point.
TEST_F(AreaLabel, ARectangleRunsFromCornerToCorner)
{
    player->KeyDown(Qt::Key_Alt);
    Pressing({100, 100}).KeyUp(Qt::Key_Alt).Move(At({200, 100}));
    Tapping(Qt::Key_Alt), Releasing({244, 100}), Clicking({244, 316}).Run();
    EXPECT_EQ(Written(), "2\" x 3\"\n0.0417 Sq ft");
    // Had Alt made the first point the center, this drag of 144 by 216 points would give 4" x 6".
    Pressing({300, 100}).Move(At({400, 200}));
    Tapping(Qt::Key_Alt), Releasing({444, 316}).Run();
    ASSERT_EQ(Objects().size(), 2);
    EXPECT_EQ(Written(), "2\" x 3\"\n0.0417 Sq ft");
}

TEST_F(AreaLabel, MeasuresShapesAndClosedRooms)
{
    const TGObject circle = CircleShape({500, 300}, 60);
    Given({circle, LineShape({100, 100}, {100, 300}), LineShape({100, 300}, {300, 300}),
           LineShape({300, 300}, {300, 100}), LineShape({300, 100}, {100, 100})});
    // The circle, first in the list, is locked and must still be measurable.
    db->CurrentList()[0].SetLocked(true);
    UseDock(-12);
    Click({500, 300});
    // A foot is 12 * 72 = 864 points. The four walls enclose 200 by 200 points, so the second
    // label starts with 40000 / 746496 = 0.0536.
    const double squareFeet = 864.0 * 864;
    EXPECT_TRUE(Written().startsWith(QString::number(ObjectArea(&circle) / squareFeet, 'f', 4)))
        << qPrintable(Written());
    Click({200, 200});
    EXPECT_TRUE(Written().startsWith(QString::number(200 * 200 / squareFeet, 'f', 4)))
        << qPrintable(Written());
    EXPECT_EQ(Objects().size(), 7);
}

TEST_F(AreaLabel, AreasCountAtTheScaleOfTheLayerOnWhichTheShapeLies)
{
    TGObject group(TGObjectType::grp);
    group.GroupList().Append(nullptr, BoxShape(T::rect, {400, 100, 544, 244}));
    Given({BoxShape(T::rect, {100, 100, 244, 244}), group});
    db->AddLayer();
    db->SetEffectiveScale(0.5);
    UseDock(-12);
    // These clicks hit the edge of the single square, its inside, and the edge of the square in
    // the group. Both squares are 2 by 2 inches, and 4 / 144 is 0.0278. The new layer's scale of
    // 0.5 would make it a quarter of that.
    for (const TGPoint& click : {TGPoint(100, 150), TGPoint(170, 170), TGPoint(400, 150)}) {
        Click(click);
        EXPECT_EQ(Written(), "0.0278 Sq ft") << click.h;
    }
}

TEST_F(AreaLabel, ARoomOnAFilledFloorIsMeasuredAndNotTheFloor)
{
    TGObject floor = BoxShape(T::rect, {50, 50, 600, 400}), room = BoxShape(T::rect, {100, 100, 244, 244});
    floor.SetFillPattern(kWhitePat());
    room.SetFillPattern(kNonePat());
    UseDock(-12);
    Given({floor, room});
    Click({200, 200});
    EXPECT_EQ(Written(), "0.0278 Sq ft");
}

TEST_F(AreaLabel, ARoomAsWideAndHighAsItsFilledFloorIsMeasuredToo)
{
    TGObject floor = BoxShape(T::rect, {100, 100, 244, 244});
    // An L with the same bounds as the floor, so the bounds can't tell the two apart. It lacks one
    // of the four square inches: 3 / 144 is 0.0208.
    TGObject room =
        PolyShape({{100, 100}, {244, 100}, {244, 172}, {172, 172}, {172, 244}, {100, 244}, {100, 100}});
    floor.SetFillPattern(kWhitePat());
    room.SetFillPattern(kNonePat());
    UseDock(-12);
    Given({floor, room});
    Click({120, 120});
    EXPECT_EQ(Written(), "0.0208 Sq ft");
}

TEST_F(AreaLabel, ARoomWithARoundSideIsMeasuredWholeWhereverItIsClicked)
{
    const TGObject bay = ArcShape({300, 200}, 100, 0, 180);
    TGObject floor = BoxShape(T::rect, {50, 50, 600, 400});
    floor.SetFillPattern(kWhitePat());
    Given({LineShape({300, 100}, {100, 100}), LineShape({100, 100}, {100, 300}),
           LineShape({100, 300}, {300, 300}), bay});
    db->SelectAll();
    AttachSelected(db, true);
    ASSERT_EQ(Objects().size(), 1);
    UseDock(-12);
    // The clicks hit the straight wall, the arc, the bay and the square part. Each must give the
    // whole room: 200 * 200 plus half a circle of radius 100 is about 55708 square points, or
    // 0.0746 square feet.
    for (const TGPoint& click : {TGPoint(200, 100), {400, 200}, {350, 200}, {200, 200}}) {
        Click(click);
        EXPECT_EQ(Written(), "0.0746 Sq ft") << click.h;
        Undo();
    }
    db->CurrentList().Insert(db, 0, floor);
    Click({200, 200});
    EXPECT_EQ(Written(), "0.0746 Sq ft") << "and not the floor";
}

TEST_F(AreaLabel, ARoundWallCountsAsACurve)
{
    TGUnitRecord units = db->DefaultUnits();
    // With four decimals the exact area and that of the chords would both read 0.0842.
    units.SetAreaAccuracy(5);
    db->SetDefaultUnits(units);
    Given({ArcShape({200, 250}, 200, 0, 180), LineShape({200, 50}, {200, 450})});
    UseDock(-12);
    Click({300, 250});
    EXPECT_EQ(Written(), "0.08417 Sq ft") << "0.08416 without what is between the curve and its chords";
}

TEST_F(AreaLabel, ACurveThatEndsInTheRoomTakesNothingFromIt)
{
    Given({BoxShape(T::rect, {100, 100, 300, 300}),
           PolyShape({{220, 280}, {300, 140}, {200, 240}, {140, 300}}, T::smooth)});
    db->CurrentList()[0].SetFillPattern(kNonePat());
    UseDock(-12);
    Click({110, 230});
    EXPECT_EQ(Written(), "0.0536 Sq ft");
}

TEST_F(AreaLabel, TheStripSaysThatADoorTakesAPartOfTheRoom)
{
    const Shapes walls{LineShape({100, 100}, {100, 300}), LineShape({100, 300}, {300, 300}),
                       LineShape({300, 300}, {300, 100}), LineShape({300, 100}, {200, 100}),
                       LineShape({150, 100}, {100, 100})};
    // The leaf hangs at the left end of the gap between 150 and 200, and the swing runs from the
    // gap's right end to the tip of the leaf. Together they close the room but cut a quarter
    // circle out of it.
    const TGObject leaf = LineShape({150, 100}, {150, 150}), swing = ArcShape({150, 100}, 50, 90, 90);
    Given(walls);
    Given({GroupOf({leaf, swing})});
    UseDock(-12);
    Click({250, 250});
    EXPECT_EQ(RemarkOfLastPress(), "The area stops at the swing of a door: choose Drag a Frame, or trace "
                                   "the room with a polygon and click that");
    // A bathtub in the corner doesn't count as a door.
    db->Clear();
    Given(walls);
    // Here a line closes the gap, and the arc merely rounds off the lower right corner.
    Given({LineShape({150, 100}, {200, 100}), GroupOf({ArcShape({250, 250}, 50, 90, 90)})});
    Click({150, 250});
    EXPECT_EQ(RemarkOfLastPress(), "");
}
