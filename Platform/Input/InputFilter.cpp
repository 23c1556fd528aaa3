#include "Platform/Input/InputFilter.h"

#include "Platform/Clock.h"
#include "Platform/Input/KeyTable.h"
#include "Platform/Input/QuickPress.h"

#include <QApplication>
#include <QEnterEvent>
#include <QKeyEvent>
#include <QMouseEvent>
#include <QTabletEvent>
#include <QWheelEvent>
#include <QWidget>

#include <chrono>

namespace Platform {

namespace {

bool IsInput(QEvent::Type type)
{
    switch (type) {
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonDblClick:
    case QEvent::MouseButtonRelease:
    case QEvent::MouseMove:
    case QEvent::Wheel:
    case QEvent::ShortcutOverride:
    case QEvent::KeyPress:
    case QEvent::KeyRelease:
    case QEvent::TabletPress:
    case QEvent::TabletMove:
    case QEvent::TabletRelease:
        return true;
    default:
        return false;
    }
}

// The time of the user's action, not of its delivery, so that two clicks that waited in the event queue are
// still apart. Local display servers use the steady clock for the timestamps of events.
double TimeOf(const QInputEvent& event)
{
    using std::chrono::milliseconds;
    const auto steady = std::chrono::steady_clock::now().time_since_epoch();
    const quint32 now = static_cast<quint32>(std::chrono::duration_cast<milliseconds>(steady).count());
    const quint32 late = now - static_cast<quint32>(event.timestamp());
    constexpr quint32 kLongestWait = 10000;
    return event.timestamp() != 0 && late < kLongestWait ? Time() - late / 1000.0 : Time();
}

Event::Type ByButton(Qt::MouseButton button, Event::Type left, Event::Type right, Event::Type other)
{
    return button == Qt::LeftButton ? left : button == Qt::RightButton ? right : other;
}

Event::Type TypeOf(const QMouseEvent& event)
{
    using Type = Event::Type;
    switch (event.type()) {
    case QEvent::MouseButtonRelease:
        return ByButton(event.button(), Type::LeftMouseUp, Type::RightMouseUp, Type::OtherMouseUp);
    case QEvent::MouseMove:
        if (!event.buttons())
            return Type::MouseMoved;
        if (event.buttons() & Qt::LeftButton)
            return Type::LeftMouseDragged;
        return event.buttons() & Qt::RightButton ? Type::RightMouseDragged : Type::OtherMouseDragged;
    default:
        return ByButton(event.button(), Type::LeftMouseDown, Type::RightMouseDown, Type::OtherMouseDown);
    }
}

bool IsArrow(int key)
{
    return key >= Qt::Key_Left && key <= Qt::Key_Down;
}

void FillKey(Event& record, const QKeyEvent& event)
{
    const bool down = event.type() != QEvent::KeyRelease;
    if (event.isAutoRepeat() && !down)
        return;
    record.key = KeyTable::KeyCode(event);
    if (KeyTable::IsModifierKey(event.key())) {
        record.type = Event::Type::ModifiersChanged;
        const Event::Modifiers changed = KeyTable::ModifierOf(event.key());
        record.modifiers = down ? record.modifiers | changed : record.modifiers & ~changed;
        return;
    }
    record.type = down ? Event::Type::KeyDown : Event::Type::KeyUp;
    record.modifiers.setFlag(Event::Keypad, (event.modifiers() & Qt::KeypadModifier) || IsArrow(event.key()));
    record.repeat = event.isAutoRepeat();
    record.plainText = KeyTable::PlainText(event);
    // With Ctrl held, text() is a control character, which could be mistaken for Enter or Escape.
    const bool isPrintable = !event.text().isEmpty() && event.text().at(0).isPrint();
    record.text = isPrintable ? event.text() : record.plainText;
}

QPointF WheelLines(const QWheelEvent& event)
{
    constexpr double kOneNotch = 120;
    QPointF turn = QPointF(event.angleDelta()) * QApplication::wheelScrollLines() / kOneNotch;
    // With Alt held, Qt reports vertical scrolling as horizontal.
    if (event.modifiers() & Qt::AltModifier && turn.y() == 0)
        turn = turn.transposed();
    return turn;
}

// A display server sends a window its first keys shortly before it reports that the window is active. A field
// that gets the focus in between would not select its text, and typed digits would be inserted before the old
// number.
void ActivateWindowOfKey(const QWidget& receiver, const QEvent& event)
{
    const bool isKey = event.type() == QEvent::ShortcutOverride || event.type() == QEvent::KeyPress;
    if (isKey && event.spontaneous() && !receiver.isActiveWindow() && !QApplication::activePopupWidget())
        QApplication::setActiveWindow(receiver.window());
}

} // namespace

InputFilter& InputFilter::Instance()
{
    static InputFilter* const filter = new InputFilter;
    return *filter;
}

void InputFilter::RemoveMonitor(const std::shared_ptr<EventMonitor::Record>& monitor)
{
    monitor->active = false;
    std::erase(mMonitors, monitor);
}

bool InputFilter::eventFilter(QObject* watched, QEvent* event)
{
    // The program gets no key releases while another program has the keyboard focus.
    if (event->type() == QEvent::ApplicationStateChange && qApp->applicationState() != Qt::ApplicationActive)
        mKeys.reset();
    if (!watched->isWidgetType())
        return false;
    QWidget& receiver = *static_cast<QWidget*>(watched);
    if (event->type() == QEvent::ContextMenu)
        return mTaker && mTaker(receiver, *event, {});
    if (!IsInput(event->type()) || IsPassedUp(receiver, *static_cast<QInputEvent*>(event)))
        return false;

    ActivateWindowOfKey(receiver, *event);
    Note(receiver, *static_cast<QInputEvent*>(event));
    const bool kept = Keeps(receiver, *event);
    if (kept)
        event->accept(); // otherwise Qt would offer it to the parent widgets
    return kept;
}

// Whether this is an event that a child widget ignored, and that Qt therefore offers to its parent.
bool InputFilter::IsPassedUp(QWidget& receiver, const QInputEvent& event)
{
    Sameness same{event.type(), event.timestamp(), 0, {}};
    if (const auto* key = dynamic_cast<const QKeyEvent*>(&event)) {
        same.detail = key->key();
    } else if (const auto* pointer = dynamic_cast<const QSinglePointEvent*>(&event)) {
        same.detail = pointer->button();
        same.point = pointer->globalPosition();
    }
    // Two wheel steps in the same millisecond look identical, but go to the same widget.
    const bool isNextNotch = event.type() == QEvent::Wheel && &receiver == mLastReceiver;
    const bool passedUp =
        same == mLast && !isNextNotch && mLastReceiver && receiver.isAncestorOf(mLastReceiver);
    mLast = same;
    mLastReceiver = &receiver;
    return passedUp;
}

void InputFilter::Note(QWidget& receiver, const QInputEvent& event)
{
    ++mCount;
    if (const auto* key = dynamic_cast<const QKeyEvent*>(&event)) {
        if (!key->isAutoRepeat())
            NoteKey(*key, event.type() != QEvent::KeyRelease);
    } else if (const auto* tablet = dynamic_cast<const QTabletEvent*>(&event)) {
        using Capability = QInputDevice::Capability;
        const QPointingDevice* const device = tablet->pointingDevice();
        const bool isEraser = tablet->pointerType() == QPointingDevice::PointerType::Eraser;
        mStylus = {device, device->hasCapability(Capability::Pressure) ? tablet->pressure() : 1,
                   device->hasCapability(Capability::XTilt) && device->hasCapability(Capability::YTilt),
                   QPointF(tablet->xTilt(), tablet->yTilt()),
                   isEraser ? Event::Pointer::Eraser : Event::Pointer::Pen};
    } else if (const auto* mouse = dynamic_cast<const QMouseEvent*>(&event)) {
        mButtons = mouse->buttons();
        mPoint = mouse->globalPosition();
        mMouseReceiver = &receiver;
        if (event.type() == QEvent::MouseButtonPress || event.type() == QEvent::MouseButtonDblClick)
            CountClick(event);
    }
    mCurrent = Record(event);
}

void InputFilter::NoteKey(const QKeyEvent& event, bool down)
{
    const quint16 keyCode = KeyTable::KeyCode(event);
    if (!down)
        mReleased = {event.key(), event.timestamp(), InputState::KeyIsStillDown(keyCode)};
    if (keyCode < mKeys.size())
        mKeys[keyCode] = down || mReleased.isHeldOn;
    if (keyCode == KeyTable::kShift)
        (down ? mShift.pressed : mShift.released) = TimeOf(event);
}

/// Users release Shift and the mouse button together, but Shift is often slightly ahead. A short tap on Shift
/// has a meaning of its own, and Shift that was already up at the press belongs to the click before.
bool InputFilter::ShiftWasHeldUntil(double release) const
{
    constexpr double kTogether = 0.1;
    return mShift.released > mClickTime && release - mShift.released < kTogether &&
           mShift.released - mShift.pressed > kLongestKeyTap;
}

// For a held key, a display server sends a release and a press with the same timestamp. Qt only recognizes
// them as a repeat if both have already arrived.
bool InputFilter::IsOfLastRelease(const QKeyEvent& event) const
{
    return event.timestamp() != 0 && event.timestamp() == mReleased.time && event.key() == mReleased.key;
}

// Counts beyond two: Qt only reports single and double clicks.
void InputFilter::CountClick(const QEvent& event)
{
    const auto& mouse = static_cast<const QMouseEvent&>(event);
    const double time = TimeOf(mouse);
    const bool goesOn =
        mClickCount > 1 && mouse.button() == mClickButton &&
        time - mClickTime < QApplication::doubleClickInterval() / 1000.0 &&
        (mouse.globalPosition() - mClickPoint).manhattanLength() < QApplication::startDragDistance();
    if (event.type() == QEvent::MouseButtonDblClick)
        mClickCount = std::max(mClickCount, 1) + 1;
    else
        mClickCount = goesOn ? mClickCount + 1 : 1;
    mClickTime = time;
    mClickPoint = mouse.globalPosition();
    mClickButton = mouse.button();
}

bool InputFilter::Keeps(QWidget& receiver, QEvent& event)
{
    const Event record = mCurrent;
    if (mTaker && mTaker(receiver, event, record))
        return true;
    if (event.type() == QEvent::KeyPress) {
        const int key = static_cast<const QKeyEvent&>(event).key();
        if (std::exchange(mAskedKey, 0) == key)
            return mAskedKeyIsKept;
    }
    const bool kept = AskMonitors(record);
    if (event.type() == QEvent::ShortcutOverride) {
        mAskedKey = static_cast<const QKeyEvent&>(event).key();
        mAskedKeyIsKept = kept;
    }
    return kept;
}

bool InputFilter::AskMonitors(const Event& record)
{
    const auto monitors = mMonitors; // a copy, since handlers add and remove monitors
    for (const auto& monitor : monitors) {
        if (monitor->active && monitor->mask & MaskOf(record.type) && monitor->handler(record))
            return true;
    }
    return false;
}

Event InputFilter::Record(const QEvent& event) const
{
    Event record;
    record.devicePoint = mPoint;
    if (event.type() == QEvent::Enter || event.type() == QEvent::Leave) {
        record.type = event.type() == QEvent::Enter ? Event::Type::MouseEntered : Event::Type::MouseExited;
        record.time = Time();
        record.modifiers = KeyTable::ModifiersFrom(QGuiApplication::keyboardModifiers());
        return record;
    }
    if (!IsInput(event.type()))
        return record;

    const auto& input = static_cast<const QInputEvent&>(event);
    record.time = TimeOf(input);
    record.modifiers = KeyTable::ModifiersFrom(input.modifiers());
    if (const auto* key = dynamic_cast<const QKeyEvent*>(&event)) {
        FillKey(record, *key);
        if (!IsOfLastRelease(*key))
            return record;
        record.repeat |= record.type == Event::Type::KeyDown;
        if (record.type == Event::Type::KeyUp && mReleased.isHeldOn)
            record.type = Event::Type::None;
        return record;
    }

    const auto& pointer = static_cast<const QSinglePointEvent&>(event);
    record.modifiers = record.PointerModifiers();
    record.devicePoint = pointer.globalPosition();
    record.button = pointer.button();
    if (pointer.pointingDevice() == mStylus.device) {
        record.pressure = mStylus.pressure;
        record.tellsTilt = mStylus.tellsTilt;
        record.tilt = mStylus.tilt;
        record.pointer = mStylus.pointer;
    }
    if (const auto* wheel = dynamic_cast<const QWheelEvent*>(&event)) {
        record.type = Event::Type::ScrollWheel;
        record.wheel = WheelLines(*wheel);
    } else if (const auto* mouse = dynamic_cast<const QMouseEvent*>(&event)) {
        record.type = TypeOf(*mouse);
        record.clickCount = event.type() == QEvent::MouseMove ? 0 : mClickCount;
        if (record.type == Event::Type::LeftMouseUp && ShiftWasHeldUntil(record.time))
            record.modifiers |= Event::Shift;
    } else {
        record.type = Event::Type::TabletPoint;
    }
    return record;
}

Event EventFrom(const QEvent& event)
{
    return InputFilter::Instance().Record(event);
}

EventMonitor::EventMonitor(EventMask mask, Handler handler)
    : mRecord(std::make_shared<Record>(Record{mask, std::move(handler)}))
{
    InputFilter::Instance().AddMonitor(mRecord);
}

EventMonitor::~EventMonitor()
{
    InputFilter::Instance().RemoveMonitor(mRecord);
}

static void InstallInputFilter()
{
    qApp->installEventFilter(&InputFilter::Instance());
}
Q_COREAPP_STARTUP_FUNCTION(InstallInputFilter)

} // namespace Platform
