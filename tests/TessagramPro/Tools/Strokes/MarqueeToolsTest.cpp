/*
 * Selects lines with slanted frames, polygons and clicked shapes. Places are given along and
 * across a road that runs down to the right at 45 degrees from (200, 100), so frames and lines
 * share one turned system. Frame queues its steps without playing them, so the caller must add
 * Run.
 */
#include "TessagramPro/ProceduralScenario.h"

using T = TGObjectType;

namespace {

/// Four lines along a slanted road, and one line outside it.
class MarqueeTools : public ProceduralScenario
{
protected:
    MarqueeTools()
    {
        for (const double along : {0, 40, 80, 120})
            Given({LineShape(OnRoad(along, 10), OnRoad(along + 20, 30))});
        Given({LineShape({300, 100}, {340, 100})});
    }
    static TGPoint OnRoad(double along, double across)
    {
        const TGPoint way(std::sqrt(0.5), std::sqrt(0.5));
        return TGPoint(200, 100) + way * along + TGPoint(-way.v, way.h) * across;
    }
    void Frame(double from, double to)
    {
        Dragging(OnRoad(from, 0), OnRoad(to, 0));
        Clicking(OnRoad(to, 40));
    }
};

TEST_F(MarqueeTools, ASlantedFrameSelectsWhatLiesWhollyInIt)
{
    Choose(fwMarqueeToolID);
    Frame(-10, 110), player->Run();
    EXPECT_EQ(Selected(), "xxx--");
    // Shift toggles: the frame holds the second to fourth lines, so two go off and one comes on.
    player->KeyDown(Qt::Key_Shift), Frame(30, 150), player->KeyUp(Qt::Key_Shift).Run();
    EXPECT_EQ(Selected(), "x--x-");
    // This frame is 15 deep, but the lines reach 30 across, so none lies wholly inside. Shift goes
    // down after the press and does not toggle.
    Pressing(OnRoad(-10, 0)).KeyDown(Qt::Key_Shift), Releasing(OnRoad(110, 0)), Clicking(OnRoad(110, 15));
    player->KeyUp(Qt::Key_Shift).Run();
    EXPECT_EQ(Selected(), "-----") << "the frame is not made a square";
    Frame(30, 150), player->Run();
    EXPECT_EQ(Selected(), "-xxx-");
    Dragging(OnRoad(-10, 0), OnRoad(110, 0)), Tapping(Qt::Key_Escape).Run();
    EXPECT_EQ(Selected(), "-xxx-");
}

TEST_F(MarqueeTools, APolygonSelectsByItsCornersOrByAShapeThatIsClicked)
{
    Choose(fwPolygonMarqueeToolID);
    Dragging(OnRoad(-10, 0), OnRoad(70, 0)), Clicking(OnRoad(70, 40)), Clicking(OnRoad(-10, 40));
    Clicking(OnRoad(-10, 0)).Run();
    EXPECT_EQ(Selected(), "xx---");

    Given({BoxShape(T::rect, {270, 50, 370, 150})});
    Given({BoxShape(T::oval, {280, 60, 360, 140})});
    for (const TGToolID tool : {fwMarqueeToolID, fwPolygonMarqueeToolID})
        for (const auto& [place, inside] :
             {std::pair(TGPoint(280, 100), "----x--"), {{270, 80}, "----x-x"}}) {
            db->UnselectAll();
            Choose(tool);
            // The clicked outline serves as the area and is not selected itself.
            player->KeyDown(Qt::Key_Alt), Clicking(place).KeyUp(Qt::Key_Alt).Run();
            EXPECT_EQ(Selected(), inside);
        }
}

} // namespace
