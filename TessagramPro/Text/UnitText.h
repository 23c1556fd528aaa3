#pragma once

#include "TessagramPro/Text/UnitConversions.h"

#include <QByteArray>
#include <QString>

#include <string>

// Converts lengths, angles and numbers to text as tools show them, and back. Lengths are distances in the
// drawing, in points; angles are in degrees.

/// Returns the same units, but with plain degrees instead of azimuths or bearings.
TGUnitRecord UnitsOfOpenings(TGUnitRecord units);

QString XtoUserStr(TGPtr<TGDB> db, double x);
QString YtoUserStr(TGPtr<TGDB> db, double y);

/// With all decimals that matter, and a short unit mark if units are shown: "12.5mm".
QString UnitsToAccurateString(TGUnitRecord units, double length);
/// With at most three decimals, and a unit mark only if the units are not the drawing's.
QString UnitsToOffsetString(TGPtr<TGDB> db, TGUnitRecord units, double length);
/// Increases the accuracy of decimal units until no decimal of the length is lost.
void RecalcForAccurateString(double length, TGUnitRecord& units);

/// A direction, in the angle format of the units.
QString AngleToStringR(double degrees, const TGUnitRecord& units);
/// A rotation, in the direction in which the units count: clockwise for azimuths.
QString TurnToString(double degrees, const TGUnitRecord& units);
/// The angle of an arc or between two lines: a right angle is 90° for azimuths, too.
QString OpeningToString(double degrees, TGUnitRecord units);
/// In plain degrees for any angle format, with the accuracy of the units: 30.50°, 30°30'.
QString ZAVAngleToString(double degrees, const TGUnitRecord& units);

// These return 0 for invalid text.

double StrToUnitR(TGPtr<TGDB> db, const QString& text);
double StrToUnitR(const TGUnitRecord& units, const QString& text);
double StrToAngle(TGPtr<TGDB> db, const QString& text);
double StrToTurn(const TGUnitRecord& units, const QString& text);
/// Returns the integer at the start of the text, limited to the range of a short.
short Str2Int(const QString& text);
/// Whether the text consists only of digits, and has at least one.
bool GoodInt(const QString& text);

QString FernNum2String(long number);
QString MakeLongNStr(long number);
QString MakeNStr(short number);
/// With two decimals.
QString MakeStr(double number);

/// Rounds up to the next number with that many decimals if the value is at least halfway to it. Otherwise
/// returns the value unchanged.
double RoundUpDimension(double value, short decimals);
QString RoundDoubleToString(double value, short decimals);

/// Changes "0.5" to ".5" if the drawing's settings say so. `value` is the number that the text shows.
void RemoveLeadingZero(TGPtr<TGDB> db, double value, QString& text);
/// Keeps that many decimals, and the separator.
void RemoveTrailingZerosBeyond(QString& text, short decimals);
/// Removes one slash.
void RemoveTrailingSlashes(QString& text);

std::string ConvertHandleToString(const QByteArray& bytes);
QByteArray ConvertStringToHandle(const std::string& text);
