/*
 * Formats numbers for display and finds the extent of numbers and lengths in typed text. Output
 * goes through NumToString_(), which corrects rounding noise before ICU formats the value. The
 * scanning functions work on positions from 1 and build on each other, from whole numbers to
 * decimals, while NextUnitInput() has its own state machine for feet, inches, fractions, miles and
 * metric units. They all accept the separator from GetThousandSep(), which the global override can
 * force to a comma.
 */
#include "BMUtilities/NumberStrings.h"

#include "BMUtilities/UnitParsing.h"
#include "Kitextras/NumberFormat.h"
#include "Kitextras/Strings.h"
#include "Platform/Defaults.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <utility>

namespace {

/// Set by a check box in the view preferences.
const QString kShowThousandsKey = u"TX10_ShowThousandsSeperators"_qs;

bool gOverrideThousands = false;

bool GroupsThousands(ThousandsFormat format)
{
    switch (format) {
    case kGroupThousands:
        return true;
    case kNoThousands:
        return false;
    default:
        break;
    }
    const Platform::Defaults& defaults = Platform::Defaults::Standard();
    // A stored preference overrules both remaining formats. The format decides only while the key
    // is absent.
    return defaults.Contains(kShowThousandsKey) ? defaults.Bool(kShowThousandsKey)
                                                : format == kThousandsUnlessUnwanted;
}

bool IsDigit(QChar c)
{
    return c >= u'0' && c <= u'9';
}

bool IsBlank(QChar c)
{
    return c == u' ' || c == QChar::Nbsp;
}

/// Moves a value that is almost at a rounding limit exactly to it. Computed lengths may deviate in their last
/// digits: 7/16 inch is 11.1125 millimeters.
double OntoHalf(double value, unsigned long places)
{
    const double scale = std::pow(10, places);
    const double shifted = std::abs(value) * scale;
    // The only rounding limit near enough to matter. For 11.1125 with 3 places, shifted is about
    // 11112.5 and half is exactly 11112.5, so a value that fell slightly short is moved up to the
    // limit.
    const double half = std::floor(shifted) + 0.5;
    // For numbers with more digits, the caller wants to see even such deviations.
    const double noise = shifted < 1e12 ? std::max(1e-9, shifted * 1e-14) : 0;
    // A noise of 0 makes this comparison false, which leaves large numbers unchanged. The sign,
    // lost in abs(), comes back through copysign().
    return std::abs(shifted - half) < noise ? std::copysign(half / scale, value) : value;
}

} // namespace

QString NumToString_(double value, unsigned long places, ThousandsFormat format)
{
    UNumberFormat* const formatter = UserNumberFormat();
    // Equal minimum and maximum force the exact number of decimals: 2.5 with 3 places gets two
    // zeros at its end.
    unum_setAttribute(formatter, UNUM_MIN_FRACTION_DIGITS, int32_t(places));
    unum_setAttribute(formatter, UNUM_MAX_FRACTION_DIGITS, int32_t(places));
    unum_setAttribute(formatter, UNUM_GROUPING_USED, GroupsThousands(format));

    char16_t text[512]; // the largest double has 309 digits before the decimal separator
    // ICU functions do nothing if the status they receive is already a failure, so it has to start
    // as success.
    UErrorCode status = U_ZERO_ERROR;
    const int32_t length =
        unum_formatDouble(formatter, OntoHalf(value, places), text, std::size(text), nullptr, &status);
    return U_SUCCESS(status) ? QString::fromUtf16(text, length) : QString();
}

double StringToNum(const QString& text)
{
    return InchTokenToNumber(text);
}

void SetOverideThousands(bool override)
{
    gOverrideThousands = override;
}

bool GetOverideThousands()
{
    return gOverrideThousands;
}

QChar GetThousandSep()
{
    return gOverrideThousands ? QChar(u',') : ThousandsSeparator();
}

void StripSurroundingWhiteSpace(QString& text)
{
    text = StringByRemovingSurroundingWhiteSpace(text);
}

QString ScaleAsRatio(double scale)
{
    constexpr int kDecimals = 5;
    // The inverse keeps the printed number at 1 or above: 0.25 gives "4 : 1", and 48.5 gives "1 :
    // 48.5". The scale must be positive.
    QString number = NumToString_(scale < 1 ? 1 / scale : scale, kDecimals, kNoThousands);
    RemoveTrailingZeros(number);
    return (scale < 1 ? u"%1 : 1"_qs : u"1 : %1"_qs).arg(number);
}

