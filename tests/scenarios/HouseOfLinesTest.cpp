/*
 * Builds plans from rough lines and boxes, tidies them by dragging with a tool, and compares the
 * outcome with shapes worked out by hand. One test trims pairs of lines that overshoot or stop
 * between each other; the other unites four wings and cuts off a corner. Grid and object snap are
 * off, so that gestures beside existing lines keep their exact points. Both tests finish by
 * undoing and redoing everything.
 */
#include "Story.h"

namespace {

using T = TGObjectType;

constexpr double kRadius = 10 * 72 / 25.4; ///< the default radius of the tool

class HouseOfLines : public Story
{
protected:
    HouseOfLines()
    {
        db->SetEffectiveUnits__(TGUnitRecord(kMillimetres, 0));
        db->SetGridSnap(false);
        db->SetObjectSnap(false);
    }

    void DragAtOnce(const TGPoint& from, const TGPoint& to)
    {
        player->Move(At(from)).Press(At(from)).Move(At((from + to) / 2));
        player->Move(At(to)).Release(At(to)).Run();
    }
    // The frame reaches 20 points to each side, enough to hold both lines of a wall, which lie 5
    // from the joint.
    void CleanUpAround(const TGPoint& joint)
    {
        Step(fwWallTrimToolID, [&] { DragAtOnce(joint - TGPoint(20, 20), joint + TGPoint(20, 20)); });
    }
    void ChooseCorners(bool round)
    {
        Choose(fwWallTrimToolID);
        // The buttons are found by their distance from the bottom middle of the view, so the tool
        // must be chosen first.
        Click(db->ViewRect().BottomMid() + TGPoint(round ? -12 : -36, -25));
    }

    /// Adds the inner faces of a room's walls, with arcs at the wall between the two rows of rooms.
    static void AddRoom(double left, double right, double outer, double middle, Shapes& shapes)
    {
        const bool isUpper = outer < middle;
        // The side walls end one radius, about 28.35 points, before the middle wall: at 196.65 for
        // a room above it that ends at 225. The arc angles run clockwise from the top, so 180 plus
        // 90 leads from the bottom to the left.
        const double bend = middle + (isUpper ? -kRadius : kRadius);
        shapes.insert(shapes.end(),
                      {LineShape({left, outer}, {right, outer}), LineShape({left, outer}, {left, bend}),
                       LineShape({right, outer}, {right, bend}),
                       LineShape({left + kRadius, middle}, {right - kRadius, middle}),
                       ArcShape({left + kRadius, bend}, kRadius, isUpper ? 180 : 270, 90),
                       ArcShape({right - kRadius, bend}, kRadius, isUpper ? 90 : 0, 90)});
    }
};

} // namespace

TEST_F(HouseOfLines, EveryCornerTAndCrossingIsCleanedUpInAFrame)
{
    for (const double v : {95, 105, 355, 365})
        Step(lineToolID, {{85, v}, {515, v}});
    for (const double h : {95, 105, 495, 505})
        Step(lineToolID, {{h, 85}, {h, 375}});
    // These ends lie between the two lines of the outer walls, at 98 between 95 and 105, so the
    // trimming has to shorten them to 105.
    for (const double h : {295, 305})
        Step(lineToolID, {{h, 98}, {h, 362}});
    for (const double v : {225, 235})
        Step(lineToolID, {{98, v}, {502, v}});

    for (const TGPoint corner : {TGPoint(100, 100), TGPoint(500, 100), TGPoint(500, 360), TGPoint(100, 360)})
        CleanUpAround(corner);
    CleanUpAround({300, 100});
    CleanUpAround({300, 360});
    ChooseCorners(true);
    CleanUpAround({100, 230});
    CleanUpAround({500, 230});
    CleanUpAround({300, 230});
    ChooseCorners(false);

    Shapes house{LineShape({95, 95}, {505, 95}), LineShape({505, 95}, {505, 365}),
                 LineShape({505, 365}, {95, 365}), LineShape({95, 365}, {95, 95})};
    for (const auto& [left, right] : {std::pair(105, 295), std::pair(305, 495)}) {
        AddRoom(left, right, 105, 225, house);
        AddRoom(left, right, 355, 235, house);
    }
    EXPECT_TRUE(SameShapes(Objects(), house));
    UndoAndRedoEverything();
}

TEST_F(HouseOfLines, WingsBecomeOneBuildingRoundAFreeCourt)
{
    const auto box = [this](const TGPoint& a, const TGPoint& b) { Step(rectangleToolID, {a, b}); };
    box({100, 100}, {400, 150});
    box({350, 100}, {400, 350});
    box({100, 300}, {400, 350});
    box({100, 100}, {150, 350});
    box({220, 200}, {240, 220}); // a well in the courtyard
    box({420, 80}, {370, 120});  // overlaps the corner to cut off

    const auto unite = [this](const TGPoint& a, const TGPoint& b) {
        Step(fwCombineToolID, [&] { DragAtOnce(a, b); });
    };
    // Each drag goes from the top edge of the first wing to an edge of the next one. The third
    // closes the ring, and the court becomes a shape of its own.
    unite({250, 100}, {400, 200});
    unite({250, 100}, {250, 350});
    unite({250, 100}, {100, 200});
    const TGObject court = BoxShape(T::rect, {150, 150, 350, 300}),
                   well = BoxShape(T::rect, {220, 200, 240, 220});
    const TGObject corner = BoxShape(T::rect, {370, 80, 420, 120});
    EXPECT_TRUE(SameShapes(Objects(), {BoxShape(T::rect, {100, 100, 400, 350}), court, well, corner}));

    // The drag starts on the small box, which cuts and stays, and ends on the building, which
    // loses the overlap from (370, 100) to (400, 120).
    Step(fwClipToolID, [&] { DragAtOnce({390, 80}, {250, 350}); });
    const Shapes all = Objects();
    const TGObject building =
        PolyShape({{100, 100}, {370, 100}, {370, 120}, {400, 120}, {400, 350}, {100, 350}, {100, 100}});
    ASSERT_TRUE(SameShapes(all, {building, court, well, corner}));
    EXPECT_TRUE(SameShape(all[0], building));
    EXPECT_TRUE(SameShape(all[1], court));
    EXPECT_TRUE(SameShape(all[2], well)); // still visible, since it is in front
    UndoAndRedoEverything();
}
