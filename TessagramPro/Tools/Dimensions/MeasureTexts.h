#pragma once

#include "QuorCommon/TGPtr.h"

#include <QString>

class TGDB;
struct aDimLineRec;

// What tools say of a length or an angle while it is measured. Lengths are distances in the drawing, in
// points, and angles plane angles. An accurate text has all decimals that matter.

QString MeasureStr(TGPtr<TGDB> db, double length, bool accurate);
/// In the system of measure that is not the drawing's, with its mark.
QString DualMeasureStr(TGPtr<TGDB> db, const aDimLineRec& settings, double length, bool accurate);
QString AngleStr(TGPtr<TGDB> db, double degrees);
