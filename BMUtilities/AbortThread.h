#pragma once

#include "QuorCommon/TGPoint.h"

#include <QString>

#include <atomic>
#include <optional>

/// Tells long loops that the user wants to cancel. It looks at the keyboard once a period and delivers no
/// event, so that it may be asked while the program paints or walks through a drawing. The request holds
/// until it is cleared or the next event is delivered, since the loop that it was meant for is over then.
class TGAbortThread
{
public:
    explicit TGAbortThread(double period) : mPeriod(period) {}

    /// On the main thread only; false elsewhere.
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

/// From now on the location is sampled anew when the last sample is older than the period.
void TGStartMouseTrackingThread(double period);
void TGStopMouseTrackingThread();

/// The sampled location of the pointer on the desktop, in logical pixels; (0, 0) before the first sample. Any
/// thread may ask; the main thread samples.
TGTPoint<double> TGGlobalMouseLocation();

/// A stopwatch for log lines.
class StTimer
{
public:
    StTimer();

    double Reset();
    double ElapsedTime() const;

    void LogElapsedTime(const QString& label) const;
    /// Without limit.
    void LogElapsedTime_(const QString& label) const;

private:
    double mStart;
};
