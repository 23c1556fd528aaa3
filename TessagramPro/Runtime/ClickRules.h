#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Runtime/ModKeys.h"

class TGDB;
class TGObject;

namespace Platform {
struct Event;
}

// The rules for presses and releases, which are the same in every tool. A tool that draws between two points
// calls SetUpTool at the press and HandleUnSelect at each step. At the release, DoClickClick returns whether
// to continue tracking until the next press. At the end, EmptyOrQuickObject returns whether there is nothing
// to store.
//
// Times are those of Platform::Time.

/// The values of TGUserDefaults::DrawingMode; any other acts as the first.
enum aDrawingMode { kClickOrDrag = 0, kClickClick = 1, kClickDrag = 2 };

// Clicks and drags

/// Must be called with each event of the pointer, beginning with the press. The canvas and ToolLoop do that.
void FollowPress(const Platform::Event& event);
double PressTime();
/// Whether the last press was a click, or still can become one. Only the pointer itself counts, on the
/// screen: it must stay within TGUserDefaults::SmartClickTolerance, wherever it snaps and at any zoom. In a
/// short press, it may also return there (IsTap).
bool IsClick();
/// The same for a press on a corner or node while drawing. Users nudge these by a few pixels, so only a short
/// press may tremble by more than two.
bool IsClickOnCorner();
/// Whether the last press was short (Platform::kLongestTap) and ended where it began, wherever the pointer
/// was in the meantime. The tip of a pen often slips when it touches the tablet.
bool IsTap();

/// Waits until the press is a click or a drag, and returns whether it is a drag. The tool then receives the
/// event that has decided, as if nobody had seen it.
bool BecomesDrag();
/// Whether it is a drag, and the tool has not received that event yet. Shift then counts as released, so that
/// the drag begins like one without Shift.
bool DragIsBeginning();
/// Returns the modifier keys of the press that begins an entry. Shift is only one of them if the press
/// becomes a click.
ModKeys KeysOfPress();
/// The same for tools in which Alt, too, has a meaning of its own for clicks.
ModKeys KeysOfClick();

// Clicks that pick something up

/// How often any tool has picked something up since the program started. Tells the canvas that a click had an
/// effect, although the drawing didn't change.
unsigned TimesTakenUp();
void CountTakenUp();

// Quick clicks

// The user chooses how long a quick click may last, and whether it returns to the Selection Tool at all
// (TGUserDefaults::QuickClickTime and QuickClickToolFallOut).

/// Whether a quick click also returns from procedural tools to the Selection Tool.
bool QuickFallOut();
void SetQuickFallOut(bool on);
/// Only kept for the stored settings. The rules here use TGUserDefaults::QuickClickTime.
double QuickTicks();
double SetQuickTicks(double seconds);

bool QuickClick(double pressTime, double releaseTime);
/// Always false if quick clicks do not return to the Selection Tool.
bool QuickToolClick(double pressTime, double releaseTime);
/// Returns a later time. A click between both times is too long to be quick, unless the user has allowed
/// longer quick clicks.
constexpr double UpdateTicks(double time)
{
    return time + 0.15;
}

// Whether the tool continues without the button, until the next press

/// False after a drag, and after a quick click on an empty place with no key held.
bool DoClickClick(TGPtr<TGDB> db, double pressTime, double releaseTime, TGPoint where, TGPoint start,
                  TGPoint end);
/// False after a drag, and after any quick click.
bool DoClickClickSpecial(TGPtr<TGDB> db, double pressTime, double releaseTime, TGPoint where, TGPoint start,
                         TGPoint end);
/// False after a drag.
bool DoModToolClickClick(TGPtr<TGDB> db, TGPoint start, TGPoint end);

/// Whether there is an object other than a bitmap or a text at the point, on any visible layer.
bool PickedNiceObjR(TGPtr<TGDB> db, TGPoint where);
/// Whether a single click counts: it is not a quick click on an empty place with no key held.
bool GoodClick(TGPtr<TGDB> db, TGPoint where, double pressTime, double releaseTime);

// Whether there is nothing to store

bool EqualOrQuickPt(double pressTime, double releaseTime, TGPoint a, TGPoint b);
bool SimilarOrQuickPt(TGPtr<TGDB> db, double pressTime, double releaseTime, TGPoint a, TGPoint b);
bool EmptyOrQuickObject(double pressTime, double releaseTime, const TGObject& object);

/// Deselects all, once, as soon as the press lasts too long for a quick click and the pointer has moved.
void HandleUnSelect(TGPtr<TGDB> db, TGPoint start, TGPoint current, double pressTime, bool& done);

/// Returns where a press really was, since tools receive it already snapped. Returns any other point
/// unchanged.
TGPoint UnsnappedClick(TGPtr<TGDB> db, TGPoint click);

// At the start: both points become the snapped click, and all flags false.

void SetUpTool(TGPtr<TGDB> db, TGPoint where, TGPoint& start, TGPoint& end, bool& flag);
void SetUpToolS(TGPtr<TGDB> db, TGPoint where, TGPoint& start, TGPoint& end, bool& flag, bool& shift);
void SetUpToolOS(TGPtr<TGDB> db, TGPoint where, TGPoint& start, TGPoint& end, bool& flag, bool& latch,
                 bool& toggle, bool& shift);

// At each step of tracking. When a key changes, the point is set to an invalid position, so that the tool
// notices a movement and draws again.

void GetShiftKey(bool& shift, TGPoint& point);
/// Each press of Alt flips the toggle once.
void GetOptionKey(bool& latch, bool& toggle, TGPoint& point);
void GetOptionShiftKeys(bool& latch, bool& toggle, bool& shift, TGPoint& point);

/// For a tool that has no use for Shift-clicks: returns to the Selection Tool, unless the user has turned
/// that off. The tool's press procedure must return the result.
bool FallOutOnShiftClick();
bool WillFallOutOnShiftClick();

// These wait for a number of ticks of 1/60 s. Pending repaints are done first.

void DelayForTwo();
/// Waits until the button is released, but at least as many ticks as a highlight needs to be seen. The
/// release is consumed.
void DelayTillMouseUp(double ticks = 6);
/// Shows the eyedropper filling up, with its sound.
void DoCursorsAndSipSound();

/// Returns the point with v measured upward from the bottom of the view.
TGPoint InvertMousePoint(TGPtr<TGDB> db, TGPoint point);
/// Clears `over` when the pointer is outside the view; never sets it.
bool CheckMouseOverDrawingWindow(TGPtr<TGDB> db, bool& over);
