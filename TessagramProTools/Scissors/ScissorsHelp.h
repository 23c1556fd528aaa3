#pragma once

class HelpPicture;

/// Draws a box with a gap, and one with a hidden line instead.
void DrawScissorsHelp(HelpPicture& picture);
