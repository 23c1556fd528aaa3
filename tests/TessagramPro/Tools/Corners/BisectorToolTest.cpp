/*
 * Drags from one line to another with the bisector tool and checks the lines it adds at their
 * corner, while the two lines themselves stay as they are. ExpectOfAll sets up the scene, plays
 * the gesture and compares everything in the drawing.
 */
#include "TessagramPro/ProceduralScenario.h"

namespace {

class BisectorTool : public ProceduralScenario
{
};

TEST_F(BisectorTool, DividesTheAngleThatWasPicked)
{
    const TGObject level = LineShape({100, 200}, {200, 200}), upright = LineShape({200, 200}, {200, 140});
    // The new line is 80 long, the mean of the sides of 100 and 60, and half is its share in each
    // direction at 45°.
    const double half = 80 * std::sqrt(0.5);
    const TGPoint corner(200, 200);
    const auto dragging = [&] { Dragging({130, 200}, {200, 160}); };

    ExpectOfAll({level, upright}, fwBisectorLineToolID, dragging,
                {level, upright, LineShape(corner, {200 - half, 200 - half})});
    const auto onTheOtherSide = [&] {
        player->KeyDown(Qt::Key_Alt);
        dragging();
        player->KeyUp(Qt::Key_Alt);
    };
    // With Alt, the line is drawn on the other side.
    ExpectOfAll({level, upright}, fwBisectorLineToolID, onTheOtherSide,
                {level, upright, LineShape(corner, {200 + half, 200 + half})});

    const auto inThree = [&] {
        // One step of the wheel with Control, while the button is down, divides the angle into
        // three parts.
        Pressing({130, 200}).KeyDown(Qt::Key_Control).Wheel(At({130, 200}), 1).KeyUp(Qt::Key_Control);
        Releasing({200, 160});
    };
    // Angles count from the level line towards the upright one.
    const auto at = [&](double degrees, double length) {
        return corner - TGPoint(std::cos(degrees * M_PI / 180), std::sin(degrees * M_PI / 180)) * length;
    };
    // The lengths go from 100 to 60 in three equal steps, so the two lines are about 86.7 and 73.3
    // long.
    const double third = 40.0 / 3;
    ExpectOfAll(
        {level, upright}, fwBisectorLineToolID, inThree,
        {level, upright, LineShape(corner, at(30, 100 - third)), LineShape(corner, at(60, 60 + third))});
}

TEST_F(BisectorTool, FindsNoAngleBetweenParallels)
{
    const Shapes parallels{LineShape({100, 200}, {200, 200}), LineShape({100, 300}, {200, 300})};
    ExpectOfAll(
        parallels, fwBisectorLineToolID,
        [&] {
            Dragging({130, 200}, {150, 300});
        },
        parallels);
}

} // namespace
