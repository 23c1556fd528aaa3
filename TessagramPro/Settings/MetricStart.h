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

/// The same for a single length.
inline void StartInUnits(double& length, double inches, double millimetres, bool metric)
{
    if (length == (metric ? inches : millimetres))
        length = metric ? millimetres : inches;
}
