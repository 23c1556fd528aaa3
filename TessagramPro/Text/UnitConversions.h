#pragma once

#include "BMUtilities/TGUnitRecord.h"
#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Commands/MenuCommands.h"

#include <optional>

class TGDB;

/// Returns the units of the current layer or, without a drawing, those of the user's locale.
TGUnitRecord GetUnitsSafe(TGPtr<TGDB> db);
bool IsMetricUnits(const TGUnitRecord& units);
bool DrawingIsMetric(TGPtr<TGDB> db);

// A global length is a real-world size, a local length is a distance in the drawing. Both are in points. A
// scale of 0, from a damaged file, counts as 1.

double ScaleToLocal(double scale, double length);
double ScaleToLocal(const TGUnitRecord& units, double length);
double ScaleToLocal(TGPtr<TGDB> db, double length);
double ScaleToGlobal(double scale, double length);
double ScaleToGlobal(const TGUnitRecord& units, double length);
double ScaleToGlobal(TGPtr<TGDB> db, double length);

// User coordinates are measured from the zero point, and upward if the drawing's vertical axis is flipped.

TGPoint GetOurZeroPt(TGPtr<TGDB> db);
TGPoint CurrentZeroRPt(TGPtr<TGDB> db);
double CoordtoUserX(double x, TGPtr<TGDB> db);
double UserXtoCoord(double x, TGPtr<TGDB> db);
double CoordtoUserY(double y, TGPtr<TGDB> db);
double UserYtoCoord(double y, TGPtr<TGDB> db);
double GetDX(const TGPoint& from, const TGPoint& to);
double GetDY(TGPtr<TGDB> db, const TGPoint& from, const TGPoint& to);

double NudgeAmtR(TGPtr<TGDB> db);
/// Returns how far a key command nudges, or nothing for any other command.
std::optional<TGPoint> NudgeOf(TGPtr<TGDB> db, TGCommandType command);
