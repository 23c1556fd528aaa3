#pragma once

#include "Tessagramdb/Dimensions/LengthText.h"

#include <QChar>
#include <QString>

#include <utility>

// The text of a dimension: prefix, marker, number, marker, tolerances, suffix. Each tolerance stands between
// two markers of its own. A template is the same text with an empty number and no tolerances.

constexpr QChar dimensionMarker = u'^';
constexpr QChar dimensionToleranceMarker = u'\x02';

/// How many tolerances a dimension shows; of limits it shows the two values in place of the number.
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
/// All parts are empty when the text does not follow the syntax.
DimensionTextParts DecomposeDimensionString(const QString& text);
/// Splits at the tolerance markers; of a text with an odd marker too many or too few it writes nothing.
void ExtractTolerences(const QString& text, QString& before, QString& after, QString& tolerance1,
                       QString& tolerance2);

/// A template with the chosen parts of the edited text and the others of the current one.
QString MergeDimensionEditText(const QString& current, const QString& edited, bool takeText,
                               bool takeTolerance1, bool takeTolerance2, bool withTolerances, short kind);

/// Whether the text has no place for the number, so that it stands as somebody typed it.
bool HasOwnValue(const QString& text);
/// The number: what stands between the first two markers.
QString ExtractDimensionSubstring(const QString& text);
QString StringWithDimensionSymbolsRemoved(const QString& text);

/// The two tolerances of a value as a dimension shows them. Literal ones are the user's own texts, which
/// stay.
std::pair<QString, QString> DimensionToleranceStrings(const TGUnitRecord& units, bool angular, short kind,
                                                      bool literal, double value, double tolerance1,
                                                      double tolerance2, const QString& text1,
                                                      const QString& text2,
                                                      LengthForm form = LengthForm::drawn);
