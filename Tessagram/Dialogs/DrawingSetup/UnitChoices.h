#pragma once

#include "BMUtilities/TGUnitRecord.h"
#include "Tessagramdb/Forms/FormRow.h"

// The entries of the pop-ups for units and accuracies.

inline constexpr EAAccuracy kFiveAngleDecimals = 6;

/// The accuracy to set when switching between fractions and decimals, which use different codes for it.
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
