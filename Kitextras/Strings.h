#pragma once

#include <QString>

/// Of the user's notation of numbers.
QChar DecimalSeparator();
QChar ThousandsSeparator();

QString StringByRemovingSurroundingWhiteSpace(const QString& text);
QString StringByRemovingLeadingZeros(const QString& text);
/// "1,234.500" becomes "1234.5" and "12.000" becomes "12".
QString StringByRemovingTrailingZerosAndDecimal(const QString& text);
