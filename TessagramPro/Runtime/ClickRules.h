#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObject;

// What a press and a release mean, the same in every tool. A tool that draws between two points calls
// SetUpTool at the press and HandleUnSelect at each step. At the release DoClickClick says whether it tracks
// on until the next press; at the end EmptyOrQuickObject says whether there is nothing to store.
//
// Times are those of Platform::Time.

/// The values of TGUserDefaults::DrawingMode; any other acts as the first.
enum aDrawingMode { kClickOrDrag = 0, kClickClick = 1, kClickDrag = 2 };

// Quick clicks

// How long a click may last to be quick, and whether such a click puts tools down at all, is the user's
// choice (TGUserDefaults::QuickClickTime and QuickClickToolFallOut).

/// Whether a quick click puts procedural tools down too.
bool QuickFallOut();
void SetQuickFallOut(bool on);
/// Kept for the settings; the rules here go by the user's choice.
double QuickTicks();
double SetQuickTicks(double seconds);

bool QuickClick(double pressTime, double releaseTime);
/// Never while quick clicks put no tool down.
bool QuickToolClick(double pressTime, double releaseTime);
/// So much later that a click between the two times is not quick, unless the user has made quick clicks
/// longer.
constexpr double UpdateTicks(double time)
{
    return time + 0.15;
}

// Whether the tool goes on without the button, until the next press

/// Not after a drag, nor after a quick click on empty paper with no key held.
bool DoClickClick(TGPtr<TGDB> db, double pressTime, double releaseTime, TGPoint where, TGPoint start,
                  TGPoint end);
/// Not after a drag, nor after any quick click.
bool DoClickClickSpecial(TGPtr<TGDB> db, double pressTime, double releaseTime, TGPoint where, TGPoint start,
                         TGPoint end);
/// Not after a drag.
bool DoModToolClickClick(TGPtr<TGDB> db, TGPoint start, TGPoint end);

/// Whether an object other than a bitmap or a text lies at the point, on any visible layer.
bool PickedNiceObjR(TGPtr<TGDB> db, TGPoint where);
/// Whether a single click may act: it is not a quick click on empty paper with no key held.
bool GoodClick(TGPtr<TGDB> db, TGPoint where, double pressTime, double releaseTime);

// Whether there is nothing to store

bool EqualOrQuickPt(double pressTime, double releaseTime, TGPoint a, TGPoint b);
bool SimilarOrQuickPt(TGPtr<TGDB> db, double pressTime, double releaseTime, TGPoint a, TGPoint b);
bool EmptyOrQuickObject(double pressTime, double releaseTime, const TGObject& object);

/// Drops the selection, once, when the press is no quick click any more and the pointer has moved.
void HandleUnSelect(TGPtr<TGDB> db, TGPoint start, TGPoint current, double pressTime, bool& done);

/// A press reaches its tool snapped; this is where it really was. Any other point stays as it is.
TGPoint UnsnappedClick(TGPtr<TGDB> db, TGPoint click);

// Starting: both points become the snapped click, and all flags false.

void SetUpTool(TGPtr<TGDB> db, TGPoint where, TGPoint& start, TGPoint& end, bool& flag);
void SetUpToolS(TGPtr<TGDB> db, TGPoint where, TGPoint& start, TGPoint& end, bool& flag, bool& shift);
void SetUpToolOS(TGPtr<TGDB> db, TGPoint where, TGPoint& start, TGPoint& end, bool& flag, bool& latch,
                 bool& toggle, bool& shift);

// At each step of tracking. A change spoils the point, so that the tool sees a movement and draws anew.

void GetShiftKey(bool& shift, TGPoint& point);
/// Each press of Option flips the toggle once.
void GetOptionKey(bool& latch, bool& toggle, TGPoint& point);
void GetOptionShiftKeys(bool& latch, bool& toggle, bool& shift, TGPoint& point);

/// For a tool that has no use for a click with Shift: puts it down, unless the user has turned that off. Its
/// press procedure gives back the answer.
bool FallOutOnShiftClick();
bool WillFallOutOnShiftClick();

// Waits, counted in ticks of 1/60 s. What was drawn before is shown meanwhile.

void DelayForTwo();
/// Until the button is up, and for that many ticks at least: so many as a highlight needs to be seen. The
/// release is taken; nobody else gets it.
void DelayTillMouseUp(double ticks = 6);
/// The eyedropper fills.
void DoCursorsAndSipSound();

/// The point with v counted upwards from the bottom of the view.
TGPoint InvertMousePoint(TGPtr<TGDB> db, TGPoint point);
/// Clears `over` when the pointer is outside the view; never sets it.
bool CheckMouseOverDrawingWindow(TGPtr<TGDB> db, bool& over);
