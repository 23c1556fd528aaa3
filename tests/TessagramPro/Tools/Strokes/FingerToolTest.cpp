/*
 * Plays drags, clicks and fences across four upright lines and compares the selection, read as one
 * character per line from left to right, with x for selected. Drag and Click play at once, whereas
 * Pressing, Dragging, Clicking and the like queue steps until Run.
 */
#include "TessagramPro/ProceduralScenario.h"
#include "Tessagramdb/Layers/TGLayer.h"

namespace {

class FingerTool : public ProceduralScenario
{
protected:
    FingerTool()
    {
        for (const double h : {200, 240, 280, 320})
            Given({LineShape({h, 100}, {h, 200})});
        Choose(fwFingerToolID);
    }
    void With(Qt::Key key, const std::function<void()>& gesture)
    {
        player->KeyDown(key), gesture(), player->KeyUp(key).Run();
    }
};

TEST_F(FingerTool, SelectsWhatItTouchesAndKeepsWhatItWasPressedOn)
{
    Drag({220, 150}, {300, 150});
    EXPECT_EQ(Selected(), "-xx-");
    Click({320, 150});
    EXPECT_EQ(Selected(), "---x");
    Drag({200, 110}, {250, 150});
    EXPECT_EQ(Selected(), "xx--");
    // Shift toggles: the path crosses 240 and 280, so the second line goes off and the third comes
    // on.
    With(Qt::Key_Shift, [&] { Dragging({220, 130}, {300, 150}); });
    EXPECT_EQ(Selected(), "x-x-");
    for (const char* const selected : {"xxx-", "x-x-"}) {
        With(Qt::Key_Shift, [&] { Clicking({240, 150}); });
        EXPECT_EQ(Selected(), selected);
    }
    Pressing({180, 150}).Move(At({400, 150})), Tapping(Qt::Key_Escape), Releasing({400, 150}).Run();
    EXPECT_EQ(Selected(), "x-x-");
}

TEST_F(FingerTool, LeavesLockedLayersAlone)
{
    db->GetLayer(0)->SetLocked(true);
    Drag({220, 150}, {300, 150});
    Click({320, 150});
    EXPECT_EQ(Selected(), "----");
}

TEST_F(FingerTool, GoesOnAsAFenceWhileAltIsHeld)
{
    // The first click without Alt finishes the fence.
    Pressing({180, 80}).KeyDown(Qt::Key_Alt), Releasing({220, 80});
    // The last side crosses h = 240 at v = 185, above the line's lower end at 200.
    Clicking({220, 220}).KeyUp(Qt::Key_Alt), Clicking({260, 150}).Run();
    EXPECT_EQ(Selected(), "-x--");
    // A fence that was started with Alt is finished with a second click on its last point.
    With(Qt::Key_Alt, [&] { Dragging({220, 80}, {260, 220}), Clicking({300, 90}), Clicking({300, 90}); });
    EXPECT_EQ(Selected(), "-xx-");
}

} // namespace
