#pragma once

#include "TessagramPro/Text/UnitConversions.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"

/// When a tool is taken, a record that nobody has changed yet becomes round in the units that are drawn in.
/// Its defaults are in inches; its Metric() is the same in millimetres. FirstValues.h does more, and knows
/// what somebody has changed.
template <typename Record>
void StartInUnits(Record& record)
{
    const Record inches, millimetres = Record::Metric();
    const bool isMetric = DrawingIsMetric(ActiveDrawingWindow());
    if (record == (isMetric ? inches : millimetres))
        record = isMetric ? millimetres : inches;
}