void RemoveTrailingZeros(QString& text)
{
    text = StringByRemovingTrailingZerosAndDecimal(text);
}

void RemovePrecedingZeros(QString& text)
{
    text = StringByRemovingLeadingZeros(text);
}

void SetStringSign(double value, QString& text)
{
    if (value > 0)
        text.prepend(u'+');
}

void StripConsecutiveOperators(QString& text)
{
    if (text.size() < 2)
        return;
    const QChar last = text.back();
    const QChar before = text[text.size() - 2];
    // The four sets have no character in common, so at most one character is removed, however long
    // the run is: "3+-*" becomes "3+-".
    for (const QStringView kind : {u"+-/*", u" \u00A0", u"'\"", u".,"}) {
        if (kind.contains(last) && kind.contains(before))
            text.chop(1);
    }
}

void RemoveBlanks(QString& text, int position)
{
    // The inch functions count from 0, positions here from 1. NextDelimiter() converts in both
    // directions.
    RemoveInchBlanks(text, position - 1);
}

int NextDelimiter(const QString& text, int first)
{
    return first > text.size() ? first : int(NextInchDelimiter(text, first - 1)) + 1;
}

void NextIntInput(const QString& text, int start, int& end)
{
    // This one number is both the position, from 1, of the last accepted character and the index,
    // from 0, of the next one to test. For "12a" it runs from 0 to 2 and stops at the "a".
    end = start - 1;
    while (end < text.size() && (IsDigit(text[end]) || text[end] == GetThousandSep()))
        ++end;
}

void NextRealInput(const QString& text, int start, int& end)
{
    NextIntInput(text, start, end);
    // The decimals start after the separator, at position end + 2. In "3.25", the first scan ends
    // at 1 and the second one starts at 3 and ends at 4. A separator without decimals is still
    // included.
    if (end < text.size() && text[end] == DecimalSeparator())
        NextIntInput(text, end + 2, end);
}

void NextUnitInput(const QString& text, int start, int& end)
{
    // Position of the first character that is not blank. A sign is accepted only there, and the
    // unit marks only after it.
    int first = 1;
    while (first < text.size() && IsBlank(text[first - 1]))
        ++first;

    bool decimalSeen = false;
    bool digitSeen = false;
    bool slashSeen = false;
    bool feetSeen = false;
    bool milesSeen = false;
    // Returning without changing `end` excludes the current character, since its index equals the
    // position of the one before.
    for (end = start - 1; end < text.size(); ++end) {
        const int position = end + 1;
        const QChar c = text[end];
        if (c == DecimalSeparator()) {
            if (std::exchange(decimalSeen, true))
                return;
            continue;
        }
        if (IsDigit(c) || c == GetThousandSep()) {
            digitSeen = true;
            continue;
        }
        switch (c.unicode()) {
        case ' ':
        case QChar::Nbsp:
            break;
        case '"':
            ++end;
            return;
        case '\'':
            if (feetSeen || position <= first)
                return;
            // The hyphen in 5'-6" joins feet and inches. It is skipped here because the case for
            // signs would end the length at it.
            if (text.mid(position, 1) == u'-')
                ++end;
            feetSeen = true;
            // The inches may have a decimal separator and a fraction of their own.
            decimalSeen = digitSeen = slashSeen = false;
            break;
        case '+':
        case '-':
            if (position != first)
                return;
            break;
        case '/':
            if (slashSeen || position <= first || !digitSeen)
                return;
            slashSeen = true;
            // The denominator may contain a decimal separator even if the numerator had one.
            decimalSeen = false;
            break;
        case 'M':
            if (milesSeen || position == first)
                return;
            milesSeen = true;
            // A fraction after the miles needs new digits before its slash.
            digitSeen = false;
            break;
        case 'c':
        case 'k':
        case 'm':
            if (position <= first || milesSeen || feetSeen)
                return;
            // Takes a following "m" as part of the unit: "12mm" ends at 4, "12m" at 3.
            end += text.mid(position, 1) == u'm' ? 2 : 1;
            return;
        default:
            return;
        }
    }
}
