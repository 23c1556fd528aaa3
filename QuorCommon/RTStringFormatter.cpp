/*
 * Replaces the directives in a format string by the arguments. A regular expression finds the
 * directives, the text between them is copied, and each directive that needs a value takes the
 * next argument. Doubles are put together from whole part and fraction.
 */
#include "QuorCommon/RTStringFormatter.h"

#include <QRegularExpression>

#include <cmath>

namespace {

// Expects a fraction from 0 to below 1. No double needs more than 1074 decimal places. Zeros after
// the point don't count as significant but are kept, so 0.0625 gives "0625". Further digits are
// cut off, not rounded, and 0 gives "0".
QString FractionDigits(double fraction)
{
    constexpr int kAllPlaces = 1074, kSignificant = 19;
    QString digits = QString::number(fraction, 'f', kAllPlaces).mid(2);
    qsizetype zeros = 0;
    while (zeros < digits.size() && digits[zeros] == u'0')
        ++zeros;
    digits.truncate(zeros + kSignificant);
    while (digits.size() > 1 && digits.endsWith(u'0'))
        digits.chop(1);
    return digits;
}

// The sign is handled first, so negative infinity becomes "-INFINITY". Negative zero is not below
// 0 and is written as "0.0".
QString DoubleText(double value)
{
    if (value < 0)
        return u'-' + DoubleText(-value);
    if (!std::isfinite(value))
        return std::isnan(value) ? u"NaN"_qs : u"INFINITY"_qs;
    double whole;
    const double fraction = std::modf(std::abs(value), &whole);
    return QString::number(whole, 'f', 0) + u'.' + FractionDigits(fraction);
}

} // namespace

QString RTStringWithFormatAndArguments(const QString& format, va_list arguments)
{
    // The last character is optional, so that a lone percent sign at the end also matches and is
    // removed.
    static const QRegularExpression directives(u"%(l{0,2}.?)"_qs,
                                               QRegularExpression::DotMatchesEverythingOption);
    QString text = u""_qs;
    qsizetype copied = 0;
    for (const QRegularExpressionMatch& match : directives.globalMatch(format)) {
        text += QStringView(format).sliced(copied, match.capturedStart() - copied);
        copied = match.capturedEnd();
        const QStringView directive = match.capturedView(1);
        // The argument types must match the directives exactly, or the following arguments are
        // misread too. The forms with l read 64 bits, even where long has only 32.
        if (directive == u"%")
            text += u'%';
        else if (directive == u"d")
            text += QString::number(va_arg(arguments, int));
        else if (directive == u"u")
            text += QString::number(va_arg(arguments, unsigned));
        else if (directive == u"ld" || directive == u"lld")
            text += QString::number(va_arg(arguments, qint64));
        else if (directive == u"lu" || directive == u"llu")
            text += QString::number(va_arg(arguments, quint64));
        else if (directive == u"f")
            text += DoubleText(va_arg(arguments, double));
        else if (directive == u"s")
            text += QLatin1StringView(va_arg(arguments, const char*));
        else if (const QString* object = directive == u"@" ? va_arg(arguments, const QString*) : nullptr)
            text += *object;
    }
    return text + format.sliced(copied);
}

QString RTStringWithFormat(const char* format, ...)
{
    va_list arguments;
    va_start(arguments, format);
    const QString text = RTStringWithFormatAndArguments(QString::fromUtf8(format), arguments);
    va_end(arguments);
    return text;
}
