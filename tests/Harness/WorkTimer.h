#pragma once

#include <ctime>

/// Counts the time in which the program really works, so that a busy machine does not look like a hang.
class WorkTimer
{
public:
    long Milliseconds() const { return (std::clock() - mStart) * 1000 / CLOCKS_PER_SEC; }

private:
    const std::clock_t mStart = std::clock();
};
