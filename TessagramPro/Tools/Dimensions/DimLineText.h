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

/// The precision is the number of decimals, or an aNbrFracts. Fractions always carry their mark. A choice
/// that is not known leaves the text alone.
void XToEngString(TGPtr<TGDB> db, double length, aEngChoice choice, short precision, bool showUnit,
                  QString& text);
void XToMetString(TGPtr<TGDB> db, double length, aMetChoice choice, short decimals, bool showUnit,
                  QString& text);

/// Measures the dimension line and writes its text, with its tolerances, into the user's string.
void SetDimLineText(TGPtr<TGDB> db, double scale, const QString& userString, TGObject& dimension);
/// Puts the text of a base-line dimension beyond the line's second point.
void CalcBaseDimLineCtrPt(TGPoint p1, TGPoint p2, TGObject& dimension);
