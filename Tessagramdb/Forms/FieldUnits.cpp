#include "Tessagramdb/Forms/FieldUnits.h"

#include "Tessagramdb/Dimensions/TypedValues.h"
#include "Tessagramdb/Forms/TGUnitTextField.h"

#include <cmath>

TGUnitRecord FieldUnits(TGUnitRecord units, qint32 unitType, double value)
{
    constexpr int kMostMore = 2;
    constexpr double kWhole = 1e-6;

    if (!IsLengthUnit(unitType) || !units.IsDecimal())
        return units;
    const double shown = ShownLength(units, unitType, value) / ParseUnits(u"1"_qs, units).value_or(1);
    for (EAccuracy decimals = units.Accuracy(); decimals <= units.Accuracy() + kMostMore; ++decimals) {
        const double digits = shown * std::pow(10, decimals);
        if (std::abs(digits - std::round(digits)) < kWhole) {
            units.SetAccuracy(decimals);
            break;
        }
    }
    return units;
}
