/*
 * Turns a group by a typed angle and copies a hole around a circle, comparing the drawing with
 * shapes worked out separately. Each test plays a pointer gesture, finishes it with typed values
 * and ends with a single undo that must restore the start.
 */
#include "TessagramPro/TurningScenario.h"

namespace {

using Turning = TurningScenario;

TEST_F(Turning, AGroupTurnsAboutAPickedPointByATypedAngle)
{
    const TGPoint corner(400, 230);
    Given({Hook(), CircleShape({450, 180}, 10)});
    Keys({Qt::Key_Control, Qt::Key_A});
    Keys({Qt::Key_Control, Qt::Key_G});
    const Shapes before = Objects();
    ASSERT_EQ(before.size(), 1);

    Choose(kRotateToolID);
    Clicking(corner + TGPoint(2, -1)); // snaps to the corner
    // This move does not decide the result: the typed 30 replaces its angle, and until then the
    // objects must stay untouched.
    Clicking({420, 330}).Move(At({500, 210})).Do([&] { EXPECT_TRUE(Identical(Objects(), before)); });
    Typing({"30"}).Run();

    ASSERT_EQ(Objects().size(), 1);
    EXPECT_TRUE(SameShapes(LiveObjects(Objects()[0].GroupList()),
                           {Hook(30, corner), CircleShape(Turned({450, 180}, 30, corner), 10)}));
    EXPECT_EQ(db->CalcSelectNum(), 1);
    Keys({Qt::Key_Control, Qt::Key_Z});
    EXPECT_TRUE(Identical(Objects(), before));
}

TEST_F(Turning, AHoleGoesSixTimesRoundACircle)
{
    const TGPoint hole(390, 220);
    const Shapes flange{CircleShape(kApex, 130), CircleShape(hole, 12)};
    Given(flange);

    Choose(radialDuplicateToolID);
    Click(hole + TGPoint(12, 0)); // selects the hole, since nothing is selected
    const auto seenOpposite = [&] {
        return Seen().copy(QRect(At(Turned(hole, 180)).toPoint() - QPoint(15, 15), QSize(30, 30)));
    };
    const QImage paper = seenOpposite();
    Beginning().Move(At(OnRay(80))).Do([&] {
        EXPECT_NE(seenOpposite(), paper) << "the ghost of one in four";
    });
    Typing({"", "6"}).Run();

    Shapes drilled = flange;
    // Six holes stand 360 / 6 = 60 degrees apart; the first is already in the flange, so five are
    // added.
    for (const double angle : {60, 120, 180, 240, 300})
        drilled.push_back(CircleShape(Turned(hole, angle), 12));
    EXPECT_TRUE(SameShapes(Objects(), drilled));
    Keys({Qt::Key_Control, Qt::Key_Z});
    EXPECT_TRUE(SameShapes(Objects(), flange));
}

} // namespace
