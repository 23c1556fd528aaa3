/*
 * Puts the lines of a balloon together from prefix, number and suffix, takes them apart again, and
 * counts on. ParseStr and GetLineStr convert between these parts and the typed form with carets,
 * while AssembleStr makes the drawn form.
 */
#include "TessagramProTools/Balloons/BalloonNumbering.h"

#include <QRegularExpression>

#include <climits>

namespace {

constexpr QChar kCaret = u'^';

QString NumberStr(aNumMode mode, short number)
{
    if (mode == kNotNumbered)
        return {};
    return mode == kNumbered ? QString::number(number) : QString(QChar(char16_t(number)));
}

short LeadingNumber(const QString& text)
{
    int number = 0;
    for (const QChar digit : text) {
        if (!digit.isDigit())
            break;
        // Limited after each digit, so the int can't overflow however long the text is: "99999"
        // ends as 32767.
        number = std::min(number * 10 + digit.digitValue(), SHRT_MAX);
    }
    return short(number);
}

} // namespace

void AssembleStr(QString& line, aNumMode mode, const QString& prefix, const QString& suffix, short number)
{
    line = prefix + NumberStr(mode, number) + suffix;
}

std::optional<short> NumberIn(const QString& line, aNumMode mode, const QString& prefix,
                              const QString& suffix)
{
    // The space left for the number. "Item 12 A" with the prefix "Item " and the suffix " A"
    // leaves 9 - 5 - 2 = 2 characters.
    const qsizetype length = line.size() - prefix.size() - suffix.size();
    if (mode == kNotNumbered || length <= 0)
        return {};
    QString before, after, drawn;
    aNumMode found;
    short number;
    // The middle is cut out by length alone. Drawing the line again and comparing it is what
    // rejects a different prefix or suffix, and also "007", which would be drawn as "7".
    ParseStr(kCaret + line.mid(prefix.size(), length) + kCaret, before, after, found, number);
    AssembleStr(drawn, mode, prefix, suffix, number);
    return found == mode && drawn == line ? std::optional(number) : std::nullopt;
}

QString GetLineStr(const QString& prefix, aNumMode mode, short number, const QString& suffix)
{
    if (mode == kNotNumbered)
        return prefix + suffix;
    return prefix + kCaret + NumberStr(mode, number) + kCaret + suffix;
}

void ParseStr(const QString& typed, QString& prefix, QString& suffix, aNumMode& mode, short& number)
{
    static const QRegularExpression kNoDigitOrLetter(u"[^0-9A-Za-z]"_qs);
    const QStringList parts = typed.split(kCaret);
    const QString counter = parts.value(1).remove(kNoDigitOrLetter);
    prefix = parts.value(0);
    // Further carets are dropped but their text is kept: "a^1^b^c" has the suffix "bc".
    suffix = parts.mid(2).join(QString());

    if (counter.isEmpty()) {
        mode = kNotNumbered;
        number = 0;
    } else if (counter[0].isDigit()) {
        mode = kNumbered;
        number = LeadingNumber(counter);
    } else {
        mode = counter[0].isUpper() ? kUpperCaseLetters : kLowerCaseLetters;
        number = short(counter[0].unicode());
    }
}

void AdvanceIndex(aNumMode mode, short& number)
{
    if (mode == kNumbered)
        number = short(number == SHRT_MAX ? 1 : std::abs(number + 1));
    else if (mode == kUpperCaseLetters)
        number = short(number == 'Z' ? 'A' : number + 1);
    else if (mode == kLowerCaseLetters)
        number = short(number == 'z' ? 'a' : number + 1);
}
