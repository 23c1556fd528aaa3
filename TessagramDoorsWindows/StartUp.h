#pragma once

/// Reads the settings and attaches the tools to the palette's items. Called once.
void DoorsWindows_Initialize();
/// Saves the settings. Called when the program ends.
void DoorsWindows_SaveSettings();
