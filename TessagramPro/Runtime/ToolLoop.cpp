/*
 * Runs the event loop of a tool step by step. Each NewTGMouse variant takes at most one new event,
 * updates the button, keys and view, and returns the snapped point; MouseDown then tells whether
 * the phase goes on. Events come in through TakeEvent, which turns the end of the entry or the
 * loss of the window into Escape, and HandleEvent sorts them. The flags that end a phase stay set
 * until MouseDown reports and clears them, so a tool must call the two in turn.
 */
#include "TessagramPro/Runtime/ToolLoop.h"

#include "Platform/Clock.h"
#include "Platform/Input/Cursor.h"
#include "Platform/Input/InputState.h"
#include "Platform/Input/NextEvent.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ToolModeRec.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "Tessagramdb/Commands/TGKeyCommand.h"
#include "Tessagramdb/Commands/TGShortcut.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/External/TGToolWindow.h"
#include "Tessagramdb/Snap/SnapKeys.h"

namespace {

using Platform::MaskOf;
using Type = Platform::Event::Type;

constexpr int kTick = 17;       // milliseconds
constexpr int kLookAround = 40; // milliseconds between checks for changes that send no event

/// The right button is included so that no menu opens. The middle button is left to the window, which
/// scrolls.
constexpr Platform::EventMask kToolEvents =
    Platform::kKeyEvents | MaskOf(Type::LeftMouseDown, Type::LeftMouseUp, Type::MouseMoved,
                                  Type::LeftMouseDragged, Type::RightMouseDown, Type::RightMouseUp,
                                  Type::RightMouseDragged, Type::ScrollWheel);

/// A busy program receives a press late. The time of the event keeps the click from seeming shorter than it
/// was.
double TimeOfPressOrNow()
{
    const bool isPressed = Platform::InputState::CurrentEvent().type == Type::LeftMouseDown;
    return isPressed || Platform::HasReturnedEvent() ? PressTime() : Platform::Time();
}

} // namespace

// The database must not be null here. If the button is already up, mClicked is still false, so the
// first phase lasts until the next click. mBeganInEntry is remembered because a loop started
// outside an entry must not end merely because AppInTool is false.
ToolLoop::ToolLoop(TGPtr<TGDB> db)
    : mDB(db), mBeganInEntry(AppInTool()), mMouseUp(!(Platform::InputState::HeldButtons() & Qt::LeftButton)),
      mModifiers(Platform::InputState::CurrentEvent().PointerModifiers()),
      mLastEventTime(TimeOfPressOrNow()), mPointer{.type = Type::MouseMoved,
                                                   .devicePoint = Platform::InputState::MousePoint()},
      mUnsnappedPt(db->UnsnappedPt()), mLastPt(db->SnappedPt()), mViewRect(db->ViewRect())
{
}

ToolLoop::~ToolLoop()
{
    // A click can end the loop while releases are still kept. Without this, the snap code would
    // never hear that those keys were released.
    ReleaseKeptKeys();
}

// The next point

void ToolLoop::NewTGMouse(TGPoint& point, ToolLoopZoomChoice zoom)
{
    NextPoint(point, kWaitForEvent, zoom);
}

void ToolLoop::NewTGMouseQuick(TGPoint& point, ToolLoopZoomChoice zoom)
{
    NextPoint(point, kWaitOneTick, zoom);
}

void ToolLoop::NewTGMouseS(bool& shift, TGPoint& point, ToolLoopZoomChoice zoom)
{
    NewTGMouse(point, zoom);
    shift = mModifiers & Event::Shift;
}

void ToolLoop::NewTGMouseONoToggle(bool& option, TGPoint& point, ToolLoopZoomChoice zoom)
{
    NewTGMouse(point, zoom);
    option = mModifiers & Event::Alt;
}

void ToolLoop::NewTGMouseOSNoToggle(bool& option, bool& shift, TGPoint& point, ToolLoopZoomChoice zoom)
{
    NewTGMouseONoToggle(option, point, zoom);
    shift = mModifiers & Event::Shift;
}

void ToolLoop::NewTGMouseO(bool& toggle, TGPoint& point, ToolLoopZoomChoice zoom)
{
    // The old state must be read first, since the call overwrites mOptionWasHeld. Only the change
    // from up to down flips the toggle: starting with false, pressing Alt gives true, holding it
    // changes nothing, and a second press gives false.
    const bool wasHeld = mOptionWasHeld;
    NewTGMouseONoToggle(mOptionWasHeld, point, zoom);
    const bool callsZoomer = mMouseUp && mModifiers & Event::Ctrl;
    if (mOptionWasHeld && !wasHeld && !callsZoomer) {
        toggle = !toggle;
        PlayOptionToggleSound();
    }
}

