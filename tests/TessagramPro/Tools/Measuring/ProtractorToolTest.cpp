/*
 * Plays a drag for the first leg and a move or click for the second, and checks the angle that the
 * protractor shows and the point that it marks. Without typing, only a picture appears, which goes
 * when another tool is chosen. A typed angle adds a point on the second leg, at the length of the
 * first.
 */
#include "Tessagram/Inspectors/TGEditViewController.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Tools/Measuring/ProtractorDraw.h"
#include "Tessagramdb/ToolsInHand.h"

namespace {

class ProtractorTool : public ProceduralScenario
{
protected:
    ProtractorTool() { Choose(TGUUID::Literal("e3c1f6a8-9d2b-47d4-8a35-6f0e1b7c5d20")); }

    const TGPoint apex{300, 300};
};

TEST_F(ProtractorTool, LeavesNothingButItsPictureWhichGoesWithTheNextTool)
{
    const QImage empty = Seen();
    Dragging(apex, {400, 300}), Clicking({300, 200}).Run();
    EXPECT_TRUE(Objects().empty());
    EXPECT_FALSE(document->UndoManager()->CanUndo());
    // The square that is compared lies between the two legs, where only the picture of the angle
    // can change pixels.
    Move({300, 200});
    EXPECT_NE(Seen().copy(QRect(At({340, 240}).toPoint(), QSize(60, 60))),
              empty.copy(QRect(At({340, 240}).toPoint(), QSize(60, 60))));
    Choose(selectionToolID);
    EXPECT_EQ(Seen().copy(QRect(At({340, 240}).toPoint(), QSize(60, 60))),
              empty.copy(QRect(At({340, 240}).toPoint(), QSize(60, 60))));
}

TEST_F(ProtractorTool, MarksATypedAngleAndNothingWhenTypingWasCancelled)
{
    for (const auto last : {Qt::Key_Escape, Qt::Key_Return}) {
        Dragging(apex, {400, 300}).Move(At({300, 200}));
        // The further Escape must not take away the point that Return has just made. At 30 degrees
        // and a length of 100, that point is 86.6 to the right of the apex and 50 above it.
        Typing({"30"}, last).KeyDown(Qt::Key_Escape).KeyUp(Qt::Key_Escape).Run();
        ASSERT_EQ(Objects().size(), last == Qt::Key_Return ? 1 : 0);
    }
    EXPECT_TRUE(LiesAt(Objects()[0].DataPoint(), apex + TGPoint(100 * std::sqrt(0.75), -50), 0.01));
}

TEST_F(ProtractorTool, ARightAngleIsOneWithAzimuthsToo)
{
    TGUnitRecord units = db->EffectiveUnits();
    // Azimuths change how directions are written, but an angle between two legs has no north. The
    // right angle is still shown as 90, and 30 marks the same point as in the test above.
    units.SetAngleUnits(kAzimuth);
    db->SetEffectiveUnits__(units);
    QString shown;
    Dragging(apex, {400, 300}).Move(At({300, 200})).Do([&] {
        shown = window->editViewController()->field(0)->text();
    });
    Typing({"30"}).Run();
    EXPECT_TRUE(shown.startsWith("90")) << qPrintable(shown);
    ASSERT_EQ(Objects().size(), 1);
    EXPECT_TRUE(LiesAt(Objects()[0].DataPoint(), apex + TGPoint(100 * std::sqrt(0.75), -50), 0.01));
}

TEST_F(ProtractorTool, MeasuresTheTrueAngleOnACircleThatIsSeenAslant)
{
    Given({BoxShape(TGObjectType::oval, {200, 250, 400, 350})});
    // The oval is a circle seen aslant, with its center at (300, 300). A quarter turn from its
    // right end at (400, 300) comes to a point straight above or below the center, so h is 300.
    player->KeyDown(Qt::Key_Alt), Pressing({400, 300}).Move(At({400, 250}));
    Typing({"90"}).KeyUp(Qt::Key_Alt).Release(At({400, 250})).Run();
    ASSERT_EQ(Objects().size(), 2);
    EXPECT_NEAR(Objects()[1].DataPoint().h, 300, 1e-6);
}

} // namespace
