#pragma once

/// Markers have one handle, in their middle, which moves them.
void InstallMarkerMethods();
