#include "Platform/AllCores.h"

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

namespace Platform {

namespace {

/// What the threads of one call share.
class Crew
{
public:
    explicit Crew(int threads) : mWorking(threads) {}

    void HandOver(const std::function<void()>& task)
    {
        Handed handed{task};
        std::unique_lock lock(mMutex);
        mTasks.push_back(&handed);
        mHasNews.notify_one();
        mTaskIsDone.wait(lock, [&] { return handed.isDone; });
    }

    void Leave()
    {
        const std::lock_guard lock(mMutex);
        --mWorking;
        mHasNews.notify_one();
    }

    /// Until all threads have left.
    void Serve()
    {
        std::unique_lock lock(mMutex);
        while (true) {
            mHasNews.wait(lock, [this] { return !mTasks.empty() || mWorking == 0; });
            if (mTasks.empty())
                return;
            Handed* const handed = mTasks.front();
            mTasks.pop_front();
            lock.unlock();
            handed->task();
            lock.lock();
            handed->isDone = true;
            mTaskIsDone.notify_all();
        }
    }

private:
    struct Handed
    {
        const std::function<void()>& task;
        bool isDone = false;
    };

    std::mutex mMutex; ///< of everything here
    std::condition_variable mHasNews, mTaskIsDone;
    std::deque<Handed*> mTasks;
    int mWorking;
};

thread_local Crew* sCrew = nullptr;

} // namespace

int CountOfCores()
{
    return std::max(int(std::thread::hardware_concurrency()), 1);
}

void RunTogether(int threads, const std::function<void(int)>& work)
{
    Crew crew(threads);
    std::vector<std::jthread> all;
    for (int number = 0; number < threads; ++number)
        all.emplace_back([&, number] {
            sCrew = &crew;
            work(number);
            crew.Leave();
        });
    crew.Serve();
}

void InCallersThread(const std::function<void()>& task)
{
    sCrew->HandOver(task);
}

} // namespace Platform
