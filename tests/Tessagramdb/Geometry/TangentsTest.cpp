/*
 * Checks tangents drawn from an ellipse or arc to the pointer, and the formulas beneath them. A
 * tangent is dragged: InitTangent starts it at the clicked point, and each SetTangentLine call
 * then depends on the moves before, because the first clear move chooses between the two possible
 * tangents. The tests therefore give whole ways of the pointer and not just its last place.
 * Picking an object for a tangent also needs its snap key held.
 */
#include "Tessagramdb/Geometry/Tangents.h"

#include "Tessagramdb/Scenes.h"
#include "Tessagramdb/Snap/TGSnapState.h"
#include "Tessagramdb/ToolsInHand.h"

using T = TGObjectType;

namespace {

/// Clicks the object at `touch`, then moves the pointer along `way`. Returns the line from the object to the
/// pointer.
TGLine Drag(const TGObject& object, TGPoint touch, std::initializer_list<TGPoint> way)
{
    InitTangent(touch);
    TGObject line(T::line);
    TGPoint pointer;
    // The touching point carries over from one move to the next, while the pointer is set anew
    // each time. The call may change both, so the line returned can end elsewhere than the last
    // point of the way.
    for (const TGPoint& next : way)
        SetTangentLine(touch, pointer = next, object, line);
    return {touch, pointer};
}

} // namespace

TEST(Tangents, TouchTheEllipse)
{
    std::mt19937 random(2);
    for (int run = 0; run < 1000; ++run) {
        const TGRect ellipse(RandomPoint(random), RandomPoint(random));
        const TGPoint p = RandomPoint(random, 200), centre = ellipse.MidPt(), radii = ellipse.Size() / 2;
        TGPoint t1, t2;
        const bool exist = TangentToOval(centre, p, radii.h, radii.v, t1, t2);
        // Dividing by the radii turns the ellipse into a unit circle, and tangents exist just for
        // points outside it.
        ASSERT_EQ(exist, ((p - centre) / radii).Length() > 1);
        if (!exist)
            continue;
        for (const TGPoint& touch : {t1, t2}) {
            EXPECT_NEAR(((touch - centre) / radii).Length(), 1, 1e-9);
            const double along = FindTangentAngle(radii.h * radii.h, radii.v * radii.v, centre, touch);
            // The sine is zero for the same and for the opposite direction, as a tangent's angle
            // has no sense of forward.
            EXPECT_NEAR(std::sin(along - (p - touch).Angle()), 0, 1e-7);
        }
        // The two results have a fixed order: t1 has the ellipse's centre on one side of the way
        // to p, and t2 on the other.
        EXPECT_GT((t1 - centre).Cross(p - t1), 0);
        EXPECT_LT((t2 - centre).Cross(p - t2), 0);
    }
}

TEST(Tangents, LeaveTheWayThePointerSetsOff)
{
    for (const Pose& pose : kPoses)
        for (const TGObject& object : {CircleShape({}, 50), ArcShape({}, 50, -20, 100)})
            for (const double h : {100, -100}) {
                // The click is a little off the top. The last point is level with the top, so the
                // tangent from there touches at (0, -50), whichever way the pointer set off.
                const TGLine line = Drag(pose(object), pose(TGPoint(5, -49)),
                                         {pose(TGPoint(h / 5, -52)), pose(TGPoint(h, -50))});
                EXPECT_TRUE(Runs(line, pose(TGPoint(0, -50)), pose(TGPoint(h, -50)))) << pose;
            }
    const TGObject oval = BoxShape(T::oval, {-80, -50, 80, 50});
    EXPECT_TRUE(LiesAt(Drag(oval, {0, -50}, {{20, -52}, {200, -50}}).p1, {0, -50}));
    EXPECT_TRUE(LiesAt(Drag(oval, {0, -50}, {{-20, -52}, {-200, -50}}).p1, {0, -50}));
}

TEST(Tangents, KeepTheirSideUntilThePointerComesInside)
{
    const TGObject circle = CircleShape({}, 50);
    // A move of 5, from (0, -50) to (4, -53), is too short to choose a direction, so the touching
    // point stays exactly.
    EXPECT_EQ(Drag(circle, {0, -50}, {{4, -53}}).p1, TGPoint(0, -50)) << "not yet set off";
    // Having set off to the right, the tangent keeps its turning sense, so far on the left it
    // touches at the bottom.
    EXPECT_TRUE(LiesAt(Drag(circle, {0, -50}, {{20, -52}, {-100, 50}}).p1, {0, 50}));
    // Coming inside at (0, -40) drops the chosen side, and leaving to the left chooses anew. With
    // the old side kept, the line would touch at (-40, 30).
    EXPECT_TRUE(LiesAt(Drag(circle, {0, -50}, {{20, -52}, {0, -40}, {-100, -50}}).p1, {0, -50}));
}

TEST(Tangents, ThatWouldMissAnArcLeaveItsEnd)
{
    for (const Pose& pose : kPoses) {
        // The tangent would touch the circle at the right, at (50, 0), and be 70 long.
        const TGLine line =
            Drag(pose(ArcShape({}, 50, -60, 60)), pose(TGPoint(0, -50)), {pose(TGPoint(50, 70))});
        // The arc ends at the top, so the line leaves from there along the direction of the arc's
        // end and keeps the length of 70. The pointer's end moves to (70, -50).
        EXPECT_TRUE(Runs(line, pose(TGPoint(0, -50)), pose(TGPoint(70, -50)))) << pose;
    }
}

TEST(Tangents, ArePickedOnUprightOvalsAndArcs)
{
    TGObject turned = BoxShape(T::rOval, {200, -20, 300, 20});
    turned.SetRotationAngle(DegToRad(90));
    Scene scene({}, {CircleShape({}, 50), turned});
    TGObject found;
    EXPECT_FALSE(PickTangentObj(&scene.db, {50, 0}, found));
    SetSnapKeyHeld(TGSnapType::tangent, true);
    EXPECT_TRUE(PickTangentObj(&scene.db, {50, 0}, found) && SameShape(found, CircleShape({}, 50)));
    // Turned upright, this oval reaches from -50 to 50, so the point is on its outline. It is
    // refused because it is turned.
    EXPECT_FALSE(PickTangentObj(&scene.db, {250, 50}, found));
    SetSnapKeyHeld(TGSnapType::tangent, false);
}

TEST(Tangents, AnEllipseIsSolvedOnItsFarSide)
{
    // The squared radii 100 and 25 give an ellipse of 10 by 5 around (100, 0). With true, h is
    // kept and v solved: 6 from the centre gives v = 5 * 0.8 = 4, on the side opposite the point.
    TGPoint point(106, 1);
    EXPECT_TRUE(SolveEquation(100, 25, {100, 0}, point, true));
    EXPECT_TRUE(LiesAt(point, {106, -4}));
    // With false, v is kept and h solved, starting from the point just found, so h goes from 106
    // to 94.
    EXPECT_TRUE(SolveEquation(100, 25, {100, 0}, point, false));
    EXPECT_TRUE(LiesAt(point, {94, -4}));
    // Around the origin the point's h of 94 is far beyond the radius of 10, so there is no
    // solution.
    EXPECT_FALSE(SolveEquation(100, 25, {}, point, true));
}
