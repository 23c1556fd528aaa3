/*
 * Chooses how many decimals a field shows. The stored value is first converted to the number the
 * user sees, and DecimalsThatShow then looks for an exact form of it. Types and formats that match
 * no branch keep their units unchanged.
 */
#include "Tessagramdb/Forms/FieldUnits.h"

#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Dimensions/TypedValues.h"
#include "Tessagramdb/Forms/TGUnitTextField.h"

#include <cmath>

namespace {

/// Returns `decimals`, or up to two more if the number is then shown exactly.
int DecimalsThatShow(double number, int decimals)
{
    constexpr int kMostMore = 2;
    constexpr double kWhole = 1e-6;
    // With one decimal, 0.125 gives 1.25, 12.5 and then 125, so three are returned. One third
    // never fits and keeps one.
    for (int more = 0; more <= kMostMore; ++more) {
        const double digits = number * std::pow(10, decimals + more);
        if (std::abs(digits - std::round(digits)) < kWhole)
            return decimals + more;
    }
    return decimals;
}

} // namespace

TGUnitRecord FieldUnits(TGUnitRecord units, qint32 unitType, double value)
{
    constexpr EAAccuracy kWholeDegrees = 1, kFiveDecimals = 6; // above it: minutes and seconds
    const EAAccuracy ofAngles = units.AngleAccuracy();
    if (unitType == kRealUnit) {
        units.SetAccuracy(DecimalsThatShow(value, std::max(units.Accuracy(), 0)));
    } else if (IsLengthUnit(unitType) && units.IsDecimal()) {
        const double shown = ShownLength(units, unitType, value) / ParseUnits(u"1"_qs, units).value_or(1);
        units.SetAccuracy(DecimalsThatShow(shown, units.Accuracy()));
    } else if ((unitType == kAngleUnit || unitType == kDeltaAngle) && ofAngles >= kWholeDegrees &&
               ofAngles <= kFiveDecimals) {
        const double shown = RadToDeg(value) * (units.AngleUnits() == kGrads ? 10.0 / 9 : 1);
        // An angle accuracy is one more than its number of decimals: 1 shows whole degrees.
        const int decimals = DecimalsThatShow(shown, ofAngles - kWholeDegrees);
        units.SetAngleAccuracy(std::min(decimals + kWholeDegrees, kFiveDecimals));
    }
    return units;
}
