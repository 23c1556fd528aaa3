/*
 * Checks that the state of keys, buttons and pointer agrees with the input that a window receives,
 * and that Qt events are translated into the right Platform events. Most fixture tests play a
 * script through EventPlayer and ask InputState inside a Do callback, at the moment the script has
 * reached; the others send or convert single events. The source of live keys belongs to the whole
 * process, so a test that replaces it with SetLiveKeys puts an empty function back before the next
 * test runs.
 */
#include "Platform/Input/InputState.h"

#include "Harness/EventPlayer.h"
#include "Platform/Input/EventMonitor.h"

#include <gmock/gmock.h>

#include <QAction>
#include <QKeyEvent>
#include <QVBoxLayout>
#include <QWheelEvent>
#include <QWidget>

using Platform::Event;
using Platform::EventFrom;
using Platform::EventMonitor;
using testing::ElementsAre;
namespace InputState = Platform::InputState;

namespace {

// The player is built with the window, so the window must be declared first: members are
// constructed in this order and destroyed in reverse.
struct Input : testing::Test
{
    Input() { window.show(); }

    QWidget window;
    EventPlayer player{window};
};

} // namespace

TEST_F(Input, OnePhysicalKeyIsOneKey)
{
    InputState::KeySet held;
    // Each flag starts as the opposite of what is expected, so a callback that did not run would
    // fail the test.
    bool command = false, control = false, shift = true;
    player.KeyDown(Qt::Key_Control).KeyDown(Qt::Key_Escape).Do([&] {
        held = InputState::HeldKeys();
        command = InputState::KeyIsDown(55);
        control = InputState::KeyIsDown(59);
        shift = InputState::KeyIsDown(56);
    });
    player.KeyUp(Qt::Key_Escape).KeyUp(Qt::Key_Control).Run();
    // Control answers to both 55 and 59 when asked for one key, but the set holds it once, as 55.
    // The other member, 53, is Escape.
    EXPECT_EQ(held, InputState::KeySet().set(55).set(53));
    EXPECT_TRUE(command && control);
    EXPECT_FALSE(shift);
    EXPECT_TRUE(InputState::HeldKeys().none());
}

TEST_F(Input, DuringAMouseEventTheModifierKeysAreThoseOfItsMoment)
{
    bool shiftAtRelease = false, altAtRelease = true, afterwards = true;
    // From here on the live keys contradict the script: they report 58 and no longer 56. During
    // the release the answer must still come from the event, which was made while Shift (56) was
    // down.
    player.KeyDown(Qt::Key_Shift).Press({10, 10}).Do([] {
        InputState::SetLiveKeys(
            [] { return InputState::KeySet().set(58); }); // the user is already further on
    });
    player.Release({50, 50}).Do([&] {
        shiftAtRelease = InputState::KeyIsDown(56);
        altAtRelease = InputState::KeyIsDown(58);
    });
    // Shift goes up only after the button, so this question falls outside the mouse event and must
    // get a different answer from the one at the release.
    player.KeyUp(Qt::Key_Shift).Do([&] { afterwards = InputState::KeyIsDown(56); }).Run();
    InputState::SetLiveKeys({});
    EXPECT_TRUE(shiftAtRelease);
    EXPECT_FALSE(altAtRelease);
    EXPECT_FALSE(afterwards);
}

TEST_F(Input, ShiftReleasedShortlyBeforeTheButtonCounts)
{
    // Finishes the script that the caller has queued with the release of the button, runs all of
    // it and tells whether Shift counted at that moment.
    const auto countsAtRelease = [this] {
        bool counts = false;
        player.Release({50, 50}).Do([&] { counts = InputState::KeyIsDown(56); }).Run();
        return counts;
    };
    // Times are in seconds: how long Shift was down, and how long before the button it went up.
    // Held for 0.4 and released 0.05 early, it counts; 0.15 is too early, and a tap of 0.1 is too
    // short even when it ends only 0.05 early.
    const struct
    {
        double held, early;
        bool counts;
    } rows[] = {{0.4, 0.05, true}, {0.4, 0.15, false}, {0.1, 0.05, false}};
    for (const auto& [held, early, counts] : rows) {
        player.Press({10, 10}).KeyDown(Qt::Key_Shift).After(held).KeyUp(Qt::Key_Shift).After(early);
        EXPECT_EQ(countsAtRelease(), counts) << held << ", " << early;
    }
    // Here Shift is already up 0.02 before the button goes down. It is only 0.07 old at the
    // release, yet it must not count, because it was not held during this press.
    player.KeyDown(Qt::Key_Shift).KeyUp(Qt::Key_Shift).After(0.02).Press({10, 10}).After(0.05);
    EXPECT_FALSE(countsAtRelease()) << "Shift was for the click before";
}

