#pragma once

/// Reads the settings, which are written again when the program ends, and gives the palette's items their
/// tools. Once.
void Fernworks_Initialize();
