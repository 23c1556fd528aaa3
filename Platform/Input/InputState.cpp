#include "Platform/Input/InputState.h"

#include "Platform/Input/InputFilter.h"
#include "Platform/Input/KeyTable.h"
#include "Platform/Input/LiveInput.h"

#include <QCursor>
#include <QGuiApplication>
#include <QWidget>

#include <chrono>
#include <utility>

namespace Platform::InputState {

namespace {

std::function<KeySet()>& TestKeys()
{
    static std::function<KeySet()> keys;
    return keys;
}

// The answer is cached for some milliseconds. Loops over many objects call this all the time, and a request
// to the server takes as long as drawing several objects.
KeySet AskServer(const LiveInput& live)
{
    using Clock = std::chrono::steady_clock;
    constexpr std::chrono::milliseconds kFresh(5);
    static Clock::time_point asked;
    static KeySet keys;
    if (Clock::now() - asked > kFresh) {
        keys = KeyTable::KeysFrom(live.KeysDown(), QGuiApplication::queryKeyboardModifiers());
        asked = Clock::now();
    }
    return keys;
}

/// While a mouse event is handled, the modifier keys are those of its moment. On a busy machine, the user has
/// already released them or pressed others.
KeySet KeysOfMoment()
{
    KeySet keys = HeldKeys();
    if (const Event& event = CurrentEvent(); event.IsMouse()) {
        keys[KeyTable::kShift] = event.modifiers & Event::Shift;
        keys[KeyTable::kAlt] = event.modifiers & Event::Alt;
        keys[KeyTable::kCtrl] = event.modifiers & Event::Ctrl;
    }
    return keys;
}

} // namespace

KeySet HeldKeys()
{
    if (TestKeys())
        return TestKeys()();
    const LiveInput* const live = LiveInput::Instance();
    return live ? AskServer(*live) : InputFilter::Instance().DeliveredKeys();
}

bool KeyIsDown(int keyCode)
{
    const size_t asked = keyCode == KeyTable::kControl ? KeyTable::kCtrl : keyCode;
    const KeySet keys = KeysOfMoment();
    return asked < keys.size() && keys[asked];
}

bool KeyIsStillDown(int keyCode)
{
    const LiveInput* const live = LiveInput::Instance();
    KeySet keys;
    if (TestKeys())
        keys = TestKeys()();
    else if (live)
        keys = KeyTable::KeysFrom(live->KeysDown(), {});
    return size_t(keyCode) < keys.size() && keys[keyCode];
}

Qt::MouseButtons HeldButtons()
{
    const LiveInput* const live = LiveInput::Instance();
    return live ? live->ButtonsDown() : InputFilter::Instance().DeliveredButtons();
}

QPointF MousePoint()
{
    return LiveInput::Instance() ? QPointF(QCursor::pos()) : InputFilter::Instance().DeliveredPoint();
}

const Event& CurrentEvent()
{
    return InputFilter::Instance().Current();
}

quint64 EventCount()
{
    return InputFilter::Instance().Count();
}

const QWidget* PointedWidget()
{
    return InputFilter::Instance().LastMouseReceiver();
}

bool CancelIsWaiting()
{
    const KeySet held = HeldKeys();
    const KeySet waiting = held & ~InputFilter::Instance().DeliveredKeys();
    if (!waiting[KeyTable::kEscape] && !(waiting[KeyTable::kPeriod] && held[KeyTable::kCtrl]))
        return false;
    // The server also reports keys that are typed into other programs.
    const LiveInput* const live = LiveInput::Instance();
    return TestKeys() || !live || live->KeyboardIsOurs();
}

bool InputIsWaiting()
{
    const InputFilter& filter = InputFilter::Instance();
    if (HeldKeys() != filter.DeliveredKeys() || HeldButtons() != filter.DeliveredButtons())
        return true;
    // Ignores movements outside the window. The server rounds positions to whole pixels.
    constexpr double kRounding = 2;
    const QWidget* const receiver = filter.LastMouseReceiver();
    const QPointF point = MousePoint();
    return receiver && receiver->window()->frameGeometry().contains(point.toPoint()) &&
           (point - filter.DeliveredPoint()).manhattanLength() > kRounding;
}

void SetLiveKeys(std::function<KeySet()> keys)
{
    TestKeys() = std::move(keys);
}

} // namespace Platform::InputState
