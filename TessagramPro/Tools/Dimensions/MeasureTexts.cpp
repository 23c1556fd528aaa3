/*
 * Turns lengths and angles into the texts shown while measuring, in the units that GetUnitsSafe
 * returns for the drawing.
 */
#include "TessagramPro/Tools/Dimensions/MeasureTexts.h"

#include "TessagramPro/Text/UnitText.h"
#include "TessagramPro/Tools/Dimensions/DimLineText.h"
#include "Tessagramdb/Dimensions/LengthText.h"

QString MeasureStr(TGPtr<TGDB> db, double length, bool accurate)
{
    const TGUnitRecord units = GetUnitsSafe(db);
    return accurate ? UnitsToAccurateString(units, length) : UnitsToString(units, length);
}

QString DualMeasureStr(TGPtr<TGDB> db, const aDimLineRec& settings, double length, bool accurate)
{
    constexpr short kAllDecimals = 6;
    constexpr short kFinestFraction = 9;
    const TGUnitRecord units = GetUnitsSafe(db);
    // XToMetString and XToEngString get a real length, so the scale is applied here first.
    const double realLength = ScaleToGlobal(units, length);
    QString text;
    if (units.IsInches()) {
        XToMetString(db, realLength, settings.MetChoice, accurate ? kAllDecimals : settings.MNbrDecs, true,
                     text);
        return text;
    }
    // The precision counts fractions or decimals, depending on EngChoice, so each kind has its own
    // finest value for accurate texts: 9 for fractions and 6 for decimals.
    const short precision = settings.EngChoiceFractional()
                                ? (accurate ? kFinestFraction : short(settings.NbrFracs))
                                : (accurate ? kAllDecimals : settings.ENbrDecs);
    XToEngString(db, realLength, settings.EngChoice, precision, true, text);
    return text;
}

QString AngleStr(TGPtr<TGDB> db, double degrees)
{
    return AngleToStringR(degrees, GetUnitsSafe(db));
}
