#pragma once

#include <QString>

enum ThousandsFormat {
    kGroupThousands = 0,
    kNoThousands = 1,
    kThousandsUnlessUnwanted = 2, // as set in the preferences; on by default
    kThousandsIfWanted = 3,       // as set in the preferences; off by default
};

/// Formats a number with exactly this many decimals, in the user's number format. Halves are rounded up.
QString NumToString_(double value, unsigned long places = 0, ThousandsFormat format = kThousandsIfWanted);
inline QString NumToString(double value, unsigned long places = 0,
                           ThousandsFormat format = kThousandsIfWanted)
{
    return NumToString_(value, places, format);
}

/// The scale as a ratio of drawing to reality: "1 : 48.5", "3 : 1".
QString ScaleAsRatio(double scale);
/// The number at the start of the text, in the user's number format. Returns 0 if there is none.
double StringToNum(const QString& text);

/// Makes the comma the thousands separator, whatever the user's number format is.
void SetOverideThousands(bool override);
bool GetOverideThousands();
QChar GetThousandSep();

void StripSurroundingWhiteSpace(QString& text);
/// Also removes the decimal separator if no decimals are left.
void RemoveTrailingZeros(QString& text);
void RemovePrecedingZeros(QString& text);
/// Adds a leading "+" if the value is positive.
void SetStringSign(double value, QString& text);
/// Removes the last character if it is of the same kind as the one before: "3+-" becomes "3+".
void StripConsecutiveOperators(QString& text);

// Functions to parse typed values. Positions start at 1.

void RemoveBlanks(QString& text, int position);
int NextDelimiter(const QString& text, int first);

// These set `end` to the last character of the number at `start`, or to start - 1 if there is none.
void NextIntInput(const QString& text, int start, int& end);
void NextRealInput(const QString& text, int start, int& end);
/// Finds a length, which may contain feet and inches, fractions, miles or metric units.
void NextUnitInput(const QString& text, int start, int& end);
