/*
 * Computes how many copies a sweep yields and places them. Each tool has its own function that
 * makes a RadialSeries, and RadialJob carries it out on the selection. A count of 0 means that
 * nothing can be placed, and Transform then reports failure.
 */
#include "TessagramProTools/Radial/RadialJob.h"

#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Runtime/SelectionTools.h"
#include "TessagramPro/Typing/CoupledEdits.h"

#include <climits>

namespace {

/// Returns the count, reduced to less than a full turn if a copy would cover the original.
short ClearOfOriginal(double step, short count)
{
    constexpr double kFullTurn = 360, kRounding = 1e-6;
    // A step of 0 or of whole turns would put the copies onto the original. Leaving here also
    // keeps the division below from dividing by zero.
    if (std::abs(std::remainder(step, kFullTurn)) < kRounding)
        return 0;
    // With a step of 30°, copy 12 would cover the original, so a count of 20 becomes 11. With 50°,
    // the nearest copy is number 7 at 350°, so the count stays.
    const double toOriginal = std::round(kFullTurn / std::abs(step));
    const bool reachesIt =
        count >= toOriginal && std::abs(toOriginal * std::abs(step) - kFullTurn) < kRounding;
    return reachesIt ? short(toOriginal - 1) : count;
}

} // namespace

RadialSeries RadialRepeatSeries(double sweep, const RadRepRec& settings)
{
    // An angle of 0 has no number of steps. Otherwise a sweep of 100° at 30° gives 3 copies, and
    // the sign of the sweep sets their direction.
    const double steps = settings.Angle == 0 ? 0 : WholeSteps(sweep, settings.Angle);
    return {.step = std::copysign(settings.Angle, sweep),
            .count = ClearOfOriginal(settings.Angle, short(steps <= SHRT_MAX ? steps : 0)),
            .rotateItems = settings.RotateItems};
}

RadialSeries RadialDuplicateSeries(double sweep, const RadDupRec& settings)
{
    // At first the sweep is tiny, and a full circle of copies would hide the drawing.
    constexpr short kMostGhostsInACircle = 100;
    short fitting = 0;
    AngleToCompleteCircleDups(sweep, fitting);
    // The set number is cut to what fits: 5 copies at 90° become 3.
    return {.step = sweep,
            .count = settings.CompleteCircle ? fitting : std::min(settings.NbrDups, fitting),
            .rotateItems = settings.RotateItems,
            .hasGhosts = !settings.CompleteCircle || fitting <= kMostGhostsInACircle};
}

RadialSeries RadialDistributeSeries(double sweep, const RadDisRec& settings)
{
    // A sweep of 90° with 3 copies puts them at 30°, 60° and 90°. Over a full turn, the last one
    // would cover the original and is left out by ClearOfOriginal.
    const double step = settings.NbrDups > 0 ? sweep / settings.NbrDups : 0;
    return {.step = step,
            .count = ClearOfOriginal(step, settings.NbrDups),
            .rotateItems = settings.RotateItems,
            .order = CopyOrder::behindLastFirst};
}

bool RadialJob::Transform(TGObjectTestFunction which) const
{
    if (mSeries.count > 0)
        return CopySelection(mDB, which, mSeries.count, Changing(), mSeries.order);
    BMU::TGSysBeep();
    return false;
}
