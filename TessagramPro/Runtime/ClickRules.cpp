/*
 * Judges what a press of the button meant and derives from it whether a tool continues, places
 * something or clears the selection. FollowPress keeps the shared record gPress, on which the
 * distance rules rest, so it must see the press before any of them is asked. The quick-click rules
 * use the times that the tool passes instead. The functions that tools call at a release combine
 * both kinds with the user's settings. The remaining helpers prepare points and flags, follow
 * modifier keys and wait for the release.
 */
#include "TessagramPro/Runtime/ClickRules.h"

#include "BMUtilities/SystemExtensions.h"
#include "Platform/Clock.h"
#include "Platform/Input/Event.h"
#include "Platform/Input/InputState.h"
#include "Platform/Input/NextEvent.h"
#include "Platform/Input/QuickPress.h"
#include "QuorCommon/TGLog.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Runtime/ToolZoom.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGProcedural.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Snap/SnapKeys.h"

#include <QCoreApplication>
#include <QLineF>

namespace {

constexpr double kTick = 1.0 / 60;

/// The last press. Distances are in pixels.
struct Press
{
    double time = 0;
    QPointF place;
    double seconds = 0;
    // Infinite until the first press, so that neither IsClick nor IsTap is true before there was
    // one.
    double away = INFINITY;
    double farthest = INFINITY;
} gPress;

bool gBecameDrag = false;
unsigned gTimesTakenUp = 0;
bool gQuickFallOut = true;
// In seconds despite its name: 7 ticks are about 0.117.
double gQuickTicks = 7 * kTick;

void ShowAndWait(double ticks)
{
    // Repaints are flushed before the delay blocks, or the highlight would only appear when the
    // wait is over.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::UpdateRequest);
    if (ticks > 0)
        BMU::Delay(ticks * kTick);
}

} // namespace

bool QuickFallOut()
{
    return gQuickFallOut;
}

void SetQuickFallOut(bool on)
{
    gQuickFallOut = on;
}

double QuickTicks()
{
    return gQuickTicks;
}

double SetQuickTicks(double seconds)
{
    return gQuickTicks = seconds;
}

bool QuickClick(double pressTime, double releaseTime)
{
    return Platform::IsQuickPress(releaseTime - pressTime, TGUserDefaults::QuickClickTime());
}

bool QuickToolClick(double pressTime, double releaseTime)
{
    if (!gQuickFallOut || !TGUserDefaults::QuickClickToolFallOut()) {
        TGLog("QuickFallOut is off");
        return false;
    }
    const bool quick = QuickClick(pressTime, releaseTime);
    TGLog("QuickFallOut: %d", quick);
    return quick;
}

void FollowPress(const Platform::Event& event)
{
    using enum Platform::Event::Type;
    if (event.type == LeftMouseDown) {
        // The distances restart at 0, so a new press counts as a click until the pointer moves too
        // far.
        gPress = {event.time, event.devicePoint, 0, 0, 0};
    } else if (event.type == LeftMouseDragged || event.type == LeftMouseUp) {
        gPress.seconds = event.time - gPress.time;
        gPress.away = QLineF(gPress.place, event.devicePoint).length();
        // `away` can shrink again, but `farthest` only grows. With a tolerance of 4, moving 9
        // pixels out and back to 1 leaves 1 and 9: a short press is still a tap, but a long one is
        // no longer a click.
        gPress.farthest = std::max(gPress.farthest, gPress.away);
    }
}

double PressTime()
{
    return gPress.time;
}

bool IsClick()
{
    return IsTap() || gPress.farthest <= TGUserDefaults::SmartClickTolerance();
}

bool IsTap()
{
    // The duration only advances with drag and release events, so a button held perfectly still
    // keeps its last value.
    return gPress.seconds < Platform::kLongestTap && gPress.away <= TGUserDefaults::SmartClickTolerance();
}

bool IsClickOnCorner()
{
    constexpr double kStill = 2;
    // IsClick is still required, because the user's tolerance may be below two pixels.
    return IsTap() || (IsClick() && gPress.farthest <= kStill);
}

