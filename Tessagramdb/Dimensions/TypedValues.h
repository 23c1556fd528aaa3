#pragma once

#include <QString>

#include <optional>

class TGUnitRecord;

// What the user types into fields of lengths, angles and numbers: small sums in the user's notation, such as
// 5'-6 1/2" + 3*2 cm, N 30 E or 12°30'.

enum TGTypedKind : short {
    kTypedAngle = 1,  // in degrees
    kTypedLength = 2, // in inches or centimeters, whichever the units build on
    kTypedInteger = 3,
    kTypedNumber = 4,
};

/// Gives 0 for what cannot be read. An angle is absolute when it is a direction and not a difference.
void EvaluateString(const QString& text, double& value, const TGUnitRecord& units, short kind, bool absolute);

/// Carpenters write 5-1/2" for five and a half inches: so that this is read, a blank takes the place of the
/// hyphen. It stays a minus in a product, and where no inch mark follows.
QString WithMixedInches(QString text);

/// In points, with the scale taken out.
double StringToUnits(const QString& text, const TGUnitRecord& units);
/// In radians.
double StringToAngle(const QString& text, const TGUnitRecord& units);
double StringToDeltaAngle(const QString& text, const TGUnitRecord& units);
double StringToNumber(const QString& text, const TGUnitRecord& units);

/// A length that was typed on another desktop: one that only the other decimal sign makes readable gets the
/// user's own. Any other text stays as it is.
QString LengthInOwnNotation(const QString& text);

// The same for whoever must not take a typing error for 0: nothing when the text cannot be read, nor for a
// length that no drawing can hold.

std::optional<double> ParseUnits(const QString& text, const TGUnitRecord& units);
std::optional<double> ParseAngle(const QString& text, const TGUnitRecord& units);
std::optional<double> ParseDeltaAngle(const QString& text, const TGUnitRecord& units);
std::optional<double> ParseNumber(const QString& text, const TGUnitRecord& units);
