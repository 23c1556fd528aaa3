/*
 * Plays the gestures of the arc and circle tools and compares the shapes they leave in the
 * drawing. Draws starts from an empty drawing and expects exactly the given result; the tests that
 * need several steps choose a tool, run the player and look at Objects themselves. Angles of arcs
 * count clockwise from the top, so 90 is on the right and a negative sweep runs counterclockwise.
 */
#include "TessagramPro/ProceduralScenario.h"

using T = TGObjectType;

namespace {

class ArcTools : public ProceduralScenario
{
protected:
    /// In an empty drawing, the work must create exactly this result.
    void Draws(const TGToolID& tool, const std::function<void()>& work, const Shapes& result)
    {
        ExpectOfAll({}, tool, work, result);
    }
    void Tap(Qt::Key key) { Tapping(key); }
};

TEST_F(ArcTools, DrawWhatTheirPointsGive)
{
    const TGPoint a(200, 200), b(300, 200);
    const auto drag = [&] { Dragging(a, b); };
    // The last click only gives the direction: it is 150 from the centre, but the radius stays 100
    // from the drag.
    Draws(fwArcToolID, [&] { drag(), Clicking({200, 50}); }, {ArcShape(a, 100, 90, -90)});
    Draws(fwArcBy3PointsToolID,
          [&] {
              Clicking({200, 200}), Clicking({250, 150}), Clicking({300, 200});
          },
          {ArcShape({250, 200}, 50, 270, 180)});
    // What counts is the height of the click above the chord. Here it is 50, half the chord, which
    // gives a semicircle although the click isn't on it.
    Draws(fwArcByChordToolID, [&] { drag(), Clicking({290, 150}); }, {ArcShape({250, 200}, 50, 270, 180)});
    Draws(fwArcByChordToolID,
          [&] {
              // Alt turns the starting point into the middle of the chord, which then runs from
              // 250 to 350.
              Pressing(b).Move(At({320, 200})), Tap(Qt::Key_Alt), Releasing({350, 200}), Clicking({290, 150});
          },
          {ArcShape({300, 200}, 50, 270, 180)});
    Draws(fwSemicircleToolID, drag, {ArcShape({250, 200}, 50, 270, 180)});
    Draws(fwCircleByCenterToolID, drag, {CircleShape(a, 100)});
    Draws(fwCircleByCenterToolID,
          [&] {
              Pressing(a).Move(At(b)), Tap(Qt::Key_Alt), Releasing({300, 250});
          },
          {BoxShape(T::oval, {100, 150, 300, 250})});
    // The typed inch is the diameter, so the radius is 36 points.
    Draws(fwCircleByCenterToolID, [&] { Pressing(a).Move(At(b)), Typing({"1\""}).Release(At(b)); },
          {CircleShape(a, 36)});
    Draws(fwCircleBy2PointsToolID, drag, {CircleShape({250, 200}, 50)});
    Draws(fwCircleBy3PointsToolID, [&] { drag(), Clicking({250, 150}); }, {CircleShape({250, 200}, 50)});
    // The three points are in line, so no circle goes through them and nothing is drawn.
    Draws(fwCircleBy3PointsToolID, [&] { drag(), Clicking({400, 200}); }, {});
    Draws(fwEllipticalArcToolID, [&] { Dragging(a, {300, 250}); }, {ArcShape({100, 200, 300, 300}, 0, 90)});
}

TEST_F(ArcTools, AnArcStartsAtTheFirstClickInBothDirections)
{
    for (const double end : {300, 100}) {
        for (const TGToolID& tool : {fwArcBy3PointsToolID, fwEllipticalArcToolID}) {
            Choose(tool);
            // The point on the way is a quarter along and above the chord, for an arc to the right
            // as well as one to the left.
            const TGPoint through(200 + (end - 200) / 4, 180);
            if (tool == fwArcBy3PointsToolID)
                Clicking({200, 200}), Clicking(through), Clicking({end, 200});
            else
                Dragging({200, 200}, {end, 260});
            player->Run();
            ASSERT_EQ(Objects().size(), 1);
            TGPoint first, last;
            Objects()[0].GetArcPoints(first, last);
            EXPECT_NEAR(LineLength(first, TGPoint(200, 200)), 0, 1e-6);
            Undo();
        }
    }
}

TEST_F(ArcTools, WindPastHalfATurnAndTakeATypedAngle)
{
    const TGPoint centre(300, 250);
    Draws(fwArcToolID,
          [&] {
              Dragging(centre, {400, 250});
              // These stops lead the pointer counterclockwise past the left side. Without them,
              // the click below the centre would give the short way of 90 clockwise.
              for (const TGPoint& way : {TGPoint(300, 150), TGPoint(200, 240), TGPoint(200, 260)})
                  player->Move(At(way));
              Clicking({300, 350});
          },
          {ArcShape(centre, 100, 90, -270)});
    Draws(fwArcToolID,
          [&] {
              Dragging(centre, {400, 250});
              player->Move(At({300, 150}));
              Typing({"45"});
          },
          {ArcShape(centre, 100, 90, -45)});
    // Without a sign, the number follows the side of the pointer, here clockwise. A sign decides
    // by itself, and plus means counterclockwise, against the pointer.
    for (const auto& [typed, sweep] : {std::pair("45", 45), {"+45", -45}, {"-45", 45}})
        Draws(fwArcToolID,
              [&] {
                  Dragging(centre, {400, 250}).Move(At({300, 350}));
                  Typing({typed});
              },
              {ArcShape(centre, 100, 90, sweep)});
    Draws(fwArcToolID, [&] { Dragging(centre, {400, 250}), Tapping(Qt::Key_Escape); }, {});
    Draws(fwArcToolID, [&] { Dragging(centre, {400, 250}).Move(At({300, 150})), Typing({"0"}); }, {});
    Draws(fwArcToolID,
          [&] {
              // 400 is limited to one full turn and not reduced to 40.
              Dragging(centre, {400, 250}).Move(At({300, 150})), Typing({"400"});
          },
          {ArcShape(centre, 100, 90, -360)});
}

TEST_F(ArcTools, AChainOfQuartersIsSeparateArcsAndLevelOnesAreLines)
{
    Choose(fwEllipticalArcToolID);
    player->Move(At({400, 300})).Run();
    const auto press = [&](double pixels) {
        const TGPoint button = OnDock(pixels);
        player->Move(At(button)).Click(At(button)).Run();
    };
    press(-10);
    Dragging({100, 100}, {200, 150});
    Clicking({300, 150});
    // The tap makes the next arc bend the other way: it leaves (300, 150) upright and reaches
    // (400, 250) level.
    Tapping(Qt::Key_Alt);
    // The second click at the same place ends the chain.
    Clicking({400, 250}).Click(At({400, 250}));
    player->Run();
    EXPECT_TRUE(SameShapes(Objects(), {ArcShape({0, 100, 200, 200}, 0, 90), LineShape({200, 150}, {300, 150}),
                                       ArcShape({300, 50, 500, 250}, 270, -90)}));
    press(-30);
}

} // namespace
