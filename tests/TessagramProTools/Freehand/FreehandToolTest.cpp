/*
 * Plays freehand strokes through a queue of timed mouse and key events and compares the resulting
 * shape with the points of the stroke. The settings for resolution and smoothing are fixed before
 * the tool is chosen, so that an unsmoothed stroke gives back exactly its points. Along adds the
 * moves of a stroke to the queue, and nothing happens until Run plays them.
 */
#include "TessagramProTools/SettingScenario.h"

namespace {

using T = TGObjectType;

class Freehand : public SettingScenario
{
protected:
    Freehand()
    {
        Set("Scribble", QVariantMap{{"ScribbleRes", 1}, {"Smooth", false}, {"BezSmooth", 0}});
        Choose(fwFreehandToolID);
    }
    // Returns the player, so that the release or a key can be chained after the last move.
    EventPlayer& Along(const std::vector<TGPoint>& points)
    {
        for (const TGPoint& point : points)
            player->After(0.2).Move(At(point)); // long enough, even on a busy machine
        return *player;
    }
    const std::vector<TGPoint> stroke{{100, 300}, {140, 280}, {180, 300}, {220, 340}, {260, 340}};
};

TEST_F(Freehand, AShortStrokeFollowsThePointer)
{
    Pressing(stroke[0]);
    // The stroke's first point is both pressed and moved to, and its last is moved to and released
    // on. Neither may appear twice in the shape.
    Along(stroke).Release(At(stroke.back())).Run();
    EXPECT_TRUE(SameShapes(Objects(), {PolyShape(stroke)}));
    Undo();
    EXPECT_TRUE(Objects().empty());
}

TEST_F(Freehand, AltTakesTheLastPointsBack)
{
    Pressing(stroke[0]);
    Along(stroke).KeyDown(Qt::Key_Alt);
    // Going back over (220, 340) to (180, 300) with Alt held removes the points after (180, 300),
    // so four points remain once (180, 240) is added.
    Along({{260, 340}, {220, 340}, {180, 300}}).KeyUp(Qt::Key_Alt);
    Along({{180, 240}}).Release(At({180, 240})).Run();
    // The stroke continues from the point where Alt was released.
    EXPECT_TRUE(SameShapes(Objects(), {PolyShape({{100, 300}, {140, 280}, {180, 300}, {180, 240}})}));
}

TEST_F(Freehand, EndingAtTheStartClosesTheShape)
{
    std::vector<TGPoint> round = stroke;
    round.push_back(stroke[0]);
    for (const bool smooth : {false, true}) {
        Set("Scribble", QVariantMap{{"Smooth", smooth}});
        Pressing(round[0]);
        Along(round).Release(At(round.back())).Run();
        EXPECT_TRUE(Last().Closed());
        // Smoothing changes the kind of object, from polygon to Bézier path, but the shape must
        // close either way.
        EXPECT_EQ(Last().ObjectType(), smooth ? T::bez : T::poly);
    }
}

TEST_F(Freehand, ItBeginsAtThePointerAndNotAtACornerNearIt)
{
    std::vector<TGPoint> round = stroke;
    round.push_back(stroke[0]);
    // The line ends at (95, 296), near the start of the stroke. Snapping to it would shift the
    // first point and spoil the closing.
    Given({LineShape({20, 200}, stroke[0] - TGPoint(5, 4))});
    Pressing(round[0]);
    Along(round).Release(At(round.back())).Run();
    EXPECT_TRUE(SameShapes({Last()}, {PolyShape(round)}));
    EXPECT_TRUE(Last().Closed());
}

TEST_F(Freehand, ItLooksTheSameAtEachZoom)
{
    for (const double zoom : {0.25, 8.0}) {
        window->showView({0, 0}, zoom);
        std::vector<TGPoint> round;
        for (const TGPoint& point : stroke)
            round.push_back(point / zoom);
        round.push_back(round[0]);
        Pressing(round[0]);
        // The release is 2 screen units from the start, which is 8 units in the drawing at 0.25
        // and 0.25 at 8. In both cases the shape closes on its first point.
        Along(round).Release(At(round.back() + TGPoint(2, 0) / zoom)).Run();
        EXPECT_TRUE(SameShapes({Last()}, {PolyShape(round)}));
    }
}

TEST_F(Freehand, AClickOrEscapeLeavesNothing)
{
    const quint64 place = UndoPlace();
    Clicking({200, 200}).Run();
    Choose(fwFreehandToolID);
    Pressing(stroke[0]);
    Along(stroke);
    // Escape comes while the button is still down, so the release that follows must not finish the
    // stroke either.
    Tapping(Qt::Key_Escape).Release(At(stroke.back())).Run();
    EXPECT_TRUE(Objects().empty());
    EXPECT_EQ(UndoPlace(), place);
}

} // namespace
