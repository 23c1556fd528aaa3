#pragma once

#include <QString>

#include <optional>

// A line of a balloon is a prefix, a number that counts up, and a suffix. Of a letter the number is its code.

enum aNumMode : qint32 { kNotNumbered, kNumbered, kUpperCaseLetters, kLowerCaseLetters };

/// As it is drawn: "Item 12 A".
void AssembleStr(QString& line, aNumMode mode, const QString& prefix, const QString& suffix, short number);
/// The number of a line that was drawn with these; none of any other line.
std::optional<short> NumberIn(const QString& line, aNumMode mode, const QString& prefix,
                              const QString& suffix);
/// As it is typed, and back: "Item ^12^ A". Between the carets the first digit or letter decides.
QString GetLineStr(const QString& prefix, aNumMode mode, short number, const QString& suffix);
void ParseStr(const QString& typed, QString& prefix, QString& suffix, aNumMode& mode, short& number);

/// After the last comes the first again.
void AdvanceIndex(aNumMode mode, short& number);