bool BecomesDrag()
{
    using enum Platform::Event::Type;
    while (const auto event =
               Platform::NextEvent(Platform::MaskOf(LeftMouseDragged, LeftMouseUp, MouseMoved))) {
        // Followed before the test, so that IsClick already includes this event. Drags within the
        // tolerance are consumed; the first one beyond it ends the loop, as do a release and a
        // move without the button.
        FollowPress(*event);
        if (event->type != LeftMouseDragged || !IsClick())
            break;
    }
    // The tool's loop gets the deciding event next, and DragIsBeginning relies on its waiting
    // there. Following it twice does no harm, since distance and duration are computed from the
    // press and not added up.
    Platform::ReturnEvent();
    return gBecameDrag = !IsClick();
}

bool DragIsBeginning()
{
    return gBecameDrag && Platform::HasReturnedEvent();
}

ModKeys KeysOfPress()
{
    const ModKeys held = GetModKeys();
    // Only a press with Shift has to wait for the decision. `held` is read beforehand, since the
    // keys may change during the wait.
    return ShiftKeyIsDown() && BecomesDrag() ? GetModKeys() : held;
}

ModKeys KeysOfClick()
{
    const ModKeys held = GetModKeys();
    if (!(ShiftKeyIsDown() || OptionKeyIsDown()) || !BecomesDrag())
        return held;
    // A drag drops Shift and Alt but keeps Command: Shift-Command gives kCommandOnly, and Alt
    // alone gives kNoModKeys.
    return CommandKeyIsDown() ? kCommandOnly : kNoModKeys;
}

unsigned TimesTakenUp()
{
    return gTimesTakenUp;
}

void CountTakenUp()
{
    ++gTimesTakenUp;
}

/// Points that snap together are no drag either, however far the pointer has moved.
bool DoModToolClickClick(TGPtr<TGDB> db, TGPoint start, TGPoint end)
{
    // The modes kClickClick and kClickDrag decide alone, whatever the pointer did. Only the other
    // values look at the movement.
    const int mode = TGUserDefaults::DrawingMode();
    return mode == kClickClick || (mode != kClickDrag && (IsClick() || SimilarOnScreen(db, start, end)));
}

bool DoClickClick(TGPtr<TGDB> db, double pressTime, double releaseTime, TGPoint where, TGPoint start,
                  TGPoint end)
{
    return DoModToolClickClick(db, start, end) && GoodClick(db, where, pressTime, releaseTime);
}

bool DoClickClickSpecial(TGPtr<TGDB> db, double pressTime, double releaseTime, TGPoint, TGPoint start,
                         TGPoint end)
{
    // Unlike in DoClickClick, neither a held key nor an object under the pointer rescues a quick
    // click, so the place is not needed.
    return DoModToolClickClick(db, start, end) && !QuickToolClick(pressTime, releaseTime);
}

bool PickedNiceObjR(TGPtr<TGDB> db, TGPoint where)
{
    using enum TGObjectType;
    PickInfoRec pick(db);
    return pick.PickAllObjDeep(where) && !pick.TheObjS()->WhatObjInSet(bits, kAdvText, toolText);
}

bool GoodClick(TGPtr<TGDB> db, TGPoint where, double pressTime, double releaseTime)
{
    // The search through the drawing comes last, so it only runs for a quick click without a key.
    return HasKeyDown() || !QuickToolClick(pressTime, releaseTime) || PickedNiceObjR(db, where);
}

bool EqualOrQuickPt(double pressTime, double releaseTime, TGPoint a, TGPoint b)
{
    // Compares exactly, so points that differ slightly still count as different, unlike in
    // SimilarOrQuickPt.
    return QuickToolClick(pressTime, releaseTime) || (a.h == b.h && a.v == b.v);
}

bool SimilarOrQuickPt(TGPtr<TGDB> db, double pressTime, double releaseTime, TGPoint a, TGPoint b)
{
    return QuickToolClick(pressTime, releaseTime) || IsClick() || SimilarOnScreen(db, a, b);
}

bool EmptyOrQuickObject(double pressTime, double releaseTime, const TGObject& object)
{
    return QuickToolClick(pressTime, releaseTime) || EmptyObject(object);
}

void HandleUnSelect(TGPtr<TGDB> db, TGPoint start, TGPoint current, double pressTime, bool& done)
{
    // With a quick-click time of 0.2 s, nothing happens at 0.15 s however far the pointer is, nor
    // at 0.5 s while it is still near the start. The caller must keep `done` between steps, or the
    // selection is cleared repeatedly.
    if (done || Platform::Time() - pressTime < TGUserDefaults::QuickClickTime() ||
        SimilarOnScreen(db, start, current))
        return;
    db->UnselectAll();
    done = true;
}

