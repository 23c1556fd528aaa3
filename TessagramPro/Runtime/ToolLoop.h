#pragma once

#include "BMUtilities/SystemExtensions.h"
#include "Platform/Input/Event.h"
#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

#include <functional>
#include <optional>

class QCursor;
class TGDB;

namespace Platform {
class EventMonitor;
}

enum EventGetSpeed { kWaitForEvent = 0, kWaitOneTick = 1, kDontWait = 2 };
enum ToolLoopZoomChoice { kNoZoomKeys = 0, kZoomKeys = 1 };

/// The events of a procedural tool, which does not return to the program until it is done:
///
///     do {
///         loop.Scroll();
///         DrawFeedback(point);
///         loop.NewTGMouse(point);
///     } while (loop.MouseDown());
///     if (!loop.Escaped())
///         Place(point);
///
/// It takes only what is meant for the drawing's canvas; palette, bars, menus and their keys go on working.
/// Whatever ends the tool's entry from there, or closes the drawing, counts as Escape.
class ToolLoop
{
public:
    using Event = Platform::Event;

    explicit ToolLoop(TGPtr<TGDB> db);
    virtual ~ToolLoop() = default;
    /// The tool was given its first point without the mouse: the first step gets it too, and the phase ends.
    void BeginWithTypedClick() { mClickIsTyped = true; }

    // The next point. Each waits for an event, or until the view has changed under the pointer, and gives the
    // snapped pointer. The flags become the state of their keys.

    void NewTGMouse(TGPoint& point, ToolLoopZoomChoice zoom = kZoomKeys);
    /// Waits no longer than a sixtieth of a second.
    void NewTGMouseQuick(TGPoint& point, ToolLoopZoomChoice zoom = kZoomKeys);
    void NewTGMouseS(bool& shift, TGPoint& point, ToolLoopZoomChoice zoom = kZoomKeys);
    void NewTGMouseONoToggle(bool& option, TGPoint& point, ToolLoopZoomChoice zoom = kZoomKeys);
    void NewTGMouseOSNoToggle(bool& option, bool& shift, TGPoint& point, ToolLoopZoomChoice zoom = kZoomKeys);
    /// Each press of Option flips the toggle once, also one that lasts since before the click. One that calls
    /// the zoomer flips nothing.
    void NewTGMouseO(bool& toggle, TGPoint& point, ToolLoopZoomChoice zoom = kZoomKeys);
    void NewTGMouseOS(bool& toggle, bool& shift, TGPoint& point, ToolLoopZoomChoice zoom = kZoomKeys);
    /// Where Option means something else at the click, a press that lasts since then flips nothing.
    void SetOptionIsTaken(bool isTaken) { mOptionWasHeld = isTaken; }

    // The pointer, without waiting

    TGPoint MouseLocation() const;
    void GetTGMouse(TGPoint& point);
    /// Snaps the resting pointer anew.
    void UpdateMouse();
    TGPoint LastUnsnappedPt() const { return mUnsnappedPt; }
    /// As Platform::Time.
    double LastEventTime() const { return mLastEventTime; }
    double LastEventTicks() const { return mLastEventTime; }

    // The end of a phase

    /// True while the phase goes on. It ends with a release, with Enter, or when TabForEditWindow has said
    /// yes; that is reported once, and the next phase can begin. Escape ends every phase.
    bool MouseDown();
    /// Gives the time of the event that ended it.
    bool MouseDown(double& time);
    /// Tells whether Enter or Escape ended it.
    bool MouseDown(bool& enter);
    /// After it a tool places nothing.
    bool Escaped() const { return mEscaped; }

    bool MouseUp() const { return mMouseUp; }
    void SetMouseUp(bool up) { mMouseUp = up; }

    // Each of these looks, for a sixtieth of a second, for one kind of event.

    /// Whether the button is down afterwards.
    bool MouseClicked();
    bool MouseReleased(double& time);
    /// A press or a key, which is used up.
    bool MouseDownAvailable();
    void UseAvailableMouseDown();

    // Keys

    void HandleCharPress(char16_t character);
    /// The key that is pending until ResetTypedChar or the end of the phase; letters are capitals.
    bool UserTypedChar(char16_t& character, quint16& keyCode, quint16& modifiers) const;
    /// The real event, to look up key commands with.
    bool UserTypedChar(Event& event) const;
    void ResetTypedChar() { mTyped.reset(); }
    /// Once for each Tab, or click into the edit bar: the tool lets the user type, and the phase ends.
    bool TabForEditWindow();
    void ResetTypedTab() { mTabForEdit = false; }
    /// After the typing: the release of a button that was held meanwhile ends the phase, too.
    void CountRelease() { mReleaseIsStale = false; }

    // The view (ToolLoopZoom.cpp)

    double TheZoom() const;
    /// Follows the pointer when it is dragged beyond the canvas.
    virtual void BasicScroll();
    void SimpleScroll() { BasicScroll(); }
    /// Also does what the wheel has asked for.
    virtual void Scroll();
    /// While stepping, the wheel is the tool's: the direction is 1 or -1 for a notch, else 0.
    void StepperScroll(bool stepping, double& direction);
    /// While the user types, for as long as the monitor lives: a turn of the wheel that is the tool's is
    /// followed by the step, which asks StepperScroll.
    Platform::EventMonitor WheelWhileTyping(std::function<bool()> isOurs, std::function<void()> step);
    /// Carries out a pending key that changes the view.
    virtual void HandleZoom();
    /// Runs the zoomer when its keys ask for it. The cursor is the same afterwards.
    void CallZoomer();

protected:
    virtual void PlayOptionToggleSound() const;
    /// Sees each event of the pointer.
    virtual void GetTabletInfo(const Event&) {}

private:
    void NextPoint(TGPoint& point, EventGetSpeed speed, ToolLoopZoomChoice zoom);
    std::optional<Event> WaitForEvent(EventGetSpeed speed);
    std::optional<Event> TakeEvent(Platform::EventMask mask, int milliseconds);
    bool EntryIsOver() const;
    bool PointerIsDraggedOutside() const;
    void HandleEvent(const Event& event);
    void HandleKeyDown(const Event& event);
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
    bool mReleaseIsStale = false; ///< its press was before the user began to type
    bool mTabTyped = false;
    bool mTabForEdit = false;
    bool mEnterTyped = false;
    bool mEscaped = false;
    std::optional<Event> mTyped;
    Event::Modifiers mModifiers;
    bool mOptionWasHeld = false; ///< when a toggle last heard of it
    double mLastEventTime;

    Event mPointer; ///< the last event that told where it is
    TGPoint mUnsnappedPt;
    TGPoint mLastPt;
    TGRect mViewRect; ///< in which the pointer was last snapped

    std::optional<Event> mWheel; ///< the turn that the tool has not looked at yet
    double mScrollAmount = 0;    ///< in lines
    double mLastScrollTime = 0;

    quint16 mPanKey = Event::kNoKey; ///< while it is held, the button drags the sheet
    bool mIsPanning = false;
};

/// A press of the key that types the character, without modifiers.
Platform::Event FabricateNSKeyEvent(char16_t character);
/// As Platform::Time.
double CurrentSeconds();
/// Shows the cursor, beeps, and waits for the release. Always false, for a tool to return.
bool GaspForUser(TGPtr<TGDB> db, const QCursor& cursor);
