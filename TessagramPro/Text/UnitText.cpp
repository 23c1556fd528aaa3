/*
 * Formats lengths, angles and numbers for display, and parses typed text. Lengths in units that
 * have a short mark go through ShortLength, which trims zeros before it adds the mark, while other
 * units are left to UnitsToString. Callers give angles in degrees, which are converted to radians
 * where the general formatters need them. The parsers pass a value that starts at 0 to
 * EvaluateString. The functions at the end edit or convert plain text and numbers.
 */
#include "TessagramPro/Text/UnitText.h"

#include "BMUtilities/NumberStrings.h"
#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Dimensions/TypedValues.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <cstdlib>

namespace {

/// Returns null for units without decimals, and for pixels.
const char* ShortMark(EUnits units)
{
    static constexpr std::pair<EUnits, const char*> kMarks[] = {
        {kInches, "\""},      {kFeet, "'"},   {kMiles, "M"},       {kMillimetres, "mm"},
        {kCentimetres, "cm"}, {kMetres, "m"}, {kKilometres, "km"},
    };
    for (const auto& [marked, mark] : kMarks)
        if (marked == units)
            return mark;
    return nullptr;
}

QString ShortLength(TGUnitRecord units, double length, bool marked)
{
    const char* mark = ShortMark(units.Units());
    if (!mark)
        return UnitsToString(units, length);
    // The units must be hidden while zeros are trimmed, as the digits have to be at the end of the
    // text. This only affects the local copy.
    units.SetShowUnits(false);
    QString text = UnitsToString(units, length);
    RemoveTrailingZeros(text);
    return marked ? text + QLatin1String(mark) : text;
}

QString DegreesAndMinutes(double degrees, bool withSeconds)
{
    const double stepsInMinute = withSeconds ? 60 : 1;
    // Rounds once, in the smallest step shown, so that 60 minutes or seconds never appear. Without
    // seconds, 29.9999 degrees is 1799.994 minutes, which becomes 1800 and thus 30°0'.
    const double steps = std::round(std::abs(degrees) * 60 * stepsInMinute);
    const double minutes = std::floor(steps / stepsInMinute);
    // An angle that rounds to zero gets no sign: -0.001 degrees is 0.06 minutes and becomes 0°0'.
    QString text = degrees < 0 && steps > 0 ? u"-"_qs : QString();
    text += NumToString(std::floor(minutes / 60)) + u'°' + NumToString(std::fmod(minutes, 60)) + u'\'';
    return withSeconds ? text + NumToString(std::fmod(steps, 60)) + u'"' : text;
}

} // namespace

QString XtoUserStr(TGPtr<TGDB> db, double x)
{
    return UnitsToString(GetUnitsSafe(db), CoordtoUserX(x, db));
}

QString YtoUserStr(TGPtr<TGDB> db, double y)
{
    return UnitsToString(GetUnitsSafe(db), CoordtoUserY(y, db));
}

QString UnitsToAccurateString(TGUnitRecord units, double length)
{
    constexpr EAccuracy kAllThatMatters = 10;
    units.SetAccuracy(kAllThatMatters);
    return ShortLength(units, length, units.ShowUnits());
}

// An accuracy above 3 is lowered to 3. The mark only appears if these units differ from the
// drawing's.
QString UnitsToOffsetString(TGPtr<TGDB> db, TGUnitRecord units, double length)
{
    constexpr EAccuracy kMostDecimals = 3;
    units.SetAccuracy(std::min(units.Accuracy(), kMostDecimals));
    return ShortLength(units, length, units.Units() != GetUnitsSafe(db).Units());
}

// Raises the accuracy step by step until the text equals the one at the finest accuracy, and never
// lowers it. The comparison works because ShortLength trims trailing zeros. A negative accuracy
// counts as 0, so the first step takes it to 1. Units without a short mark stay as they are.
void RecalcForAccurateString(double length, TGUnitRecord& units)
{
    constexpr EAccuracy kFinest = 12;
    if (!ShortMark(units.Units()))
        return;
    TGUnitRecord tried = units;
    tried.SetAccuracy(kFinest);
    const QString full = ShortLength(tried, length, false);
    for (tried = units; tried.Accuracy() < kFinest && ShortLength(tried, length, false) != full;)
        tried.SetAccuracy(std::max(tried.Accuracy(), 0) + 1);
    units = tried;
}

QString AngleToStringR(double degrees, const TGUnitRecord& units)
{
    return AngleToString(units, DegToRad(degrees));
}

QString TurnToString(double degrees, const TGUnitRecord& units)
{
    return DeltaAngleToString(units, DegToRad(degrees));
}

// Azimuths and bearings describe directions, so they cannot express the size of an opening.
TGUnitRecord UnitsOfOpenings(TGUnitRecord units)
{
    if (units.AngleUnits() == kAzimuth || units.AngleUnits() == kBearing)
        units.SetAngleUnits(kPlainAngle);
    return units;
}

QString OpeningToString(double degrees, TGUnitRecord units)
{
    return TurnToString(degrees, UnitsOfOpenings(units));
}

