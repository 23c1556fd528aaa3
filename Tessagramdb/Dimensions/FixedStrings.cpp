/*
 * Adapts functions that return strings to callers that pass strings to be filled, and converts
 * positions in the text to ones that count from 1. Most functions only forward to the overload
 * that returns its result. The searches for tolerances share one helper that looks for a marker
 * and can continue from the marker before.
 */
#include "Tessagramdb/Dimensions/FixedStrings.h"

#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Dimensions/LengthText.h"

#include <QStringList>

namespace {

bool FindMarkerAfter(const QString& text, short after, short& position)
{
    // A position that counts from 1 is also the index, from 0, of the character after it. If a
    // marker is at index 4, `position` becomes 5, and passing that as `after` continues just
    // behind the marker.
    const qsizetype index = text.indexOf(dimensionToleranceMarker, after);
    position = short((index < 0 ? text.size() : index) + 1);
    return index >= 0;
}

bool FindToleranceAfter(const QString& text, short after, short& first, short& second)
{
    // If the first marker is missing, `second` is not written.
    return FindMarkerAfter(text, after, first) && FindMarkerAfter(text, first, second);
}

} // namespace

void NumberToString(const TGUnitRecord& units, double value, QString& text)
{
    text = NumberToString(units, value);
}

void UnitsToString(const TGUnitRecord& units, double length, QString& text)
{
    text = UnitsToString(units, length);
}

void PerimeterToString(const TGUnitRecord& units, double perimeter, QString& text)
{
    text = PerimeterToString(units, perimeter);
}

void AreaToString(const TGUnitRecord& units, double area, QString& text)
{
    text = AreaToString(units, area);
}

void AngleToString(const TGUnitRecord& units, double direction, QString& text)
{
    text = AngleToString(units, direction);
}

void DeltaAngleToString(const TGUnitRecord& units, double difference, QString& text)
{
    text = DeltaAngleToString(units, difference);
}

void PointToString(const TGUnitRecord& units, TGPoint point, QString& horizontal, QString& vertical,
                   bool fromGlobalOrigin)
{
    PointToString(units, point, &horizontal, &vertical, fromGlobalOrigin);
}

void AddThousandSeperators(QString& number)
{
    number = StringWithThousandSeperators(number);
}

bool FindTolerance1(const QString& text, short& first, short& second)
{
    return FindToleranceAfter(text, 0, first, second);
}

bool FindTolerance2(const QString& text, short& first, short& second)
{
    // `second` is passed by value as the start of the next search before it is overwritten. If the
    // first tolerance is incomplete, the positions are those of that failed search.
    return FindTolerance1(text, first, second) && FindToleranceAfter(text, second, first, second);
}

void RemoveTolerances(QString& text, QString& tolerance1, QString& tolerance2)
{
    const DimensionTextAndTolerances parts = DimensionTextWithoutTolerances(text);
    text = parts.text;
    tolerance1 = parts.tolerance1;
    tolerance2 = parts.tolerance2;
}

void DeleteOldDim(QString& text, short& position)
{
    position = 0;
    const QStringList pieces = text.split(dimensionMarker);
    // Exactly two markers give three pieces. With any other number the text stays as it is and the
    // position is 0.
    if (pieces.size() != 3)
        return;
    text = pieces[0] + dimensionMarker + dimensionMarker + pieces[2];
    // This is the second marker's position: with "R" before the number it is 3, so a new number
    // inserted before that character lands between the markers.
    position = short(pieces[0].size() + 2);
}
