#pragma once

class TGObject;

// Tidying the polygon object that a flood has traced. Its first and last point stay.

/// Drops the ways out along a loose line and back.
void RemoveSpikes(TGObject& polygon);
/// Drops the points that lie on the line through their neighbours.
void RemoveInLines(TGObject& polygon);
