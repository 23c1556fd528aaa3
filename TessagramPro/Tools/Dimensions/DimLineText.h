#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Tools/Dimensions/DimLineSettings.h"

class TGDB;
class TGObject;

// Texts of the dimensions that tools create. Lengths are real-world lengths, in points.

/// Splits the user's string into a prefix, the place of the value between two carets, and a suffix. A string
/// without a caret shows no value, unless it is empty.
void ParseUsersStr(const QString& userString, QString& prefix, QString& suffix, bool& showValue);

/// Returns false if there is a line break between the carets.
bool GoodDimString(const QString& userString);

/// `precision` is the number of decimals, or an aNbrFracts for fractions. Those always show their unit. An
/// unknown choice leaves the text unchanged.
void XToEngString(TGPtr<TGDB> db, double length, aEngChoice choice, short precision, bool showUnit,
                  QString& text);
void XToMetString(TGPtr<TGDB> db, double length, aMetChoice choice, short decimals, bool showUnit,
                  QString& text);

/// Formats the rise of a pitch: 7.50, or with fractions 7-1/2.
void RiseToString(double rise, bool isDecimal, short decimals, aNbrFracts finest, QString& text);

/// Measures the dimension line, and sets its text: the user's string with the value and its tolerances.
void SetDimLineText(TGPtr<TGDB> db, double scale, const QString& userString, TGObject& dimension);
/// Puts the text of a baseline dimension beyond the line's second point.
void CalcBaseDimLineCtrPt(TGPoint p1, TGPoint p2, TGObject& dimension);
/// Puts one of two texts above or below the line's height, and centers a single one on it.
void CalcBaseDimLineCtrPt(TGPoint p1, TGPoint p2, int placement, TGObject& dimension);
/// Sets `line` to a plain line in the place of the dimension. Both may be the same variable.
void DimLineToLine(const TGObject& dimension, TGObject& line);
