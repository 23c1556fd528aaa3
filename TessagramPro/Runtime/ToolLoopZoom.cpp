// How the wheel, the keys and the pointer change the view while a tool is running.

#include "Platform/Input/Cursor.h"
#include "Platform/Input/EventMonitor.h"
#include "Platform/Input/InputState.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ToolLoop.h"
#include "TessagramPro/Runtime/ToolZoom.h"
#include "TessagramPro/Runtime/Zoomer.h"
#include "Tessagramdb/Commands/TGKeyCommand.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/External/TGToolWindow.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QApplication>

namespace {

using Type = TGCommandType;

// A way for a typed key to change the view. `number` is only compared for the types menu and
// xtnlMisc, so the rows of the other types hold 0.
struct ViewKey
{
    Type type;
    qint64 number; ///< of a menu command, or of a command of the advanced tools
    void (*change)(TGPtr<TGDB>);
};

// FindViewKey takes the first row whose command belongs to the key. If a key has several of these
// commands, the upper row wins.
constexpr ViewKey kViewKeys[] = {
    {Type::menu, cmdZoomIn, DoZoomInQuick},
    {Type::menu, cmdZoomOut, DoFWZoomOut},
    {Type::menu, cmdNormalSize, DoNormalSizeQuick},
    {Type::menu, cmdReduceToFitDrawing, DoReduceToFit},
    {Type::menu, cmdPreviousView, DoPreviousViewCmd},
    {Type::redraw, 0, [](TGPtr<TGDB> db) { db->InvalWindow(); }},
    {Type::zoomInNow, 0, DoZoomInQuick},
    {Type::zoomOutNow, 0, DoFWZoomOut},
    {Type::previousViewNow, 0, DoPreviousViewCmd},
    {Type::xtnlMisc, kFernZoomInCommand, DoZoomInQuick},
    {Type::xtnlMisc, kFernNormalSizeCommand, DoNormalSizeQuick},
};

bool Gives(const TGKeyCommandList& commands, Type type, qint64 number)
{
    return std::ranges::any_of(commands, [&](const TGKeyCommandRef& command) {
        if (command->Type() != type)
            return false;
        // The user value alone does not identify a command of the advanced tools, so the plug-in's
        // ID must match as well.
        if (type == Type::xtnlMisc)
            return command->PlugInID() == FernworksXID && command->UserValue() == number;
        return type != Type::menu || command->MenuCommand() == number;
    });
}

/// Returns null for a key that does not change the view.
const ViewKey* FindViewKey(const Platform::Event& key)
{
    const TGKeyCommandList commands = TGKeyCommand::CommandsMatchingEvent(key);
    const auto* const found = std::ranges::find_if(
        kViewKeys, [&](const ViewKey& row) { return Gives(commands, row.type, row.number); });
    return found != std::end(kViewKeys) ? found : nullptr;
}

} // namespace

double ToolLoop::TheZoom() const
{
    return mDB->Zoom();
}

void ToolLoop::BasicScroll()
{
    if (PointerIsDraggedOutside())
        mDB->Scroll();
}

void ToolLoop::Scroll()
{
    TGToolWindow* const window = TGToolWindow::Of(mDB);
    // The turn is taken out of mWheel even if there is no window, so a later call cannot handle it
    // again.
    if (const auto turn = std::exchange(mWheel, {}); turn && window) {
        if (!window->wheelZooms(*turn)) {
            // Whatever was gathered for zooming is dropped here, otherwise it would count toward
            // the first notch of a later zoom.
            mScrollAmount = 0;
            window->scrollWithWheel(*turn);
        } else if (const int notch = TakeNotch()) {
            // The preference swaps the directions: for a notch of 1 with inversion on, true !=
            // true gives false, which zooms out.
            ZoomWithWheel((notch > 0) != TGUserDefaults::InvertMouseZoom());
        }
    }
    // Runs with or without a wheel turn. ToolPressureLoop overrides BasicScroll with an empty
    // body, so there the wheel still acts on the view, but dragging outside does not scroll.
    BasicScroll();
}

void ToolLoop::StepperScroll(bool stepping, double& direction)
{
    // While stepping, the notch goes to the caller as 1, -1 or 0, and Scroll is not called, so the
    // same turn does not also move the view.
    direction = stepping ? TakeNotch() : 0;
    if (!stepping)
        Scroll();
}

