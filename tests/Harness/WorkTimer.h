#pragma once

#include <ctime>

/// Measures CPU time, so that a test doesn't fail because the machine is busy.
class WorkTimer
{
public:
    long Milliseconds() const { return (std::clock() - mStart) * 1000 / CLOCKS_PER_SEC; }

private:
    const std::clock_t mStart = std::clock();
};
