#pragma once

#include <QByteArray>
#include <QString>

/// These depend on the user's number format.
QChar DecimalSeparator();
QChar ThousandsSeparator();

/// Removes white space at both ends, but not line breaks.
QString StringByRemovingSurroundingWhiteSpace(const QString& text);
/// These remove white space and line breaks at one end.
QString StringByTrimmingLeadingWhitespaceAndNewlineCharacters(const QString& text);
QString StringByTrimmingTrailingWhitespaceAndNewlineCharacters(const QString& text);

QString StringByRemovingLeadingZeros(const QString& text);
QString StringByRemovingTrailingZeros(const QString& text);
/// "1,234.500" becomes "1234.5" and "12.000" becomes "12".
QString StringByRemovingTrailingZerosAndDecimal(const QString& text);
/// Adds a leading "+" if the value is positive.
QString StringBySettingSignFromValue(const QString& text, double value);
/// "2½" becomes "21/2", so insert a space before the fraction first if you need one.
QString StringBySubstitutingASCIIForUnicodeFractions(const QString& text);

/// For tips and alerts, which would render a text that looks like HTML, and load the files that it names.
QString LiteralText(const QString& text);

/// Decodes text of old records, up to the first NUL.
QString StringWithMacRoman(const QByteArray& bytes);
/// Characters that Mac OS Roman lacks become "?".
QByteArray MacRomanBytes(const QString& text);
/// Whether the text can be encoded without loss.
bool FitsMacRoman(const QString& text);
