/*
 * Runs tools that read input in a loop of their own and checks who gets each event. A press on the
 * Canvas calls its replaceable tool from inside the event handler, so the rest of the script plays
 * while the tool waits in NextEvent. Events that the tool's mask names should end up in taken, and
 * what the widget gets itself in received. The tests vary how events arrive: one by one, in a
 * burst, beside a dialog, or not at all because the program quits.
 */
#include "Platform/Input/NextEvent.h"

#include "Harness/EventPlayer.h"
#include "Platform/Input/EventMonitor.h"
#include "Platform/Input/InputState.h"

#include <gmock/gmock.h>

#include <QAction>
#include <QApplication>
#include <QMouseEvent>
#include <QPushButton>
#include <QTimer>
#include <QWidget>

using namespace std::chrono_literals;
using Platform::Event;
using Platform::MaskOf;
using Platform::NextEvent;
using testing::ElementsAre;
using Type = Event::Type;

namespace {

constexpr Platform::EventMask kDrag =
    MaskOf(Type::LeftMouseDragged, Type::LeftMouseUp, Type::ScrollWheel) | Platform::kKeyEvents;

// A canvas where a mouse press starts a tool with its own event loop, which runs until the button is
// released.
class Canvas : public QWidget
{
public:
    Canvas()
    {
        setFocusPolicy(Qt::StrongFocus);
        setMouseTracking(true);
        resize(200, 200);
        show();
    }

    std::vector<Event> taken;
    std::vector<QEvent::Type> received;
    // Stores the release before it stops, so LeftMouseUp is the last entry in taken. Without a
    // deadline the result is dereferenced unchecked: NextEvent has to return an event here.
    std::function<void()> tool = [this] {
        while (taken.empty() || taken.back().type != Type::LeftMouseUp)
            taken.push_back(*NextEvent(kDrag));
    };

    std::vector<Type> TakenTypes() const
    {
        std::vector<Type> types;
        for (const Event& event : taken)
            types.push_back(event.type);
        return types;
    }

protected:
    bool event(QEvent* event) override
    {
        const QEvent::Type type = event->type();
        // Only these four types are noted. Key releases reach the widget without leaving a trace
        // in received.
        if (type == QEvent::KeyPress || type == QEvent::MouseMove || type == QEvent::MouseButtonRelease ||
            type == QEvent::Wheel)
            received.push_back(type);
        if (type == QEvent::MouseButtonPress) {
            // Forgets what came before the press, such as the movement towards it, so that
            // received covers only the time since the tool began.
            received.clear();
            // Returns only when the tool has finished; until then the press is still being
            // handled.
            tool();
            return true;
        }
        return QWidget::event(event);
    }
};

// Sends an event immediately, whatever the program is doing.
void Send(QWidget& widget, QEvent::Type type, QPointF point, Qt::MouseButtons buttons)
{
    // Qt names no button for a movement. The buttons argument is the state after the event, so
    // callers pass NoButton with a release.
    const Qt::MouseButton button = type == QEvent::MouseMove ? Qt::NoButton : Qt::LeftButton;
    QMouseEvent event(type, point, widget.mapToGlobal(point), button, buttons, Qt::NoModifier);
    QApplication::sendEvent(&widget, &event);
}

} // namespace

TEST(NextEvent, GivesTheToolAllInputOfADragAndNobodyElseAny)
{
    Canvas canvas;
    QAction shortcut;
    shortcut.setShortcut(Qt::Key_G);
    canvas.addAction(&shortcut);
    int triggered = 0, monitored = 0, timed = 0;
    QObject::connect(&shortcut, &QAction::triggered, [&] { ++triggered; });
    const Platform::EventMonitor monitor(Platform::kKeyEvents,
                                         [&](const Event&) { return ++monitored, false; });

    EventPlayer player(canvas);
    player.Press({10, 10}).Move({20, 30}).KeyDown(Qt::Key_Shift).KeyDown(Qt::Key_G, "G").KeyUp(Qt::Key_G);
    // The timer is started while the tool waits and must fire before the release, without the tool
    // returning to the main loop.
    player.KeyUp(Qt::Key_Shift).Wheel({20, 30}, 1).Do([&] { QTimer::singleShot(0, [&] { ++timed; }); });
    player.Release({20, 30}).KeyDown(Qt::Key_G, "g").KeyUp(Qt::Key_G);
    player.Run();

    // The press is missing because it started the tool before the first NextEvent. Shift arrives
    // as ModifiersChanged, not as KeyDown.
    EXPECT_THAT(canvas.TakenTypes(),
                ElementsAre(Type::LeftMouseDragged, Type::ModifiersChanged, Type::KeyDown, Type::KeyUp,
                            Type::ModifiersChanged, Type::ScrollWheel, Type::LeftMouseUp));
    EXPECT_EQ(canvas.taken[0].devicePoint, canvas.mapToGlobal(QPointF(20, 30)));
    EXPECT_EQ(canvas.taken[1].modifiers, Event::Shift);
    EXPECT_EQ(canvas.taken[2].text, "G");
    EXPECT_EQ(canvas.taken[2].plainText, "g");
    EXPECT_EQ(canvas.taken[2].key, 5);
    EXPECT_EQ(canvas.taken[4].modifiers, Event::Modifiers());
    EXPECT_GT(canvas.taken[5].wheel.y(), 0);
    EXPECT_EQ(canvas.taken[6].button, Qt::LeftButton);
    EXPECT_NEAR(canvas.taken[6].time - canvas.taken[0].time, 3.5, 0.4);
    EXPECT_EQ(timed, 1) << "timers go on while the tool waits";
    // Empty also because the G after the release goes to the shortcut, not to the canvas as a key
    // press.
    EXPECT_THAT(canvas.received, testing::IsEmpty());
    // When the tool has finished, the same key triggers its shortcut again.
    EXPECT_EQ(triggered, 1);
    // The key down and key up of the second G. Those that the tool took must not reach the
    // monitor.
    EXPECT_EQ(monitored, 2);
}

