#pragma once

#include <QString>

// Filters input in number fields, and converts typed lengths such as "3'6 1/2"", "2.54cm" and "-1M". The
// expressions in dimension fields are based on this.

// Each of these removes the characters that are not allowed in its kind of field.
QString ErrorTrapIntInput(const QString& text);
QString ErrorTrapRealInput(const QString& text);
/// Replaces two periods by a foot mark, so that feet can be typed on the numeric keypad.
QString ErrorTrapUnitInput(const QString& text);
QString ErrorTrapAngleInput(const QString& text);
QString ErrorTrapFracInput(const QString& text);
QString ErrorTrapIntegerInput(const QString& text);

/// Converts digits of other scripts, and their separators, to those that this program uses.
QString WithPlainDigits(QString text);

/// Replaces minus signs by hyphens, removes invisible direction marks, and converts digits like
/// WithPlainDigits. Some number formats use such characters.
QString WithPlainSigns(QString text);

/// Converts a typed length to inches or centimeters, which are also the default if no unit is typed.
void ConvertStr2Inches(const QString& text, double& value, bool inches);

/// The number at the start of the text, in the user's number format. Returns 0 if there is none.
double InchTokenToNumber(QStringView text);

/// The end of the number that contains the index.
qsizetype NextInchDelimiter(QStringView text, qsizetype index);

/// Removes the spaces at the index.
void RemoveInchBlanks(QString& text, qsizetype index);
