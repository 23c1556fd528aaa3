#pragma once

namespace Platform {

/// Whether a press of that many seconds was shorter than the limit. A tap on a touchpad and a remote pointer
/// report press and release together, quicker than any finger: their length is not known, so they never are.
constexpr bool IsQuickPress(double seconds, double limit)
{
    constexpr double kShortestPress = 0.01;
    return seconds >= kShortestPress && seconds < limit;
}

} // namespace Platform
