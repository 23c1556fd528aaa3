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

/// Threads of the standard library, since the sanitizer does not see the toolkit's locks.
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

/// Threads that stay for the next time. The toolkit paints with a pool of its own, and would wait for these
/// in the same one.
QThreadPool& Pool()
{
    static QThreadPool& pool = []() -> QThreadPool& {
        auto& made = *new QThreadPool; // never destroyed: that would wait, and may come after the application
        made.setMaxThreadCount(CountOfCores());
        return made;
    }();
    return pool;
}

/// Do the same task so many times at once, as far as there are free threads for it.
class Helpers : private QRunnable
{
public:
    Helpers(const Task& task, int count) : mTask(task), mCount(count)
    {
        setAutoDelete(false);
        for (int started = 0; started < count; ++started)
            Pool().start(this);
    }
    /// Waits for those that have begun.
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