TGPoint UnsnappedClick(TGPtr<TGDB> db, TGPoint click)
{
    return click == db->SnappedPt() ? db->UnsnappedPt() : click;
}

void SetUpTool(TGPtr<TGDB> db, TGPoint where, TGPoint& start, TGPoint& end, bool& flag)
{
    // A press arrives already snapped. Snapping it again could move it to something else nearby.
    start = end = where == db->SnappedPt() ? where : db->SnapOrGridPt(where);
    db->SetLastClick(start);
    TGLog("pt1: {%g, %g}, pt2: {%g, %g}", start.h, start.v, end.h, end.v);
    flag = false;
}

void SetUpToolS(TGPtr<TGDB> db, TGPoint where, TGPoint& start, TGPoint& end, bool& flag, bool& shift)
{
    SetUpTool(db, where, start, end, flag);
    shift = false;
}

void SetUpToolOS(TGPtr<TGDB> db, TGPoint where, TGPoint& start, TGPoint& end, bool& flag, bool& latch,
                 bool& toggle, bool& shift)
{
    SetUpTool(db, where, start, end, flag);
    latch = toggle = shift = false;
}

void GetShiftKey(bool& shift, TGPoint& point)
{
    if (ShiftKeyIsDown() == shift)
        return;
    shift = !shift;
    BozoPt(point);
}

void GetOptionKey(bool& latch, bool& toggle, TGPoint& point)
{
    // `latch` holds the key's state at the previous step. For down, down, up, down, starting from
    // false, the toggle flips at the first and fourth steps only.
    const bool wasDown = std::exchange(latch, OptionKeyIsDown());
    if (wasDown || !latch)
        return;
    toggle = !toggle;
    BozoPt(point);
    PlayTapSnd();
}

void GetOptionShiftKeys(bool& latch, bool& toggle, bool& shift, TGPoint& point)
{
    GetOptionKey(latch, toggle, point);
    GetShiftKey(shift, point);
}

bool FallOutOnShiftClick()
{
    // True lets the tool go on with the press; false means that it has been put down.
    if (!WillFallOutOnShiftClick())
        return true;
    PutToolDownByShiftClick();
    return false;
}

bool WillFallOutOnShiftClick()
{
    return TGUserDefaults::ShiftClickResetsPalette();
}

void DelayForTwo()
{
    ShowAndWait(2);
}

void DelayTillMouseUp(double ticks)
{
    const double start = Platform::Time();
    // Keys are consumed too, since a command could delete objects that the caller still uses.
    while (Platform::InputState::HeldButtons() & Qt::LeftButton || Platform::HasReturnedEvent()) {
        // Also reached when the button is already up but a returned event is waiting, such as a
        // release that BecomesDrag gave back.
        const auto event = Platform::NextEvent(Platform::kMouseEvents | Platform::kKeyEvents);
        if (!event || event->type == Platform::Event::Type::LeftMouseUp)
            break;
        CheckEventForSnap(*event); // otherwise, a snap key that is released now would stay held
    }
    // Waits only for the rest: after 0.04 s (2.4 ticks) of 6, 3 more ticks. After 0.2 s the rest
    // is negative, and only the repaints are done.
    ShowAndWait(std::trunc(ticks - (Platform::Time() - start) / kTick));
}

void DoCursorsAndSipSound()
{
    CountTakenUp();
    Platform::SetCursor(Fernworks::filledEyedropper1());
    DelayForTwo();
    Platform::SetCursor(Fernworks::filledEyedropper2());
    DelayForTwo();
    Platform::SetCursor(Fernworks::filledEyedropper3());
    PlaySipSnd();
}

TGPoint InvertMousePoint(TGPtr<TGDB> db, TGPoint point)
{
    return {point.h, db->ViewRect().bottom - point.v};
}

bool CheckMouseOverDrawingWindow(TGPtr<TGDB> db, bool& over)
{
    const bool inside = MouseOverWindow(db);
    // Once false, `over` stays false even if the pointer comes back, while the result tells where
    // it is now.
    over = over && inside;
    return inside;
}
