#pragma once

// The sixtieths of a second in which old records and preferences count time.

constexpr double TicksToSeconds(long ticks)
{
    return double(ticks) / 60.0;
}

constexpr long SecondsToTicks(double seconds)
{
    return long(seconds * 60);
}
