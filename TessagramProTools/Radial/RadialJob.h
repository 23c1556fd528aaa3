#pragma once

#include "TessagramProTools/Radial/RadialSettings.h"
#include "TessagramProTools/Rotate/RotateJob.h"

/// What a tool makes of a sweep: so many copies, each a step beyond the one before.
struct RadialSeries
{
    double step = 0; ///< degrees, clockwise
    short count = 0;
    bool rotateItems = true;
    CopyOrder order = CopyOrder::behind;
    bool hasGhosts = true;
};

// A series ends before it comes back to the original.

/// As many steps of the set angle as the sweep holds; none when they would be more than can be counted.
RadialSeries RadialRepeatSeries(double sweep, const RadRepRec& settings);
/// The sweep is the step. The copies stop short of a full turn.
RadialSeries RadialDuplicateSeries(double sweep, const RadDupRec& settings);
/// The last copy lies at the sweep.
RadialSeries RadialDistributeSeries(double sweep, const RadDisRec& settings);

/// Sets a series of copies of each object round the apex.
class RadialJob : public RotateJob
{
public:
    RadialJob(TGPtr<TGDB> db, const RadialSeries& series, TGPoint apex)
        : RotateJob(db, series.step, series.rotateItems, apex), mSeries(series)
    {
    }

    /// Beeps for a series without copies.
    bool Transform(TGObjectTestFunction which) const override;

private:
    long NumberOfGhosts() const override { return mSeries.hasGhosts ? mSeries.count : 0; }

    RadialSeries mSeries;
};
