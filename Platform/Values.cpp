/*
 * Converts variants by its own rules, so that text with a number at its start is usable, and a
 * value that is neither text nor a number gives false, 0 or a null text. The public functions
 * treat text separately from the numeric types. Held does the step from double to integer, both
 * for reals and for text whose integer is too large.
 */
#include "Platform/Values.h"

#include <charconv>
#include <cmath>
#include <iterator>
#include <limits>

namespace Platform {

namespace {

double NumberAtStart(const QString& text)
{
    const QByteArray bytes = text.trimmed().toLatin1();
    const char* from = bytes.constBegin();
    // std::from_chars accepts a minus sign, but no plus sign.
    if (*from == '+')
        ++from;
    // Empty text needs no check: the bytes end with a zero, which is no digit.
    const char first = *from == '-' ? from[1] : *from;
    double number = 0;
    if ((first >= '0' && first <= '9') || first == '.') // excludes "nan" and "infinity"
        std::from_chars(from, bytes.constEnd(), number);
    return number;
}

qlonglong Held(double number)
{
    constexpr double kLimit = 9223372036854775808.0; // 2^63
    if (std::isnan(number))
        return 0;
    // 2^63 doesn't fit but -2^63 does, hence >= here and < below. Converting a double outside the
    // range would be undefined.
    if (number >= kLimit)
        return std::numeric_limits<qlonglong>::max();
    if (number < -kLimit)
        return std::numeric_limits<qlonglong>::min();
    return qlonglong(number);
}

qlonglong IntegerAtStart(const QString& text)
{
    const QByteArray bytes = text.trimmed().toLatin1();
    const char* const from = bytes.constBegin() + bytes.startsWith('+');
    qlonglong number = 0;
    // Parsed as an integer because a double can't hold 9007199254740993 exactly. After an overflow
    // the double is good enough, since Held clamps it: 99999999999999999999 becomes the maximum.
    const auto [end, error] = std::from_chars(from, bytes.constEnd(), number);
    return error == std::errc::result_out_of_range ? Held(NumberAtStart(text)) : number;
}

bool IsReal(const QVariant& value)
{
    return value.typeId() == QMetaType::Double || value.typeId() == QMetaType::Float;
}

bool IsText(const QVariant& value)
{
    return value.typeId() == QMetaType::QString;
}

} // namespace

bool IsNumber(const QVariant& value)
{
    switch (value.typeId()) {
    case QMetaType::Bool:
    case QMetaType::SChar:
    case QMetaType::UChar:
    case QMetaType::Short:
    case QMetaType::UShort:
    case QMetaType::Int:
    case QMetaType::UInt:
    case QMetaType::Long:
    case QMetaType::ULong:
    case QMetaType::LongLong:
    case QMetaType::ULongLong:
        return true;
    default:
        return IsReal(value);
    }
}

bool ToBool(const QVariant& value)
{
    if (!IsText(value))
        return IsNumber(value) && value.toBool();
    // "YES", "true" and all numbers except 0 are true.
    for (const QChar c : value.toString().trimmed()) {
        // Signs and zeros decide nothing: "-01" is true because of its 1, while "00" reaches the
        // end and is false.
        if (c == u'+' || c == u'-' || c == u'0')
            continue;
        return (c >= u'1' && c <= u'9') || QStringView(u"yYtT").contains(c);
    }
    return false;
}

qlonglong ToInteger(const QVariant& value)
{
    if (IsText(value))
        return IntegerAtStart(value.toString());
    if (IsReal(value))
        return Held(value.toDouble());
    return IsNumber(value) ? value.toLongLong() : 0;
}

double ToReal(const QVariant& value)
{
    if (IsText(value))
        return NumberAtStart(value.toString());
    return IsNumber(value) ? value.toDouble() : 0;
}

QString ToText(const QVariant& value)
{
    if (IsText(value))
        return value.toString();
    // A digit instead of "true", so that ToInteger and ToReal can read the text back.
    if (value.typeId() == QMetaType::Bool)
        return value.toBool() ? u"1"_qs : u"0"_qs;
    if (IsReal(value)) {
        char text[32];
        // Gives the shortest text that reads back as the same double, at most 24 characters. It
        // has no terminating zero, so the length is computed from ptr.
        return QString::fromLatin1(text, std::to_chars(text, std::end(text), value.toDouble()).ptr - text);
    }
    return IsNumber(value) ? value.toString() : QString();
}

} // namespace Platform
