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

/// Samples the place of the pointer on the desktop every 10 ms, for plug-ins that draw freehand. It is made,
/// asked and destroyed on the main thread, which also tells it where the pointer is.
class CPointCollectorThread
{
public:
    explicit CPointCollectorThread(TGPtr<TGDB> db);
    ~CPointCollectorThread();

    void start();
    /// For good; it returns when the last sample has been taken.
    void cancel();

    /// Hands over what has been gathered since the last call.
    void addCollectedPointsToPolygon(TGPolygonRef* polygon);
    std::vector<TGPoint> pts() const;

    TGPtr<TGDB> mActiveWindow;
    std::atomic<double> mMinMove = 0; ///< a sample nearer to the last point is dropped
    std::atomic<bool> mSelfSuspended = false;

private:
    void main();
    void Sample();

    mutable std::mutex mMutex; ///< for these three
    TGPoint mPointer;
    TGPoint mLastPt;
    std::vector<TGPoint> mPoints;

    Platform::EventMonitor mMonitor;
    std::atomic<bool> mCancelled = false;
    std::thread mThread;
};
