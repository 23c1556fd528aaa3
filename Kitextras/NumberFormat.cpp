#include "Kitextras/NumberFormat.h"

#include <QLocale>

#include <memory>

UNumberFormat* UserNumberFormat()
{
    struct Close
    {
        void operator()(UNumberFormat* format) const { unum_close(format); }
    };
    static std::unique_ptr<UNumberFormat, Close> formatter;
    static QString localeName;
    if (const QString name = QLocale().name(); !formatter || name != localeName) {
        localeName = name;
        UErrorCode status = U_ZERO_ERROR;
        const QByteArray icuName = (name == u"C" ? "en_US" : name.toLatin1()) + "@numbers=latn";
        formatter.reset(unum_open(UNUM_DECIMAL, nullptr, 0, icuName, nullptr, &status));
        unum_setAttribute(formatter.get(), UNUM_ROUNDING_MODE, UNUM_ROUND_HALFUP);
    }
    return formatter.get();
}
