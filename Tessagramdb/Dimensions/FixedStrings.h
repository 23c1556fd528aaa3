// Nothing in the program calls this.

#pragma once

#include "QuorCommon/TGPoint.h"

#include <QString>

class TGUnitRecord;

// Variants of the functions in LengthText.h and DimensionText.h for procedural tools and plug-ins. They write
// to the caller's string, and count positions from 1.

void NumberToString(const TGUnitRecord& units, double value, QString& text);
void UnitsToString(const TGUnitRecord& units, double length, QString& text);
void PerimeterToString(const TGUnitRecord& units, double perimeter, QString& text);
void AreaToString(const TGUnitRecord& units, double area, QString& text);
void AngleToString(const TGUnitRecord& units, double direction, QString& text);
void DeltaAngleToString(const TGUnitRecord& units, double difference, QString& text);
void PointToString(const TGUnitRecord& units, TGPoint point, QString& horizontal, QString& vertical,
                   bool fromGlobalOrigin);
void AddThousandSeperators(QString& number);

/// Find the two markers around a tolerance. The first one that is missing gets the position after the end of
/// the text.
bool FindTolerance1(const QString& text, short& first, short& second);
bool FindTolerance2(const QString& text, short& first, short& second);
void RemoveTolerances(QString& text, QString& tolerance1, QString& tolerance2);
/// Removes the number and returns the position for a new one, or 0 if the text has no place for it.
void DeleteOldDim(QString& text, short& position);