TEST_F(Input, AKeyPressedAgainInTheMomentOfItsReleaseIsHeld)
{
    std::vector<bool> repeats;
    // Returning false lets the event go on, so the monitor only listens.
    const EventMonitor monitor(MaskOf(Event::Type::KeyDown), [&](const Event& event) {
        repeats.push_back(event.repeat);
        return false;
    });
    // The events do not carry Qt's own repeat flag. What the monitor reports as a repeat can
    // therefore come only from the timestamps, which are in milliseconds.
    const auto send = [this](QEvent::Type type, quint64 time) {
        QKeyEvent event(type, Qt::Key_Up, {});
        event.setTimestamp(time);
        QApplication::sendEvent(&window, &event);
    };
    send(QEvent::KeyPress, 1000);
    // A press at the very time of the release, as at 1500 and 1540, continues the key that was
    // held and counts as a repeat. The 100 ms between 1600 and 1700 make the last one a new press.
    for (const auto& [released, pressed] : {std::pair(1500, 1500), {1540, 1540}, {1600, 1700}}) {
        send(QEvent::KeyRelease, released);
        send(QEvent::KeyPress, pressed);
    }
    EXPECT_THAT(repeats, ElementsAre(false, true, true, false));
}

TEST_F(Input, BeyondLatinLettersThePlaceOfAKeyTellsTheCommand)
{
    constexpr quint32 kZ = 52, kComma = 59;
    // Cyrillic and Greek letters give the character that belongs to the place of the key, so both
    // Я and the Greek zeta, which only looks like a Z, become "z" at 52. Latin letters keep their
    // own character wherever they are: Y at the place of Z remains "y", and Ö remains "ö".
    const struct
    {
        char16_t letter;
        quint32 place;
        Qt::KeyboardModifiers modifiers;
        const char16_t* command;
    } cases[] = {{u'Я', kZ, {}, u"z"},
                 {u'Я', kZ, Qt::ControlModifier, u"z"},
                 {u'Я', kZ, Qt::ShiftModifier, u"z"},
                 {u'Б', kComma, {}, u","},
                 {u'Ζ', kZ, {}, u"z"},
                 {u'Y', kZ, {}, u"y"},
                 {u'Ö', kZ, {}, u"ö"}};
    for (const auto& [letter, place, modifiers, command] : cases) {
        // With Ctrl held the event carries no text, so the command has to be found from key and
        // place alone, and the comparison of the text below is skipped.
        const QString typed = modifiers & Qt::ControlModifier ? QString() : QString(letter);
        // The place goes in as the native scan code. Virtual key and native modifiers are 0 and
        // give no further hint.
        const Event event = EventFrom(QKeyEvent(QEvent::KeyPress, letter, modifiers, place, 0, 0, typed));
        EXPECT_EQ(event.plainText, QString::fromUtf16(command));
        if (!typed.isEmpty()) {
            EXPECT_EQ(event.text, typed);
        }
    }
}

TEST_F(Input, AKeyThatTheKeyboardStillHoldsIsNotReleased)
{
    constexpr int kC = 8;
    int releases = 0;
    // The comma operator counts the event and then returns false, which lets it go on.
    const EventMonitor monitor(MaskOf(Event::Type::KeyUp), [&](const Event&) { return ++releases, false; });
    const auto release = [this](bool held, quint64 time) {
        // With held set, the live keys still contain C while the release is delivered. Such a
        // release must not reach monitors and must translate to None.
        InputState::SetLiveKeys([held] { return InputState::KeySet().set(kC, held); });
        QKeyEvent event(QEvent::KeyRelease, Qt::Key_C, {});
        event.setTimestamp(time);
        QApplication::sendEvent(&window, &event);
        InputState::SetLiveKeys({});
        // The live keys are already reset at this point, so the result has to rest on what was
        // found during delivery.
        return EventFrom(event).type;
    };
    EXPECT_EQ(release(true, 1500), Event::Type::None);
    EXPECT_EQ(releases, 0);
    EXPECT_EQ(release(false, 1600), Event::Type::KeyUp);
    EXPECT_EQ(releases, 1);
}

