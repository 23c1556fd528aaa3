#pragma once

/// Sizes that nobody has changed yet are round ones in the units that are drawn in. The record's defaults are
/// in inches; its Metric() is the same in millimetres.
template <typename Settings>
void StartInUnits(Settings& settings, bool metric)
{
    const Settings inches, millimetres = Settings::Metric();
    if (settings == (metric ? inches : millimetres))
        settings = metric ? millimetres : inches;
}
