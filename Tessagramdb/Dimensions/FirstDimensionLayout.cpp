/*
 * Walks a table of lengths over a copy of the drawing's layout settings and gives each one that
 * still equals the default of the other unit the default of the current one. The copy is then
 * stored in one step. The handling of leading zeros follows the unit, and the window is redrawn
 * last.
 */
#include "Tessagramdb/Dimensions/FirstDimensionLayout.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"

#include <functional>

namespace {

using Settings = TGDimensionSettings;

/// A default length on paper. The default in inches is that of a new TGDimensionSettings.
struct FirstLength
{
    double (Settings::*get)() const;
    void (Settings::*set)(double);
    double millimetres;
};

constexpr FirstLength kLengths[] = {
    {&Settings::WitnessExtend, &Settings::SetWitnessExtend, 3},
    {&Settings::WitShort, &Settings::SetWitShort, 1.5},
    {&Settings::StackHt, &Settings::SetStackHt, 6},
    {&Settings::OSLen, &Settings::SetOSLen, 12},
    {&Settings::MinInsideLen, &Settings::SetMinInsideLen, 12},
    {&Settings::CDLeadLen, &Settings::SetCDLeadLen, 6},
    {&Settings::LeaderTextOffset, &Settings::SetLeaderTextOffset, 3},
};

} // namespace

void FitFirstDimensionLayout(TGDB& db)
{
    // 72 units make an inch, so a table value of 3 becomes about 8.5.
    constexpr double kMillimetre = 72 / 25.4;
    const bool isInches = db.DefaultUnits().IsInches();
    Settings layout = db.DimensionSetup();
    for (const auto& [get, set, millimetres] : kLengths) {
        const double inInches = std::invoke(get, Settings()), inMillimetres = millimetres * kMillimetre;
        // Compares exactly: a length that differs at all from the other unit's default counts as
        // the user's own.
        if (std::invoke(get, layout) == (isInches ? inMillimetres : inInches))
            std::invoke(set, layout, isInches ? inInches : inMillimetres);
    }
    db.SetDimensionSetup(layout);
    if (db.StripLeadingZeros() != isInches)
        RemoveLeadingZerosOfDimensions(db, isInches); // only inches are written as .85
    db.InvalWindow();
}
