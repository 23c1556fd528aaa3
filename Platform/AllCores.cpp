#include "Platform/AllCores.h"

#include <QSemaphore>
#include <QThreadPool>

#include <algorithm>
#include <atomic>
#include <thread>
#include <vector>

namespace Platform {

namespace {

using Task = std::function<void()>;

#ifdef TESSAGRAM_SANITIZE_THREADS

/// Uses std::jthread, since the thread sanitizer can't see the locks of QThreadPool.
class Helpers
{
public:
    Helpers(const Task& task, int count)
    {
        for (int started = 0; started < count; ++started)
            mThreads.emplace_back(task);
    }

private:
    std::vector<std::jthread> mThreads;
};

#else

/// A thread pool of our own. Qt paints with the global one, and would have to wait there for our tasks.
QThreadPool& Pool()
{
    static QThreadPool& pool = []() -> QThreadPool& {
        auto& made = *new QThreadPool; // never destroyed: that could block after the application is gone
        made.setMaxThreadCount(CountOfCores());
        return made;
    }();
    return pool;
}

/// Runs the task up to `count` times in parallel, on as many threads as are free.
class Helpers : private QRunnable
{
public:
    Helpers(const Task& task, int count) : mTask(task), mCount(count)
    {
        setAutoDelete(false);
        for (int started = 0; started < count; ++started)
            Pool().start(this);
    }
    /// Withdraws the runs that have not started, and waits for the others.
    ~Helpers() override
    {
        while (mCount > 0 && Pool().tryTake(this))
            --mCount;
        mDone.acquire(mCount);
    }
    Q_DISABLE_COPY(Helpers)

private:
    void run() override
    {
        mTask();
        mDone.release();
    }

    const Task& mTask;
    int mCount;
    QSemaphore mDone;
};

#endif

} // namespace

int CountOfCores()
{
    static const int count = std::max(int(std::thread::hardware_concurrency()), 1);
    return count;
}

void OnAllCores(int count, const std::function<void(int)>& work)
{
    std::atomic<int> next = 0;
    const Task takeWork = [&] {
        for (int number; (number = next++) < count;)
            work(number);
    };
    const Helpers helpers(takeWork, std::max(std::min(count, CountOfCores()) - 1, 0));
    takeWork();
}

} // namespace Platform
