#pragma once

#include "Tessagramdb/Dimensions/LengthText.h"

#include <QChar>
#include <QString>

#include <utility>

// The text of a dimension consists of prefix, marker, number, marker, tolerances and suffix. Each tolerance
// is between two markers of its own. A template is the same text with an empty number and without tolerances.

constexpr QChar dimensionMarker = u'^';
constexpr QChar dimensionToleranceMarker = u'\x02';

/// The tolerances that a dimension shows. Limits are two values that replace the number.
enum ToleranceKind : short { kNoTolerance, kOneTolerance, kTwoTolerances, kLimits };

struct DimensionTextParts
{
    QString prefix, number, suffix, tolerance1, tolerance2;
    bool operator==(const DimensionTextParts&) const = default;
};

struct DimensionTextAndTolerances
{
    QString text, tolerance1, tolerance2;
    bool operator==(const DimensionTextAndTolerances&) const = default;
};

QString AssembleDimensionText(const QString& textTemplate, const QString& number, const QString& tolerance1,
                              const QString& tolerance2, short kind);

DimensionTextAndTolerances DimensionTextWithoutTolerances(const QString& text);
/// Returns empty parts if the text does not follow the syntax.
DimensionTextParts DecomposeDimensionString(const QString& text);
/// Splits the text at the tolerance markers. Does nothing if the number of markers is odd.
void ExtractTolerences(const QString& text, QString& before, QString& after, QString& tolerance1,
                       QString& tolerance2);

/// Returns a template with the selected parts of `edited`, and the other parts of `current`.
QString MergeDimensionEditText(const QString& current, const QString& edited, bool takeText,
                               bool takeTolerance1, bool takeTolerance2, bool withTolerances, short kind);

/// Whether the texts are equal except for their separators, which are those of the country where they were
/// written.
bool SayTheSame(const QString& text, const QString& other);
/// Whether the text has no place for the number, and is therefore shown as the user typed it.
bool HasOwnValue(const QString& text);
/// Returns the number, which is between the first two markers.
QString ExtractDimensionSubstring(const QString& text);
QString StringWithDimensionSymbolsRemoved(const QString& text);

/// Returns the two tolerances as a dimension with this value shows them. If `literal` is true, they are texts
/// of the user, and are returned unchanged.
std::pair<QString, QString> DimensionToleranceStrings(const TGUnitRecord& units, bool angular, short kind,
                                                      bool literal, double value, double tolerance1,
                                                      double tolerance2, const QString& text1,
                                                      const QString& text2,
                                                      LengthForm form = LengthForm::drawn);
