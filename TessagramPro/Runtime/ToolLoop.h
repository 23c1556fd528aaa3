#pragma once

#include "BMUtilities/SystemExtensions.h"
#include "Platform/Input/Event.h"
#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

#include <functional>
#include <optional>
#include <vector>

class QCursor;
class TGDB;

namespace Platform {
class EventMonitor;
}

enum EventGetSpeed { kWaitForEvent = 0, kWaitOneTick = 1, kDontWait = 2 };
enum ToolLoopZoomChoice { kNoZoomKeys = 0, kZoomKeys = 1 };

/// The event loop of a procedural tool, which keeps control until it is done:
///
///     do {
///         loop.Scroll();
///         DrawFeedback(point);
///         loop.NewTGMouse(point);
///     } while (loop.MouseDown());
///     if (!loop.Escaped())
///         Place(point);
///
/// The loop only receives events for the drawing's canvas. The palette, bars, menus and their shortcuts
/// continue to work. If one of them ends the tool's entry, or closes the drawing, this counts as Escape.
class ToolLoop
{
public:
    using Event = Platform::Event;

    explicit ToolLoop(TGPtr<TGDB> db);
    virtual ~ToolLoop();
    /// Must be called if the tool's first point was typed instead of clicked. The first step then returns
    /// this point, and the phase ends.
    void BeginWithTypedClick() { mClickIsTyped = true; }

    // The next point. Each function waits for an event, or until the view has changed under the pointer, and
    // returns the snapped position of the pointer. The flags become the state of their keys (Option is Alt).

    void NewTGMouse(TGPoint& point, ToolLoopZoomChoice zoom = kZoomKeys);
    /// Waits at most a sixtieth of a second.
    void NewTGMouseQuick(TGPoint& point, ToolLoopZoomChoice zoom = kZoomKeys);
    void NewTGMouseS(bool& shift, TGPoint& point, ToolLoopZoomChoice zoom = kZoomKeys);
    void NewTGMouseONoToggle(bool& option, TGPoint& point, ToolLoopZoomChoice zoom = kZoomKeys);
    void NewTGMouseOSNoToggle(bool& option, bool& shift, TGPoint& point, ToolLoopZoomChoice zoom = kZoomKeys);
    /// Each press of Alt flips the toggle once, even if it started before the click. A press that opens
    /// the zoomer does not flip it.
    void NewTGMouseO(bool& toggle, TGPoint& point, ToolLoopZoomChoice zoom = kZoomKeys);
    void NewTGMouseOS(bool& toggle, bool& shift, TGPoint& point, ToolLoopZoomChoice zoom = kZoomKeys);
    /// For a tool in which Alt has another meaning at the click: a press that started before the click
    /// then does not flip the toggle.
    void SetOptionIsTaken(bool isTaken) { mOptionWasHeld = isTaken; }

    // The position of the pointer, without waiting

    TGPoint MouseLocation() const;
    void GetTGMouse(TGPoint& point);
    /// Snaps the pointer again where it is.
    void UpdateMouse();
    TGPoint LastUnsnappedPt() const { return mUnsnappedPt; }
    /// Both use the time of Platform::Time.
    double LastEventTime() const { return mLastEventTime; }
    double LastEventTicks() const { return mLastEventTime; }

    // The end of a phase

    /// Returns true while the phase continues. It ends when the button is released, with Enter, or after
    /// TabForEditWindow has returned true. The end is reported once, then the next phase can begin. Escape
    /// ends every phase.
    bool MouseDown();
    /// Also returns the time of the event that ended the phase.
    bool MouseDown(double& time);
    /// Also returns whether Enter or Escape ended the phase.
    bool MouseDown(bool& enter);
    /// After Escape, a tool must not place anything.
    bool Escaped() const { return mEscaped; }

    bool MouseUp() const { return mMouseUp; }
    void SetMouseUp(bool up) { mMouseUp = up; }

    // Each of these waits up to a sixtieth of a second for one kind of event.

    /// Returns whether the button is down afterward.
    bool MouseClicked();
    bool MouseReleased(double& time);
    /// These consume a press or a key.
    bool MouseDownAvailable();
    void UseAvailableMouseDown();

    // Keys

