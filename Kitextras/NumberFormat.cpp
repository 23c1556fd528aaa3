#include "Kitextras/NumberFormat.h"

#include <QLocale>

#include <memory>

namespace {

/// The system's number format can be that of another country than its language.
void SetSeparators(UNumberFormat* format, const QLocale& locale)
{
    if (locale.zeroDigit() != u"0")
        return; // its separators suit other digits
    UErrorCode status = U_ZERO_ERROR;
    const auto set = [&](UNumberFormatSymbol symbol, const QString& text) {
        unum_setSymbol(format, symbol, text.toStdU16String().c_str(), int32_t(text.size()), &status);
    };
    set(UNUM_DECIMAL_SEPARATOR_SYMBOL, locale.decimalPoint());
    // Some versions of the Swiss formats have a plain apostrophe, which is the mark of feet and minutes.
    set(UNUM_GROUPING_SEPARATOR_SYMBOL, locale.groupSeparator().replace(u'\'', u'’'));
}

} // namespace

UNumberFormat* UserNumberFormat()
{
    struct Close
    {
        void operator()(UNumberFormat* format) const { unum_close(format); }
    };
    static std::unique_ptr<UNumberFormat, Close> formatter;
    static QLocale locale;
    if (!formatter || locale != QLocale()) {
        locale = QLocale();
        const QString name = locale.name();
        UErrorCode status = U_ZERO_ERROR;
        const QByteArray icuName = (name == u"C" ? "en_US" : name.toLatin1()) + "@numbers=latn";
        formatter.reset(unum_open(UNUM_DECIMAL, nullptr, 0, icuName, nullptr, &status));
        unum_setAttribute(formatter.get(), UNUM_ROUNDING_MODE, UNUM_ROUND_HALFUP);
        SetSeparators(formatter.get(), locale);
    }
    return formatter.get();
}
