/*
 * Clicks with the paint bucket in a small floor plan and checks which area is filled, on which
 * layer, and what the prompt says. A click inside a room adds a new object with the room's
 * outline, a click on a shape's edge fills that shape, and a click with Alt picks up attributes
 * for the tool. The tool keeps its attributes beyond a single test, so the fixture saves them when
 * it starts and puts them back when it ends.
 */
#include "Tessagram/Inspectors/TGHorizontalInspectorView.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGTextOnPath.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "scenarios/Scenario.h"

namespace {

class PaintBucket : public Scenario
{
protected:
    /// Two rooms. The left one is narrower than the grid spacing.
    PaintBucket()
    {
        // The house spans 100 to 400 by 100 to 300, and the wall at 124 leaves a room 24 units
        // wide on the left.
        TGObject house = BoxShape(TGObjectType::rect, {100, 100, 400, 300});
        house.SetFillPattern(kNonePat());
        Given({house, LineShape({124, 100}, {124, 300})});
        Choose(paintBucketToolID);
        bucket = CurrentTool();
        factory = bucket->Attributes();
    }
    // Picking up with Alt changes the tool itself, and later tests would otherwise fill with what
    // was picked up.
    ~PaintBucket() override { bucket->SetAttributes(factory); }

    QString Said() const { return window->toolSettingsController()->prompt(); }

