#pragma once

/// Registers the methods of markers. They have one handle, in the center, which moves them.
void InstallMarkerMethods();
