/*
 * Converts lengths and coordinates between the drawing and the values that users see, and finds
 * the distance of key nudges. The scaling overloads pass their work down to the ones that take a
 * plain number, where a scale of 0 is handled. The coordinate functions share one zero point and
 * one rule for the axis direction, so each conversion has an exact counterpart.
 */
#include "TessagramPro/Text/UnitConversions.h"

#include "Tessagramdb/DB/FitNudge.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/TypedValues.h"

#include <cmath>

namespace {

double AlongVerticalAxis(TGPtr<TGDB> db, double downwards)
{
    return db && db->VerticalAxisFlipped() ? -downwards : downwards;
}

} // namespace

TGUnitRecord GetUnitsSafe(TGPtr<TGDB> db)
{
    return db ? db->EffectiveUnits() : TGUnitRecord();
}

bool IsMetricUnits(const TGUnitRecord& units)
{
    // Relies on the order of the enum: any unit from kMillimetres on counts as metric.
    return units.Units() >= kMillimetres;
}

bool DrawingIsMetric(TGPtr<TGDB> db)
{
    return IsMetricUnits(GetUnitsSafe(db));
}

// At a scale of 48, a global length of 480 is 10 in the drawing, and ScaleToGlobal turns 10 back
// into 480.
double ScaleToLocal(double scale, double length)
{
    return scale == 0 ? length : length / scale;
}

double ScaleToLocal(const TGUnitRecord& units, double length)
{
    return ScaleToLocal(units.Scale(), length);
}

double ScaleToLocal(TGPtr<TGDB> db, double length)
{
    return ScaleToLocal(GetUnitsSafe(db), length);
}

double ScaleToGlobal(double scale, double length)
{
    return scale == 0 ? length : length * scale;
}

double ScaleToGlobal(const TGUnitRecord& units, double length)
{
    return ScaleToGlobal(units.Scale(), length);
}

double ScaleToGlobal(TGPtr<TGDB> db, double length)
{
    return ScaleToGlobal(GetUnitsSafe(db), length);
}

TGPoint GetOurZeroPt(TGPtr<TGDB> db)
{
    return db && db->ShowGlobalCoordinates() ? db->GetGlobalCordPt() : GetUnitsSafe(db).ZeroPt();
}

TGPoint CurrentZeroRPt(TGPtr<TGDB> db)
{
    return GetOurZeroPt(db);
}

double CoordtoUserX(double x, TGPtr<TGDB> db)
{
    return x - GetOurZeroPt(db).h;
}

double UserXtoCoord(double x, TGPtr<TGDB> db)
{
    return x + GetOurZeroPt(db).h;
}

double CoordtoUserY(double y, TGPtr<TGDB> db)
{
    return AlongVerticalAxis(db, y - GetOurZeroPt(db).v);
}

// With a flipped axis and the zero point at 100, the user's 20 is 100 - 20 = 80 in the drawing.
// CoordtoUserY turns 80 back into 20.
double UserYtoCoord(double y, TGPtr<TGDB> db)
{
    return GetOurZeroPt(db).v + AlongVerticalAxis(db, y);
}

double GetDX(const TGPoint& from, const TGPoint& to)
{
    return to.h - from.h;
}

double GetDY(TGPtr<TGDB> db, const TGPoint& from, const TGPoint& to)
{
    return AlongVerticalAxis(db, to.v - from.v);
}

/// The typed distance is a real-world length. The stored amount is its size at the scale that was set at that
/// time.
double NudgeAmtR(TGPtr<TGDB> db)
{
    if (const std::optional<double> first = db ? FirstNudge(*db) : std::nullopt)
        return *first;
    constexpr double kRounding = 0.01; // rounding of the text
    const double amount = db->NudgeAmount();
    const double now = ParseUnits(db->NudgeString(), db->EffectiveUnits()).value_or(0);
    // With 10 stored, a typed 10.05 is within the tolerance of 0.1 and leaves 10, while 20
    // replaces it. Text that cannot be parsed counts as 0, so the stored amount remains.
    return now > 0 && std::abs(now - amount) > kRounding * amount ? now : amount;
}

std::optional<TGPoint> NudgeOf(TGPtr<TGDB> db, TGCommandType command)
{
    static constexpr std::pair<TGCommandType, TGPoint> kNudges[] = {{TGCommandType::nudgeUp, {0, -1}},
                                                                    {TGCommandType::nudgeDn, {0, 1}},
                                                                    {TGCommandType::nudgeLt, {-1, 0}},
                                                                    {TGCommandType::nudgeRt, {1, 0}}};
    for (const auto& [type, direction] : kNudges) {
        // The amount is only looked up once a command matches.
        if (type == command)
            return direction * NudgeAmtR(db);
    }
    return {};
}
