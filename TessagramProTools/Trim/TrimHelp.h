#pragma once

class HelpPicture;

// Show the drawing before and after, with the points to click.

void DrawTrimHelp(HelpPicture& picture);
void DrawMultiTrimHelp(HelpPicture& picture);
void DrawInxPtsHelp(HelpPicture& picture);
