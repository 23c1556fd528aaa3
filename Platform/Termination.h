#pragma once

#include <functional>

namespace Platform {

/// Where the program would end there and then, the event loop does this instead: when the system asks for its
/// end, and when the terminal closes that it was started in, or gets a Ctrl+C. Called once.
void OnTermination(std::function<void()> action);

} // namespace Platform