Platform::EventMonitor ToolLoop::WheelWhileTyping(std::function<bool()> isOurs, std::function<void()> step)
{
    // `isOurs` is asked again at each turn of the wheel. The handler holds copies of both
    // functions but only a pointer to this loop, so the monitor must not outlive the loop.
    return {MaskOf(Event::Type::ScrollWheel), [=, this](const Event& turn) {
                if (!isOurs())
                    return false;
                HandleWheel(turn);
                step();
                return true;
            }};
}

/// A touchpad sends each notch in many small parts.
int ToolLoop::TakeNotch()
{
    // With 3 lines per notch, an amount of 2 gives 0 and is kept, while 7 gives a single 1 and the
    // rest is dropped. The lower bound of 1 matters if the system setting is 0: an amount of 0
    // would otherwise pass the test and be returned as -1.
    if (std::abs(mScrollAmount) < std::max(1, QApplication::wheelScrollLines()))
        return 0;
    return std::exchange(mScrollAmount, 0) > 0 ? 1 : -1;
}

void ToolLoop::ZoomWithWheel(bool in)
{
    // The exchange gives the time of the last step and stores the current one for the next. This
    // also happens for a step that comes too fast and leaves the zoom as it is.
    const WheelSpeed speed = CalcScrollSpeed(mLastEventTime - std::exchange(mLastScrollTime, mLastEventTime));
    ZoomAboutPoint(mDB, in ? DoZoomInOp(TheZoom(), speed, mDB->MaxZoom())
                           : DoZoomOutOp(TheZoom(), speed, CalcFitZoom(mDB)));
}

bool ToolLoop::PanKeyIsHeld() const
{
    // The key's state is queried directly, so mPanKey does not have to be cleared when the key is
    // released.
    return mPanKey != Event::kNoKey && Platform::InputState::KeyIsDown(mPanKey);
}

/// Returns true for the press, the moves and the release that scroll the drawing. The tool must not treat
/// them as a click.
bool ToolLoop::FollowPan(const Event& event)
{
    switch (event.type) {
    case Event::Type::KeyDown:
        if (Gives(TGKeyCommand::CommandsMatchingEvent(event), Type::livePan, 0))
            mPanKey = event.key;
        return false;
    case Event::Type::LeftMouseDown:
        // Only the press decides whether this is a pan. Releasing the key during the drag does not
        // end it, and pressing the key later does not start one.
        return mIsPanning = PanKeyIsHeld();
    case Event::Type::LeftMouseDragged:
        if (mIsPanning) {
            // Moves the view so that the point at MouseLocation() comes back under the pointer. If
            // that is at 10 and the event at 7, the view's origin moves by 3.
            const TGPoint way = MouseLocation() - mDB->CanvasPtFromEvent(event);
            TGToolWindow::Of(mDB)->showView(mDB->ViewRect().TopLeft() + way, TheZoom());
        }
        return mIsPanning;
    case Event::Type::LeftMouseUp:
        return std::exchange(mIsPanning, false);
    default:
        return false;
    }
}

bool ToolLoop::IsViewKey(const Event& key)
{
    return FindViewKey(key);
}

void ToolLoop::HandleZoom()
{
    // The row found belongs to the constant table and not to mTyped, so it stays valid after the
    // reset. A key that is not a view key remains in mTyped.
    if (const ViewKey* const key = mTyped && mDB ? FindViewKey(*mTyped) : nullptr) {
        ResetTypedChar();
        key->change(mDB);
    }
}

bool ToolLoop::TypedZoomerCommandKey()
{
    if (!mTyped || !Gives(TGKeyCommand::CommandsMatchingEvent(*mTyped), Type::xtnlMisc, kZoomerCommand))
        return false;
    ResetTypedChar();
    return true;
}

void ToolLoop::CallZoomer()
{
    // Asked before the tests below, so the key is used up even if the zoomer cannot start now.
    const bool byKey = TypedZoomerCommandKey();
    // With the button down, the zoomer would consume the release that the tool waits for.
    if (mEscaped || !mMouseUp || !(byKey || ZoomerChordIsHeld()))
        return;
    const QCursor cursor = Platform::CurrentCursor();
    DoZoomer(mDB, byKey ? ZoomerLasts::untilClick : ZoomerLasts::whileKeysAreHeld);
    Platform::SetCursor(cursor);

    // The zoomer has received all events in the meantime.
    mEscaped = EntryIsOver();
    // The loop's own modifiers and pointer are outdated by now. Without this, a Shift key released
    // in the zoomer would still count as held.
    mModifiers.setFlag(Event::Shift, ShiftKeyIsDown()).setFlag(Event::Alt, OptionKeyIsDown());
    mPointer.devicePoint = Platform::InputState::MousePoint();
    mViewRect = {};
}
