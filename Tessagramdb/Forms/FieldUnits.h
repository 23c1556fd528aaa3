#pragma once

#include "BMUtilities/TGUnitRecord.h"

/// Returns the units for a field in which a value is typed. They have up to two more decimals if a length, an
/// angle or a number is then shown exactly, such as 11.5 cm in a drawing in meters. `value` and `unitType`
/// are those of the field.
TGUnitRecord FieldUnits(TGUnitRecord units, qint32 unitType, double value);