void ToolLoop::NewTGMouseOS(bool& toggle, bool& shift, TGPoint& point, ToolLoopZoomChoice zoom)
{
    NewTGMouseO(toggle, point, zoom);
    shift = mModifiers & Event::Shift;
}

void ToolLoop::PlayOptionToggleSound() const
{
    PlayTapSnd();
}

void ToolLoop::NextPoint(TGPoint& point, EventGetSpeed speed, ToolLoopZoomChoice zoom)
{
    // A typed point needs no event. Setting mClicked makes the next MouseDown end the phase, just
    // as a real click would.
    if (std::exchange(mClickIsTyped, false)) {
        mClicked = true;
        point = mLastPt;
        return;
    }
    // The click has been returned with its snap keys still counted as held. Their releases take
    // effect now, and the pointer is snapped again without them.
    if (mMouseUp && !mKeptReleases.empty()) {
        ReleaseKeptKeys();
        UpdateMouse();
    }
    if (zoom == kZoomKeys)
        HandleZoom();
    // A turn of the wheel is offered to the tool for one step only; if unused, it is dropped here.
    mWheel.reset();
    // The hand is shown only during the wait. The tool's cursor is put back before the event is
    // handled.
    const std::optional toolsCursor =
        PanKeyIsHeld() ? std::optional(Platform::CurrentCursor()) : std::nullopt;
    if (toolsCursor)
        Platform::SetCursor(mIsPanning ? Qt::ClosedHandCursor : Qt::OpenHandCursor);
    const auto event = WaitForEvent(speed);
    if (toolsCursor)
        Platform::SetCursor(*toolsCursor);
    const size_t keptReleases = mKeptReleases.size();
    if (event)
        HandleEvent(*event);
    if (mKeptReleases.size() > keptReleases)
        return; // nothing has happened yet, so the tool keeps its point
    // An event may have moved the view without snapping again. The same place on the screen is
    // then another point of the drawing.
    if (mDB && mDB->ViewRect() != mViewRect)
        UpdateMouse();
    point = mLastPt;
}

std::optional<ToolLoop::Event> ToolLoop::WaitForEvent(EventGetSpeed speed)
{
    // A one-tick wait never reaches the loop below, so typing in the edit bar is noticed here.
    if (speed == kWaitOneTick && !EntryIsOver() && TGToolWindow::Of(mDB)->isTyping())
        mTabTyped = true;
    if (speed != kWaitForEvent || mEscaped)
        return TakeEvent(kToolEvents, speed == kDontWait ? 0 : kTick);
    // The view has already changed, so the tool must get its new point at once; an event is taken
    // only if one is waiting.
    if (mDB && mDB->ViewRect() != mViewRect && !PointerIsDraggedOutside())
        return TakeEvent(kToolEvents, 0);
    for (;;) {
        if (const auto event = TakeEvent(kToolEvents, kLookAround))
            return event;
        // mEscaped must be tested first: TakeEvent sets it when the window is gone, and mDB must
        // not be used then. Returning nothing still gives the tool a turn, for example to scroll
        // while the pointer is dragged outside.
        if (mEscaped || mDB->ViewRect() != mViewRect || PointerIsDraggedOutside())
            return {};
        if (!mTabTyped && TGToolWindow::Of(mDB)->isTyping()) {
            mTabTyped = true;
            return {};
        }
    }
}

std::optional<ToolLoop::Event> ToolLoop::TakeEvent(Platform::EventMask mask, int milliseconds)
{
    std::optional<Event> event;
    if (!EntryIsOver())
        event = Platform::NextEvent(mask, QDeadlineTimer(milliseconds), &TGToolWindow::Of(mDB)->toolCanvas());
    // Tested again because a menu or the palette may have ended the entry during the wait. An
    // event that arrived with that end is discarded.
    if (!EntryIsOver())
        return event;
    HandleCharPress(kEscapeCharacter);
    return {};
}

bool ToolLoop::EntryIsOver() const
{
    return !TGToolWindow::Of(mDB) || (mBeganInEntry && !AppInTool());
}

bool ToolLoop::PointerIsDraggedOutside() const
{
    return !mMouseUp && mDB && !mDB->ViewRect().Contains(MouseLocation());
}

