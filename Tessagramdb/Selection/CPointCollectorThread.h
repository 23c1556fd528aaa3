// Nothing in the program calls this.

#pragma once

#include "Platform/Input/EventMonitor.h"
#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGPtr.h"

#include <atomic>
#include <mutex>
#include <thread>
#include <vector>

class TGDB;

/// Samples the position of the pointer on the desktop every 10 ms, for plug-ins that draw freehand. Create,
/// use and destroy it on the main thread, which also tells it where the pointer is.
class CPointCollectorThread
{
public:
    explicit CPointCollectorThread(TGPtr<TGDB> db);
    ~CPointCollectorThread();

    void start();
    /// Stops for good. Returns after the last sample.
    void cancel();

    /// Appends the points collected since the last call.
    void addCollectedPointsToPolygon(TGPolygonRef* polygon);
    std::vector<TGPoint> pts() const;

    TGPtr<TGDB> mActiveWindow;
    std::atomic<double> mMinMove = 0; ///< samples closer to the last point are dropped
    std::atomic<bool> mSelfSuspended = false;

private:
    void main();
    void Sample();

    mutable std::mutex mMutex; ///< protects the next three members
    TGPoint mPointer;
    TGPoint mLastPt;
    std::vector<TGPoint> mPoints;

    Platform::EventMonitor mMonitor;
    std::atomic<bool> mCancelled = false;
    std::thread mThread;
};
