#pragma once

namespace Platform {

/// Whether the program's windows are dark now, judged by their background. False before there is an
/// application; other threads get the main thread's last answer.
bool IsDarkMode();

} // namespace Platform
