/*
 * Turns presses, moves and releases into numbered points and passes them to the hooks. A press
 * opens an action, and the action ends when Done holds after a point, or at the next press or
 * release after an abort. In smart mode, the first movement beyond the tolerance or the first
 * release settles whether releases enter points too.
 */
#include "Tessagram/Tools/CMouseInput.h"

#include <QLineF>

#include <utility>

CMouseInput::CMouseInput(short ptsNeeded, ClickMode mode, double tolerance)
    : mPtsNeeded(ptsNeeded), mDefaultMode(mode), mTolerance(tolerance), mMode(mode)
{
}

void CMouseInput::mouseDown(const Event& event)
{
    // An aborted action stays open until a release. If a press comes first, it closes the old
    // action and starts a new one.
    if (mActionStarted && mAborted)
        EndAction();
    if (mActionStarted)
        return ProcessMouseEvent(event);
    mActionStarted = true;
    mAborted = false;
    mFirstPress = event;
    HandleBeginAction();
    InitializeClickMode(event);
    // If a tool needs only one point and the user drags, the point is the end of the drag. So wait until the
    // mode is known.
    if (mPtsNeeded > 1 || Mode() == kClickClick)
        ProcessMouseEvent(event);
}

void CMouseInput::mouseUp(const Event& event)
{
    if (!mActionStarted)
        return;
    FigureSmartMode(event);
    if (mAborted)
        EndAction();
    else if (Mode() == kClickDrag)
        ProcessMouseEvent(event);
    else if (mPtsHandledCount == 0)
        ProcessMouseEvent(mFirstPress);
}

void CMouseInput::mouseMoved(const Event& event)
{
    if (!Done())
        HandleTrack(event);
}

void CMouseInput::mouseDragged(const Event& event)
{
    if (mActionStarted)
        FigureSmartMode(event);
    mouseMoved(event);
}

void CMouseInput::Abort()
{
    // The exchange makes repeated calls harmless: HandleAbort runs once until the next action
    // clears the flag.
    if (!std::exchange(mAborted, true))
        HandleAbort();
}

void CMouseInput::FigureSmartMode(const Event& event)
{
    if (mMode != kSmart)
        return;
    // With a tolerance of 3, moving by 4 means a drag, while a release at exactly 3 means a click.
    // The first decision holds for the rest of the action.
    if (QLineF(mFirstPress.devicePoint, event.devicePoint).length() > mTolerance)
        mMode = kClickDrag;
    else if (event.type == Event::Type::LeftMouseUp)
        mMode = kClickClick;
}

void CMouseInput::ProcessMouseEvent(const Event& event)
{
    // The count rises only after the hook, which for the first point gets the number 1 while
    // CurrentPtNum still returns 0.
    HandleInput(event, short(mPtsHandledCount + 1));
    ++mPtsHandledCount;
    if (Done())
        EndAction();
}

void CMouseInput::EndAction()
{
    HandleEndAction();
    // mAborted is left alone, so Aborted still answers for the finished action until the next
    // press.
    mActionStarted = false;
    mPtsHandledCount = 0;
    mMode = mDefaultMode;
}

bool ClickInSystem(const EventRecord& event)
{
    constexpr quint16 kOperatingSystemEvent = 15;
    constexpr quint32 kMouseMovedMessage = 0xFA;
    // The top byte holds the kind: 0xFA000000 >> 24 is 0xFA, a mouse move, and gives false.
    return event.what == kOperatingSystemEvent && event.message >> 24 != kMouseMovedMessage;
}
