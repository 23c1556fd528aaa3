#pragma once

/// Reads the settings and gives the palette's items their tools. Once.
void DoorsWindows_Initialize();
