/*
 * Checks the rules that tell a click from a drag, a flick or a shake, and the helpers that react
 * to a held key, a moving pointer or the end of a scope. The rules depend on time and on screen
 * distance, so the tests pass in durations or replace the platform clock. Some state outlives a
 * call, such as the press being followed, the latches that callers pass in and the active drawing
 * window, and the order of calls in a test matters there.
 */
#include "TessagramPro/Runtime/ClickRules.h"

#include "Harness/EventPlayer.h"
#include "Platform/Clock.h"
#include "Platform/Defaults.h"
#include "Platform/Input/Event.h"
#include "TessagramPro/Runtime/MouseShaker.h"
#include "TessagramPro/Runtime/ScopeSavers.h"
#include "TessagramPro/ToolBench.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/ToolsInHand.h"

#include <QWidget>

using ClickRules = ToolBench;

TEST_F(ClickRules, TheToolGoesOnAfterAClickButNotAfterADrag)
{
    Given(LineShape({100, 100}, {200, 100}));
    const TGPoint paper(50, 50), line(150, 100);
    // The limits are in screen pixels: at zoom 1 a move of 2 is a click and 3 is a drag, while 1.5
    // units at zoom 8 are 12 pixels and also a drag. Mode 3 is no known mode and behaves like 0.
    const struct
    {
        const char* what;
        int mode;
        double zoom, seconds;
        TGPoint where;
        double moved;
        bool goesOn;
    } cases[] = {
        {"click", 0, 1, 0.3, paper, 2, true},
        {"drag", 0, 1, 0.3, paper, 3, false},
        {"drag of 12 pixels, zoomed in", 0, 8, 0.3, paper, 1.5, false},
        {"flick on paper", 0, 1, 0.03, paper, 0, false},
        {"flick on a line", 0, 1, 0.03, line, 0, true},
        {"tap of no known length", 0, 1, 0.001, paper, 0, true},
        {"always clicks", kClickClick, 1, 0.3, paper, 90, true},
        {"always drags", kClickDrag, 1, 0.3, paper, 0, false},
        {"unknown mode, click", 3, 1, 0.3, paper, 0, true},
        {"unknown mode, drag", 3, 1, 0.3, paper, 90, false},
    };
    for (const auto& c : cases) {
        const Platform::TemporaryDefault mode("TX10_DrawingMode", c.mode);
        db->SetZoom(c.zoom);
        db->SetViewRect({0, 0, 1000, 1000});
        EXPECT_EQ(DoClickClick(db, 0, c.seconds, c.where, c.where, c.where + TGPoint(c.moved, 0)), c.goesOn)
            << c.what;
    }
}

TEST_F(ClickRules, AClickIsWhatThePointerDoesOnTheScreen)
{
    using enum Platform::Event::Type;
    const struct
    {
        const char* what;
        // The farthest point counts, not the last: 30 pixels at 0.1 seconds spoil the click even
        // if the pointer returns, but the same slip at 0.05 seconds is forgiven. A corner is
        // stricter later on: 5 pixels pass at 0.2 seconds, but 3 do not at 0.4.
        std::vector<std::pair<double, double>> movements; ///< seconds and pixels since the press
        bool isClick, isClickOnCorner;
    } cases[] = {
        {"trembles", {{0.1, 5}, {0.4, 3}}, true, false},
        {"trembles a little", {{0.4, 2}}, true, true},
        {"trembles in haste", {{0.2, 5}}, true, true},
        {"drag", {{0.1, 6}, {0.4, 6}}, false, false},
        {"drag back to the start", {{0.1, 30}, {0.4, 0}}, false, false},
        {"pen that slips", {{0.05, 30}, {0.2, 1}}, true, true},
    };
    for (const auto& c : cases) {
        // The button going down starts a new record. Without that, the drag before the last case
        // would spoil the click that follows it.
        FollowPress({.type = LeftMouseDown, .time = 9, .devicePoint = {50, 50}});
        for (const auto& [seconds, pixels] : c.movements)
            FollowPress({.type = LeftMouseDragged, .time = 9 + seconds, .devicePoint = {50, 50 + pixels}});
        EXPECT_EQ(IsClick(), c.isClick) << c.what;
        EXPECT_EQ(IsClickOnCorner(), c.isClickOnCorner) << c.what;
    }
}

TEST_F(ClickRules, AFlickActsWithAKeyHeldOrWithFallOutOff)
{
    EXPECT_FALSE(GoodClick(db, {5, 5}, 0, 0.03));
    SetQuickFallOut(false);
    EXPECT_TRUE(GoodClick(db, {5, 5}, 0, 0.03));
    // Fall-out must be on again here, or the held key would not be what makes the flick count.
    SetQuickFallOut(true);
    const KeyInHand key(KeyInHand::kCommand);
    EXPECT_TRUE(GoodClick(db, {5, 5}, 0, 0.03));
}

