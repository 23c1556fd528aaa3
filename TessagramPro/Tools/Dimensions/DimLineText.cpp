#include "TessagramPro/Tools/Dimensions/DimLineText.h"

#include "BMUtilities/NumberStrings.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Text/UnitText.h"
#include "Tessagramdb/Dimensions/CoordinateDimensions.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Dimensions/TypedValues.h"

namespace {

constexpr double kInch = Inches2Points(1);
constexpr double kFoot = Inches2Points(12);
constexpr double kMile = kFoot * 5280;

/// Keeps a whole inch from being cut down to the one before by an error of rounding.
constexpr double kSlack = 1e-9;

QString Whole(double number)
{
    return NumToString(number, 0);
}

struct WholeAndFraction
{
    QString Joined(QChar separator) const
    {
        if (fraction.isEmpty())
            return Whole(whole);
        return whole > 0 ? Whole(whole) + separator + fraction : fraction;
    }

    double whole;
    QString fraction; ///< reduced; empty for none
};

/// Counted in the smallest fraction, so that what rounds up carries.
WholeAndFraction InFractions(double value, aNbrFracts finest)
{
    const double parts = 1 << std::clamp(finest, 0, 9);
    const double exact = value * parts;
    const double count = finest > 0 ? std::round(exact) : std::trunc(exact + kSlack);
    const int numerator = int(std::fmod(count, parts));
    const int common = std::gcd(numerator, int(parts));
    return {std::trunc(count / parts),
            numerator > 0 ? u"%1/%2"_qs.arg(numerator / common).arg(int(parts) / common) : QString()};
}

QString Signed(double value, const QString& size)
{
    return value < 0 && size != u'0' ? u'-' + size : size;
}

QString Fractional(double length, bool withFeet, aNbrFracts finest)
{
    const double exact = std::abs(length) / kInch;
    if (!std::isfinite(exact))
        return Whole(exact);
    WholeAndFraction inches = InFractions(exact, finest);
    const double feet = withFeet ? std::trunc(inches.whole / 12) : 0;
    if (feet == 0)
        return Signed(length, inches.Joined(u' ')) + u'"';
    const QString rest = Whole(inches.whole - feet * 12);
    return Signed(length, Whole(feet) + u"'-"_qs + rest) +
           (inches.fraction.isEmpty() ? QString() : u' ' + inches.fraction) + u'"';
}

QString WithoutLastBreak(QString text)
{
    if (text.endsWith(u'\r') || text.endsWith(u'\n'))
        text.chop(1);
    return text;
}

/// In the drawing: its length, or for a base-line dimension how far it lies from its zero point.
double Measure(TGPtr<TGDB> db, const TGObject& dimension, const TGUnitRecord& units)
{
    if (const std::optional<double> running = RunningLength(dimension, units))
        return *running;
    const auto [p1, p2] = dimension.Line();
    if (!dimension.DimFlag(TGDimensionDataRef::baseline))
        return LineLength(p1, p2);
    const TGPoint place = p1 - ZeroPointOf(dimension, CurrentZeroRPt(db));
    return std::abs(IsVertical(p1, p2) ? place.h : place.v);
}

QString InUnitsOf(TGPtr<TGDB> db, const TGObject& dimension, double length, int accuracy)
{
    bool isEnglish = false, showUnit = false;
    aEngChoice english = kEngInches;
    aMetChoice metric = kMetMillimeters;
    DUnitsToChoices(static_cast<signed char>(dimension.Units()), isEnglish, showUnit, english, metric);
    QString text;
    if (isEnglish)
        XToEngString(db, length, english, short(accuracy), showUnit, text);
    else
        XToMetString(db, length, metric, short(accuracy), showUnit, text);
    return text;
}

} // namespace

void ParseUsersStr(const QString& userString, QString& prefix, QString& suffix, bool& showValue)
{
    const QStringList pieces = userString.split(dimensionMarker);
    showValue = userString.isEmpty() || pieces.size() > 1;
    prefix = WithoutLastBreak(pieces.first());
    suffix = WithoutLastBreak(pieces.mid(2).join(QString()));
}

bool GoodDimString(const QString& userString)
{
    const QStringList pieces = userString.split(dimensionMarker);
    return pieces.size() < 2 || !(pieces[1].contains(u'\r') || pieces[1].contains(u'\n'));
}

void XToEngString(TGPtr<TGDB> db, double length, aEngChoice choice, short precision, bool showUnit,
                  QString& text)
{
    if (!IsKnown(choice))
        return;
    if (choice > kEngMiles) {
        text = Fractional(length, choice == kEngFeetAndInches, precision);
        return;
    }
    constexpr std::pair<double, char16_t> kUnits[] = {{kInch, u'"'}, {kFoot, u'\''}, {kMile, u'M'}};
    const auto [size, mark] = kUnits[choice];
    const double value = length / size;
    text = choice == kEngInches ? RoundDoubleToString(value, precision)
                                : NumToString(value, (unsigned long)std::max<short>(precision, 0));
    if (precision > 0)
        RemoveLeadingZero(db, value, text);
    if (showUnit)
        text += mark;
}

