#pragma once

class HelpPicture;

// Before and after, with the points of the steps.

void DrawTrimHelp(HelpPicture& picture);
void DrawMultiTrimHelp(HelpPicture& picture);
void DrawInxPtsHelp(HelpPicture& picture);
