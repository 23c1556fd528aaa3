/*
 * Filters the characters of number fields, and reads a typed length in one pass from left to
 * right. ConvertStr2Inches first normalizes the text, then collects a running number and moves it
 * to feet, miles or the part before a fraction as marks appear. Units are combined and the sign is
 * applied after the loop. Digits of other scripts must be converted before the helpers see them,
 * because these test for 0 to 9.
 */
#include "BMUtilities/UnitParsing.h"

#include "BMUtilities/NumberStrings.h"
#include "Kitextras/Strings.h"
#include "Platform/Values.h"

#include <QLocale>
#include <QRegularExpression>
#include <utility>

namespace {

constexpr QChar kNoBreakSpace(0x00A0);
constexpr QChar kMinusSign(0x2212);
constexpr QChar kPrime(0x2032);
constexpr QChar kDoublePrime(0x2033);
constexpr QChar kArabicDecimalSeparator(0x066B);
constexpr QChar kArabicThousandsSeparator(0x066C);

constexpr double kInchesInFoot = 12;
constexpr double kInchesInMile = 63360;
constexpr double kCentimetresInInch = 2.54;

// Must stay above the constants that append it, since globals of a file are initialized in the
// order of their definition.
const QString kDigits = u"0123456789"_qs;
const QString kArithmetic = u" \u00A0+-/*()\u2212"_qs + kDigits;
const QString kLengthStart = u"+-(\u2212.,"_qs + kDigits;
const QString kCompassLetters = u"nNeEsSwWcCaAbBgG"_qs;

QString NumericSeparators()
{
    QString separators(DecimalSeparator());
    // Appending a null separator would let NUL characters pass the filters.
    if (!GetThousandSep().isNull())
        separators += GetThousandSep();
    return separators;
}

/// Removes characters that are not allowed. `allowedFirst` further limits the first one, unless it is empty.
QString Filtered(const QString& text, const QString& allowed, const QString& allowedFirst = {})
{
    QString result;
    for (qsizetype i = 0; i < text.size(); ++i) {
        const bool canStand = i > 0 || allowedFirst.isEmpty() || allowedFirst.contains(text[i]);
        if (canStand && allowed.contains(text[i]))
            result += text[i];
    }
    return result;
}

bool IsDigit(QChar c)
{
    return c >= u'0' && c <= u'9';
}

bool IsBlank(QChar c)
{
    return c == u' ' || c == kNoBreakSpace;
}

bool IsThousandsSeparator(QChar c)
{
    // A character that is also the decimal separator counts as that, so it is not dropped from
    // numbers.
    return c != DecimalSeparator() && (c == ThousandsSeparator() || c == GetThousandSep());
}

/// Also accepts the period of the numeric keypad, unless the user's number format uses it for something else.
bool IsDecimalSeparator(QChar c)
{
    return c == DecimalSeparator() || (c == u'.' && !IsThousandsSeparator(c));
}

/// Removes no-break spaces that separate thousands. That requires that the user's number format uses them so,
/// and that exactly three digits follow which are not the start of a fraction. All others separate two
/// numbers.
void JoinThousands(QString& text)
{
    // With such a format, a no-break space in "2 500" is removed and gives 2500, but "2 500/1000"
    // stays 2 and a fraction.
    static const QRegularExpression separator(u"(?<=[0-9])\u00A0(?=[0-9]{3}(?![0-9]|[ \u00A0]*/))"_qs);
    if (IsThousandsSeparator(kNoBreakSpace))
        text.remove(separator);
}

/// The Swiss type 1'000. In front of one or two digits, the apostrophe is still a foot mark.
QString WithSwissThousands(QString text)
{
    static const QRegularExpression apostrophe(u"(?<=[0-9])'(?=[0-9]{3}(?![0-9]))"_qs);
    const bool isSwiss = ThousandsSeparator() == u'’' || QLocale().territory() == QLocale::Switzerland;
    return isSwiss ? text.replace(apostrophe, ThousandsSeparator()) : text;
}

} // namespace

QString WithPlainDigits(QString text)
{
    // Replaces one UTF-16 unit by one other, so the length stays the same. Digits that need
    // surrogate pairs are left as they are.
    for (QChar& c : text) {
        if (c.isDigit())
            c = QChar(u'0' + c.digitValue());
        else if (c == kArabicDecimalSeparator)
            c = DecimalSeparator();
        else if (c == kArabicThousandsSeparator)
            c = ThousandsSeparator();
    }
    return text;
}

QString WithPlainSigns(QString text)
{
    text.removeIf([](QChar c) { return c.category() == QChar::Other_Format; });
    // The digits are converted first because the pattern for Swiss thousands matches just 0 to 9.
    return WithSwissThousands(WithPlainDigits(text.replace(kMinusSign, u'-')));
}

QString ErrorTrapIntInput(const QString& text)
{
    return Filtered(text, kArithmetic + DecimalSeparator());
}

QString ErrorTrapRealInput(const QString& text)
{
    return Filtered(text, kArithmetic + NumericSeparators());
}

QString ErrorTrapUnitInput(const QString& text)
{
    const QString allowed = kArithmetic + NumericSeparators() + u".,'\"\u2032\u2033mkcM"_qs;
    QString result = Filtered(text, allowed, kLengthStart);
    // Turns "3..6" into "3'6". Later pairs of periods stay.
    if (const qsizetype feet = result.indexOf(u".."); feet >= 0)
        result.replace(feet, 2, u'\'');
    return result;
}

