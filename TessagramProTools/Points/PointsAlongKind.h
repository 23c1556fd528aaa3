#pragma once

#include "QuorCommon/TGLine.h"

class TGObject;

/// A row of equally spaced crosses, from the first point of the line to its last. It is an object of its own
/// kind, which its ends stretch.
TGObject PointsAlongObject(const TGLine& line, int divisions);
/// A cross with the tool's pen.
TGObject CrossAt(TGPoint where);

/// Once, when the program starts.
void InstallPointsAlongMethods();