void ToolLoop::HandleEvent(const Event& event)
{
    mLastEventTime = event.time;
    mModifiers = event.PointerModifiers();
    BaseToolModeRec::NoteShiftKey(event);
    if (FollowPan(event))
        return FollowPointer(event);
    FollowPress(event);
    // Once the press is too long or too far for a click, or another key goes down, the kept
    // releases are due. They go first, so that the snap code sees the keys in their real order.
    if (!IsClick() || (event.type == Type::KeyDown && !event.repeat))
        ReleaseKeptKeys();
    switch (event.type) {
    case Type::LeftMouseDown:
        mMouseUp = mReleaseIsStale = false;
        mShiftAtPress = mModifiers & Event::Shift;
        return FollowPointer(event);
    case Type::MouseMoved:
        if (mMouseUp)
            return FollowPointer(event);
        [[fallthrough]]; // the button was released over a dialog, or while another program had the pointer
    case Type::LeftMouseUp:
        // In a click, Shift counts as held if it was down at the press, even if it was let go just
        // before the button.
        mModifiers.setFlag(Event::Shift, mModifiers & Event::Shift || (mShiftAtPress && IsClick()));
        mMouseUp = true;
        // A stale release does not end the phase, but it uses up the flag, so the next release
        // counts again.
        mClicked |= !std::exchange(mReleaseIsStale, false);
        return FollowPointer(event);
    case Type::KeyUp:
        if (!mMouseUp && IsClick()) {
            mKeptReleases.push_back(event);
            return;
        }
        [[fallthrough]];
    case Type::KeyDown:
    case Type::ModifiersChanged:
        // Only a key press that CheckEventForSnap does not take is treated as typed. The pointer
        // is snapped again in either case, since the snapping may have changed.
        if (!CheckEventForSnap(event) && event.type == Type::KeyDown)
            HandleKeyDown(event);
        return UpdateMouse();
    case Type::ScrollWheel:
        return HandleWheel(event);
    default:
        return FollowPointer(event);
    }
}

void ToolLoop::HandleWheel(const Event& event)
{
    // mWheel holds just the latest turn, while mScrollAmount adds up over several events.
    mWheel = event;
    mScrollAmount += event.wheel.y();
}

// The pointer

void ToolLoop::FollowPointer(const Event& event)
{
    mPointer = event;
    UpdateMouse();
    GetTabletInfo(event);
}

TGPoint ToolLoop::MouseLocation() const
{
    return mDB->CanvasPtFromEvent(mPointer);
}

void ToolLoop::UpdateMouse()
{
    TGToolWindow* const window = TGToolWindow::Of(mDB);
    if (!window)
        return;
    mUnsnappedPt = MouseLocation();
    mLastPt = window->snapPointer(mPointer);
    mViewRect = mDB->ViewRect();
}

void ToolLoop::GetTGMouse(TGPoint& point)
{
    // Only the position is refreshed; the other fields of the last pointer event are kept for
    // snapping.
    mPointer.devicePoint = Platform::InputState::MousePoint();
    UpdateMouse();
    point = mLastPt;
}

// The end of a phase

bool ToolLoop::MouseDown()
{
    if (!mClicked && !mTabForEdit && !mEnterTyped && !mEscaped)
        return true;
    // mEscaped is not cleared, so every later phase ends at once, too. A pending key is dropped
    // and cannot act in the next phase.
    mClicked = mTabTyped = mTabForEdit = mEnterTyped = false;
    mTyped.reset();
    return false;
}

bool ToolLoop::MouseDown(double& time)
{
    if (MouseDown())
        return true;
    time = mLastEventTime;
    return false;
}

bool ToolLoop::MouseDown(bool& enter)
{
    // Must be read before MouseDown clears mEnterTyped. While the phase continues, `enter` is left
    // as it was.
    const bool byKey = mEnterTyped || mEscaped;
    if (MouseDown())
        return true;
    enter = byKey;
    return false;
}

bool ToolLoop::MouseClicked()
{
    if (const auto press = TakeEvent(MaskOf(Type::LeftMouseDown), kTick))
        HandleEvent(*press);
    return !mMouseUp;
}

bool ToolLoop::MouseReleased(double& time)
{
    if (const auto release = TakeEvent(MaskOf(Type::LeftMouseUp), kTick)) {
        HandleEvent(*release);
        time = mLastEventTime;
    }
    // mClicked is only read here, so a following MouseDown still ends the phase. Without a
    // release, `time` is unchanged.
    return mClicked || mEscaped;
}

