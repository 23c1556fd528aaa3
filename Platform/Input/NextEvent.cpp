/*
 * Lets a tool wait for input in a loop of its own while the rest of the program keeps running.
 * Next first searches the held events, then runs a nested event loop in which the input filter
 * passes each event to Take. Take lets an event through, swallows it or holds a copy, and a held
 * copy ends the loop. Events held behind the wanted one stay in order in mHeld until the next wait
 * or a queued DeliverHeld hands them out. Loop levels tell whether an event arrives in the waiting
 * loop or in that of a dialog opened above it.
 */
#include "Platform/Input/NextEvent.h"

#include "Platform/Clock.h"
#include "Platform/Input/InputFilter.h"

#include <QCoreApplication>
#include <QEventLoop>
#include <QKeyEvent>
#include <QScopedValueRollback>
#include <QThread>
#include <QTimer>
#include <QWidget>

#include <deque>

// Sends a ShortcutOverride, then tries the shortcuts. Exported by Qt for tests.
extern Q_GUI_EXPORT bool qt_sendShortcutOverrideEvent(QObject* receiver, ulong timestamp, int key,
                                                      Qt::KeyboardModifiers modifiers, const QString& text,
                                                      bool repeat, ushort count);

namespace Platform {

namespace {

bool gKeepsEveryMovement = false;

int LoopLevel()
{
    return QThread::currentThread()->loopLevel();
}

/// What a call of NextEvent waits for.
struct Wish
{
    EventMask mask;
    const QWidget* only;

    bool IsFor(const QWidget* receiver) const { return !only || receiver == only; }
};

/// Qt delivers all pending events at once. The first event that the tool wants ends the wait. Those after it
/// are held for the tool's next call of NextEvent or, if the tool has finished, for the widgets that they
/// were meant for.
class EventTaker
{
public:
    static EventTaker& Instance()
    {
        // Never deleted, because the input filter keeps a lambda that refers to this object.
        static EventTaker* const taker = new EventTaker;
        return *taker;
    }

    std::optional<Event> Next(Wish wish, QDeadlineTimer deadline);
    void Return();
    bool HasReturned() const { return !mHeld.empty() && mHeld.front().isReturned; }

private:
    struct Held
    {
        QPointer<QWidget> receiver;
        std::unique_ptr<QEvent> event;
        Event record;
        // Set by Return. While such an event is at the front of mHeld, nobody has received it
        // again.
        bool isReturned = false;
    };
    struct Wait
    {
        Wish wish;
        // The level that the thread has while the loop runs. At another level, events belong to
        // somebody else's loop.
        int level;
        QEventLoop loop{};
    };

    EventTaker();
    bool Take(QWidget& receiver, const QEvent& event, const Event& record);
    bool Wants(const QEvent& event, const Event& record) const;
    void Hold(QWidget& receiver, const QEvent& event, const Event& record);
    std::optional<Event> TakeHeld(Wish wish);
    Held PopHeld();
    void DeliverHeld();
    void DeliverHeldLater();
    void Deliver(const Held& held);
    Event LastEvent(EventMask mask);

