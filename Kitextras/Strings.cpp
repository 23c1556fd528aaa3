/*
 * Supplies the separators of the user's number format, trims and rewrites number texts, and
 * converts to and from Mac OS Roman. The trimming functions share two templates that take a test
 * for the characters to remove. Separators are fetched from the shared formatter at each call, so
 * they follow a change of the locale.
 */
#include "Kitextras/Strings.h"

#include "Kitextras/NumberFormat.h"
#include "QuorCommon/TGLog.h"

#include <QStringDecoder>
#include <QStringEncoder>
#include <QTextDocument>

#include <algorithm>

namespace {

QChar FirstOf(UNumberFormatSymbol symbol)
{
    char16_t text[8];
    UErrorCode status = U_ZERO_ERROR;
    // A symbol that is too long for the buffer sets an error status and gives a null character, as
    // an empty one does. Of a longer symbol that fits, the first UTF-16 unit is used.
    const int length = unum_getSymbol(UserNumberFormat(), symbol, text, int(std::size(text)), &status);
    return U_SUCCESS(status) && length > 0 ? QChar(text[0]) : QChar();
}

template <typename IsOne>
QString WithoutLeading(const QString& text, IsOne isOne)
{
    // If all characters match, the position is the length and the result is empty.
    return text.sliced(std::find_if_not(text.begin(), text.end(), isOne) - text.begin());
}

template <typename IsOne>
QString WithoutTrailing(const QString& text, IsOne isOne)
{
    return text.chopped(std::find_if_not(text.rbegin(), text.rend(), isOne) - text.rbegin());
}

} // namespace

QChar DecimalSeparator()
{
    return FirstOf(UNUM_DECIMAL_SEPARATOR_SYMBOL);
}

QChar ThousandsSeparator()
{
    return FirstOf(UNUM_GROUPING_SEPARATOR_SYMBOL);
}

QString StringByRemovingSurroundingWhiteSpace(const QString& text)
{
    // The tab is a control character, not a space separator, so it needs its own test. No-break
    // spaces are included.
    const auto isWhite = [](QChar c) { return c == u'\t' || c.category() == QChar::Separator_Space; };
    return WithoutTrailing(WithoutLeading(text, isWhite), isWhite);
}

QString StringByTrimmingLeadingWhitespaceAndNewlineCharacters(const QString& text)
{
    return WithoutLeading(text, [](QChar c) { return c.isSpace(); });
}

QString StringByTrimmingTrailingWhitespaceAndNewlineCharacters(const QString& text)
{
    return WithoutTrailing(text, [](QChar c) { return c.isSpace(); });
}

QString StringByRemovingLeadingZeros(const QString& text)
{
    return WithoutLeading(text, [](QChar c) { return c == u'0'; });
}

QString StringByRemovingTrailingZeros(const QString& text)
{
    // Doesn't look for a decimal separator, so "100" becomes "1".
    return WithoutTrailing(text, [](QChar c) { return c == u'0'; });
}

QString StringByRemovingTrailingZerosAndDecimal(const QString& text)
{
    const QChar separator = DecimalSeparator();
    if (text.count(separator) > 1) {
        TGLog("string has more than one decimal separator");
        return text;
    }
    QString result = text;
    result.remove(ThousandsSeparator());
    // Keeps the zeros of whole numbers: "1,200" becomes "1200" and returns here.
    if (!result.contains(separator))
        return result;
    result = StringByRemovingTrailingZeros(result);
    // In "12.000", the zeros are removed up to the separator, which leaves "12." to be shortened.
    if (result.endsWith(separator))
        result.chop(1);
    return result;
}

QString StringBySettingSignFromValue(const QString& text, double value)
{
    // Zero and negative values add nothing, so a minus sign must already be in the text.
    return value > 0 ? u'+' + text : text;
}

QString StringBySubstitutingASCIIForUnicodeFractions(const QString& text)
{
    // Two-digit numerators come first, since they end with one-digit ones.
    static const struct
    {
        QString glyphs;
        QString ascii;
    } table[] = {
        {u"¹¹⁄₁₆"_qs, u"11/16"_qs}, {u"¹³⁄₁₆"_qs, u"13/16"_qs}, {u"¹⁵⁄₁₆"_qs, u"15/16"_qs},
        {u"¹⁄₁₆"_qs, u"1/16"_qs},   {u"³⁄₁₆"_qs, u"3/16"_qs},   {u"⁵⁄₁₆"_qs, u"5/16"_qs},
        {u"⁷⁄₁₆"_qs, u"7/16"_qs},   {u"⁹⁄₁₆"_qs, u"9/16"_qs},   {u"⅛"_qs, u"1/8"_qs},
        {u"¼"_qs, u"1/4"_qs},       {u"⅜"_qs, u"3/8"_qs},       {u"½"_qs, u"1/2"_qs},
        {u"⅝"_qs, u"5/8"_qs},       {u"¾"_qs, u"3/4"_qs},       {u"⅞"_qs, u"7/8"_qs},
    };
    QString result = text;
    for (const auto& [glyphs, ascii] : table)
        result.replace(glyphs, ascii);
    return result;
}

QString LiteralText(const QString& text)
{
    if (!Qt::mightBeRichText(text))
        return text;
    // Escaping shows tags as text, and pre-wrap keeps spaces and line breaks that HTML would
    // collapse. The result is itself rich text, so a second call would display this paragraph's
    // tags.
    return u"<p style='white-space: pre-wrap'>"_qs + text.toHtmlEscaped() + u"</p>"_qs;
}

QString StringWithMacRoman(const QByteArray& bytes)
{
    QStringDecoder decoder("macintosh", QStringDecoder::Flag::Stateless);
    // The length is limited to the size of the array, so bytes without a NUL are decoded
    // completely.
    return decoder(bytes.first(qstrnlen(bytes.constData(), bytes.size())));
}

QByteArray MacRomanBytes(const QString& text)
{
    QStringEncoder encoder("macintosh", QStringEncoder::Flag::Stateless);
    return encoder(text);
}

bool FitsMacRoman(const QString& text)
{
    // A replaced character comes back as "?" and differs, while a real "?" matches. A text with a
    // NUL doesn't fit either, because decoding stops there.
    return StringWithMacRoman(MacRomanBytes(text)) == text;
}
