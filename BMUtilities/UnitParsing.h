#pragma once

#include <QString>

// What the user may type into numeric fields, and what a typed length means: "3'6 1/2"", "2.54cm", "-1M". The
// expressions of dimension fields build on it.

// Each keeps the characters that its kind of field allows.
QString ErrorTrapIntInput(const QString& text);
QString ErrorTrapRealInput(const QString& text);
/// Two full stops become a foot mark, so that feet can be typed on the number pad.
QString ErrorTrapUnitInput(const QString& text);
QString ErrorTrapAngleInput(const QString& text);
QString ErrorTrapFracInput(const QString& text);
QString ErrorTrapIntegerInput(const QString& text);

/// The digits of other scripts, with the separators that go with them, as this program writes them.
QString WithPlainDigits(QString text);

/// Some notations write a minus sign of their own, or an unseen mark of direction before it. This is the text
/// with hyphens, without the marks, and in plain digits.
QString WithPlainSigns(QString text);

/// A typed length in inches, or in centimetres; a number without a unit is taken as that too.
void ConvertStr2Inches(const QString& text, double& value, bool inches);

/// The number that the text starts with, in the user's notation; 0 when it starts with none.
double InchTokenToNumber(QStringView text);

/// Where the number ends that the index stands in.
qsizetype NextInchDelimiter(QStringView text, qsizetype index);

/// Deletes the blanks at the index.
void RemoveInchBlanks(QString& text, qsizetype index);
