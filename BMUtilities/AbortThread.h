#pragma once

#include "QuorCommon/TGPoint.h"

#include <QString>

#include <atomic>
#include <optional>

/// Tells long loops whether the user wants to cancel. Checks the keyboard once in each period, in seconds,
/// without processing events. It can therefore be called while the program paints or iterates over a drawing.
/// A request stays active until it is cleared or the next event is delivered, since the loop for which it was
/// meant has ended by then.
class TGAbortThread
{
public:
    explicit TGAbortThread(double period) : mPeriod(period) {}

    /// Main thread only. Returns false on other threads.
    bool checkEventQueueForUserCancel() const;

    bool aborted();
    void abort() { mAborted = true; }
    void clearAbort();

private:
    const double mPeriod;
    double mNextCheck = 0;
    std::atomic<bool> mAborted = false;
    std::optional<quint64> mAbortedAtEvent;
};

/// After this call, TGGlobalMouseLocation updates the location if it is older than `period` seconds.
void TGStartMouseTrackingThread(double period);
void TGStopMouseTrackingThread();

/// The last known position of the pointer on the desktop, in logical pixels. (0, 0) until the first update.
/// Can be called on any thread, but only updates on the main thread.
TGTPoint<double> TGGlobalMouseLocation();

/// Measures time for log messages.
class StTimer
{
public:
    StTimer();

    double Reset();
    double ElapsedTime() const;

    void LogElapsedTime(const QString& label) const;
    /// Not limited to gLogLimit messages.
    void LogElapsedTime_(const QString& label) const;

private:
    double mStart;
};
