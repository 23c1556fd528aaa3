#pragma once

// The palettes that open from the Window menu. They are closed at first; later, the program remembers which
// were open.

/// Call this after all plug-ins have added their tools.
void OpenFurtherPalettes();