    std::deque<Held> mHeld;
    Held mTaken; ///< by the last call of Next
    Wait* mWait = nullptr;
    // The loop level at which DeliverHeld is working, or -1. It keeps DeliverHeld from running
    // inside itself at the same level, while a dialog's loop, one level deeper, may continue the
    // work.
    int mDeliveringLevel = -1;
    // The event that Deliver is sending at the moment. Take recognizes it by address.
    const QEvent* mDelivered = nullptr;
    bool mEscapeWasLast = false;
};

EventTaker::EventTaker()
{
    InputFilter::Instance().SetTaker([this](QWidget& receiver, const QEvent& event, const Event& record) {
        return Take(receiver, event, record);
    });
}

std::optional<Event> EventTaker::Next(Wish wish, QDeadlineTimer deadline)
{
    // Forgets the previous event, so that Return does nothing after a wait that ended without one.
    mTaken = {};
    if (const auto held = TakeHeld(wish))
        return held;

    // Running the loop raises the level by one. If the tool is called at level 1, its events
    // arrive at level 2.
    Wait wait(wish, LoopLevel() + 1);
    QTimer timer;
    timer.setSingleShot(true);
    timer.setTimerType(Qt::PreciseTimer);
    QObject::connect(&timer, &QTimer::timeout, &wait.loop, &QEventLoop::quit);
    if (!deadline.isForever())
        timer.start(static_cast<int>(deadline.remainingTime()));
    {
        // Restores the outer wait afterwards, in case this one was started by a handler inside
        // another tool's loop.
        const QScopedValueRollback waiting(mWait, &wait);
        wait.loop.exec();
    }
    // The front event is the wanted one, since Take holds unwanted events only behind others. What
    // remains is delivered once control is back in an event loop, unless a tool waits there again
    // and takes it first.
    if (!mHeld.empty()) {
        mTaken = PopHeld();
        DeliverHeldLater();
        return mTaken.record;
    }
    // The loop ended without an event. If the deadline has not passed, the loop was made to quit,
    // so the tool gets an event that lets it finish.
    return deadline.isForever() || !deadline.hasExpired() ? std::optional(LastEvent(wish.mask))
                                                          : std::nullopt;
}

// Returns true to keep the event from its widget. An event that was held before must pass when it
// is delivered, or it would be held again without end.
bool EventTaker::Take(QWidget& receiver, const QEvent& event, const Event& record)
{
    if (&event == mDelivered)
        return false;
    // A dialog or menu that opened in the meantime runs its own event loop.
    if (!mWait || mWait->level != LoopLevel()) {
        // Older events go first, so that the widgets see everything in the order in which it
        // happened.
        DeliverHeld();
        return false;
    }
    const bool wanted = mWait->wish.IsFor(&receiver) && Wants(event, record);
    // With nothing held, an unwanted event goes straight to its widget. Otherwise it has to queue
    // behind the held ones, except for tablet points.
    if (!wanted && (mHeld.empty() || record.type == Event::Type::TabletPoint))
        return false;
    // Blocks shortcuts. The key press itself follows.
    if (event.type() != QEvent::ShortcutOverride && (record.type != Event::Type::None || !wanted)) {
        Hold(receiver, event, record);
        mWait->loop.quit();
    }
    return true;
}

bool EventTaker::Wants(const QEvent& event, const Event& record) const
{
    // Events without a type of their own share the fate of a related one: the context menu goes
    // with the right button's press, other events with the release of a key.
    if (event.type() == QEvent::ContextMenu)
        return mWait->wish.mask & MaskOf(Event::Type::RightMouseDown);
    if (record.type == Event::Type::None)
        return mWait->wish.mask & MaskOf(Event::Type::KeyUp);
    return mWait->wish.mask & MaskOf(record.type);
}

void EventTaker::Hold(QWidget& receiver, const QEvent& event, const Event& record)
{
    const bool isMovement = event.type() == QEvent::MouseMove;
    // A movement replaces the one held just before it if type, widget and modifiers agree. Of
    // three drags in a row only the last remains, but a press between them keeps both sides apart.
    if (isMovement && !gKeepsEveryMovement && !mHeld.empty() && mHeld.back().record.type == record.type &&
        mHeld.back().receiver == &receiver && mHeld.back().record.modifiers == record.modifiers)
        mHeld.pop_back();
    // Holds a clone, since the original belongs to the sender and may be gone once the filter
    // returns.
    mHeld.push_back({&receiver, std::unique_ptr<QEvent>(event.clone()), record});
}

std::optional<Event> EventTaker::TakeHeld(Wish wish)
{
    // Unwanted events before the first match go to their widgets now, which keeps the order. Those
    // after it stay held.
    while (!mHeld.empty()) {
        Held held = PopHeld();
        if (wish.IsFor(held.receiver) && wish.mask & MaskOf(held.record.type)) {
            mTaken = std::move(held);
            return mTaken.record;
        }
        Deliver(held);
    }
    return std::nullopt;
}

void EventTaker::Return()
{
    if (!mTaken.event)
        return; // the program is about to quit
    // The exchange empties mTaken, so a second call can't put the same event back twice.
    mTaken.isReturned = true;
    mHeld.push_front(std::exchange(mTaken, {}));
    DeliverHeldLater();
}

EventTaker::Held EventTaker::PopHeld()
{
    Held held = std::move(mHeld.front());
    mHeld.pop_front();
    return held;
}

void EventTaker::DeliverHeldLater()
{
    if (!mHeld.empty())
        QMetaObject::invokeMethod(
            qApp, [this] { DeliverHeld(); }, Qt::QueuedConnection);
}

void EventTaker::DeliverHeld()
{
    const int level = LoopLevel();
    // A tool that waits at this level takes the held events itself.
    if (mDeliveringLevel == level || (mWait && mWait->level == level))
        return;
    const QScopedValueRollback delivering(mDeliveringLevel, level);
    while (!mHeld.empty()) {
        const Held held = PopHeld();
        DeliverHeldLater(); // the handler may open a dialog that needs the remaining events
        Deliver(held);
    }
}

void EventTaker::Deliver(const Held& held)
{
    if (!held.receiver)
        return;
    // The override was not held with the key press, so shortcuts get their chance only now. If one
    // uses the press, the widget must not get it too.
    if (held.event->type() == QEvent::KeyPress) {
        const auto& key = static_cast<const QKeyEvent&>(*held.event);
        if (qt_sendShortcutOverrideEvent(held.receiver, key.timestamp(), key.key(), key.modifiers(),
                                         key.text(), key.isAutoRepeat(), key.count()))
            return;
    }
    const QScopedValueRollback delivered(mDelivered, static_cast<const QEvent*>(held.event.get()));
    // Checked again, since trying the shortcuts may have destroyed the widget.
    if (held.receiver)
        QCoreApplication::sendEvent(held.receiver, held.event.get());
}

// The event that NextEvent returns when the program is about to quit and event loops end at once. Without it,
// a tool that loops until it is done would never finish.
Event EventTaker::LastEvent(EventMask mask)
{
    Event event;
    event.time = Time();
    event.devicePoint = InputState::MousePoint();
    // Alternates for tools that listen to keys: first Escape, then a button release, then Escape
    // again. A loop that ignores one of them ends with the other. Without KeyDown in the mask it
    // is a release each time.
    mEscapeWasLast = !mEscapeWasLast && mask & MaskOf(Event::Type::KeyDown);
    if (mEscapeWasLast) {
        event.type = Event::Type::KeyDown;
        event.key = 53;
        event.text = event.plainText = QChar(27);
    } else {
        event.type = Event::Type::LeftMouseUp;
        event.button = Qt::LeftButton;
    }
    return event;
}

} // namespace

std::optional<Event> NextEvent(EventMask mask, QDeadlineTimer deadline, const QWidget* only)
{
    return EventTaker::Instance().Next({mask, only}, deadline);
}

void ReturnEvent()
{
    EventTaker::Instance().Return();
}

bool HasReturnedEvent()
{
    return EventTaker::Instance().HasReturned();
}

EveryMovement::EveryMovement()
    : mQtMerges(QCoreApplication::testAttribute(Qt::AA_CompressHighFrequencyEvents))
{
    gKeepsEveryMovement = true;
    QCoreApplication::setAttribute(Qt::AA_CompressHighFrequencyEvents, false);
}

EveryMovement::~EveryMovement()
{
    gKeepsEveryMovement = false;
    QCoreApplication::setAttribute(Qt::AA_CompressHighFrequencyEvents, mQtMerges);
}

} // namespace Platform
