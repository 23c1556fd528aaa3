/*
 * Turns the compiler's build date into a six-digit number, and that number into a four-character
 * code.
 */
#include "Tessagramdb/BuildNumber.h"

#include <QByteArray>

#include <algorithm>
#include <array>

long BuildNumberOfDate(std::string_view date)
{
    constexpr std::array<std::string_view, 12> kMonths = {"Jan", "Feb", "Mar", "Apr", "May", "Jun",
                                                          "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};
    const QByteArray text(date.data(), qsizetype(date.size()));
    const long month = std::ranges::find(kMonths, date.substr(0, 3)) - kMonths.begin() + 1;
    // "Nov 19 2026" gives 260000 + 1100 + 19 = 261119. A one-digit day is padded with a space,
    // which toLong() skips.
    return (text.mid(7, 4).toLong() - 2000) * 10000 + month * 100 + text.mid(4, 2).toLong();
}

std::string BuildStringOfNumber(long number)
{
    const auto letter = [](long count) { return char('A' + count - 1); };
    const auto digit = [](long value) { return char('0' + value % 10); };
    // 261119 gives Z for 26, K for 11, and the digits 1 and 9.
    return {letter(number / 10000), letter(number / 100 % 100), digit(number / 10), digit(number)};
}

long GetTessagramBuildNum()
{
    static const long number = BuildNumberOfDate(__DATE__);
    return number;
}

std::string GetTessagramBuildString()
{
    return BuildStringOfNumber(GetTessagramBuildNum());
}
