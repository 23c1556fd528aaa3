#pragma once

#include "BMUtilities/TGUnitRecord.h"
#include "Tessagramdb/Forms/FormRow.h"

// The entries of the pop-ups for units and accuracies.

inline constexpr EAAccuracy kFiveAngleDecimals = 6;

FormChoices LengthUnits();
FormChoices AreaUnits();
FormChoices AngleUnits();

FormChoices DecimalAccuracies();
FormChoices FractionalAccuracies();
FormChoices AngleAccuracies(EAUnits units);
