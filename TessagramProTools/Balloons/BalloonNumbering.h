#pragma once

#include <QString>

#include <optional>

// A line of a balloon consists of a prefix, a number that counts up, and a suffix. For a letter, the number
// is its character code.

enum aNumMode : qint32 { kNotNumbered, kNumbered, kUpperCaseLetters, kLowerCaseLetters };

/// Returns the line as it is drawn: "Item 12 A".
void AssembleStr(QString& line, aNumMode mode, const QString& prefix, const QString& suffix, short number);
/// Returns the number in a line that was built with these arguments. None for any other line.
std::optional<short> NumberIn(const QString& line, aNumMode mode, const QString& prefix,
                              const QString& suffix);
/// These convert a line to the text that the user types, and back: "Item ^12^ A". The mode depends on the
/// first digit or letter between the carets.
QString GetLineStr(const QString& prefix, aNumMode mode, short number, const QString& suffix);
void ParseStr(const QString& typed, QString& prefix, QString& suffix, aNumMode& mode, short& number);

/// After the last number or letter, starts again with the first.
void AdvanceIndex(aNumMode mode, short& number);
