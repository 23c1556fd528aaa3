/*
 * Builds the entries of the pop-ups: the units from fixed tables, the accuracies in loops. Units
 * and angle accuracies carry their codes explicitly. Decimal and fractional accuracies have only a
 * text, and their positions, counted from 0, agree with the codes that UsualAccuracy() returns, so
 * their order matters.
 */
#include "Tessagram/Dialogs/DrawingSetup/UnitChoices.h"

#include "BMUtilities/NumberStrings.h"

FormChoices LengthUnits()
{
    return {{"Fractional Inches", kFractionalInches},
            {"Feet and Inches", kFeetAndInches},
            "",
            {"Decimal Inches", kInches},
            {"Decimal Feet", kFeet},
            {"Miles", kMiles},
            "",
            {"Millimeters", kMillimetres},
            {"Centimeters", kCentimetres},
            {"Meters", kMetres},
            {"Kilometers", kKilometres},
            {"Pixels", kPixels}};
}

FormChoices AreaUnits()
{
    return {{"Square Inches", kSquareInches},
            {"Square Feet", kSquareFeet},
            {"Acres", kAcres},
            {"Square Miles", kSquareMiles},
            {"Square Millimeters", kSquareMillimetres},
            {"Square Centimeters", kSquareCentimetres},
            {"Square Meters", kSquareMetres},
            {"Hectares", kHectares},
            {"Square Kilometers", kSquareKilometres},
            {"Square Pixels", kSquarePixels}};
}

FormChoices AngleUnits()
{
    return {{"Counterclockwise", kPlainAngle},
            {"Azimuth", kAzimuth},
            {"Bearing", kBearing},
            {"Gradians", kGrads}};
}

FormChoices DecimalAccuracies()
{
    constexpr int kMostDecimals = 12;
    FormChoices choices;
    for (int decimals = 0; decimals <= kMostDecimals; ++decimals)
        choices.emplace_back(NumToString_(0, decimals));
    return choices;
}

FormChoices FractionalAccuracies()
{
    // Entry n is 1 divided by 2 to the power n: "1" is entry 0, 1/64 is entry 6 and 1/1024 is
    // entry 10.
    constexpr int kFinest = 1024;
    FormChoices choices{"1"};
    for (int denominator = 2; denominator <= kFinest; denominator *= 2)
        choices.emplace_back(u"1/%1"_qs.arg(denominator));
    return choices;
}

/// Grads have no minutes or seconds.
FormChoices AngleAccuracies(EAUnits units)
{
    const QString sign = units == kGrads ? QString() : u"°"_qs;
    FormChoices choices;
    // The codes start at 1 for no decimals, hence the subtraction: code 3 shows two decimals, and
    // kFiveAngleDecimals, which is 6, shows five.
    for (EAAccuracy accuracy = 1; accuracy <= kFiveAngleDecimals; ++accuracy)
        choices.emplace_back(NumToString_(0, accuracy - 1) + sign, accuracy);
    // Minutes and seconds take the codes 7 and 8, right after the decimals. The list for grads
    // ends at 6, so those two codes have no entry there.
    if (units != kGrads) {
        choices.emplace_back(u"0° 0'"_qs, kFiveAngleDecimals + 1);
        choices.emplace_back(u"0° 0' 0\""_qs, kFiveAngleDecimals + 2);
    }
    return choices;
}