TEST(NextEvent, EndsWithTheDeadlineAndLeavesOtherEventsToTheirWidgets)
{
    Canvas canvas;
    std::optional<Event> key, none;
    canvas.tool = [&] {
        // The mask names only KeyDown, so the movement that comes first passes by the tool to the
        // canvas.
        key = NextEvent(MaskOf(Type::KeyDown));
        // No second key follows within 20 ms, so this returns an empty optional.
        none = NextEvent(MaskOf(Type::KeyDown), 20ms);
    };
    EventPlayer player(canvas);
    player.Press({10, 10}).Move({20, 20}).KeyDown(Qt::Key_Escape).Release({20, 20});
    player.Run();

    ASSERT_TRUE(key);
    EXPECT_EQ(key->key, 53);
    EXPECT_EQ(key->text, QChar(27));
    EXPECT_FALSE(none);
    EXPECT_THAT(canvas.received, ElementsAre(QEvent::MouseMove, QEvent::MouseButtonRelease));
}

// All events that arrived while a tool was busy are delivered together. A tool that reads only one of them
// must not lose the others.
TEST(NextEvent, EventsThatPiledUpKeepTheirOrderAndGoOnToTheWidgets)
{
    Canvas canvas;
    canvas.tool = [&] {
        canvas.taken.push_back(*NextEvent(kDrag));
        // A deadline of zero leaves no time for new input, so this finds only what arrived during
        // the first call.
        canvas.taken.push_back(*NextEvent(kDrag, 0ms));
    };
    EventPlayer player(canvas);
    // All five events are sent from one callback while the first NextEvent is waiting, so it
    // cannot return in between. The two movements up to (12, 10) become one and the release is
    // taken next. The movement to (13, 10) and the key remain for the canvas.
    player.Press({10, 10}).Do([&] {
        Send(canvas, QEvent::MouseMove, {11, 10}, Qt::LeftButton);
        Send(canvas, QEvent::MouseMove, {12, 10}, Qt::LeftButton);
        Send(canvas, QEvent::MouseButtonRelease, {12, 10}, Qt::NoButton);
        Send(canvas, QEvent::MouseMove, {13, 10}, Qt::NoButton);
        QKeyEvent key(QEvent::KeyPress, Qt::Key_A, Qt::NoModifier, "a");
        QApplication::sendEvent(&canvas, &key);
    });
    player.Run();

    EXPECT_THAT(canvas.TakenTypes(), ElementsAre(Type::LeftMouseDragged, Type::LeftMouseUp));
    EXPECT_EQ(canvas.taken[0].devicePoint, canvas.mapToGlobal(QPointF(12, 10))) << "movements come as one";
    EXPECT_THAT(canvas.received, ElementsAre(QEvent::MouseMove, QEvent::KeyPress));
}

TEST(NextEvent, ADialogThatOpensMeanwhileGetsItsOwnEvents)
{
    Canvas canvas;
    QPushButton button("OK");
    canvas.tool = [&] {
        // The timer opens the dialog when the tool is already waiting, so the dialog's loop runs
        // inside NextEvent.
        QTimer::singleShot(0, [&] {
            button.show();
            QEventLoop dialog;
            QObject::connect(&button, &QPushButton::clicked, &dialog, &QEventLoop::quit);
            dialog.exec();
        });
        canvas.taken.push_back(*NextEvent(kDrag));
    };
    EventPlayer player(canvas);
    player.Press({10, 10}).Do([&] {
        // If the tool took these two, the button would not be clicked and the dialog's loop would
        // not end.
        Send(button, QEvent::MouseButtonPress, {5, 5}, Qt::LeftButton);
        Send(button, QEvent::MouseButtonRelease, {5, 5}, Qt::NoButton);
    });
    player.Release({10, 10}).Run();
    EXPECT_THAT(canvas.TakenTypes(), ElementsAre(Type::LeftMouseUp));
}

TEST(NextEvent, AToolEndsWhenTheProgramDoes)
{
    Canvas canvas;
    int asked = 0;
    canvas.tool = [&] {
        QTimer::singleShot(0, [] { QCoreApplication::quit(); });
        // No release is ever sent. After quit, NextEvent has to supply the LeftMouseUp itself, or
        // this loop would go on for good.
        while (NextEvent(kDrag)->type != Type::LeftMouseUp)
            ++asked;
    };
    // The press waits until exec is running, because quit has no effect on a loop that has not
    // started.
    QTimer::singleShot(0, [&] {
        QMouseEvent press(QEvent::MouseButtonPress, {1, 1}, {1, 1}, Qt::LeftButton, Qt::LeftButton, {});
        QApplication::sendEvent(&canvas, &press);
    });
    QApplication::exec();
    EXPECT_LT(asked, 3);
}
