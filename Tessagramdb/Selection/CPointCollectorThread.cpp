#include "Tessagramdb/Selection/CPointCollectorThread.h"

#include "Platform/Input/InputState.h"

#include <chrono>

CPointCollectorThread::CPointCollectorThread(TGPtr<TGDB> db)
    : mActiveWindow(db), mPointer(Platform::InputState::MousePoint()),
      mMonitor(Platform::kMouseEvents, [this](const Platform::Event& event) {
          const std::lock_guard lock(mMutex);
          mPointer = event.devicePoint;
          return false;
      })
{
    mPoints.reserve(500);
}

CPointCollectorThread::~CPointCollectorThread()
{
    cancel();
}

void CPointCollectorThread::start()
{
    if (!mThread.joinable())
        mThread = std::thread(&CPointCollectorThread::main, this);
}

void CPointCollectorThread::cancel()
{
    mCancelled = true;
    if (mThread.joinable())
        mThread.join();
}

void CPointCollectorThread::main()
{
    while (!mCancelled) {
        if (!mSelfSuspended)
            Sample();
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
}

void CPointCollectorThread::Sample()
{
    const std::lock_guard lock(mMutex);
    if (LineLength(mLastPt, mPointer) >= mMinMove)
        mPoints.push_back(mLastPt = mPointer);
}

void CPointCollectorThread::addCollectedPointsToPolygon(TGPolygonRef* polygon)
{
    const std::lock_guard lock(mMutex);
    polygon->Append(mPoints);
    mPoints.clear();
    mPointer = Platform::InputState::MousePoint(); // events in a tool's own loop do not reach the monitor
}

std::vector<TGPoint> CPointCollectorThread::pts() const
{
    const std::lock_guard lock(mMutex);
    return mPoints;
}