bool ToolLoop::MouseDownAvailable()
{
    const auto event = TakeEvent(MaskOf(Type::LeftMouseDown) | Platform::kKeyEvents, kTick);
    if (event)
        HandleEvent(*event);
    return event || mEscaped;
}

void ToolLoop::UseAvailableMouseDown()
{
    // Unlike in MouseDownAvailable, the event is thrown away without HandleEvent, so the state of
    // the button and keys does not change.
    TakeEvent(MaskOf(Type::LeftMouseDown) | Platform::kKeyEvents, kTick);
}

// Keys

/// Users release a snap key and the mouse button together, but the key is often slightly ahead. In a click,
/// its release therefore counts after that of the button.
void ToolLoop::ReleaseKeptKeys()
{
    for (Event release : std::exchange(mKeptReleases, {})) {
        release.modifiers = mModifiers; // others may have been released since
        CheckEventForSnap(release);
    }
}

void ToolLoop::HandleKeyDown(const Event& event)
{
    if (event.text.isEmpty())
        return;
    HandleCharPress(event.text.front().unicode());
    // HandleCharPress leaves mTyped empty for Escape, Enter and Tab, so these never reach the
    // shortcuts. For other keys, its fabricated event is replaced by the real one, which has the
    // modifiers needed to find a command.
    if (mTyped)
        mTyped = PassOnCommandKey(event) ? std::nullopt : std::optional(event);
}

/// The shortcut of a tool, and a menu shortcut with Ctrl, work as usual. All other keys belong to the running
/// tool.
bool ToolLoop::PassOnCommandKey(const Event& key)
{
    const auto isForProgram = [&](const TGKeyCommandRef& command) {
        return command->Type() == TGCommandType::tool ||
               (command->Type() == TGCommandType::menu && key.modifiers & Event::Ctrl);
    };
    // View keys stay pending even if a command matches, because HandleZoom executes them at the
    // next step.
    if (IsViewKey(key) || std::ranges::none_of(TGKeyCommand::CommandsMatchingEvent(key), isForProgram))
        return false;
    TGToolWindow::Of(mDB)->performKeyCommand(key);
    if (EntryIsOver())
        HandleCharPress(kEscapeCharacter);
    return true;
}

void ToolLoop::HandleCharPress(char16_t character)
{
    mTyped.reset();
    // Escape also marks the button as up, so that a tool waiting for the release stops.
    if (character == kEscapeCharacter)
        mEscaped = mMouseUp = true;
    else if (character == kEnterCharacter || character == kReturnCharacter)
        mEnterTyped = true;
    else if (character == kTabCharacter)
        mTabTyped = true;
    else
        mTyped = FabricateNSKeyEvent(character);
}

bool ToolLoop::UserTypedChar(char16_t& character, quint16& keyCode, quint16& modifiers) const
{
    if (!mTyped)
        return false;
    const char16_t typed = mTyped->text.front().unicode();
    // Only a to z are changed: k becomes K, while é or 7 stays as typed.
    character = typed >= u'a' && typed <= u'z' ? typed - u'a' + u'A' : typed;
    keyCode = TheKeyDown();
    modifiers = GetModifiers();
    return true;
}

bool ToolLoop::UserTypedChar(Event& event) const
{
    if (mTyped)
        event = *mTyped;
    return mTyped.has_value();
}

bool ToolLoop::TabForEditWindow()
{
    if (!std::exchange(mTabTyped, false))
        return false;
    // The button counts as up while the user types. If it is in fact still held, its later release
    // is stale and must not count as a click, unless CountRelease is called.
    mTabForEdit = mMouseUp = mReleaseIsStale = true;
    return true;
}

Platform::Event FabricateNSKeyEvent(char16_t character)
{
    const QString text(QChar{character});
    return {
        .type = Type::KeyDown, .time = Platform::Time(), .key = character, .text = text, .plainText = text};
}

double CurrentSeconds()
{
    return Platform::Time();
}

bool GaspForUser(TGPtr<TGDB> db, const QCursor& cursor)
{
    Platform::SetCursor(cursor);
    BMU::TGSysBeep();
    ToolLoop loop(db);
    // If the button is already up after the beep, the loop does not run at all. Escape ends it,
    // too.
    for (TGPoint point; !loop.MouseUp() && loop.MouseDown();)
        loop.NewTGMouse(point);
    return false;
}
