/*
 * Scales a grouped polygon and circle twice, by a click with one tool and by a factor typed into
 * another, then undoes both.
 */
#include "TessagramPro/ProceduralScenario.h"

namespace {

using Scaling = ProceduralScenario;

TEST_F(Scaling, AGroupDoublesByAClickAndShrinksAboutACornerByATypedFactor)
{
    const auto bracket = [](TGPoint corner, double factor) -> Shapes {
        const auto at = [&](double h, double v) { return corner + TGPoint(h, v) * factor; };
        return {PolyShape({at(0, 0), at(80, 0), at(80, -40)}), CircleShape(at(60, -20), 10 * factor)};
    };
    const auto members = [&] { return LiveObjects(Objects().at(0).GroupList()); };
    Given(bracket({300, 250}, 1));
    Keys({Qt::Key_Control, Qt::Key_A});
    Keys({Qt::Key_Control, Qt::Key_G});
    const Shapes before = Objects();

    Choose(kScaleToolID);
    const auto seenBelow = [&] { return Seen().copy(QRect(At({270, 260}).toPoint(), QSize(20, 20))); };
    const QImage paper = seenBelow();
    Move({330, 250});
    EXPECT_NE(seenBelow(), paper) << "the outline that a click would give";
    EXPECT_TRUE(Identical(Objects(), before));
    Click({330, 250});
    // The click doubles the group about the centre of its bounds. These are 300 to 380 by 210 to
    // 250, centred on (340, 230), so the corner moves from (300, 250) to (260, 270).
    const TGPoint corner(260, 270);
    EXPECT_TRUE(SameShapes(members(), bracket(corner, 2)));

    Choose(fwStretchToolID);
    Clicking(corner + TGPoint(2, -1)); // snaps to the corner
    // The typed 75 is a percentage of the present size, so the factor becomes 2 * 0.75 = 1.5.
    Clicking({500, 400}), Typing({"75"}).Run();
    EXPECT_TRUE(SameShapes(members(), bracket(corner, 1.5)));

    Keys({Qt::Key_Control, Qt::Key_Z});
    Keys({Qt::Key_Control, Qt::Key_Z});
    EXPECT_TRUE(Identical(Objects(), before));
}

} // namespace
