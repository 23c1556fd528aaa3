#pragma once

#include "QuorCommon/TGLine.h"

class TGObject;

// The angle of a dimension's text: along the dimension, but never upside down, and horizontal if it would be
// off by less than a degree.

/// Returns 0 unless the flags include rotatedText.
double GetDimTextAngle(unsigned short flags, const TGLine& line);
/// The text angle of a dimension arc.
double FindDATextAngle(const TGObject& dimension);
