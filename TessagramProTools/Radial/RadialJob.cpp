#include "TessagramProTools/Radial/RadialJob.h"

#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Runtime/SelectionTools.h"
#include "TessagramPro/Typing/CoupledEdits.h"

#include <climits>

RadialSeries RadialRepeatSeries(double sweep, const RadRepRec& settings)
{
    const double steps = settings.Angle == 0 ? 0 : WholeSteps(sweep, settings.Angle);
    return {.step = std::copysign(settings.Angle, sweep),
            .count = short(steps <= SHRT_MAX ? steps : 0),
            .rotateItems = settings.RotateItems};
}

RadialSeries RadialDuplicateSeries(double sweep, const RadDupRec& settings)
{
    // A sweep begins with tiny steps, whose circles would hide the drawing.
    constexpr short kMostGhostsInACircle = 100;
    short fitting = 0;
    AngleToCompleteCircleDups(sweep, fitting);
    return {.step = sweep,
            .count = settings.CompleteCircle ? fitting : std::min(settings.NbrDups, fitting),
            .rotateItems = settings.RotateItems,
            .hasGhosts = !settings.CompleteCircle || fitting <= kMostGhostsInACircle};
}

RadialSeries RadialDistributeSeries(double sweep, const RadDisRec& settings)
{
    return {.step = settings.NbrDups > 0 ? sweep / settings.NbrDups : 0,
            .count = settings.NbrDups,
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
