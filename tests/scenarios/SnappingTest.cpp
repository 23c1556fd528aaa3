/*
 * Plays pointer moves and held letter keys into the canvas and checks where the point snaps, what
 * the pointer shows when a key finds nothing, and when a snap mark goes. Snap results are read
 * from `db`, while what is painted is compared as pictures from Seen().
 */
#include "scenarios/Scenario.h"

#include "Harness/PaintedRegion.h"
#include "Tessagramdb/Snap/TGSnapState.h"

#include <QKeyEvent>

TEST_F(Scenario, ASnapKeyMovesTheRestingPointUntilItOrTheKeyboardIsLetGo)
{
    Given({LineShape({100, 100}, {300, 100})});
    Move({160, 101});
    const TGPoint resting = db->SnappedPt();

    Hold(Qt::Key_E, "e");
    // The pointer is at (160, 101), so the end at x = 100 is 60 away and the one at 300 is 140
    // away.
    EXPECT_EQ(db->SnappedPt(), TGPoint(100, 100));
    LetGo(Qt::Key_E);
    EXPECT_EQ(db->SnappedPt(), resting);

    Hold(Qt::Key_C, "c");
    EXPECT_EQ(db->SnappedPt(), TGPoint(200, 100));
    // The key is still down here, so the snap has to end with the focus, without waiting for the
    // release.
    canvas->clearFocus();
    EXPECT_FALSE(TestSnap(TGSnapType::center));
    LetGo(Qt::Key_C);
}

TEST_F(Scenario, ThePointerShowsThatASnapKeyFoundNothing)
{
    Given({CircleShape({300, 200}, 50)});
    db->SetGridSnap(true);
    Choose(lineToolID);
    Hold(Qt::Key_T, "t");
    Move({300, 151});
    EXPECT_FALSE(db->LastSnap().keyMissed) << "a line may begin there";
    Move({300, 140});
    EXPECT_TRUE(db->LastSnap().keyMissed);
    Click({300, 151});
    Move({400, 100});
    EXPECT_FALSE(db->LastSnap().keyMissed) << "the line is tangent";
    LetGo(Qt::Key_T);
    Hold(Qt::Key_P, "p");
    EXPECT_TRUE(db->LastSnap().keyMissed) << "but not perpendicular to anything";
    LetGo(Qt::Key_P);
    Key(Qt::Key_Escape);
    Click({100, 100});
    Hold(Qt::Key_T, "t");
    Move({300, 151});
    EXPECT_FALSE(db->LastSnap().keyMissed);
    Move({300, 140});
    EXPECT_TRUE(db->LastSnap().keyMissed);
    const QImage missed = Seen();
    const PaintedRegion painted(*canvas);
    // The last argument marks the event as an auto-repeat, which must not repaint anything.
    QKeyEvent repeat(QEvent::KeyPress, Qt::Key_T, {}, "t", true);
    QApplication::sendEvent(canvas, &repeat);
    player->Run();
    EXPECT_TRUE(painted.region.isEmpty());
    LetGo(Qt::Key_T);
    EXPECT_NE(Seen(), missed);
}

TEST_F(Scenario, TheSnapMarkGoesWithTheObjectThatIsUndone)
{
    Move({301, 101});
    const QImage empty = Seen();
    Given({LineShape({100, 100}, {300, 100})});
    // Leaves the end and comes back, so that the snap is found anew with the line in place.
    Move({200, 300});
    Move({301, 101});
    ASSERT_EQ(db->SnappedPt(), TGPoint(300, 100));
    Undo();
    QCoreApplication::processEvents();
    EXPECT_EQ(Seen(), empty);
}
