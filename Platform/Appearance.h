#pragma once

namespace Platform {

/// Whether the program's windows are dark, judged by their background. Returns false before the application
/// exists. Other threads get the last answer that the main thread got.
bool IsDarkMode();

/// Some desktops use a dark theme, but leave the placeholder text in the color of a light one. Call this
/// once: when such text is hard to read, it is painted in the text color at half opacity.
void KeepHintsReadable();

/// Call this once. When the desktop changes the scale of a screen, each window there keeps its size on the
/// screen, or grows to its minimum size, and is repainted.
void FollowScaleOfScreen();

} // namespace Platform