TEST_F(ClickRules, TheSelectionGoesOnceThePointerHasReallyMoved)
{
    const TGObjectSpec line = Given(LineShape({0, 0}, {9, 9}));
    line->Select();
    Platform::SetClock([] { return 10.0; });
    bool done = false;
    // Only 0.03 seconds have passed since the press, which is too soon even for 50 units. The next
    // call has waited a full second but moved only 2, so the line stays selected after both.
    HandleUnSelect(db, {0, 0}, {50, 0}, 9.97, done);
    HandleUnSelect(db, {0, 0}, {2, 0}, 9, done);
    EXPECT_TRUE(line->Selected());
    HandleUnSelect(db, {0, 0}, {50, 0}, 9, done);
    EXPECT_FALSE(line->Selected());
    line->Select();
    // `done` was set by the call that removed the selection, so the same movement leaves a new
    // selection alone.
    HandleUnSelect(db, {0, 0}, {50, 0}, 9, done);
    EXPECT_TRUE(line->Selected());
    Platform::SetClock({});
}

TEST_F(ClickRules, EachPressOfOptionFlipsOnce)
{
    bool latch = false, toggle = false;
    TGPoint point;
    for (const bool expected : {true, false}) {
        {
            const KeyInHand option(KeyInHand::kOption);
            // The key stays down for four calls, but the latch lets only the first one flip the
            // toggle.
            for (int step = 0; step < 4; ++step)
                GetOptionKey(latch, toggle, point);
        }
        // A call without the key releases the latch. If it were left out, the second press would
        // look like the first one still held.
        GetOptionKey(latch, toggle, point);
        EXPECT_EQ(toggle, expected);
    }
    EXPECT_EQ(heard, QStringList({"TapSnd", "TapSnd"}));
}

TEST_F(ClickRules, TheWaitForTheButtonEndsWithItsRelease)
{
    struct Waiter : QWidget
    {
        void mousePressEvent(QMouseEvent*) override
        {
            // The wait runs inside the press handler, yet the player's later steps must still be
            // handled meanwhile: "held" is noted before the release lets this call return.
            DelayTillMouseUp(6);
            steps += "returned";
        }
        QStringList steps;
    } widget;
    widget.show();
    EventPlayer player(widget);
    player.Press({5, 5}).Move({9, 9}).Do([&] { widget.steps += "held"; }).After(0.05).Release({9, 9}).Run();
    EXPECT_EQ(widget.steps, QStringList({"held", "returned"}));
}

TEST_F(ClickRules, OnlyQuickLongStrokesAreAShake)
{
    double now = 100;
    Platform::SetClock([&] { return now; });
    const auto shakes = [&](double length, double seconds, int strokes) {
        // A new shaker for each run, because `now` keeps growing and a rest after an earlier shake
        // must not carry over.
        MouseShaker shaker;
        int count = 0;
        for (int i = 0; i <= strokes; ++i, now += seconds)
            count += shaker.ShookMouse(db, {i % 2 * length, 0});
        return count;
    };
    EXPECT_EQ(shakes(20, 0.05, 2), 0);
    EXPECT_EQ(shakes(20, 0.05, 3), 1);
    EXPECT_EQ(shakes(20, 0.05, 12), 1) << "it rests after a shake";
    EXPECT_EQ(shakes(5, 0.05, 40), 0);
    EXPECT_EQ(shakes(20, 0.2, 40), 0);
    // The clock refers to the local `now`, so it has to be removed before this function returns.
    Platform::SetClock({});
}

TEST_F(ClickRules, SaversPutBackWhatTheyChangedWhereTheyChangedIt)
{
    db->SetGridSnap(true);
    db->SetObjectSnap(true);
    TGDB other;
    other.SetGridSnap(false);
    {
        const EditWindowSaver fields;
        EXPECT_FALSE(TGUserDefaults::HideGenericEditFields());
        SnapSetter snaps(false, false);
        snaps.SetGSnap(false);
        // Creating the setter has not touched object snap; only the explicit call for the grid has
        // an effect.
        EXPECT_TRUE(db->ObjectSnap());
        EXPECT_FALSE(db->GridSnap());
        // The active window changes while the setter is still alive. At the end of the block it
        // must restore grid snap in `db`, where it was switched off, and leave `other` as it is.
        SetActiveDrawingWindow(&other);
    }
    EXPECT_TRUE(TGUserDefaults::HideGenericEditFields());
    EXPECT_TRUE(db->GridSnap());
    EXPECT_FALSE(other.GridSnap());
}
