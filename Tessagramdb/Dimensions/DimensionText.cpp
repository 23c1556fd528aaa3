/*
 * Builds the marked text of a dimension from a template, a number and tolerances, and takes such
 * texts apart again. Both directions depend on counting markers: two around the number, and two
 * around each tolerance. A text with another number of dimension markers has no place for a number
 * and is kept as typed. DimensionToleranceStrings formats the tolerance values that can then be
 * inserted.
 */
#include "Tessagramdb/Dimensions/DimensionText.h"

#include "BMUtilities/TGUnitRecord.h"
#include "Tessagramdb/LocalizedText.h"

#include <QStringList>

#include <algorithm>

namespace {

/// Removes the first tolerance and its markers from the text, and returns it.
QString TakeTolerance(QString& text)
{
    // Writing | for the marker, "a|+1|b" has begin 1 and end 4, so "+1" is returned and "ab"
    // remains. A single marker without a partner stays in the text.
    const qsizetype begin = text.indexOf(dimensionToleranceMarker);
    const qsizetype end = begin < 0 ? -1 : text.indexOf(dimensionToleranceMarker, begin + 1);
    if (end < 0)
        return QString("");
    const QString tolerance = text.mid(begin + 1, end - begin - 1);
    text.remove(begin, end - begin + 1);
    return tolerance;
}

// An empty tolerance still gets both markers. Otherwise a second tolerance after an empty first
// one would be read back as the first.
QString Marked(const QString& tolerance)
{
    return dimensionToleranceMarker + tolerance + dimensionToleranceMarker;
}

/// Adds the sign of a tolerance. The text of a negative one already contains it. If `signsZero` is true, 0
/// also gets a sign, opposite to that of the other tolerance.
QString Signed(const QString& text, double tolerance, bool zeroIsNegative, bool signsZero)
{
    if (tolerance > 0)
        return u'+' + text;
    if (tolerance == 0 && signsZero)
        return (zeroIsNegative ? u'-' : u'+') + text;
    return text;
}

} // namespace

QString AssembleDimensionText(const QString& textTemplate, const QString& number, const QString& tolerance1,
                              const QString& tolerance2, short kind)
{
    if (kind > kLimits)
        return number;

    QString tolerances;
    if (kind >= kOneTolerance)
        tolerances += Marked(tolerance1);
    if (kind >= kTwoTolerances)
        tolerances += Marked(tolerance2);

    const QStringList pieces = textTemplate.split(dimensionMarker);
    if (pieces.size() != 3)
        return textTemplate + tolerances;
    // Whatever the template has between its markers is dropped. With the template "R ^^ mm", the
    // number 5 and one tolerance, the result is "R ^5^", the marked tolerance and " mm".
    const QString shownNumber = kind == kLimits ? QString() : number;
    return pieces[0] + dimensionMarker + shownNumber + dimensionMarker + tolerances + pieces[2];
}

DimensionTextAndTolerances DimensionTextWithoutTolerances(const QString& text)
{
    // The second call finds the second tolerance only because the first call has already removed
    // the first one.
    DimensionTextAndTolerances result{text, {}, {}};
    result.tolerance1 = TakeTolerance(result.text);
    result.tolerance2 = TakeTolerance(result.text);
    return result;
}

DimensionTextParts DecomposeDimensionString(const QString& text)
{
    DimensionTextParts parts;
    const QStringList pieces = text.split(dimensionMarker);
    if (pieces.size() == 1) {
        ExtractTolerences(text, parts.prefix, parts.suffix, parts.tolerance1, parts.tolerance2);
    } else if (pieces.size() == 3) {
        parts.prefix = pieces[0];
        parts.number = pieces[1];
        // Set in advance, because ExtractTolerences writes the suffix only if it finds tolerances.
        parts.suffix = pieces[2];
        QString beforeTolerances;
        ExtractTolerences(pieces[2], beforeTolerances, parts.suffix, parts.tolerance1, parts.tolerance2);
    }
    return parts;
}