    TGPickboardItemRef bucket;
    TGAttributeRec factory;
};

TEST_F(PaintBucket, FillsTheRoomThatWasClickedInOneStep)
{
    db->SetGridSnap(true);
    // The place of the press decides, as it is: the drag ends in the right room, and snapping to
    // the grid could move the point across the wall. The bounds below are those of the left room.
    Drag({116, 200}, {300, 200});
    ASSERT_EQ(Objects().size(), 3u);
    const TGObject flood = Objects().back();
    EXPECT_EQ(flood.Bounds(), TGRect(100, 100, 124, 300));
    EXPECT_TRUE(flood.Filled());
    EXPECT_EQ(flood.FillAlpha(), 0.5);
    EXPECT_EQ(Said(), "To put the fill behind the lines, choose Object ▸ Arrange ▸ Send to Back");
    Undo();
    EXPECT_EQ(Objects().size(), 2u);
    // On a new layer the fill is the sole object, apart from the lines it belongs to, so the
    // advice to send it to the back must not appear. Back on the first layer it appears again.
    db->ChangeCurrentLayer(db->AddLayer());
    Click({116, 200});
    EXPECT_EQ(Objects().size(), 1u);
    EXPECT_NE(Said(), "To put the fill behind the lines, choose Object ▸ Arrange ▸ Send to Back");
    Undo();
    db->ChangeCurrentLayer(0ul);
    Click({300, 200});
    EXPECT_EQ(Said(), "To put the fill behind the lines, choose Object ▸ Arrange ▸ Send to Back");
}

TEST_F(PaintBucket, TheFillLiesWithItsWallsWhereTheScaleDiffers)
{
    // The selection made here is what GroupSelected uses in the second pass, where the walls are
    // found inside a group.
    db->SelectAll();
    for (const bool isGrouped : {false, true}) {
        if (isGrouped)
            db->GroupSelected();
        // The order matters: detail has to be read before the new layer is added.
        const std::shared_ptr<TGLayer> detail = db->CurrentLayer(), plan = db->AddLayer();
        detail->SetEffectiveScale(10);
        for (const double scale : {10, 50}) {
            plan->SetEffectiveScale(scale);
            const auto before = LiveObjects(detail->LayerList()).size();
            Click({300, 200});
            // The comparison adds 1 for a scale of 50 and 0 for 10. With differing scales the fill
            // joins its walls on the detail layer, and with equal scales it goes to the current
            // one.
            EXPECT_EQ(LiveObjects(detail->LayerList()).size(), before + (scale == 50));
            EXPECT_EQ(Objects().size(), scale == 50 ? 0u : 1u);
            Undo();
        }
        // The second pass takes the current layer as the one with the walls.
        db->ChangeCurrentLayer(detail);
    }
}

TEST_F(PaintBucket, OpenPaperChangesNothing)
{
    const auto before = UndoPlace();
    Click({500, 400});
    EXPECT_EQ(db->CurrentList().size(), 2u);
    EXPECT_EQ(UndoPlace(), before);
    EXPECT_FALSE(InEntry());
    EXPECT_EQ(Said(), "No closed area found");
    // A press inside a room has to clear the old message at once, before the button is released.
    Press({300, 200});
    EXPECT_NE(Said(), "No closed area found");
    Release({300, 200});
}

TEST_F(PaintBucket, APictureIsInTheWay)
{
    QImage image(50, 50, QImage::Format_ARGB32);
    image.fill(Qt::darkGreen);
    TGObject photo(TGObjectType::bits);
    photo.SetImage(image);
    photo.SetDestRect({200, 150, 350, 250});
    photo.SetCropRect(photo.DestRect());
    Given({photo});
    // Without the picture, which covers 200 to 350 by 150 to 250, this click would fill the right
    // room.
    Click({300, 200});
    EXPECT_EQ(Said(), "A picture is in the way: hide it (Object ▸ Visibility) or its layer");
}

TEST_F(PaintBucket, RefillsAClickedShapeUnlessItIsLocked)
{
    const auto before = UndoPlace();
    // The point lies on the top edge of the house, so the house itself is filled and the number of
    // objects stays at two.
    Click({300, 100});
    ASSERT_EQ(Objects().size(), 2u);
    EXPECT_TRUE(Objects()[0].Filled());
    EXPECT_TRUE(Objects()[0].FillColor() == bucket->FillColor());
    Undo();
    EXPECT_FALSE(Objects()[0].Filled());
    EXPECT_EQ(UndoPlace(), before);

    db->CurrentList()[0].SetGradient(TGUserDefaults::DefaultGradient());
    Click({300, 100});
    EXPECT_FALSE(Objects()[0].Gradient()) << "it would hide the color";
    Undo();

    // With everything locked, the same click must leave the house without a fill.
    for (TGObject& object : db->CurrentList())
        object.SetLocked(true);
    Choose(paintBucketToolID);
    Click({300, 100});
    EXPECT_FALSE(Objects()[0].Filled());
}

TEST_F(PaintBucket, OptionPicksUpAndEndsTheEntry)
{
    const auto before = UndoPlace();
    Hold(Qt::Key_Alt);
    Press({300, 100});
    // Alt is released before the mouse button: its state at the press is what counts.
    LetGo(Qt::Key_Alt);
    Release({300, 100});
    EXPECT_FALSE(Said().startsWith("Nothing to do"));
    // The house has no fill, and that is what the bucket takes over. The drawing and its history
    // stay as they were.
    EXPECT_FALSE(bucket->FillPattern());
    EXPECT_FALSE(InEntry());
    EXPECT_EQ(UndoPlace(), before);
}

TEST_F(PaintBucket, PicksUpNoLabels)
{
    TGObject named = BoxShape(TGObjectType::rect, {450, 100, 600, 300});
    named.SetLiveArea(TGSharedResource<TGLiveArea>(TGLiveArea(kSquareMillimetres, 1)));
    TGAttributeRec look = named.Attributes();
    look.SetTextOnPath(TGSharedResource<TGTextOnPath>(TGTextOnPath()));
    named.SetAttributes(look);
    Given({named});
    Hold(Qt::Key_Alt);
    Click({450, 200});
    LetGo(Qt::Key_Alt);
    // The fill of the right room takes the look of the picked shape, here its pen pattern, but not
    // its area label or its text on a path, which belong to that one object.
    Click({300, 200});
    ASSERT_EQ(Objects().size(), 4u);
    EXPECT_EQ(Objects().back().PenPattern(), named.PenPattern());
    EXPECT_FALSE(Objects().back().LiveArea());
    EXPECT_FALSE(Objects().back().TextOnPath());
}

} // namespace
