#pragma once

#include "QuorCommon/TGLine.h"

class TGObject;

/// Returns a row of equally spaced crosses, from the first point of the line to its last. The row is an
/// object of its own kind, which can be stretched by its ends.
TGObject PointsAlongObject(const TGLine& line, int divisions);
/// A cross with the tool's pen.
TGObject CrossAt(TGPoint where);

/// Called once, when the program starts.
void InstallPointsAlongMethods();