    void HandleCharPress(char16_t character);
    /// Returns the typed key, which stays pending until ResetTypedChar or the end of the phase. Letters
    /// become capitals.
    bool UserTypedChar(char16_t& character, quint16& keyCode, quint16& modifiers) const;
    /// Returns the original event, which is needed to find keyboard shortcuts.
    bool UserTypedChar(Event& event) const;
    void ResetTypedChar() { mTyped.reset(); }
    /// Returns true once after the user has pressed Tab or clicked into the edit bar. The tool must then let
    /// the user type, and the phase ends.
    bool TabForEditWindow();
    void ResetTypedTab() { mTabForEdit = false; }
    /// To be called after typing, if the release of a button that is still held must end the phase, too.
    void CountRelease() { mReleaseIsStale = false; }

    // The view (ToolLoopZoom.cpp)

    double TheZoom() const;
    /// Scrolls if the pointer is dragged outside the canvas.
    virtual void BasicScroll();
    void SimpleScroll() { BasicScroll(); }
    /// Also scrolls or zooms with the wheel.
    virtual void Scroll();
    /// With `stepping`, the wheel controls the tool instead of the view: `direction` becomes 1 or −1 for each
    /// notch, otherwise 0.
    void StepperScroll(bool stepping, double& direction);
    /// Lets the tool use the wheel while the user types, until the returned monitor is destroyed. If `isOurs`
    /// returns true, `step` is called after each turn of the wheel, and must call
    /// StepperScroll.
    Platform::EventMonitor WheelWhileTyping(std::function<bool()> isOurs, std::function<void()> step);
    /// Executes a pending key that changes the view.
    virtual void HandleZoom();
    /// Runs the zoomer if its keys are held or were pressed. Restores the cursor afterward.
    void CallZoomer();

protected:
    virtual void PlayOptionToggleSound() const;
    /// Called for each event of the pointer.
    virtual void GetTabletInfo(const Event&) {}

private:
    void NextPoint(TGPoint& point, EventGetSpeed speed, ToolLoopZoomChoice zoom);
    std::optional<Event> WaitForEvent(EventGetSpeed speed);
    std::optional<Event> TakeEvent(Platform::EventMask mask, int milliseconds);
    bool EntryIsOver() const;
    bool PointerIsDraggedOutside() const;
    void HandleEvent(const Event& event);
    void HandleKeyDown(const Event& event);
    void ReleaseKeptKeys();
    bool PassOnCommandKey(const Event& key);
    void FollowPointer(const Event& event);

    void HandleWheel(const Event& event);
    int TakeNotch();
    void ZoomWithWheel(bool in);
    bool TypedZoomerCommandKey();
    static bool IsViewKey(const Event& key);
    bool PanKeyIsHeld() const;
    bool FollowPan(const Event& event);

    TGPtr<TGDB> mDB;
    bool mBeganInEntry;

    bool mMouseUp;
    bool mClicked = false;
    bool mClickIsTyped = false;
    bool mReleaseIsStale = false; ///< the button was pressed before the user began to type
    bool mTabTyped = false;
    bool mTabForEdit = false;
    bool mEnterTyped = false;
    bool mEscaped = false;
    std::optional<Event> mTyped;
    std::vector<Event> mKeptReleases; ///< of keys, during a click
    Event::Modifiers mModifiers;
    bool mShiftAtPress = false;
    bool mOptionWasHeld = false; ///< when a toggle was last updated
    double mLastEventTime;

    Event mPointer; ///< the last event with a position of the pointer
    TGPoint mUnsnappedPt;
    TGPoint mLastPt;
    TGRect mViewRect; ///< the visible area when the pointer was last snapped

    std::optional<Event> mWheel; ///< the last turn that the tool has not used yet
    double mScrollAmount = 0;    ///< in lines
    double mLastScrollTime = 0;

    quint16 mPanKey = Event::kNoKey; ///< while this key is held, dragging scrolls the drawing
    bool mIsPanning = false;
};

/// Returns a press of the key that types the character, without modifiers.
Platform::Event FabricateNSKeyEvent(char16_t character);
/// The time of Platform::Time.
double CurrentSeconds();
/// Shows the cursor, beeps, and waits for the release. Always returns false, so that a tool can return the
/// result.
bool GaspForUser(TGPtr<TGDB> db, const QCursor& cursor);
