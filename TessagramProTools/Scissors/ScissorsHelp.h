#pragma once

class HelpPicture;

/// A box with a gap, and one with a hidden line there.
void DrawScissorsHelp(HelpPicture& picture);
