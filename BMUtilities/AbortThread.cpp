/*
 * Polls for cancel requests, samples the pointer position at a limited rate and measures elapsed
 * time, all on the clock of Platform::Time() and without starting a thread. aborted() turns a
 * waiting cancel input into a flag that lasts until the event count changes. The start and stop
 * functions share one locked sample with TGGlobalMouseLocation(), which refreshes it on demand.
 */
#include "BMUtilities/AbortThread.h"

#include "Platform/Clock.h"
#include "Platform/Input/InputState.h"
#include "QuorCommon/TGLog.h"

#include <QCoreApplication>
#include <QThread>

#include <mutex>

namespace {

bool IsMainThread()
{
    return qApp && QThread::currentThread() == qApp->thread();
}

struct MouseSample
{
    std::mutex mutex;
    TGTPoint<double> location;
    std::optional<double> period;
    double nextSample = 0;
};

MouseSample& Mouse()
{
    static MouseSample sample;
    return sample;
}

} // namespace

bool TGAbortThread::checkEventQueueForUserCancel() const
{
    return IsMainThread() && Platform::InputState::CancelIsWaiting();
}

bool TGAbortThread::aborted()
{
    // Other threads only read the atomic flag. The plain members mNextCheck and mAbortedAtEvent
    // are used below on the main thread alone.
    if (!IsMainThread())
        return mAborted;
    if (mAborted) {
        const quint64 event = Platform::InputState::EventCount();
        // abort() sets just the flag, so the first call after it records the event count from
        // which the request's life is measured.
        if (!mAbortedAtEvent)
            mAbortedAtEvent = event;
        if (*mAbortedAtEvent == event)
            return true;
        clearAbort();
    }
    const double now = Platform::Time();
    if (now < mNextCheck)
        return false;
    // Counted from now, not from the last due time: after a check at 10.0 with a period of 0.5,
    // calls before 10.5 return false without looking at the input.
    mNextCheck = now + mPeriod;
    if (!checkEventQueueForUserCancel())
        return false;
    mAborted = true;
    mAbortedAtEvent = Platform::InputState::EventCount();
    TGLog("aborted became true");
    return true;
}

void TGAbortThread::clearAbort()
{
    mAbortedAtEvent.reset();
    if (mAborted.exchange(false))
        TGLog("aborted became false");
}

void TGStartMouseTrackingThread(double period)
{
    MouseSample& mouse = Mouse();
    const std::lock_guard lock(mouse.mutex);
    mouse.period = period;
    mouse.nextSample = Platform::Time() + period;
}

void TGStopMouseTrackingThread()
{
    const std::lock_guard lock(Mouse().mutex);
    Mouse().period.reset();
}

TGTPoint<double> TGGlobalMouseLocation()
{
    MouseSample& mouse = Mouse();
    const std::lock_guard lock(mouse.mutex);
    const double now = Platform::Time();
    // On another thread the old location is returned and nextSample stays as it is, so the next
    // call on the main thread does the overdue update.
    if (mouse.period && now >= mouse.nextSample && IsMainThread()) {
        mouse.location = Platform::InputState::MousePoint();
        mouse.nextSample = now + *mouse.period;
    }
    return mouse.location;
}

StTimer::StTimer() : mStart(Platform::Time()) {}

double StTimer::Reset()
{
    return mStart = Platform::Time();
}

double StTimer::ElapsedTime() const
{
    return Platform::Time() - mStart;
}

void StTimer::LogElapsedTime(const QString& label) const
{
    if (gTracingEnabled)
        TGLogInfo("%s: %f", qUtf8Printable(label), ElapsedTime());
}

void StTimer::LogElapsedTime_(const QString& label) const
{
    if (!TGRoutineLogsSuppressed() && gTracingEnabled && TGLogSite::Wants(TGLogLevel::Info))
        TGLogSite::Write(TGLogLevel::Info, "%s: %f", qUtf8Printable(label), ElapsedTime());
}