TEST_F(Input, ButtonsAndPointFollowTheMouse)
{
    Qt::MouseButtons held;
    player.Press({30, 20}).Do([&] { held = InputState::HeldButtons(); }).Release({30, 20}).Run();
    EXPECT_EQ(held, Qt::LeftButton);
    EXPECT_EQ(InputState::HeldButtons(), Qt::NoButton);
    // The point is in global coordinates and stays where the last mouse event was.
    EXPECT_EQ(InputState::MousePoint(), window.mapToGlobal(QPointF(30, 20)));
}

TEST_F(Input, CountsClicks)
{
    std::vector<int> counts;
    const EventMonitor monitor(Platform::MaskOf(Event::Type::LeftMouseDown),
                               [&](const Event& event) { return counts.push_back(event.clickCount), false; });
    // The double click gives 1 and 2, and the click that follows after only 0.05 s gives 3. The
    // last one comes after the player's usual pause and starts again at 1.
    player.DoubleClick({9, 9}).After(0.05).Click({9, 9}).Click({9, 9}).Run();
    EXPECT_THAT(counts, ElementsAre(1, 2, 3, 1));
}

// The widgets are nested: an event that the inner one passes on to its parents is still a single event.
TEST_F(Input, MonitorsSeeEachEventOnceBeforeShortcutsAndMayKeepIt)
{
    QVBoxLayout layout(&window);
    QWidget inner;
    inner.setFocusPolicy(Qt::StrongFocus);
    layout.addWidget(&inner);
    // Typed keys go to the widget with the focus. It does not use them, so Qt offers them to the
    // window too, which could make a monitor hear them twice.
    inner.setFocus();
    QAction zoom;
    zoom.setShortcut(Qt::Key_Z);
    window.addAction(&zoom);
    int zoomed = 0;
    QObject::connect(&zoom, &QAction::triggered, [&] { ++zoomed; });

    std::vector<std::string> seen;
    const EventMonitor watcher(Platform::kKeyEvents | Platform::kMouseEvents, [&](const Event& event) {
        seen.push_back(event.IsKey() ? event.text.toStdString() : event.IsMouse() ? "mouse" : "modifier");
        return false;
    });
    // The pointer lets the script end this monitor halfway. Until then it returns true for "z" and
    // so keeps that key from the shortcut.
    auto keeper = std::make_unique<EventMonitor>(Platform::MaskOf(Event::Type::KeyDown),
                                                 [](const Event& event) { return event.plainText == "z"; });
    player.Move({40, 40}).Type("az").Do([&] { keeper.reset(); }).Type("z").Run();
    // Each letter appears twice, for key down and key up. The watcher hears the first z although
    // the keeper takes it; only the second z reaches the shortcut, hence a single zoom.
    EXPECT_THAT(seen, ElementsAre("mouse", "a", "a", "z", "z", "z", "z"));
    EXPECT_EQ(zoomed, 1);
}

TEST_F(Input, ACancelWaitsOnlyUntilItsKeyIsDelivered)
{
    bool escapeIsHeld = true;
    // The function reads the local variable by reference, so it must be replaced before the test
    // returns.
    InputState::SetLiveKeys([&] { return InputState::KeySet().set(53, escapeIsHeld); });
    EXPECT_TRUE(InputState::CancelIsWaiting());
    EXPECT_TRUE(InputState::InputIsWaiting());
    bool afterDelivery = true;
    // The live keys still report Escape here. Since its key press has been delivered, though, it
    // no longer counts as waiting.
    player.KeyDown(Qt::Key_Escape).Do([&] { afterDelivery = InputState::CancelIsWaiting(); }).Run();
    EXPECT_FALSE(afterDelivery);
    player.KeyUp(Qt::Key_Escape).Run();
    escapeIsHeld = false;
    EXPECT_FALSE(InputState::CancelIsWaiting());

    // 55 is Ctrl and 47 the period. The period alone, tried next, cancels nothing.
    InputState::SetLiveKeys([] { return InputState::KeySet().set(55).set(47); });
    EXPECT_TRUE(InputState::CancelIsWaiting()) << "Ctrl+period cancels too";
    InputState::SetLiveKeys([] { return InputState::KeySet().set(47); });
    EXPECT_FALSE(InputState::CancelIsWaiting());
    InputState::SetLiveKeys({});
}

