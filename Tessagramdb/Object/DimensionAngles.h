#pragma once

#include "QuorCommon/TGLine.h"

class TGObject;

// The angle at which the text of a dimension reads: along the dimension, but never upside down, and level
// where it would be turned by less than a degree.

/// Level unless the flags say that the text runs along the line.
double GetDimTextAngle(unsigned short flags, const TGLine& line);
/// Of a dimension arc.
double FindDATextAngle(const TGObject& dimension);
