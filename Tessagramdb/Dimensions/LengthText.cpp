/*
 * Turns lengths, areas and angles into text, and picks accuracies and round numbers that suit such
 * text. Lengths in points are first scaled to real inches or centimeters, then written either as
 * feet, inches and fractions or as decimals of the chosen unit. Angles in radians are first
 * adapted to the unit system (grads, bearing, azimuth or plain degrees) and then written as
 * decimals or as degrees, minutes and seconds. The functions that change accuracy work on copies
 * of the unit record and return them, so the caller's record stays as it was. The form of a length
 * defaults to one that depends on a global flag, the only state kept here.
 */
#include "Tessagramdb/Dimensions/LengthText.h"

#include "BMUtilities/NumberStrings.h"
#include "BMUtilities/TGUnitRecord.h"
#include "Kitextras/Strings.h"
#include "QuorCommon/TGAngles.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/Turns.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <algorithm>
#include <cmath>

bool gPreciseInfo = true;

// The header uses this as a default argument, so it is evaluated anew at each call that omits the
// form. A change of the flag therefore affects the next conversion.
LengthForm DefaultLengthForm()
{
    return gPreciseInfo ? LengthForm::readout : LengthForm::drawn;
}

namespace {

constexpr int kMostDecimals = 15; // a double has no more significant digits

struct DisplayUnit
{
    double size; // in inches or centimeters, or in their squares
    // For lengths, a leading space is part of the name and separates it from the number; the tool
    // form trims it. Area names have none because AreaToString inserts the space.
    const char* name;
};

DisplayUnit LengthUnit(EUnits units)
{
    // The size is in centimeters here: 72 points are 2.54 cm. Units that show points must
    // therefore have a base of centimeters, not inches.
    if (units == kTypographicPoints)
        return {2.54 / 72, " pt"};
    switch (units) {
    case kInches:
        return {1, "\""};
    case kFeet:
        return {12, "'"};
    case kMiles:
        return {63360, " M"};
    case kMillimetres:
        return {0.1, " mm"};
    case kCentimetres:
        return {1, " cm"};
    case kMetres:
        return {100, " m"};
    case kKilometres:
        return {100'000, " km"};
    case kPixels:
        return {1, " px"};
    default:
        return {1, ""};
    }
}

// Sizes are squares of the length sizes: a square foot is 12 × 12 = 144 square inches, and an acre
// is 43,560 square feet, or 6,272,640 square inches.
DisplayUnit AreaUnit(EAreaUnits units)
{
    switch (units) {
    case kSquareInches:
        return {1, "Sq in"};
    case kSquareFeet:
        return {144, "Sq ft"};
    case kAcres:
        return {6'272'640, "acres"};
    case kSquareMiles:
        return {4'014'489'600, "Sq miles"};
    case kSquareMillimetres:
        return {0.01, "Sq mm"};
    case kSquareCentimetres:
        return {1, "Sq cm"};
    case kSquareMetres:
        return {10'000, "Sq m"};
    case kHectares:
        return {100'000'000, "ha"};
    case kSquareKilometres:
        return {10'000'000'000, "Sq km"};
    default:
        return {1, ""};
    }
}

QString Name(const DisplayUnit& unit)
{
    return *unit.name ? LocalizedText(QString::fromLatin1(unit.name)) : QString();
}

/// A value that is rounded to 0 has no minus sign.
QString Decimal(double value, int places)
{
    constexpr double kHalf = 0.5 - 1e-9; // a computed length can be slightly less than half
    // Compares in units of the last place. With 2 places, -0.004 gives 0.4, which is below a half,
    // so 0 is formatted and not "-0.00".
    const bool isZero = std::abs(value) * std::pow(10, places) < kHalf;
    return NumToString_(isZero ? 0 : value, (unsigned long)places);
}

/// Keeps the separators for thousands.
QString WithoutTrailingZeros(const QString& number)
{
    const QChar separator = DecimalSeparator();
    // Without a separator, zeros at the end belong to the whole number, as in 100, and must stay.
    if (!number.contains(separator))
        return number;
    const QString text = StringByRemovingTrailingZeros(number);
    return text.endsWith(separator) ? text.chopped(1) : text;
}

// Takes inches or centimeters and divides by the unit's size: 30 inches in feet become 2.5.
QString DecimalLength(const TGUnitRecord& units, double value, LengthForm form)
{
    const DisplayUnit unit = LengthUnit(units.Units());
    const int places = std::clamp(units.Accuracy(), 0, kMostDecimals);
    const bool ofTool = form == LengthForm::ofTool;
    QString text = Decimal(value / unit.size, places);
    // The tool form ignores the setting for trailing zeros: inches keep them, and other units lose
    // them.
    if (ofTool ? !units.IsInches() : units.RemoveTrailingZeros())
        text = WithoutTrailingZeros(text);
    if (ofTool && units.RemoveLeadingZeros())
        text = WithoutLeadingZero(text);
    const QString name = units.ShowUnits() ? Name(unit) : QString();
    return text + (ofTool ? name.trimmed() : name);
}

/// Returns for example "1/2", in lowest terms.
QString Fraction(int numerator, int denominator)
{
    // Halving is enough because the denominator is a power of two: 12/16 becomes 6/8, then 3/4.
    // The loop ends at the latest when the denominator is 1.
    while (numerator % 2 == 0 && denominator % 2 == 0) {
        numerator /= 2;
        denominator /= 2;
    }
    return NumToString_(numerator) + u'/' + NumToString_(denominator);
}

/// Returns the decimals of a value below 1, including the separator.
QString Decimals(double fraction, bool withoutTrailingZeros)
{
    // Formats 0.275 as "0.2750", strips the zeros if asked, and then drops the digit before the
    // separator, which leaves ".275".
    const QString text = NumToString_(fraction, 4);
    return (withoutTrailingZeros ? WithoutTrailingZeros(text) : text).mid(1);
}

constexpr int kFinestFraction = 11; // 1/2048

// First snaps a value within 1e-9 of a multiple of 1/4096 to it, so that 2.4999999999 counts as
// 2.5 and rounds to 3, not 2. Only accuracy 0 then reduces the value to whole inches; finer
// accuracies are rounded later, with the fraction.
double RoundedInches(double value, const TGUnitRecord& units, LengthForm form)
{
    constexpr double kRounding = 1e-9;
    // A half of any fraction is a multiple of this. A computed length can be slightly less than half.
    constexpr double kFinestHalf = 0.5 / (1 << kFinestFraction);
    if (const double exact = std::round(value / kFinestHalf) * kFinestHalf;
        std::abs(value - exact) < kRounding)
        value = exact;
    if (units.Accuracy() != 0)
        return value;
    // Tools truncate the value, but must ignore a rounding error just below a whole number.
    return form == LengthForm::ofTool ? std::trunc(value * (1 + kRounding)) : std::round(value);
}

// Splits the magnitude into whole inches and a rest, writes the rest as a fraction or decimals,
// and only then separates the feet. The sign is added at the very end, because flooring a negative
// value would split it wrongly: -2.25 would give -3.
QString FractionalLength(const TGUnitRecord& units, double value, LengthForm form)
{
    constexpr double kNoFraction = 0.001;

    // The subtractions below would turn infinity into NaN.
    if (!std::isfinite(value))
        return NumToString_(value);
    value = RoundedInches(value, units, form);
    const bool withFeet = units.Units() == kFeetAndInches;
    double inches = std::floor(std::abs(value));
    const double rest = std::abs(value) - inches;

    QString fraction; // such as " 1/2" or ".5", to follow the inches
    if (rest > kNoFraction) {
        // The accuracy is the exponent of the denominator: 3 means eighths. The clamp also keeps
        // the shift in a valid range.
        const int denominator = 1 << std::clamp(units.Accuracy(), 0, kFinestFraction);
        // In eighths, a rest of 0.27 gives 2.16, rounded to 2 and shown as 1/4. A rest of 0.97
        // gives 8 of 8, which is carried into the inches instead of being shown as a fraction.
        const int numerator = int(std::round(rest * denominator));
        // Here 0.3 in eighths is shown as decimals, because 1/4 would hide the difference.
        if (form == LengthForm::readout && TGUserDefaults::ExtraAccuracy() &&
            !Divisible(rest, 1.0 / denominator, kNoFraction))
            fraction = Decimals(rest, units.RemoveTrailingZeros());
        else if (numerator == denominator)
            ++inches;
        else if (numerator > 0)
            fraction = u' ' + Fraction(numerator, denominator);
    }
    // Must follow the carry from the fraction: 11.97 inches in eighths become 12, and so 1 foot
    // and 0 inches rather than 12 inches.
    const double feet = withFeet ? std::floor(inches / 12) : 0;
    inches -= feet * 12;

    const bool hasWhole = feet != 0 || inches != 0;
    const bool isZero = !hasWhole && fraction.isEmpty();
    // After feet, a 0 is kept before the fraction, as in 1'-0 1/2". Without whole feet or inches
    // only the fraction remains, and trimming removes its leading space.
    QString text = hasWhole || isZero ? NumToString_(inches) + fraction : fraction.trimmed();
    // With feet and inches the marks are written even if units are hidden, since they tell the two
    // numbers apart.
    if (withFeet || units.ShowUnits())
        text += LocalizedText(u"\""_qs);
    if (feet != 0) {
        const QChar separator = form == LengthForm::readout ? u' ' : u'-';
        text = NumToString_(feet) + LocalizedText(u"'"_qs) + separator + text;
    }
    // A small negative value whose text is 0 gets no minus sign.
    return value < 0 && !isZero ? u'-' + text : text;
}

enum class WholeTurn { readsAsNone, reads360 };

QString DecimalDegrees(double angle, const TGUnitRecord& units, WholeTurn whole)
{
    // Accuracy 1 means no decimals and 6 means five. AngToString calls this only for that range.
    const int places = units.AngleAccuracy() - 1;
    // RAngleToString has already multiplied the angle by 10/9, so the conversion to degrees yields
    // grads. Whole turns are not removed from them.
    if (units.AngleUnits() == kGrads)
        return Decimal(RadToDeg(angle), places);
    // The remainder keeps the sign, so -450° becomes -90°.
    const double degrees = RadToDeg(std::fmod(angle, 2 * kPi));
    // Tells whether the rounded text would read 360. With one decimal, 359.97 is 0.3 steps away
    // and would, so it is shown as 0 unless a whole turn was asked for.
    const auto readsAsWholeTurn = [places](double value) {
        return std::abs(360 - std::abs(value)) * std::pow(10, places) <= 0.5;
    };
    // Tests the angle before reduction, because the remainder of a full turn is already 0. Two
    // turns do not match and are shown as 0.
    if (whole == WholeTurn::reads360 && readsAsWholeTurn(RadToDeg(angle)))
        return Decimal(std::copysign(360, angle), places) + u'°';
    return Decimal(readsAsWholeTurn(degrees) ? 0 : degrees, places) + u'°';
}

// Rounds to whole seconds first and derives the minutes from them, so that a carry can pass
// through both. For example, 29.99999° is 3600 seconds past 29°, which becomes 60 minutes and then
// 30° 0'.
QString DegreesAndMinutes(double angle, bool withSeconds)
{
    const double total = std::abs(RadToDeg(angle));
    double degrees = std::floor(total);
    double seconds = std::round((total - degrees) * 3600);
    double minutes = std::floor(seconds / 60);
    seconds -= minutes * 60;
    if (!withSeconds && seconds >= 30)
        ++minutes;
    if (minutes >= 60) {
        ++degrees;
        minutes = 0;
    }
    // Also catches a carry: 359.99999° has been rounded up to 360 and becomes 0.
    if (total != 360) // a full turn
        degrees = std::fmod(degrees, 360);

    // Dropped seconds do not count, so an angle of -20 seconds shown in minutes has no minus sign.
    const bool isZero = degrees == 0 && minutes == 0 && (!withSeconds || seconds == 0);
    QString text = angle < 0 && !isZero ? u"-"_qs : QString();
    text += NumToString_(degrees) + u"° "_qs + NumToString_(minutes) + u'\'';
    if (withSeconds)
        text += u' ' + NumToString_(seconds) + u'"';
    return text + u' ';
}

QString AngToString(double angle, const TGUnitRecord& units, WholeTurn whole = WholeTurn::readsAsNone)
{
    constexpr int kFiveDecimals = 6;
    constexpr int kMinutes = 7;

    const EAAccuracy accuracy = units.AngleAccuracy();
    if (accuracy >= 1 && accuracy <= kFiveDecimals)
        return DecimalDegrees(angle, units, whole);
    // Any accuracy outside 1 to 7, including 0, shows seconds.
    return DegreesAndMinutes(angle, accuracy != kMinutes);
}

/// Returns for example "N 30° E": starts from north or south, whichever is nearer, and turns to the east or
/// west.
QString BearingToString(double direction, const TGUnitRecord& units)
{
    constexpr double kOnAxis = 0.0001;

    // Grows counterclockwise from north, so a quarter turn is west, not east.
    double fromNorth = direction - units.ReferenceAngle();
    MakeAnglePositive(fromNorth);
    const auto isAt = [&](double axis) { return std::abs(fromNorth - axis) < kOnAxis; };
    // A direction a trace clockwise of north is close to a full turn, so both ends of the range
    // are tested.
    if (isAt(0) || isAt(2 * kPi))
        return u"N"_qs;
    if (isAt(kPi / 2))
        return u"W"_qs;
    if (isAt(kPi))
        return u"S"_qs;
    if (isAt(3 * kPi / 2))
        return u"E"_qs;

    if (fromNorth < kPi / 2)
        return u"N "_qs + AngToString(fromNorth, units) + u" W"_qs;
    if (fromNorth < kPi)
        return u"S "_qs + AngToString(kPi - fromNorth, units) + u" W"_qs;
    if (fromNorth < 3 * kPi / 2)
        return u"S "_qs + AngToString(fromNorth - kPi, units) + u" E"_qs;
    // For example, 330° counterclockwise from north is 30° toward the east.
    return u"N "_qs + AngToString(2 * kPi - fromNorth, units) + u" E"_qs;
}

// Absolute directions depend on where the unit system starts counting; differences do not. A
// bearing has no meaning for a difference, which is therefore written as plain degrees.
QString RAngleToString(double angle, const TGUnitRecord& units, bool absolute,
                       WholeTurn whole = WholeTurn::readsAsNone)
{
    switch (units.AngleUnits()) {
    case kGrads:
        return AngToString(angle * 10 / 9, units);
    case kBearing:
        return absolute ? BearingToString(angle, units) : AngToString(angle, units, whole);
    case kAzimuth: {
        // Azimuths run clockwise from north, while angles run counterclockwise from the
        // horizontal. A direction of 0° thus reads 90°, and 180° reads 270°. For a difference only
        // the sense of rotation is reversed.
        double clockwise = -angle;
        if (absolute) {
            clockwise += kPi / 2;
            MakeAnglePositive(clockwise);
        }
        return AngToString(clockwise, units, whole);
    }
    default:
        return AngToString(angle, units, whole);
    }
}

bool IsWhole(double number)
{
    constexpr double kRounding = 1e-6;
    // The remainder is the signed distance to the nearest whole number, so values just below and
    // just above one both pass.
    return std::abs(std::remainder(number, 1)) < kRounding;
}

/// Returns the first accuracy from `accuracy` to `finest` that shows the value exactly. If there is none,
/// returns the first one with a relative error of at most 5 % or, for fractions, that does not show 0.
int AccuracyThatShows(double value, int base, int accuracy, int finest)
{
    // Counts the steps of the last place: 0.125 with base 10 gives 1.25, 12.5 and then 125, so
    // three decimals show it exactly.
    const auto countAt = [&](int finer) { return std::abs(value) * std::pow(base, finer); };
    for (int finer = accuracy; finer <= finest; ++finer)
        if (IsWhole(countAt(finer)))
            return finer;
    // For 1/3, one decimal gives 3.33 steps, and the error of 0.33 exceeds 5 % of that. Two
    // decimals give 33.3 steps, which is close enough.
    const auto isTooCoarse = [base](double count) {
        return base == 10 ? std::abs(std::round(count) - count) > 0.05 * count : count < 0.5;
    };
    while (accuracy < finest && isTooCoarse(countAt(accuracy)))
        ++accuracy;
    return accuracy;
}

} // namespace

QString UnitsToString(const TGUnitRecord& units, double length, LengthForm form)
{
    // The scale converts drawn to real size, and the unit length converts points to inches or
    // centimeters. With a scale of 10 and 72 points per unit, 36 points are 5 units.
    return NumberToString(units, units.Scale() * length / units.UnitLength(), form);
}

TGUnitRecord FineUnits(TGUnitRecord units)
{
    constexpr EAccuracy kSixtyFourths = 6;
    constexpr EAccuracy kDecimals = 7;
    units.SetRemoveTrailingZeros(true);
    // Keeps an accuracy that is already finer. Fractions count in powers of two, so 6 means 1/64.
    units.SetAccuracy(std::max(units.Accuracy(), units.IsDecimal() ? kDecimals : kSixtyFourths));
    return units;
}

TGUnitRecord UnitsThatShow(TGUnitRecord units, double length)
{
    constexpr int kDecimals = 7, kFinestFraction = 9;
    // Decimals are tested in the unit that is shown, hence the division by its size below.
    // Fractions are always of an inch, so they are tested on the undivided value, down to 1/512.
    const double value = units.Scale() * length / units.UnitLength();
    units.SetAccuracy(units.IsDecimal() ? AccuracyThatShows(value / LengthUnit(units.Units()).size, 10,
                                                            units.Accuracy(), kDecimals)
                                        : AccuracyThatShows(value, 2, units.Accuracy(), kFinestFraction));
    return units;
}

TGUnitRecord UnitsThatShowAngle(TGUnitRecord units, double angle)
{
    constexpr EAAccuracy kFiveDecimals = 6, kMinutes = 7, kSeconds = 8;
    const EAAccuracy accuracy = units.AngleAccuracy();
    const double degrees = RadToDeg(angle) * (units.AngleUnits() == kGrads ? 10.0 / 9 : 1);
    // Accuracies are one more than the number of decimals, so 1 is subtracted for the search and
    // added again. For example, 12.345° with accuracy 2 needs three decimals and gets accuracy 4.
    if (accuracy >= 1 && accuracy <= kFiveDecimals)
        units.SetAngleAccuracy(AccuracyThatShows(degrees, 10, accuracy - 1, kFiveDecimals - 1) + 1);
    else if (accuracy == kMinutes && !IsWhole(degrees * 60))
        units.SetAngleAccuracy(kSeconds);
    return units;
}

QString PerimeterToString(const TGUnitRecord& units, double perimeter)
{
    return UnitsToString(units, perimeter);
}

QString NumberToString(const TGUnitRecord& units, double value, LengthForm form)
{
    return units.IsFractional() ? FractionalLength(units, value, form) : DecimalLength(units, value, form);
}

// Works in the shown unit and converts back at the end. With one decimal, 3.14 mm is 31.4 steps,
// not whole, so the next of 1, 2, 5 and 10 is taken: 5 mm, returned as 0.5 cm. Fractional units go
// up to a power of two instead: 1.3 becomes 2.
double NextRoundNumber(const TGUnitRecord& units, double value)
{
    constexpr double kRounding = 1e-6;
    const int places = std::clamp(units.Accuracy(), 0, kMostDecimals);
    const double finest = units.IsFractional() ? std::exp2(-places) : std::pow(10, -places);
    const double size = LengthUnit(units.Units()).size, shown = value / size, steps = shown / finest;
    if (steps > 0.5 && std::abs(steps - std::round(steps)) < kRounding)
        return value;
    // Zero and negative values are raised to one step of the accuracy, which also keeps the
    // logarithms defined.
    const double least = std::max(shown, finest);
    if (units.IsFractional())
        return std::exp2(std::ceil(std::log2(least)));
    const double magnitude = std::pow(10, std::floor(std::log10(least)));
    for (const double digit : {1, 2, 5})
        if (digit * magnitude >= least)
            return digit * magnitude * size;
    return 10 * magnitude * size;
}

QString AreaToString(const TGUnitRecord& units, double area)
{
    const DisplayUnit unit = AreaUnit(units.AreaUnits());
    // A factor for lengths, so it is applied twice to an area. With a scale of 10 and 72 points
    // per unit, 5184 square points are 100 square units.
    const double pointsToUnits = units.Scale() / units.AreaUnitLength();
    const int places = std::clamp(units.AreaAccuracy(), 0, kMostDecimals);
    QString text = Decimal(area * pointsToUnits * pointsToUnits / unit.size, places);
    if (DefaultLengthForm() == LengthForm::drawn && units.RemoveTrailingZeros())
        text = WithoutTrailingZeros(text);
    return text + u' ' + Name(unit);
}

QString AngleToString(const TGUnitRecord& units, double direction)
{
    return RAngleToString(direction, units, true);
}

QString DeltaAngleToString(const TGUnitRecord& units, double difference, LengthForm form)
{
    const QString text = RAngleToString(difference, units, false);
    if (form == LengthForm::readout || !units.RemoveTrailingZeros())
        return text;
    // The degree sign would hide the trailing zeros, so it is taken off first and put back:
    // "12.50°" becomes "12.5°".
    const QString mark = text.endsWith(u'°') ? u"°"_qs : QString();
    return WithoutTrailingZeros(text.chopped(mark.size())) + mark;
}

QString TurnToString(const TGUnitRecord& units, double turn)
{
    return RAngleToString(turn, units, false, WholeTurn::reads360);
}

void PointToString(const TGUnitRecord& units, const TGPoint& point, QString* horizontal, QString* vertical,
                   bool fromGlobalOrigin)
{
    const TGPtr<TGDB> drawing = ActiveDrawingWindow();
    // Without an active drawing the zero point is used, even if the global origin was asked for.
    TGPoint fromOrigin = point - (fromGlobalOrigin && drawing ? drawing->GetGlobalCordPt() : units.ZeroPt());
    if (drawing && drawing->VerticalAxisFlipped())
        fromOrigin.v = -fromOrigin.v;
    if (horizontal)
        *horizontal = UnitsToString(units, fromOrigin.h);
    if (vertical)
        *vertical = UnitsToString(units, fromOrigin.v);
}

QString StringWithThousandSeperators(const QString& number)
{
    const QChar separator = GetThousandSep();
    if (separator.isNull() || number.isEmpty())
        return number;

    // Skips a sign, either a hyphen or a true minus, so that digits are counted from the first
    // one.
    const qsizetype begin = QStringView(u"+-\u2212").contains(number.front()) ? 1 : 0;
    qsizetype end = begin;
    while (end < number.size() && number[end] >= u'0' && number[end] <= u'9')
        ++end;
    QString grouped = number;
    // Goes from right to left so that an insertion does not shift the positions still to come. In
    // "-123456.78" a separator goes in before the 4; the next position is directly after the sign,
    // where the loop stops.
    for (qsizetype i = end - 3; i > begin; i -= 3)
        grouped.insert(i, separator);
    return grouped;
}

QString WithoutLeadingZero(const QString& number)
{
    const qsizetype first = number.startsWith(u'-') ? 1 : 0;
    // The zero must be the only digit before the separator: "-0.5" changes, but "10.5" does not.
    // Text without a separator, even empty text, fails the first test, so no character is read
    // from it.
    return number.indexOf(DecimalSeparator()) == first + 1 && number[first] == u'0'
               ? QString(number).remove(first, 1)
               : number;
}

bool Divisible(double a, double b, double tolerance)
{
    // Adding half the tolerance moves values just below a multiple past it. With b = 0.125 and a
    // tolerance of 0.001, 0.2499 leaves 0.0004 and passes. If b is 0, the remainder is NaN and the
    // result is false.
    return tolerance > std::fmod(std::abs(a) + tolerance / 2, std::abs(b));
}