TEST(EventFrom, NamesKeysAsKeyCommandsDo)
{
    struct Case
    {
        int key;
        Qt::KeyboardModifiers held;
        const char* text;
        quint16 code;
        char16_t plain;
        Event::Modifiers modifiers;
    };
    // The plain character is mostly what the key gives without modifiers, such as 'a' for Shift+A
    // and '2' for @. A brace typed with the group switch keeps its own character and reports no
    // modifier. Arrow and function keys have characters from 0xF700 on, and Up gets the Keypad
    // modifier although Qt sends none. Return and Enter differ in code and plain character, as do
    // the two keys for 5 in code. È has no code here, so it gives kNoKey.
    const Case cases[] = {
        {Qt::Key_A, Qt::ShiftModifier, "A", 0, 'a', Event::Shift},
        {Qt::Key_At, Qt::ShiftModifier, "@", 19, '2', Event::Shift},
        {Qt::Key_C, Qt::ControlModifier, "\x03", 8, 'c', Event::Ctrl},
        {Qt::Key_Up, Qt::NoModifier, "", 126, 0xF700, Event::Keypad},
        {Qt::Key_F4, Qt::AltModifier, "", 118, 0xF707, Event::Alt},
        {Qt::Key_Return, Qt::NoModifier, "\r", 36, 13, {}},
        {Qt::Key_Enter, Qt::KeypadModifier, "\r", 76, 3, Event::Keypad},
        {Qt::Key_5, Qt::KeypadModifier, "5", 87, '5', Event::Keypad},
        {Qt::Key_5, Qt::NoModifier, "5", 23, '5', {}},
        {Qt::Key_Backtab, Qt::ShiftModifier, "", 48, 9, Event::Shift},
        {Qt::Key_BraceLeft, Qt::GroupSwitchModifier, "{", 33, '{', {}},
        {Qt::Key_Egrave, Qt::NoModifier, "\xe8", Event::kNoKey, 0xE8, {}},
    };
    for (const Case& row : cases) {
        // The texts are Latin-1: "\xe8" alone is è, but it would be invalid as UTF-8.
        const QKeyEvent key(QEvent::KeyPress, row.key, row.held, QString::fromLatin1(row.text));
        const Event event = EventFrom(key);
        SCOPED_TRACE(row.key);
        EXPECT_EQ(event.type, Event::Type::KeyDown);
        EXPECT_EQ(event.key, row.code);
        EXPECT_EQ(event.plainText, QString(QChar(row.plain)));
        EXPECT_EQ(event.modifiers, row.modifiers);
    }
    // The text must be "c", not the control character that Qt reports, which would mean Enter.
    EXPECT_EQ(EventFrom(QKeyEvent(QEvent::KeyPress, Qt::Key_C, Qt::ControlModifier, "\x03")).text, "c");
    // The last argument marks an automatic repeat. Qt sends a release between two repeats,
    // although the key stays down, so this one must not count as KeyUp.
    const QKeyEvent betweenRepeats(QEvent::KeyRelease, Qt::Key_A, Qt::NoModifier, "a", true);
    EXPECT_EQ(EventFrom(betweenRepeats).type, Event::Type::None);
}

TEST(EventFrom, TakesTheWheelThatAltTurnsSideways)
{
    // Makes a wheel event with an angle but no pixel distance, so the result depends on angle and
    // modifiers alone. An angle of 120 is one notch of a common wheel.
    const auto lines = [](QPoint angle, Qt::KeyboardModifiers held) {
        return EventFrom(QWheelEvent({}, {}, {}, angle, {}, held, Qt::NoScrollPhase, false)).wheel;
    };
    const QPointF up = lines({0, 120}, Qt::NoModifier);
    EXPECT_GT(up.y(), 0);
    // With Alt held, an angle on either axis counts as vertical, so the result is the same whether
    // or not Qt has swapped the axes. Without Alt, a sideways turn stays sideways.
    EXPECT_EQ(lines({120, 0}, Qt::AltModifier), up);
    EXPECT_EQ(lines({0, 120}, Qt::AltModifier), up);
    EXPECT_EQ(lines({120, 0}, Qt::NoModifier), up.transposed());
}
