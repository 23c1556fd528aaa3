#pragma once

namespace Platform {

/// Whether the program's windows are dark now, judged by their background. False before there is an
/// application; other threads get the main thread's last answer.
bool IsDarkMode();

/// Some desktops make the windows dark and leave the colour of hints as it was. From now on hints then take
/// half of the texts' colour.
void KeepHintsReadable();

} // namespace Platform
