/*
 * Drags a guide line through a 400 by 300 drawing and checks that it passes through the pointer
 * and ends on the edges, while keys or a given angle turn it.
 */
#include "Tessagramdb/Snap/GuideLineAim.h"

#include "BMUtilities/SystemExtensions.h"
#include "Platform/Input/InputState.h"
#include "Tessagramdb/Snap/Snapping.h"

TEST_F(Snapping, ADraggedGuideLineRunsThroughThePointFromEdgeToEdge)
{
    db.SetDrawingSize({400, 300});
    Draw(LineShape({100, 100}, {200, 200}));
    TGLine line({50, 10}, {50, 90});
    bool useAngle = false;
    double angle = 0;
    const auto dragTo = [&](const TGPoint& point) {
        ChangeLinePts(&db, point, useAngle, angle, line);
        return std::pair(line.p1, line.p2);
    };
    using testing::Pair;

    EXPECT_THAT(dragTo({120, 120}), Pair(TGPoint(120, 0), TGPoint(120, 300)));

    useAngle = true;
    angle = 0;
    // The angle is used once: the call clears the flag, and the line itself keeps the direction.
    EXPECT_THAT(dragTo({120, 120}), Pair(TGPoint(0, 120), TGPoint(400, 120)));
    EXPECT_FALSE(useAngle);

    SetSnapKeyHeld(Snap::perpendicular, true);
    // Perpendicular to the drawn diagonal, the line satisfies x + y = 240.
    EXPECT_THAT(dragTo({120, 120}), Pair(IsAt(240, 0), IsAt(0, 240)));
    ReleaseSnapKeys();

    // Here the line misses the drawing, yet its direction must survive.
    dragTo({-50, -50}); // off the drawing and back
    EXPECT_THAT(dragTo({10, 10}), Pair(IsAt(20, 0), IsAt(0, 20)));

    Platform::InputState::SetLiveKeys([] { return Platform::InputState::KeySet().set(BMU::kOptionKey); });
    EXPECT_THAT(dragTo({120, 120}), Pair(IsAt(0, 0), IsAt(300, 300)));
    Platform::InputState::SetLiveKeys({});
}
