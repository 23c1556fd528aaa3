#include "Platform/AllCores.h"

#include <algorithm>
#include <atomic>
#include <thread>
#include <vector>

namespace Platform {

int CountOfCores()
{
    static const int count = std::max(int(std::thread::hardware_concurrency()), 1);
    return count;
}

void OnAllCores(int count, const std::function<void(int)>& work)
{
    std::atomic<int> next = 0;
    const auto takeWork = [&] {
        for (int number; (number = next++) < count;)
            work(number);
    };
    std::vector<std::jthread> helpers;
    for (int threads = 1; threads < std::min(count, CountOfCores()); ++threads)
        helpers.emplace_back(takeWork);
    takeWork();
}

} // namespace Platform
