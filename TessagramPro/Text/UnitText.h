#pragma once

#include "TessagramPro/Text/UnitConversions.h"

#include <QByteArray>
#include <QString>

#include <string>

// Lengths, angles and numbers as tools show them and read them back. Lengths are distances in the drawing, in
// points; angles are in degrees.

/// The same, but that an angle counts as plain degrees where it would count as a direction.
TGUnitRecord UnitsOfOpenings(TGUnitRecord units);

QString XtoUserStr(TGPtr<TGDB> db, double x);
QString YtoUserStr(TGPtr<TGDB> db, double y);

/// With all decimals that matter, and a short mark where the units are shown: "12.5mm".
QString UnitsToAccurateString(TGUnitRecord units, double length);
/// With at most three decimals, and a mark only where the units are not the drawing's.
QString UnitsToOffsetString(TGPtr<TGDB> db, TGUnitRecord units, double length);
/// Raises the accuracy of decimal units until the length loses no decimal.
void RecalcForAccurateString(double length, TGUnitRecord& units);

/// A direction, in the units' kind of angle.
QString AngleToStringR(double degrees, const TGUnitRecord& units);
/// A turn, in the sense in which the units' directions count: clockwise with azimuths.
QString TurnToString(double degrees, const TGUnitRecord& units);
/// The angle of an arc or between two lines: a right angle is 90° with azimuths too.
QString OpeningToString(double degrees, TGUnitRecord units);
/// In plain degrees whatever the kind of angle, to the units' accuracy: 30.50°, 30°30'.
QString ZAVAngleToString(double degrees, const TGUnitRecord& units);

// What cannot be read gives 0.

double StrToUnitR(TGPtr<TGDB> db, const QString& text);
double StrToUnitR(const TGUnitRecord& units, const QString& text);
double StrToAngle(TGPtr<TGDB> db, const QString& text);
double StrToTurn(const TGUnitRecord& units, const QString& text);
/// The whole number that the text begins with, or the nearest that a short can hold.
short Str2Int(const QString& text);
/// Whether the text is digits, at least one, and nothing else.
bool GoodInt(const QString& text);

QString FernNum2String(long number);
QString MakeLongNStr(long number);
QString MakeNStr(short number);
/// With two decimals.
QString MakeStr(double number);

/// The next number of so many decimals when the value lies halfway to it or beyond; else the value itself.
double RoundUpDimension(double value, short decimals);
QString RoundDoubleToString(double value, short decimals);

/// "0.5" becomes ".5" when the drawing wants that. The value is the one that the text shows.
void RemoveLeadingZero(TGPtr<TGDB> db, double value, QString& text);
/// Keeps so many decimals, and the separator.
void RemoveTrailingZerosBeyond(QString& text, short decimals);
/// Drops one.
void RemoveTrailingSlashes(QString& text);

std::string ConvertHandleToString(const QByteArray& bytes);
QByteArray ConvertStringToHandle(const std::string& text);
