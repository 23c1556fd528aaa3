/*
 * Declares the functions that draw three help pictures of shape operations.
 */
#pragma once

class HelpPicture;

void DrawClipHelp(HelpPicture& picture);
void DrawCombineHelp(HelpPicture& picture);
void DrawOverlapHelp(HelpPicture& picture);
