#pragma once

#include <QByteArray>
#include <QString>

/// Of the user's notation of numbers.
QChar DecimalSeparator();
QChar ThousandsSeparator();

/// Both ends trimmed of white space; line ends stay.
QString StringByRemovingSurroundingWhiteSpace(const QString& text);
/// One end trimmed of white space and line ends.
QString StringByTrimmingLeadingWhitespaceAndNewlineCharacters(const QString& text);
QString StringByTrimmingTrailingWhitespaceAndNewlineCharacters(const QString& text);

QString StringByRemovingLeadingZeros(const QString& text);
QString StringByRemovingTrailingZeros(const QString& text);
/// "1,234.500" becomes "1234.5" and "12.000" becomes "12".
QString StringByRemovingTrailingZerosAndDecimal(const QString& text);
/// With a "+" in front when the value is above 0.
QString StringBySettingSignFromValue(const QString& text, double value);
/// "2½" becomes "21/2": whoever wants a space between puts it there before.
QString StringBySubstitutingASCIIForUnicodeFractions(const QString& text);

/// The text of old records, up to the first NUL.
QString StringWithMacRoman(const QByteArray& bytes);
/// "?" stands for what Mac OS Roman has no byte for.
QByteArray MacRomanBytes(const QString& text);
/// Whether the text comes back whole from these bytes.
bool FitsMacRoman(const QString& text);
