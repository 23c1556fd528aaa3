#pragma once

#include <QString>

#include <optional>

class TGUnitRecord;

// Evaluates what the user types into fields for lengths, angles and numbers: short expressions in the user's
// notation, such as 5'-6 1/2" + 3*2 cm, N 30 E or 12°30'.

enum TGTypedKind : short {
    kTypedAngle = 1,  // in degrees
    kTypedLength = 2, // in inches or centimeters, whichever the units build on
    kTypedInteger = 3,
    kTypedNumber = 4,
};

/// Returns 0 if the text can't be read. `absolute` is true for an angle that is a direction, and false for a
/// difference.
void EvaluateString(const QString& text, double& value, const TGUnitRecord& units, short kind, bool absolute);

/// Carpenters write 5-1/2" for five and a half inches. Replaces such a hyphen with a space, so that it is not
/// read as a minus. The hyphen remains in a product, and if no inch mark follows.
QString WithMixedInches(QString text);

/// Returns points on paper: the real length divided by the scale.
double StringToUnits(const QString& text, const TGUnitRecord& units);
/// Return radians.
double StringToAngle(const QString& text, const TGUnitRecord& units);
double StringToDeltaAngle(const QString& text, const TGUnitRecord& units);
double StringToNumber(const QString& text, const TGUnitRecord& units);

/// For a length that was typed with another locale: if it can only be read with the other decimal separator,
/// replaces that with the user's own. Otherwise returns the text unchanged.
QString LengthInOwnNotation(const QString& text);

// The same, for callers that must not mistake a typing error for 0. The result is empty if the text can't be
// read, or if the length is too large for a drawing.

std::optional<double> ParseUnits(const QString& text, const TGUnitRecord& units);
std::optional<double> ParseAngle(const QString& text, const TGUnitRecord& units);
std::optional<double> ParseDeltaAngle(const QString& text, const TGUnitRecord& units);
std::optional<double> ParseNumber(const QString& text, const TGUnitRecord& units);
