#pragma once

#include <functional>

namespace Platform {

/// Seconds since 1 January 2001, steady: it never jumps when the system's clock is set.
double Time();

/// Seconds since the system started.
double SystemUptime();

/// Replaces the clock behind both, for tests; an empty function puts the real one back.
void SetClock(std::function<double()> seconds);

} // namespace Platform
