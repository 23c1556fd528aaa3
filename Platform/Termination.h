#pragma once

#include <functional>

namespace Platform {

/// Runs the action in the event loop instead of terminating at once, when the system asks the program to
/// quit, its terminal is closed, or someone presses Ctrl+C there. Call this only once.
void OnTermination(std::function<void()> action);

} // namespace Platform
