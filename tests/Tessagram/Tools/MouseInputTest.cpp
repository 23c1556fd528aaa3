/*
 * Feeds CMouseInput made-up mouse events and checks which points it takes in each click mode. A
 * subclass writes the x position of every point it is handed, with marks for begin, end and abort,
 * into one string, so a whole run of callbacks is compared as a text. Both tests drive it with
 * strokes of press, drag and release.
 */
#include "Tessagram/Tools/CMouseInput.h"

#include <gtest/gtest.h>

namespace {

/// Records the positions of all points. Brackets enclose the points of one action.
class Recorder : public CMouseInput
{
public:
    Recorder(short points, ClickMode mode) : CMouseInput(points, mode, 2) {}

    void Stroke(int from, int to)
    {
        mouseDown(At(Event::Type::LeftMouseDown, from));
        mouseDragged(At(Event::Type::LeftMouseDragged, to));
        mouseUp(At(Event::Type::LeftMouseUp, to));
    }

    std::string heard;

private:
    static Event At(Event::Type type, int place)
    {
        Event event;
        event.type = type;
        event.devicePoint = QPointF(place, 0);
        return event;
    }
    void HandleBeginAction() override { heard += '['; }
    void HandleInput(const Event& event, short) override
    {
        heard += std::to_string(int(event.devicePoint.x()));
    }
    void HandleEndAction() override { heard += ']'; }
    void HandleAbort() override { heard += '!'; }
};

} // namespace

TEST(MouseInput, TakesPointsByClicksOrByADrag)
{
    struct Case
    {
        short points;
        CMouseInput::ClickMode mode;
        int firstRelease;
        const char* heard;
    };
    // In kSmart a release at 2, one unit from the press at 1, leaves the press a click, so the
    // next stroke gives the second point: [16]. A release at 5 makes a drag, which ends the action
    // by itself: [15], then [69].
    const Case cases[] = {
        {2, CMouseInput::kClickClick, 5, "[16]"},  {2, CMouseInput::kClickDrag, 2, "[12][69]"},
        {2, CMouseInput::kSmart, 2, "[16]"},       {2, CMouseInput::kSmart, 5, "[15][69]"},
        {1, CMouseInput::kClickDrag, 2, "[2][9]"}, {1, CMouseInput::kSmart, 2, "[1][9]"},
    };
    for (const Case& each : cases) {
        Recorder input(each.points, each.mode);
        input.Stroke(1, each.firstRelease);
        input.Stroke(6, 9);
        EXPECT_EQ(input.heard, each.heard);
    }
}

TEST(MouseInput, BeginsAnewAfterAnAbort)
{
    Recorder input(2, CMouseInput::kSmart);
    input.Stroke(1, 1);
    input.Abort();
    // No action is open any more, so this call must add nothing to the text.
    input.Abort();
    EXPECT_TRUE(input.Done());
    input.Stroke(6, 9);
    EXPECT_EQ(input.heard, "[1!][69]");
}
