#include "Kitextras/Strings.h"

#include <QLocale>

namespace {

QChar First(const QString& text)
{
    return text.isEmpty() ? QChar() : text.front();
}

} // namespace

QChar DecimalSeparator()
{
    return First(QLocale().decimalPoint());
}

QChar ThousandsSeparator()
{
    return First(QLocale().groupSeparator());
}

QString StringByRemovingSurroundingWhiteSpace(const QString& text)
{
    const auto isWhite = [](QChar c) { return c == u'\t' || c.category() == QChar::Separator_Space; };
    qsizetype from = 0;
    qsizetype to = text.size();
    while (from < to && isWhite(text[from]))
        ++from;
    while (to > from && isWhite(text[to - 1]))
        --to;
    return text.mid(from, to - from);
}

QString StringByRemovingLeadingZeros(const QString& text)
{
    qsizetype from = 0;
    while (from < text.size() && text[from] == u'0')
        ++from;
    return text.mid(from);
}

QString StringByRemovingTrailingZerosAndDecimal(const QString& text)
{
    const QChar separator = DecimalSeparator();
    if (text.count(separator) > 1)
        return text;
    QString result = text;
    result.remove(ThousandsSeparator());
    if (!result.contains(separator))
        return result;
    while (result.endsWith(u'0'))
        result.chop(1);
    if (result.endsWith(separator))
        result.chop(1);
    return result;
}
