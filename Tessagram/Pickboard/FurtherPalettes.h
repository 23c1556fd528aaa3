#pragma once

// The palettes that open from the Window menu. All are closed at first, and later as they were left.

/// Once the plug-ins have brought their tools.
void OpenFurtherPalettes();
