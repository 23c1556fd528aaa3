/*
 * Checks how a request to abort arises, how long it lasts and what ends it. The fixture replaces
 * the clock and the live keys, so a test decides when a period is over and counts how often the
 * keys are read. Tests with an EventPlayer run on the player's clock instead. The last test
 * applies the same idea of a period to the location of the mouse.
 */
#include "BMUtilities/AbortThread.h"

#include "BMUtilities/SystemExtensions.h"
#include "Harness/EventPlayer.h"
#include "Platform/Clock.h"
#include "Platform/Input/InputState.h"

#include <gtest/gtest.h>

#include <QThread>
#include <QWidget>

#include <memory>

using Platform::InputState::KeySet;

namespace {

// Controls the clock and the state of the Escape key.
struct Abort : testing::Test
{
    Abort()
    {
        Platform::SetClock([this] { return now; });
        // The comma counts the look first, then answers with a set in which only key 53 can be on.
        Platform::InputState::SetLiveKeys([this] { return ++looks, KeySet().set(53, escapeIsHeld); });
    }
    // Both functions hold a pointer to this object, so they must be gone before its members are.
    ~Abort() override
    {
        Platform::InputState::SetLiveKeys({});
        Platform::SetClock({});
    }

    double now = 100;
    int looks = 0;
    bool escapeIsHeld = false;
    TGAbortThread thread{0.25};
};

} // namespace

TEST_F(Abort, LooksOnceAPeriodAndHoldsTheRequest)
{
    EXPECT_FALSE(thread.aborted());
    escapeIsHeld = true;
    EXPECT_FALSE(thread.aborted());
    EXPECT_EQ(looks, 1);
    // Longer than the period of 0.25, so the next question looks again. The one before fell into
    // the first period and missed the key.
    now += 0.3;
    EXPECT_TRUE(thread.aborted());
    escapeIsHeld = false;
    EXPECT_TRUE(thread.aborted());
    EXPECT_EQ(looks, 2);
    thread.clearAbort();
    EXPECT_FALSE(thread.aborted());
}

// Otherwise one press of Escape would also cancel every later search and repaint.
TEST_F(Abort, ADeliveredEventEndsTheRequest)
{
    escapeIsHeld = true;
    EXPECT_TRUE(thread.aborted());

    QWidget window;
    window.show();
    // Takes over the clock, which goes on from 100. Events are half a second apart, so a new look
    // is due after each.
    EventPlayer player(window);
    player.KeyDown(Qt::Key_Escape).Do([&] {
        EXPECT_FALSE(thread.aborted()) << "the key is held, but no news";
    });
    player.KeyUp(Qt::Key_Escape).Run();
    thread.abort();
    EXPECT_TRUE(thread.aborted());
    player.Move({5, 5}).Run();
    // Released first, so that a new look can't renew the request. What is left to judge is whether
    // the move ended it.
    escapeIsHeld = false;
    EXPECT_FALSE(thread.aborted());
}

TEST_F(Abort, OtherThreadsSeeTheRequestButNeverLook)
{
    escapeIsHeld = true;
    const auto askElsewhere = [this] {
        bool answer = false;
        const std::unique_ptr<QThread> other(QThread::create([&] { answer = thread.aborted(); }));
        other->start();
        // The answer is written by the other thread and may be read only after that has ended. A
        // QThread must not be deleted while it runs, either.
        other->wait();
        return answer;
    };
    EXPECT_FALSE(askElsewhere());
    EXPECT_EQ(looks, 0);
    thread.abort();
    EXPECT_TRUE(askElsewhere());
}

TEST_F(Abort, LoopsAskThroughTheSystemExtensions)
{
    SetAbort();
    EXPECT_FALSE(Aborted()) << "not started yet";
    InitSystemExtensions();
    EXPECT_FALSE(Aborted());
    SetAbort();
    EXPECT_TRUE(Aborted());
    ClearAbort();
    EXPECT_FALSE(Aborted());
    RemoveSystemExtensions();
}

TEST(MouseLocation, IsSampledOncePerPeriod)
{
    QWidget window;
    window.show();
    EventPlayer player(window);
    player.Move({30, 40}).Run();
    // The move came before the tracking began, so nothing has been sampled yet. Starting the
    // tracking doesn't take a sample by itself.
    EXPECT_EQ(TGGlobalMouseLocation(), TGTPoint<double>());
    TGStartMouseTrackingThread(0.05);
    EXPECT_EQ(TGGlobalMouseLocation(), TGTPoint<double>());
    // An empty step lets the event loop run and moves the clock by 0.5, ten periods of the
    // tracking.
    player.Do([] {}).Run();
    EXPECT_EQ(QPointF(TGGlobalMouseLocation()), window.mapToGlobal(QPointF(30, 40)));
    TGStopMouseTrackingThread();
}