QString ZAVAngleToString(double degrees, const TGUnitRecord& units)
{
    constexpr EAAccuracy kMinutes = 7;
    constexpr EAAccuracy kSeconds = 8;

    const EAAccuracy accuracy = units.AngleAccuracy();
    if (accuracy == kMinutes || accuracy == kSeconds)
        return DegreesAndMinutes(degrees, accuracy == kSeconds);
    // An accuracy of 3 gives 2 decimals. Values outside 2 to 6 give none.
    const int decimals = accuracy > 1 && accuracy < kMinutes ? accuracy - 1 : 0;
    // Avoids a minus sign before zero. With 2 decimals, -0.004 gives 0.4, which is below 0.5, so a
    // plain 0 is formatted.
    const bool showsAsZero = std::abs(degrees) * std::pow(10, decimals) < 0.5;
    return NumToString(showsAsZero ? 0 : degrees, (unsigned long)decimals) + u'°';
}

double StrToUnitR(TGPtr<TGDB> db, const QString& text)
{
    return StrToUnitR(GetUnitsSafe(db), text);
}

double StrToUnitR(const TGUnitRecord& units, const QString& text)
{
    double value = 0;
    EvaluateString(text, value, units, kTypedLength, false);
    // The typed number is first converted to points and then to the drawing's scale. If a unit has
    // 72 points and the scale is 4, typing 2 gives 2 * 72 / 4 = 36.
    return ScaleToLocal(units, value * units.UnitLength());
}

double StrToAngle(TGPtr<TGDB> db, const QString& text)
{
    double degrees = 0;
    EvaluateString(text, degrees, GetUnitsSafe(db), kTypedAngle, true);
    return degrees;
}

double StrToTurn(const TGUnitRecord& units, const QString& text)
{
    double degrees = 0;
    EvaluateString(text, degrees, units, kTypedAngle, false);
    return degrees;
}

// Reads leading digits and ignores the rest, so "12abc" gives 12 and "abc" gives 0. Larger numbers
// are limited to the range of a short: "40000" gives 32767.
short Str2Int(const QString& text)
{
    return short(std::clamp<long>(std::strtol(text.toLatin1().constData(), nullptr, 10), SHRT_MIN, SHRT_MAX));
}

// Signs and spaces are rejected, but the length is not limited, so "99999" passes although Str2Int
// reduces it.
bool GoodInt(const QString& text)
{
    return !text.isEmpty() && std::ranges::all_of(text, [](QChar c) { return c >= u'0' && c <= u'9'; });
}

QString FernNum2String(long number)
{
    return QString::number(number);
}

QString MakeLongNStr(long number)
{
    return FernNum2String(number);
}

QString MakeNStr(short number)
{
    return FernNum2String(number);
}

QString MakeStr(double number)
{
    return NumToString(number, 2);
}

double RoundUpDimension(double value, short decimals)
{
    // A measured half may be slightly too small.
    constexpr double kHalf = 0.5 - 1e-6;
    if (decimals <= 0)
        return value;
    const double shift = std::pow(10, decimals);
    const double whole = std::trunc(value * shift);
    return value * shift - whole >= kHalf ? (whole + 1) / shift : value;
}

QString RoundDoubleToString(double value, short decimals)
{
    return NumToString(RoundUpDimension(value, decimals), (unsigned long)std::max<short>(decimals, 0));
}

void RemoveLeadingZero(TGPtr<TGDB> db, double value, QString& text)
{
    if (!db || value >= 1 || !db->StripLeadingZeros() || text.size() == 1)
        return;
    if (text.isEmpty()) {
        text = u"0"_qs;
        return;
    }
    // Skips a minus sign, so "-0.5" becomes "-.5".
    const qsizetype firstDigit = value < 0 && !text.front().isDigit() ? 1 : 0;
    // A zero that ends the text stays, as in "-0".
    if (text[firstDigit] == u'0' && firstDigit + 1 < text.size())
        text.remove(firstDigit, 1);
}

void RemoveTrailingZerosBeyond(QString& text, short decimals)
{
    // Ignores a comma that separates thousands, since the zeros of "1,000" must stay.
    const qsizetype separator = std::max(text.lastIndexOf(u'.'), text.lastIndexOf(u','));
    if (separator < 0 || text[separator] == GetThousandSep())
        return;
    // With 2 decimals, "2.5000" becomes "2.50", while "2.5012" stays because it does not end in a
    // zero.
    while (text.size() - 1 > separator + std::max<short>(decimals, 0) && text.endsWith(u'0'))
        text.chop(1);
}

// Removes at most one slash.
void RemoveTrailingSlashes(QString& text)
{
    if (text.endsWith(u'/'))
        text.chop(1);
}

// Copies the bytes as they are, including zero bytes, without decoding them. ConvertStringToHandle
// does the same in reverse.
std::string ConvertHandleToString(const QByteArray& bytes)
{
    return bytes.toStdString();
}

QByteArray ConvertStringToHandle(const std::string& text)
{
    return QByteArray::fromStdString(text);
}
