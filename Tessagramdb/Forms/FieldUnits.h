#pragma once

#include "BMUtilities/TGUnitRecord.h"

/// The units for a field in which the value is typed: where a length, an angle or a number is whole with
/// them, up to two more decimals, such as for 11.5 cm in a drawing in metres. The value and its type are
/// those of the field.
TGUnitRecord FieldUnits(TGUnitRecord units, qint32 unitType, double value);
