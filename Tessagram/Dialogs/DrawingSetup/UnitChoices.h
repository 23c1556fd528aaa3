#pragma once

#include "BMUtilities/TGUnitRecord.h"
#include "Tessagramdb/Forms/FormRow.h"

// The entries of the pop-ups for units and accuracies.

inline constexpr EAAccuracy kFiveAngleDecimals = 6;

/// Fractions and decimals count their accuracy differently: this one is taken on changing between them.
constexpr EAccuracy UsualAccuracy(bool isFractional)
{
    constexpr EAccuracy kThreeDecimals = 3;
    constexpr EAccuracy kSixtyFourths = 6;
    return isFractional ? kSixtyFourths : kThreeDecimals;
}

FormChoices LengthUnits();
FormChoices AreaUnits();
FormChoices AngleUnits();

FormChoices DecimalAccuracies();
FormChoices FractionalAccuracies();
FormChoices AngleAccuracies(EAUnits units);
