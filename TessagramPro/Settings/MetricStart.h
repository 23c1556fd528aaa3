#pragma once

#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"

#include <utility>

// When a tool is taken, sizes that nobody has changed yet become round ones in the units that are drawn in.

/// The record's defaults are in inches; its Metric() is the same in millimetres.
template <typename Settings>
void StartInUnits(Settings& settings)
{
    using Record = decltype(Settings::Metric()); // the settings may have more than it
    const Record inches, millimetres = Settings::Metric();
    const bool isMetric = DrawingIsMetric(ActiveDrawingWindow());
    if (Record& record = settings; record == (isMetric ? inches : millimetres))
        record = isMetric ? millimetres : inches;
}

inline void StartInUnits(double& length, double inches, double millimetres)
{
    const bool isMetric = DrawingIsMetric(ActiveDrawingWindow());
    if (length == (isMetric ? inches : millimetres))
        length = isMetric ? millimetres : inches;
}

/// For a tool's activate procedure, which runs when the tool is left, too.
template <typename... Sizes>
void StartInUnits(bool active, Sizes&&... sizes)
{
    if (active)
        StartInUnits(std::forward<Sizes>(sizes)...);
}
