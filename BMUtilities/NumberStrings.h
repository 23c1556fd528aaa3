#pragma once

#include <QString>

enum ThousandsFormat {
    kGroupThousands = 0,
    kNoThousands = 1,
    kThousandsUnlessUnwanted = 2, // as the user's preference says, which is on until it is set
    kThousandsIfWanted = 3,       // as the user's preference says, which is off until it is set
};

/// The number with exactly so many decimals, halves rounded up, in the user's notation.
QString NumToString_(double value, unsigned long places = 0, ThousandsFormat format = kThousandsIfWanted);
inline QString NumToString(double value, unsigned long places = 0,
                           ThousandsFormat format = kThousandsIfWanted)
{
    return NumToString_(value, places, format);
}

/// How many times larger the real thing is than its drawing: "1 : 48.5", "3 : 1".
QString ScaleAsRatio(double scale);
/// The number that the text starts with, in the user's notation; 0 when it starts with none.
double StringToNum(const QString& text);

/// While overridden, thousands are parted by commas whatever the user's notation is.
void SetOverideThousands(bool override);
bool GetOverideThousands();
QChar GetThousandSep();

void StripSurroundingWhiteSpace(QString& text);
/// Also the decimal separator, when nothing is left after it.
void RemoveTrailingZeros(QString& text);
void RemovePrecedingZeros(QString& text);
/// Puts "+" before the text of a positive value.
void SetStringSign(double value, QString& text);
/// Drops the last character when it repeats the kind of the one before: "3+-" becomes "3+".
void StripConsecutiveOperators(QString& text);

// Scanning of typed values. Positions count from 1.

void RemoveBlanks(QString& text, int position);
int NextDelimiter(const QString& text, int first);

// These find the last character of the number that begins at the start; start - 1 when there is none.
void NextIntInput(const QString& text, int start, int& end);
void NextRealInput(const QString& text, int start, int& end);
/// A length: feet and inches, fractions, miles and metric units too.
void NextUnitInput(const QString& text, int start, int& end);
