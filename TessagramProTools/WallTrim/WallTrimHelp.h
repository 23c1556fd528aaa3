/*
 * Declares the function that draws the help for trimming walls.
 */
#pragma once

class HelpPicture;

void DrawWallTrimHelp(HelpPicture& picture);