void ExtractTolerences(const QString& text, QString& before, QString& after, QString& tolerance1,
                       QString& tolerance2)
{
    const QStringList pieces = text.split(dimensionToleranceMarker);
    const qsizetype count = pieces.size();
    // Accepts zero, two or four markers. With another count the outputs keep their values, so
    // callers must initialize them.
    if (count != 1 && count != 3 && count != 5)
        return;
    if (!pieces.first().isEmpty())
        before = pieces.first();
    if (count >= 3) {
        tolerance1 = pieces[1];
        after = pieces.last();
    }
    if (count == 5)
        tolerance2 = pieces[3];
}

QString MergeDimensionEditText(const QString& current, const QString& edited, bool takeText,
                               bool takeTolerance1, bool takeTolerance2, bool withTolerances, short kind)
{
    const DimensionTextAndTolerances before = DimensionTextWithoutTolerances(current);
    const DimensionTextAndTolerances after = DimensionTextWithoutTolerances(edited);
    // Limits are stored as two tolerances. The clamp also keeps a larger kind from making
    // AssembleDimensionText return just the number, which is empty here.
    const short shown = withTolerances ? std::clamp<short>(kind, kNoTolerance, kTwoTolerances) : 0;
    return AssembleDimensionText(takeText ? after.text : before.text, QString(),
                                 takeTolerance1 ? after.tolerance1 : before.tolerance1,
                                 takeTolerance2 ? after.tolerance2 : before.tolerance2, shown);
}

bool SayTheSame(const QString& text, const QString& other)
{
    const auto withPeriods = [](QString words) { return words.replace(u',', u'.'); };
    return withPeriods(text) == withPeriods(other);
}

bool HasOwnValue(const QString& text)
{
    return text.count(dimensionMarker) != 2;
}

QString ExtractDimensionSubstring(const QString& text)
{
    // Adding 1 turns "not found" into 0, which the next line tests. In "R^12^ mm", begin is 2 and
    // end is 4, which gives "12".
    const qsizetype begin = text.indexOf(dimensionMarker) + 1;
    const qsizetype end = begin == 0 ? -1 : text.indexOf(dimensionMarker, begin);
    return end < 0 ? QString("") : text.mid(begin, end - begin);
}

QString StringWithDimensionSymbolsRemoved(const QString& text)
{
    return QString(text).remove(dimensionMarker);
}

std::pair<QString, QString> DimensionToleranceStrings(const TGUnitRecord& units, bool angular, short kind,
                                                      bool literal, double value, double tolerance1,
                                                      double tolerance2, const QString& text1,
                                                      const QString& text2, LengthForm form)
{
    const auto show = angular ? UnitsThatShowAngle : UnitsThatShow;
    const auto toString = angular ? DeltaAngleToString : UnitsToString;
    const auto format = [&](double x, double tolerance) { return toString(show(units, tolerance), x, form); };
    if (kind == kLimits) { // rounded separately, the lower limit could be larger than the upper one
        const TGUnitRecord both = show(show(units, tolerance1), tolerance2);
        // The tolerances are signed offsets: 10 with 0.2 and -0.1 gives 10.2 and 9.9. Limits are
        // computed even if `literal` is true, since that is tested later.
        return {toString(both, value + tolerance1, form), toString(both, value + tolerance2, form)};
    }
    if (kind != kOneTolerance && kind != kTwoTolerances)
        return {};
    if (literal)
        return {text1, kind == kTwoTolerances ? text2 : QString()};
    if (kind == kOneTolerance)
        return {LocalizedText(u"±"_qs) + format(std::abs(tolerance1), tolerance1), {}};
    if (form == LengthForm::ofTool) {
        const auto deviation = [&](bool isPlus, double tolerance) {
            return (isPlus ? u'+' : u'–') + format(std::abs(tolerance), tolerance);
        };
        // The comparisons differ so that two zeros get different signs: the first a plus, the
        // second a minus. The calls of Signed below do the same with > and >=.
        return {deviation(tolerance1 >= 0, tolerance1), deviation(tolerance2 > 0, tolerance2)};
    }

    const bool signsZero = angular || units.IsInches();
    return {Signed(format(tolerance1, tolerance1), tolerance1, tolerance2 > 0, signsZero),
            Signed(format(tolerance2, tolerance2), tolerance2, tolerance1 >= 0, signsZero)};
}