QString ErrorTrapAngleInput(const QString& text)
{
    const QString allowed = kArithmetic + NumericSeparators() + u".,°'\"\u2032\u2033"_qs + kCompassLetters;
    return Filtered(text, allowed, kLengthStart + kCompassLetters);
}

QString ErrorTrapFracInput(const QString& text)
{
    return Filtered(text, kArithmetic + u".,"_qs, kLengthStart);
}

QString ErrorTrapIntegerInput(const QString& text)
{
    return Filtered(text, kDigits + DecimalSeparator());
}

void ConvertStr2Inches(const QString& typed, double& value, bool inches)
{
    QString text = WithPlainSigns(typed);
    text.replace(kPrime, u'\'').replace(kDoublePrime, u'"');
    JoinThousands(text);
    // A leading blank would hide the minus sign from the test for `negative`.
    RemoveInchBlanks(text, 0);

    double number = 0; // the last number that was read
    double whole = 0;  // the number before a fraction
    double feet = 0;
    double miles = 0;
    double metricUnit = 1; // length of the unit in centimeters
    bool inchMode = inches;
    // Just a hyphen at the start is a sign. It applies to the whole length, so "-3'6" is -42
    // inches, not -30. Later hyphens separate like spaces, so "6-1/2" is 6.5.
    const bool negative = text.startsWith(u'-');

    // Clearing the text ends the loop, so whatever follows a metric unit is ignored.
    const auto endWith = [&](double centimetres) {
        metricUnit = centimetres;
        inchMode = false;
        text.clear();
    };
    // Adds up what was read so far and resets it, so that "3 1/2'" gives 3.5 feet and the inches
    // after it start from 0. A foot or mile mark also switches to inches if the default is
    // centimeters.
    const auto takeLength = [&] {
        inchMode = true;
        number += whole;
        whole = 0;
        return std::exchange(number, 0);
    };

    for (qsizetype i = negative ? 1 : 0; i < text.size();) {
        const QChar c = text[i];
        if (IsDigit(c) || IsDecimalSeparator(c)) {
            const qsizetype end = NextInchDelimiter(text, i + 1);
            const double read = InchTokenToNumber(QStringView(text).mid(i, end - i));
            number = IsDigit(c) ? read : number + read;
            i = end;
            continue;
        }
        ++i;
        switch (c.unicode()) {
        case ' ':
        case kNoBreakSpace.unicode():
        case '-':
            // A second blank must not overwrite the whole number. In "6 1 /2", `whole` stays 6 and
            // `number` stays 1, which gives 6.5.
            if (whole == 0)
                whole = std::exchange(number, 0);
            break;
        case '\'':
            feet = takeLength();
            break;
        case 'M':
            miles = takeLength();
            break;
        case '"':
            inchMode = true;
            text.clear();
            break;
        case '/': {
            if (number == 0) // there was a space before the "/"
                number = std::exchange(whole, 0);
            RemoveInchBlanks(text, i);
            const qsizetype end = NextInchDelimiter(text, i);
            const double denominator = InchTokenToNumber(QStringView(text).mid(i, end - i));
            // An unfinished fraction such as "6 1/" has the denominator 0 and leaves 6.
            if (denominator != 0)
                whole += number / denominator;
            number = 0;
            i = end;
            break;
        }
        case 'c':
            endWith(1);
            break;
        case 'k':
            endWith(100'000);
            break;
        case 'm':
            // The index is already past the first "m", so this looks at the next character to tell
            // mm from m.
            endWith(i < text.size() && text[i] == u'm' ? 0.1 : 100);
            break;
        }
    }

    value = whole + number;
    // In "3'6 1/2"", `whole` is 6.5 and `feet` is 3, so the result is 6.5 + 36 = 42.5 inches. A
    // metric length such as "2.54cm" takes the other branch and gives 2.54 * 1 / 2.54 = 1 inch.
    if (inchMode)
        value = (value + kInchesInFoot * feet + kInchesInMile * miles) * (inches ? 1 : kCentimetresInInch);
    else
        value = value * metricUnit / (inches ? kCentimetresInInch : 1);
    if (negative)
        value = -value;
}

double InchTokenToNumber(QStringView text)
{
    QString plain;
    // Drops thousands separators and writes the decimal separator as a period, so that "1.234,5"
    // in a format with a decimal comma becomes "1234.5".
    for (const QChar c : WithPlainSigns(text.toString())) {
        if (!IsThousandsSeparator(c))
            plain += IsDecimalSeparator(c) ? QChar(u'.') : c;
    }
    return Platform::ToReal(plain);
}

qsizetype NextInchDelimiter(QStringView text, qsizetype index)
{
    // A no-break space ends the number even if it is the thousands separator, since JoinThousands
    // has already removed those within numbers. If no number starts at the index, the index itself
    // is returned and the token is empty.
    while (index < text.size() && text[index] != kNoBreakSpace &&
           (IsDigit(text[index]) || IsDecimalSeparator(text[index]) || text[index] == GetThousandSep()))
        ++index;
    return index;
}

void RemoveInchBlanks(QString& text, qsizetype index)
{
    qsizetype end = index;
    while (end < text.size() && IsBlank(text[end]))
        ++end;
    text.remove(index, end - index);
}
