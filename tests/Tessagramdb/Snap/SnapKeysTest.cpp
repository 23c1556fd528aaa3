/*
 * Feeds key events to the snapping code and checks which kind of snap it then asks for, and how
 * held keys change the snapped point. Send turns a Qt event into the platform's own and returns
 * whether the snapping code took it. Held keys build up: the latest one decides, and the earlier
 * ones come back when it is released or not allowed.
 */
#include "Tessagramdb/Snap/Snapping.h"

#include "BMUtilities/SystemExtensions.h"
#include "Platform/Input/InputState.h"
#include "Tessagramdb/Commands/KeyCommandList.h"

#include <QKeyEvent>

namespace {

class SnapKeys : public Snapping
{
protected:
    // The letters are looked up among the key commands, so the defaults must be loaded before the
    // first event.
    SnapKeys() { TGKeyCommand::LoadDefaultKeyCommands(); }

    static bool Send(QEvent::Type type, int key, Qt::KeyboardModifiers modifiers = {}, bool repeat = false)
    {
        return CheckEventForSnap(Platform::EventFrom(QKeyEvent(type, key, modifiers, {}, repeat)));
    }
    static bool Press(int key, Qt::KeyboardModifiers modifiers = {})
    {
        return Send(QEvent::KeyPress, key, modifiers);
    }
    static bool Release(int key, Qt::KeyboardModifiers modifiers = {})
    {
        return Send(QEvent::KeyRelease, key, modifiers);
    }
};

} // namespace

TEST_F(SnapKeys, EachAsksForItsKindWhileItIsHeld)
{
    // The order matters: the letter at index i must belong to the snap with the value i + 1, as
    // 'G' does to 1 and 'O' to 12.
    const char keys[] = "GVAXSTPCE5DO";
    for (int i = 0; i < 12; ++i) {
        EXPECT_TRUE(Press(keys[i]));
        EXPECT_EQ(RequestedSnapTypeFromKeys(), Snap(i + 1));
        // Repeats of a held snap key are taken too, so they do not reach other commands.
        EXPECT_TRUE(Send(QEvent::KeyPress, keys[i], {}, true));
        EXPECT_TRUE(Release(keys[i]));
        EXPECT_EQ(RequestedSnapTypeFromKeys(), Snap::none);
    }
    EXPECT_FALSE(Press('Q'));
    EXPECT_FALSE(Send(QEvent::KeyPress, 'Q', {}, true));
    // With Ctrl the same letter is a different command and must not count as a held snap key.
    EXPECT_FALSE(Press('V', Qt::ControlModifier));
    EXPECT_FALSE(TestSnap(Snap::vertex));
}

TEST_F(SnapKeys, NoneSticks)
{
    Press('E');
    Press('C');
    EXPECT_TRUE(Release('E', Qt::AltModifier)); // no command has these modifiers
    EXPECT_EQ(RequestedSnapTypeFromKeys(), Snap::center);

    Press(Qt::Key_Control, Qt::ControlModifier);
    EXPECT_TRUE(SnapIsManuallyReleased());
    ReleaseSnapKeys();
    EXPECT_EQ(RequestedSnapTypeFromKeys(), Snap::none);
    EXPECT_FALSE(SnapIsManuallyReleased());
}

TEST_F(SnapKeys, AKindThatTheToolForbidsGivesWayToTheNext)
{
    Press('C');
    Press('T');
    EXPECT_EQ(RequestedSnapTypeFromKeys(), Snap::tangent);
    SetOKtoSnapTan(false);
    EXPECT_EQ(RequestedSnapTypeFromKeys(), Snap::center);
    // The permission outlives the key press, so it is put back.
    SetOKtoSnapTan(true);
}

TEST_F(SnapKeys, AKeyOverARestingPointerSnapsAgain)
{
    Draw(LineShape({0, 0}, {100, 0}));
    // The same point is asked for three times, so an answer remembered from the previous call must
    // not be reused once the keys have changed.
    EXPECT_THAT(db.SnapOrGridPt({30, 1}), IsAt(30, 1));
    Press('E');
    EXPECT_THAT(db.SnapOrGridPt({30, 1}), IsAt(0, 0));
    Release('E');
    EXPECT_THAT(db.SnapOrGridPt({30, 1}), IsAt(30, 1));
}

TEST_F(SnapKeys, CtrlReleasesThePointFromVerticesAndGrid)
{
    Draw(LineShape({0, 0}, {100, 0}));
    db.SetObjectSnap(true);
    db.SetGridSnap(true);
    EXPECT_THAT(db.SnapOrGridPt({98.3, 1.1}), IsAt(100, 0));
    // Ctrl takes effect although the event is reported as not taken.
    EXPECT_FALSE(Press(Qt::Key_Control, Qt::ControlModifier));
    EXPECT_THAT(db.SnapOrGridPt({98.3, 1.1}), IsAt(98.3, 1.1));
}

TEST_F(SnapKeys, EachPressOfOptionTurnsToTheNextWayOfAligningWhileTheKeyIsHeld)
{
    Draw(LineShape({100, 10}, {10, 200}));
    const auto aligned = [this](TGPoint point) {
        SnapRecord record(&db, point);
        SnapToObject(&db, record, nullptr);
        return record.snappedPt;
    };
    Press('A');
    // The pointer can align with x = 100 of one end, y = 200 of the other, or both. Pressing A
    // starts with both, and each press of Option goes on to x alone, y alone, both, and round
    // again.
    for (const TGPoint& expected : {TGPoint(100, 203), TGPoint(102, 200), TGPoint(100, 200), {100, 203}}) {
        Platform::InputState::SetLiveKeys([] { return Platform::InputState::KeySet().set(BMU::kOptionKey); });
        // Repeated moves during one press must not turn further, and letting go of Option keeps
        // the choice.
        for (int move = 0; move < 3; ++move)
            EXPECT_THAT(aligned({102, 203}), IsAt(expected));
        Platform::InputState::SetLiveKeys({});
        EXPECT_THAT(aligned({102, 203}), IsAt(expected));
    }
    Release('A');
    // A new press of the snap key begins again with both alignments.
    Press('A');
    EXPECT_THAT(aligned({102, 203}), IsAt(100, 200));
    Release('A');
}
