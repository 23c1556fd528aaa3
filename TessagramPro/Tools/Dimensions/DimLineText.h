#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Tools/Dimensions/DimLineSettings.h"

class TGDB;
class TGObject;

// The texts of the dimensions that tools make. Lengths are sizes in the real world, in points.

/// The user's string is a prefix, the value's place between two carets, and a suffix. Without a caret it
/// shows no value, unless it is empty.
void ParseUsersStr(const QString& userString, QString& prefix, QString& suffix, bool& showValue);

/// False when the value's place holds a line break.
bool GoodDimString(const QString& userString);

/// The precision is the number of decimals, or an aNbrFracts. Fractions always carry their mark. A choice
/// that is not known leaves the text alone.
void XToEngString(TGPtr<TGDB> db, double length, aEngChoice choice, short precision, bool showUnit,
                  QString& text);
void XToMetString(TGPtr<TGDB> db, double length, aMetChoice choice, short decimals, bool showUnit,
                  QString& text);

/// How far a pitch rises: 7.50, or with fractions 7-1/2.
void RiseToString(double rise, bool isDecimal, short decimals, aNbrFracts finest, QString& text);

/// Measures the dimension line and writes its text, with its tolerances, into the user's string.
void SetDimLineText(TGPtr<TGDB> db, double scale, const QString& userString, TGObject& dimension);
/// Puts the text of a base-line dimension beyond the line's second point.
void CalcBaseDimLineCtrPt(TGPoint p1, TGPoint p2, TGObject& dimension);
/// Above or below the line's level for one of two texts, centred on it for a single one.
void CalcBaseDimLineCtrPt(TGPoint p1, TGPoint p2, int placement, TGObject& dimension);
/// A plain line with the dimension's ends and attributes. The two may be the same variable.
void DimLineToLine(const TGObject& dimension, TGObject& line);
