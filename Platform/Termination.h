#pragma once

#include <functional>

namespace Platform {

/// Where the system would end the program there and then (SIGTERM), the event loop does this instead. Called
/// once.
void OnTermination(std::function<void()> action);

} // namespace Platform
