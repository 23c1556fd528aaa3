#pragma once

/// Reads the settings and gives the palette's items their tools. Once.
void DoorsWindows_Initialize();
/// Saves the settings that are to be remembered. It is called when the program ends.
void DoorsWindows_SaveSettings();