void XToMetString(TGPtr<TGDB> db, double length, aMetChoice choice, short decimals, bool showUnit,
                  QString& text)
{
    constexpr std::pair<double, const char*> kUnits[] = {{2.834645669291339, "mm"},
                                                         {28.346456692913385, "cm"},
                                                         {2834.645669291339, "m"},
                                                         {2834645.6692913384, "km"}};
    const auto [size, mark] = IsKnown(choice) ? kUnits[choice] : std::pair(1.0, "");
    const double value = length / size;
    text = RoundDoubleToString(value, decimals);
    if (decimals > 0) {
        RemoveTrailingZeros(text);
        RemoveLeadingZero(db, value, text);
    }
    if (showUnit)
        text += QLatin1String(mark);
}

void RiseToString(double rise, bool isDecimal, short decimals, aNbrFracts finest, QString& text)
{
    text = isDecimal || !std::isfinite(rise) ? NumToString(rise, (unsigned long)std::max<short>(decimals, 0))
                                             : Signed(rise, InFractions(std::abs(rise), finest).Joined(u'-'));
}

void SetDimLineText(TGPtr<TGDB> db, double scale, const QString& userString, TGObject& dimension)
{
    TGUnitRecord units(EUnits(std::abs(dimension.Units())), dimension.Accuracy());
    units.SetScale(scale);
    const auto format = [&](double length, double tolerance = 0) {
        return InUnitsOf(db, dimension, length * scale, UnitsThatShow(units, tolerance).Accuracy());
    };
    const auto deviation = [&](bool isPlus, double tolerance) {
        return (isPlus ? u'+' : u'–') + format(std::abs(tolerance), tolerance);
    };
    QString text, suffix;
    bool showValue = false;
    ParseUsersStr(userString, text, suffix, showValue);
    // The limits of a number that somebody typed lie about that.
    const std::optional<double> typed = showValue ? std::nullopt : ParseUnits(text, units);
    const double value = typed.value_or(Measure(db, dimension, units));
    const double first = dimension.Tolerance1(), second = dimension.Tolerance2();
    const int kind = dimension.NumTolerances();

    QStringList tolerances;
    if (kind == kOneTolerance)
        tolerances = {u'±' + format(std::abs(first), first)};
    else if (kind == kTwoTolerances)
        tolerances = {deviation(first >= 0, first), deviation(second > 0, second)};
    else if (kind == kLimits) {
        const double finer =
            UnitsThatShow(units, first).Accuracy() > UnitsThatShow(units, second).Accuracy() ? first : second;
        tolerances = {format(value + first, finer), format(value + second, finer)};
    }

    if (showValue)
        text += dimensionMarker + (kind == kLimits ? QString() : format(value)) + dimensionMarker;
    for (const QString& tolerance : tolerances)
        text += dimensionToleranceMarker + tolerance + dimensionToleranceMarker;
    dimension.SetDimText(text + suffix);
    RecalDimTextRect(db, dimension);
}

void CalcBaseDimLineCtrPt(TGPoint p1, TGPoint p2, TGObject& dimension)
{
    const int placement = dimension.TextJustification();
    if (placement == kTextCentered)
        return dimension.SetTextCenterPt(p2);
    CalcBaseDimLineCtrPt(p1, p2, placement == kTextByUser ? kTextCentered : placement, dimension);
    if (placement == kTextByUser)
        dimension.SetTextJustification(kTextAbove);
}

void CalcBaseDimLineCtrPt(TGPoint p1, TGPoint p2, int placement, TGObject& dimension)
{
    constexpr double kGap = 3;
    if (placement < kTextAbove || placement > kTextBelow)
        return dimension.SetTextCenterPt(p2);
    const double halfHeight = dimension.TextRect().Height() / 2;
    const double beyond = dimension.TextRect().Width() / 2 + kGap;
    // The two texts of a dual dimension stand one over the other.
    const double stacked = (placement - kTextCentered) * halfHeight;
    const double down = p1.v <= p2.v ? 1 : -1;

    TGPoint offset;
    if (!IsVertical(p1, p2))
        offset = {p2.h < p1.h ? -beyond : beyond, stacked};
    else if (dimension.DimFlag(TGDimensionDataRef::rotatedText))
        offset = {stacked, down * beyond};
    else
        offset = {0, down * (halfHeight + std::abs(stacked) + kGap) + stacked};
    dimension.SetTextCenterPt(p2 + offset);
}

void DimLineToLine(const TGObject& dimension, TGObject& line)
{
    const auto [p1, p2] = dimension.Line();
    line = NewLineLike(dimension, p1, p2);
}
