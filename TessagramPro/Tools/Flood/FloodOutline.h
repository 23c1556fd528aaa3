#pragma once

class TGObject;

// Clean up the polygon that a flood has traced. Its first and last point always stay.

/// Removes spikes, where the path followed a loose line out and back.
void RemoveSpikes(TGObject& polygon);
/// Removes points that are on the line between their neighbors.
void RemoveInLines(TGObject& polygon);
