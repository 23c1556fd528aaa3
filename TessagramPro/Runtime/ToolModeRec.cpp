#include "TessagramPro/Runtime/ToolModeRec.h"

#include "BMUtilities/SystemExtensions.h"
#include "Platform/Clock.h"
#include "Platform/Input/EventMonitor.h"
#include "Platform/Input/QuickPress.h"
#include "TessagramPro/Feedback/TickleJob.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"

namespace {

constexpr double kFlash = 0.2;
constexpr double kLongAgo = 100;

using Platform::Event;

/// While the pointer hovers, a tool does not receive keys and clicks that are meant for others. This monitor
/// reports those that are combined with Shift.
std::unique_ptr<Platform::EventMonitor> gChordsWithShift;

/// Whether Shift is only part of a combination: with a click, another key or another modifier.
bool IsChord(const Event& event)
{
    using enum Event::Type;
    return event.type == LeftMouseDown || event.type == LeftMouseUp ||
           (event.type == KeyDown && !event.repeat) ||
           event.modifiers & (Event::Ctrl | Event::Alt | Event::Meta);
}

} // namespace

bool BaseToolModeRec::mShiftIsDn = false;
double BaseToolModeRec::mLastShiftDnTicks = 0;
double BaseToolModeRec::mLastShiftUpTicks = kLongAgo;

void BaseToolModeRec::NoteShiftKey(const Platform::Event& event)
{
    const bool isDown = NSShiftKeyIsDown(event);
    const bool wasDown = std::exchange(mShiftIsDn, isDown);
    // If the change is only noticed in another event, its time is unknown, so it does not count as a tap.
    const bool isHeard = event.type == Event::Type::ModifiersChanged;
    if (isDown && !wasDown) {
        mLastShiftDnTicks = isHeard ? event.time : event.time - kLongAgo;
        gChordsWithShift = std::make_unique<Platform::EventMonitor>(
            Platform::MaskOf(Event::Type::KeyDown, Event::Type::LeftMouseDown), [](const Event& chord) {
                NoteShiftKey(chord);
                return false;
            });
    } else if (wasDown && !isDown) {
        mLastShiftUpTicks = isHeard ? event.time : event.time + kLongAgo;
        gChordsWithShift.reset();
    }
    if (isDown && IsChord(event))
        ResetAllToolModes();
}

void ToolModeRec::SetUp(short mode, const QCursor& mode0Cursor, const QCursor& mode1Cursor)
{
    mMode = mode;
    mCursors = {mode0Cursor, mode1Cursor};
}

void ToolModeRec::Update()
{
    if (mMode == kNoModes || mShiftIsDn || mLastShiftUpTicks - mLastShiftDnTicks > Platform::kLongestKeyTap)
        return;
    mMode = mMode == 0 ? 1 : 0;
    ResetAllToolModes();
    RestoreCrosshairForTickle();
    PlaySwitchSnd();
    if (!mCursors[mMode])
        return;
    const QCursor before = Platform::CurrentCursor();
    Platform::SetCursor(*mCursors[mMode]);
    BMU::Delay(kFlash);
    Platform::SetCursor(before);
}

void ToolModeRec::ConsiderFallOutID() const
{
    if (mMode != kNoModes && Platform::Time() - mLastShiftDnTicks > Platform::kLongestKeyTap &&
        WillFallOutOnShiftClick())
        Platform::SetCursor(Fernworks::fallOutCursor());
}

void ResetAllToolModes()
{
    BaseToolModeRec::mLastShiftDnTicks -= kLongAgo;
}

void ActivateAToolModeTool(bool activating)
{
    if (activating)
        ResetAllToolModes();
}
