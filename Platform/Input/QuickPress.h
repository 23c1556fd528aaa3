#pragma once

namespace Platform {

/// A shorter press is a click if it ends where it began, wherever the pointer was in the meantime: the tip of
/// a pen slips while it comes down, and returns. In seconds.
inline constexpr double kLongestTap = 0.25;

/// Releasing a key sooner is a tap, which can have a meaning of its own. In seconds.
inline constexpr double kLongestKeyTap = 0.2;

/// Whether a mouse press was shorter than the limit, both in seconds. Taps on a touchpad and remote control
/// software report press and release practically at once. Their real length is unknown, so they never count
/// as quick.
constexpr bool IsQuickPress(double seconds, double limit)
{
    constexpr double kShortestPress = 0.01;
    return seconds >= kShortestPress && seconds < limit;
}

} // namespace Platform
