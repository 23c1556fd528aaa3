#pragma once

#include "BMUtilities/TGUnitRecord.h"

/// Units for lengths on paper, regardless of the scale: millimeters, or inches if the active drawing uses
/// them.
TGUnitRecord PaperUnits();
/// Units for values that are measured in points on paper: line weights and shadows.
TGUnitRecord PointUnits();
