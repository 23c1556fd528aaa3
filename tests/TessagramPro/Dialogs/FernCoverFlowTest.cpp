/*
 * Plays mouse, wheel and key events to a cover flow of ten items and checks which items it
 * reports. The fixture stores the current item at each action signal, so a test compares the whole
 * history of steps and not just the final position. The repeat timer is fired by hand, through
 * Tick, at chosen points between the events.
 */
#include "TessagramPro/Dialogs/FernCoverFlow.h"

#include "Harness/EventPlayer.h"

#include <gtest/gtest.h>

namespace {

class CoverFlow : public testing::Test
{
protected:
    CoverFlow()
    {
        view.resize(400, 200);
        view.setMaxX(10);
        view.show();
        QObject::connect(&view, &FernCoverFlow::action, [this] { chosen.push_back(view.getX()); });
    }

    QTimer* Repeat() { return view.findChild<QTimer*>(); }
    /// Triggers the repeat timer, so that the tests don't depend on time.
    void Tick()
    {
        if (!Repeat()->isActive())
            return;
        QMetaObject::invokeMethod(Repeat(), "timeout");
        // If the timer is still active, an interval of an hour keeps it from firing by itself
        // before the next tick.
        if (Repeat()->isActive())
            Repeat()->setInterval(std::chrono::hours(1));
    }

    FernCoverFlow view{{400, 200}};
    std::vector<short> chosen;
};

} // namespace

TEST_F(CoverFlow, AnEndButtonRepeatsUntilTheEndOrUntilItIsLeft)
{
    const QPointF left = view.CoverFlowLeftEndRect().center(), right = view.CoverFlowRightEndRect().center();
    const auto tick = [this] { Tick(); };
    view.setX(2);
    EventPlayer player(view);
    player.Press(left).Do([this] { EXPECT_GE(Repeat()->interval(), 500) << "a press is one step"; });
    // The press goes from 2 to 1 and the first tick to 0, which stops the timer, so the second
    // tick adds nothing.
    player.Do(tick).Do(tick).Do([this] { EXPECT_FALSE(Repeat()->isActive()); }).Release(left);
    // Leaving the button ends the repeat and coming back doesn't resume it: the last tick adds
    // nothing after 1 and 2.
    player.Press(right).Do(tick).Move({200, 50}).Move(right).Do(tick).Release(right);
    player.Run();
    EXPECT_EQ(chosen, (std::vector<short>{1, 0, 1, 2}));
}

TEST_F(CoverFlow, TheThumbIsDraggedAndTheTrackClicked)
{
    const QRectF track = view.CoverFlowTrackRect();
    EventPlayer player(view);
    player.Press(view.ThumbRect().center()).Move({399, 10}).Release({399, 10});
    player.Click({track.left() + 60, track.center().y()}); // below the items 1 and 2
    player.Run();
    EXPECT_EQ(chosen, (std::vector<short>{9, 9, 1}));
}

TEST_F(CoverFlow, ArrowKeysStep)
{
    view.setFocus();
    EventPlayer player(view);
    // The third step to the left starts at 0 and reports nothing.
    for (const int key : {Qt::Key_Right, Qt::Key_Right, Qt::Key_Left, Qt::Key_Left, Qt::Key_Left})
        player.KeyDown(key).KeyUp(key);
    player.Run();
    EXPECT_EQ(chosen, (std::vector<short>{1, 2, 1, 0}));
}

TEST_F(CoverFlow, FourPartsMakeAStep)
{
    EventPlayer player(view);
    for (int notch = 0; notch < 4; ++notch)
        player.Wheel({50, 50}, -1);
    player.Press({100, 50}).Move({101, 50}).Move({102, 50}).Move({103, 50});
    // Three pixels leave item 1 in place, the fourth steps back to 0.
    player.Do([this] { EXPECT_EQ(view.getX(), 1); }).Move({104, 50}).Release({104, 50});
    player.Run();
    EXPECT_EQ(chosen, (std::vector<short>{1, 0}));
}

TEST_F(CoverFlow, OneItemOrNoneGoesNowhere)
{
    for (const short count : {0, 1}) {
        view.setMaxX(count);
        view.setXUp();
        view.setXDown();
        EXPECT_EQ(view.ThumbRect().topLeft(), view.CoverFlowTrackRect().topLeft());
    }
    EXPECT_TRUE(chosen.empty());
}
