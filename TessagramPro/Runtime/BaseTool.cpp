/*
 * Runs the life of a tool from its press to its ending. The constructor registers the tool with
 * the adapter, the tracking methods call a step function until a click, a key or typed input ends
 * them, and the destructor hands control back and reports an escape or quick click. The ending
 * passes through EndingByKeys first, so keys and typed input take precedence over the pointer.
 */
#include "TessagramPro/Runtime/BaseTool.h"

#include "Platform/Clock.h"
#include "TessagramPro/Feedback/TickleJob.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/TGTX9ToolAdapter.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

BaseTool::BaseTool(TGPtr<TGDB> db) : mDB(db), mBuffer(db), mLoop(db), mPressTime(mLoop.LastEventTime())
{
    CleanUpGTickleBuffer();
    if (TGTX9ToolAdapter* const adapter = TGTX9ToolAdapter::CurrentTX9Tool()) {
        // Remembers the tool that was active, so that tools can be nested and the destructor can
        // restore the outer one.
        mOuterTool = adapter->ActiveTool();
        adapter->SetActiveTool(this);
        mClickIsTyped = adapter->TakeTypedClick();
    }
    if (mClickIsTyped)
        mLoop.BeginWithTypedClick();
}

BaseTool::~BaseTool()
{
    TGTX9ToolAdapter* const adapter = TGTX9ToolAdapter::CurrentTX9Tool();
    // If another tool has taken over, its registration must stay.
    if (!adapter || adapter->ActiveTool() != this)
        return;
    adapter->SetActiveTool(mOuterTool);
    if (!mWorking)
        return;
    // A cancelled input counts as an escape, even if the loop itself saw none.
    if (mLoop.Escaped() || mTypingWasCancelled)
        adapter->NoteEscape();
    else if (mLoop.MouseUp() && QuickToolClick(mPressTime, mLoop.LastEventTime()))
        adapter->NoteQuickClick();
}

BaseTool::Ending BaseTool::TrackTwoPhases(TGPoint click, const TGPoint& start, const TGPoint& end,
                                          const std::function<Typing(Phase)>& step)
{
    if (!mIsOneStep)
        CountStep();
    Typing typing = Typing::none;
    double releaseTime = mPressTime;
    // Runs the step at least once, so even the shortest press gives a result.
    do
        typing = step(Phase::buttonHeld);
    while (mLoop.MouseDown(releaseTime));
    if (const auto ending = EndingByKeys(typing))
        return *ending;
    // A typed click has no button to hold, so it goes straight on to the second phase. Otherwise
    // the times and points decide whether this was a drag or the first of two clicks.
    const bool goesOn = mClickIsTyped || DoClickClick(mDB, mPressTime, releaseTime, click, start, end);
    // Remembered for IsMeant, which rejects a gesture that was a mere click.
    mOnlyClicked = !goesOn && IsClick();
    if (!goesOn)
        return QuickToolClick(mPressTime, releaseTime) ? Ending::quickClick : Ending::pointed;

    if (mIsOneStep) // the tip only describes the start of the gesture
        SayInStrip(kClickWhereItEnds);
    return TrackUntilClick([&] { return step(Phase::betweenClicks); });
}

BaseTool::Ending BaseTool::TrackNextPoint(const std::function<Typing()>& step)
{
    CountStep();
    return TrackUntilClick(step);
}

BaseTool::Ending BaseTool::TrackUntilClick(const std::function<Typing()>& step)
{
    Typing typing = Typing::none;
    bool byEnter = false;
    do {
        mLoop.CallZoomer();
        // No step after an escape, since the loop is about to end and the result would be
        // discarded.
        if (!mLoop.Escaped())
            typing = step();
    } while (mLoop.MouseDown(byEnter));
    // Enter without accepted typing cancels, while a click gives a point.
    return EndingByKeys(typing).value_or(byEnter ? Ending::cancelled : Ending::pointed);
}

std::optional<BaseTool::Ending> BaseTool::EndingByKeys(Typing typing) const
{
    // Escape wins even over accepted input. An empty result means that keys did not decide, and
    // the caller looks at the pointer.
    if (mLoop.Escaped() || typing == Typing::cancelled)
        return Ending::cancelled;
    return typing == Typing::accepted ? std::optional(Ending::typed) : std::nullopt;
}

void BaseTool::SetStepsDone(size_t count) const
{
    if (TGTX9ToolAdapter* const adapter = TGTX9ToolAdapter::CurrentTX9Tool())
        adapter->SetStepsDone(count);
}

void BaseTool::CountStep() const
{
    if (const TGTX9ToolAdapter* const adapter = TGTX9ToolAdapter::CurrentTX9Tool())
        SetStepsDone(adapter->stepsDone() + 1);
}

void BaseTool::WorkOn(const TGObjectList& list)
{
    mMeasuredLayer.reset(); // otherwise the new one would restore the old layer at its end
    mMeasuredLayer = std::make_unique<StLayerOfList>(mDB, list);
}

bool BaseTool::PressPauses(TGPoint click)
{
    constexpr double kShortestPause = 0.1, kLongestClick = 0.25; // seconds
    const TGPoint press = UnsnappedClick(mDB, click);
    // The tolerance is on the screen, so it is divided by the zoom: 4 at a zoom of 2 allows 2 in
    // the drawing. Both positions are unsnapped, so a jump to a snap point does not count as
    // movement.
    const double mostOfClick = TGUserDefaults::SmartClickTolerance() / mDB->Zoom();
    while (!mLoop.MouseUp()) {
        TGPoint snapped;
        mLoop.NewTGMouseQuick(snapped);
        if (mLoop.Escaped())
            return false;
        const double held = Platform::Time() - mPressTime;
        // Movement settles the question at once: after 0.05 seconds it is a plain drag, after 0.15
        // seconds the press had paused. Without movement, holding for 0.25 seconds is enough, and
        // an earlier release is a click.
        if (LineLength(press, mDB->UnsnappedPt()) > mostOfClick)
            return held >= kShortestPause;
        if (held >= kLongestClick && !mLoop.MouseUp()) // a busy program may see a short click late
            return true;
    }
    return false;
}

BaseTool::Typing BaseTool::TypeOnTab(const std::function<bool()>& edit)
{
    if (!mLoop.TabForEditWindow())
        return Typing::none;
    // Kept beyond this call, since the destructor reports it. A later accepted input clears it
    // again.
    mTypingWasCancelled = !edit();
    return mTypingWasCancelled ? Typing::cancelled : Typing::accepted;
}

bool BaseTool::IsMeant(Ending ending, TGPoint start, TGPoint end) const
{
    // Typed input counts even if both points coincide. A pointed ending needs points that can be
    // told apart on the screen, and other endings are refused.
    return ending == Ending::typed ||
           (ending == Ending::pointed && !mOnlyClicked && !SimilarOnScreen(mDB, start, end));
}

void SetBasicDrawingToolCursor()
{
    SetToolCursor(Fernworks::smallPlusCsr());
}
