#pragma once

// Old records and preferences measure time in ticks of 1/60 second.

constexpr double TicksToSeconds(long ticks)
{
    return double(ticks) / 60.0;
}

constexpr long SecondsToTicks(double seconds)
{
    return long(seconds * 60);
}
