#pragma once

#include "QuorCommon/TGPtr.h"

#include <QString>

class TGDB;
struct aDimLineRec;

// Texts that tools show while they measure a length or an angle. Lengths are distances in the drawing, in
// points; angles are plane angles. An accurate text has all significant decimals.

QString MeasureStr(TGPtr<TGDB> db, double length, bool accurate);
/// Uses the system that the drawing doesn't use, English or metric, and shows the unit.
QString DualMeasureStr(TGPtr<TGDB> db, const aDimLineRec& settings, double length, bool accurate);
QString AngleStr(TGPtr<TGDB> db, double degrees);
