#pragma once

#include <functional>

namespace Platform {

/// Seconds since 1 January 2001. Monotonic: it never jumps when the system clock is set.
double Time();

/// Seconds since the system started.
double SystemUptime();

/// Replaces the clock behind both functions, for tests. An empty function restores the real one.
void SetClock(std::function<double()> seconds);

} // namespace Platform
