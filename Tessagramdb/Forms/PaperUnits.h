#pragma once

#include "BMUtilities/TGUnitRecord.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"

/// For lengths on paper, whatever the scale: millimetres, or inches where the drawing in front has them.
TGUnitRecord PaperUnits();
/// For the weights of lines.
TGUnitRecord PenUnits(EPenUnit unit = EPenUnit::points);
