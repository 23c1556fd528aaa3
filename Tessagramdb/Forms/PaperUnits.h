#pragma once

#include "BMUtilities/TGUnitRecord.h"

/// For lengths on paper, whatever the scale: millimetres, or inches where the drawing in front has them.
TGUnitRecord PaperUnits();
/// For what is counted in points there: the weights of lines, and shadows.
TGUnitRecord PointUnits();
