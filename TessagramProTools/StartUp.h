#pragma once

/// Reads the settings, which are saved when the program ends, and attaches the tools to the palette's items.
/// Called once.
void Fernworks_Initialize();
